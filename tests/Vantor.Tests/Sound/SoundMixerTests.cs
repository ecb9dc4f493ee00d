using SDL;

namespace Vantor;

public class SoundMixerTests
{
    private static SoundClip MakeTone(float seconds, float height = 0.5f)
    {
        var samples = new float[(int)(seconds * SoundMixer.FREQUENCY)];
        Array.Fill(samples, height);
        return new SoundClip("tone", samples, channels: 1, frequency: SoundMixer.FREQUENCY);
    }

    [Fact]
    public void Voices_add_up_with_their_volumes_and_begin_and_end_on_time()
    {
        using var test = new TestEngine();
        var source = new SceneObject("source").Add(new SoundSource { Clip = MakeTone(1f), Volume = 0.5f });
        var heard = SoundMixer.Current.Recording = [];
        source.PlayDelayed(0.5f);
        source.PlayOneShot(MakeTone(1f, -0.5f), 0.5f);
        test.Run(2.0);

        float At(double seconds, int channel) => heard[(int)(seconds * SoundMixer.FREQUENCY) * 2 + channel];
        Assert.Equal(2 * 2 * SoundMixer.FREQUENCY, heard.Count);
        foreach (int channel in new[] { 0, 1 })
        {
            Assert.Equal(-0.125f, At(0.0, channel), 0.001f);
            Assert.Equal(-0.125f, At(0.499, channel), 0.001f);
            Assert.Equal(0.125f, At(0.501, channel), 0.001f);
            Assert.Equal(0.25f, At(1.499, channel), 0.001f);
            Assert.Equal(0f, At(1.501, channel), 0.001f);
        }
    }

    [Fact]
    public void What_fails_silences_no_other_sound_and_is_told_once()
    {
        using var test = new TestEngine();
        var heard = SoundMixer.Current.Recording = [];
        using (SoundMixer.Current.Enter())
            SoundMixer.Current.Start(new FailingVoice());
        new SceneObject("filtered").Add(new SoundSource { Filter = (_, _) => throw new InvalidOperationException("broken") }).PlayOneShot(MakeTone(1f, 0.25f));
        new SceneObject("other").Add<SoundSource>().PlayOneShot(MakeTone(1f, 0.25f));
        test.Run(0.5);
        Assert.Equal(0.5f, heard[^1], 0.001f);
        Assert.Contains("broken", Assert.Single(test.Lines), StringComparison.Ordinal);
    }

    private sealed class FailingVoice : IVoice
    {
        public FilterLane? Lane => null;

        public bool Skip(long count) => true;

        public bool Mix(Span<float> stereo) => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void Nothing_clicks_and_nothing_reaches_full_scale()
    {
        using var test = new TestEngine();
        var source = new SceneObject("source").Add(new SoundSource { Clip = MakeTone(0.3f, 0.9f), Loop = true });
        source.Play();
        source.PlayOneShot(MakeTone(9f, 0.9f));
        test.Step();
        var heard = SoundMixer.Current.Recording = [];
        test.Run(0.5);
        Assert.All(heard, sample => Assert.InRange(sample, 0.9f, 1f - 1e-5f));

        // every change that is heard comes gently: pause, volume, mute, stop
        source.Pause();
        test.Run(0.1);
        Assert.Equal(0f, heard[^1]);
        source.Unpause();
        test.Run(0.1);
        source.Volume = 0.3f;
        test.Run(0.1);
        source.Mute = true;
        test.Run(0.1);
        source.Mute = false;
        test.Run(0.1);
        source.Stop();
        test.Run(0.1);
        Assert.Equal(0f, heard[^1]);
        float highestStep = 0f;
        for (int i = 2; i < heard.Count; i++)
            highestStep = Math.Max(highestStep, Math.Abs(heard[i] - heard[i - 2]));
        Assert.InRange(highestStep, 0.0001f, 0.01f);
    }

    [Fact]
    public void A_loop_has_no_seam_at_any_pitch_and_a_higher_pitch_is_faster()
    {
        using var test = new TestEngine();

        // one sine wave; its end leads into its beginning
        var wave = new float[441];
        for (int i = 0; i < wave.Length; i++)
            wave[i] = 0.5f * MathF.Sin(MathF.Tau * i / wave.Length);
        var source = new SceneObject("source").Add(new SoundSource { Clip = new("wave", wave, 1, 22050), Loop = true, Pitch = 1.7f });
        var heard = SoundMixer.Current.Recording = [];
        source.Play();
        test.Run(1.0);

        int rises = 0;
        for (int i = 2; i < heard.Count; i += 2)
        {
            Assert.InRange(Math.Abs(heard[i] - heard[i - 2]), 0f, 0.01f);
            if (heard[i - 2] < 0f && heard[i] >= 0f)
                rises++;
        }
        Assert.InRange(rises, 84, 85);

        // held still on a wave, it is silent and clicks as little
        test.Run(0.1);
        source.Pitch = 0f;
        int held = heard.Count;
        test.Run(0.1);
        Assert.All(Enumerable.Range(held / 2, (heard.Count - held) / 2), i => Assert.InRange(Math.Abs(heard[2 * i] - heard[2 * i - 2]), 0f, 0.01f));
        Assert.Equal(0f, heard[^1]);
    }

    [Fact]
    public void A_file_is_heard_as_it_was_made_while_it_is_being_decoded()
    {
        using var test = new TestEngine();
        var clip = new SoundClip("sparkle", File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Sound/sparkle.ogg")));
        Assert.Equal((1, 44100, 53802), (clip.Channels, clip.Frequency, clip.SampleCount));
        Assert.Equal(1.22f, clip.Seconds, 0.001f);

        var heard = SoundMixer.Current.Recording = [];
        new SceneObject("source").Add<SoundSource>().PlayOneShot(clip);
        test.Run(1.5);
        Assert.Equal(0.16f, heard.Max(), 0.01f);
        Assert.Equal(0f, heard[^1]);
        Assert.Throws<InvalidDataException>(() => new SoundClip("junk", new byte[1000]));
    }

    [Fact]
    public void Mixing_makes_no_garbage()
    {
        using var test = new TestEngine();
        var source = new SceneObject("source").Add(new SoundSource { Clip = MakeTone(1f), Loop = true });
        SoundMixer.Current.Recording = [];
        source.Play();
        source.PlayOneShot(MakeTone(0.5f));
        var block = new float[64];
        SoundMixer.Current.Mix(block);
        Assert.Equal(0, Garbage.Of(() =>
        {
            for (int i = 0; i < 1000; i++)
                SoundMixer.Current.Mix(block);
        }));
    }

    [Fact]
    public void A_sound_device_drives_the_time_by_itself()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        using var test = new TestEngine();
        var source = new SceneObject("source").Add(new SoundSource { Clip = MakeTone(0.2f) });
        SoundMixer.Current.OpenDevice();
        test.WaitUntil(() => SoundMixer.Current.Device is not null);
        source.Play();
        Assert.True(source.IsPlaying);
        Assert.True(SpinWait.SpinUntil(() => { Thread.Sleep(5); return source.Position > 0f; }, 20_000));
        Assert.True(SpinWait.SpinUntil(() => { Thread.Sleep(5); return !source.IsPlaying; }, 20_000));
        Assert.Equal(0f, source.Position);
        Assert.Empty(test.Lines);
    }

    [Fact]
    public void Music_is_heard_on_a_device_that_comes_late_and_goes_on_when_one_is_lost()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux has a device that is always full.");

        // SDL's loudspeaker that is a file: it cannot be opened while the folder is missing, and is lost when a write fails
        string folder = Path.Combine(Directory.CreateTempSubdirectory("vantor-test-").FullName, "late"), speaker = Path.Combine(folder, "speaker");
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "disk"u8);
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DISK_OUTPUT_FILE, speaker);
        using (var test = new TestEngine())
        {
            var music = new SceneObject("music").Add(new SoundSource { Clip = MakeTone(0.1f), Loop = true });
            var voice = new SceneObject("voice").Add(new SoundSource { Clip = MakeTone(100f, 0f) });
            music.Play();
            SoundMixer.Current.OpenDevice();
            test.WaitUntil(() => test.Lines.Count > 0);
            test.Run(10.0);
            Assert.Contains("stays silent", Assert.Single(test.Lines), StringComparison.Ordinal);

            // the loudspeaker comes together with its folder: into an empty one SDL would lay a file of its own
            var ready = Directory.CreateDirectory(folder + "-ready");
            File.CreateSymbolicLink(Path.Combine(ready.FullName, "speaker"), "/dev/full");
            ready.MoveTo(folder);
            test.StepUntil(() => SoundMixer.Current.Device is not null);
            File.Delete(speaker);

            // the clock takes over where the device has stopped, not where it has left off itself
            ((ManualClock)test.Engine.Clock).Advance(1000.0);
            voice.Play();
            test.StepUntil(() => test.Lines[^1].Contains("is gone", StringComparison.Ordinal));
            Assert.True(voice.IsPlaying);
            test.StepUntil(() => File.Exists(speaker) && File.ReadAllBytes(speaker).Any(part => part != 0));
        }
        Directory.Delete(Path.GetDirectoryName(folder)!, recursive: true);
    }
}
