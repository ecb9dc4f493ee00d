namespace Game;

/// <summary>A list that is stored through a copy of its items.</summary>
public class SerializableList<TElement> : List<TElement>, IStoredAsList
{
    protected readonly List<TElement> elements = [];

    public void BeforeSerialize()
    {
        elements.Clear();
        elements.AddRange(this);
    }

    public void AfterDeserialize()
    {
        Clear();
        AddRange(elements);
    }
}
