using Wendmoor.Art;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Hospital;

/// <summary>Sound, music, and the way to all other settings, to help and to the game's pages. What is changed is kept at once.</summary>
public sealed class SettingsPopup : UIElement
{
    Button sound = null!, music = null!;
    readonly List<(Button Button, Func<string> Address)> links = [];
    readonly List<CommunityButton> communityButtons = [];

    public override UIElementType uiElementType => UIElementType.settings;

    protected override void Build()
    {
        var sheet = MakeFrame(640, 560, "SETTINGS");
        var grid = new Element("Choices", sheet) { Layout = Layout.Grid(2, 12) }.Strip(0, 304, 22, 24);
        sound = Choice("Sound", SettingsIcons.Speaker, ButtonSound);
        music = Choice("Music", SettingsIcons.Note, ButtonMusic);
        Choice("Languages", SettingsIcons.Globe, ButtonLanguages, "SETTINGS_LANGUAGE");
        Choice("Notifications", SettingsIcons.Bell, OnNotificationsClick, "SETTINGS/NOTIFICATIONS_TITLE");
        Choice("Help", Icons.Friends, HelpDesk.Ask, "HELP_AND_SUPPORT");
        Choice("Credits", Icons.GoldStar, ButtonCredits, "SETTINGS_CREDITS");
        Page(Choice("Terms", Icons.Quests, null, "SETTINGS_TERMS"), static () => RemoteSettingsManager.TermsOfServiceURL);
        Page(Choice("Privacy", Icons.Lock, null, "SETTINGS_PRIVACY"), static () => RemoteSettingsManager.PrivacyPolicyURL);

        new Label("Community heading", sheet, Theme.Heading).Says("SETTINGS_COMMUNITY").Strip(1, 28, -122, 24);
        var row = new Element("Community", sheet) { Layout = Layout.Row(10, along: Align.Centre) }.Strip(1, 64, -46, 16);
        Community("Fanpage", Icons.Friends, "SETTINGS_FANPAGE", static () => RemoteSettingsManager.FacebookFanpageURL);
        Community("Pictures", SettingsIcons.Camera, "SETTINGS_PICTURES", static () => RemoteSettingsManager.InstagramURL);
        Community("Films", SettingsIcons.Film, "SETTINGS_FILMS", static () => RemoteSettingsManager.YouTubeURL);
        Community("Forum", SettingsIcons.Talk, "SETTINGS_FORUM", static () => RemoteSettingsManager.FacebookFanpageURL);
        var about = new Label("Version", sheet, Theme.Body(12, Theme.TextSoft)) { Text = $"Wendmoor {Device.GameVersion}" }.Strip(1, 20, -8, 24);
        if (AnalyticsGeneralParameters.supportCode is { Length: > 0 } code)
        {
            about.Text += $"   Id: {code}";
            new Button("Copy id", about) { Look = null, Clicked = () => CopyId(code) }.Fill();
        }

        // Sound and music say for themselves whether they are on.
        Button Choice(string name, IconArt icon, Action? clicked, string textKey = "")
        {
            var button = new Button(name, grid, Theme.White) { Clicked = clicked }.Sized(278, 64);
            new Icon("Icon", button, icon).Pin(At.Left, 38, 38, 14, -3);
            new Label("Text", button, Theme.Heading).Says(textKey).Fill(60, 0, 14, 6);
            return button;
        }

        void Community(string name, IconArt icon, string textKey, Func<string> address)
        {
            var button = new CommunityButton(name, row, icon, communityButtons.Count).Says(textKey);
            communityButtons.Add((CommunityButton)button);
            Page(button, address);
        }
    }

    static void CopyId(string code)
    {
        Clipboard.Current.Copy(code);
        MessageController.instance?.ShowMessage(Texts.Get("SETTINGS_ID_COPIED"));
    }

    /// <summary>A button without a page is off, and says so.</summary>
    void Page(Button button, Func<string> address)
    {
        links.Add((button, address));
        button.Clicked = () =>
        {
            (button as CommunityButton)?.ClaimReward();
            Links.Open(address());
        };
        button.ClickedWhileOff = static () => MessageController.instance?.ShowMessage(Texts.Get("SETTINGS_NO_PAGE"));
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) => base.Open(isFadeIn, preservesHovers, () =>
    {
        HospitalUIPrefabController.Instance?.HideMainUI(true);
        SetSoundButton(SoundsController.Instance.IsSoundEnabled());
        SetMusicButton(SoundsController.Instance.IsMusicEnabled());
        foreach (var (button, address) in links) button.Grey = button.IsOff = string.IsNullOrEmpty(address());
        foreach (var button in communityButtons) button.ShowReward();
        whenDone?.Invoke();
    });

    public void ButtonSound()
    {
        var sounds = SoundsController.Instance;
        var isOn = !sounds.IsSoundEnabled();
        if (isOn) sounds.UnmuteSound(); else sounds.MuteSound();
        SetSoundButton(isOn);
        Keep();
    }

    public void ButtonMusic()
    {
        var sounds = SoundsController.Instance;
        var isOn = !sounds.IsMusicEnabled();
        if (isOn) sounds.UnmuteMusic(); else sounds.MuteMusic();
        SetMusicButton(isOn);
        Keep();
    }

    // The switches are thrown by what was posted before.
    static void Keep() => Engine.Current.MainThread.Post(Preferences.Flush);

    public void SetSoundButton(bool soundEnabled) => Switch(sound, soundEnabled, soundEnabled ? "SETTINGS_SOUND_ON" : "SETTINGS_SOUND_OFF");
    public void SetMusicButton(bool musicEnabled) => Switch(music, musicEnabled, musicEnabled ? "SETTINGS_MUSIC_ON" : "SETTINGS_MUSIC_OFF");

    static void Switch(Button button, bool isOn, string textKey)
    {
        ((Label)button.Find("Text")!).Says(textKey);
        ((Element)button.Find("Icon")!).Grey = !isOn;
    }

    public void ButtonLanguages() => GoTo<LanguageSettingsPopUp>();
    public void OnNotificationsClick() => GoTo<AdvancedSettingsPopup>();
    public void ButtonCredits() => GoTo<CreditsPopup>();

    void GoTo<T>() where T : UIElement, new()
    {
        Exit(false);
        UIController.get.Popup<T>().Show();
    }
}
