namespace KorvoStudios.AgeGates.Challenges;

/// <summary>A question with one right row of digits, which is judged as soon as so many are typed.</summary>
public abstract class DigitsChallenge : AgeGateChallenge
{
    protected string m_Answer = "";

    public override void Attempt(string value, Action<eResponse>? responded)
    {
        if (m_Answer.Length > 0 && value.Length == m_Answer.Length)
            base.Attempt(value, responded);
    }

    public override bool IsValidResponse(string input) => input == m_Answer;
}
