namespace Framework;

/// <summary>A span from which values are drawn by chance.</summary>
public record struct MinMaxFloat(float Min, float Max)
{
    public readonly float GetRandomValue() => Dice.Range(Min, Max);

    /// <summary>0 gives the low end, 1 the high one.</summary>
    public readonly float Lerp(float ratio) => Min + (Max - Min) * Math.Clamp(ratio, 0f, 1f);
}

/// <inheritdoc cref="MinMaxFloat"/>
public record struct MinMaxInt(int Min, int Max)
{
    /// <summary>The high end itself never comes.</summary>
    public readonly int GetRandomValue() => Dice.Range(Min, Max);

    /// <inheritdoc cref="MinMaxFloat.Lerp"/>
    public readonly float Lerp(float ratio) => Min + ((float)Max - Min) * Math.Clamp(ratio, 0f, 1f);
}
