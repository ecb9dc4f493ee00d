using System.Globalization;
using System.Text;
using System.Text.Json;
using static com.korvo.saving.cloud.TableKey.KeyValue;

namespace com.korvo.saving.cloud;

/// <summary>The four questions to the accounts service. Addresses and bodies hold the player's ids: neither goes into the log.</summary>
public static class CloudRequest
{
    private const string VALIDATE = "validate";
    private const string DOES_ID_EXIST = "doesidexist";
    private const string READ = "read";
    private const string UPDATE = "update";

    /// <param name="completed">Gets the account's public id; an empty one when there is none.</param>
    public static void Validate(
        string url, string userId, string privateId, string accountTableName, bool canAssignNewId, Action<string>? completed, Action<CloudRequestError>? error)
    {
        if (userId.Length == 0 && !canAssignNewId)
        {
            completed?.Invoke("");
            return;
        }
        string parameters = $"&privateId={Escape(privateId)}&accountTable={Escape(accountTableName)}&canAssignNewId={canAssignNewId}";
        GetWebRequest(url, userId, parameters, VALIDATE, OnAnswered, error);

        void OnAnswered(string body)
        {
            // a page such as "Back soon" would take the place of the only id that leads to the account
            string publicId = body.Trim();
            if (publicId.Any(c => c is <= ' ' or '<' or '{'))
            {
                RefuseAnswer(url, VALIDATE, "The server's answer to the validation is no id.", error);
                return;
            }
            if (publicId.Length == 0 && canAssignNewId)
                WarnOfAnswer(url, VALIDATE);
            completed?.Invoke(publicId);
        }
    }

    public static void DoesIdExist(string url, string userId, string tableName, Action<bool>? completed, Action<CloudRequestError>? error)
        => DoesIdExist(url, userId, tableName, consistentRead: false, completed, error);

    public static void DoesIdExist(string url, string userId, string tableName, bool consistentRead, Action<bool>? completed, Action<CloudRequestError>? error)
    {
        const string WHEN = "when performing the CloudRequest.DoesIdExist operation.";
        if (string.IsNullOrEmpty(userId))
            Refuse($"Invalid userId used {WHEN}", error);
        else if (completed == null)
            Refuse($"Invalid completed callback used {WHEN} You must listen for a response from the server.", error);
        else
            GetWebRequest(url, userId, $"&accountTable={Escape(tableName)}&consistentRead={consistentRead}", DOES_ID_EXIST, OnAnswered, error);

        void OnAnswered(string body)
        {
            if (bool.TryParse(body, out bool exists))
                completed(exists);
            else
                RefuseAnswer(url, DOES_ID_EXIST, $"The server is not returning a valid response {WHEN} Server sent back: {body}", error);
        }
    }

    /// <param name="tableKey">Without entries: all that the account holds under its name.</param>
    public static void Read(string url, string userId, TableKey tableKey, Action<TableKey>? completed, Action<CloudRequestError>? error)
        => PutWebRequest(url, userId, "", "", READ, tableKey, completed, error);

    public static void Update(
        string url, string userId, string privateId, string accountTableName, TableKey tableKey, Action<TableKey>? completed, Action<CloudRequestError>? error)
        => PutWebRequest(url, userId, privateId, accountTableName, UPDATE, tableKey, completed, error);

    /// <param name="customParameters">As "&amp;Name=Value", the values percent-encoded.</param>
    public static void GetWebRequest(string url, string userId, string? customParameters, string operation, Action<string>? completed, Action<CloudRequestError>? error)
    {
        operation = operation.ToLowerInvariant();
        if (customParameters is [not '&', ..])
        {
            Dekorvo.LogError($"GetWebRequest operation: '{operation}' attempted with invalid customParameters. Missing '&' detected. "
                + "Use the following format: &ParameterName=ParameterValue&SecondParameter=SecondValue");
            error?.Invoke(new("Invalid customParameters", ResponseCode: 0));
            return;
        }
        Send(WebRequest.Get($"{url}?userId={Escape(userId)}&operation={Escape(operation)}{customParameters}"), operation, null, completed, error);
    }

    public static void PutWebRequest(
        string url, string userId, string privateId, string accountTableName, string operation, TableKey tableKey,
        Action<TableKey>? completed, Action<CloudRequestError>? error)
    {
        operation = operation.ToLowerInvariant();
        var table = tableKey.Copy();
        table.SaveKeys.RemoveAll(entry => entry.IsWildcard);
        foreach (var entry in table.SaveKeys)
        {
            entry.Value = (operation, entry.Type) switch
            {
                (READ, nameof(eType.STRING)) => "",
                (READ, nameof(eType.INT)) => 0,
                (READ, nameof(eType.FLOAT)) => 0.0m,
                (UPDATE, nameof(eType.STRING)) => Encoding.UTF8.GetBytes(TextOf(entry.Value)),
                _ => entry.Value,
            };
        }

        var body = new { operation, userId, privateId, accountTable = accountTableName, tableName = table.TableName, content = JsonConvert.Serialize(table) };
        var request = new WebRequest("PUT", url, Encoding.UTF8.GetBytes(JsonConvert.Serialize(body))) { Headers = { ["Content-Type"] = "application/json" } };
        Send(request, operation, tableKey, completed == null ? null : OnAnswered, error);

        void OnAnswered(string text)
        {
            // any JSON object reads as an empty table, a gateway's complaint too
            if (ReadTable(text, operation) is { } answer && answer.TableName == table.TableName)
                completed(answer);
            else
                RefuseAnswer(url, operation, "Server received table key data is unable to be deserialized.", error, tableKey);
        }
    }

    /// <exception cref="FormatException">It is not Base64.</exception>
    public static string DeserializeByteString(string byteStr) => Encoding.UTF8.GetString(Convert.FromBase64String(byteStr));

    public static void SendOperationTelemetry(float duration, string operation, bool success)
        => KorvoTelemetry.LogEvent("CloudSavingOperation", new()
        {
            ["duration"] = duration.ToString(CultureInfo.InvariantCulture),
            ["operation"] = operation,
            ["success"] = success.ToString(),
        });

    /// <summary>Turns an answer's value into that of its type. False, with a warning, when it has none that can be used.</summary>
    internal static bool Decode(TableKey.KeyValue entry, string operation)
    {
        try
        {
            if (entry is { Value: not null, Type: nameof(eType.STRING) })
                entry.Value = DeserializeByteString(TextOf(entry.Value));
        }
        catch (FormatException)
        {
            entry.Value = null;
        }
        if (entry.Value == null)
            Dekorvo.LogWarning(CloudSaving.DEKORVO_TAG,
                $"-CloudSaving- The operation '{operation}' was processed with an invalid type for key: {entry.KeyName} and its type: {entry.Type}");
        return entry.Value != null;
    }

    private static void Send(WebRequest request, string operation, TableKey? tableKey, Action<string>? completed, Action<CloudRequestError>? error)
    {
        float start = Time.RealTime;
        request.Completed += () =>
        {
            SendOperationTelemetry(Time.RealTime - start, operation, request.Error == null);
            if (request.Error == null)
            {
                completed?.Invoke(request.Text);
                return;
            }
            Warn(request.Address, request.IsRefused ? "refuses the game" : "fails", request.Error);
            error?.Invoke(new(request, tableKey));
        };
        request.Send();
    }

    private static TableKey? ReadTable(string text, string operation)
    {
        TableKey? table;
        try
        {
            table = JsonConvert.Deserialize<TableKey>(text);
        }
        catch (JsonException)
        {
            return null;
        }
        if (table is not { TableName: not null, SaveKeys: not null })
            return null;

        table.SaveKeys.RemoveAll(entry => entry?.KeyName == null);
        foreach (var entry in table.SaveKeys)
        {
            entry.Value = entry.Value switch
            {
                JsonElement { ValueKind: JsonValueKind.String } element => element.GetString(),
                JsonElement { ValueKind: JsonValueKind.Number } element => element.GetDouble(),
                _ => null,
            };
        }
        table.SaveKeys.RemoveAll(entry => !Decode(entry, operation));
        return table;
    }

    private static void Refuse(string message, Action<CloudRequestError>? error)
    {
        Dekorvo.LogError(message);
        error?.Invoke(new(message, ResponseCode: 0));
    }

    /// <summary>A success that says something else, such as "Back soon". Every batch may meet it again.</summary>
    /// <param name="message">Not for the log: a stranger's page may repeat the address that it was asked for.</param>
    private static void RefuseAnswer(string url, string operation, string message, Action<CloudRequestError>? error, TableKey? tableKey = null)
    {
        WarnOfAnswer(url, operation);
        error?.Invoke(new(message, ResponseCode: 0, TableKeyUsed: tableKey));
    }

    private static void WarnOfAnswer(string url, string operation) => Warn(url, "gives wrong answers", $"the one to \"{operation}\" can't be used");

    private static void Warn(string url, string fault, string reason)
        => Servers.Warn(CloudSaving.DEKORVO_TAG, $"The accounts service {WebRequest.NameOf(url)} {fault}", reason);

    private static string Escape(string value) => Uri.EscapeDataString(value);
}
