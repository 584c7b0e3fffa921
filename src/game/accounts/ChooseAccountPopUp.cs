using Wendmoor.Art;

namespace Wendmoor.Accounts;

/// <summary>
/// Asks the player which of two hospitals to continue with: the current one, or another one that belongs to the account that is being linked. If
/// the popup is closed without an answer, the account isn't linked.
/// </summary>
public sealed class ChooseAccountPopUp : UIElement
{
    const float CardWidth = 396, CardHeight = 336;

    AccountItemView deviceCard = null!, cloudCard = null!;

    public override UIElementType uiElementType => UIElementType.chooseAccount;

    // A tap beside the popup doesn't close it, because this question is too important to be dismissed by accident.
    public override bool BlocksFadeClicks => true;
    protected override bool MayInterruptPlayer => true;

    /// <summary>The account that the player wants to link, and a hospital that belongs to it. Null while the popup is closed.</summary>
    public AccountManager.UserSaveItem? Item { get; private set; }

    protected override void Build()
    {
        var sheet = MakeFrame(880, 518, "ACCOUNT/CHOOSE_TITLE");
        new Label("Question", sheet, Theme.BodyText) { Wraps = true }.WithTextKey("ACCOUNT/CHOOSE_QUESTION").FillWidthAtTop(50, 14, 76);
        new Button("Info", sheet, Theme.Blue) { IsRound = true, Icon = Symbols.Info, PointerDown = _ => ShowHint() }.Pin(Anchor.TopRight, 44, 44, -22, 17);
        deviceCard = new AccountItemView("Device", sheet, AccountIcons.Device, Theme.Blue, "ACCOUNT/THIS_DEVICE", ChooseCurrentHospital)
            .Pin(Anchor.TopLeft, CardWidth, CardHeight, 22, 74);
        cloudCard = new AccountItemView("Cloud", sheet, AccountIcons.Cloud, Theme.Violet, "ACCOUNT/CLOUD", ChooseAccountHospital)
            .Pin(Anchor.TopRight, CardWidth, CardHeight, -22, 74);
    }

    static void ShowHint() => TextTooltip.Open(Texts.Get("ACCOUNT/CHOOSE_HINT"), shifted: false);

    public void Open(AccountManager.UserSaveItem item)
    {
        Item = item;
        var player = Game.Instance.gameState();
        deviceCard.SetData(player.GetHospitalName(), player.GetHospitalLevel(), GameState.Get().Coins, Texts.Get("ACCOUNT/PLAYED_NOW"));
        cloudCard.SetData(item.Save.HospitalName, item.Save.Level, item.Save.CoinAmount, AccountItemView.FormatLastPlayed(item.Save.saveDateTime));
        Show();
    }

    /// <summary>Continues with the account's hospital. The current hospital isn't deleted.</summary>
    public void ChooseAccountHospital() => ConfirmChoice(Item!);

    /// <summary>Links the account to the current hospital. The hospital that belonged to the account isn't deleted.</summary>
    public void ChooseCurrentHospital() => ConfirmChoice(Item! with { SaveID = CognitoEntry.SaveID!, Level = Game.Instance.gameState().GetHospitalLevel() });

    /// <summary>
    /// Closes the popup. If the question wasn't answered, the player is signed out, so that they can sign in again, perhaps as somebody else.
    /// </summary>
    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        base.Exit(hidePopupWithShowMainUI);
        if (Item is not null) AccountManager.GetService(Item).SignOut();
        Item = null;
    }

    void ConfirmChoice(AccountManager.UserSaveItem chosen)
    {
        Item = null;
        Exit();
        AccountManager.Instance.ForceConnect(chosen);
    }
}
