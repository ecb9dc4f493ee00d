namespace Game;

public class EnumerationTests
{
    private enum Plain { A, B, C }

    private enum Gaps { Before = -1, A, C = 5 }

    [Flags] private enum Flags : byte { None, A = 1, B = 2, C = 4, Last = 128 }
    [Flags] private enum Marks { A = 1, B = 2 }

    private sealed class Shade : TypeSafeEnum
    {
        public static readonly Shade Red = new();
        public static readonly Shade Crimson = new();
        public static readonly Shade[] Unnamed = [new()];
    }

    [Fact]
    public void Values_have_names_and_the_others_digits()
    {
        Assert.Equal(["A", "C", "3", "-1"], new[] { 0, 2, 3, -1 }.Select(EnumHelper<Plain>.ToString));
        Assert.Equal(["Before", "A", "C", "7"], new[] { -1, 0, 5, 7 }.Select(EnumHelper<Gaps>.ToString));
        Assert.Equal(["None", "A, B, C", "A, C", "8", "A, Last"], new[] { 0, 7, 5, 8, 129 }.Select(EnumHelper<Flags>.ToString));
        Assert.Equal(("B", "0"), (Plain.B.EnumToString(), EnumHelper<Marks>.ToString(0)));
    }

    [Theory]
    [InlineData("B", false, true, Plain.B)]
    [InlineData("b", true, true, Plain.B)]
    [InlineData("2", false, true, Plain.C)]
    [InlineData("b", false, false, Plain.A)]
    [InlineData("  2", false, false, Plain.A)]
    [InlineData("", false, false, Plain.A)]
    public void Names_and_digits_are_read(string text, bool ignoreCase, bool isFound, object member)
    {
        Assert.Equal(isFound, EnumHelper<Plain>.TryParse(text, ignoreCase, out var result));
        Assert.Equal(member, result);
        if (!isFound)
            Assert.Throws<ArgumentException>(() => EnumHelper<Plain>.Parse(text, ignoreCase));
    }

    [Fact]
    public void Flags_are_read_together()
    {
        Assert.Equal(Flags.A | Flags.C, EnumHelper<Flags>.Parse("A, C"));
        Assert.False(EnumHelper<Flags>.TryParse("A, X", out var none));
        Assert.Equal(Flags.None, none);

        Assert.Equal(Flags.A | Flags.B, Flags.A.Include(Flags.B).Include(Flags.B));
        Assert.Equal(Flags.B, (Flags.A | Flags.B).Remove(Flags.A));
        Assert.True(Flags.A.Has(Flags.None) && Flags.A.Missing(Flags.A | Flags.B));
    }

    [Fact]
    public void Typed_members_are_named_after_their_fields()
    {
        Assert.Equal(["Red", "Crimson", ""], Shade.Red.Values.Select(shade => shade.Value));
        Assert.Same(Shade.Crimson, TypeSafeEnum.CastedImplicitOperator<Shade>("Crimson"));
        Assert.Same(Shade.Red, (TypeSafeEnum)"Red");
        Assert.Throws<InvalidCastException>(() => TypeSafeEnum.CastedImplicitOperator<Shade>("Blue"));
    }

    [Theory]
    [InlineData("PACK_ONE", "PackOne")]
    [InlineData("ITEM_12", "Item12")]
    [InlineData("I_PHONE", "IPhone")]
    public void Members_and_files_belong_together(string member, string file)
    {
        Assert.Equal(file, member.EnumToAssetName());
        Assert.Equal(member, file.AssetNameToEnum());
    }
}
