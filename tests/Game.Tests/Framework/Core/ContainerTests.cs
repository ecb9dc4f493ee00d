namespace Game;

public class ContainerTests
{
    private sealed class Prices : SerializableDictionary<string, int>
    {
        public void LoseAValue() => values.RemoveAt(0);
    }

    private sealed class Places : EditableSerializableDictionary<string, int, SerializableKeyValuePair<string, int>>
    {
        public Places(params (string Key, int Value)[] pairs)
            => m_KeyValuePairList.AddRange(pairs.Select(pair => new SerializableKeyValuePair<string, int> { Key = pair.Key, Value = pair.Value }));
    }

    [Fact]
    public void A_dictionary_comes_back_from_its_lists()
    {
        var prices = new Prices { ["a"] = 1, ["b"] = 2 };
        prices.OnBeforeSerialize();
        prices.Clear();
        prices.OnAfterDeserialize();
        Assert.Equal(2, prices["b"]);

        prices.LoseAValue();
        Assert.StartsWith("There are 2 keys and 1 values after deserialization.",
            Assert.Throws<InvalidDataException>(prices.OnAfterDeserialize).Message);
        Assert.Empty(prices);
    }

    [Fact]
    public void Of_a_repeated_key_the_first_pair_counts()
    {
        var places = new Places(("a", 1), ("b", 2), ("a", 3));
        places.OnAfterDeserialize();
        Assert.Equal([new("a", 1), new("b", 2)], places);
    }

    [Fact]
    public void Objects_with_one_name_are_all_kept()
    {
        using var engine = new TestEngine();
        var things = new Things("hat", "hat", "");
        things.OnAfterDeserialize();
        Assert.Equal(["hat", "hat1", "2"], things.Keys);
    }

    [Fact]
    public void A_copied_object_has_containers_of_its_own()
    {
        using var engine = new TestEngine();
        var home = new SceneObject("Shelf");
        var hat = new SceneObject("Hat", home);
        home.Add(new Shelf { m_Row = { hat }, m_Places = { ["hat"] = hat } });
        var copy = home.Duplicate<Shelf>();
        var copiedHat = copy.Transform.GetChild(0).Owner;
        Assert.Equal((copiedHat, copiedHat), (copy.m_Row[0], copy.m_Places["hat"]));
    }

    private sealed class Shelf : Component
    {
        [Authored] public SerializableList<SceneObject> m_Row = [];
        [Authored] public StringGameObjectDictionary m_Places = [];
    }

    private sealed class Things : StringGameObjectDictionary
    {
        public Things(params string[] names)
            => m_KeyValuePairList.AddRange(names.Select(name => new StringGameObjectPair { Key = name, Value = new SceneObject() }));
    }
}
