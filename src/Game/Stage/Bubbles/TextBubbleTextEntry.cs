using System.Collections;

namespace Game;

/// <summary>
/// Decides when a bubble is written into: as soon as it is placed, and whenever it is tapped; until another one is, or
/// something else is touched or covers the stage. It stands directly below the bubble's artwork.
/// </summary>
public sealed class TextBubbleTextEntry : Observer, IMessageHandler
{
    private const float SECONDS_BETWEEN_BUBBLES = 0.1f;

    /// <summary>The player has turned to something else, also in the tray.</summary>
    private static readonly int[] s_EndingMessages =
    [
        GameMessageIds.Msg_ScreenAreaTouched, GameMessageIds.Msg_EndTextBubbleEditing, GameMessageIds.Msg_ScrollDataLoaded,
        GameMessageIds.Msg_AssetTapped, GameMessageIds.Msg_AssetBeginDrag, GameMessageIds.Msg_RecyclePlacedAssets,
    ];

    // of all bubbles together
    private static readonly EngineLocal<MirelleUITextField?> textEntryField = new();
    private static readonly EngineLocal<bool> s_IsBetweenBubbles = new();

    private TransformableController? transformableController;

    /// <summary>In any bubble; also in the moment that it takes to go from one to the next.</summary>
    public static bool IsWriting => s_IsBetweenBubbles.Value || (textEntryField.Value.Exists() && textEntryField.Value.IsEditingText);

    protected override void OnCreate() => GameMessaging.Instance.AddHandler(this, s_EndingMessages);

    protected override void OnStart()
    {
        base.OnStart();
        transformableController = Owner.Parent?.Parent?.Get<TransformableController>();
        if (IsSpecialTextBubble())
            return;
        CloseCurrentTextFieldIfExist();
        textEntryField.Value = GetCurrentUITextField();
        textEntryField.Value?.BeginTextEntry();
    }

    // not only when the cover comes: a bubble that it takes out of her hand is placed afterwards
    protected override void OnUpdate()
    {
        if (FlowManager.IsScreenCovered)
            CloseCurrentTextFieldIfExist();
    }

    protected override void OnPause(bool isPaused)
    {
        if (isPaused)
            CloseCurrentTextFieldIfExist();
    }

    protected override void OnDestroy()
    {
        foreach (var subject in m_SubjectsList)
            subject.UnregisterObserver(this);
        base.OnDestroy();
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        if (subject is TextBubbleTouchArea && args is false)
            StartRoutine(HandleTextEntry(forceDismiss: false));
    }

    public void HandleMessage(int msg, object? param) => StartRoutine(HandleTextEntry(forceDismiss: true));

    public IEnumerator HandleTextEntry(bool forceDismiss)
    {
        // two fingers change the bubble's size, not its text
        if (!transformableController.Exists() || transformableController.IsUsingTwoFingers || transformableController.IsTryingToScale)
            yield break;
        if (forceDismiss)
        {
            CloseCurrentTextFieldIfExist();
            yield break;
        }
        var previous = textEntryField.Value;
        textEntryField.Value = GetCurrentUITextField();
        if (textEntryField.Value == null)
            yield break;
        if (previous.Exists())
            previous.EndTextEntry();
        s_IsBetweenBubbles.Value = true;
        try
        {
            yield return Wait.Seconds(SECONDS_BETWEEN_BUBBLES);
        }
        finally
        {
            s_IsBetweenBubbles.Value = false;
        }
        if (textEntryField.Value.Exists())
            textEntryField.Value.BeginTextEntry();
    }

    public bool IsSpecialTextBubble() => Owner.Parent?.Parent?.Get<SpecialTextBubble>() != null;

    public void CloseCurrentTextFieldIfExist()
    {
        if (textEntryField.Value.Exists())
            textEntryField.Value.EndTextEntry();
        textEntryField.Value = null;
    }

    public MirelleUITextField? GetCurrentUITextField() => GetInChildren<MirelleUITextField>();
}
