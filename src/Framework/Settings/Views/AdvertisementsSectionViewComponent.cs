namespace KorvoStudios.KorvoSettings.Views.ViewComponents;

/// <summary>Shows the row of the ads whenever its screen gets the focus back.</summary>
public sealed class AdvertisementsSectionViewComponent : ViewComponent
{
    [Authored] public Rectangle? m_SectionContainer;

    public override void OnFocusGain() => m_SectionContainer?.Owner.IsActive = true;
}
