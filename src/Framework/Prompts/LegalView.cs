namespace Korvo.LegalRequirements.Popup;

/// <summary>Where the start passes by what grown-ups must be told. There is nothing to tell, so it goes on.</summary>
public sealed class LegalView : View
{
    private const string NEXT_ACTION_KEY = "NEXT_ACTION";

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        if (GetParameter(NEXT_ACTION_KEY) is string action)
            FlowManager.Instance.TriggerAction(action);
    }
}
