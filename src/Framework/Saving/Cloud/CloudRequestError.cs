namespace com.korvo.saving.cloud;

/// <summary>Why a request to the accounts service has brought nothing. With neither flag, it was not sent or not understood.</summary>
/// <param name="TableKeyUsed">The caller's own table.</param>
public sealed record CloudRequestError(
    string ErrorMessage = "", bool IsNetworkError = false, bool IsHttpError = false, long ResponseCode = -1, TableKey? TableKeyUsed = null)
{
    public CloudRequestError(WebRequest request, TableKey? tableKey)
        : this(request.Error ?? "", request.IsNetworkError, request.IsHttpError, request.Status, tableKey)
    {
    }

    internal bool IsServerFault => IsHttpError && ResponseCode is >= 500 and <= 599;

    internal bool IsClientFault => IsHttpError && ResponseCode < 500;

    internal bool IsTooLarge => ResponseCode is 413 or 414 or 431;
}
