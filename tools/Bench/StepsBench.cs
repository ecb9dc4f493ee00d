/*
 * Times engine steps with 1,000 sprite objects, first idle, then each moved by a Drifter in every
 * update. Each case has an engine of its own, so the objects of the first don't weigh on the
 * second.
 */
namespace Bench;

internal static class StepsBench
{
    // What a frame costs besides its picture.
    public static void Report()
    {
        foreach (bool isIdle in new[] { true, false })
        {
            // A window of 3 by 4 keeps the share of drawing small.
            using var engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Warning, WindowSize = (3, 4) });
            for (int i = 0; i < 1000; i++)
            {
                var thing = new SceneObject("Thing") { Transform = { Position = new(i, 0f, i) } };
                thing.Add<AnimatedSprite>();
                if (!isIdle)
                    thing.Add<Drifter>();
            }
            Table.Measure(isIdle ? "1,000 live objects, idle" : "1,000 live objects, all moving", 500, _ => engine.Step());
        }
    }

    private sealed class Drifter : Component
    {
        protected internal override void OnUpdate() => Transform.LocalPosition += new Vector3(Time.Delta, 0f, 0f);
    }
}
