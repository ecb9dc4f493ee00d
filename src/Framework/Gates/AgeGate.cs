namespace KorvoStudios.AgeGates;

/// <summary>The gate in front of what is meant for grown-ups.</summary>
public static class AgeGate
{
    /// <summary>What it asks.</summary>
    public enum eChallengeType
    {
        DEFAULT = 0,
        AGE = 1,
        BIRTH_YEAR = 2,
        MULTIPLICATION = 3,
        SEQUENCE = 4,
        SHAPE = 5,
        CUSTOM_MIXED_AUDIENCE_GATE = 6,
        SHAPE_IMAGE = 7,
        ACCESS_CODE = 8,
        EXIT_GATE = 9,
        EXIT_SHAPE_IMAGE = 10,
    }

    public enum eResult
    {
        SUCCESS = 0,
        FAILED = 1,
        CANCELLED = 2,
    }
}
