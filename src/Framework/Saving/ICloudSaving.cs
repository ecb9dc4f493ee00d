namespace com.korvo.saving.cloud;

/// <summary>Is told of every saved value, and may keep a copy elsewhere.</summary>
public interface ICloudSaving
{
    void Save(string key, int value, bool isEncrypted);

    void Save(string key, float value, bool isEncrypted);

    void Save(string key, string value, bool isEncrypted);

    /// <summary>Asks the accounts service whether it knows this installation.</summary>
    void ValidateUser(Action<bool> onComplete);
}
