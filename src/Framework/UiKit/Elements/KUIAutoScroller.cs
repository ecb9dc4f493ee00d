/*
 * Listens to the Selected event of the kit buttons found below it when it is created, and scrolls
 * when one that fails the on-screen test is selected by keys. OnElementSelected decides,
 * ScrollToPosition runs the animation, and GetVerticalNormalizedPosition works out where to stop.
 * Buttons added later are not followed, since the list is filled just once, in OnCreate; OnDestroy
 * uses the same list to unsubscribe.
 */
namespace KorvoStudios.KorvoUI.Utilities;

/// <summary>Scrolls a list so that the control chosen by keys stays on the screen.</summary>
public sealed class KUIAutoScroller : Component
{
    private const int BOTTOM_LEFT_CORNER_INDEX = 0;
    private const float SCROLLER_HEIGHT_SCALER = 0.75f;

    [Authored] public Ease m_EaseType = Ease.QuadOut;
    [Authored] public float m_AnimationDuration = 0.5f;
    [Authored] public float m_EdgePadding = 100f;

    private readonly Vector3[] m_ScrollerWorldCorners = new Vector3[4];
    private KUIScrollRect? m_Scroller;
    private List<IKUIButton> m_SelectableElements = [];

    public static bool IsPositionOnScreen(Vector3 position, float edgeBuffer) => ScreenUtility.IsPointOnScreen(position, edgeBuffer);

    protected override void OnCreate()
    {
        m_Scroller = GetInChildren<KUIScrollRect>(includeInactive: true);
        m_SelectableElements = GetAllInChildren<IKUIButton>(includeInactive: true);
        m_SelectableElements.ForEach(element => element.Selected += OnElementSelected);
    }

    protected override void OnDestroy() => m_SelectableElements.ForEach(element => element.Selected -= OnElementSelected);

    public void OnElementSelected(IKUIButton button)
    {
        // what a finger presses must not run away from it
        if (EventSystem.Current is not { IsSteeredByKeys: true } || button is not Component component)
            return;
        if (!IsPositionOnScreen(component.Transform.Position, -m_EdgePadding))
            ScrollToPosition(component.Transform);
    }

    public void ScrollToPosition(Transform target)
    {
        if (m_Scroller is not { } scroller)
            return;
        // Two animations would both write VerticalPosition, so the earlier one is stopped first.
        Tweens.StopAll(this);
        Tweens.Start(scroller.VerticalPosition, GetVerticalNormalizedPosition(target), m_AnimationDuration,
            position => scroller.VerticalPosition = position, m_EaseType, owner: this);
    }

    public float GetVerticalNormalizedPosition(Transform target)
    {
        if (m_Scroller?.Content is not { } content)
            return 0f;
        content.GetWorldCorners(m_ScrollerWorldCorners);
        float height = target.Position.Y - m_ScrollerWorldCorners[BOTTOM_LEFT_CORNER_INDEX].Y;
        // With a content height of 1000, a target 300 above the bottom gives 300 / 750 = 0.4; from
        // 750 upwards the result is held at 1.
        return System.Math.Clamp(height / (content.Height * SCROLLER_HEIGHT_SCALER), 0f, 1f);
    }
}
