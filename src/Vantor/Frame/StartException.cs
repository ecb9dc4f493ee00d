namespace Vantor;

/// <summary>The game cannot start. The message is one sentence for whoever tried.</summary>
public class StartException(string message) : Exception(message);
