namespace Vantor;

/// <summary>
/// The device's own full-screen movie player, in front of the game. It answers the named object with "OnMovieCompleted", "OnMovieSkipped"
/// or "OnActionFired", see <see cref="PluginMessages"/>.
/// </summary>
public interface MoviePlayerController
{
    void SetVantorObjectName(string name);

    /// <summary>0 its own size, 1 as large as fits, 2 the screen's height, 3 its width, 4 stretched over it.</summary>
    void SetScale(int scaleType);

    void SetVolume(float volume);

    /// <summary>How long a movie must have played before it can be skipped.</summary>
    void SetDelayValue(int milliseconds);

    void SetBooleanVariable(int index, bool value);

    /// <summary>Replaces a movie that is playing. The paths are those of the game's content, or of its data folder.</summary>
    void PlayFromAsset(string videoPath, string? audioPath);

    void PlayURL(string address);

    bool AssetExists(string path);
}

public sealed class DesktopMoviePlayer : MoviePlayerController
{
    private static readonly FilmAspect[] s_Aspects = [FilmAspect.NoScaling, FilmAspect.FitInside, FilmAspect.FitVertically, FilmAspect.FitHorizontally, FilmAspect.Stretch];

    private readonly HashSet<Variable> m_Set = [Variable.SkipEnabled, Variable.SkipOnException, Variable.UseSkipButton];
    private MovieScreen? m_Screen;
    private string m_Receiver = "";
    private float m_Volume = 1f;

    // named by what the game sends under each number
    internal enum Variable
    {
        SkipEnabled, SkipAlways, SkipAtStart, SkipOnException, SkipsOnAnyTap,
        ActionEnabled, ActionAtStart, ActionAlways,
        ControlsEnabled, ControlsAtStart, ControlsAlways,
        LoadFromDocuments, UseSeparateAudioFile, UseSkipButton,
    }

    internal FilmAspect Aspect { get; private set; }

    internal float SkipDelaySeconds { get; private set; }

    internal bool this[Variable variable] => m_Set.Contains(variable);

    public void SetVantorObjectName(string name) => m_Receiver = name;

    public void SetScale(int scaleType) => Aspect = s_Aspects.ElementAtOrDefault(scaleType);

    public void SetVolume(float volume)
    {
        m_Volume = volume;
        m_Screen?.Player.SetDirectVolume(0, volume);
    }

    public void SetDelayValue(int milliseconds) => SkipDelaySeconds = milliseconds / 1000f;

    public void SetBooleanVariable(int index, bool value) => _ = value ? m_Set.Add((Variable)index) : m_Set.Remove((Variable)index);

    public void PlayFromAsset(string videoPath, string? audioPath)
    {
        string folder = this[Variable.LoadFromDocuments] ? Folders.Data : Folders.Content;
        string sound = this[Variable.UseSeparateAudioFile] && !string.IsNullOrEmpty(audioPath) ? Path.Combine(folder, audioPath) : "";

        // the file that is missing may be the silent one: the movie's own sound is not wanted then either
        bool isSilent = sound.Length > 0 && !File.Exists(sound);
        Play(new() { Url = Path.Combine(folder, videoPath), SoundFile = isSilent ? "" : sound, SoundOutput = isSilent ? FilmSoundOutput.None : FilmSoundOutput.Direct });
    }

    public void PlayURL(string address) => Play(new() { Url = address });

    public bool AssetExists(string path) => ResourceStore.IsSafe(path.Replace('\\', '/')) && File.Exists(Path.Combine(Folders.Content, path));

    private void Play(FilmPlayer player)
    {
        m_Screen?.Owner.DestroyNow();
        player.Source = FilmSource.Url;
        player.SetDirectVolume(0, m_Volume);
        m_Screen = MovieScreen.Open(this, player, m_Receiver);
    }
}
