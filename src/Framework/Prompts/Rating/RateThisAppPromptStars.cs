namespace KorvoStudios.RateThisApp;

/// <summary>Stars in the style's colour, hidden until somebody shows them.</summary>
public sealed class RateThisAppPromptStars : Component, IKUIStylable
{
    [Authored] public List<KUIImage> m_Images = [];
    [Authored] public KUIStyleResource? m_Style;

    public KUIStyleResource? Style
    {
        set
        {
            m_Style = value;
            if (value is not null)
                m_Images.ForEach(image => image.CrossFade(value.PrimaryColor, 0f));
        }
    }

    protected override void OnCreate() => Owner.IsActive = false;
}
