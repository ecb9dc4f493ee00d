namespace Game;

/// <summary>What a parent does at the gate that is open: she reads the question from the screen, and taps.</summary>
internal static partial class Parent
{
    /// <summary>Answers rightly, and waits until the gate has gone.</summary>
    public static void PassGate(this TestGame game) => game.Answer(isRight: true);

    public static void FailGate(this TestGame game)
    {
        game.Answer(isRight: false);
        if (IsGateOpen)
            game.Answer(isRight: false);
    }

    /// <summary>One answer, and the time that its message takes.</summary>
    public static void Answer(this TestGame game, bool isRight)
    {
        game.Run(0.7);
        foreach (string key in KeysFor(isRight))
            game.Tap(key);
        game.Run(1.2);
    }

    public static void Hit(this TestGame game, params Key[] keys)
    {
        foreach (var key in keys)
        {
            Keys.Press(key);
            game.Step();
            Keys.Release(key);
            game.Step();
        }
    }
}
