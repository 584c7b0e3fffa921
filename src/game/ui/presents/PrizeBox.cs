using static Wendmoor.Balance.BaseGiftableResourceFactory;

namespace Wendmoor.SimpleUI;

/// <param name="GiverName">The name of the player who gave the prize, as rich text; empty if there is none.</param>
public sealed record Prize(BaseGiftableResource Gift, string GiverName = "", string GiverPicture = "");

/// <summary>
/// A box that shows prizes, but doesn't give them to the player. Collect the prizes immediately after removing whatever they came from, so that
/// both changes are saved together:
/// <code>
/// chest.Remove();
/// foreach (var gift in won) gift.Collect(updateCounter: false);
/// SaveSynchronizer.Instance.InstantSave();
/// new PrizeBox(Texts.Get("UNBOXING_TREASURE"), "Case(5)", won).Show();
/// </code>
/// </summary>
/// <param name="Picture">The model of the box, such as "Case(5)" or "Box(goodieBox)".</param>
public sealed record PrizeBox(string Title, string Picture, IReadOnlyList<Prize> Prizes)
{
    static readonly BaseResroucesType[] rewardOrder =
    [
        BaseResroucesType.coin, BaseResroucesType.diamond, BaseResroucesType.positiveEnergy, BaseResroucesType.medicine, BaseResroucesType.decoration,
        BaseResroucesType.booster, BaseResroucesType.exp,
    ];

    /// <summary>Creates a box with one card for each kind of prize. Bundles are split into their contents.</summary>
    public PrizeBox(string title, string picture, IEnumerable<BaseGiftableResource> gifts) : this(title, picture, SortPrizes(gifts)) { }

    /// <summary>A second line of text, such as the day to which the box belongs.</summary>
    public string Note { get; init; } = "";

    /// <summary>Called when the box is opened or skipped, to hand over prizes that the player doesn't own yet.</summary>
    public Action? Opened { get; init; }

    /// <summary>Whether the box counts towards the daily task of opening boxes. It is counted when <see cref="Show"/> is called.</summary>
    public bool CountsForDailyTask { get; init; } = true;

    /// <summary>Called when the player has finished with this box, to continue with whatever comes next.</summary>
    public Action? Closed { get; init; }

    /// <summary>Whether the box is already open, in which case the first card comes at once.</summary>
    public bool IsOpen { get; init; }

    /// <summary>Whether the next box follows immediately, without closing the popup. In the maternity ward, it always does.</summary>
    public bool HasFollowingBox { get; init; }

    /// <summary>Whether the box waits until nothing else needs the player's attention.</summary>
    public bool WaitsForIdle { get; init; }

    /// <summary>Shows the box. If the player is still busy with another box, this one waits for its turn.</summary>
    /// <param name="delay">Seconds to wait first.</param>
    public void Show(float delay = 0)
    {
        if (CountsForDailyTask) DailyTask.ReportProgress(DailyTask.DailyTaskType.CourierPackage);
        if (WaitsForIdle)
            BaseGameState.Display.Show(_ => Routines.Run(
                HospitalUIController.OpenWhenIdle(home => home.Popup<UnboxingPoUpController>().Open(this), isGift: true, delay: delay), realTime: true));
        else if (delay > 0) Routines.RunAfter(delay, ShowNow);
        else ShowNow();
    }

    void ShowNow() => BaseGameState.Display.Show(hub => hub.Popup<UnboxingPoUpController>().Open(this));

    static List<Prize> SortPrizes(IEnumerable<BaseGiftableResource> gifts)
    {
        List<BaseGiftableResource> cards = [];
        foreach (var gift in gifts) Add(gift, times: 1);
        return [.. Enumerable.Reverse(cards).OrderBy(static gift => Array.IndexOf(rewardOrder, gift.rewardType)).Select(static gift => new Prize(gift))];

        void Add(BaseGiftableResource gift, int times)
        {
            var amount = gift.GetGiftAmount() * times;
            if (gift is BundleGiftableResource box)
                foreach (var inner in box.GetBundledGifts()) Add(inner, amount);
            else if (cards.Find(gift.IsSameAs) is { } same) same.SetGiftAmount((int)Math.Min((long)same.GetGiftAmount() + amount, int.MaxValue));
            else cards.Add(gift.Copy(amount));
        }
    }
}
