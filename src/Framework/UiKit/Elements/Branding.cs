namespace KorvoStudios.KorvoUI.Branding;

public static class BuildInfo
{
    /// <summary>Whether this is the variant with the maker's own pictures.</summary>
    public static bool IsKorvoGames => false;
}

/// <summary>A picture that the maker's own variant shows in place of another.</summary>
public sealed class KorvoGamesImage : Component
{
    [Authored] public KUIImage? m_Image;
    [Authored] public Texture? m_Texture;

    public static void SetTexture(KUIImage? image, Texture? texture)
    {
        if (image.Exists())
            image.SetTexture(texture);
    }

    protected override void OnCreate()
    {
        if (BuildInfo.IsKorvoGames)
            SetTexture(m_Image, m_Texture);
    }
}
