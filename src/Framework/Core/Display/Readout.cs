namespace Framework;

/// <summary>A line of text for developers.</summary>
internal static class Readout
{
    // before popups and the loading screen
    private const float DEPTH = -900f;

    /// <summary>The object's own text, else a new one at that place of the screen.</summary>
    public static TextMesh Of(SceneObject owner, Vector2 place)
    {
        if (owner.Get<TextMesh>() is { } own)
            return own;
        var home = new SceneObject("Readout", owner) { Layer = Math.Max(Layers.Find("GUI"), 0), Transform = { Position = new(place, DEPTH) } };
        return home.Add(new TextMesh { FontSize = 24, Contour = new(Color.Black) });
    }
}
