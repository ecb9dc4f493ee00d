namespace Framework;

/// <summary>Shows the question's picture when it is of this one's kind.</summary>
public sealed class UIUserInterestAsset : Component
{
    [Authored] public KorvoNetworkHubUserInterestView? m_View;

    /// <summary>Inactive until then, and with a material of its own.</summary>
    [Authored] public KUIImage? m_TargetImage;
    [Authored] public TappableHubAsset.eType m_AssetType;

    protected override void OnEnable() => m_View?.PopupImageReceived += SetImage;

    protected override void OnDisable() => m_View?.PopupImageReceived -= SetImage;

    public void SetImage(KorvoNetworkHubUserInterestView.PopUpAsset asset)
    {
        if (asset.Type != m_AssetType || m_TargetImage is null || asset.Image is null)
            return;
        m_TargetImage.SetTexture(asset.Image);
        m_TargetImage.Material?.MainTexture = asset.Image;
        if (asset.Mask is not null)
            m_TargetImage.Material?.SetTexture(PictureChallenge.SHADER_MASK_TEX, asset.Mask);
        m_TargetImage.Owner.IsActive = true;
    }
}
