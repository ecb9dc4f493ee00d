namespace BuildTools;

/// <summary>The two pictures of the launcher icon for one density of screens.</summary>
public sealed record AdaptiveIcon
{
    public string Name { get; set; } = "";

    public Texture? Background { get; set; }

    public Texture? Foreground { get; set; }

    /// <summary>In pixels.</summary>
    public IntVector2 Size { get; set; }
}

public sealed class AdaptiveIconSettings : SettingsAsset
{
    public AdaptiveIconSettings() => Name = nameof(AdaptiveIconSettings);

    /// <summary>Indicates whether or not adaptive icons should be used.</summary>
    public bool IsEnabled { get; set; }

    /// <summary>The AdaptiveIcons to be included in builds.</summary>
    public AdaptiveIcon[] Icons { get; init; } = CreateDefaults();

    /// <summary>108 units at each density, without pictures.</summary>
    public static AdaptiveIcon[] CreateDefaults()
        => [Square("xxxhdpi", 432), Square("xxhdpi", 324), Square("xhdpi", 216), Square("hdpi", 162), Square("mdpi", 108), Square("ldpi", 81)];

    private static AdaptiveIcon Square(string name, int side) => new() { Name = name, Size = new(side, side) };
}
