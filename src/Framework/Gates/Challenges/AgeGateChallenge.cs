using System.Globalization;

namespace KorvoStudios.AgeGates.Challenges;

/// <summary>
/// A kind of question. It makes one up at every <see cref="Reset"/> and judges the answers. The first reset runs inside this
/// constructor: what it needs must come from field initializers.
/// </summary>
public abstract class AgeGateChallenge
{
    public const string DEBUG_TAG = "AgeGate";
    public const int DEFAULT_MIN_AGE = 0;
    public const int DEFAULT_MAX_AGE = 114;
    public const string SUCCEED_VALUE = "Succeed";
    public const string FAILED_VALUE = "Failed";
    public const float NO_DELAY_OF_ITS_OWN = -1f;

    private readonly DurationTracker m_AttemptDurationTracker = new();
    private int m_FailedAttemptsCount;

    protected AgeGateChallenge()
    {
        AgeGateTelemetry.BeginChallenge();
        Reset();
        m_AttemptDurationTracker.Begin(unTruncated: false);
    }

    public enum eResponse
    {
        NONE = 0,
        FAIL = 1,
        SUCCESS = 2,
        RETRY = 3,
    }

    /// <summary>Answers judged so far, the right one too.</summary>
    public int AttemptsCount { get; set; }

    /// <summary>So many wrong answers end the gate.</summary>
    public virtual int MaxRetryCount { get; set; } = 2;

    public string Prompt { get; protected set; } = "";
    public string Title { get; protected set; } = "";
    public string TopTitle { get; protected set; } = "";
    public string MiddleTitle { get; protected set; } = "";

    /// <summary>Seconds for which the gate says how an answer went.</summary>
    public float MessageDisplayDelayDuration { get; protected set; } = NO_DELAY_OF_ITS_OWN;

    public virtual bool EnableResetInputButton => false;

    public virtual bool EnableOkButton => false;

    /// <summary>Every key leads to an <see cref="Attempt"/>.</summary>
    public virtual bool ChallengeOnButtonPress => true;

    /// <summary>Negative: any.</summary>
    public virtual int MaxInputLength => -1;

    protected static int CurrentYear => Time.LocalNow.Year;

    /// <summary>An answer that isn't complete yet gets no response.</summary>
    public virtual void Attempt(string value, Action<eResponse>? responded)
    {
        AttemptsCount++;
        var response = IsValidResponse(value) ? eResponse.SUCCESS : ++m_FailedAttemptsCount < MaxRetryCount ? eResponse.RETRY : eResponse.FAIL;

        double seconds = response == eResponse.RETRY ? m_AttemptDurationTracker.CurrentTimeElapsed(unTruncated: false) : m_AttemptDurationTracker.End(unTruncated: false);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.Duration, seconds.ToString(CultureInfo.InvariantCulture));
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.Attempts, AttemptsCount.ToString(CultureInfo.InvariantCulture));
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.AttemptResult, response == eResponse.SUCCESS ? SUCCEED_VALUE : FAILED_VALUE);
        AgeGateTelemetry.AttemptAgeGate();
        responded?.Invoke(response);
    }

    public abstract void Reset();

    public abstract bool IsValidResponse(string input);

    /// <summary>The text whose key is the format with the name in it.</summary>
    protected static string GetText(string keyFormat, object name)
        => AgeGateUtilities.GetLocalizedText(string.Format(CultureInfo.InvariantCulture, keyFormat, name));

    protected static void SaveBirthYear(int year)
    {
        SaveManager.Instance.Save(AgeGate.BIRTHYEAR_SAVE_KEY, year);
        AdvertisementHelper.UpdateUnderageStatus();
    }
}
