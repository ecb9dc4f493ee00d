namespace Framework;

/// <summary>A button that leads on: it fires the flow action that it is given.</summary>
public class ActionUIButton : UIButton
{
    public override void OnButtonFire()
    {
        base.OnButtonFire();
        if (m_ActionKey.Length > 0)
            FlowManager.Instance.TriggerAction(m_ActionKey);
    }
}
