using KorvoStudios.KorvoSettings;
using KorvoStudios.Settings.ButtonEffects;
using KorvoStudios.Settings.Views;
using KorvoStudios.Settings.Views.Sections;
using static KorvoStudios.Settings.Configurations.SettingsConfiguration;

namespace Game;

/// <summary>The parents' screen with every row that it can have. Which of them show is up to the rows.</summary>
public sealed class SettingsScene : ISceneLayout
{
    public void Build()
    {
        var view = new SettingsView();
        var canvas = KitParts.MakeKitScreen(view);
        canvas.AddImage("plain", Rectangle.Fill());
        var home = AddHeader(canvas);
        var scroller = canvas.AddScrollList("View", Rectangle.At(-8f, -70f, 680f, 884f));
        canvas.AddScrollBar(scroller, Rectangle.At(358f, -66f, 20f, 840f));
        var list = view.m_Content = scroller.Content!.Owner;

        // Scrolled to its end, the list is cut off between two rows. A test device has a button in the lower left corner,
        // which must not cover the last one.
        list.Get<ColumnLayout>()!.Padding = new(0f, 0f, 12f, Device.IsInternal ? 129f : 29f);

        list.AddSwitch(SectionIds.AUDIO_MUSIC, "badge-music", "SETTINGS_MUSIC", new MusicSection());
        list.AddSwitch(SectionIds.AUDIO, "badge-sound", "SETTINGS_SOUNDS", new SoundEffectsSection());
        list.AddSwitch(SectionIds.AUDIO_VOICEOVERS, "badge-voice", "SETTINGS_VOICES", new VoiceoversSection());
        list.AddSwitch(SectionIds.ADVERTISEMENTS, "badge-ads", "SETTINGS_ADVERTISEMENTS", new AdvertisementsSection());
        list.AddLanguages();
        list.AddText(SectionIds.HOW_TO_PLAY, "badge-play", "SETTINGS_HOW_TO_PLAY", new HowToPlaySection());
        list.AddText(SectionIds.CREDITS, "badge-credits", "SETTINGS_CREDITS", new CreditsSection());
        list.AddLink(SectionIds.HELP_AND_FAQ, "badge-help", "SETTINGS_HELP_BUTTON", new SettingsSection(), new HelpAndFaqOpenUrlButtonEffect());
        list.AddLink(SectionIds.PRIVACY_POLICY, "badge-privacy", "SETTINGS_PRIVACY_POLICY_BUTTON", new SettingsSection(), new PrivacyPolicyButtonEffect());
        list.AddLink(SectionIds.USER_AGREEMENT, "badge-agreement", "SETTINGS_USER_AGREEMENT_BUTTON", new SettingsSection(), new UserAgreementButtonEffect());
        list.AddLink(SectionIds.RATE_THIS_APP, "badge-rating", "RATE_APP_BTN", new RateThisAppSection(), new RateThisAppButtonEffect());
        list.AddAddress(SectionIds.SOCIAL_WEBSITE, "badge-website", "SETTINGS_WEBSITE", eUrlType.KORVO);
        list.AddAddress(SectionIds.SOCIAL_FACEBOOK, "badge-news", "SETTINGS_NEWS", eUrlType.FACEBOOK);
        list.AddAddress(SectionIds.SOCIAL_YOUTUBE, "badge-videos", "SETTINGS_VIDEOS", eUrlType.YOUTUBE);
        list.AddAddress(SectionIds.MORE_KORVO, "badge-games", "SETTINGS_MORE_GAMES", eUrlType.MORE_APPS);
        var reset = new ResetSection();
        reset.m_ResetButton = list.AddLink(SectionIds.RESET, "badge-trash", "SETTINGS_RESET", reset, null);
        list.AddLogo();
        list.AddVersion();
        view.Owner.Add(new KNCloudStorageDebugButtons { m_ShowOnProdBuild = Device.IsInternal });

        canvas.Add(new KorvoSettingsNavigationLayout { m_NavigationGroups = canvas.GetAllInChildren<NavigationGroup>(includeInactive: true), m_LeftNavigationSelectable = home });
        canvas.Add<ArrowKeyWays>();
        view.Owner.ShowOnInterface();
    }

    private static KUIButton AddHeader(SceneObject canvas)
    {
        var header = canvas.AddArea("Header", Rectangle.Fill());
        header.Add<NavigationGroup>();
        var ribbon = header.AddImage("Kit/ribbon", Rectangle.At(0f, 440f, 460f, 104f));
        var title = header.AddTitle("Title", Rectangle.At(0f, 446f, 330f, 60f), 44);
        var home = header.AddKitButton("Home", "Buttons/home", Rectangle.At(-326f, 448f, 104f, 104f));
        header.Add(new SettingsHeader { m_Background = ribbon, m_TitleText = title, m_HomeButtonFlowEffect = home.Owner.Add<FlowButtonEffect>() });
        return home;
    }
}
