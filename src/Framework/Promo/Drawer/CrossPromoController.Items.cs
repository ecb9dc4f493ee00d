namespace Framework;

// the apps in the tray, and their pictures
public sealed partial class CrossPromoController
{
    public const string SCROLL_DATA_ITEM = "Prefabs/CrossPromoScrollDataItem";

    /// <summary>By the apps' codes, in the row's order.</summary>
    private readonly OrderedDictionary<string, CrossPromoItem> m_CrossPromoItems = [];

    /// <summary>By their names. They are this drawer's own, and go with it.</summary>
    private readonly Dictionary<string, Texture> m_Textures = [];
    private int m_CurrentNumberOfActiveItems;
    private bool m_TrayHasContent;

    /// <summary>Also without any icon, unless the document hides an empty tray.</summary>
    public bool TrayHasContent => m_TrayHasContent || !Configuration.HideTrayIfNoContent;

    /// <summary>The menu takes its content only when it is first shown.</summary>
    private ScrollData? Entries => m_ScrollItemController?.ScrollData ?? m_ScrollItemController?.m_InitialScrollData;

    /// <summary>With all pictures on the disk, <see cref="OnDownloadComplete"/> runs inside this call.</summary>
    public void DownloadTextures(CrossPromoConfiguration configuration)
    {
        ArgumentNullException.ThrowIfNull(configuration);
        if (configuration.GetRemoteTextureUris() is { Count: > 0 } uris)
            KorvoNetworkContentProvider.Download(uris, OnDownloadComplete, queueCleanup: true);
    }

    public void OnDownloadComplete()
    {
        if (!this.Exists())
            return;
        ScrollDataItem[] before = [.. Entries?.ComponentList ?? []];
        Configuration.Load();
        Configuration.SaveAppCycleSettings();
        UpdateScrollData(Configuration);

        bool hadContent = TrayHasContent;
        var displayed = Configuration.AppDetails.Where(app => ShowIcon(app.Key, app.Value)).Select(app => app.Key).ToList();
        m_CurrentNumberOfActiveItems = displayed.Count;
        m_TrayHasContent = displayed.Count > 0;
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.NbIconsDisplayed, displayed.Count.ToInvariantText());
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.ListIconsDisplayed, string.Join(',', displayed));

        // a row that a child is looking at stays as it is, unless an app has come or gone
        Entries?.RefreshComponentList();
        if (Entries is { } entries && !entries.ComponentList.SequenceEqual(before))
            RefillMenu();

        if (!IsActive || (hadContent && TrayHasContent))
            return;
        if (!TrayHasContent)
            Withdraw();
        else
        {
            // also when the state is the same: until now it had nothing to show, not even its tab
            ChangeState(CurrentState == eState.SHOW ? eState.SHOW : eState.HIDE_WITH_TRAY_BUTTON, forceChange: true);
        }
    }

    /// <summary>Every app of the document gets its item, once; those of apps that it has dropped are switched off.</summary>
    public void UpdateScrollData(CrossPromoConfiguration config)
    {
        if (Entries is not { } entries || Resources.Load<Template>(SCROLL_DATA_ITEM) is not { } template)
            return;
        foreach (string app in config.AppDetails.Keys.Where(app => !m_CrossPromoItems.ContainsKey(app)))
            CreateItem(template, app);
        foreach (var (app, item) in m_CrossPromoItems)
        {
            if (config[app] == null)
                item.Owner.IsActive = false;
        }
        m_CurrentNumberOfActiveItems = config.AppDetails.Count;
        entries.RefreshComponentList();
    }

    /// <summary>A new entry of the menu, for an app that has none yet.</summary>
    public SceneObject CreateItem(Template template, string appName)
    {
        var entry = template.Instantiate<ScrollDataItem>(Entries?.Owner);
        var item = entry.GetInChildren<CrossPromoItem>(includeInactive: true)!;
        m_CrossPromoItems.Add(appName, item);
        entry.ItemId = appName;
        item.ButtonFired += OnIconItemFired;
        item.Button?.SetActive(!Configuration.DisableAppButtonUntilLoaded);
        return entry.Owner;
    }

    public Texture? GetTexture(string key)
    {
        ArgumentNullException.ThrowIfNull(key);
        return GetRemoteTexture(key);
    }

    /// <summary>None when no download has brought it.</summary>
    public Texture? GetRemoteTexture(string path)
    {
        if (!m_Textures.TryGetValue(path, out var texture) && (texture = KorvoNetworkContentProvider.GetTextureForUri(path, CreativeKind.Icon)) != null)
            m_Textures[path] = texture;
        return texture;
    }

    public void OnIconItemFired(string? appName)
    {
        if (!string.IsNullOrEmpty(appName))
            m_CurrentAppNamesTapped.Add(appName);
        string position = (m_CrossPromoItems.IndexOf(appName ?? "") + 1).ToInvariantText();
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.AppPosition, position);
        DrawerUserActivity.AddDrawerAppTappedPosition(position);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.PARENT_POSITION_NUMBER, position);
    }

    /// <summary>False when the app has no icon: it then has no item, until a later batch brings the icon.</summary>
    private bool ShowIcon(string appName, CrossPromoAppData app)
    {
        if (!m_CrossPromoItems.TryGetValue(appName, out var item))
            return false;
        app.CalculateWeightedCreative();
        if (GetTexture(app.TrayIconImagePath ?? "") is not { } icon)
        {
            m_CrossPromoItems.Remove(appName);
            item.ParentScrollDataItem?.Enabled = false;
            item.ParentScrollDataItem?.Owner.Destroy();
            item.Owner.Destroy();
            return false;
        }
        item.SetStore(app.StoreKey);
        item.SetTextures(icon, GetTexture(Configuration.MaskImagePath), GetTexture(Configuration.HighlightImagePath));
        item.Button?.SetActive(true);
        return true;
    }

    private void RefillMenu()
    {
        // by itself the menu gives back only what its content still lists
        foreach (var place in m_ScrollItemController?.ItemContainers ?? [])
            m_ScrollItemController?.RemoveScrollDataItem(place.Get<ItemContainer>());
        ResetMenuWhenVisible();
    }
}
