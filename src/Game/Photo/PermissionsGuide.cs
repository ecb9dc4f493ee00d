namespace Game;

/// <summary>Stands around the system's question about the camera, points at its OK button, and goes with the answer.</summary>
public class PermissionsGuide : View
{
    /// <summary>Points up.</summary>
    [Authored] public SceneObject? m_Arrow;

    [Authored] public BoxCollider? m_TopText;
    [Authored] public BoxCollider? m_LeftText;
    [Authored] public BoxCollider? m_RightText;
    [Authored] public BoxCollider? m_BottomText;

    protected override void OnCreate()
    {
        base.OnCreate();
        var (popup, button) = (Permissions.NativePopupBounds, Permissions.NativeOkButtonBounds);
        var camera = CameraManager.Instance.GUICamera!;
        var (min, max) = (camera.ViewportToWorld(Vector3.Zero), camera.ViewportToWorld(new(1f, 1f, 0f)));
        Place(m_TopText, 0f, (max.Y + popup.Max.Y) / 2f, max.X - min.X, max.Y - popup.Max.Y);
        Place(m_LeftText, (min.X + popup.Min.X) / 2f, 0f, popup.Min.X - min.X, popup.Size.Y);
        Place(m_RightText, (max.X + popup.Max.X) / 2f, 0f, max.X - popup.Max.X, popup.Size.Y);
        Place(m_BottomText, 0f, (min.Y + popup.Min.Y) / 2f, max.X - min.X, popup.Min.Y - min.Y);
        if (m_Arrow?.Transform is { } arrow)
        {
            arrow.Position = new(button.Min.X - 20f, button.Min.Y - 40f, arrow.Position.Z);
            var way = button.Center - arrow.Position;
            arrow.EulerAngles = new(0f, 0f, float.RadiansToDegrees(MathF.Atan2(-way.X, way.Y)));
        }
        if (FlowManager.IsInstanceNull)
            OnViewLoaded([]);
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        if (Permissions.GetDeviceStatus(Permissions.eMediaType.CAMERA) != Permissions.eStatusType.UNKNOWN)
            OnPermissionsComplete();
        else
            Permissions.RequestPermission(Permissions.eMediaType.CAMERA, Name, nameof(OnPermissionsComplete));
    }

    public virtual void RequestMicPermission() => Permissions.RequestPermission(Permissions.eMediaType.MIC, Name, nameof(OnPermissionsComplete));

    /// <summary>The device's message, whatever it says.</summary>
    public virtual void OnPermissionsComplete() => FlowManager.Instance.TriggerAction(FlowManager.FLOW_ACTION_CLOSE);

    private static void Place(BoxCollider? box, float x, float y, float width, float height)
    {
        box?.Transform.Position = new(x, y, box.Transform.Position.Z);
        box?.Size = new(Math.Abs(width), Math.Abs(height), 1f);
    }
}

/// <summary>A sentence above the place of the system's question, and a hand below it.</summary>
public sealed class PermissionsGuideScene : ISceneLayout
{
    public void Build()
    {
        var view = new PermissionsGuide();
        var screen = ScreenParts.MakeScreen(view);
        var text = new LocalizedText { m_LocalizedKey = "PERMISSIONS_GUIDE_TEXT", m_IsMultiline = true };
        view.m_TopText = screen.AddText("TopText", 0f, 0f, 1f, 1f, 52, KitParts.White, text).Get<BoxCollider>();
        view.m_LeftText = screen.AddGroup("LeftText").Add<BoxCollider>();
        view.m_RightText = screen.AddGroup("RightText").Add<BoxCollider>();
        view.m_BottomText = screen.AddGroup("BottomText").Add<BoxCollider>();
        view.m_Arrow = screen.AddGroup("Arrow");
        view.m_Arrow.AddPicture("Effects/hand", 24f, -26f);
        screen.ShowOnInterface();
    }
}
