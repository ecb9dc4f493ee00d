namespace Framework;

/// <summary>A screen for the question that was drawn with stars. It hides them, and its message takes their place.</summary>
public sealed class RateThisAppView : View
{
    [Authored] public SceneObject? m_StarsContainer;
    [Authored] public SceneObject? m_Message;

    /// <summary>Of the message, in the world.</summary>
    [Authored] public Vector3 NewPosition;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_StarsContainer is null)
            return;
        m_StarsContainer.IsActive = false;
        m_Message?.Transform.Position = NewPosition;
    }
}
