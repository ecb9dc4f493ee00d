namespace Framework;

public sealed class NativeUtilitiesSettings : ModuleSettings
{
    /// <summary>For platforms on which <see cref="NativeAudio"/> does something.</summary>
    public bool IsNativeAudioEnabled { get; init; } = true;

    public bool IsSearchAdAttributionEnabled { get; init; } = true;

    /// <summary>In bytes. With less the game doesn't start; -1 lets every device pass.</summary>
    public long RequiredFreeSpace { get; init; } = -1;

    /// <summary>Keys of the texts that tell of too little space.</summary>
    public string StorageErrorButtonKey { get; init; } = "OK";

    /// <inheritdoc cref="StorageErrorButtonKey"/>
    public string StorageErrorMessageKey { get; init; } = "NO_MEMORY_POPUP_MSG";

    /// <inheritdoc cref="StorageErrorButtonKey"/>
    public string StorageErrorTitleKey { get; init; } = "Error";
}

/// <summary>Sees to it that the device has room for the game.</summary>
public sealed class NativeUtilitiesInitializer : ModuleInitializer<NativeUtilitiesSettings>
{
    protected override void InitializeModule()
    {
        if (Utils.GetAvailableFreeSpace() < m_Settings.RequiredFreeSpace)
        {
            ShowInsufficientFreeSpaceDialog(m_Settings, OnFailure);
            return;
        }
        if (m_Settings.IsSearchAdAttributionEnabled)
            SearchAdAttributionDetailsListener.PrewarmInstance();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !SearchAdAttributionDetailsListener.IsInstanceNull;

    public static void ShowInsufficientFreeSpaceDialog(NativeUtilitiesSettings settings, Action onConfirm)
    {
        ArgumentNullException.ThrowIfNull(settings);
        var popup = new SceneObject(nameof(NativePopupProxy)).Add<NativePopupProxy>();
        popup.Message = GetLocalizedText(settings.StorageErrorMessageKey, settings.StorageErrorMessageKey);
        popup.Title = GetLocalizedText(settings.StorageErrorTitleKey, settings.StorageErrorTitleKey);
        popup.SetButton(0, GetLocalizedText(settings.StorageErrorButtonKey, settings.StorageErrorButtonKey), onConfirm);
        popup.Show();
    }

    public static string GetLocalizedText(string key, string defaultValue) => LocalizedTextUtility.GetLocalizedText(key, defaultValue);
}
