/*
 * Shows how each scaling or positioning component would fit a card to three devices, side by side
 * in one cell. Rule makes such a cell: when it is shown, it builds an outline per entry of
 * s_Screens, lets a new component fit the card at the screen's full size, and only then shrinks
 * the outline. Corner is Rule with a positioning component, while Ratio stands apart and watches a
 * component that works by itself. The cell's line gives the resulting scales in the order of
 * s_Screens.
 */
using static Framework.ScaleToDevice;

namespace Game;

/// <summary>One card on three screens, for each rule. The real screen never changes, so the rules are handed the facts of others.</summary>
internal static class FittingPage
{
    private const float OUTLINE_HEIGHT = 104f;
    private const float CARD = 400f;

    private static readonly Vector2 s_Tablet = new(768f, 1024f);

    /// <summary>
    /// X is in the cell's units, after shrinking. At a height of 104 the screens are about 78, 69
    /// and 59 wide, so these places leave some 8 between them. Another device or OUTLINE_HEIGHT
    /// needs new places.
    /// </summary>
    private static readonly (ScreenFacts Facts, float X)[] s_Screens =
    [
        (new(768f, 1024f, 9.7f, DeviceType.iPad2Gen), -73f), (new(640f, 960f, 3.5f, DeviceType.iPhone4), 8f), (new(640f, 1136f, 4f, DeviceType.iPhone5), 80f),
    ];

    /// <summary>
    /// Twelve cells of two columns take all 24 places of the grid. With one more, Cell.Build would
    /// find no free place and its First would throw.
    /// </summary>
    public static Cell[] Cells() =>
    [
        Rule(() => new ScaleToDevice
        {
            m_ScreenRatioTransforms =
            [
                new(eScreenRatio.iPhone_3_2) { m_ScaleMultiplier = new(0.8f), m_PositionOffset = new(0f, 220f, 0f) },
                new(eScreenRatio.iPhone_16_9) { m_ScaleMultiplier = new(1.1f), m_RotationOffset = new(0f, 0f, 15f) },
            ],
        }, (rule, screen) => rule.FitTo(screen)),
        Rule(() => new ScaleToResolution { m_DefaultSize = s_Tablet, m_Anchor = ScaleToResolution.AnchorPos.BOTTOM }, (rule, screen) => rule.FitTo(screen)),
        Rule(() => new ScaleToResolutionAutoCamera { m_DefaultSize = s_Tablet, m_Anchor = ScaleToResolutionAutoCamera.eAnchorPos.TOP }, (rule, screen) => rule.FitTo(screen)),
        Rule(() => new ScaleToDeviceResolution { m_ScaleRatio = 0.6f, m_DeviceTypes = [DeviceType.iPhone4] }, (rule, screen) => rule.FitTo(screen)),
        Rule(() => new ScaleToAspectRatio
        {
            m_RefreshTiming = ScaleToAspectRatio.eScaleTiming.NONE,
            m_ScaleInfo = [new(new(2f, 3f), new(0f, -200f, 0f), 1.4f, 1f), new(new(9f, 16f), default, 1f, 2f)],
        }, (rule, screen) => rule.FitTo(screen)),
        Rule(() => new ScaleByDeviceScreenSize { m_ScreenSizeData = [new("small", 3.8f, 1.45f), new("phone", 6f, 1.2f)] }, (rule, screen) => rule.FitTo(screen)),
        Rule(() => new ScaleWidthToFitScreen(), (rule, screen) =>
        {
            // Set here and not in the initializer, because the component has no owner until Rule
            // has added it to the card.
            rule.referenceObject = rule.Owner;
            rule.FitTo(screen);
        }),
        Rule(() => new iPhoneProperties
        {
            hasiPhoneScale = true, iPadScale = Vector3.One, iphoneScale = new(0.7f), iphoneHDScale = new(1.3f),
            hasiPhonePosition = true, iphonePosition = new(0f, -280f, 0f), iphoneHDPosition = new(0f, 240f, 0f),
        }, (rule, screen) => rule.FitTo(screen)),
        Rule(() => new iPhoneLoader { isAFrame = true, iPhoneFrameScaling = new(0.7f, 1f) }, (rule, screen) => rule.FitTo(screen)),
        Corner(AbsolutePositioning.ScreenPositionEnum.TopRight),
        Corner(AbsolutePositioning.ScreenPositionEnum.BottomCenter),
        new("ScaleToRatio", Ratio),
    ];

    // switched off, it doesn't go to the real screen's corner
    private static Cell Corner(AbsolutePositioning.ScreenPositionEnum corner) => Rule(
        () => new AbsolutePositioning { absolutePosition = corner, xDistanceFromBorder = 50f, yDistanceFromBorder = 50f, Enabled = false },
        (rule, screen) => rule.Transform.LocalPosition = new(rule.GetPlaceOn(screen, new(CARD / 2f))!.Value - screen.Size / 2f, 0f), $": {corner}");

    /// <summary>
    /// Takes a factory and not a component, since each of the three cards needs one of its own. The
    /// work waits for Shown, when the page is running.
    /// </summary>
    private static Cell Rule<T>(Func<T> make, Action<T, ScreenFacts> fit, string detail = "") where T : Component => new(typeof(T).Name + detail, cell => cell.Shown += () =>
    {
        var scales = new List<string>();
        foreach (var (screen, x) in s_Screens)
        {
            // the rules measure in the world, so the screen has its full size while they work
            var outline = cell.Owner.AddGroup("Screen", x);
            // The edge is 44 larger than the glass in both directions, so 22 show on each side
            // before shrinking.
            outline.AddCover("Edge", KitParts.ContourColor).Size = screen.Size + new Vector2(44f);
            outline.AddCover("Glass", Color.Parse("#d3effc")).Size = screen.Size;
            var card = outline.AddPicture("Gallery/1", width: CARD).Owner;
            var rule = card.Add(make());

            // its hook has fitted it to the real screen
            (card.Transform.LocalPosition, card.Transform.LocalScale) = (Vector3.Zero, Vector3.One);
            fit(rule, screen);
            scales.Add(FormattableString.Invariant($"{card.Transform.LocalScale.X:0.##}"));
            // Comes after the fit and the reading of the scale, or the rule would measure a
            // shrunken screen. A screen 1024 high gets a scale of about 0.1, and all three
            // outlines end up equally high.
            outline.Transform.LocalScale = new(OUTLINE_HEIGHT / screen.Height, OUTLINE_HEIGHT / screen.Height, 1f);
            outline.ShowOnInterface();
        }
        cell.Say(string.Join("  ·  ", scales));
    });

    // it changes z, which nobody sees
    private static void Ratio(Cell cell)
    {
        var title = Resources.Load<Material>(InterfaceArt.FOLDER + "title-en")!;
        // The quad is 180 wide and takes its height from the texture's proportions, so the title
        // isn't distorted.
        var plane = cell.Owner.AddGroup("Plane").Add(new MeshRenderer { Mesh = Mesh.Quad(180f, 180f * title.MainTexture!.Height / title.MainTexture.Width), SharedMaterial = title });
        plane.Owner.Add<ScaleToRatio>();
        // Read in every step, because the component is not called from here and its result can
        // only be watched.
        cell.Stepped += () => cell.Say(FormattableString.Invariant($"x {plane.Transform.LocalScale.X:0.##}, z {plane.Transform.LocalScale.Z:0.##}"));
    }
}
