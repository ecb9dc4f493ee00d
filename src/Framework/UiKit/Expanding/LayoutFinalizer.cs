/*
 * Waits for the layout of its object to complete, then disables the kinds of layout component
 * chosen in the mask, on the object, its children or both. OnCreate makes sure that a
 * CanvasElementEvents exists, which OnEnable and OnDisable rely on without a null check.
 * FinalizeLayout runs on each LayoutCompleted while this is enabled, and nothing here switches the
 * components on again.
 */
namespace KorvoStudios.KorvoUI.Utilities;

/// <summary>Switches layout components off once they have done their work, so that nothing is computed again.</summary>
public sealed class LayoutFinalizer : InterfacePart
{
    [Authored] public eComponentMask m_ComponentsMask = eComponentMask.Default;
    [Authored] public bool m_IncludeChildren;
    [Authored] public bool m_IncludeSelf = true;

    private CanvasElementEvents? m_CanvasElementEvents;

    [Flags]
    public enum eComponentMask
    {
        AspectRatioFitter = 1,
        CanvasScalar = 2,
        ContentSizeFitter = 4,
        LayoutElement = 8,
        LayoutGroup = 16,
        /// <summary>
        /// All bits but the sign, so each flag above is included.
        /// </summary>
        Default = int.MaxValue,
    }

    /// <summary>
    /// A mask of 12 contains flag 4, as 12 &amp; 4 = 4; a flag of several bits needs them all.
    /// </summary>
    public static bool IsFlagSet(eComponentMask mask, eComponentMask flag) => (mask & flag) == flag;

    /// <summary>
    /// With includeChildren and includeSelf both off, nothing changes.
    /// </summary>
    public static void SetBehavioursEnabled<T>(SceneObject root, bool isEnabled, bool includeChildren, bool includeSelf) where T : Component
    {
        foreach (var component in includeChildren ? root.GetAllInChildren<T>(includeInactive: true) : root.GetAll<T>())
        {
            if (includeSelf || component.Owner != root)
                component.Enabled = isEnabled;
        }
    }

    protected override void OnCreate() => m_CanvasElementEvents = Owner.GetOrAdd<CanvasElementEvents>();

    protected override void OnEnable() => m_CanvasElementEvents!.LayoutCompleted += FinalizeLayout;

    protected override void OnDisable() => m_CanvasElementEvents!.LayoutCompleted -= FinalizeLayout;

    public void FinalizeLayout()
    {
        SwitchOff<AspectFitter>(eComponentMask.AspectRatioFitter);
        SwitchOff<ContentFitter>(eComponentMask.ContentSizeFitter);
        SwitchOff<LayoutElement>(eComponentMask.LayoutElement);
        SwitchOff<LayoutGroup>(eComponentMask.LayoutGroup);
    }

    private void SwitchOff<T>(eComponentMask flag) where T : Component
    {
        if (IsFlagSet(m_ComponentsMask, flag))
            SetBehavioursEnabled<T>(Owner, false, m_IncludeChildren, m_IncludeSelf);
    }
}
