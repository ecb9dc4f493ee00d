namespace Game;

/// <summary>A bubble that the player writes into. Its artwork carries this.</summary>
public class TextBubble : Component
{
    /// <summary>Of a round bubble.</summary>
    [Authored] public EllipsoidLocalizedText? textBubbleTextField;

    /// <summary>Of a square one.</summary>
    [Authored] public MirelleLocalizedText? m_textBoxTextField;

    [Authored] public MirelleUITextField? uiTextField;

    /// <summary>What <see cref="SpecialTextBubble.Reset"/> puts back.</summary>
    [Authored] public SceneObject? containerObject;

    private IEnumerable<BubbleText> Texts => new BubbleText?[] { textBubbleTextField, m_textBoxTextField }.OfType<BubbleText>();

    protected override void OnStart()
    {
        SetBoundedTextSettings();
        UpdateText();
        Owner.Parent?.Get<DraggableObject>()?.SetDraggableContainerTransform();
    }

    protected override void OnDestroy() => Cleanup();

    public virtual void SetBoundedTextSettings()
    {
        foreach (var text in Texts)
            text.m_BoxCollider = uiTextField?.textBubbleLimitsObj?.Get<BoxCollider>();
    }

    /// <summary>Puts the greeting back.</summary>
    public virtual void UpdateText()
    {
        foreach (var text in Texts)
            uiTextField?.SetText(text.InitialText);
    }

    public virtual void Reset()
    {
    }

    public void Cleanup()
    {
        textBubbleTextField = null;
        m_textBoxTextField = null;
        uiTextField = null;
        containerObject = null;
    }
}

/// <summary>Stands at its own place and comes back there when the picture is begun anew.</summary>
public sealed class SpecialTextBubble : TextBubble
{
    /// <summary>Its object's name and tag.</summary>
    public const string TAG = "SpecialTextBubble";

    [Authored] public Vector3 m_InitialPosition = new(0.45f, 0.5f, -200f);
    [Authored] public Vector3 m_InitialScale = Vector3.One;
    [Authored] public Vector3 m_InitialRotation;

    protected override void OnStart()
    {
        base.OnStart();
        if (containerObject.Exists())
            containerObject.Get<DraggableObject>()?.Init();
    }

    public override void Reset()
    {
        if (!containerObject.Exists())
            return;
        containerObject.Transform.LocalPosition = m_InitialPosition;
        containerObject.Transform.LocalScale = m_InitialScale;
        containerObject.Transform.EulerAngles = m_InitialRotation;
        containerObject.Get<TransformableController>()?.CurrentScaleRatio = 1f;
        UpdateText();
    }

    public void ResetDepth() => containerObject?.Transform.LocalPosition = containerObject.Transform.LocalPosition with { Z = m_InitialPosition.Z };
}
