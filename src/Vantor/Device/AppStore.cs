using System.Globalization;

namespace Vantor;

/// <summary>The store from which the game came, as far as it tells where its customer lives.</summary>
public interface IStoreBilling
{
    /// <summary>From now on it answers.</summary>
    event Action Ready;

    /// <summary>The currency of each product that is on offer; none where the store names no price.</summary>
    IEnumerable<string?> ProductCurrencyCodes { get; }

    string? GetCountryCode();

    string FormatCurrencyString(double amount);
}

/// <summary>Asks the store which link led to the installation.</summary>
public interface IInstallReferrer
{
    bool IsConnected { get; }

    /// <summary>Answers through one call of the listener, on the main thread.</summary>
    void Connect();

    /// <summary>One JSON object. Only while connected.</summary>
    string? GetReferrerDetailsJson();

    void Disconnect();
}

/// <summary>The ways in which <see cref="IInstallReferrer.Connect"/> can end.</summary>
public interface IInstallReferrerListener
{
    void OnServiceConnected();

    void OnServiceDisconnected();

    void OnServiceUnavailable();

    void OnFeatureUnsupported();

    void OnDeveloperError();
}

/// <summary>A desktop has no store: it never gets ready.</summary>
public sealed class DesktopBilling : IStoreBilling
{
    public event Action Ready
    {
        add { }
        remove { }
    }

    public IEnumerable<string?> ProductCurrencyCodes => [];

    public string? GetCountryCode() => null;

    public string FormatCurrencyString(double amount) => amount.ToString(CultureInfo.CurrentCulture);
}

/// <summary>Nobody knows how a game came to a desktop.</summary>
public sealed class DesktopInstallReferrer(IInstallReferrerListener listener) : IInstallReferrer
{
    public bool IsConnected => false;

    public void Connect() => MainThread.Current.Post(listener.OnFeatureUnsupported);

    public string? GetReferrerDetailsJson() => null;

    public void Disconnect()
    {
    }
}
