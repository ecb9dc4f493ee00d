namespace Framework;

/// <summary>Marks what only helps while a scene is laid out: it is gone before the scene shows.</summary>
public sealed class EditorOnly : Component
{
    protected override void OnCreate() => Owner.DestroyNow();
}
