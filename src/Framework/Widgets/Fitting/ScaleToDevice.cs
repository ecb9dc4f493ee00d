/*
 * Fits an object to the proportions of a screen, starting from the place, scale and rotation that
 * it had at creation. OnCreate records that base and the texts, indexes the placements by kind of
 * screen and calls FitTo, which may be called again for another screen. FitTo stores the screen,
 * from which ScreenRatio and then Placement follow; the placement moves and scales the object on
 * anything but a tablet, while its toggling runs on tablets too.
 */
namespace Framework;

/// <summary>Places its object differently on phones of different proportions, and switches things on and off for them.</summary>
public class ScaleToDevice : Component
{
    /// <summary>Of two for the same screen the later one counts.</summary>
    [Authored] public List<ScreenRatioTransform> m_ScreenRatioTransforms = [];

    private Vector3 m_BasePosition;
    private Vector3 m_BaseScale;
    private Vector3 m_BaseEulerRotation;
    private List<(TextMesh Mesh, int FontSize, Vector3 LossyScale)> m_ChildrenTextMeshes = [];
    private Dictionary<eScreenRatio, ScreenRatioTransform> m_ScreenRatioTransformsDictionary = [];
    /// <summary>
    /// Until FitTo sets it, both sides are 0 and their quotient is NaN, which meets no bound, so
    /// ScreenRatio answers 4 : 3.
    /// </summary>
    private ScreenFacts m_Screen;

    public enum eScreenRatio
    {
        iPhone_16_9 = 0,
        iPhone_3_2 = 1,
        iPad_4_3 = 2,
    }

    /// <summary>By height over width, so every screen that lies on its side counts as 4 : 3.</summary>
    public eScreenRatio ScreenRatio => (m_Screen.Height / m_Screen.Width) switch
    {
        >= HardwareManager.RATIO_IPHONE5 => eScreenRatio.iPhone_16_9,
        >= HardwareManager.RATIO_3_2 => eScreenRatio.iPhone_3_2,
        _ => eScreenRatio.iPad_4_3,
    };

    /// <summary>
    /// Null if no entry is listed for the present kind of screen.
    /// </summary>
    private ScreenRatioTransform? Placement => m_ScreenRatioTransformsDictionary.GetValueOrDefault(ScreenRatio);

    protected override void OnCreate()
    {
        (m_BasePosition, m_BaseScale, m_BaseEulerRotation) = (Transform.LocalPosition, Transform.LocalScale, Transform.LocalEulerAngles);
        // Must be measured before FitTo changes the scale, as AdjustText leads the texts back to
        // these values.
        m_ChildrenTextMeshes = [.. GetAllInChildren<TextMesh>().Select(text => (text, text.FontSize, text.Transform.LossyScale))];
        m_ScreenRatioTransformsDictionary = m_ScreenRatioTransforms.ConvertToScreenRatioTransformDictionnary();
        FitTo(ScreenFacts.Real);
    }

    public void FitTo(ScreenFacts screen)
    {
        m_Screen = screen;
        if (!screen.IsTablet)
            ResizeReposition();
        Toggle();
    }

    public virtual void ResizeReposition()
    {
        // Without an entry the object stays as it is, even if an earlier fit had moved it.
        if (Placement is not { } placement)
            return;
        // Reckoned from the base and not from the present values, so repeated fits do not add up.
        Transform.LocalScale = m_BaseScale * placement.m_ScaleMultiplier;
        Transform.LocalPosition = m_BasePosition + placement.m_PositionOffset;
        Transform.LocalEulerAngles = m_BaseEulerRotation + placement.m_RotationOffset;
        // Comes after the new scale, which AdjustText has to measure.
        AdjustText();
    }

    /// <summary>Letters are not stretched with their parent: they get another font size.</summary>
    public virtual void AdjustText()
    {
        foreach (var (text, fontSize, lossyScale) in m_ChildrenTextMeshes)
        {
            // With a multiplier of 0.5 a text's world scale falls from 1 to 0.5; the stretch is 2
            // and brings it back to 1.
            var stretch = lossyScale / text.Transform.LossyScale;
            // A world scale of zero makes the quotient infinite or NaN, which would spoil the
            // text's scale for good.
            if (float.IsFinite(stretch.LengthSquared()))
                text.Transform.LocalScale *= stretch;
            // The cast cuts off fractions: size 25 at a font scale of 0.5 becomes 12.
            text.FontSize = (int)((Placement?.m_FontScale ?? 1f) * fontSize);
        }
    }

    public virtual void Toggle() => Placement?.Toggle();

    /// <summary>The placement for one kind of screen.</summary>
    [Authored]
    public sealed class ScreenRatioTransform(eScreenRatio screenRatio = eScreenRatio.iPhone_16_9)
    {
        public eScreenRatio m_ScreenRatio = screenRatio;
        public Vector3 m_ScaleMultiplier = Vector3.One;
        public float m_FontScale = 1f;
        public Vector3 m_PositionOffset;
        public Vector3 m_RotationOffset;
        public List<SceneObject> m_ObjectsToToggleOn = [];
        public List<SceneObject> m_ObjectsToToggleOff = [];

        public void Toggle()
        {
            // Off comes first, so a thing in both lists ends up active.
            m_ObjectsToToggleOff.ForEach(thing => thing.IsActive = false);
            m_ObjectsToToggleOn.ForEach(thing => thing.IsActive = true);
        }

        /// <summary>Takes over another one's values, and shares its lists.</summary>
        public void Clone(ScreenRatioTransform other)
        {
            (m_ScreenRatio, m_ScaleMultiplier, m_FontScale) = (other.m_ScreenRatio, other.m_ScaleMultiplier, other.m_FontScale);
            (m_PositionOffset, m_RotationOffset) = (other.m_PositionOffset, other.m_RotationOffset);
            (m_ObjectsToToggleOn, m_ObjectsToToggleOff) = (other.m_ObjectsToToggleOn, other.m_ObjectsToToggleOff);
        }
    }
}
