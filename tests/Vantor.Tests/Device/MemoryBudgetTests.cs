namespace Vantor;

public sealed class MemoryBudgetTests
{
    [Fact]
    public async Task What_does_not_fit_waits_its_turn_and_a_failure_gives_its_share_back()
    {
        var budget = new MemoryBudget(100);
        using var mayEnd = new ManualResetEventSlim();
        var happened = new List<string>();
        var slow = budget.Run<bool>(60, () =>
        {
            mayEnd.Wait();
            happened.Add("slow");
            throw new InvalidDataException();
        });
        Assert.True(await budget.Run(40, () => true));

        var (large, small) = (Begin(100, "large"), Begin(1, "small"));
        mayEnd.Set();
        await Assert.ThrowsAsync<InvalidDataException>(() => slow);
        await Task.WhenAll(large, small);
        Assert.Equal(["slow", "large", "small"], happened);

        Task Begin(long need, string name) => budget.Run(need, () =>
        {
            happened.Add(name);
            return name;
        });
    }
}
