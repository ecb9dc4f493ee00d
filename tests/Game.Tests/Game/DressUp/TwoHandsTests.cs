namespace Game;

/// <summary>One hand plays, the other one holds the tablet or lies on it. Home is at (-326,454), the new beginning at (-326,342), a row of cards at -437.</summary>
public sealed class TwoHandsTests : IDisposable
{
    private static readonly Vector2 s_Pet = new(0f, -150f);

    private readonly string m_Folder = Directory.CreateTempSubdirectory("game-test-").FullName;
    private readonly TestGame m_Game;

    public TwoHandsTests()
    {
        m_Game = new TestGame(m_Folder);
        m_Game.GoToDressUp();
        Open("decorations");
        m_Game.Drag(new(-207f, -437f), s_Pet);
        m_Game.Run(0.5);
        m_Game.Tap("Back");
        m_Game.Run(1.0);
    }

    public void Dispose()
    {
        m_Game.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    [Theory]
    // a thumb on the house or the new beginning, while she plays
    [InlineData("hair", "0+(-87,-437) 1+(-326,454) 0>(-87,-380) 0>(0,100) rest 0-/1-", 1)]
    [InlineData("hair", "0+(-87,-437)/1+(-326,342) . 0- 1-", 1)]
    [InlineData("hair", "1+(-326,342) . 0+(0,-150) 0>(50,-100) rest 0- 1-", 0)]
    [InlineData("hair", "0+(0,-150) 0>(50,-100) 0>(100,0) rest 1+(-326,342) . . . . 1- rest 0-", 0)]
    [InlineData("hair", "0+(33,-437) 0>(33,-380) 0>(33,-200) rest 1+(-326,454) . 1- rest 0-", 1)]
    // a smear over the tray's edge
    [InlineData("hair", "0+(0,-150) 0>(0,-220) 0- rest 0+(0,-300) 0>(0,-330) 0>(0,-358) 0-", 0)]
    // a palm
    [InlineData("hair", "0+(-326,454) 1+(-300,400) 2+(-340,340) rest 0- 2- 1-", 0)]
    [InlineData("hair", "0+(33,-437) 1+(153,-437) rest 0- 1-", 0)]
    [InlineData("hair", "1+(33,-437) rest 0+(0,-150) 0>(50,-100) rest 0>(90,-60) 0- 1-", 0)]
    // strokes along a row that is at its beginning, and along one that doesn't scroll
    [InlineData("clothes", "0+(-200,-460) 0>(-150,-450) 0>(0,-410) 0>(200,-370) 0-", 0)]
    [InlineData("characters", "0+(-71,-470) 0>(0,-440) 0>(150,-390) 0>(250,-340) 0-", 0)]
    // two fingers make the pet bigger, and one of them goes far down
    [InlineData("hair", "0+(0,-170) 1+(0,-130) 0>(0,-300)/1>(0,0) 0>(0,-500)/1>(0,300) 1- 0-", 0)]
    public void Only_what_she_means_happens(string category, string gesture, int changes)
    {
        Open(category);
        var (pet, worn) = (Pet()!, Worn());
        m_Game.Play(gesture);
        m_Game.Run(2.0);
        Assert.Equal(("DRESS_UP", true), (CurrentView, pet.Exists()));
        Assert.Equal(changes, Worn().Except(worn).Count());
    }

    [Theory]
    [InlineData("1+(33,-437) rest 0+(-326,454) . 0- 1-")]
    [InlineData("1+(300,-200) rest 1>(300,-100) 0+(-326,454) . 0- 1-")]
    [InlineData("1+(300,-200) rest 0+(-326,454) 1>(304,-202) . 0- 1-")]
    [InlineData("1+(150,-250) 2+(200,-200) 3+(250,-190) 4+(300,-200) 5+(340,-260) rest rest 0+(-326,454) . 0- 1- 2- 3- 4- 5-")]
    [InlineData("1+(0,-150) rest rest 0+(-326,454) . 0- 1-")]
    [InlineData("0+(-345,440)/1+(-305,460) . 0- 1-")]
    [InlineData("0+(-345,440) . 1+(-305,460) . 0-/1-")]
    public void The_house_leads_home_also_while_a_thumb_lies_on_the_glass_or_with_two_fingers_on_it(string gesture)
    {
        Open("hair");
        m_Game.Play(gesture);
        m_Game.Run(5.0);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Theory]
    [InlineData("0+(200,100) 0>(200,300)", false)]
    [InlineData("0+(0,-130) 0>(0,100)", true)]
    public void What_a_thumb_lies_on_grows_only_if_her_other_hand_comes_down_there_too(string gesture, bool grows)
    {
        m_Game.Play($"1+(0,-170) rest rest {gesture} . 0- 1-");
        Assert.Equal(grows, Pet()!.Transform.LocalScale.X > 1f);
    }

    [Fact]
    public void A_friend_who_is_put_back_onto_the_tray_doesnt_come()
    {
        Open("characters");
        var worn = Worn();
        m_Game.Play("0+(33,-437) 0>(33,-300) 0>(33,-50) . 0>(33,-300) 0>(33,-430) . 0-");
        m_Game.Run(1.0);
        Assert.Equal(worn, Worn());
    }

    // the second row scrolls the smeared card away
    [Theory]
    [InlineData("0+(-207,-437) 0>(-207,-380) 0>(-207,-200) 1+(33,-437) 1>(33,-395) 0>(-207,-420)/1>(33,-394) 0-")]
    [InlineData("0+(-207,-450) 0>(-207,-410) 0>(-207,-405) 1+(300,-437) 1>(0,-437) 1>(-300,-437) . 1- 1+(300,-437) 1>(0,-437) 1>(-300,-437) . 1- rest rest 0-")]
    public void No_card_is_taken_for_another(string gesture)
    {
        Open("decorations");
        m_Game.Play(gesture);
        m_Game.Run(1.0);
        Assert.Single(SceneObject.FindAll<DraggableObject>(), thing => thing.AssetNameWithIndex.Length > 0);
    }

    [Fact]
    public void What_she_carries_over_the_bin_is_there_when_the_window_comes_back()
    {
        m_Game.Play("0+(0,-150) 0>(0,-250) 0>(0,-420) .");
        Touches.List.CancelAll();
        m_Game.Run(1.0);
        Assert.NotNull(Pet());
    }

    [Fact]
    public void The_bin_comes_up_for_what_she_carries_and_not_for_what_a_thumb_rolls_on()
    {
        var bin = SceneObject.FindFirst<TrayBin>()!.Transform;
        float rest = bin.LocalPosition.Y;
        m_Game.Play("1+(0,-150) . 1>(12,-140) rest 1>(0,-150) rest");
        Assert.Equal(rest, bin.LocalPosition.Y);
        m_Game.Play("1- 0+(0,-150) 0>(0,-50) 0>(0,0) rest");
        float risen = bin.LocalPosition.Y;
        Assert.True(risen > rest);
        m_Game.Play("0>(0,-148) .");
        Assert.Equal(risen, bin.LocalPosition.Y);
    }

    [Fact]
    public void A_button_over_the_thing_that_a_thumb_lies_on_is_pressed()
    {
        m_Game.Drag(s_Pet, new(-260f, 400f));
        Pet()!.Get<TransformableController>()!.SetTransformableScale(2f);
        m_Game.Run(0.5);
        m_Game.Play("1+(-230,360) rest rest 0+(-326,454) . 0-");
        m_Game.Run(5.0);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void A_bubble_is_written_into_while_a_thumb_lies_on_the_glass()
    {
        var bubble = SceneObject.FindWithTag(SpecialTextBubble.TAG)!;
        m_Game.Play($"1+(300,-200) rest 0+({bubble.Transform.Position.X:0},{bubble.Transform.Position.Y:0}) . 0- 1-");
        m_Game.Run(0.4);
        Assert.True(bubble.GetInChildren<MirelleUITextField>()!.IsEditingText);
    }

    [Fact]
    public void Who_holds_a_bubble_for_long_before_she_pinches_it_makes_it_bigger_and_writes_nothing()
    {
        var bubble = SceneObject.FindWithTag(SpecialTextBubble.TAG)!;
        var (place, size) = (bubble.Transform.Position, bubble.Transform.LocalScale.X);
        m_Game.Play("0+(0,0) rest rest 1+(0,35) 1>(0,70) 1>(0,100) . 1- . 0-", new(place.X, place.Y));
        m_Game.Run(0.4);
        Assert.Equal((true, false), (bubble.Transform.LocalScale.X > size, bubble.GetInChildren<MirelleUITextField>()!.IsEditingText));
    }

    // by its middle, and by its feet
    [Theory]
    [InlineData(0f, -340f, true)]
    [InlineData(0f, -375f, false)]
    [InlineData(80f, -380f, true)]
    [InlineData(80f, -400f, false)]
    public void A_pet_falls_into_the_bin_once_it_covers_it_or_her_finger_is_in_there(float belowMiddle, float height, bool stays)
    {
        m_Game.Drag(s_Pet - new Vector2(0f, belowMiddle), new(200f, height));
        m_Game.Run(0.5);
        Assert.Equal(stays, Pet() is not null);
    }

    [Fact]
    public void A_pet_twice_as_big_dips_into_the_tray_and_comes_up_again_unless_she_holds_it_there()
    {
        Pet()!.Get<TransformableController>()!.SetTransformableScale(2f);
        m_Game.Drag(s_Pet + new Vector2(0f, 50f), new(0f, -290f));
        m_Game.Run(0.5);
        Assert.True(Pet()!.Get<Collider>()!.Bounds.Min.Y >= SelectorObjectCollider.UpperEdge);

        m_Game.Drag(Pet()!.Transform.Position.AsVector2(), new(0f, -400f));
        m_Game.Run(0.5);
        Assert.Null(Pet());
    }

    private static DraggableObject? Pet() => SceneObject.FindAll<DraggableObject>().Find(thing => thing.Exists() && thing.AssetNameWithIndex.Length > 0);

    private static List<string> Worn()
        => [.. SceneObject.FindAll<AssetsContainer>().Where(place => place.Transform.ChildCount > 0).Select(place => place.Transform.GetChild(0).Owner.Name)];

    private void Open(string category)
    {
        m_Game.Tap(category);
        m_Game.Run(1.0);
    }
}
