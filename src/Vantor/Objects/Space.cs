namespace Vantor;

/// <summary>Whether a point is meant in the world, or in the units of an object.</summary>
public enum Space { World = 0, Self = 1 }
