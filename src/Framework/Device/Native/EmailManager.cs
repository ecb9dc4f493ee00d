namespace Framework;

/// <summary>Lays a mail before the player in her own mail program; the game sends nothing.</summary>
public static class EmailManager
{
    private static readonly EngineLocal<IMailProgram> s_Device = new(() => new DesktopMailProgram());

    /// <summary>Who composes the mail. Tests put their own here.</summary>
    public static IMailProgram Device
    {
        set => s_Device.Value = value;
    }

    /// <param name="receivers">Addresses between commas or semicolons.</param>
    public static void SendEmail(string? receivers, string? subject, string? body, bool hasAttachment, string? attachmentPath, string? attachmentName,
        string? attachmentMimeType, bool isHtml)
        => s_Device.Value.Compose(new(receivers ?? "", subject ?? "", body ?? "")
        {
            IsHtml = isHtml,
            Attachment = hasAttachment ? new(attachmentPath ?? "", attachmentName ?? "", attachmentMimeType ?? "") : null,
        });
}
