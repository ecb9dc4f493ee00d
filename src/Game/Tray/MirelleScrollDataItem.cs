namespace Game;

/// <summary>One thing of the tray. Its first child is what the menu shows.</summary>
public sealed class MirelleScrollDataItem : DraggableScrollDataItem
{
    /// <summary>Takes something off instead of putting something on.</summary>
    [Authored] public bool m_IsResetItem;

    [Authored] public AssetsManager.AssetsSubCategories m_SubCategory = AssetsManager.AssetsSubCategories.Unknown;

    /// <summary>The clip that an animated picture plays.</summary>
    [Authored] public int m_AnimationIndex = -1;

    /// <summary>Set by its pack's group.</summary>
    public DLCPacksManager.DLCPacks DLCPack { get; set; }

    public bool IsLocked { get; set; }

    protected override void OnCreate()
    {
        if (Transform.ChildCount == 0)
            return;
        var displayed = Transform.GetChild(0).Owner;
        displayed.Name = $"{Name}_Item";
        displayed.Get<AnimatedSprite>()?.Play(m_AnimationIndex);
        displayed.Add(new ItemData { Category = AssetsManager.Instance.GetCategoryOf(m_SubCategory), SubCategory = m_SubCategory });
        m_ToBeDisplayed = displayed;
    }
}
