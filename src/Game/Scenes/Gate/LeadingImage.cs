namespace Game;

/// <summary>A picture that takes another object along when it is switched off: the words on it, or the room that is kept for it.</summary>
public sealed class LeadingImage : KUIImage
{
    [Authored] public SceneObject? m_Follower;

    protected override void OnEnable() => m_Follower?.IsActive = true;

    protected override void OnDisable()
    {
        base.OnDisable();
        if (m_Follower.Exists())
            m_Follower.IsActive = false;
    }
}
