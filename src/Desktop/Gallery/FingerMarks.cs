namespace Game;

/// <summary>Shows every touch: a ring on each finger, and a pointer at the edge towards one outside the screen.</summary>
internal sealed class FingerMarks : Component
{
    private const int MOST = 5;

    protected override void OnCreate()
    {
        for (int i = 0; i < MOST; i++)
            new SceneObject($"Finger {i}", Owner).Add(new SpriteRenderer { Sprite = Resources.Load<Sprite>("Art/UI/Effects/hand-ring") });
    }

    protected override void OnUpdate()
    {
        for (int i = 0; i < MOST; i++)
        {
            var mark = Transform.GetChild(i);
            mark.Owner.IsActive = i < Touches.Count;
            if (i >= Touches.Count)
                continue;
            var place = Vector2.Clamp(Touches.All[i].Position, Vector2.Zero, new(Screen.Width, Screen.Height));
            mark.LocalPosition = new(place - new Vector2(Screen.Width, Screen.Height) / 2f, 0);
        }
    }
}
