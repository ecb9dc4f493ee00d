namespace KorvoStudios.KorvoUI.Styles;

/// <summary>Names the style of all kit screens that ask for none.</summary>
[ResourcePath("UI/KUIStyle")]
public sealed class KUIStyle : ScriptableSingleton<KUIStyle>
{
    public KUIStyleResource? Style { get; set; }
}
