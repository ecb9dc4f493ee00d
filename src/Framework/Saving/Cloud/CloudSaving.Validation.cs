/*
 * Trades the private id for the account's public one, then starts whatever sync the answer calls
 * for. CanValidate gates each request, and its outcome goes to ValidateSuccess or ValidateError.
 * Success stores the id and leads to the first read, or to a forced sync that was requested. An
 * error waits for the internet to return, starts a timed retry or reports failure. Callbacks that
 * arrive while a request travels are collected in two fields and handed over with its answer.
 */
namespace com.korvo.saving.cloud;

// trading the installation's private id for its account's public one
public sealed partial class CloudSaving
{
    private bool m_ValidationInProgress;
    private bool m_UserIsValidated;
    private Timer? m_ValidationAttemptTimer;
    private float m_ValidationAttemptTime;
    private Action? m_OnValidateSuccess;
    private Action? m_OnValidateFailure;

    /// <summary>
    /// The configuration and the persistent data may arrive in either order. Each arrival calls
    /// ValidateUser, so the earlier one is turned away here and the later one can get through.
    /// </summary>
    private bool CanValidate
        => !m_UserIsValidated && m_ConfigurationFileReceived && m_PersistentDataLoaded && !m_ValidationInProgress
            && m_Configuration is { Enabled: true, TargetUrl.Length: > 0 } && PersistentData.PrivateId.Length > 0
            && (PersistentData.PublicId.Length > 0 || Store.Load(CLOUD_SAVING_ACTIVE_SAVE_KEY, false));

    /// <summary>
    /// True means that the service has answered: an empty id also counts as success, although
    /// m_UserIsValidated stays false.
    /// </summary>
    public void ValidateUser(Action<bool> onComplete)
    {
        if (m_UserIsValidated)
            onComplete(true);
        else
            ValidateUser(() => onComplete(true), () => onComplete(false));
    }

    private void ValidateUser(Action? validateSuccess, Action? validateFailure)
    {
        Logger.Log("Attempting to validate user...");
        // StartRequestAttemptTimer starts no wait while this field is set, so it is cleared to let
        // the next failure start a new one.
        m_ValidationAttemptTimer = null;
        if (m_ValidationInProgress)
        {
            // held once: without an account this lasts for the whole run, and every batch comes here
            Callbacks.AddOnce(ref m_OnValidateSuccess, validateSuccess);
            m_OnValidateFailure += validateFailure;
            Logger.Log("Validate user in progress. Appending callbacks...");
        }
        else if (CanValidate)
        {
            (m_OnValidateSuccess, m_OnValidateFailure) = (validateSuccess, validateFailure);
            m_ValidationInProgress = true;
            // The lambdas read the two callback fields when the answer arrives, not now, so
            // callbacks appended in the meantime are called too.
            CloudRequest.Validate(
                m_Configuration.TargetUrl, PersistentData.PublicId, PersistentData.PrivateId, m_Configuration.AccountTable, m_Configuration.DistributeNewIDs,
                publicId => ValidateSuccess(publicId, m_OnValidateSuccess, m_OnValidateFailure),
                error => ValidateError(error, m_OnValidateSuccess, m_OnValidateFailure));
        }
        else
        {
            if (Logger.DisplayLogs)
                Logger.Log(Diagnose());
            validateFailure?.Invoke();
        }
    }

    private void ValidateSuccess(string validateResponse, Action? validateSuccess, Action? validateFailure)
    {
        if (!m_IsInternetReachable)
        {
            // Passed on as a network error, this sets m_ValidateUserOnInternetReturn, so
            // validation runs again once the internet is back.
            ValidateError(s_Unreachable, validateSuccess, validateFailure);
            return;
        }
        if (validateResponse.Length == 0)
        {
            // it stays in progress, so the service is not asked again in this run
            Logger.Log("Validate user success but empty string received from the server. This could indicate CloudSaving.DistributeNewIDs "
                + "is false in the configuration file and this device has no pre-existing public ID.");
            validateSuccess?.Invoke();
            return;
        }

        Logger.Log("Validate user success");
        m_ValidationInProgress = false;
        m_UserIsValidated = true;
        // Compared before SavePublicId replaces the old id. An empty old id differs from any
        // answer that gets this far, so a first id counts as new.
        bool isNew = validateResponse != PersistentData.PublicId;
        Log(isNew ? "User ID is new" : "User ID is NOT new");
        if (isNew)
        {
            // Saved ahead of the id, so that a new id is not stored without the sync request that
            // belongs to it.
            Store.Save(FORCE_SYNC_REQUESTED_SAVE_KEY, true);
            PersistentData.SavePublicId(validateResponse);
            // With the read marked as done, a new id skips ReadCloudData below and goes to the
            // forced sync: the device's values are sent, not replaced.
            Store.Save(READ_HAS_OCCURRED_SAVE_KEY, true);
        }

        if (!IsReadComplete)
        {
            ReadCloudData();
        }
        else if (Store.Load(FORCE_SYNC_REQUESTED_SAVE_KEY, false))
        {
            KorvoTelemetry.LogEvent(TELEMETRY_READ_CANCELLED, null);
            Store.Save(FORCE_SYNC_REQUESTED_SAVE_KEY, false);
            // A new id queues every value the device has. A known id first reads the tables and
            // queues only the keys that the account holds too, unless that read fails.
            ForceSyncLocalData(sendExistingLocalData: isNew, sendExistingRemoteData: !isNew);
        }
        validateSuccess?.Invoke();
    }

    private void ValidateError(CloudRequestError error, Action? validateSuccess, Action? validateFailure)
    {
        m_ValidationInProgress = false;
        Logger.Log($"""
            Validate user error occurred. Error message: {error.ErrorMessage}.
            Is network error: {error.IsNetworkError}.
            Is HTTP error: {error.IsHttpError}. HTTP error code: {error.ResponseCode}.
            Korvo Internet is reachable: {m_IsInternetReachable}
            """);
        ReportHttpError(error, "validation", "Validation user error. URI/Payload too long/large.");

        if (error.IsNetworkError && !m_IsInternetReachable)
        {
            // No timer is needed here, as OnInternetReachabilityChanged makes the next attempt.
            // The callers hear of the failure now, and that attempt runs without their callbacks.
            m_ValidateUserOnInternetReturn = true;
        }
        else if (error.IsNetworkError || error.IsClientFault)
        {
            // While a retry is pending the callers hear nothing: the timer's lambda holds both
            // callbacks and passes them to the next attempt.
            if (StartRequestAttemptTimer(ref m_ValidationAttemptTimer, ref m_ValidationAttemptTime, () => ValidateUser(validateSuccess, validateFailure)))
            {
                string beginning = error.IsNetworkError ? "Re-attempting" : "Due to HTTP error 400 series re-attempting";
                Logger.Log($"{beginning} to validate user in {m_ValidationAttemptTime} seconds...");
                return;
            }
            Logger.Log("Unable to re-attempt validate user due to timeout. Attempt again next app launch.");
        }
        else if (error.IsServerFault)
        {
            Logger.Log("Unable to re-attempt validate user due HTTP error 500 series. Attempt to validate will occur again next app launch.");
        }
        validateFailure?.Invoke();
    }

    /// <summary>
    /// Repeats the conditions of CanValidate one by one, so a change to either has to be made in
    /// both.
    /// </summary>
    private string Diagnose()
    {
        string publicId = PersistentData.PublicId.Length > 0
            ? "Public ID is not null/empty: true"
            : $"No Public ID found and SaveManager key \"{CLOUD_SAVING_ACTIVE_SAVE_KEY}\": {Store.Load(CLOUD_SAVING_ACTIVE_SAVE_KEY, false)}";
        return $"""
            Unable to validate user due to one of the following being false.
            User is unvalidated: {!m_UserIsValidated}
            Configuration file has been received from the server: {m_ConfigurationFileReceived}
            Persistent data (user data) has finished loading: {m_PersistentDataLoaded}
            Validation is not in-progress: {!m_ValidationInProgress}
            Configuration instance is not null: {m_Configuration.Exists()}
            CloudSaving configuration is enabled: {m_Configuration.Enabled}
            An accounts service is named: {m_Configuration.TargetUrl.Length > 0}
            Private ID is not null/empty: {PersistentData.PrivateId.Length > 0}
            {publicId}
            """;
    }
}
