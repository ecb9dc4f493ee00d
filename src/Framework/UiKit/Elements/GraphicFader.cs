namespace KorvoStudios.KorvoUI.Utilities;

/// <summary>Fades graphics in and out together; while they are hidden, touches go through them.</summary>
public sealed class GraphicFader : Component
{
    /// <summary>The alpha of the first one counts as that of all.</summary>
    [Authored] public Graphic[] m_TargetGraphics = [];

    [Authored] public Ease m_EaseInType = Ease.QuadIn;
    [Authored] public Ease m_EaseOutType = Ease.QuadOut;
    [Authored] public bool m_IsVisibleOnAwake = true;
    [Authored] public bool m_ToggleRaycastTarget = true;
    [Authored] public float m_EaseInDuration = 0.25f;
    [Authored] public float m_EaseOutDuration = 0.25f;
    [Authored] public float m_MaxAlpha = 1f;
    [Authored] public float m_MinAlpha;

    protected override void OnStart()
    {
        if (m_IsVisibleOnAwake)
            return;
        SetAlpha(m_MinAlpha);
        ToggleRaycasts(false);
    }

    public void FadeIn() => CrossFadeAlpha(m_MaxAlpha, m_EaseInDuration, m_EaseInType, () => ToggleRaycasts(true));

    public void FadeOut() => CrossFadeAlpha(m_MinAlpha, m_EaseOutDuration, m_EaseOutType, () => ToggleRaycasts(false));

    /// <summary>Goes on from the present alpha; the fade before it never completes.</summary>
    public void CrossFadeAlpha(float alpha, float seconds, Ease ease, Action? completed = null)
    {
        Tweens.StopAll(this);
        Tweens.Start(GetAlpha(), alpha, seconds, SetAlpha, ease, completed, owner: this);
    }

    public float GetAlpha() => m_TargetGraphics is [var first, ..] ? first.Color.A : 0f;

    public void SetAlpha(float alpha)
    {
        foreach (var graphic in m_TargetGraphics)
            graphic.Color = graphic.Color.WithAlpha(alpha);
    }

    public void SetTargetGraphicRaycastsEnabled(bool isEnabled)
    {
        foreach (var graphic in m_TargetGraphics)
            graphic.IsHitTarget = isEnabled;
    }

    private void ToggleRaycasts(bool isEnabled)
    {
        if (m_ToggleRaycastTarget)
            SetTargetGraphicRaycastsEnabled(isEnabled);
    }
}
