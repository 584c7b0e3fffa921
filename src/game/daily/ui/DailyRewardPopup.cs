using Wendmoor.Art;
using static Wendmoor.LiveOps.AdsController.AdType;

namespace Wendmoor.Daily;

/// <summary>
/// The page with the login calendar, which has six days and a box for the seventh. Today's reward is taken with a tap. If yesterday's was missed,
/// the player can still get it by watching a film, unless a new week has begun.
/// </summary>
sealed class DailyRewardPopup(DailyQuestAndDailyRewardUITabController popup) : Component, ITabControllerClient
{
    const float TileWidth = 142, TileHeight = 224, BoxWidth = 196, Gap = 12;

    readonly RewardTile[] dailyCards = new RewardTile[DailyRewardWeek.Length];
    readonly Icon[] missedMarks = new Icon[DailyRewardWeek.Length], stars = new Icon[DailyRewardWeek.Length];
    readonly Button[] claimMissedButtons = new Button[DailyRewardWeek.Length];
    Button claimButton = null!;

    /// <summary>
    /// The calendar whose events the page receives; null while the page is closed. It is kept so that the page can unsubscribe from the same
    /// calendar.
    /// </summary>
    DailyRewardController? subscribedCalendar;

    static DailyRewardController Calendar => AllFeatures.Get<DailyFeature>().Calendar;

    protected override void OnCreated()
    {
        var page = (Element)Object;
        var host = new Panel("Host", page, Theme.PictureWell) { BlocksPointer = false, ClipsChildren = true }.Pin(Anchor.TopLeft, 196, 220, 18, 18);
        new AnimatedPortrait("Doctor", host, "Portrait(Doctor 0 1 0 0 Happy None)").Centre(Anchor.Middle, 214, 214, 0, 6);
        new Label("Info", page, Theme.BodyText) { Wraps = true }.WithTextKey("DAILY_REWARD/INFO").Pin(Anchor.TopLeft, 196, 96, 18, 248);
        claimButton = new Button("Claim", page, Theme.Green) { TextSize = 21, Clicked = ClaimToday }.Pin(Anchor.BottomLeft, 196, 62, 18, -28);

        var days = new Element("Days", page) { Layout = Layout.Grid(3, Gap) }.Pin(Anchor.TopLeft, 3 * (TileWidth + Gap), 2 * (TileHeight + Gap), 230, 18);
        for (var i = 0; i < dailyCards.Length; i++)
        {
            var day = i;
            var isBox = i == dailyCards.Length - 1;
            var width = isBox ? BoxWidth : TileWidth;
            var height = isBox ? 2 * TileHeight + Gap : TileHeight;
            var tile = dailyCards[i] = new RewardTile($"Day {i + 1}", isBox ? page : days, width, height);
            if (isBox) tile.Pin(Anchor.TopRight, width, height, -18, 18);
            missedMarks[i] = new Icon("Missed", tile, Symbols.Cross) { Recolour = Theme.Red.Face, HasWhiteRim = true, Active = false }.Centre(Anchor.Middle, 54, 54);
            stars[i] = new Icon("Star", tile, Icons.GoldStar) { HasWhiteRim = true, Active = false }.Centre(Anchor.TopLeft, 44, 44, 2, 2);
            new Button("Take", tile) { Colours = null, Clicked = () => ClaimReward(day, fromAdd: false) }.Fill();
            claimMissedButtons[i] = new Button("Fetch", tile, Theme.Green) { TextSize = 15, Icon = SettingsIcons.Film, Clicked = () => ClaimReward(day, fromAdd: false) }
                .Pin(Anchor.Bottom, TileWidth - 16, 46, 0, -8);
            claimMissedButtons[i].WithTextKey("DAILY_REWARD/FETCH");
        }
    }

    public void SetTabContentActive(Action onOpen, Action onFailOpen)
    {
        if (Calendar.Week is null)
        {
            BaseGameState.Display.ShowMessage(Texts.Get("UNLOCKS_AT_LEVEL", DailyRewardController.FirstLevel));
            onFailOpen();
            return;
        }
        popup.Title = Texts.Get("DAILY_REWARD/TITLE");
        DeactiveTabContent();
        subscribedCalendar = Calendar;
        subscribedCalendar.Changed += Refresh;
        // The page has to be activated before it can be filled, because its elements are created when it first becomes active.
        onOpen();
        Refresh();
    }

    public void DeactiveTabContent()
    {
        if (subscribedCalendar is null) return;
        subscribedCalendar.Changed -= Refresh;
        subscribedCalendar = null;
    }

    protected override void OnDestroyed() => DeactiveTabContent();

    void Refresh()
    {
        var today = Calendar.GetCurrentDayInWeek();
        for (var day = 0; day < dailyCards.Length; day++)
        {
            var tile = dailyCards[day];
            var reward = Calendar.GetReward(day);
            tile.Show(PictureTile.CreatePicture(reward.GetMainImageForGift()),
                reward is BundleGiftableResource ? Texts.Get(reward.GetLocalizationKey()) : $"x{Texts.FormatNumber(reward.GetGiftAmount())}");
            tile.Caption = day == today ? Texts.Get("TODAY") : Texts.Get("DAILY_QUESTS/DAY_X", day + 1);
            tile.IsCurrent = day == today;
            tile.IsTaken = Calendar.IsClaimed(day);
            stars[day].Active = day == today;
            if (day < today && !Calendar.CanClaimMissed(day)) tile.Style = Theme.LockedTile;
            missedMarks[day].Active = day < today && !Calendar.IsClaimed(day) && !Calendar.CanClaimMissed(day);
            claimMissedButtons[day].Active = Calendar.CanClaimMissed(day);
        }
        claimButton.IsDisabled = !Calendar.CanClaimToday;
        claimButton.ClickedWhileDisabled = static () => BaseGameState.Display.ShowMessage(Texts.Get("DAILY_REWARD_CLAIMED_FLOAT"));
        claimButton.WithTextKey(claimButton.IsDisabled ? "DAILY_REWARD/TOMORROW" : "DAILY_REWARD/CLAIM");
    }

    void ClaimToday() => ClaimReward(Calendar.GetCurrentDayInWeek(), fromAdd: false);

    void ClaimReward(int day, bool fromAdd)
    {
        if (!fromAdd && Calendar.CanClaimMissed(day))
        {
            if (AdsController.instance.IsAdAvailable(rewarded_ad_missed_daily_reward))
                AdsController.instance.ShowAd(rewarded_ad_missed_daily_reward, () => ClaimReward(day, fromAdd: true));
            else BaseGameState.Display.ShowMessage(Texts.Get("NO_OFFER_AVAILABLE"));
            return;
        }
        if (Calendar.CollectRewardForDay(day, fromAdd) is not { } reward) return;
        SoundsController.Instance.PlayGiftClaim();
        if (reward is BundleGiftableResource)
            new PrizeBox(Texts.Get(reward.GetLocalizationKey()), reward.GetMainImageForGift() ?? "", [reward]) { CountsForDailyTask = false }.Show();
        else reward.SpawnParticle(dailyCards[day].Area.Centre);
    }
}
