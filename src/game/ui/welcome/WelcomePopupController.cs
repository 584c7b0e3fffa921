using Wendmoor.Art;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

/// <summary>
/// Greets a new player, who must also accept the terms of service and the privacy policy if there are any. Only the OK button closes the popup.
/// </summary>
public sealed class WelcomePopupController : UIElement
{
    /// <summary>False while the greeting is waiting for an answer.</summary>
    public static bool isTermsAccepted { get => TutorialStatus.AreTermsAccepted; private set => TutorialStatus.AreTermsAccepted = value; }

    /// <summary>Whether the player hasn't answered the greeting yet. Always false if the game was started without the greeting.</summary>
    public static bool IsPending => StartOptions.Current.IsWelcomePending;

    Element terms = null!;
    Label greeting = null!;
    Toggle acceptToggle = null!;
    Button OkButton = null!;

    public override UIElementType uiElementType => UIElementType.welcome;
    public override bool AwaitsAnswer => true;
    public override bool BlocksFadeClicks => true;
    protected override bool MayInterruptPlayer => true;
    public override bool ClosesOnExitAll(bool leavesNotices) => false;
    public override void OnBackKey() { }
    public override Button? MainButton => OkButton;

    protected override void Build()
    {
        var sheet = MakeFrame(620, 560, "WELCOME/TITLE", hasCloseButton: false);
        var well = new Panel("Picture well", sheet, Theme.PictureWell with { Face = Fill.Gradient(0x7CC9FB, 0xD6F0FF) }) { BlocksPointer = false, ClipsChildren = true }
            .FillWidthAtTop(256, 16, 16);
        new FloatingIsland(well, Colour.White) { Zoom = 0.47f }
            .Centre(Anchor.Middle, FloatingIsland.TileSize * LoadingScene.Columns, FloatingIsland.TileSize * LoadingScene.Rows);
        greeting = new Label("Greeting", sheet, Theme.Body(18)) { Wraps = true }.WithTextKey("WELCOME/TEXT").FillWidthAtTop(70, 280, 34);
        terms = new Element("Terms", sheet).FillWidthAtBottom(44, -92, 30);
        acceptToggle = new Toggle("Accept", terms) { Changed = ToggleTermsOfServiceAcceptance }.Pin(Anchor.Left, 64, 34);
        new Label("Accept text", terms, Theme.Body(15)) { Align = Align.Left }.WithTextKey("WELCOME/ACCEPT").Fill(76, 0, 250, 0);
        new Button("Terms of service", terms, Theme.White) { TextSize = Theme.MinTextSize, Clicked = ButtonTermsOfServices }
            .WithTextKey("SETTINGS_TERMS").Pin(Anchor.Right, 118, 44, -126);
        new Button("Privacy policy", terms, Theme.White) { TextSize = Theme.MinTextSize, Clicked = ButtonPrivacyPolicy }.WithTextKey("SETTINGS_PRIVACY")
            .Pin(Anchor.Right, 118, 44);
        OkButton = new Button("OK", sheet, Theme.Green)
        {
            TextSize = Theme.MainButtonTextSize, ClickedWhileDisabled = static () => MessageController.instance?.ShowMessage(Texts.Get("WELCOME/ACCEPT_FIRST")),
        }
            .WithTextKey("WELCOME/START").Pin(Anchor.Bottom, 260, 60, y: -18);
    }

    public static void OpenForNewPlayer(HospitalUIController hub, GameState player)
    {
        if (IsPending && player.hospitalLevel == 1) hub.Popup<WelcomePopupController>().OpenPopup();
    }

    public void OpenPopup(bool isFadeIn = true, bool preservesHovers = false)
    {
        Show(isFadeIn, preservesHovers);
        isTermsAccepted = false;
        // If there are neither terms of service nor a privacy policy, nothing has to be accepted.
        terms.Active = RemoteSettingsManager.TermsOfServiceURL.Length > 0 || RemoteSettingsManager.PrivacyPolicyURL.Length > 0;
        greeting.Size = greeting.Size with { Y = terms.Active ? 70 : 114 };
        acceptToggle.IsOn = !terms.Active;
        ToggleTermsOfServiceAcceptance(acceptToggle.IsOn);
    }

    public void ToggleTermsOfServiceAcceptance(bool isAccepted)
    {
        OkButton.IsDisabled = !isAccepted;
        OkButton.Clicked = isAccepted ? ButtonOK : null;
    }

    public void ButtonOK()
    {
        isTermsAccepted = true;
        Preferences.SetInt(StartOptions.WelcomeAnsweredKey, 1);
        Preferences.Flush();
        Exit();
    }

    public static void ButtonTermsOfServices() => Links.Open(RemoteSettingsManager.TermsOfServiceURL);
    public static void ButtonPrivacyPolicy() => Links.Open(RemoteSettingsManager.PrivacyPolicyURL);

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        base.Exit(hidePopupWithShowMainUI);
        NotificationCenter.Instance.CloseWelcomePopUp.Invoke(new BaseNotificationEventArgs());
    }
}
