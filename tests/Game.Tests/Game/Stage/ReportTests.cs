using KorvoStudios.Telemetry.Services;

namespace Game;

public sealed class ReportTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("game-test-").FullName;
    private readonly TestGame m_Game;
    private readonly List<string> m_Asked = [];

    public ReportTests()
    {
        m_Game = new TestGame(m_Folder);
        m_Game.Run(1.0);
        AdvertisementHelper.Configuration.OnDataServerResponse(new DataServerRequest("AdvertisementHelper") { Data = """{"Enabled":true, "CooldownIntervals":{"0":10}}""" });
        AdvertisementHelper.OnPreloadResult += (_, location) => m_Asked.Add(location);
    }

    public void Dispose()
    {
        m_Game.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    [Theory]
    [InlineData("clothes", "")]
    [InlineData("frames", "")]
    [InlineData("clothes", "1+(-110,-317) . 1- .")]
    public void An_advertisement_waits_until_nothing_is_in_her_hand_and_no_message_on_the_screen(string category, string tabPress)
    {
        m_Game.GoToDressUp();
        m_Game.Tap(category);
        m_Game.Run(1.0);
        m_Asked.Clear();
        WaitForNext();

        // the first card of the frames takes the frame off: nothing is dropped
        Assert.Equal(10.0, WaitForNext(), 0.1);
        m_Game.Play("0+(-207,-437) . 0>(-207,-300) . 0>(0,0) .");
        Assert.Equal(1, SceneObject.FindAll<DraggableItemContainer>().Count(container => container.HasBeenCloned));
        m_Game.Run(15.0);
        Assert.Empty(m_Asked);
        m_Game.Play(tabPress);
        m_Game.Release(0);
        Assert.Equal(0.0, WaitForNext(), 0.1);

        m_Game.Run(5.0);
        GenericFunctions.ShowKorvoMessageBox("Hello");
        m_Game.Run(20.0);
        Assert.Empty(m_Asked);
        GenericFunctions.TriggerCloseFlowAction();
        Assert.Equal(5.0, WaitForNext(), 0.5);
    }

    [Fact]
    public void What_is_used_is_reported_by_screen_kind_and_name()
    {
        m_Game.GoToDressUp();
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        listener.Heard.Clear();
        m_Game.Tap("clothes");
        m_Game.Run(1.0);
        m_Game.Tap(-207f, -437f);
        m_Game.Run(0.5);
        m_Game.Tap("Restart");
        m_Game.Run(0.4);
        m_Game.Tap("Home");
        m_Game.Run(5.0);
        Assert.Equal(["Play.Clothing.Shirt(result=MirellePack_Clothes_Tops_01)", "Trash_Tapped", "Home_Tapped"], listener.Heard.Take(3));
        Assert.Contains("end Play.Timer", listener.Heard);
    }

    private double WaitForNext()
    {
        double start = Time.Now;
        while (m_Asked.Count == 0 && Time.Now < start + 30f)
            m_Game.Step();
        Assert.Equal("Activity", Assert.Single(m_Asked));
        m_Asked.Clear();
        return Time.Now - start;
    }
}
