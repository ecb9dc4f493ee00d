namespace Game;

/// <summary>The icon of a tab: tells the game which sub-category the player wants to see.</summary>
public sealed class SubCategoryButton : UIButton
{
    /// <summary>Follows the name of a sub-category in that of the clip of its chosen tab.</summary>
    public const string CHOSEN = "-active";

    [Authored] public AssetsManager.AssetsSubCategories m_SubCategory;
    [Authored] public int m_TabIndex;

    public void ShowAsChosen(bool isChosen) => Get<AnimatedSprite>()?.Play(m_SubCategory.EnumToString() + (isChosen ? CHOSEN : ""));

    public override void OnButtonFire()
    {
        base.OnButtonFire();
        if (buttonCtrl != null)
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_SelectedASubCategory, this);
    }
}
