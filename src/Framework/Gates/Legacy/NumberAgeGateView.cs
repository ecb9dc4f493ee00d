/*
 * Sets up gates answered on a number pad, with one subclass for each kind of challenge. OnCreate
 * adds the keypad and the labels, then lets the base class add the controller and the frame. The
 * base asks GetChallengeType for the kind and afterwards calls ConfigureChallenge, where a
 * subclass can adjust the challenge that was made.
 */
using KorvoStudios.AgeGates.Legacy.UI;

namespace KorvoStudios.AgeGates.Legacy.Views;

public abstract class NumberAgeGateView : AgeGateView
{
    [Authored] public TextMesh? m_CodeText;
    [Authored] public TextMesh? m_InputText;

    /// <summary>Each stands for the digit that is its identifier.</summary>
    [Authored] public UIButton[] m_NumberPadButtons = [];

    [Authored] public bool m_AddSpaceAfterInput;

    protected override void OnCreate()
    {
        // Keypad and labels are attached before base.OnCreate adds the controller, so they are
        // already on the owner when it arrives.
        Owner.Add(new LegacyAgeGateKeypad { Buttons = m_NumberPadButtons });
        Owner.Add(new LegacyAgeGateLabels { ChallengePromptText = m_CodeText, UserInputText = m_InputText });
        base.OnCreate();
    }
}

public class BirthYearAgeGateView : NumberAgeGateView
{
    protected override AgeGate.eChallengeType GetChallengeType() => AgeGate.eChallengeType.BIRTH_YEAR;
}

public class MultiplicationAgeGateView : NumberAgeGateView
{
    protected override AgeGate.eChallengeType GetChallengeType() => AgeGate.eChallengeType.MULTIPLICATION;
}

public class SequenceAgeGateView : NumberAgeGateView
{
    [Authored] public int m_InputLength = 4;

    protected override AgeGate.eChallengeType GetChallengeType() => AgeGate.eChallengeType.SEQUENCE;

    /// <summary>
    /// The cast gives null for another kind of challenge, and the length is then not applied.
    /// </summary>
    protected override void ConfigureChallenge() => (m_AgeGate?.Challenge as SequenceChallenge)?.Length = m_InputLength;
}

public class YearsAgeOldGateView : NumberAgeGateView
{
    [Authored] public int m_MinimumAge = 13;

    /// <summary>An age has no fixed length, so it needs a key that ends it; the keypad has none.</summary>
    [Authored] public UIButton? m_OKButton;

    protected override void OnEnable()
    {
        base.OnEnable();
        // Paired with the removal in OnDisable; without that, each new enabling would add another
        // attempt per press.
        m_OKButton?.ButtonFiredResponse += AttemptUserInput;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        m_OKButton?.ButtonFiredResponse -= AttemptUserInput;
    }

    protected override AgeGate.eChallengeType GetChallengeType() => AgeGate.eChallengeType.AGE;

    protected override void ConfigureChallenge() => (m_AgeGate?.Challenge as BirthYearChallenge)?.MinAge = m_MinimumAge;

    private void AttemptUserInput() => m_AgeGate?.AttemptChallenge(m_AgeGate.GetUserInput());
}
