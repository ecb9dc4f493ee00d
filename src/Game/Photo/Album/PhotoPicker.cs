using System.Globalization;

namespace Game;

/// <summary>
/// Stands for a device's photo picker: opens the album's popup and, once that has closed, answers with a message to its own object,
/// "ChoosePhotoSucceed" with width and height or "ChoosePhotoCancel". It ends with that object, and so does an answer that is still due.
/// </summary>
public sealed class PhotoPicker : Component
{
    /// <summary>The flow parameter under which the popup gets the picker.</summary>
    public const string PARAMETER = "PHOTO_PICKER";

    private const string ACTION = "GO_TO_PHOTO_ALBUM";

    /// <summary>While an answer is due: the view that was current when the album was asked for.</summary>
    private View? m_Asker;
    private bool m_HasPicked;
    private Texture? m_Photo;

    // in the frame in which the popup closes: the screen below it must not be seen without the photo
    protected override void OnLateUpdate()
    {
        if (m_Asker is null || FlowManager.Instance.IsBusy || FlowManager.Instance.CurrentView != m_Asker)
            return;
        m_Asker = null;
        if (m_HasPicked)
            PluginMessages.SendNow(Name, nameof(PhotoModule.ChoosePhotoSucceed), string.Create(CultureInfo.InvariantCulture, $"{m_Photo?.Width ?? 0};{m_Photo?.Height ?? 0}"));
        else
            PluginMessages.SendNow(Name, nameof(PhotoModule.ChoosePhotoCancel));
        Forget();
    }

    protected override void OnDestroy() => Forget();

    public static PhotoPicker RegisterPhotoPickerCallbacks(SceneObject listener) => listener.GetOrAdd<PhotoPicker>();

    /// <summary>Nothing happens while an answer is due. A popup that can't come is a cancel.</summary>
    public void ChoosePhoto()
    {
        if (m_Asker is not null)
            return;
        m_Asker = FlowManager.Instance.CurrentView;
        FlowManager.Instance.TriggerAction(ACTION, new() { [PARAMETER] = this });
    }

    /// <summary>Hands over the photo that the message has spoken of.</summary>
    /// <exception cref="InvalidOperationException">There is none of that size.</exception>
    public Texture PhotoModuleBindTexture(int width, int height)
    {
        var photo = m_Photo?.Size == new Vector2(width, height) ? m_Photo : throw new InvalidOperationException($"No photo of {width} × {height} pixels was picked.");
        m_Photo = null;
        return photo;
    }

    /// <summary>From the popup, before it closes.</summary>
    /// <param name="photo">None: the picked file gave none.</param>
    public void Take(Texture? photo) => (m_HasPicked, m_Photo) = (true, photo);

    private void Forget()
    {
        m_Photo?.Destroy();
        (m_HasPicked, m_Photo) = (false, null);
    }
}
