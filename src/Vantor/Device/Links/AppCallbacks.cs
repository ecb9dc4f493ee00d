namespace Vantor;

/// <summary>What the system has to tell the game unasked.</summary>
public interface IAppCallbacks
{
    /// <summary>Each kind of news goes to the latest registered object that has a method for it.</summary>
    void Register(string objectName);
}

/// <summary>Brings the links that the game was started with, and those that a second start has left for it.</summary>
public sealed class AppCallbacks : IAppCallbacks
{
    private const string LINK_METHOD = "OnOpenUrl";

    private static readonly EngineLocal<AppCallbacks> s_Current = new(() => new());

    private readonly List<string> m_Listeners = [];
    private readonly Queue<string> m_Links = new(Engine.Current.Options.Links);

    private AppCallbacks()
    {
        Engine.Current.Focused += OnFocused;
        OnFocused(true);
    }

    public static AppCallbacks Current => s_Current.Value;

    public void Register(string objectName)
    {
        m_Listeners.Remove(objectName);
        m_Listeners.Add(objectName);

        // an object that registers at its creation may not be found yet
        MainThread.Current.Post(DeliverLinks);
    }

    /// <summary>False when nobody listens for it.</summary>
    internal bool Send(string method, string text)
    {
        if (m_Listeners.FindLast(name => PluginMessages.IsHeard(name, method)) is not { } listener)
            return false;
        PluginMessages.Send(listener, method, text);
        return true;
    }

    private void OnFocused(bool hasFocus)
    {
        if (!hasFocus)
            return;
        LeftLinks.Take(Folders.Data).ForEach(m_Links.Enqueue);
        DeliverLinks();
    }

    private void DeliverLinks()
    {
        while (m_Links.TryPeek(out string? link) && Send(LINK_METHOD, link))
            m_Links.Dequeue();
    }
}
