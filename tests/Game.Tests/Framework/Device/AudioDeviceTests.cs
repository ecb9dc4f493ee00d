namespace Game;

public sealed class AudioDeviceTests : IDisposable
{
    private readonly TestEngine m_Test = new();

    public void Dispose() => m_Test.Dispose();

    [Fact]
    public void Each_change_of_the_route_is_reported_once_and_the_devices_name_never()
    {
        Assert.Equal(("", true), (Utils.GetDeviceAudioOutput(), Utils.IsDeviceVolumeOff()));
        var output = new Output();
        AudioOutput.Device = output;
        var routes = new List<string>();
        AudioRouteListener.Instance.m_OnAudioRouteChanged += routes.Add;
        foreach (string? name in new[] { null, "Built-in Audio", "HDMI Output", "Lena's Bluetooth box", null, "USB HEADSET", "Built-in Audio" })
        {
            output.DeviceName = name;
            m_Test.Run(1.5);
        }
        Assert.Equal(["Speaker", "Headphones", "Speaker"], routes);
        Assert.Equal("Speaker", Utils.GetDeviceAudioOutput());
    }

    [Theory]
    [InlineData(true, FilterLane.BLOCK_SAMPLES)]
    [InlineData(false, 0)]
    public void Simulated_stereo_reaches_the_right_ear_a_block_later(bool isEnabled, int lateSamples)
    {
        var source = new SceneObject().Add(new SoundSource { Clip = Resources.Load<SoundClip>("Audio/SFX/shutter") });
        var plain = Record(source);
        source.Owner.Add(new SimulatedStereoAudio { IsEnabled = isEnabled });
        var wide = Record(source);

        const int BLOCK = FilterLane.BLOCK_SAMPLES;
        Assert.Contains(plain[BLOCK..(4 * BLOCK)], sample => sample != 0f);
        for (int i = BLOCK; i < 4 * BLOCK; i += 2)
            Assert.Equal((plain[i], plain[i + 1]), (wide[i + BLOCK], wide[i + 1 + BLOCK + lateSamples]));
    }

    private List<float> Record(SoundSource source)
    {
        var heard = SoundMixer.Current.Recording = [];
        source.Play();
        m_Test.Run(2.0);
        return heard;
    }

    private sealed class Output : IAudioOutput
    {
        public string? DeviceName { get; set; }

        public float Gain => 1f;
    }
}
