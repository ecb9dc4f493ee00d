using static Game.AssetsManager;

namespace Game;

public sealed class ClothingTests : IDisposable
{
    private readonly PlayStage m_Stage = new();
    private readonly CharacterManager m_Character;

    public ClothingTests()
    {
        var screen = new SceneObject("Screen");
        screen.AddCharacter(0f, 40f, scale: 1.1f);
        m_Character = screen.GetInChildren<CharacterManager>()!;
        m_Stage.Step();
    }

    public void Dispose() => m_Stage.Dispose();

    [Theory]
    [InlineData("", "Mirelle Shoes1 Dresses1 HairStyles1", "DRESS")]
    [InlineData("Mirelle.Dresses2", "Mirelle Shoes1 Dresses2 HairStyles1", "DRESS")]
    [InlineData("Mirelle.Tops2", "Mirelle Shoes1 Bottoms1 Tops2 HairStyles1", "TOPS_BOTTOMS")]
    [InlineData("Mirelle.Bottoms2", "Mirelle Shoes1 Bottoms2 Tops1 HairStyles1", "TOPS_BOTTOMS")]
    [InlineData("Tessaly.Tops1", "Mirelle Shoes1 Tessaly.Bottoms1 Tessaly.Tops1 HairStyles1", "TOPS_BOTTOMS")]
    [InlineData("Mirelle.Tops2 Mirelle.Bottoms3 Mirelle.Tops3", "Mirelle Shoes1 Bottoms3 Tops3 HairStyles1", "TOPS_BOTTOMS")]
    [InlineData("Mirelle.Tops2 Mirelle.Bottoms3 Mirelle.Dresses1", "Mirelle Shoes1 Dresses1 HairStyles1", "DRESS")]
    [InlineData("Mirelle.Tops2 Mirelle.Bottoms3 Mirelle.Dresses1 Tessaly.Tops1", "Mirelle Shoes1 Bottoms3 Tessaly.Tops1 HairStyles1", "TOPS_BOTTOMS")]
    [InlineData("Mirelle.Legs1 Mirelle.Shoes2 Mirelle.HairStyles2", "Mirelle Legs1 Shoes2 Dresses1 HairStyles2", "DRESS")]
    [InlineData("Mirelle.Legs1 Mirelle.Legs0", "Mirelle Shoes1 Dresses1 HairStyles1", "DRESS")]
    [InlineData("Mirelle.Tops2 Mirelle.Legs1 Quenby.Characters1", "Quenby Quenby.Shoes1 Quenby.Dresses1 Quenby.HairStyles1", "DRESS")]
    [InlineData("Mirelle.Tops2 Mirelle.Characters1", "Mirelle Shoes1 Bottoms1 Tops2 HairStyles1", "TOPS_BOTTOMS")]
    [InlineData("Quenby.Characters1 Quenby.Tops1 Quenby.Legs1 anew", "Mirelle Shoes1 Dresses1 HairStyles1", "DRESS")]
    // without artwork the doll keeps on what it has
    [InlineData("Mirelle.Tops77", "Mirelle Shoes1 Dresses1 HairStyles1", "DRESS")]
    [InlineData("Mirelle.Tops2 Mirelle.Dresses77", "Mirelle Shoes1 Bottoms1 Tops2 HairStyles1", "TOPS_BOTTOMS")]
    public void She_wears_a_dress_or_a_top_and_a_bottom(string taps, string worn, string mode)
    {
        foreach (string tap in taps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Tap(tap);
        Assert.Equal((worn, mode), (Worn(), m_Character.ClothingMode.ToString()));
    }

    [Fact]
    public void What_she_wears_already_stays_as_it_is()
    {
        var dress = Find(AssetsSubCategories.Dresses);
        Tap("Mirelle.Dresses1");
        Assert.True(dress.Exists() && dress == Find(AssetsSubCategories.Dresses));
    }

    private void Tap(string item)
    {
        if (item == "anew")
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_RecyclePlacedAssets, this);
        else
        {
            string[] parts = item.Split('.');
            var pack = Enum.Parse<DLCPacksManager.DLCPacks>(parts[0] + "Pack");
            var subCategory = Enum.Parse<AssetsSubCategories>(parts[1].TrimEnd("0123456789".ToCharArray()));
            int number = int.Parse(parts[1][subCategory.ToString().Length..]);
            GameMessaging.Instance.SendMessage(number == 0 ? GameMessageIds.Msg_ResetCategory : GameMessageIds.Msg_AssetTapped,
                new SceneAssetData(pack, subCategory, number));
        }
        m_Stage.Step();
    }

    /// <summary>From back to front; the pack is named where it isn't the first one.</summary>
    private string Worn() => string.Join(" ", m_Character.Owner.GetAllInChildren<AssetsContainer>().Where(c => c.Transform.ChildCount > 0)
        .Select(c => c.Transform.GetChild(0).Owner.Name.Replace("(Clone)", "").Split('_'))
        .Select(name => (Pack: name[1].Replace("Pack", ""), Kind: name[3], Number: int.Parse(name[4])))
        .Select(item => item.Kind == "Characters" ? item.Pack : (item.Pack == "Mirelle" ? "" : item.Pack + ".") + item.Kind + item.Number));

    private SceneObject Find(AssetsSubCategories subCategory)
        => m_Character.Owner.GetAllInChildren<AssetsContainer>().Single(c => c.assetSubCategory == subCategory).Transform.GetChild(0).Owner;
}
