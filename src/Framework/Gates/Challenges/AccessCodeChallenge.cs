namespace KorvoStudios.AgeGates.Challenges;

/// <summary>The code of the <see cref="AccessCodeAgeGate"/>.</summary>
public sealed class AccessCodeChallenge : DigitsChallenge
{
    public const string NAME = "ACCESS_CODE";

    /// <summary>What a code should have; it is the code's own length that counts.</summary>
    public int Length { get; set; } = 5;

    public override void Reset()
    {
        MaxRetryCount = 0;
        AttemptsCount = 1;
        m_Answer = AccessCodeAgeGate.Instance?.AccessCode ?? "";
        Title = "Please Enter Access Code";
    }
}
