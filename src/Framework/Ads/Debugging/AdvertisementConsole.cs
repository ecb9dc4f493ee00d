using Korvo.Advertisements.Debugging;

namespace Framework;

/// <summary>Lists messages about shows for whoever looks for a fault. It keeps nothing until <see cref="m_DrawConsole"/> is set, which the game never does.</summary>
public sealed class AdvertisementConsole : GUIWindow
{
    /// <summary>The name of the toggle that shows all levels; the others are named like theirs.</summary>
    public const string ALL_LEVELS = "All";

    private const int MAX_EVENTS = 200;

    private static readonly EngineLocal<State> s_State = new(() => new State());

    /// <summary>An inactive row with a <see cref="Label"/>.</summary>
    [Authored] public SceneObject? m_GridTemplate;
    [Authored] public ColumnLayout? m_GridParent;
    [Authored] public ScrollView? m_ConsoleScrollRect;
    [Authored] public Button? m_ClearButton;
    [Authored] public List<Toggle> m_Toggles = [];
    [Authored] public ToggleAdvertisementConsoleButton? m_ToggleButton;

    private readonly List<(Toggle Toggle, Action<bool> Handler)> m_ToggleHandlers = [];

    public enum eLevel { SUCCESS = 0, INFO = 1, WARNING = 2, ERROR = 3 }

    /// <param name="logObject">Its row; none until it is drawn.</param>
    public readonly record struct AdvertisementEvent(string log, eLevel level, SceneObject? logObject = null);

    public static bool m_DrawConsole
    {
        get => s_State.Value.DrawConsole;
        set => s_State.Value.DrawConsole = value;
    }

    /// <summary>The floating window is up.</summary>
    public static bool ShowGUIConsole => s_State.Value.ShowGUIConsole;

    protected override bool IsWindowShown => ShowGUIConsole;

    private static List<AdvertisementEvent> Contents => s_State.Value.Contents;

    private static AdvertisementConsole? Instance => s_State.Value.Instance is var console && console.Exists() ? console : null;

    protected override void OnCreate()
    {
        base.OnCreate();
        s_State.Value.Instance = this;
        foreach (var toggle in m_Toggles)
            m_ToggleHandlers.Add((toggle, isOn => ShowLevel(isOn ? toggle.Name : "")));
        m_ToggleHandlers.ForEach(pair => pair.Toggle.Changed += pair.Handler);
        m_ClearButton?.Clicked += ClearConsole;
        RefreshConsole();
    }

    protected override void OnEnable() => ScrollToBottom();

    protected override void OnDestroy()
    {
        m_ToggleHandlers.ForEach(pair => pair.Toggle.Changed -= pair.Handler);
        m_ClearButton?.Clicked -= ClearConsole;
    }

    /// <summary>There is nothing to load: a scene brings the console along.</summary>
    public static void Load()
    {
    }

    /// <summary>What services answer is never kept.</summary>
    public static void LogServiceResponse(eLevel level, string message)
    {
    }

    /// <summary>The button stays as its scene has it.</summary>
    public static void SetToggleButtonVisibility(bool isVisible)
    {
    }

    public static void ToggleGUIConsole(bool isShown) => s_State.Value.ShowGUIConsole = isShown;

    public static void LogMessage(eLevel level, string text)
    {
        if (!m_DrawConsole)
            return;
        Contents.Add(new(text, level));
        RefreshConsole();
    }

    public static void RefreshConsole()
    {
        if (Instance is not { m_ConsoleScrollRect: not null } console)
            return;
        if (Contents.Count > MAX_EVENTS)
            ClearConsole();
        for (int i = 0; i < Contents.Count; i++)
        {
            if (!Contents[i].logObject.Exists())
                Contents[i] = Contents[i] with { logObject = console.AddRow(Contents[i]) };
        }
        ScrollToBottom();
    }

    public static void ScrollToBottom()
    {
        if (Instance is not { m_ConsoleScrollRect: { } view })
            return;
        InterfaceLayout.UpdateNow();
        view.VerticalPosition = 0f;
        InterfaceLayout.UpdateNow();
    }

    public static void ClearConsole()
    {
        Contents.ForEach(line => line.logObject?.Destroy());
        Contents.Clear();
        RefreshConsole();
    }

    private static void ShowLevel(string name)
    {
        foreach (var line in Contents.Where(line => line.logObject.Exists()))
            line.logObject!.IsActive = name == ALL_LEVELS || name == line.level.ToString();
        RefreshConsole();
    }

    private SceneObject? AddRow(AdvertisementEvent line)
    {
        if (m_GridParent is null || m_GridTemplate?.Get<Label>() is null)
        {
            Dekorvo.LogError("Problem instantiating console logs");
            return null;
        }
        var row = m_GridTemplate.Duplicate<Label>(m_GridParent.Owner);
        row.Text = line.log;
        row.Color = line.level switch
        {
            eLevel.ERROR => new(1f, 0f, 0f),
            eLevel.WARNING => new(1f, 1f, 0f),
            eLevel.SUCCESS => new(0f, 1f, 0f),
            _ => Color.White,
        };
        row.Owner.IsActive = true;
        return row.Owner;
    }

    private sealed class State
    {
        public readonly List<AdvertisementEvent> Contents = [];
        public AdvertisementConsole? Instance;
        public bool DrawConsole;
        public bool ShowGUIConsole;
    }
}
