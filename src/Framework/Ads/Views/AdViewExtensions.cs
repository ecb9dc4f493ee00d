namespace Korvo.Advertisements.Views;

internal static class AdViewExtensions
{
    /// <summary>Now, or as soon as the view is in front and the flow takes actions again. Never when the view has gone by then.</summary>
    public static void WhenFlowIsFree(this View view, Action step) => FlowManager.Instance.WhenScreenIsInFront(() =>
    {
        if (FlowManager.Instance.CurrentView == view)
            step();
    });
}
