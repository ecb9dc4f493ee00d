/*
 * Demonstrates interface components, one per cell, each on a canvas of its own. Cells pairs titles
 * with fill methods; a fill method builds its controls at once, and hooks Shown for what needs a
 * running page and Stepped for what must be watched. AddButton supplies the round trip from a tap
 * to the change. Several cells keep no state of their own: they read it back from the cell's line,
 * so the words given to Say there are part of the logic and can't be reworded freely.
 */
using KorvoStudios.Settings.Initialization;

namespace Game;

internal static class KitPage
{
    /// <summary>
    /// Six cells of two places and three of four fill the grid's 24 places, so a further or larger
    /// cell needs room made first.
    /// </summary>
    public static Cell[] Cells() =>
    [
        new("UIImageAlpha", Fade), new("UnderlineResizer", Underline), new("ToggleInternet", Internet),
        new("ESRBTag", Rating), new("ExitGateShirtGraphic", Shirt), new("ShakeButtonEffect", Shake),
        new("UIContentContainer", Container, rows: 2), new("UIResizeScrollRect", ScrollArea, rows: 2),
        new("AgeGateEventSystemInitializer", FirstSelected, rows: 2),
    ];

    /// <summary>
    /// Acts on release and drops the event's argument, so callers can pass a plain method.
    /// </summary>
    private static KUIButton AddButton(SceneObject canvas, string name, string picture, float x, float y, Action released)
    {
        var button = canvas.AddKitButton(name, picture, Rectangle.At(x, y, 76f, 76f));
        button.Released += _ => released();
        return button;
    }

    private static void Fade(Cell cell)
    {
        var canvas = cell.AddCanvas();
        var image = canvas.AddImage("Gallery/1", Rectangle.At(-45f, 0f, 104f, 104f));
        var fade = image.Owner.Add(new UIImageAlpha { m_TargetImage = image, m_Speed = 0.4f });
        AddButton(canvas, "Fade", "Buttons/restart", 65f, 0f, fade.StartFadeIn);
        cell.Shown += fade.StartFadeIn;
        // Judged by the image's real alpha, so the line turns to "whole" only when the fade has
        // reached 1.
        cell.Stepped += () => cell.Say(image.Color.A < 1f ? "fading in" : "whole");
    }

    private static void Underline(Cell cell)
    {
        var canvas = cell.AddCanvas();
        var text = canvas.AddLabel("Underlined", Rectangle.At(0f, 44f, 120f, 40f), 28);
        var line = text.Owner.AddGroup("Underline", y: -26f, z: -0.1f).Add(new LineRenderer { Color = KitParts.Berry, Width = 3f });
        text.Owner.Add(new UnderlineResizer { m_Text = text, m_UnderlineRenderer = line });
        text.Value = "Help";
        // Text and width change together, since the label's rectangle doesn't follow from its
        // words here. The present text tells which pair comes next: "Help" at 120 gives way to
        // "Privacy policy" at 220, and back.
        AddButton(canvas, "Reword", "Buttons/restart", 0f, -28f, () => (text.Value, text.Rectangle.Width) = text.Value == "Help" ? ("Privacy policy", 220f) : ("Help", 120f));
        // Measured on the line renderer's own ends, so it shows what the resizer did and not what
        // the label's width is.
        cell.Stepped += () => cell.Say($"{line.To.X - line.From.X:0} long");
    }

    private static void Internet(Cell cell)
    {
        var canvas = cell.AddCanvas();
        canvas.AddImage("Kit/badge-offline", Rectangle.At(0f, 0f, 100f, 100f));
        // Both badges have the same rectangle, but the component sits on this one alone. The
        // offline badge stays when this one is inactive.
        var online = canvas.AddImage("Kit/badge-language", Rectangle.At(0f, 0f, 100f, 100f)).Owner.Add<ToggleInternet>().Owner;
        // Asked from the cell's step and not from the badge, so it goes on while the badge is
        // inactive.
        cell.Stepped += () => cell.Say(online.IsActive ? "reachable" : "not reachable");
    }

    // the button plays the data server
    private static void Rating(Cell cell)
    {
        var canvas = cell.AddCanvas();
        var tag = canvas.AddImage("Gate/plain-badge", Rectangle.At(-45f, 0f, 100f, 100f)).Rectangle;
        canvas.Add(new ESRBTag { m_Tag = tag });
        // Asks for the opposite of the tag's present state, so the button follows the tag even if
        // something else has switched it.
        AddButton(canvas, "Rating", "Buttons/restart", 65f, 0f, () => Configure(!tag.Owner.IsActive));
        cell.Shown += () => Configure(true);

        void Configure(bool isShown)
        {
            cell.Say(isShown ? """{"ShowESRB": true}""" : """{"ShowESRB": false}""");
            // The line just written is itself the data sent, so its text must stay valid JSON.
            // Without a configuration nothing is sent, and the line changes all the same.
            SettingsInitializer.Configuration?.OnDataServerResponse(new DataServerRequest("") { Data = cell.Line });
        }
    }

    private static void Shirt(Cell cell)
    {
        var canvas = cell.AddCanvas();
        var shirt = canvas.Add(new ExitGateShirtGraphic { m_TargetImage = canvas.AddArea("Shirt", Rectangle.At(-45f, 0f, 110f, 110f)).Add<KUIImage>() });
        string[] pictures = ["APPLE", "FLOWER", "HEART"];
        cell.Shown += ShowNext;
        AddButton(canvas, "NextShirt", "Buttons/restart", 65f, 0f, ShowNext);

        void ShowNext()
        {
            // The line holds the name of the present picture. At first it names none, so IndexOf
            // gives -1 and the next index is 0, APPLE; after HEART, 3 % 3 leads back to 0.
            cell.Say(pictures[(Array.IndexOf(pictures, cell.Line) + 1) % pictures.Length]);
            shirt.SetSprite(Resources.Load<Texture>("Sprites/ExitGate/" + cell.Line));
        }
    }

    private static void Shake(Cell cell)
    {
        var button = cell.AddCanvas().AddKitButton("Shake", "Buttons/accept", Rectangle.At(0f, 4f, 110f, 110f));
        // The initial position repeats the place of the button's rectangle, (0, 4), and has to
        // change with it.
        var shake = button.Owner.Add(new ShakeButtonEffect { m_InitialPosition = new(0f, 4f, 0f), m_HorizontalShakeDistance = 5f, m_VerticalShakeDistance = 5f });
        cell.Shown += () => shake.Enabled = true;
        button.Selected += _ => cell.Say("selected");
        button.Deselected += _ => cell.Say("hold it");
        cell.Say("hold it");
    }

    private static void Container(Cell cell)
    {
        var canvas = cell.AddCanvas();
        var panel = canvas.AddImage("Kit/panel", Rectangle.At(0f, 50f, 220f, 170f)).Rectangle;
        var blurb = panel.Owner.AddLabel("Blurb", Rectangle.At(0f, 0f, 150f, 60f), 34);
        blurb.Value = "A text that gets more room";
        var container = canvas.Add(new UIContentContainer { m_PanelTransform = panel, m_BlurbTransform = blurb.Rectangle });
        AddButton(canvas, "Grow", "Buttons/restart", 0f, -135f, () =>
        {
            // Two steps up and one down: from 170 the panel goes to 210 and 250, and as 250 is no
            // longer below the limit, the next tap takes 80 off and it is at 170 again. Panel and
            // blurb get the same change.
            float change = panel.Height < 250f ? 40f : -80f;
            container.AdjustPanelHeight(change);
            container.AdjustBlurbPosition(change);
            cell.Say($"{panel.Height:0} high");
        });
    }

    // both lists are made 90 high; the one whose resizer has company reaches down to 275 below its anchor
    private static void ScrollArea(Cell cell)
    {
        var canvas = cell.AddCanvas();
        foreach (int company in new[] { 0, 1 })
        {
            // The two lists stand at x -55 and 55, for a company of 0 and 1.
            var list = canvas.AddScrollList("List", Rectangle.At(110f * company - 55f, 125f, 96f, 90f));
            (list.Rectangle.AnchorMin, list.Rectangle.AnchorMax) = (new(0.5f, 0.75f), new(0.5f, 0.75f));
            // Set after the anchors, as they are what the position is counted from; only Y is
            // replaced.
            list.Rectangle.Position = list.Rectangle.Position with { Y = 15f };
            // Six pictures of 80 are far more than a list 90 high can show, so there is something
            // to scroll.
            for (int number = 1; number <= 6; number++)
                list.Content!.Owner.AddImage($"Gallery/{number}", Rectangle.At(0f, 0f, 80f, 80f));
            // Each resizer gets a parent of its own, so that the sibling added below is the only
            // difference between the two cases.
            var parent = canvas.AddGroup("Parent");
            parent.AddGroup("Resizer").Add(new UIResizeScrollRect { m_ScrollRect = list.Rectangle });
            if (company > 0)
                parent.AddGroup("Company");
        }
        cell.Say("alone, and in company");
    }

    private static void FirstSelected(Cell cell)
    {
        var canvas = cell.AddCanvas();
        var gate = canvas.Add(new AgeGateEventSystemInitializer { m_EventSystem = EventSystem.Current });
        (gate.m_DefaultFirstSelected, gate.m_ShapeGateFirstSelected) = (AddKey("Digits", "Gallery/1", 120f), AddKey("Shapes", "Effects/sparkle-heart", 10f));
        canvas.AddArea("Selection", Rectangle.At(0f, 0f, 0f, 0f)).Add(new SelectionFrame { Sprite = InterfaceArt.Find("Kit/selection") });
        // Asks for the challenge whose key isn't selected. The line says "Shapes selected" or
        // "Digits selected", from the names given to AddKey; anything else, as before the first
        // selection, counts as digits and leads to SHAPE.
        cell.AddButton("Challenge", "Buttons/restart", 0f, -135f, () => gate.Initialize(cell.Line.StartsWith("Shapes") ? AgeGate.eChallengeType.AGE : AgeGate.eChallengeType.SHAPE));

        SceneObject AddKey(string name, string picture, float y)
        {
            var key = canvas.AddKitButton(name, "Kit/key", Rectangle.At(0f, y, 160f, 96f));
            key.Face().AddImage(picture, Rectangle.At(0f, 6f, 52f, 52f));
            key.Selected += _ => cell.Say(name + " selected");
            return key.Owner;
        }
    }
}
