/*
 * Tests the ways of reaching a service: components with a single instance, plain singletons, the
 * registry by interface, and the log event. The instances are static state, and each test runs
 * inside its own engine.
 */
namespace Game;

public class ServiceTests
{
    private sealed class Lamp : SingletonComponent<Lamp>;

    private sealed class Book : Singleton<Book>
    {
        public Book? Itself;

        /// <summary>
        /// Asks for the instance while it is being set up. It must be stored before this call, or
        /// the request would make another book and never end.
        /// </summary>
        protected override void Initialize() => Itself = Instance;
    }

    [Fact]
    public void A_service_is_found_or_made()
    {
        using var engine = new TestEngine();
        Assert.True(Lamp.IsInstanceNull);
        var home = new SceneObject("Lamp");
        var first = Lamp.Instance;
        // An object named like the type was there without the component, and the service was added
        // to it.
        Assert.Same(home, first.Owner);

        var newer = new SceneObject("Other").Add<Lamp>();
        Assert.Same(newer, Lamp.Instance);
        // The older lamp is no longer the instance, so its end must not clear the newer one.
        first.DestroyNow();
        Assert.Same(newer, Lamp.Instance);

        newer.Owner.Destroy();
        Assert.True(Lamp.IsInstanceNull);
        Assert.NotSame(newer, Lamp.Instance);
    }

    [Fact]
    public void A_plain_service_may_ask_for_itself_while_it_is_set_up()
    {
        using var engine = new TestEngine();
        var book = Book.Instance;
        Assert.Same(book, book.Itself);
        book.Clear();
        Assert.NotSame(book, Book.Instance);
    }

    [Fact]
    public void Services_are_known_by_their_interface()
    {
        using var engine = new TestEngine();
        CoreServices.Set<IComparable>("text");
        Assert.Equal("text", CoreServices.Get<IComparable>());
        // A service is filed under the type argument of Set, not under the type of the object.
        Assert.Null(CoreServices.Get<string>());
        CoreServices.Set<IComparable>(null);
        Assert.Null(CoreServices.Get<IComparable>());
    }

    [Fact]
    public void A_log_listener_gets_the_tags_apart()
    {
        using var engine = new TestEngine();
        var heard = new List<string>();
        void Listen(List<string> tags, string message, string stackTrace) => heard.Add(string.Join('+', tags) + ":" + message);
        Dekorvo.DekorvoLogger += Listen;
        // Adding the same listener again has no effect; each message is heard once below.
        Dekorvo.DekorvoLogger += Listen;

        Dekorvo.Log("hello");
        // The listener gets the tags split at commas and semicolons, trimmed and without the empty
        // one, while the log line keeps the text as it was given.
        Dekorvo.LogWarningFormat(" A, ,B;C ", "{0} left", 3);
        Assert.Equal(["DEFAULT:hello", "A+B+C:3 left"], heard);
        Assert.Equal(["Info [DEFAULT] hello", "Warning [ A, ,B;C ] 3 left"], engine.Lines);
    }
}
