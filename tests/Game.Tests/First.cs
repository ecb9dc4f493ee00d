namespace Game;

public class First
{
    [Fact]
    public void Runs() => Assert.Equal(2, 1 + 1);
}
