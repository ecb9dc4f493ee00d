using System.Globalization;
using static com.korvo.saving.cloud.TableKey.KeyValue;

namespace com.korvo.saving.cloud;

// once on each device, the account's values replace the device's, or the other way round
public sealed partial class CloudSaving
{
    private const string UNKNOWN_TYPE = "UNKNOWN";

    private Timer? m_ReadAttemptTimer;
    private float m_ReadAttemptTime;

    public bool IsReading { get; private set; }

    /// <summary>Queues the device's values, changed or not. Only keys that the device has a value for are ever sent.</summary>
    /// <param name="sendExistingRemoteData">Only those that the account holds too.</param>
    public void ForceSyncLocalData(bool sendExistingLocalData, bool sendExistingRemoteData)
    {
        Log($"Forcing a sync of local data to the cloud. sendExistingLocalData: {sendExistingLocalData} sendExistingRemoteData: {sendExistingRemoteData}");
        if (!sendExistingRemoteData)
        {
            ForceSyncLocalData(dataToForceSync: null);
            return;
        }
        foreach (var table in m_CloudKeys.Keys)
        {
            CloudRequest.Read(m_Configuration.TargetUrl, PersistentData.PublicId, table, ForceSyncLocalData, error =>
            {
                Dekorvo.LogError(DEKORVO_TAG, $"-CloudSaving- An error has occurred when reading data from table: {table.TableName} "
                    + $"during the force sync process. Syncing all local data. Error: {error.ErrorMessage}");
                ForceSyncLocalData(dataToForceSync: null);
            });
        }
    }

    private void ForceSyncLocalData(TableKey? dataToForceSync)
    {
        foreach (var (tableName, entry) in LocalEntries().Where(local => dataToForceSync?.ContainsKey(local.Entry.KeyName) ?? true))
            Push(tableName, entry);
    }

    private void ReadCloudData()
    {
        m_ReadAttemptTimer = null;
        if (IsReading)
            return;
        IsReading = m_CloudKeys.Keys.Length > 0;
        Action<TableKey> onRead = m_SendLocalDataOnLaunch ? ReadSuccessUseLocalData : ReadSuccess;
        if (m_SendLocalDataOnLaunch)
            SetSendLocalDataOnLaunch(false);
        foreach (var table in m_CloudKeys.Keys)
        {
            Log($"Read being performed for table: {table.TableName}");
            CloudRequest.Read(m_Configuration.TargetUrl, PersistentData.PublicId, new(table.TableName, []), onRead, ReadError);
        }
    }

    private void ReadSuccess(TableKey receivedTable)
    {
        if (!EndRead(receivedTable))
            return;
        foreach (var table in LocalTables(receivedTable.TableName))
            receivedTable.SaveKeys.RemoveAll(entry => entry.Type == UNKNOWN_TYPE && !Identify(entry, table));
        Log($"Read received a table key with values: {receivedTable}");
        UpdateLocalTable(receivedTable);
        Save(receivedTable);
        RaiseReadComplete();
    }

    /// <summary>After the service was out of order, the device is taken to know better.</summary>
    private void ReadSuccessUseLocalData(TableKey receivedTable)
    {
        if (!EndRead(receivedTable))
            return;
        Log($"Read UseLocalData received a table key with values: {receivedTable}");
        foreach (var received in receivedTable.SaveKeys)
        {
            foreach (var local in LocalEntries(receivedTable.TableName, received.KeyName).Where(local => local.IsDifferent(received.Value)))
                Push(receivedTable.TableName, local);
        }
        RaiseReadComplete();
    }

    private void ReadError(CloudRequestError error)
    {
        IsReading = false;
        ReportHttpError(error, "read", $"Read error. URI/Payload too long/large. Error code: {error.ResponseCode}");
        if (error.IsNetworkError && !m_IsInternetReachable)
            m_ReadUserDataOnInternetReturn = true;
        else if (error.IsNetworkError || error is { IsClientFault: true, IsTooLarge: false })
            StartRequestAttemptTimer(ref m_ReadAttemptTimer, ref m_ReadAttemptTime, ReadCloudData);
    }

    /// <summary>False when the answer doesn't count.</summary>
    private bool EndRead(TableKey receivedTable)
    {
        if (!m_IsInternetReachable)
        {
            ReadError(s_Unreachable);
            return false;
        }
        IsReading = false;
        Store.Save(READ_HAS_OCCURRED_SAVE_KEY, true);

        // what the game has declared secure stays so, in the store and in the log, whatever the answer says
        foreach (var table in LocalTables(receivedTable.TableName))
        {
            foreach (var entry in receivedTable.SaveKeys)
                entry.IsEncrypted |= (table.GetKeyValue(entry.KeyName) ?? table.GetWildcardKeyValue(entry.KeyName))?.IsEncrypted == true;
        }
        return true;
    }

    /// <summary>Gives an entry of unknown type the one that the table declares for it. False when its value is not of that type.</summary>
    private bool Identify(TableKey.KeyValue entry, TableKey table)
    {
        var declared = table.GetKeyValue(entry.KeyName);
        if ((declared ?? table.GetWildcardKeyValue(entry.KeyName)) is not { } model)
            return true;
        entry.Type = model.Type;
        if (!CloudRequest.Decode(entry, "read"))
            return false;
        if (declared == null)
        {
            (entry.IsEncrypted, entry.CancelRead) = (model.IsEncrypted, model.CancelRead);
            SaveWildcardKey(table.TableName, entry);
        }
        return true;
    }

    /// <summary>The cloud's values replace the device's, but for those with a change that the service has not confirmed.</summary>
    private void Save(TableKey tableToSave)
    {
        Log($"Saving cloud data to disk from table: {tableToSave}");
        foreach (var entry in tableToSave.SaveKeys)
        {
            if (FindPending(tableToSave.TableName, entry.KeyName) is { } pending)
            {
                if (pending.IsDifferent(entry.Value))
                    continue;
                Dequeue(pending);
                ConfirmIfSettled(tableToSave.TableName, entry.KeyName);
            }

            // a read that is tried again may meet a change that still travels, or has failed
            if (!IsSent(entry.KeyName))
                continue;

            SecureIfEncrypted(entry);
            string text = TextOf(entry.Value);
            switch (entry.Type)
            {
                case nameof(eType.INT) when int.TryParse(text, CultureInfo.InvariantCulture, out int whole):
                    entry.Undeclared = false;
                    Store.Save(entry.KeyName, whole);
                    break;
                case nameof(eType.FLOAT) when float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number):
                    entry.Undeclared = false;
                    Store.Save(entry.KeyName, number);
                    break;
                case nameof(eType.STRING):
                    entry.Undeclared = false;
                    Store.Save(entry.KeyName, text);
                    break;
            }
        }
    }

    private static void RaiseReadComplete()
    {
        var handlers = m_ReadComplete.Handlers;
        m_ReadComplete.Clear();
        handlers?.Invoke();
    }
}
