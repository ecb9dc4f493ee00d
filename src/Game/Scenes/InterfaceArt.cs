namespace Game;

/// <summary>The drawings of screens and buttons, named by their path below "Art/UI/", such as "Menu/photo".</summary>
public static class InterfaceArt
{
    public const string FOLDER = "Art/UI/";

    public static Sprite Find(string picture)
        => Resources.Load<Sprite>(FOLDER + picture)
            ?? throw new ArgumentException($"There is no picture '{picture}': it belongs into content/art/ui.");
}
