using Wendmoor.Art;

namespace Wendmoor.Partners;

/// <summary>Invites players to try a partner's game while a campaign is running.</summary>
sealed class PartnerPromotion : Feature
{
    static CrossPromotionController Campaign => CrossPromotionController.instance;

    HudButton? button;

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings =>
    [
        (DecisionPoint.partner_cross_promotion_config, parameters =>
        {
            CrossPromotionController.InitializeCampaign(parameters);
            // The button may already be on the screen when these settings arrive.
            Refresh();
        }),
    ];

    public override void SetUpMainScreen(HospitalUIController hub)
    {
        if (Campaign.Partner.Name.Length == 0) return;
        button = hub.MainScreen.AddButton(HudPlace.Right, "Partner", Theme.Green, Icons.Gift, "PARTNER/BUTTON", () => hub.Popup<CrossPromotionPopup>().Show());
        Refresh();
        Campaign.CrossPromotionStateChanged += Refresh;
    }

    public override void ReadAfterRooms(LoadContext context) => Refresh();

    public override void LeaveScene() => Campaign.CrossPromotionStateChanged -= Refresh;

    void Refresh()
    {
        if (button.IsAlive()) button.IsUnlocked = Campaign.ShouldShowCrossPromotion();
    }

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("partner", static hub =>
        {
            Campaign.Partner = new("Larkspur Lanes", Application: "", Page: "", DiamondReward: 10);
            hub.Popup<CrossPromotionPopup>().Show();
        }),
    ];
}
