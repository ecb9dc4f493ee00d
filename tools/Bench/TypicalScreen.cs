namespace Bench;

/// <summary>What a dressed-up stage shows: a background, twelve large layered pictures, thirty icons and six texts.</summary>
internal sealed class TypicalScreen
{
    private readonly List<Transform> m_Pictures = [];

    public TypicalScreen()
    {
        new SceneObject("Camera") { Transform = { Position = new(0f, 0f, -300f) } }.Add(new Camera());
        Add(Resources.Load<Sprite>("Art/UI/dressing-room")!, new(0f, 0f, 10f));

        for (int i = 0; i < 12; i++)
            m_Pictures.Add(Add(new Sprite(Blob(400, 500, i)), new(i % 4 * 90f - 135f, i / 4 * 120f - 80f, -i)));

        var icons = Resources.Load<SpriteAtlas>("Art/UI/Buttons")!.Sprites;
        for (int i = 0; i < 30; i++)
            m_Pictures.Add(Add(icons[i % icons.Count], new(i % 10 * 76f - 342f, i / 10 * 76f - 470f, -20f)));

        for (int i = 0; i < 6; i++)
        {
            var text = new SceneObject("Text").Add(new TextMesh { Text = $"A line of text number {i}", FontSize = 30, Anchor = TextAnchor.MiddleCenter });
            text.Transform.Position = new(0f, 480f - 40f * i, -30f);
            m_Pictures.Add(text.Transform);
        }
    }

    /// <summary>Shifts every picture but the background, by a part of a pixel.</summary>
    public void Move(int frame)
    {
        foreach (var picture in m_Pictures)
            picture.LocalPosition += new Vector3(frame % 64 < 32 ? 0.7f : -0.7f, 0f, 0f);
    }

    private static Transform Add(Sprite sprite, Vector3 position)
    {
        var renderer = new SceneObject(sprite.Name).Add(new SpriteRenderer { Sprite = sprite });
        renderer.Transform.Position = position;
        return renderer.Transform;
    }

    // as much of a rectangle as a dress or a hat fills
    private static Texture Blob(int width, int height, int kind)
    {
        var pixels = new Color[width * height];
        for (int i = 0; i < pixels.Length; i++)
        {
            var place = new Vector2(i % width / (width / 2f) - 1f, i / width / (height / 2f) - 1f);
            pixels[i] = new(kind / 12f, 0.5f + place.X / 2f, 0.5f + place.Y / 2f, Math.Clamp((1f - place.Length()) * 50f, 0f, 1f));
        }
        var texture = new Texture(width, height);
        texture.SetPixels(pixels);
        return texture;
    }
}
