using Wendmoor.Art;

namespace Wendmoor.Accounts;

/// <summary>Invites the player to link a Facebook account, or one at another provider if Facebook isn't available.</summary>
public sealed class ConnectFBPopupController : UIElement
{
    static SocialServiceType Service => SocialServiceType.Facebook.IsAvailable() ? SocialServiceType.Facebook : SocialServiceType.GooglePlayGames;

    public override UIElementType uiElementType => UIElementType.connectFb;

    Icon cloudIcon = null!;
    Panel rewardPanel = null!;

    protected override void Build()
    {
        var sheet = MakeFrame(540, 420, "ACCOUNT/INVITE_TITLE");
        cloudIcon = new Icon("Cloud", sheet, AccountIcons.Cloud) { HasWhiteRim = true }.Pin(Anchor.Top, 132, 132, -84, 2);
        new Icon("Hospital", cloudIcon, Icons.Clinic) { HasWhiteRim = true }.Centre(Anchor.Middle, 60, 60, 0, 2);
        rewardPanel = new Panel("Reward", sheet, Theme.HighlightedTile) { BlocksPointer = false }.Pin(Anchor.Top, 116, 100, 78, 20);
        new Icon("Diamond", rewardPanel, Icons.Diamond).Fill(14, 8, 14, 36);
        new Label("Amount", rewardPanel, Theme.HighlightedText) { Text = $"+ {ConnectionReward.DiamondAmount}" }.FillWidthAtBottom(30, -4);
        new Label("Text", sheet, Theme.BodyText) { Wraps = true }.WithTextKey("ACCOUNT/INVITE_TEXT").FillWidthAtTop(70, 134, 34);
        new Button("Sign in", sheet, Theme.Blue) { Clicked = ConnectWithFB }.WithTextKey($"ACCOUNT/LINK_{Service}").Pin(Anchor.Bottom, 330, 58, y: -76);
        new Button("Don't remind", sheet, Theme.White) { TextSize = 16, Clicked = DontRemind }.WithTextKey("ACCOUNT/DONT_REMIND").Pin(Anchor.Bottom, 240, 46, y: -18);
    }

    protected override void OnEnabled()
    {
        rewardPanel.Active = ConnectionReward.IsAvailable;
        cloudIcon.Offset = cloudIcon.Offset with { X = rewardPanel.Active ? -84 : 0 };
    }

    /// <summary>Whether an account can be linked, and the player has neither linked one before nor declined further reminders.</summary>
    public static bool ShouldInvite => Service.IsAvailable() && !AccountManager.Instance.IsConnected(Service)
        && !Game.Instance.gameState().IsNoMoreRemindFBConnection() && !Game.Instance.gameState().IsEverLoggedInFB();

    public void ConnectWithFB()
    {
        Exit();
        AccountManager.Instance.Connect(Service, SocialEntryPoint.FBPopUp);
    }

    public void DontRemind()
    {
        Game.Instance.gameState().SetNoMoreRemindFBConnection(true);
        SaveSynchronizer.Instance.InstantSave();
        Exit();
        if (AreaMapController.Map?.FindBuilding("Pharmacy") is { IsOpened: true } pharmacy) pharmacy.Clicked();
    }
}
