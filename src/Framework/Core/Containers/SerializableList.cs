namespace Framework;

/// <summary>A list that is stored through a copy of its items.</summary>
[Authored]
public class SerializableList<TElement> : List<TElement>, IStoredAsList
{
    protected readonly List<TElement> elements = [];

    public void OnBeforeSerialize()
    {
        elements.Clear();
        elements.AddRange(this);
    }

    public void OnAfterDeserialize()
    {
        Clear();
        AddRange(elements);
    }
}
