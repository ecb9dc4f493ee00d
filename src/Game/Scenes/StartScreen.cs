namespace Game;

/// <summary>What is seen while the modules start: the title, before any language is known.</summary>
public static class StartScreen
{
    public static SceneObject Build()
    {
        var screen = new SceneObject("StartScreen");
        var root = new SceneObject("Root", screen);
        var camera = new SceneObject("Camera", root) { Transform = { LocalPosition = new(0f, 0f, -10f) } };
        camera.Add(new Camera { ClearColor = Color.Black });
        Picture("Ground", "Art/UI/loading-ground", new(0f, 0f, 1f), new(768f, 1024f));
        Picture("Title", "Art/UI/title-en", new(0f, 30f, 0f), new(560f, 358.4f));
        screen.Add(new InitializationScreen { m_Root = root });
        return screen;

        void Picture(string name, string path, Vector3 position, Vector2 size)
        {
            var picture = new SceneObject(name, root) { Transform = { LocalPosition = position } };
            picture.Add(new SpriteRenderer { Sprite = Resources.Load<Sprite>(path), Size = size });
        }
    }
}
