namespace com.korvo.saving.cloud;

/// <summary>Says why cloud saving does what it does, once a developer has switched it on.</summary>
public sealed class CloudSavingLogger(string dekorvoTag = CloudSaving.DEKORVO_TAG)
{
    public bool DisplayLogs { get; set; }

    public void Log(string message)
    {
        if (DisplayLogs)
            Dekorvo.Log(dekorvoTag, message);
    }
}
