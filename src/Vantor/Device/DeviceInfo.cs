using System.Globalization;
using System.Runtime.InteropServices;
using SDL;

namespace Vantor;

/// <summary>What the game may know of the machine that it runs on.</summary>
public static class DeviceInfo
{
    private const string IDENTIFIER_FILE = "device";

    // what .NET calls the region of a system without settings
    private const string NO_COUNTRY = "IV";

    private static readonly EngineLocal<(string Text, bool IsKept)> s_Identifier = new(() => ReadOrMakeIdentifier(
        Path.Combine(Folders.Data, IDENTIFIER_FILE), Path.Combine(Folders.Data, IDENTIFIER_FILE + ".backup")));

    private static readonly EngineLocal<IReadOnlyList<string>> s_InstalledPackages = new(() => []);

    /// <summary>A fixed text, since a machine's own name often holds its owner's.</summary>
    public static string Name => "Desktop";

    /// <inheritdoc cref="Name"/>
    public static string Model => "Desktop";

    /// <summary>The platform whose way of doing things the game follows, whatever the machine is.</summary>
    public static DevicePlatform Platform => DevicePlatform.Android;

    public static int ApiLevel => Engine.Current.Options.ApiLevel;

    /// <summary>The platform's other apps. A desktop has none, and its disk is never searched. Tests put their own here.</summary>
    public static IReadOnlyList<string> InstalledPackages
    {
        get => s_InstalledPackages.Value;
        set => s_InstalledPackages.Value = value;
    }

    public static string Version => Engine.Current.Options.Version;
    public static int Build => Engine.Current.Options.Build;

    /// <summary>The name under which stores and servers know the game.</summary>
    public static string Package => Engine.Current.Options.Package;

    public static string OperatingSystem => RuntimeInformation.OSDescription;

    /// <summary>The numbers of the system's own version, such as "10.0.22631"; of Linux, those of its kernel.</summary>
    public static string OperatingSystemVersion => Environment.OSVersion.Version.ToString(3);

    public static string ProcessorType => RuntimeInformation.ProcessArchitecture.ToString();
    public static int ProcessorCount => Environment.ProcessorCount;

    /// <summary>Since the machine was started.</summary>
    public static long UptimeMilliseconds => Environment.TickCount64;

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Of the disk that the data folder lies on; 0 when it cannot be asked.</summary>
    public static long FreeDiskBytes => AskDisk(disk => disk.AvailableFreeSpace);

    /// <inheritdoc cref="FreeDiskBytes"/>
    public static long TotalDiskBytes => AskDisk(disk => disk.TotalSize);

    /// <summary>The player's language and country as the system names them, such as "pt-BR"; "en-US" when it names none.</summary>
    public static string Language => CultureInfo.CurrentUICulture.Name is { Length: > 0 } name ? name : LanguageOfEnvironment(Environment.GetEnvironmentVariable) ?? "en-US";

    /// <summary>The same as the platform writes it, the script last: "pt_BR", "zh_TW_#Hant".</summary>
    public static string PlatformLocale => Language.Split('-') is [var language, { Length: 4 } script, .. var rest]
        ? $"{language}_{rest.FirstOrDefault()}_#{script}"
        : Language.Replace('-', '_');

    /// <summary>Of the system's region settings, such as "BR"; empty when they name none.</summary>
    public static string Country => RegionInfo.CurrentRegion is { TwoLetterISORegionName: not NO_COUNTRY } region ? region.TwoLetterISORegionName
        : LanguageOfEnvironment(Environment.GetEnvironmentVariable)?.Split('-') is [_, var country] ? country : "";

    /// <summary>Whether there is one; nobody listens to it.</summary>
    public static unsafe bool HasMicrophone
    {
        get
        {
            if (!Subsystems.Start(SDL_InitFlags.SDL_INIT_AUDIO))
                return false;
            int count = 0;
            SDL3.SDL_free(SDL3.SDL_GetAudioRecordingDevices(&count));
            Subsystems.Stop(SDL_InitFlags.SDL_INIT_AUDIO);
            return count > 0;
        }
    }

    /// <summary>From 0 to 1; -1 without a battery.</summary>
    public static float BatteryLevel => AskBattery().Level;

    public static BatteryState BatteryState => AskBattery().State;

    /// <summary>
    /// 32 hexadecimal digits, made by chance on the first start and kept. They say nothing of the machine, and they
    /// stay when all preferences are deleted.
    /// </summary>
    public static string Identifier => s_Identifier.Value.Text;

    /// <summary>False when the disk has refused it: the next start will have another <see cref="Identifier"/>, perhaps that of the starts before.</summary>
    public static bool IsIdentifierKept => s_Identifier.Value.IsKept;

    /// <summary>The first setting that isn't empty counts. .NET stops at an empty one, and then knows of no language at all.</summary>
    internal static string? LanguageOfEnvironment(Func<string, string?> variable)
    {
        string? setting = new[] { "LC_ALL", "LC_MESSAGES", "LANG" }.Select(variable).FirstOrDefault(value => value?.Length > 0);
        string? name = setting?.Split('.', '@')[0].Replace('_', '-');
        return name is null or "" or "C" or "POSIX" ? null : name;
    }

    /// <summary>Kept twice: with another identifier the player is cut off from every file that is bound to the first.</summary>
    private static (string Text, bool IsKept) ReadOrMakeIdentifier(params string[] copies)
    {
        string?[] kept = [.. copies.Select(ReadIdentifier)];
        string? found = kept.FirstOrDefault(text => text?.Length > 0);
        string identifier = found ?? Guid.NewGuid().ToString("N");

        // a copy that can't be read now may still tell the next start the true one
        if (found is null && kept.Contains(null))
            return (identifier, false);
        bool isKept = false;
        for (int i = 0; i < copies.Length; i++)
            isKept |= kept[i] == identifier || WriteIdentifier(copies[i], identifier);
        return (identifier, isKept);
    }

    /// <summary>Empty when there is none; nothing when nobody can tell.</summary>
    private static string? ReadIdentifier(string path)
    {
        try
        {
            return File.Exists(path) && Guid.TryParseExact(SafeFile.Read(path, File.ReadAllText).Trim(), "N", out var kept) ? kept.ToString("N") : "";
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("Device", $"{path} cannot be read; if no copy can, another identifier serves until the next start: {e.Message}");
            return null;
        }
    }

    private static bool WriteIdentifier(string path, string identifier)
    {
        try
        {
            SafeFile.Write(path, identifier);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("Device", $"{path} cannot be written, so the identifier may be good for this start only: {e.Message}");
            return false;
        }
    }

    private static long AskDisk(Func<DriveInfo, long> question)
    {
        try
        {
            return question(new DriveInfo(Folders.Data));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Warning("Device", $"The disk under {Folders.Data} gives no answer: {e.Message}");
            return 0;
        }
    }

    private static unsafe (BatteryState State, float Level) AskBattery()
    {
        int percent;
        var state = SDL3.SDL_GetPowerInfo(null, &percent) switch
        {
            SDL_PowerState.SDL_POWERSTATE_ON_BATTERY => BatteryState.Discharging,
            SDL_PowerState.SDL_POWERSTATE_CHARGING => BatteryState.Charging,
            SDL_PowerState.SDL_POWERSTATE_CHARGED => BatteryState.Full,
            SDL_PowerState.SDL_POWERSTATE_NO_BATTERY => BatteryState.NotCharging,
            _ => BatteryState.Unknown,
        };
        return (state, percent < 0 ? -1f : percent / 100f);
    }
}

public enum BatteryState { Unknown, Charging, Discharging, NotCharging, Full }

/// <summary>Android's number is the one that settings are stored with.</summary>
public enum DevicePlatform { Android = 11, IOS, TvOS, MacEditor, MacPlayer, WindowsEditor, WindowsPlayer }
