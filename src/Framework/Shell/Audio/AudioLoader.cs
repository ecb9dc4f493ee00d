using System.Xml;
using System.Xml.Linq;

namespace Framework;

/// <summary>
/// The sound catalogue: effects and voices by category instead of by file. Voices come in the player's language,
/// else in the default one.
/// </summary>
public sealed class AudioLoader
{
    public const string XML_PATH = "XML/Audio/AudioXML";
    public const string VO_AUDIO_PATH = AudioManager.DEFAULT_VO_PATH;
    public const string SFX_AUDIO_PATH = AudioManager.DEFAULT_SFX_PATH;

    private static readonly EngineLocal<AudioLoader?> s_Instance = new();

    private readonly Dictionary<string, List<SoundClip>> m_SFXListDictionnary = [];
    private readonly Dictionary<string, List<SoundClip>> m_VOListDictionnary = [];
    private readonly XElement? m_XMLRoot;
    private string m_LoadedLanguage = "";

    public AudioLoader()
    {
        if (s_Instance.Value is not null)
        {
            Dekorvo.LogError("Audio", "Cannot have more than one instance of the AudioLoader!");
            return;
        }
        s_Instance.Value = this;
        m_XMLRoot = ReadCatalogue();
    }

    public enum eSoundType { VO = 0, SFX = 1 }

    public static AudioLoader Instance => s_Instance.Value ?? new AudioLoader();

    // asked anew each time: it comes after the first sounds, and may be replaced
    private static ILocalizationService? Localization => CoreServices.Get<ILocalizationService>();

    /// <summary>None past the end of the category.</summary>
    public SoundClip? GetSFXAt(string category, int index) => GetSFXList(category).ElementAtOrDefault(index);

    public SoundClip? GetRandomSFX(string category) => Choose(GetSFXList(category));

    /// <inheritdoc cref="GetSFXAt"/>
    public SoundClip? GetVOAt(string category, int index) => GetVOList(category).ElementAtOrDefault(index);

    public SoundClip? GetRandomVO(string category) => Choose(GetVOList(category));

    public List<SoundClip> GetSFXList(string category) => GetList(m_SFXListDictionnary, eSoundType.SFX, category);

    public List<SoundClip> GetVOList(string category)
    {
        CheckLanguageChange();
        return GetList(m_VOListDictionnary, eSoundType.VO, category);
    }

    /// <summary>Voices are loaded again when they are next asked for.</summary>
    public void ResetVOLanguage() => m_VOListDictionnary.Clear();

    public void CheckLanguageChange()
    {
        string language = Localization?.Locale?.ID ?? "";
        if (language.Length == 0 || language == m_LoadedLanguage)
            return;
        m_LoadedLanguage = language;
        ResetVOLanguage();
    }

    private List<SoundClip> GetList(Dictionary<string, List<SoundClip>> lists, eSoundType type, string category)
    {
        if (!lists.TryGetValue(category, out var list))
            lists.Add(category, list = LoadList(type, category));
        return list;
    }

    private List<SoundClip> LoadList(eSoundType type, string category)
    {
        var clips = new List<SoundClip>();
        if (m_XMLRoot is null)
            return clips;
        var element = m_XMLRoot.Element(type.ToString());
        foreach (string part in category.Split('/'))
            element = part.Length == 0 ? null : element?.Element(part);
        if (element is null)
        {
            Dekorvo.LogWarning("Audio", $"Audio reference \" {category}\" doesnt exist");
            return clips;
        }
        foreach (var path in element.Elements("path"))
        {
            var clip = type == eSoundType.SFX ? AudioManager.LoadClip(SFX_AUDIO_PATH + path.Value) : LoadVoice(path.Value);
            if (clip is not null)
                clips.Add(clip);
        }
        return clips;
    }

    // not every language has voices: that one speaks the default one is nothing to complain of
    private static SoundClip? LoadVoice(string path)
        => Resources.Load<SoundClip>(VO_AUDIO_PATH + FolderOf(Localization?.Locale) + path)
            ?? AudioManager.LoadClip(VO_AUDIO_PATH + FolderOf(Localization?.DefaultLocale) + path);

    private static string FolderOf(Locale? locale) => locale is null ? "" : locale.ID + "/";

    private static SoundClip? Choose(List<SoundClip> clips) => clips.Count == 0 ? null : clips[Dice.Range(0, clips.Count)];

    private static XElement? ReadCatalogue()
    {
        try
        {
            if (Resources.Load<TextAsset>(XML_PATH) is { } text)
                return XElement.Parse(text.Text);
        }
        catch (XmlException e)
        {
            Dekorvo.LogError("Audio", $"{XML_PATH} is no XML: {e.Message}");
        }
        Dekorvo.LogError("Audio", "AudioLoader -- Can't load xml sound file");
        return null;
    }
}
