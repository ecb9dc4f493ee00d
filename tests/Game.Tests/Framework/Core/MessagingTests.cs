/*
 * Tests the two ways of passing news on: the message bus, addressed by message number and
 * priority, and subjects with their observers. Listeners write what they hear into a shared list,
 * and their Reaction changes the registrations in the middle of a delivery. The bus holds a
 * newcomer back until the delivery has ended, while a subject walks its live list and so reaches a
 * newcomer at once. Components count what they hear, to show that destroying them ends their
 * registration.
 */
namespace Game;

public class MessagingTests
{
    private sealed class Listener(string name, List<string> heard) : IMessageHandler, IObserver
    {
        public Action? Reaction;

        public void HandleMessage(int msg, object? param) => Hear(param);

        public void OnNotify(ISubject subject, object? args) => Hear(args);

        private void Hear(object? what)
        {
            // The entry is written before the reaction runs, so a listener whose reaction throws
            // still shows up in the list.
            heard.Add(name + what);
            Reaction?.Invoke();
        }
    }

    private sealed class Bell : Subject;

    private sealed class Ear : Observer, IMessageHandler
    {
        public int Heard;

        public void HandleMessage(int msg, object? param) => Heard++;

        public override void OnNotify(ISubject subject, object? args) => Heard++;
    }

    [Fact]
    public void Messages_reach_the_most_urgent_first()
    {
        using var engine = new TestEngine();
        var heard = new List<string>();
        var bus = GameMessaging.Instance;
        // Nothing has been heard while the handlers are added, so all four names begin with "0:"
        // and differ by priority alone.
        foreach (int priority in new[] { 5, 0, 10, 0 })
            bus.AddHandler(new Listener($"{heard.Count}:{priority} ", heard), 7, priority);
        // No handler is registered for 8, so this must leave the list empty and raise nothing.
        bus.SendMessage(8);
        bus.SendMessage(7);
        Assert.Equal(["0:10 ", "0:5 ", "0:0 ", "0:0 "], heard);
    }

    [Fact]
    public void Who_comes_or_goes_during_a_delivery_counts_after_it()
    {
        using var engine = new TestEngine();
        var heard = new List<string>();
        var bus = GameMessaging.Instance;
        Listener a = new("a", heard), b = new("b", heard), c = new("c", heard), d = new("d", heard);
        // Runs inside the first delivery of message 1. Handler b is removed before its turn and is
        // skipped, c has to wait for the next delivery, and d is added and removed again without
        // hearing anything.
        a.Reaction = () =>
        {
            bus.RemoveHandler(a, 1);
            bus.RemoveHandler(b, 1);
            bus.AddHandler(c, 1);
            bus.AddHandler(d, 1);
            bus.SendMessage(2); // its end isn't the end of this delivery
            bus.RemoveHandler(d, 1);
        };
        bus.AddHandler(a, 1);
        bus.AddHandler(b, 1);

        bus.SendMessage(1, 1);
        bus.SendMessage(1, 2);
        Assert.Equal(["a1", "c2"], heard);
        Assert.Empty(engine.Lines);

        // By now c is registered and a is gone, so both calls change nothing and log one warning
        // each.
        bus.AddHandler(c, 1);
        bus.RemoveHandler(a, 1);
        Assert.Equal(["Warning [DEFAULT] Handler Already registered to this message!!!",
            "Warning [DEFAULT] Handler Already removed for this message!!!"], engine.Lines);
    }

    [Fact]
    public void A_components_handlers_end_with_it_also_in_the_middle_of_a_delivery()
    {
        using var engine = new TestEngine();
        var bus = GameMessaging.Instance;
        var ears = Enumerable.Range(0, 4).Select(_ => new SceneObject("Ear").Add<Ear>()).ToList();
        // This listener is added before the ears at the same priority, so it runs first and can
        // destroy ears[1] before that one's turn.
        bus.AddHandler(new Listener("", [])
        {
            Reaction = () =>
            {
                // ears[3] is registered and destroyed within the same delivery, so its waiting
                // registration must be dropped as well.
                bus.AddHandler(ears[3], 2);
                ears[3].DestroyNow();
                ears[1].DestroyNow();
            },
        }, 1);
        foreach (var ear in ears[..3])
            bus.AddHandler(ear, [1, 2]);
        ears[0].DestroyNow();

        bus.SendMessage(1);
        bus.SendMessage(2);
        // ears[2] is the one that lives through both messages, hence its count of 2.
        Assert.Equal([0, 0, 2, 0], ears.Select(ear => ear.Heard));
        Assert.Empty(engine.Lines);
    }

    [Fact]
    public void A_failing_handler_leaves_the_bus_sound()
    {
        using var engine = new TestEngine();
        var heard = new List<string>();
        var bus = GameMessaging.Instance;
        var broken = new Listener("x", heard) { Reaction = () => throw new InvalidOperationException("broken") };
        bus.AddHandler(broken, 1);
        Assert.Equal("broken", Assert.Throws<InvalidOperationException>(() => bus.SendMessage(1)).Message);

        // After the exception the bus must not believe that it is still delivering, or this
        // removal and the next addition would not count for the following message.
        bus.RemoveHandler(broken, 1);
        bus.AddHandler(new Listener("y", heard), 1);
        bus.SendMessage(1);
        Assert.Equal(["x", "y"], heard);
    }

    [Fact]
    public void A_notification_reads_its_observers_as_they_change()
    {
        var heard = new List<string>();
        var subject = new BaseSubject();
        Listener a = new("a", heard), b = new("b", heard), c = new("c", heard), late = new("late", heard);
        a.Reaction = () => subject.UnregisterObserver(a);
        c.Reaction = () => subject.RegisterObserver(late);
        // Registering a twice counts once: a second entry would still be there after the single
        // removal and would change what is heard below.
        foreach (var observer in new[] { a, a, b, c })
            subject.RegisterObserver(observer);

        // While a is served it leaves the list, b moves into its place and is passed over, and
        // late, appended by c, is still reached in the same round. The second round hears b, and
        // late stays single although c registers it again.
        subject.NotifyObservers(1);
        subject.NotifyObservers(2);
        Assert.Equal(["a1", "c1", "late1", "b2", "c2", "late2"], heard);
    }

    [Fact]
    public void A_destroyed_observer_hears_nothing_more()
    {
        using var engine = new TestEngine();
        var bell = new SceneObject("Bell").Add<Bell>();
        var ears = Enumerable.Range(0, 3).Select(_ => new SceneObject("Ear").Add(new Ear { m_SubjectsList = [bell] })).ToList();
        // The ears name their bell in m_SubjectsList and nothing here registers them by hand; a
        // frame runs before the first ring.
        engine.Step();

        bell.NotifyObservers();
        // No frame passes between Destroy and the next ring, so the ear must be deaf from the call
        // on.
        ears[0].Owner.Destroy();
        bell.NotifyObservers();
        Assert.Equal([1, 2, 2], ears.Select(ear => ear.Heard));

        bell.DestroyNow();
        bell.NotifyObservers();
        Assert.Equal([1, 2, 2], ears.Select(ear => ear.Heard));
    }
}
