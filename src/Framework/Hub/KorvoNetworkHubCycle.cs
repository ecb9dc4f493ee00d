namespace Framework;

/// <summary>With which app a list begins: always the first, the next of this run, or the next since the installation.</summary>
public static class KorvoNetworkHubCycle
{
    public enum eType { NoCycle = 0, SessionCycle = 1, ResumeCycle = 2 }

    /// <summary>By its name in any letter case. No name, or an unknown one: <see cref="eType.NoCycle"/>.</summary>
    public static eType CycleType(string? name)
    {
        foreach (var type in Enum.GetValues<eType>())
        {
            if (type.ToString().Equals(name, StringComparison.OrdinalIgnoreCase))
                return type;
        }
        if (!string.IsNullOrEmpty(name))
            Dekorvo.LogWarningOnce("KorvoNetworkHub", $"\"CycleType\" must be one of {string.Join(", ", Enum.GetNames<eType>())}: \"{eType.NoCycle}\" is used.");
        return eType.NoCycle;
    }
}
