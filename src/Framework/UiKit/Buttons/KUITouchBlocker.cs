namespace KorvoStudios.KorvoUI;

/// <summary>Keeps touches on a kit screen from what lies behind it: the stage has its own ears for the same fingers.</summary>
public sealed class KUITouchBlocker : TouchBlocker
{
    public static void MatchSize(BoxCollider? collider, Rectangle? area)
    {
        if (collider is not null && area is not null)
            collider.Size = new(area.Size, 0f);
    }

    protected override void OnCreate() => MatchSize(Get<BoxCollider>(), Get<Rectangle>());
}
