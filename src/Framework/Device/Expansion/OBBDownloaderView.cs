using System.Collections;

namespace Framework;

/// <summary>
/// Stands before everything else and lets the game start only with the permissions that it can't do without. It explains
/// once, asks twice, then points to the device's settings and quits.
/// </summary>
public partial class OBBDownloaderView : Component, INativePopupListener
{
    public const string SCENE_FOLDER = "Scenes/";
    public const string DEFAULT_TARGET_VIEW = "AppLauncher";
    public const string INITIAL_EXPLANATION_KEY = "INITIAL_EXPLANATION_KEY";

    [Authored] public List<Permissions.eMediaType> ListOfRequiredPermissions = [Permissions.eMediaType.STORAGE];

    /// <summary>The scene that follows, in <see cref="SCENE_FOLDER"/>.</summary>
    [Authored] public string m_TargetedView = DEFAULT_TARGET_VIEW;

    /// <summary>Begins with the check instead of the explanation.</summary>
    [Authored] public bool m_UseAPKExpansionFiles;

    private Texts m_Texts;
    private bool m_Processing;
    private bool m_ConfirmationPopup;
    private bool m_AskedPermissionsTwice;
    private bool m_AllPermissionPromptsAsked;

    private static bool IsExplanationDue => SaveManager.Instance.Load(INITIAL_EXPLANATION_KEY, true);

    protected override void OnCreate()
    {
        Owner.KeepAcrossScenes();
        m_Texts = TextsFor(DeviceInfo.Language);
        if (m_UseAPKExpansionFiles)
            CheckPermissions();
        else if (Permissions.AreRequiredPermissionsGranted() || !IsExplanationDue)
        {
            m_AskedPermissionsTwice = true;
            StartRoutine(RequestPermissions());
        }
        else
            ShowPopup(PERMISSION_DENIED_POPUP_FULL_STORAGE_MESSAGE);
    }

    protected override void OnLateUpdate()
    {
        if (m_AllPermissionPromptsAsked)
            ContinueToTargetedView();
    }

    /// <summary>Every popup has this one button.</summary>
    public virtual void OnNativePopupCancel(string index)
    {
        if (IsExplanationDue)
            SaveManager.Instance.Save(INITIAL_EXPLANATION_KEY, false);
        else if (!m_AskedPermissionsTwice)
            m_AskedPermissionsTwice = true;
        else if (!Permissions.AreRequiredPermissionsGranted())
        {
            // asked once more, since the game stood still while the player may have been in the settings
            Engine.Current.Quit();
            return;
        }
        StartRoutine(RequestPermissions());
    }

    public virtual void OnNativePopupOtherButton(string index)
    {
    }

    protected virtual IEnumerator RequestPermissions()
    {
        foreach (var mediaType in Permissions.AreRequiredPermissionsGranted() ? [] : ListOfRequiredPermissions)
        {
            m_Processing = true;
            Permissions.RequestPermission(mediaType, Name, nameof(OnRequestPermissionsResult));
            while (m_Processing)
                yield return null;
        }
        CheckPermissions();
    }

    protected virtual void OnRequestPermissionsResult() => m_Processing = false;

    protected virtual void CheckPermissions()
    {
        m_AllPermissionPromptsAsked = true;
        if (Permissions.AreRequiredPermissionsGranted())
        {
            ContinueToTargetedView();
            return;
        }

        // the reason is given once; after it only the settings are left
        m_AskedPermissionsTwice |= m_ConfirmationPopup;
        m_ConfirmationPopup = true;
        ShowPopup(m_AskedPermissionsTwice ? PERMISSION_DENIED_POPUP_FULL_MESSAGE : PERMISSION_DENIED_POPUP_FULL_STORAGE_MESSAGE);
    }

    protected virtual void ContinueToTargetedView()
    {
        // it has passed already, and goes with the end of this frame
        if (!Owner.Exists())
            return;
        if (Permissions.AreRequiredPermissionsGranted())
        {
            Scenes.Load(SCENE_FOLDER + m_TargetedView, SceneLoadMode.Single);
            Owner.Destroy();
        }
        else if (!m_ConfirmationPopup)
        {
            m_ConfirmationPopup = true;
            ShowPopup(PERMISSION_DENIED_POPUP_FULL_MESSAGE, isCancellable: true);
        }
    }

    private void ShowPopup(string messageKey, bool isCancellable = false)
        => Utils.ShowNativePopup(m_Texts[PERMISSIONS_TITLE_KEY], m_Texts[messageKey], m_Texts[PERMISSIONS_CONFIRM_BUTTON_KEY], null, Owner, isCancellable);
}
