using System.Collections;

namespace Framework;

/// <summary>One question for the newest document of a key.</summary>
public sealed class DataServerRequest(string key, DataServerRequest.DataServerRequestCallback? callback = null)
{
    /// <summary>
    /// Hears of the answer once, and before that of every failure to get it. It refuses an answer by <see cref="SetError"/>,
    /// and the copy on the disk then stays as it is.
    /// </summary>
    public DataServerRequestCallback? dataServerRequestCallback = callback;

    public delegate void DataServerRequestCallback(DataServerRequest request);

    public string Key { get; set; } = key;

    /// <summary>Of the copy that the game has; empty without one.</summary>
    public string Hash { get; set; } = "";

    /// <summary>The answer: the document's text, and behind U+0000 its signature.</summary>
    public string Data { get; set; } = "";

    /// <summary>A label for whoever asks.</summary>
    public string Name { get; set; } = "";

    public bool WriteToDisk { get; set; }

    public bool IsSent { get; set; }

    public bool IsGdprComplianceRequired { get; set; } = true;

    public bool IsCanceled { get; private set; }

    public DataServerClient.eRequestError ErrorType { get; private set; }

    public string ErrorMessage { get; private set; } = "";

    public bool DidError => ErrorType != DataServerClient.eRequestError.OK;

    /// <summary>The answer, parsed.</summary>
    public JSONFile ProcessedJSONFile { get; } = new();

    /// <summary>The answer is "{}", with or without a hash: the operator takes back what he has sent before.</summary>
    public bool IsEmptyDocument => KorvoJson.jsonDecode(Data) is Hashtable values && values.CountWithoutHash() == 0;

    /// <summary>The proven text that <see cref="Hash"/> belongs to. The cache may have moved on when the server calls it current.</summary>
    internal string CachedText { get; init; } = "";

    /// <summary>Without a server the request is given up, and nobody hears of it: it has not failed, it was never made.</summary>
    public void Send()
    {
        if (DataServerClient.HasServer)
            DataServerClient.Instance.QueueRequest(this);
        else
            Cancel();
    }

    public void Cancel() => IsCanceled = true;

    public void Reset()
    {
        IsSent = IsCanceled = false;
        SetError(DataServerClient.eRequestError.OK, "");
    }

    public void SetError(DataServerClient.eRequestError type, string message)
    {
        ErrorType = type;
        ErrorMessage = message;
    }

    /// <summary>Hands the answer or the error to whoever asked. What one of them throws is logged and stays with him.</summary>
    public void RequestComplete()
    {
        if (!DidError)
            Parse();
        if (dataServerRequestCallback == null)
            Cancel();
        foreach (var listener in Delegate.EnumerateInvocationList(dataServerRequestCallback))
        {
            try
            {
                listener(this);
            }
            catch (Exception e)
            {
                Dekorvo.LogException(nameof(DataServerClient), e);
            }
        }
    }

    private void Parse()
    {
        ProcessedJSONFile.ParseFromString(Data);
        if (Data.Length == 0 || DynamicConfiguration.ContainsContent(ProcessedJSONFile) || IsEmptyDocument)
            return;
        SetError(DataServerClient.eRequestError.INVALID, $"The document of \"{Key}\" is no JSON object, what was there before stays.");
        DataServerClient.LogError(ErrorMessage);
    }
}
