namespace Game;

/// <summary>Fingers that take their time. Places are in world units.</summary>
/// <param name="step">Lets one frame pass.</param>
internal sealed class Hand(Action step)
{
    public void Wait(int frames)
    {
        for (int i = 0; i < frames; i++)
            step();
    }

    /// <summary>The first of these that is there. False: none is.</summary>
    public bool Tap(params string[] names)
    {
        if (names.Select(SceneObject.Find).FirstOrDefault(thing => thing.Exists()) is not { } found)
            return false;
        Tap(found);
        return true;
    }

    /// <summary>What lies in a list is scrolled to first.</summary>
    public void Tap(SceneObject thing)
    {
        if (thing.GetInParents<ScrollView>() is { } list && thing.Get<Rectangle>() is { } area && thing.Transform.IsChildOf(list.Content!.Transform))
        {
            list.Reveal(area);
            Wait(20);
        }
        if (thing.Exists())
            Tap(new Vector2(thing.Transform.Position.X, thing.Transform.Position.Y));
    }

    public void Hit(Key key)
    {
        Keys.Press(key);
        step();
        Keys.Release(key);
        step();
    }

    public void Tap(Vector2 place) => Drag(place, place);

    public void Drag(Vector2 from, Vector2 to)
    {
        Press(0, from);
        for (int i = 1; i <= 8; i++)
        {
            step();
            Move(0, Vector2.Lerp(from, to, i / 8f));
        }
        Release(0, to);
        step();
    }

    /// <summary>With two fingers.</summary>
    public void Stretch(Vector2 place, Vector2 way)
    {
        Press(0, place);
        step();
        Press(1, place + way);
        for (int i = 0; i < 8; i++)
        {
            step();
            Move(1, place + way * (1f + i / 4f));
        }
        Release(0, place);
        step();
        Release(1, place + 3f * way);
        step();
    }

    private static Vector2 Pixel(Vector2 place) => place + new Vector2(Screen.Width, Screen.Height) / 2f;

    private static void Press(int finger, Vector2 place) => Touches.Press(finger, Pixel(place).X, Pixel(place).Y);

    private static void Move(int finger, Vector2 place) => Touches.Move(finger, Pixel(place).X, Pixel(place).Y);

    private static void Release(int finger, Vector2 place) => Touches.Release(finger, Pixel(place).X, Pixel(place).Y);
}
