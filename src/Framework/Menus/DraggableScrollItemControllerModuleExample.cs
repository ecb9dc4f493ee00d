/*
 * Turns the touch, scroll and button callbacks of ItemManager into short messages. Each callback
 * builds a text to show and a longer one to log, and the last Show picks one of them. The only
 * state is a flag that keeps one scroll from reporting every move.
 */
namespace Framework;

/// <summary>Shows what its menus report, for trying out a menu.</summary>
public sealed class DraggableScrollItemControllerModuleExample : ItemManager
{
    private const string LOG_START = "****** DraggableScrollItemControllerModuleExample, ";
    private const string BUTTON_LOG_START = "****** ScrollItemControllerModuleExample, ";

    /// <summary>None: it is logged.</summary>
    [Authored] public TextMesh? m_SelectedItemId;
    [Authored] public TextMesh? m_SelectedButtonId;

    /// <summary>
    /// True from the first reported scroll move until OnItemTouchBegin clears it.
    /// </summary>
    private bool m_IsScrolling;

    protected override void OnItemTouchBegin(ItemContainer container)
    {
        m_IsScrolling = false;
        Show(m_SelectedItemId, $"Tap Begin: {container.m_ItemId}", $"{LOG_START}OnItemTouchBegin: {container.m_ItemId}");
    }

    protected override void OnItemTouchTap(ItemContainer container)
        => Show(m_SelectedItemId, $"Tap End: {container.m_ItemId}", $"{LOG_START}OnItemTouchTap: {container.m_ItemId}");

    protected override void OnItemTouchDrop(ItemContainer container)
        => Show(m_SelectedItemId, $"Drop: {container.m_ItemId}", $"{LOG_START}OnItemTouchDrop: {container.m_ItemId}");

    protected override void OnScrollTouchMove(ScrollTouchController touch)
    {
        // Moves can follow each other quickly; those after the first leave the text as it is.
        if (m_IsScrolling)
            return;
        m_IsScrolling = true;
        Show(m_SelectedItemId, "Tap Cancelled.", $"{LOG_START}OnScrollTouchMove.");
    }

    protected override void OnButtonDown(UIButton button) => Show(button, "Button Down", "OnButtonDown");

    protected override void OnButtonUp(UIButton button) => Show(button, "Button Up", "OnButtonUp");

    protected override void OnButtonFire(UIButton button) => Show(button, "Button Tap", "OnButtonTap");

    /// <summary>
    /// Adds the button's name and id to both messages, then hands them to the overload below.
    /// </summary>
    private void Show(UIButton button, string shown, string logged)
    {
        string name = $"{button.Name}({button.m_UIButtonID})";
        Show(m_SelectedButtonId, $"{shown}: {name}", $"{BUTTON_LOG_START}{logged}: {name}");
    }

    private static void Show(TextMesh? text, string shown, string logged)
    {
        // Decided for each text separately: with m_SelectedItemId alone set, touches appear on
        // screen while buttons go to the log.
        if (text.Exists())
            text.Text = shown;
        else
            Dekorvo.Log(logged);
    }
}
