namespace Framework;

public sealed class LocalizationSettings : ModuleSettings
{
    /// <summary>Made when the module starts: before that, no locale needs to be known.</summary>
    public Lazy<LocalizedFont[]> m_Fonts = new([]);

    public IReadOnlyList<LocalizedFont> Fonts => m_Fonts.Value;
}
