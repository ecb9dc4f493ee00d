namespace KorvoStudios.KorvoUI.Views;

/// <summary>
/// A screen made of kit elements. All of them take the style that the flow parameter "STYLE" names. Only while the screen is
/// open and has the focus do its canvas and its event system take touches.
/// </summary>
public abstract class KUIView : View
{
    public const string DEFAULT_STYLE_RESOURCE_PATH = "UI/Styles/DefaultStyle";

    [Authored] public KUIStyleResource? m_Style;
    [Authored] public KUICanvas? m_Canvas;
    [Authored] public KUIEventSystem? m_EventSystem;

    public KUIStyleResource? Style { set => SetStyle(value); }

    /// <param name="value">A style, or the path of one. Else the game's usual one is taken.</param>
    public static KUIStyleResource? ParseStyleResource(object? value)
    {
        var style = value as KUIStyleResource;
        if (value is string { Length: > 0 } path)
        {
            style = Resources.Load<KUIStyleResource>(path);
            if (style is null)
                Dekorvo.LogWarning($"Failed to load KUIResource: \"{path}\".");
        }
        return style ?? KUIStyle.Instance?.Style ?? Resources.Load<KUIStyleResource>(DEFAULT_STYLE_RESOURCE_PATH);
    }

    public static void SetCanvasTouchable(KUICanvas? canvas, bool isTouchable) => canvas?.SetIsTouchable(isTouchable);

    public static void SetEventSystemActive(KUIEventSystem? eventSystem, bool isActive)
    {
        if (eventSystem.Exists())
            eventSystem.Owner.IsActive = isActive;
    }

    protected override void OnCreate()
    {
        SetEventSystemActive(m_EventSystem, false);
        base.OnCreate();
    }

    /// <summary>Styles everything on the screen, also what is not seen yet.</summary>
    public void SetStyle(KUIStyleResource? style)
    {
        if (style is null)
            return;
        foreach (var stylable in GetAllInChildren<IKUIStylable>(includeInactive: true))
        {
            if (!ReferenceEquals(stylable, this))
                stylable.Style = style;
        }
    }

    /// <summary>False, 0 or none when nothing was sent under the key.</summary>
    public T? GetParameterValue<T>(string key) => key.Length > 0 && GetParameter(key) is { } value ? (T)value : default;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        m_Style = ParseStyleResource(GetParameterValue<object>(FlowParameterKeys.STYLE));
        SetStyle(m_Style);
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // whoever was told may have led on from here already
        if (State == eStateId.OPENED)
            SetTouchable(true);
    }

    protected override void OnFocusGain()
    {
        SetTouchable(true);
        base.OnFocusGain();
    }

    protected override void OnFocusLost()
    {
        SetTouchable(false);
        base.OnFocusLost();
    }

    private void SetTouchable(bool isTouchable)
    {
        SetCanvasTouchable(m_Canvas, isTouchable);
        SetEventSystemActive(m_EventSystem, isTouchable);
    }

    public static class FlowParameterKeys
    {
        public const string STYLE = "STYLE";
    }
}
