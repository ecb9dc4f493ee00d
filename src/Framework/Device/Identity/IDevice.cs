namespace Korvo.Hardware;

/// <summary>How one platform tells the maker's test devices from all others.</summary>
public interface IDevice
{
    /// <summary>By the device alone. Setting it throws: nobody makes a test device by saying so.</summary>
    bool IsInternal { get; set; }

    /// <summary>Whether the maker's network counts as a sign too.</summary>
    bool UseNetworkValidation { get; }

    string Name { get; }

    void Log(string message);
}

public sealed class AndroidDevice : IDevice
{
    public bool IsInternal
    {
        get => this.HasMakersName() || HasMarkerFile;
        set => throw this.CannotBeSet();
    }

    public bool UseNetworkValidation => true;

    public string Name => Utils.GetDeviceName();

    private static bool HasMarkerFile => HasKorvoGameFile("internaldevice.json");

    public static bool HasKorvoGameFile(string fileName)
    {
        ArgumentNullException.ThrowIfNull(fileName);
        return Utils.HasInternalFile(".KorvoGameFiles", fileName);
    }

    public void Log(string message) => Dekorvo.Log(nameof(AndroidDevice), message);

    public override string ToString() => this.Describe($", InternalFile={HasMarkerFile}");
}

public sealed class iOSDevice : IDevice
{
    public bool IsInternal
    {
        get => this.HasMakersName();
        set => throw this.CannotBeSet();
    }

    public bool UseNetworkValidation => false;

    public string Name => Utils.GetDeviceName();

    public void Log(string message) => Utils.SendLogsToConsole(nameof(iOSDevice), message);

    public override string ToString() => this.Describe();
}

/// <summary>A developer's machine. Its switch belongs to the editor: outside of one, asking throws.</summary>
public sealed class EditorDevice : IDevice
{
    public bool IsInternal
    {
        get => throw new InvalidOperationException($"Only an editor keeps '{Keys.IsInternal}'.");
        set => throw this.CannotBeSet();
    }

    public bool UseNetworkValidation => false;

    public string Name => DeviceInfo.Name;

    public void Log(string message) => Dekorvo.Log(nameof(EditorDevice), message);

    public override string ToString() => this.Describe();

    public static class Keys
    {
        public const string Root = nameof(EditorDevice);
        public const string IsInternal = Root + ".IsInternal";
    }
}

file static class DeviceExtensions
{
    public static bool HasMakersName(this IDevice device) => device.Name.Contains("korvo", StringComparison.OrdinalIgnoreCase);

    public static InvalidOperationException CannotBeSet(this IDevice device) => new($"Whether an {device.GetType().Name} is internal cannot be set.");

    public static string Describe(this IDevice device, string more = "") => $"{device.GetType().Name} (Name=\"{device.Name}\", IsInternal={device.IsInternal}{more})";
}
