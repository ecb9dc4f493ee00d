/*
 * Checks that text handed to EmailManager.SendEmail stays a value and can add no receiver, mailto
 * field or header. The constructor replaces Browser.Opener, so an address that would be opened
 * lands in m_Opened instead and no mail program starts. Without an attachment that address is a
 * mailto one; with an attachment it names a local draft file, whose lines the test reads back.
 */
using System.Text;

namespace Game;

public sealed class MailTests : IDisposable
{
    private readonly TestEngine m_Test = new();
    private readonly List<string> m_Opened = [];

    public MailTests() => Browser.Opener = address =>
    {
        m_Opened.Add(address);
        return true;
    };

    public void Dispose() => m_Test.Dispose();

    [Theory]
    [InlineData("a@x.example; b?cc=c@y.example", "mailto:a@x.example,b%3Fcc%3Dc@y.example?subject=Hi%26bcc%3De%20Bcc%3A%20e&body=%C3%A4%0D%0A%26attach%3D%2Fetc")]
    [InlineData("a@x.example\r\nBcc: e@z.example", null)]
    [InlineData("a@x.example?attach=/etc/passwd", null)]
    [InlineData("--help", null)]
    public void No_value_becomes_more_than_a_value(string receivers, string? expected)
    {
        EmailManager.SendEmail(receivers, "Hi&bcc=e\r\nBcc: e", "ä\n&attach=/etc", false, null, null, null, isHtml: false);
        // SingleOrDefault gives null when nothing was opened and throws on a second address, so
        // null in the data means the mail was refused as a whole.
        Assert.Equal(expected, m_Opened.SingleOrDefault());
    }

    [Fact]
    public void An_attachment_goes_in_a_draft_whose_headers_are_the_games_own()
    {
        string file = Path.Combine(Folders.Data, "picture.png");
        // The picture does not exist yet, so nothing may open, not even a draft without it.
        EmailManager.SendEmail("a@x.example", "Hi", "", true, file, "", "image/png", isHtml: false);
        Assert.Empty(m_Opened);

        File.WriteAllText(file, "pixels");
        EmailManager.SendEmail("a@x.example", "Hi\r\nBcc: e@z.example", "<b>ä</b>", true, file, "../a\"\r\nBcc: e.png", "image/png\r\nBcc: e", isHtml: true);
        string[] lines = File.ReadAllLines(new Uri(Assert.Single(m_Opened)).LocalPath);
        Assert.DoesNotContain(lines, line => line.StartsWith("Bcc", StringComparison.Ordinal));
        // The image type with a line break in it is dropped for application/octet-stream.
        Assert.All(
            ["To: a@x.example", "Content-Type: text/html; charset=utf-8", Base64("<b>ä</b>"), "Content-Type: application/octet-stream", Base64("pixels")],
            line => Assert.Contains(line, lines));

        static string Base64(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
    }
}
