/*
 * Tests the popups and one start check that uses them. Answer replaces SystemPopup.Opener, so a
 * popup is noted in m_Shown and answered at once with a fixed button number. The work behind the
 * button is done in a later step, which is why the tests look at the outcome both before and after
 * stepping.
 */
namespace Game;

public sealed class PopupTests : IDisposable
{
    private readonly TestEngine m_Test = new();
    private readonly List<PopupText> m_Shown = [];

    public void Dispose() => m_Test.Dispose();

    [Theory]
    [InlineData(0, "stay")]
    [InlineData(1, "leave")]
    [InlineData(-1, "stay")]
    public void The_pressed_button_does_its_work_and_ends_the_popup(int pressed, string expected)
    {
        Answer(pressed);
        string done = "";
        var popup = new SceneObject("Question").Add<NativePopupProxy>();
        popup.Title = "Leave?";
        popup.Show();
        // Without a button the player could not leave the popup, so none is opened.
        Assert.Empty(m_Shown);

        popup.SetButton(1, "OK", () => done += "leave");
        popup.SetButton(0, "No", () => done += "never");
        // Replaces the button set under 0 just before. Both labels are now "OK", so the choice can
        // only go by number; -1, no button at all, counts as button 0.
        popup.SetButton(0, "OK", () => done += "stay");
        popup.Show();
        Assert.Equal(["OK", "OK"], Assert.Single(m_Shown).Buttons);
        Assert.Equal("", done);
        m_Test.Step();
        Assert.Equal((expected, false), (done, popup.Owner.Exists()));
    }

    [Fact]
    public void Long_lines_are_broken_and_paragraphs_stay_apart()
    {
        string word = new('a', 40);
        // Two words of 40 letters and a space make 81 characters, too long for a line, so the
        // space becomes a break.
        Assert.Equal($"{word}\n{word}\n\nWhy so", SystemPopup.BreakLines($"{word} {word}\n\nWhy so"));
    }

    [Theory]
    [InlineData("", "Message", null, 0)]
    [InlineData("OK", "", null, 0)]
    [InlineData("OK", "Message", null, 1)]
    [InlineData("OK", "Message", new[] { "A", "", "B" }, 3)]
    public void A_popup_needs_a_text_and_a_way_out(string cancel, string message, string[]? others, int buttons)
    {
        Answer(0);
        Utils.ShowNativePopup(null, message, cancel, others, new SceneObject("Deaf"), setCancelable: true);
        // In the last row the cancel button, "A" and "B" make three, as the empty label is left
        // out.
        Assert.Equal(buttons, m_Shown.Sum(popup => popup.Buttons.Count));
        Assert.Equal(buttons == 0 ? 1 : 0, m_Test.Lines.Count);
        m_Test.Step();
        // Nothing on the "Deaf" object takes the answer, and that must not be logged.
        Assert.Equal(buttons == 0 ? 1 : 0, m_Test.Lines.Count);
    }

    [Theory]
    [InlineData(-1, "started")]
    [InlineData(long.MaxValue, "failed")]
    public void A_full_device_is_told_so(long required, string expected)
    {
        Answer(0);
        // Any device has more than -1 bytes free, and none has long.MaxValue.
        Resources.Add("Initialization/FrameworkSettings", () => new FrameworkSettings { Settings = [new NativeUtilitiesSettings { RequiredFreeSpace = required }] });
        string outcome = "";
        var initializer = new NativeUtilitiesInitializer();
        initializer.Succeeded += _ => outcome += "started";
        initializer.Failed += _ => outcome += "failed";
        initializer.Initialize();
        m_Test.Step();
        Assert.Equal((expected, required < 0, required < 0 ? 0 : 1), (outcome, initializer.IsInitialized, m_Shown.Count));
    }

    private void Answer(int button) => SystemPopup.Opener = popup =>
    {
        m_Shown.Add(popup);
        return button;
    };
}
