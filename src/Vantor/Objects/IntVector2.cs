namespace Vantor;

/// <summary>Two whole numbers: a pixel, a cell, a size.</summary>
public readonly record struct IntVector2(int X, int Y);
