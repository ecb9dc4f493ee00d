namespace KorvoStudios.AgeGates;

/// <summary>Marks the close button for a remote control that wants to begin there.</summary>
public sealed class AutoSelectCloseButton : Component;
