using System.Globalization;
using System.Reflection;

namespace KorvoStudios.Utilities.DeepLinks;

/// <summary>Calls the method that has declared a link. Every refusal is one line in the log; the player sees nothing of it.</summary>
public static class DeepLinkHandler
{
    private const string DEBUG_TAG = nameof(DeepLinkHandler);
    private const char SLASH = '/';

    // looking through all types takes too long for the start: it waits for the first link
    private static readonly EngineLocal<SchemeDictionary> s_Handlers = new(FindDeepLinkHandlers);

    /// <summary>Finds the handlers now instead of at the first link.</summary>
    public static void Load() => _ = s_Handlers.Value;

    /// <summary>What a handler throws comes out of this call.</summary>
    public static void HandleUri(string? uri)
    {
        if (string.IsNullOrEmpty(uri))
            return;
        if (!Uri.TryCreate(uri.Trim(), UriKind.Absolute, out var link))
            LogError(Errors.INVALID_URI_FORMAT);
        else if (VerifyUri(link))
            HandleUri(link);
    }

    private static SchemeDictionary FindDeepLinkHandlers()
    {
        const BindingFlags NOT_PUBLIC = BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        var schemes = new SchemeDictionary();
        foreach (var method in typeof(IDeepLinkHandler).GetDerivedTypes().SelectMany(type => type.GetMethods(NOT_PUBLIC)))
        {
            if (method.GetCustomAttributes<DeepLinkAttribute>(inherit: false).FirstOrDefault() is not { } link)
                continue;
            if (!method.IsStatic)
                LogErrorFormat(Errors.NOT_STATIC, method.Name, method.DeclaringType?.Name);
            else if (link.Uri is { Scheme: { Length: > 0 } scheme, Host: { Length: > 0 } host })
            {
                schemes.TryAdd(scheme, []);
                schemes[scheme].TryAdd(host, []);
                Add(schemes[scheme][host], new(method, link.OverrideHandlers), scheme, host);
            }
        }
        return schemes;
    }

    private static void Add(ParameterDictionary handlers, DeepLinkHandlerInfo handler, string scheme, string host)
    {
        if (handlers.HasHandlerWithNbParams(handler.NbParameters))
            LogErrorFormat(Errors.DUPLICATE_HANDLER, scheme, host, handler.NbParameters, handler.ClassAndMethodName);
        else if (handlers.HasOverridingHandler)
            LogErrorFormat(Errors.EXISTING_OVERRIDING_HANDLER, scheme, host, handler.ClassAndMethodName);
        else
        {
            if (handler.IsOverridingHandler && handlers.Count > 0)
                LogErrorFormat(Errors.ADDING_OVERRIDING_HANDLER, handler.ClassAndMethodName, scheme, host, handlers.Count);
            handlers.Add(handler.NbParameters, handler);
        }
    }

    private static bool VerifyUri(Uri link)
    {
        string? error = !link.IsWellFormedOriginalString() ? Errors.MALFORMED_URI
            : !s_Handlers.Value.HasSchemeHandler(link.Scheme) ? Errors.UNEXPECTED_SCHEME
            : !s_Handlers.Value.GetSchemeHandler(link.Scheme).HasHostHandler(link.Host) ? Errors.UNEXPECTED_HOST
            : null;
        if (error is not null)
            LogErrorFormat(error, link.AbsoluteUri);
        return error is null;
    }

    private static void HandleUri(Uri link)
    {
        string path = link.LocalPath.TrimStart(SLASH);
        string[] segments = path.Split(SLASH, StringSplitOptions.RemoveEmptyEntries);
        var handlers = s_Handlers.Value.GetSchemeHandler(link.Scheme).GetHostHandler(link.Host);
        if ((handlers.OverridingHandler ?? handlers.GetValueOrDefault(segments.Length)) is not { } handler)
        {
            LogErrorFormat(Errors.NO_HANDLER_FOUND, link.Scheme, link.Host, segments.Length);
            return;
        }

        object?[] arguments = [];
        if (handler is { IsOverridingHandler: true, Parameters: [var only] } && only.ParameterType == typeof(string))
            arguments = [path];
        else if (segments.Length == handler.NbParameters)
            arguments = [.. segments.Select((segment, i) => TryConvertParameter(segment, handler.Parameters[i].ParameterType)).OfType<object>()];

        if (arguments.Length == handler.NbParameters)
            handler.InvokeMethod(arguments);
        else
            LogErrorFormat(Errors.MISMATCHED_PARAMETERS, link.AbsoluteUri);
    }

    private static object? TryConvertParameter(string segment, Type parameterType)
    {
        try
        {
            // a link means the same in every country
            return Convert.ChangeType(segment, parameterType, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or InvalidCastException or OverflowException)
        {
            LogError(e.ToString());
            return null;
        }
    }

    private static void LogError(string message) => Dekorvo.LogError(DEBUG_TAG, message);

    private static void LogErrorFormat(string format, params object?[] parameters) => Dekorvo.LogErrorFormat(DEBUG_TAG, format, parameters);

    public static class Errors
    {
        public const string ADDING_OVERRIDING_HANDLER = "Adding handler {0} which will recieve all parameters, so {3} other handlers for {1}://{2} will never be called.";
        public const string DUPLICATE_HANDLER = "{0}://{1} already has a handler which takes {2} parameters! {3} will not be called!";
        public const string EXISTING_OVERRIDING_HANDLER = "{0}://{1} already has a handler that will get all parameters, so {2} will never be called";
        public const string INVALID_URI_FORMAT = "Invalid Uri Format";
        public const string MALFORMED_URI = "Received malformed deep link URI ({0}).";
        public const string MISMATCHED_PARAMETERS = "TargetParameterCountException: parameters do not match signature for Uri: {0}";
        public const string NOT_STATIC = "{0} in {1} uses [DeepLink] attribute but it is not a static function and will not be called!";
        public const string NO_HANDLER_FOUND = "No Handler for {0}://{1} takes {2} parameters!";
        public const string UNEXPECTED_HOST = "Received deep link URI with an unexpected host ({0}).";
        public const string UNEXPECTED_SCHEME = "Received deep link URI with an unexpected scheme ({0}).";
    }
}
