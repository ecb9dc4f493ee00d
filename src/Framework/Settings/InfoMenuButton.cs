namespace KorvoStudios.Settings.UI;

/// <summary>Opens the parents' part of the game.</summary>
public class InfoMenuButton : UIButton
{
    public override void OnButtonFire()
    {
        base.OnButtonFire();
        if (!AdvertisementHelper.IsAttemptingToShowAd && m_ActionKey.Length > 0 && !FlowManager.IsInstanceNull)
            FlowManager.Instance.TriggerAction(m_ActionKey);
    }
}
