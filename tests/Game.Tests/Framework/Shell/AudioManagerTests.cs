using Korvo.AudioManagement;

namespace Game;

public class AudioManagerTests
{
    private static SoundClip MakeClip(string name, float seconds = 10f, float height = 0.5f)
    {
        var samples = new float[(int)(seconds * 1000)];
        Array.Fill(samples, height);
        return new SoundClip(name, samples, channels: 1, frequency: 1000);
    }

    private static (SoundSource First, SoundSource Second) MusicSources()
        => (SceneObject.Find("Music1")!.Get<SoundSource>()!, SceneObject.Find("Music2")!.Get<SoundSource>()!);

    [Fact]
    public void Music_fades_into_the_next_piece()
    {
        using var engine = new TestEngine();
        var manager = AudioManager.Instance!;
        var (first, second) = MusicSources();
        SoundClip a = MakeClip("a"), b = MakeClip("b");
        void Expect(SoundClip? firstClip, float firstVolume, SoundClip? secondClip, float secondVolume)
        {
            Assert.Equal((firstClip, secondClip), (first.Clip, second.Clip));
            Assert.Equal(firstVolume, first.Volume, 0.03f);
            Assert.Equal(secondVolume, second.Volume, 0.03f);
        }

        manager.PlayMusic(a);
        engine.Run(0.5);
        Expect(a, 0.5f, null, 1f);
        engine.Run(1.0);
        manager.PlayMusic(a);
        engine.Run(0.1);
        Assert.Equal(1.6f, first.Position, 0.05f);

        manager.PlayMusic(b, 0.6f);
        engine.Run(0.5);
        Expect(a, 0.5f, b, 0.3f);
        engine.Run(0.6);
        Expect(null, 0f, b, 0.6f);

        // muted and back: with the volume that this piece has
        manager.MuteMusic(true);
        Assert.Equal(0f, second.Volume);
        manager.MuteMusic(false);
        Assert.Equal(0.6f, second.Volume);

        // asked for again while it leaves: it begins again, and the old one goes
        manager.StopMusic();
        engine.Run(0.5);
        manager.PlayMusic(b);
        engine.Run(1.1);
        Expect(b, 1f, null, 0f);
        Assert.Equal(1.1f, first.Position, 0.05f);
    }

    [Fact]
    public void A_fade_never_takes_the_new_music_away_or_brings_muted_music_back()
    {
        using var engine = new TestEngine();
        var manager = AudioManager.Instance!;
        manager.SetMusicAsLooping(true);
        var heard = SoundMixer.Current.Recording = [];
        manager.PlayMusic(MakeClip("a"), crossFade: false);
        manager.StopMusic();
        engine.Run(0.5);
        manager.PlayMusic(MakeClip("b"), crossFade: false);
        engine.Run(2.0);
        Assert.Equal("b", manager.PlayingMusicClipName);
        Assert.Equal(0.5f, heard[^1], 0.01f);

        manager.PlayMusic(MakeClip("c"));
        engine.Run(0.2);
        manager.MuteMusic(true);
        engine.Run(0.1);
        heard.Clear();
        engine.Run(2.0);
        Assert.All(heard, sample => Assert.Equal(0f, sample));
        manager.MuteMusic(false);
        engine.Run(0.1);
        Assert.Equal(0.5f, heard[^1], 0.01f);
    }

    [Fact]
    public void A_piece_that_is_played_once_leads_to_its_loop_also_when_it_is_missing()
    {
        using var engine = new TestEngine();
        Resources.Add("Audio/Music/opening", () => MakeClip("opening", 2f));
        Resources.Add("Audio/Music/loop", () => MakeClip("loop"));
        var manager = AudioManager.Instance!;
        manager.PlayTwoBackgroundMusic("opening", "loop", "0.5", "0.25");
        engine.Run(1.9);
        Assert.Equal("opening", manager.PlayingMusicClipName);
        engine.Run(1.2);
        Assert.Equal("loop", manager.PlayingMusicClipName);
        Assert.Equal(0.25f, manager.PlayingMusicAudioSource.Volume);

        manager.StopMusic(fadeOut: false);
        manager.PlayTwoBackgroundMusic("nowhere", "loop");
        Assert.Equal("loop", manager.PlayingMusicClipName);
    }

    [Theory]
    [InlineData("play")]
    [InlineData("reset")]
    [InlineData("after another")]
    public void Background_music_that_is_asked_for_while_it_leaves_stays(string way)
    {
        using var engine = new TestEngine();
        Resources.Add("loop", () => MakeClip("loop"));
        var manager = AudioManager.Instance!;
        manager.PlayBackgroundMusic("loop");
        engine.Run(1.5);
        manager.StopMusic();
        engine.Run(0.5);
        if (way == "play")
            manager.PlayBackgroundMusic("loop");
        else if (way == "reset")
            manager.ResetBackgroundMusic("loop");
        else
            manager.PlayTwoBackgroundMusic("nowhere", "loop");

        // and nobody who asks once more begins it anew
        engine.Run(0.3);
        manager.PlayMusic("loop");
        Assert.InRange(manager.PlayingMusicAudioSource.Position, 0.2f, 0.4f);
        engine.Run(1.2);
        Assert.Equal(("loop", true, 1f), (manager.PlayingMusicClipName, manager.IsPlayingMusic, manager.PlayingMusicAudioSource.Volume));
    }

    [Fact]
    public void Quick_effects_spread_over_ten_sources_and_then_the_next_in_turn_gives_way()
    {
        using var engine = new TestEngine();
        var manager = AudioManager.Instance!;
        var longClip = MakeClip("long");
        var shortClip = MakeClip("short", 0.1f);
        var used = new List<SoundSource>();
        SoundSource Play(SoundClip clip)
        {
            manager.PlaySFX(clip);
            return manager.GetCurrentSFXAudioSource()!;
        }

        used.Add(Play(longClip));
        used.Add(Play(shortClip));
        engine.Run(0.2);
        Assert.Same(used[1], Play(longClip));
        while (used.Count < 10)
            used.Add(Play(longClip));
        Assert.Equal(10, used.Distinct().Count());
        Assert.Same(used[0], Play(shortClip));
        Assert.Same(used[1], Play(shortClip));

        // a delayed sound takes the place of one that waits
        manager.StopSFX();
        manager.PlaySFX(MakeClip("lost"), 0.5f);
        manager.PlaySFX(longClip, 1f);
        engine.Run(0.9);
        Assert.DoesNotContain(used, source => source.IsPlaying);
        engine.Run(0.2);
        Assert.True(manager.IsSFXPlaying(longClip));
    }

    // what is heard of: music, interface music, effect, interface sound, voice, looping sound
    [Theory]
    [InlineData("", "M U E I V L")]
    [InlineData("music off", "E I V L")]
    [InlineData("effects off", "M U")]
    [InlineData("voices off", "M U E I L")]
    [InlineData("music off, music on", "M U E I V L")]
    [InlineData("effects off, effects on", "M U E I V L")]
    [InlineData("pause", "M U I")]
    [InlineData("pause, resume", "M U E I V L")]
    [InlineData("leave", "")]
    [InlineData("leave, return", "M U E I V L")]
    [InlineData("leave, leave, return", "M U E I V L")]
    [InlineData("pause, leave, return, resume", "M U E I V L")]
    [InlineData("effects off, leave, return", "M U")]
    [InlineData("stop all", "I V")]
    public void Switches_pause_and_focus_each_silence_their_own(string steps, string expected)
    {
        using var engine = new TestEngine();
        var manager = AudioManager.Instance!;
        manager.Owner.Add<AudioManagerPauseHandler>();
        manager.SetMusicAsLooping(true);
        manager.PlayMusic(MakeClip("M"), crossFade: false);
        manager.PlayUIMusic(MakeClip("U"), fadeIn: false);
        manager.PlaySFX(MakeClip("E"));
        manager.PlayUISFX(MakeClip("I"), playOneShot: true);
        manager.PlayVOSFX(MakeClip("V"));
        manager.PlayLoopingSFX("L", MakeClip("L"), 1f, fadeIn: false);
        engine.Run(0.1);
        foreach (string step in steps.Split(", "))
        {
            switch (step)
            {
                case "music off": manager.MuteMusic(true); break;
                case "music on": manager.MuteMusic(false); break;
                case "effects off": manager.MuteSFX(true); break;
                case "effects on": manager.MuteSFX(false); break;
                case "voices off": manager.EnableVO(false); break;
                case "pause": PauseManager.Instance.Pause(); break;
                case "resume": PauseManager.Instance.Resume(); break;
                case "leave": engine.Engine.SetFocus(false); break;
                case "return": engine.Engine.SetFocus(true); break;
                case "stop all": manager.StopAllAudio(); break;
            }
        }
        var heard = manager.Owner.GetAllInChildren<SoundSource>()
            .Where(source => source.IsPlaying && source.Volume > 0f).Select(source => source.Clip!.Name);
        Assert.Equal(expected.Split(' ', StringSplitOptions.RemoveEmptyEntries).Order(), heard.Order());
    }

    [Theory]
    [InlineData("", 2.0)]
    [InlineData("no clip", 0.0)]
    [InlineData("voices off", 0.0)]
    [InlineData("paused", 0.0)]
    [InlineData("effects off", 2.0)]
    [InlineData("cut off", 2.0)]
    public void Whoever_waits_for_a_voice_always_goes_on(string state, double seconds)
    {
        using var engine = new TestEngine();
        var manager = AudioManager.Instance!;
        if (state == "voices off")
            manager.EnableVO(false);
        if (state == "paused")
            manager.PauseVOSFX();
        if (state == "effects off")
            manager.MuteSFX(true);
        int calls = 0;
        manager.PlayVOSFXWithCallback(state == "no clip" ? null : MakeClip("voice", 2f), () => calls++);
        if (state == "cut off")
            manager.StopVOSFX();

        engine.Run(Math.Max(seconds - 0.1, 0.0));
        Assert.Equal(seconds == 0.0 ? 1 : 0, calls);
        engine.Run(0.2);
        Assert.Equal(1, calls);
        engine.Run(3.0);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void Music_steps_back_while_a_voice_speaks()
    {
        using var engine = new TestEngine();
        var manager = AudioManager.Instance!;
        manager.PlayMusic(MakeClip("music"), crossFade: false);
        var heard = SoundMixer.Current.Recording = [];
        engine.Run(0.5);
        Assert.Equal(0.5f, heard[^1], 0.001f);
        manager.PlayVOSFX(MakeClip("voice", 1f, height: 0f));
        engine.Run(0.5);
        Assert.Equal(0.2f, heard[^1], 0.001f);
        engine.Run(1.5);
        Assert.Equal(0.5f, heard[^1], 0.001f);
        Assert.Equal(1f, manager.PlayingMusicAudioSource.Volume);
    }

    [Fact]
    public void A_looping_sound_has_a_beginning_and_an_ending_and_frees_its_tag_after_it()
    {
        using var engine = new TestEngine();
        var manager = AudioManager.Instance!;
        SoundClip begin = MakeClip("begin", 1f), loop = MakeClip("loop", 0.5f), end = MakeClip("end", 1f);
        string Heard() => string.Join(' ', manager.Owner.GetAll<SoundSource>().Where(s => s.IsPlaying && s.Position > 0f).Select(s => s.Clip!.Name));
        manager.PlayLoopingSFX("wheel", begin, loop, end, 0.5f, fadeIn: false);
        engine.Run(0.5);
        Assert.Equal("begin", Heard());
        manager.PauseAllLoopingSFX();
        engine.Run(2.0);
        Assert.Equal("", Heard());
        manager.ResumeAllLoopingSFX();
        engine.Run(1.7);
        Assert.Equal("loop", Heard());
        manager.StopLoopingSFX("wheel", fadeOut: false);
        engine.Run(0.5);
        Assert.Equal("end", Heard());
        Assert.True(manager.IsLoopingSFXPlaying("wheel"));
        engine.Run(0.7);
        Assert.False(manager.IsLoopingSFXPlaying("wheel"));

        // a start during the fade-out must leave a sound that can be stopped again
        manager.PlayLoopingSFX("wheel", loop, 0.5f, fadeIn: true);
        engine.Run(1.2);
        manager.StopLoopingSFX("wheel", fadeOut: true);
        engine.Run(0.5);
        manager.PlayLoopingSFX("wheel", loop, 0.5f, fadeIn: false);
        Assert.Single(engine.Lines, line => line.Contains("\"wheel\" already exists"));
        engine.Run(2.0);
        Assert.True(manager.IsLoopingSFXPlaying("wheel"));
        manager.StopLoopingSFX("wheel", fadeOut: true);
        engine.Run(1.2);
        Assert.False(manager.IsLoopingSFXPlaying("wheel"));
        Assert.DoesNotContain(manager.Owner.GetAll<SoundSource>(), source => source.Clip == loop);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_looping_sound_that_is_stopped_in_a_pause_stays_silent(bool fadeOut)
    {
        using var engine = new TestEngine();
        var manager = AudioManager.Instance!;
        manager.Owner.Add<AudioManagerPauseHandler>();
        manager.PlayLoopingSFX("wheel", MakeClip("loop", 0.5f), 1f, fadeIn: true);
        engine.Run(1.2);
        PauseManager.Instance.Pause();
        manager.StopLoopingSFX("wheel", fadeOut);
        PauseManager.Instance.Resume();
        engine.Run(0.1);
        Assert.Equal((false, false), (manager.IsLoopingSFXPlaying("wheel"), manager.Owner.GetAll<SoundSource>().Exists(source => source.IsPlaying)));
    }

    [Fact]
    public void Music_ducks_for_as_long_as_it_was_asked_and_comes_back()
    {
        using var engine = new TestEngine();
        var manager = AudioManager.Instance!;
        manager.PlayMusic(MakeClip("music"), crossFade: false);
        float Volume() => manager.PlayingMusicAudioSource.Volume;
        manager.DuckMusic(0.2f, 3f, 0.8f);
        engine.Run(0.5);
        Assert.Equal(0.6f, Volume(), 0.03f);
        engine.Run(1.0);
        Assert.Equal(0.2f, Volume(), 0.001f);
        engine.Run(1.0);
        Assert.Equal(0.6f, Volume(), 0.05f);

        // a second one starts from the full volume, not from where the first stands
        manager.DuckMusic(0.5f, 2f, 1f);
        engine.Run(0.9);
        Assert.Equal(0.5f, Volume(), 0.001f);
        engine.Run(1.3);
        Assert.Equal(1f, Volume());

        // asked for while music is off, and on again before it is over
        manager.MuteMusic(true);
        manager.DuckMusic(0.2f, 1f, 2f);
        manager.MuteMusic(false);
        engine.Run(1.2);
        Assert.Equal(1f, Volume());

        // a piece that has only just begun rises to its full volume after it
        manager.PlayMusic(MakeClip("next"));
        engine.Run(0.5);
        manager.DuckMusic(0.2f, 2f, 2f);
        engine.Run(1.0);
        Assert.Equal(0.2f, Volume(), 0.001f);
        engine.Run(1.2);
        Assert.Equal(1f, Volume());

        // and so it does while the one before is still leaving
        manager.PlayMusic(MakeClip("soft"), 0.4f);
        engine.Run(0.2);
        manager.DuckMusic(0.2f, 2f, 2f);
        engine.Run(2.2);
        Assert.Equal(("soft", 0.4f), (manager.PlayingMusicClipName, Volume()));

        // a piece that begins meanwhile keeps the volume that it was asked for
        manager.DuckMusic(0.2f, 3f, 2f);
        engine.Run(0.5);
        manager.PlayMusic(MakeClip("quiet"), 0.3f);
        engine.Run(3.0);
        Assert.Equal(0.3f, Volume());
    }

    [Fact]
    public void Interface_music_that_is_wanted_again_while_it_leaves_stays()
    {
        using var engine = new TestEngine();
        var manager = AudioManager.Instance!;
        var clip = MakeClip("hub");
        manager.PlayUIMusic(clip);
        engine.Run(1.2);
        manager.StopUIMusic();
        engine.Run(0.5);
        manager.PlayUIMusic(clip);
        engine.Run(1.2);
        var source = SceneObject.Find("UIMusic")!.Get<SoundSource>()!;
        Assert.Equal((true, 1f), (source.IsPlaying, source.Volume));

        // stopped half way up
        manager.StopUIMusic(fadeOut: false);
        manager.PlayUIMusic(clip);
        engine.Run(0.5);
        manager.StopUIMusic(fadeOut: false);
        manager.PlayUIMusic(clip, fadeIn: false);
        Assert.Equal((true, 1f), (source.IsPlaying, source.Volume));
    }

    [Fact]
    public void A_sound_is_looked_for_in_every_place_before_it_counts_as_missing()
    {
        using var engine = new TestEngine();
        foreach (string path in new[] { "Audio/SFX/shutter", "Loose/bell" })
            Resources.Add(path, () => MakeClip(path));
        var manager = AudioManager.Instance!;
        Assert.NotNull(manager.LoadSFXClip("shutter", isLocalized: true));
        Assert.NotNull(manager.FindSFX("Loose/bell"));
        Assert.Empty(engine.Lines);
        manager.PlayUISFX("shuter");
        Assert.EndsWith("AudioClip not found shuter", Assert.Single(engine.Lines));
    }

    [Fact]
    public void After_the_manager_is_gone_there_is_none()
    {
        using var engine = new TestEngine();
        Assert.True(AudioManager.IsInstanceNull);
        var manager = AudioManager.Instance!;
        manager.PlayMusic(MakeClip("music"));
        Assert.Same(manager, AudioManager.Instance);
        manager.Owner.DestroyNow();
        Assert.Null(AudioManager.Instance);
        Assert.Empty(engine.Lines);
    }
}
