namespace Game;

/// <summary>
/// Shows a picture of the content by its path. Templates name their pictures in this way: a picture is then in memory only
/// while something shows it.
/// </summary>
[Requires(typeof(SpriteRenderer))]
public sealed class ContentPicture : Component
{
    [Authored] public string Path { get; init; } = "";

    protected override void OnCreate() => Get<SpriteRenderer>()!.Sprite = Resources.Load<Sprite>(Path);
}

/// <summary>The same for a thing that is picked up: it is touched by the shape of its drawing.</summary>
[Requires(typeof(MeshRenderer))]
[Requires(typeof(MeshCollider))]
public sealed class ContentThing : Component
{
    [Authored] public string Path { get; init; } = "";

    protected override void OnCreate()
    {
        if (Resources.Load<Sprite>(Path) is not { } sprite)
            return;
        var renderer = Get<MeshRenderer>()!;
        renderer.Mesh = SpriteMeshes.Picture(sprite);
        renderer.SharedMaterial = Resources.Load<Material>(Path);
        Get<MeshCollider>()!.Mesh = SpriteMeshes.Shape(sprite);
    }
}
