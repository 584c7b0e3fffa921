namespace Wendmoor.Lab;

/// <summary>Popups with sample vitamin glasses, so that developers can look at them without playing.</summary>
static class VitaminSampleScreens
{
    public static IEnumerable<(string, Action<BaseUIController>)> All =>
    [
        ("vitamins-in-the-ward", static hub => hub.Popup<MaternityVitaminCollectorPopup>().Open([Glass(0, 3), Glass(1, 8), Glass(2, 0), Glass(3, 6)], 2)),
        ("vitamin-info", static hub => hub.Popup<VitamineCollectorInfoPopup>().Open(Glass(2, 6.4f), null)),
        ("vitamin-refill", static hub => hub.Popup<VitaminsMakerRefillmentPopup>().Open(Glass(0, 0.3f))),
        ("vitamin-upgrade", static hub => hub.Popup<VitaminsMakerUpgradeConfirmPopUp>().Open(Glass(1, 8), static () => { })),
    ];

    static VitaminCollectorModel Glass(int id, float held) =>
        VitaminCollectorModel.Read(FormattableString.Invariant($"Vitamins({id})%{held}%3%72%14"),
            BalanceableFactory.CreateVMFillRatioMultiplier((MasterableProperties?)null))!;
}
