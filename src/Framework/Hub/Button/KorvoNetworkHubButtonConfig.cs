using System.Collections;
using System.Globalization;

namespace Korvo.KorvoNetwork.Hub.Button;

public enum eAnimationType { Simple = 0, Complex = 1 }

/// <summary>An animation's name, and whether it has had its turn in this round.</summary>
public sealed class ButtonType(string name, bool isUsed)
{
    public string Name => name;

    public bool IsUsed { get; set; } = isUsed;
}

public static class KorvoNetworkHubButtonConfig
{
    /// <summary>How the button behaves at one place of the game.</summary>
    /// <param name="AppCycleTimeInSecs">How long an icon stays; 0: for good.</param>
    /// <param name="CycleStartDelayInSecs">How much longer the first one stays.</param>
    /// <param name="EnabledForPaidUser">Without it the place has no button.</param>
    /// <param name="ButtonOffsetPercentage">"x,y": by how many hundredths of its way there the button is moved toward the middle.</param>
    /// <param name="ButtonTypes">Names of <see cref="eAnimationType"/>, one for each visit in turn.</param>
    public readonly record struct LocationEntry(int AppCycleTimeInSecs, int CycleStartDelayInSecs, bool EnabledForPaidUser, string ButtonOffsetPercentage,
        IReadOnlyList<string> ButtonTypes)
    {
        public static readonly LocationEntry Empty = new(5, 10, false, "0,0", [nameof(eAnimationType.Complex)]);

        /// <summary>As shares of 1; 0,0 when the text is not two numbers.</summary>
        public Vector2 ButtonOffset => ButtonOffsetPercentage.Split(',') is [var x, var y] && Number(x) is { } right && Number(y) is { } up
            ? new Vector2(right, up) / 100f
            : Vector2.Zero;

        /// <summary>What the table leaves out is taken from <see cref="Empty"/>.</summary>
        public static LocationEntry FromHashtable(Hashtable table) => new(
            table.GetValue(nameof(AppCycleTimeInSecs), CultureInfo.InvariantCulture, Empty.AppCycleTimeInSecs),
            table.GetValue(nameof(CycleStartDelayInSecs), CultureInfo.InvariantCulture, Empty.CycleStartDelayInSecs),
            table.GetValue(nameof(EnabledForPaidUser), Empty.EnabledForPaidUser),
            table.Find<string>(nameof(ButtonOffsetPercentage)) ?? Empty.ButtonOffsetPercentage,
            table.GetTextsIfList(nameof(ButtonTypes)) ?? Empty.ButtonTypes);

        private static float? Number(string text)
            => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number) ? number : null;
    }
}
