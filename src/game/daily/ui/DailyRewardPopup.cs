using Wendmoor.Art;
using static Wendmoor.LiveOps.AdsController.AdType;

namespace Wendmoor.Daily;

/// <summary>
/// The page with the login calendar, which has six days and a box for the seventh. Today's reward is taken with a tap, and yesterday's by
/// watching a film.
/// </summary>
sealed class DailyRewardPopup(DailyQuestAndDailyRewardUITabController popup) : Component, ITabControllerClient
{
    const float TileWidth = 142, TileHeight = 224, BoxWidth = 196, Gap = 12;

    readonly RewardTile[] dailyCards = new RewardTile[DailyRewardWeek.Length];
    readonly Icon[] missed = new Icon[DailyRewardWeek.Length], stars = new Icon[DailyRewardWeek.Length];
    readonly Button[] fetch = new Button[DailyRewardWeek.Length];
    Button claim = null!;

    /// <summary>
    /// The calendar whose events the page receives; null while the page is closed. Kept so that the page can unsubscribe from the same calendar.
    /// </summary>
    DailyRewardController? shown;

    static DailyRewardController Calendar => AllFeatures.Of<EveryDay>().Calendar;

    protected override void OnCreated()
    {
        var page = (Element)Object;
        var host = new Panel("Host", page, Theme.PictureWell) { BlocksPointer = false, Clips = true }.Pin(At.TopLeft, 196, 220, 18, 18);
        new LivingPortrait("Doctor", host, "Portrait(Doctor 0 1 0 0 Happy None)").Centre(At.Middle, 214, 214, 0, 6);
        new Label("Info", page, Theme.Sentence) { Wraps = true }.Says("DAILY_REWARD/INFO").Pin(At.TopLeft, 196, 96, 18, 248);
        claim = new Button("Claim", page, Theme.Green) { TextSize = 21, Clicked = ClaimToday }.Pin(At.BottomLeft, 196, 62, 18, -28);

        var days = new Element("Days", page) { Layout = Layout.Grid(3, Gap) }.Pin(At.TopLeft, 3 * (TileWidth + Gap), 2 * (TileHeight + Gap), 230, 18);
        for (var i = 0; i < dailyCards.Length; i++)
        {
            var (day, isBox) = (i, i == dailyCards.Length - 1);
            var tile = dailyCards[i] = new RewardTile($"Day {i + 1}", isBox ? page : days, isBox ? BoxWidth : TileWidth, isBox
                ? 2 * TileHeight + Gap : TileHeight);
            if (isBox) tile.Pin(At.TopRight, BoxWidth, 2 * TileHeight + Gap, -18, 18);
            missed[i] = new Icon("Missed", tile, Signs.Cross) { Recolour = Theme.Red.Face, Stands = true, Active = false }.Centre(At.Middle, 54, 54);
            stars[i] = new Icon("Star", tile, Icons.GoldStar) { Stands = true, Active = false }.Centre(At.TopLeft, 44, 44, 2, 2);
            new Button("Take", tile) { Look = null, Clicked = () => Take(day, fromAdd: false) }.Fill();
            fetch[i] = new Button("Fetch", tile, Theme.Green) { TextSize = 15, Icon = SettingsIcons.Film, Clicked = () => Take(day, fromAdd: false) }
                .Pin(At.Bottom, TileWidth - 16, 46, 0, -8);
            fetch[i].Says("DAILY_REWARD/FETCH");
        }
    }

    public void SetTabContentActive(Action onOpen, Action onFailOpen)
    {
        if (Calendar.Week is null)
        {
            BaseGameState.Display.Say(Texts.Get("UNLOCKS_AT_LEVEL", DailyRewardController.FirstLevel));
            onFailOpen();
            return;
        }
        popup.Title = Texts.Get("DAILY_REWARD/TITLE");
        DeactiveTabContent();
        shown = Calendar;
        shown.Changed += Refresh;
        // The page has to be activated before it can be filled, because its elements are created when it first becomes active.
        onOpen();
        Refresh();
    }

    public void DeactiveTabContent()
    {
        if (shown is null) return;
        shown.Changed -= Refresh;
        shown = null;
    }

    protected override void OnDestroyed() => DeactiveTabContent();

    void Refresh()
    {
        var today = Calendar.GetCurrentDayInWeek();
        for (var day = 0; day < dailyCards.Length; day++)
        {
            var (tile, reward) = (dailyCards[day], Calendar.RewardOf(day));
            tile.Show(NewsTile.PictureOf(reward.GetMainImageForGift()),
                reward is BundleGiftableResource ? Texts.Get(reward.GetLocalizationKey()) : $"x{Texts.Number(reward.GetGiftAmount())}");
            tile.Caption = day == today ? Texts.Get("TODAY") : Texts.Get("DAILY_QUESTS/DAY_X", day + 1);
            (tile.IsCurrent, tile.IsTaken, stars[day].Active) = (day == today, Calendar.IsClaimed(day), day == today);
            if (day < today && !Calendar.CanFetch(day)) tile.Style = Theme.LockedTile;
            missed[day].Active = day < today && !Calendar.IsClaimed(day) && !Calendar.CanFetch(day);
            fetch[day].Active = Calendar.CanFetch(day);
        }
        claim.IsOff = !Calendar.IsSomethingThere;
        claim.ClickedWhileOff = static () => BaseGameState.Display.Say(Texts.Get("DAILY_REWARD_CLAIMED_FLOAT"));
        claim.Says(claim.IsOff ? "DAILY_REWARD/TOMORROW" : "DAILY_REWARD/CLAIM");
    }

    void ClaimToday() => Take(Calendar.GetCurrentDayInWeek(), fromAdd: false);

    void Take(int day, bool fromAdd)
    {
        if (!fromAdd && Calendar.CanFetch(day))
        {
            if (AdsController.instance.IsAdAvailable(rewarded_ad_missed_daily_reward))
                AdsController.instance.ShowAd(rewarded_ad_missed_daily_reward, () => Take(day, fromAdd: true));
            else BaseGameState.Display.Say(Texts.Get("NO_OFFER_AVAILABLE"));
            return;
        }
        if (Calendar.CollectRewardForDay(day, fromAdd) is not { } reward) return;
        SoundsController.Instance.PlayGiftClaim();
        if (reward is BundleGiftableResource)
            new PrizeBox(Texts.Get(reward.GetLocalizationKey()), reward.GetMainImageForGift() ?? "", [reward]) { Counts = false }.Unwrap();
        else reward.SpawnParticle(dailyCards[day].Area.Centre);
    }
}
