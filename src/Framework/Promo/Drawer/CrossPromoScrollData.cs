namespace Framework;

/// <summary>The drawer's apps, in the order in which they came: a later document takes some out, but shuffles none.</summary>
public sealed class CrossPromoScrollData : ScrollData
{
    public CrossPromoScrollData() => m_SortComponentList = false;

    public override void RefreshComponentList()
    {
        m_ComponentList.Clear();
        foreach (var child in Transform.Children)
        {
            if (child.Owner.IsActive && child.Owner.Get<ScrollDataItem>() is { Enabled: true } entry && CrossPromoDrawer.Current?.Configuration[entry.ItemId] != null)
                m_ComponentList.Add(entry);
        }
    }

    /// <summary>An icon's highlight is its gloss: it never goes.</summary>
    public override void UnhighlightData(ScrollDataItem item)
    {
    }
}
