using System.Collections;
using System.Text;
using KorvoStudios.Core.Compatibility;

namespace Game;

public sealed class CompatibilityTests
{
    [Theory]
    [InlineData("a b&c", "a+b%26c", "a_b=26c")]
    [InlineData("a b=c", "a+b%3dc", "a_b=3Dc")]
    [InlineData("é_+\n", "%c3%a9_%2b%0a", "=C3=A9=5F=2B=0A")]
    [InlineData("[~*]`", "%5b~*%5d%60", "[~*]`")]
    [InlineData("", "", "")]
    public void Escapes_go_there_and_back(string text, string url, string quoted)
    {
        Assert.Equal((url, quoted), (WWW.EscapeURL(text), WWWTranscoder.QPEncode(text)));
        Assert.Equal((text, text), (WWW.UnEscapeURL(url), WWWTranscoder.QPDecode(quoted)));
        Assert.True(WWWTranscoder.SevenBitClean(url + quoted));
    }

    [Theory]
    [InlineData("%zz1", "?1")]
    [InlineData("50%", "50%")]
    [InlineData("%4", "%4")]
    [InlineData("%4A", "J")]
    [InlineData("é", "é")]
    [InlineData(null, null)]
    public void A_broken_escape_does_no_harm(string? text, string? expected) => Assert.Equal(expected, WWW.UnEscapeURL(text));

    [Theory]
    [InlineData("X-Pet", "cat", null)]
    [InlineData("cookie", "a", "Cannot overwrite header: cookie")]
    [InlineData("Sec-Fetch", "a", "Cannot overwrite header: Sec-Fetch")]
    [InlineData("X Pet", "cat", "Cannot include control")]
    [InlineData("X-Pet", "cat\r\nHost: b", "Cannot include control")]
    public void Headers_are_checked(string key, string value, string? complaint)
        => Assert.Equal(complaint, Record.Exception(() => WWW.CheckSecurityOnHeaders([key, value]))?.Message[..(complaint?.Length ?? 0)]);

    [Fact]
    public void A_routine_waits_for_the_answer_and_reads_it()
    {
        using var server = new TestServer();
        using var engine = new TestEngine();
        var picture = new Texture(3, 5);
        picture.Fill(Color.Red);
        server.PublishContent("red.png", picture.ToPng());
        var target = new Texture(2, 2);
        string? type = null;
        IEnumerator Fetch()
        {
            using var www = new WWW(server.Address + "/content/red.png");
            Assert.Equal("WWW is not ready downloading yet", Record.Exception(() => www.text)?.Message);
            yield return www;
            www.LoadImageIntoTexture(target);
            type = $"{www.responseHeaders["content-type"]} {www.texture?.Height} {www.progress} {www.error}";
        }
        var routine = UpdateRunner.Instance.StartRoutine(Fetch());
        engine.WaitUntil(() => routine.IsDone);
        Assert.Equal(("image/png 5 1 ", 3, Color.Red), (type, target.Width, target.GetPixel(2, 4)));
    }

    [Theory]
    [InlineData("text/plain; charset=\"ISO-8859-1\"; more=1", "Ã©")]
    [InlineData("text/plain; charset=klingon", "é")]
    [InlineData("text/plain", "é")]
    public void A_form_is_posted_and_the_answer_read_in_its_own_encoding(string type, string expected)
    {
        using var engine = new TestEngine();
        var folder = Directory.CreateTempSubdirectory("server");
        string? asked = null;
        using (var server = new DevServer.Server(new() { DataFolder = folder.FullName, Port = 0 }))
        {
            server.Intercept = async (context, _) =>
            {
                var request = context.Request;
                asked = $"{request.Method} {request.ContentType} {request.Headers.UserAgent}{request.Headers.Via} {await new StreamReader(request.Body).ReadToEndAsync()}";
                context.Response.ContentType = type;
                await context.Response.Body.WriteAsync(Encoding.UTF8.GetBytes("é"));
            };
            server.Start();
            var form = new WebForm();
            form.AddField("pet", "a&b");
            var www = new WWW(server.Address, form.Body, new(form.Headers) { ["User-Agent"] = "never", ["via"] = "me" });
            engine.WaitUntil(() => www.isDone);
            Assert.Equal((expected, "POST application/x-www-form-urlencoded Vantor/1.0me pet=a%26b"), (www.text, asked));
            www.Dispose();
            Assert.Equal(("", "", 0), (www.text, www.url, www.size));
        }
        folder.Delete(recursive: true);
    }
}
