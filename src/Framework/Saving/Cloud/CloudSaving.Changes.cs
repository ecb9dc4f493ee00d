namespace com.korvo.saving.cloud;

// A change waits in m_KeysToSend, travels in m_SentKeys, and is done when the service has confirmed it. Until then its saved
// flag says so, and the next start queues it again. Saving a flag comes back to DetectCloudKey, and writing the count may
// send: so the queue is always changed first.
public sealed partial class CloudSaving
{
    private readonly List<TableKey> m_KeysToSend = [];
    private readonly List<TableKey> m_SentKeys = [];
    private int m_CurrentBatchCount;

    /// <summary>Changes since the last batch. Reaching the limit sends them.</summary>
    public int CurrentBatchCount
    {
        get => m_CurrentBatchCount;
        set
        {
            m_CurrentBatchCount = value;
            SendFullBatch();
        }
    }

    private void DetectCloudKey<T>(string key, T value)
    {
        foreach (var table in m_CloudKeys.Keys)
        {
            var entry = table.GetKeyValue(key);
            if (entry == null && !key.EndsWith(IS_SENT_KEY_SUFFIX, StringComparison.Ordinal) && table.GetWildcardKeyValue(key) is { } pattern)
                entry = SaveWildcardKey(table.TableName, key, pattern.Type, null, pattern.IsEncrypted, pattern.CancelRead);
            if (entry == null)
                continue;

            string text = TableKey.KeyValue.TextOf(value);
            if (!entry.IsDifferent(text))
            {
                RemoveExistingRequest(key, table.TableName);
                return;
            }

            // its "0" was only a filler: saving a real 0 must not count as a return to the cloud's value
            if (entry.Undeclared)
                (entry.Undeclared, entry.Value) = (false, null);
            AddUpdateRequest(key, text, table.TableName, entry);
            return;
        }
    }

    private void AddUpdateRequest(string key, object? value, string tableName, TableKey.KeyValue targetKeyValue)
    {
        if (FindPending(tableName, key) is { } pending)
        {
            pending.Value = value;
            return;
        }
        Enqueue(tableName, new(targetKeyValue) { Value = value });
        SetSent(key, false);
        Log($"Key is different, marking for upload. Key: {key} from value: {targetKeyValue.Show(targetKeyValue.Value)} "
            + $"to value: {targetKeyValue.Show(value)} force send: {targetKeyValue.ForceSend}");
        CurrentBatchCount++;

        if (m_UserIsValidated || !targetKeyValue.CancelRead || IsReadComplete)
            return;
        Log("A request has been made and a read will no longer occur. A force sync of data has been requested. "
            + "A force sync will not occur if the user is new.");
        Store.Save(READ_HAS_OCCURRED_SAVE_KEY, true);
        Store.Save(FORCE_SYNC_REQUESTED_SAVE_KEY, true);
    }

    private void RemoveExistingRequest(string key, string tableName)
    {
        if (FindPending(tableName, key) is not { } pending)
            return;
        Dequeue(pending);
        ConfirmIfSettled(tableName, key);
        CurrentBatchCount--;
    }

    private void BatchTimerComplete()
    {
        m_BatchTimer?.Start();
        SendChangedValues();
    }

    private void SendFullBatch()
    {
        if (m_CurrentBatchCount >= m_Configuration.BatchLimit)
            SendChangedValues();
    }

    private void SendChangedValues()
    {
        if (m_KeysToSend.Count == 0)
        {
            m_CurrentBatchCount = 0;
            return;
        }
        if (!m_UserIsValidated)
        {
            ValidateUser(SendChangedValues, null);
            return;
        }
        if (IsReading || !m_IsInternetReachable)
        {
            Log("Attempted to send changed values but send was cancelled. Details: "
                + (IsReading ? "A read is in progress. " : "") + (m_IsInternetReachable ? "" : "Internet is unreachable."));
            return;
        }

        // the service may write two values of a key in the wrong order, so the next ones wait for its answer
        if (m_SentKeys.Count > 0)
            return;
        m_KeysToSend.ForEach(Send);
        m_KeysToSend.Clear();
        m_CurrentBatchCount = 0;
    }

    private void Send(TableKey table)
    {
        m_SentKeys.Add(table);
        table.SaveKeys.ForEach(entry => SetForceSend(table.TableName, entry.KeyName, false));
        UpdateLocalTable(table);
        CloudRequest.Update(
            m_Configuration.TargetUrl, PersistentData.PublicId, PersistentData.PrivateId, m_Configuration.AccountTable, table,
            _ => UpdateSuccess(table), UpdateError);
    }

    private void UpdateSuccess(TableKey sentTable)
    {
        m_SentKeys.Remove(sentTable);
        foreach (var entry in sentTable.SaveKeys)
        {
            // a read in between has taken the older value for the account's
            foreach (var local in LocalEntries(sentTable.TableName, entry.KeyName).Where(local => !Equals(local.Value, entry.Value)))
                Push(sentTable.TableName, local);
            ConfirmIfSettled(sentTable.TableName, entry.KeyName);
        }

        SendFullBatch();
    }

    private void UpdateError(CloudRequestError error)
    {
        if (error.TableKeyUsed is not { } table)
            return;
        m_SentKeys.Remove(table);

        // a service that is out of order is left alone: the flags bring these back at the next start
        bool triesAgain = error.IsNetworkError || error.ResponseCode < 500;
        foreach (var local in table.SaveKeys.SelectMany(entry => LocalEntries(table.TableName, entry.KeyName)))
        {
            // the cloud doesn't hold what the table says, so saving that again is no reason to drop the change
            local.ForceSend = true;
            if (!triesAgain || FindPending(table.TableName, local.KeyName) != null || LoadStored(local) is not { } newest)
                continue;

            // counted without the limit: sent at once, it would fail at once, for ever
            Enqueue(table.TableName, new(local) { Value = newest });
            m_CurrentBatchCount++;
        }
        ReportHttpError(error, "update", "Update error. URI/Payload too long/large.");
    }

    private void SendLastSessionChangedValues()
    {
        foreach (var (tableName, entry) in LocalEntries().Where(local => !IsSent(local.Entry.KeyName)))
            Push(tableName, entry);
    }

    /// <summary>Queues the stored value whatever the cloud is taken to hold. A key without one is left out: a filler would wipe the account's.</summary>
    private void Push(string tableName, TableKey.KeyValue entry)
    {
        if (LoadStored(entry) is not { } stored)
            return;
        entry.ForceSend = true;
        AddUpdateRequest(entry.KeyName, stored, tableName, entry);
    }

    private TableKey.KeyValue? FindPending(string tableName, string key) => m_KeysToSend.Find(table => table.TableName == tableName)?.GetKeyValue(key);

    private void Enqueue(string tableName, TableKey.KeyValue change)
    {
        if (m_KeysToSend.Find(table => table.TableName == tableName) is { } pending)
            pending.SaveKeys.Add(change);
        else
            m_KeysToSend.Add(new(tableName, [change]));
    }

    private void Dequeue(TableKey.KeyValue change) => m_KeysToSend.RemoveAll(table => table.SaveKeys.Remove(change) && table.SaveKeys.Count == 0);

    /// <summary>Not while another value of the key waits, travels or has failed.</summary>
    private void ConfirmIfSettled(string tableName, string key)
    {
        bool isOpen = Holds(m_KeysToSend, tableName, key) || Holds(m_SentKeys, tableName, key);
        if (!isOpen && !LocalEntries(tableName, key).Exists(local => local.ForceSend))
            SetSent(key, true);
    }

    private static bool Holds(List<TableKey> tables, string tableName, string key) => tables.Exists(table => table.TableName == tableName && table.ContainsKey(key));

    private static bool IsSent(string key) => Store.Load(key + IS_SENT_KEY_SUFFIX, true);

    private static void SetSent(string key, bool isSent) => Store.Save(key + IS_SENT_KEY_SUFFIX, isSent);
}
