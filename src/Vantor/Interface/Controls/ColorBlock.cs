namespace Vantor;

/// <summary>The colours of a control in its states. A new one without values is all clear; <see cref="Default"/> is white and greys.</summary>
public readonly record struct ColorBlock(Color Normal, Color Highlighted, Color Pressed, Color Disabled, float Multiplier, float FadeSeconds)
{
    public static readonly ColorBlock Default = new(Color.White, Color.FromBytes(245, 245, 245, 255),
        Color.FromBytes(200, 200, 200, 255), Color.FromBytes(200, 200, 200, 128), 1f, 0.1f);

    public Color this[ControlState state] => state switch
    {
        ControlState.Highlighted => Highlighted,
        ControlState.Pressed => Pressed,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };
}
