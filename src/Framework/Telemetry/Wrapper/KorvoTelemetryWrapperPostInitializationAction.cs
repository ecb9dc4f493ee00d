/*
 * Looks up each module named in the telemetry configuration and sets its version as a user
 * property. Modules that a document adds are seen only if it is loaded before Invoke.
 */
using Korvo.Core.Metadata;

namespace KorvoStudios.Telemetry;

/// <summary>Makes the versions of the game's modules user properties.</summary>
public sealed class KorvoTelemetryWrapperPostInitializationAction : ScriptableAction
{
    public const string MODULE_KEY = "MODULE";

    public override void Invoke() => SetModuleVersionUserProperties();

    private static void SetModuleVersionUserProperties()
    {
        foreach (string name in KorvoTelemetry.Configuration.ModulesUserProperties)
        {
            if (string.IsNullOrEmpty(name) || ProjectMetadata.Instance?.GetModuleMetadata(name) is not { } module)
                continue;
            // An SDK version that reads 4.2 and a release version 1.3 give 4.2_1.3. Without an SDK
            // version the prefix is left out.
            string sdk = module.SdkVersion is { Value.Length: > 0 } wrapped ? wrapped + "_" : "";
            string version = sdk + (module.Version.ReleaseVersion.Length > 0 ? module.Version.ReleaseVersion : module.Version.Value);
            if (version.Length > 0)
                KorvoTelemetry.SetUserProperty($"{MODULE_KEY}_{module.Name}", version);
        }
    }
}
