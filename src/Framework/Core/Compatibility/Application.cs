namespace KorvoStudios.Core.Compatibility;

/// <summary>The name under which stores know the game, as older code asks for it.</summary>
public static class Application
{
    public static string identifier => GetIdentifier();

    public static string GetIdentifier() => Engine.Current.Options.Package;
}
