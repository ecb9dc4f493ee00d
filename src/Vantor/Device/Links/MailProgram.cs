using System.Text;
using System.Text.RegularExpressions;

namespace Vantor;

/// <param name="Receivers">Addresses between commas or semicolons. Without any, the player fills one in.</param>
public sealed record Mail(string Receivers, string Subject, string Body)
{
    public bool IsHtml { get; init; }

    public MailAttachment? Attachment { get; init; }
}

/// <param name="Name">What the receiver sees. Empty: the file's own.</param>
public sealed record MailAttachment(string Path, string Name, string MimeType);

/// <summary>Lays a mail before the player, who sends it or not.</summary>
public interface IMailProgram
{
    /// <summary>False when there is no such mail to lay before her, which the log explains.</summary>
    bool Compose(Mail mail);
}

/// <summary>The system's mail program. What a mailto address can't carry goes to it as a draft in the data folder.</summary>
public sealed partial class DesktopMailProgram : IMailProgram
{
    public const string DRAFT_FILE = "draft.eml";

    private const string TAG = "Mail";

    // its hyphens and blanks can't occur in what stands between the boundaries, which is all Base64
    private const string BOUNDARY = "--next part--";

    public bool Compose(Mail mail)
    {
        string[] receivers = mail.Receivers.Split([',', ';'], StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        if (!receivers.All(Address().IsMatch))
        {
            Log.Warning(TAG, "The mail is refused: one of its receivers is no address.");
            return false;
        }
        mail = mail with { Subject = OneLine(mail.Subject), Body = mail.Body.ReplaceLineEndings("\r\n") };

        try
        {
            if (mail is { IsHtml: false, Attachment: null })
                Browser.HandOver(ToAddress(receivers, mail), OnOpened);
            else
                Browser.OpenOwn(WriteDraft(receivers, mail), OnOpened);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Error(TAG, $"The draft cannot be made: {e.Message}");
            return false;
        }
    }

    private static void OnOpened(bool isOpened)
    {
        if (!isOpened)
            Log.Warning(TAG, "No mail program could be found.");
    }

    private static string ToAddress(string[] receivers, Mail mail)
        => $"mailto:{string.Join(',', receivers.Select(receiver => Uri.EscapeDataString(receiver).Replace("%40", "@")))}"
            + $"?subject={Uri.EscapeDataString(mail.Subject)}&body={Uri.EscapeDataString(mail.Body)}";

    private static string WriteDraft(string[] receivers, Mail mail)
    {
        List<string> lines =
        [
            "X-Unsent: 1",
            $"To: {string.Join(",\r\n ", receivers)}",
            $"Subject: {ToWords(mail.Subject)}",
            "MIME-Version: 1.0",
            $"Content-Type: multipart/mixed; boundary=\"{BOUNDARY}\"",
            "",
        ];
        AddPart($"text/{(mail.IsHtml ? "html" : "plain")}; charset=utf-8", "inline", Encoding.UTF8.GetBytes(mail.Body));
        if (mail.Attachment is var (path, name, type))
        {
            string shownName = Uri.EscapeDataString(OneLine(Path.GetFileName(name.Length > 0 ? name : path)));
            AddPart(MimeType().IsMatch(type) ? type : "application/octet-stream", $"attachment; filename*=utf-8''{shownName}", File.ReadAllBytes(path));
        }
        lines.Add($"--{BOUNDARY}--\r\n");

        string draft = Path.Combine(Folders.Data, DRAFT_FILE);
        SafeFile.Write(draft, string.Join("\r\n", lines));
        return draft;

        void AddPart(string contentType, string disposition, byte[] content) => lines.AddRange(
            $"--{BOUNDARY}", $"Content-Type: {contentType}", $"Content-Disposition: {disposition}", "Content-Transfer-Encoding: base64", "",
            Convert.ToBase64String(content, Base64FormattingOptions.InsertLineBreaks));
    }

    private static string OneLine(string text) => text.ReplaceLineEndings(" ");

    /// <summary>As a header takes any text: in encoded words of whole letters, each short enough for a line.</summary>
    private static string ToWords(string text)
        => string.Join("\r\n ", text.EnumerateRunes().Chunk(10).Select(word => $"=?utf-8?B?{Convert.ToBase64String(Encoding.UTF8.GetBytes(string.Concat(word)))}?="));

    [GeneratedRegex(@"\A[A-Za-z0-9_][A-Za-z0-9.!#$%&'*+/=?^_`{|}~-]*@[A-Za-z0-9-]+(\.[A-Za-z0-9-]+)+\z")]
    private static partial Regex Address();

    [GeneratedRegex(@"\A[A-Za-z0-9.+-]+/[A-Za-z0-9.+-]+\z")]
    private static partial Regex MimeType();
}
