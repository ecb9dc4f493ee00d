using System.Xml.Linq;

namespace Game;

/// <summary>The sounds that ship fit the places that ask for them.</summary>
public class SoundTests
{
    // how many clips the screens count on; the category buttons take two each, by place
    private static readonly Dictionary<string, int> s_Voices = new()
    {
        ["mainmenu/welcome"] = 1, ["mainmenu/dressup"] = 1, ["mainmenu/photofun"] = 1, ["mainmenu/prompt"] = 4,
        ["dress_up_intro"] = 3, ["scale_tutorial"] = 1, ["categories"] = 18,
        ["character_mirelle"] = 2, ["character_tessaly"] = 2, ["character_quenby"] = 2, ["character_olvine"] = 2,
    };

    [Fact]
    public void Every_category_is_complete_in_every_language_that_speaks()
    {
        using var engine = new TestEngine();
        var catalogue = XElement.Parse(Resources.Load<TextAsset>(AudioLoader.XML_PATH)!.Text);
        Assert.Equal((4, 1, 1), (AudioLoader.Instance.GetSFXList("stickerdown").Count,
            AudioLoader.Instance.GetSFXList("delete_sticker").Count, AudioLoader.Instance.GetSFXList("button_sound").Count));

        var languages = Directory.GetDirectories(Path.Combine(Folders.Content, AudioLoader.VO_AUDIO_PATH)).Select(folder => Path.GetFileName(folder)!).ToArray();
        Assert.Contains("en", languages);
        foreach (string language in languages)
        {
            Assert.Equal(language, Locale.Parse(language)?.ID);
            foreach (var (category, count) in s_Voices)
            {
                var paths = category.Split('/').Aggregate(catalogue.Element("VO"), (element, name) => element?.Element(name))?.Elements("path").ToArray();
                Assert.Equal(count, paths?.Length);
                Assert.All(paths!, path => Assert.NotNull(Resources.Load<SoundClip>($"{AudioLoader.VO_AUDIO_PATH}{language}/{path.Value}")));
            }
        }
        Assert.Empty(engine.Lines);
    }

    [Theory]
    [InlineData("menu")]
    [InlineData("dressup")]
    [InlineData("photo")]
    [InlineData("landing")]
    public void Music_is_long_enough_not_to_tire_and_its_loop_has_no_seam(string name)
    {
        using var engine = new TestEngine();
        var clip = Resources.Load<SoundClip>(AudioManager.DEFAULT_MUSIC_PATH + name)!;
        Assert.InRange(clip.Seconds, 60f, 120f);
        var source = new SceneObject("source").Add(new SoundSource { Clip = clip, Loop = true, Position = clip.Seconds - 0.5f });
        var heard = SoundMixer.Current.Recording = [];
        source.Play();
        engine.Run(1.0);

        // the step over the seam is no higher than those of the music around it
        int seam = SoundMixer.FREQUENCY / 2;
        float StepAt(int sample) => Math.Abs(heard[sample * 2] - heard[sample * 2 - 2]);
        float usual = Enumerable.Range(1, 2 * seam - 1).Where(i => Math.Abs(i - seam) > 4).Max(StepAt);
        Assert.InRange(Enumerable.Range(seam - 4, 9).Max(StepAt), 0f, usual);
        Assert.InRange(heard.Max(), 0.02f, 1f);
    }
}
