using Wendmoor.Art;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

/// <summary>Has switches for sound and music, and leads to other settings, the help and the game's web pages. Changes are saved at once.</summary>
public sealed class SettingsPopup : UIElement
{
    const float Choices = 22, Community = 124, About = 40;

    ChoiceButton sound = null!, music = null!;
    Element grid = null!, community = null!;
    readonly List<(Button Button, Func<string> Address)> links = [];
    readonly List<CommunityButton> communityButtons = [];
    readonly List<(SocialServiceType Service, ChoiceButton Button, DiamondMark Reward)> accounts = [];

    public override UIElementType uiElementType => UIElementType.settings;

    protected override void Build()
    {
        var sheet = MakeFrame(640, 560, "SETTINGS");
        grid = new Element("Choices", sheet) { Layout = Layout.Grid(2, 12), Fits = Fit.Height }.Strip(0, 0, Choices, 24);
        sound = Choice("Sound", SettingsIcons.Speaker, ButtonSound);
        music = Choice("Music", SettingsIcons.Note, ButtonMusic);
        Choice("Languages", SettingsIcons.Globe, ButtonLanguages, "SETTINGS_LANGUAGE");
        Choice("Notifications", SettingsIcons.Bell, OnNotificationsClick, "SETTINGS/NOTIFICATIONS_AND_MORE");
        Choice("Help", Icons.Friends, GoTo<SupportPopup>, "HELP_AND_SUPPORT");
        Choice("Credits", Icons.GoldStar, ButtonCredits, "SETTINGS_CREDITS");
        AddAccount(SocialServiceType.GooglePlayGames, AccountIcons.Cloud);
        AddAccount(SocialServiceType.Facebook, Icons.Friends);
        Page(Choice("Terms", Icons.Quests, null, "SETTINGS_TERMS"), static () => RemoteSettingsManager.TermsOfServiceURL);
        Page(Choice("Privacy", Icons.Lock, null, "SETTINGS_PRIVACY"), static () => RemoteSettingsManager.PrivacyPolicyURL);

        community = new Element("Community", sheet).Strip(1, Community, -About, 16);
        new Label("Heading", community, Theme.Heading).Says("SETTINGS_COMMUNITY").Strip(0, 28, 14);
        var row = new Element("Pages", community) { Layout = Layout.Row(10, along: Align.Centre) }.Strip(1, 64, -8);
        AddPage("Fanpage", Icons.Friends, "SETTINGS_FANPAGE", static () => RemoteSettingsManager.FacebookFanpageURL);
        AddPage("Pictures", SettingsIcons.Camera, "SETTINGS_PICTURES", static () => RemoteSettingsManager.InstagramURL);
        AddPage("Films", SettingsIcons.Film, "SETTINGS_FILMS", static () => RemoteSettingsManager.YouTubeURL);
        AddPage("Forum", SettingsIcons.Talk, "SETTINGS_FORUM", static () => RemoteSettingsManager.FacebookFanpageURL);
        var about = new Label("Version", sheet, Theme.Small) { Text = $"Wendmoor {Device.GameVersion}" }.Strip(1, 22, -10, 24);
        if (AnalyticsGeneralParameters.supportCode is { Length: > 0 } code)
        {
            about.Text += $"   Id: {code}";
            new Button("Copy id", about) { Look = null, Clicked = () => CopyId(code) }.Fill();
        }

        // Some buttons only get their texts when the popup opens, because the texts can change.
        ChoiceButton Choice(string name, IconArt icon, Action? clicked, string textKey = "")
        {
            var button = new ChoiceButton(name, grid, icon) { Clicked = clicked }.Sized(278, 64);
            button.Words.Says(textKey);
            return button;
        }

        void AddAccount(SocialServiceType service, IconArt icon)
        {
            var button = Choice(service.ToString(), icon, () =>
            {
                if (UIController.getHospital is null)
                {
                    MessageController.instance?.ShowMessage((int)Toast.OnlyInHospital, toUpperCase: true);
                    return;
                }
                Exit(true);
                AccountManager.Instance.Toggle(service);
            });
            accounts.Add((service, button, new DiamondMark(button)));
        }

        void AddPage(string name, IconArt icon, string textKey, Func<string> address)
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

    void Page(Button button, Func<string> address)
    {
        links.Add((button, address));
        button.Clicked = () =>
        {
            (button as CommunityButton)?.ClaimReward();
            Links.Open(address());
        };
    }

    /// <summary>Shows only the buttons of pages and accounts that exist, and adapts the height of the popup.</summary>
    void ShowPages()
    {
        foreach (var (button, address) in links) button.Active = !string.IsNullOrEmpty(address());
        foreach (var (service, button, reward) in accounts)
        {
            button.Active = service.IsAvailable();
            reward.Amount = AccountManager.Instance.IsConnected(service) ? 0 : AccountManager.Instance.Reward();
            button.Words.Says($"ACCOUNT/{(AccountManager.Instance.IsConnected(service) ? "UNLINK" : "LINK")}_{service}");
        }
        community.Active = communityButtons.Exists(static button => button.Active);
        Frame.Size = Frame.Size with { Y = HeightOf(Choices + grid.Measure(Frame.Size.X).Y + About + (community.Active ? Community : 16)) };
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) => base.Open(isFadeIn, preservesHovers, () =>
    {
        HospitalUIPrefabController.Instance?.HideMainUI(true);
        SetSoundButton(SoundsController.Instance.IsSoundEnabled());
        SetMusicButton(SoundsController.Instance.IsMusicEnabled());
        ShowPages();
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

    // Writes the preferences to the disk. Sound and music settings only change in callbacks on the main thread, so the writing is queued behind
    // these callbacks.
    static void Keep() => Engine.Current.MainThread.Post(Preferences.Flush);

    public void SetSoundButton(bool soundEnabled) => Switch(sound, soundEnabled, soundEnabled ? "SETTINGS_SOUND_ON" : "SETTINGS_SOUND_OFF");
    public void SetMusicButton(bool musicEnabled) => Switch(music, musicEnabled, musicEnabled ? "SETTINGS_MUSIC_ON" : "SETTINGS_MUSIC_OFF");

    static void Switch(ChoiceButton button, bool isOn, string textKey)
    {
        button.Look = isOn ? Theme.Green : Theme.White;
        button.Words.Says(textKey).Style = isOn ? Theme.Raised(18, Theme.Green.Outline) : Theme.Bold(18, Theme.TextSoft);
        (button.Sign.Grey, button.Sign.Stands) = (!isOn, isOn);
    }

    public void ButtonLanguages() => GoTo<LanguageSettingsPopUp>();
    public void OnNotificationsClick() => GoTo<AdvancedSettingsPopup>();
    public void ButtonCredits() => GoTo<CreditsPopup>();

    void GoTo<T>() where T : UIElement, new()
    {
        Exit(false);
        UIController.get.Popup<T>().Show();
    }

    /// <summary>A button with an icon and a text, which says what the button does or whether it is switched on.</summary>
    sealed class ChoiceButton : Button
    {
        public ChoiceButton(string name, Element parent, IconArt sign) : base(name, parent, Theme.White)
        {
            Sign = new Icon("Icon", this, sign).Pin(At.Left, 38, 38, 14, -3);
            Words = new Label("Text", this, Theme.Heading).Fill(60, 0, 14, 6);
        }

        public Icon Sign { get; }
        public Label Words { get; }
    }
}
