namespace Game;

/// <summary>
/// What the tray shows of one sub-category: a group for each pack, in the order of the packs. When it is ready it says so to
/// the whole game.
/// </summary>
public sealed class MirelleScrollData : ScrollData
{
    /// <summary>The number of things that take something off.</summary>
    public const int RESETICON_INDEX = ItemData.RESET;

    private readonly List<ScrollDataDLCPack> m_DLCPacks = [];
    private bool m_ShouldInitialize;

    protected override void OnStart()
    {
        m_ShouldInitialize = true;
        Initialization(force: true);
        GameMessaging.Instance.SendMessage(ComponentList.Count > 0 ? GameMessageIds.Msg_ScrollDataLoaded : GameMessageIds.Msg_ScrollDataIsEmpty);
    }

    protected override void OnDestroy()
    {
        m_DLCPacks.Clear();
        base.OnDestroy();
    }

    public override void FeedComponentList()
    {
        if (!m_ShouldInitialize)
            return;
        m_ComponentList.Clear();
        FindPacks();
        foreach (var pack in m_DLCPacks)
        {
            int number = 1;
            foreach (var thing in pack.ComponentsList)
            {
                if (thing.Get<MirelleScrollDataItem>() is not { } item)
                    continue;
                m_ComponentList.Add(item);
                if (item.m_ToBeDisplayed?.Get<ItemData>() is not { } data)
                    continue;
                data.AssetIndex = item.m_IsResetItem ? RESETICON_INDEX : number++;
                data.DLCPack = item.DLCPack;
            }
        }
    }

    /// <summary>The groups whose packs the menus show.</summary>
    private void FindPacks()
    {
        m_DLCPacks.Clear();
        var groups = GetAllInChildren<ScrollDataDLCPack>();
        foreach (var pack in DLCPacksManager.Instance.OrderedPacks)
            if (groups.Find(group => group.Name == pack.EnumToString()) is { } found && !m_DLCPacks.Contains(found))
                m_DLCPacks.Add(found);
    }
}
