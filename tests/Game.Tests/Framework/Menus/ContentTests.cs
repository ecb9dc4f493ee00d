/*
 * Checks the list that ScrollData builds from the entries below it: their order, inserting, and
 * the mark on the highlighted one. Content builds the entries as children first and adds
 * ScrollData last, after which the tests read ComponentList without stepping a frame. Ids turns
 * that list into one line of text for comparing.
 */
namespace Game;

public class ContentTests
{
    [Fact]
    public void Entries_are_sorted_and_can_be_put_between_others()
    {
        using var stage = new TouchStage();
        // The names are given out of order on purpose, and the list comes out sorted.
        var content = Content("E02", "E10", "E01");
        Assert.Equal("E01 E02 E10", Ids(content));

        var added = new SceneObject("New").Add(new ScrollDataItem { ItemId = "New" });
        content.InsertAfter(added, content.ComponentList[0]);
        Assert.Equal("E01 New E02 E10", Ids(content));
        // The entry is already in the list, so it is moved and not doubled. Null as the neighbour
        // means the very front.
        content.InsertAfter(added, null);
        Assert.Equal("New E01 E02 E10", Ids(content));
        content.InsertBefore(added, content.ComponentList[3]);
        Assert.Equal("E01 E02 E10", Ids(content));
        content.InsertBefore(added, content.ComponentList[2]);
        Assert.Equal("E01 E02 New E10", Ids(content));
        // The search heeds letter case, and -1 means not found.
        Assert.Equal((2, -1), (content.GetIndex("New"), content.GetIndex("new")));

        // Without force the present list stays, with all four entries. With force it is built
        // anew, and the inserted entry is gone.
        content.Initialization(force: false);
        Assert.Equal(4, content.ComponentList.Count);
        content.Initialization(force: true);
        Assert.Equal("E01 E02 E10", Ids(content));
    }

    [Fact]
    public void What_is_worn_is_marked_also_when_it_scrolls_back_into_sight()
    {
        using var stage = new TouchStage();
        var content = Content("E01", "E02");
        var (first, second) = (content.ComponentList[0], content.ComponentList[1]);
        content.SetComponentVisible(first, isVisible: true);
        content.HighlightItem("E02");
        // An empty identifier does not clear the highlight: E02 is still marked when it comes into
        // sight below. UnHighlightItem is the way to clear it.
        content.HighlightItem("");
        Assert.False(second.ItemIsHighlighted); // nobody sees it yet
        // The highlight was only remembered while the entry was out of sight, and becoming visible
        // applies it.
        content.SetComponentVisible(second, isVisible: true);
        Assert.True(second.ItemIsHighlighted && second.GetHighlightItem()!.IsActive);

        content.HighlightItem("E01");
        Assert.Equal((true, false), (first.ItemIsHighlighted, second.ItemIsHighlighted));
        content.UnHighlightItem();
        Assert.Equal((false, ""), (first.ItemIsHighlighted, content.HighlightedItemId));
    }

    private static ScrollData Content(params string[] names)
    {
        var content = new SceneObject("Content");
        foreach (string name in names)
        {
            var entry = new SceneObject(name, content);
            var thing = new SceneObject("Thing", entry);
            // The mark lies below the displayed thing, which in turn lies below the entry.
            entry.Add(new ScrollDataItem { m_ToBeDisplayed = thing, m_HighlightItem = new SceneObject("Mark", thing), ItemId = name });
        }
        return content.Add(new ScrollData());
    }

    private static string Ids(ScrollData content) => string.Join(" ", content.ComponentList.Select(entry => entry.ItemId));
}
