namespace Wendmoor.Lab;

/// <summary>Popups with sample vitamin glasses, so that developers can look at them without playing.</summary>
static class VitaminSampleScreens
{
    public static IEnumerable<(string, Action<BaseUIController>)> All =>
    [
        ("vitamins-in-the-ward", static hub => hub.Popup<MaternityVitaminCollectorPopup>().Open([MakeGlass(id: 0, amount: 3), MakeGlass(id: 1, amount: 8), MakeGlass(id: 2, amount: 0), MakeGlass(id: 3, amount: 6)], masteryLevel: 2)),
        ("vitamin-info", static hub => hub.Popup<VitamineCollectorInfoPopup>().Open(MakeGlass(id: 2, amount: 6.4f), onSuccess: null)),
        ("vitamin-refill", static hub => hub.Popup<VitaminsMakerRefillmentPopup>().Open(MakeGlass(id: 0, amount: 0.3f))),
        ("vitamin-upgrade", static hub => hub.Popup<VitaminsMakerUpgradeConfirmPopUp>().Open(MakeGlass(id: 1, amount: 8), static () => { })),
    ];

    static VitaminCollectorModel MakeGlass(int id, float amount) =>
        VitaminCollectorModel.Read(FormattableString.Invariant($"Vitamins({id})%{amount}%3%72%14"),
            BalanceableFactory.CreateVMFillRatioMultiplier((MasterableProperties?)null))!;
}
