using Wendmoor.Art;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

/// <summary>
/// Has switches for sound and music, and buttons for other things, such as the language, the help and linked accounts. Changes are saved at once.
/// </summary>
public sealed class SettingsPopup : UIElement
{
    const float ChoicesMargin = 22, CommunityHeight = 124, AboutHeight = 40;

    ChoiceButton soundButton = null!, musicButton = null!;
    Element grid = null!, community = null!;
    readonly List<(Button Button, Func<string> Address)> links = [];
    readonly List<CommunityButton> communityButtons = [];
    readonly List<(SocialServiceType Service, ChoiceButton Button, DiamondRewardBadge Reward)> accounts = [];

    public override UIElementType uiElementType => UIElementType.settings;

    protected override void Build()
    {
        var sheet = MakeFrame(640, 560, "SETTINGS");
        grid = new Element("Choices", sheet) { Layout = Layout.Grid(columns: 2, 12), AutoSize = AutoSize.Height }.FillWidthAtTop(0, ChoicesMargin, 24);
        soundButton = AddChoice("Sound", SettingsIcons.Speaker, ButtonSound);
        musicButton = AddChoice("Music", SettingsIcons.MusicNote, ButtonMusic);
        AddChoice("Languages", SettingsIcons.Globe, ButtonLanguages, "SETTINGS_LANGUAGE");
        AddChoice("Notifications", SettingsIcons.Bell, OnNotificationsClick, "SETTINGS/NOTIFICATIONS_AND_MORE");
        AddChoice("Help", Icons.Friends, GoTo<SupportPopup>, "HELP_AND_SUPPORT");
        AddChoice("Credits", Icons.GoldStar, ButtonCredits, "SETTINGS_CREDITS");
        AddAccount(SocialServiceType.GooglePlayGames, AccountIcons.Cloud);
        AddAccount(SocialServiceType.Facebook, Icons.Friends);
        LinkToPage(AddChoice("Terms", Icons.Quests, clicked: null, "SETTINGS_TERMS"), static () => RemoteSettingsManager.TermsOfServiceURL);
        LinkToPage(AddChoice("Privacy", Icons.Lock, clicked: null, "SETTINGS_PRIVACY"), static () => RemoteSettingsManager.PrivacyPolicyURL);

        community = new Element("Community", sheet).FillWidthAtBottom(CommunityHeight, -AboutHeight, 16);
        new Label("Heading", community, Theme.Heading).WithTextKey("SETTINGS_COMMUNITY").FillWidthAtTop(28, 14);
        var row = new Element("Pages", community) { Layout = Layout.Row(10, along: Align.Centre) }.FillWidthAtBottom(64, -8);
        AddPage("Fanpage", Icons.Friends, "SETTINGS_FANPAGE", static () => RemoteSettingsManager.FacebookFanpageURL);
        AddPage("Pictures", SettingsIcons.Camera, "SETTINGS_PICTURES", static () => RemoteSettingsManager.InstagramURL);
        AddPage("Films", SettingsIcons.Film, "SETTINGS_FILMS", static () => RemoteSettingsManager.YouTubeURL);
        AddPage("Forum", SettingsIcons.SpeechBubble, "SETTINGS_FORUM", static () => RemoteSettingsManager.FacebookFanpageURL);
        var about = new Label("Version", sheet, Theme.SmallText) { Text = $"Wendmoor {Device.GameVersion}" }.FillWidthAtBottom(22, -10, 24);
        if (AnalyticsGeneralParameters.supportCode is { Length: > 0 } code)
        {
            about.Text += $"   Id: {code}";
            new Button("Copy id", about) { Colours = null, Clicked = () => CopyId(code) }.Fill();
        }

        // Some buttons only get their texts when the popup opens, because the texts can change.
        ChoiceButton AddChoice(string name, IconArt icon, Action? clicked, string textKey = "")
        {
            var button = new ChoiceButton(name, grid, icon) { Clicked = clicked }.Sized(278, 64);
            button.Caption.WithTextKey(textKey);
            return button;
        }

        void AddAccount(SocialServiceType service, IconArt icon)
        {
            var button = AddChoice(service.ToString(), icon, () =>
            {
                if (UIController.getHospital is null)
                {
                    MessageController.instance?.ShowMessage((int)Toast.OnlyInHospital, toUpperCase: true);
                    return;
                }
                Exit();
                AccountManager.Instance.ToggleConnection(service);
            });
            accounts.Add((service, button, new DiamondRewardBadge(button)));
        }

        void AddPage(string name, IconArt icon, string textKey, Func<string> address)
        {
            var button = new CommunityButton(name, row, icon, communityButtons.Count).WithTextKey(textKey);
            communityButtons.Add((CommunityButton)button);
            LinkToPage(button, address);
        }
    }

    static void CopyId(string code)
    {
        Clipboard.Current.Copy(code);
        MessageController.instance?.ShowMessage(Texts.Get("SETTINGS_ID_COPIED"));
    }

    void LinkToPage(Button button, Func<string> address)
    {
        links.Add((button, address));
        button.Clicked = () =>
        {
            (button as CommunityButton)?.ClaimReward();
            Links.Open(address());
        };
    }

    /// <summary>
    /// Hides the buttons for pages without an address and for services that aren't available. Also updates the account buttons and the height of
    /// the popup.
    /// </summary>
    void UpdateButtons()
    {
        foreach (var (button, address) in links) button.Active = !string.IsNullOrEmpty(address());
        foreach (var (service, button, reward) in accounts)
        {
            button.Active = service.IsAvailable();
            reward.Amount = AccountManager.Instance.IsConnected(service) ? 0 : AccountManager.Instance.GetLinkReward();
            button.Caption.WithTextKey($"ACCOUNT/{(AccountManager.Instance.IsConnected(service) ? "UNLINK" : "LINK")}_{service}");
        }
        community.Active = communityButtons.Exists(static button => button.Active);
        Frame.Size = Frame.Size with
        {
            Y = GetFrameHeight(ChoicesMargin + grid.Measure(Frame.Size.X).Y + AboutHeight + (community.Active ? CommunityHeight : 16)),
        };
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) => base.Open(isFadeIn, preservesHovers, () =>
    {
        HospitalUIPrefabController.Instance?.HideMainUI();
        SetSoundButton(SoundsController.Instance.IsSoundEnabled());
        SetMusicButton(SoundsController.Instance.IsMusicEnabled());
        UpdateButtons();
        foreach (var button in communityButtons) button.ShowReward();
        whenDone?.Invoke();
    });

    public void ButtonSound()
    {
        var sounds = SoundsController.Instance;
        var isOn = !sounds.IsSoundEnabled();
        if (isOn) sounds.UnmuteSound(); else sounds.MuteSound();
        SetSoundButton(isOn);
        SavePreferences();
    }

    public void ButtonMusic()
    {
        var sounds = SoundsController.Instance;
        var isOn = !sounds.IsMusicEnabled();
        if (isOn) sounds.UnmuteMusic(); else sounds.MuteMusic();
        SetMusicButton(isOn);
        SavePreferences();
    }

    // Writes the preferences to the disk. Sound and music settings only change in callbacks on the main thread, so the writing is queued behind
    // these callbacks.
    static void SavePreferences() => Engine.Current.MainThread.Post(Preferences.Flush);

    public void SetSoundButton(bool soundEnabled) => ShowSwitch(soundButton, soundEnabled, soundEnabled ? "SETTINGS_SOUND_ON" : "SETTINGS_SOUND_OFF");
    public void SetMusicButton(bool musicEnabled) => ShowSwitch(musicButton, musicEnabled, musicEnabled ? "SETTINGS_MUSIC_ON" : "SETTINGS_MUSIC_OFF");

    static void ShowSwitch(ChoiceButton button, bool isOn, string textKey)
    {
        button.Colours = isOn ? Theme.Green : Theme.White;
        button.Caption.WithTextKey(textKey).Style = isOn ? Theme.Outlined(18, Theme.Green.Outline) : Theme.Bold(18, Theme.SoftTextColour);
        button.ChoiceIcon.IsGrey = !isOn;
        button.ChoiceIcon.HasWhiteRim = isOn;
    }

    public void ButtonLanguages() => GoTo<LanguageSettingsPopUp>();
    public void OnNotificationsClick() => GoTo<AdvancedSettingsPopup>();
    public void ButtonCredits() => GoTo<CreditsPopup>();

    void GoTo<T>() where T : UIElement, new()
    {
        Exit(hidePopupWithShowMainUI: false);
        UIController.get.Popup<T>().Show();
    }

    /// <summary>A button with an icon and a text, which says what the button does or whether it is switched on.</summary>
    sealed class ChoiceButton : Button
    {
        public ChoiceButton(string name, Element parent, IconArt icon) : base(name, parent, Theme.White)
        {
            ChoiceIcon = new Icon("Icon", this, icon).Pin(Anchor.Left, 38, 38, 14, -3);
            Caption = new Label("Text", this, Theme.Heading).Fill(60, 0, 14, 6);
        }

        public Icon ChoiceIcon { get; }
        public Label Caption { get; }
    }
}
