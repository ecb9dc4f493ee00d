namespace Game;

/// <summary>Puts the screen's own bubble back in its place when the picture is begun anew.</summary>
public sealed class SpecialObjectsManager : Component, IMessageHandler
{
    public const string SPECIAL_TEXT_BUBBLE_PREFAB_PATH = "Prefabs/Res/SpecialTextBubble";

    /// <summary>Everything on the stage hangs under it.</summary>
    [Authored] public SceneObject? m_DraggableObjectsHook;

    protected override void OnStart() => GameMessaging.Instance.AddHandler(this, GameMessageIds.Msg_RecyclePlacedAssets);

    public void HandleMessage(int msg, object? param)
    {
        var bubble = SceneObject.FindWithTag(SpecialTextBubble.TAG);
        if (bubble == null && m_DraggableObjectsHook.Exists())
            bubble = Resources.Load<Template>(SPECIAL_TEXT_BUBBLE_PREFAB_PATH)?.Instantiate(m_DraggableObjectsHook);
        bubble?.Get<SpecialTextBubble>()?.Reset();
    }
}
