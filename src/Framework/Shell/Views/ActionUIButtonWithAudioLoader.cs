namespace Framework;

/// <summary>A flow button that is heard when it fires: an effect or a voice of the sound catalogue, unless it has a sound of its own.</summary>
public class ActionUIButtonWithAudioLoader : ActionUIButton
{
    private const int ANY = -1;

    /// <summary>False: a voice.</summary>
    [Authored] public bool m_IsAudioLoadingSFX = true;
    [Authored] public string m_AudioLoaderSFXCategory = "";

    /// <summary>Negative: any of the category.</summary>
    [Authored] public int m_AudioLoaderSFXIndex = ANY;
    [Authored] public string m_AudioLoaderVOCategory = "";

    /// <inheritdoc cref="m_AudioLoaderSFXIndex"/>
    [Authored] public int m_AudioLoaderVOIndex = ANY;

    public override void OnButtonFire()
    {
        base.OnButtonFire();
        if (m_ButtonDownSFX is not null || m_ButtonFireSFX is not null)
            return;
        var catalogue = AudioLoader.Instance;
        if (m_IsAudioLoadingSFX)
            AudioManager.Instance?.PlaySFX(m_AudioLoaderSFXIndex < 0 ? catalogue.GetRandomSFX(m_AudioLoaderSFXCategory) : catalogue.GetSFXAt(m_AudioLoaderSFXCategory, m_AudioLoaderSFXIndex));
        else
            AudioManager.Instance?.PlayVOSFX(m_AudioLoaderVOIndex < 0 ? catalogue.GetRandomVO(m_AudioLoaderVOCategory) : catalogue.GetVOAt(m_AudioLoaderVOCategory, m_AudioLoaderVOIndex));
    }
}
