namespace Framework;

/// <summary>Marks a menu item that has to be earned.</summary>
public sealed class SpecialItemReward : Component
{
    [Authored] public RewardType m_RewardType;

    /// <summary>Decides how it is earned.</summary>
    [Authored] public ScrollItemOverlay.RewardUnlockItems m_SpecialItemName;

    public enum RewardType
    {
        none,
        RateThisApp,
        EmailSent,
        KorvoPack,
    }
}
