namespace Framework;

/// <summary>One question for the newest document of a key.</summary>
public sealed class DataServerRequest(string key, Action<DataServerRequest>? callback = null)
{
    private DataServerClient.eRequestError m_ErrorType;

    public string Key => key;

    /// <summary>The answer: the document's text, and behind U+0000 its signature.</summary>
    public string Data { get; set; } = "";

    public string ErrorMessage { get; private set; } = "";

    public bool DidError => m_ErrorType != DataServerClient.eRequestError.OK;

    public bool IsGdprComplianceRequired { get; set; } = true;

    public bool IsCanceled { get; private set; }

    /// <summary>The game has no connection to a server: the request is given up, and nobody hears of it.</summary>
    public void Send() => Cancel();

    public void Cancel() => IsCanceled = true;

    public void SetError(DataServerClient.eRequestError type, string message)
    {
        m_ErrorType = type;
        ErrorMessage = message;
    }

    /// <summary>Hands the answer or the error to whoever asked.</summary>
    public void RequestComplete()
    {
        if (callback == null)
            Cancel();
        else
            callback(this);
    }
}
