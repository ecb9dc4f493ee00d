namespace KorvoStudios.KorvoUI;

/// <summary>Marks everything that belongs to the kit.</summary>
public interface IKUIElement;

/// <summary>What a kit button tells, each time with itself.</summary>
public interface IKUIButton
{
    event Action<IKUIButton>? Deselected;

    event Action<IKUIButton>? Pressed;

    /// <summary>Once a tap: the finger was lifted on the button.</summary>
    event Action<IKUIButton>? Released;

    event Action<IKUIButton>? Selected;
}
