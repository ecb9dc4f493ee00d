namespace Game;

internal sealed class Placeholder;
