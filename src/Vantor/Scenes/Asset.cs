namespace Vantor;

/// <summary>Something loaded or made once and shared by those that show, play or read it.</summary>
public abstract class Asset : EngineObject
{
    private bool m_IsUnloaded;

    public string Name { get; set; } = "";

    internal override bool IsGone => base.IsGone || m_IsUnloaded;

    /// <summary>Lets go of what the asset holds: pixels, samples, files. Called once.</summary>
    protected virtual void OnUnload() { }

    private protected sealed override void Demolish()
    {
        if (m_IsUnloaded)
            return;
        m_IsUnloaded = true;
        try
        {
            OnUnload();
        }
        catch (Exception e)
        {
            Log.Exception("Resources", new InvalidOperationException($"{GetType().Name} '{Name}' can't let go of all that it holds.", e));
        }
    }
}

/// <summary>A text or data file of the content.</summary>
public sealed class TextAsset(byte[] bytes) : Asset
{
    public byte[] Bytes => bytes;

    /// <summary>The file read as UTF-8, without a byte-order mark.</summary>
    public string Text => field ??= new StreamReader(new MemoryStream(bytes)).ReadToEnd();
}

/// <summary>
/// A plain object of settings, made in code and shared under a path. Its values may change while the game runs
/// and stay changed until the game ends.
/// </summary>
public abstract class SettingsAsset : Asset
{
    /// <summary>Once, when it is loaded for the first time.</summary>
    protected internal virtual void OnLoad() { }
}
