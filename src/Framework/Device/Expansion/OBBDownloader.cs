using System.Globalization;

namespace Framework;

/// <summary>For games that ship their content in expansion files: knows where these lie, and fetches the main one.</summary>
public sealed class OBBDownloader : SingletonComponent<OBBDownloader>
{
    public const string ENVIRONMENT_MEDIA_MOUNTED = "mounted";

    private static readonly EngineLocal<IExpansionFiles> s_Device = new(() => new DesktopExpansionFiles());

    public DownloadSuccessDelegate? m_DownloadSucceeded;
    public DownloadFailedDelegate? m_DownloadFailed;

    private string m_OBBPackage = "";
    private int m_OBBVersion;

    public delegate void DownloadSuccessDelegate();

    /// <param name="reason">The name of an <see cref="eDOWNLOADFAILEDREASON"/>; none for one that has no name.</param>
    public delegate void DownloadFailedDelegate(string? reason);

    public enum eDOWNLOADFAILEDREASON { CANCELED, UNKNOWN, FETCHING_URL }

    /// <summary>Who keeps and fetches the files. Tests put their own here.</summary>
    public static IExpansionFiles Device
    {
        set => s_Device.Value = value;
    }

    protected override void Initialize()
    {
        base.Initialize();
        Owner.KeepAcrossScenes();
    }

    /// <summary>Their folder; none without storage.</summary>
    public string? GetExpansionFilePath()
    {
        PopulateOBBData();
        return s_Device.Value.StorageState == ENVIRONMENT_MEDIA_MOUNTED ? s_Device.Value.Folder : null;
    }

    /// <summary>None unless the file is there.</summary>
    public string? GetMainOBBPath() => IfThere(PathOf("main", GetExpansionFilePath()));

    /// <inheritdoc cref="GetMainOBBPath"/>
    public string? GetPatchOBBPath(string? expansionFilePath)
    {
        PopulateOBBData();
        return IfThere(PathOf("patch", expansionFilePath));
    }

    /// <summary>Ends with one of the two callbacks: at once when the main file is there.</summary>
    public void DownloadOBB()
    {
        if (GetMainOBBPath() is not null)
            DownloadCompleted();
        else if (PathOf("main", GetExpansionFilePath()) is { } path)
            s_Device.Value.Download(path, Name);
        else
            m_DownloadFailed?.Invoke(nameof(eDOWNLOADFAILEDREASON.UNKNOWN));
    }

    private static string? IfThere(string? path) => File.Exists(path) ? path : null;

    private void PopulateOBBData()
    {
        if (m_OBBVersion == 0)
            (m_OBBPackage, m_OBBVersion) = (DeviceInfo.Package, DeviceInfo.Build);
    }

    private string? PathOf(string kind, string? folder)
        => folder is null ? null : string.Create(CultureInfo.InvariantCulture, $"{folder}/{kind}.{m_OBBVersion}.{m_OBBPackage}.obb");

    private void DownloadCompleted() => m_DownloadSucceeded?.Invoke();

    private void DownloadFailed(string reason)
        => m_DownloadFailed?.Invoke(int.TryParse(reason, CultureInfo.InvariantCulture, out int number) ? Enum.GetName((eDOWNLOADFAILEDREASON)number) : null);
}
