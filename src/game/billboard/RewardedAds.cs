namespace Wendmoor.Billboard;

/// <summary>Adds the cinema wall beside the street, and the shop's offer of coins for watching a film.</summary>
sealed class RewardedAds : Feature
{
    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(BillboardAd), static () => new BillboardAd())];

    /// <summary>This feature belongs to all scenes, because the shop offers films in each of them.</summary>
    public override Scenes Scenes => Scenes.All;

    public override void SetUpMainScreen(BaseUIController hub) => AdsController.instance.ShowCoinOffer = hub.Popup<BillboardAdPopUp>().OpenForCoins;
    public override void LeaveScene() => AdsController.instance.ShowCoinOffer = null;

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => [DailyTask.DailyTaskType.TapOnAddBillboard];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("billboard", static hub => hub.Popup<BillboardAdPopUp>().Open(billboard: null)),
        ("billboard-reward", static hub =>
        {
            var popup = hub.Popup<BillboardAdPopUp>();
            popup.Open(billboard: null);
            Routines.RunAfter(0.5f, () => popup.ShowRewardContent(rewardAmount: 1));
        }),
        ("billboard-coins", static hub => hub.Popup<BillboardAdPopUp>().OpenForCoins()),
        ("film", static hub => hub.Popup<FilmPopUp>().Open(seconds: 60, onWatched: static () => { }, onCancelled: null)),
    ];
}
