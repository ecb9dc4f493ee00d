namespace Framework;

/// <summary>What the system tells the application as a whole.</summary>
public static class NativeApp
{
    public enum AuthorizationStatus { NotDetermined, Restricted, Denied, Authorized }

    /// <summary>Its object gets the messages that it has methods for: "OnOpenUrl", "OnCameraAuthorization". Other listeners keep theirs.</summary>
    public static void SetListener(Component listener) => AppCallbacks.Current.Register(listener.Name);

    /// <summary>This platform doesn't tell beforehand: the answer comes when a camera is opened.</summary>
    public static AuthorizationStatus GetCameraAuthorizationStatus() => AuthorizationStatus.NotDetermined;

    /// <inheritdoc cref="GetCameraAuthorizationStatus"/>
    public static void AskForCameraAuthorization()
    {
    }
}
