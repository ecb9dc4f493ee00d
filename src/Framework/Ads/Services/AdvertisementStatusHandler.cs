/*
 * Applies one operation to the listener of each service in AdvertisementHelper.RegisteredServices:
 * attaching or detaching a callback, searching the served locations, or stopping timers. It keeps
 * no state, so a service registered later gets no callback from an earlier call.
 */
namespace Korvo.Advertisements.Services;

/// <summary>All services at once.</summary>
public static class AdvertisementStatusHandler
{
    /// <summary>
    /// The listener's event holds a handler once, so repeating the call doesn't make a callback run
    /// twice.
    /// </summary>
    public static void RegisterAdvertisementCallbacks(Action<AdStatusListener> callback)
    {
        foreach (var service in AdvertisementHelper.RegisteredServices)
            service.Listener.OnAdStatusReceived += callback;
    }

    public static void UnRegisterAdvertisementCallbacks(Action<AdStatusListener> callback)
    {
        foreach (var service in AdvertisementHelper.RegisteredServices)
            service.Listener.OnAdStatusReceived -= callback;
    }

    /// <summary>Whether one of the services, or any when none is named, has shown something there.</summary>
    public static bool DidShowAdAtLocation(string location, IReadOnlyCollection<string>? servicesToCheck)
        => AdvertisementHelper.RegisteredServices.Any(service
            => (servicesToCheck is not { Count: > 0 } || servicesToCheck.Contains(service.ServiceName))
                && CheckIfLocationWasServed(location, service));

    /// <summary>
    /// A record starts with "DEFAULT", so that location counts as served before the first show.
    /// </summary>
    public static bool CheckIfLocationWasServed(string location, AdService service) => service.Listener.AdInfo.LocationsServed.Contains(location);

    public static void StopAdvertisementTimerForAllServices()
    {
        foreach (var service in AdvertisementHelper.RegisteredServices)
            service.Listener.StopAdvertisementTimer();
    }
}
