using static Wendmoor.Balance.BaseGiftableResourceFactory;

namespace Wendmoor.SimpleUI;

/// <param name="From">Whoever gives it, as rich text; empty when nobody does.</param>
/// <param name="Face">The name of that one's picture.</param>
public sealed record Prize(BaseGiftableResource Gift, string From = "", string Face = "");

/// <summary>
/// Something that was won, and is the player's already: unwrapping it only shows it, when its turn comes. So a prize is collected in the
/// step of whatever brought it, and stored with that:
/// <code>
/// chest.Remove();
/// foreach (var gift in won) gift.Collect(updateCounter: false);
/// SaveSynchronizer.Instance.InstantSave();
/// new PrizeBox(Texts.Get("UNBOXING_TREASURE"), "Case(5)", won).Unwrap();
/// </code>
/// </summary>
/// <param name="Picture">The box: "Case(0)" to "Case(13)", or "Box(goodieBox)" and its like.</param>
public sealed record PrizeBox(string Title, string Picture, IReadOnlyList<Prize> Prizes)
{
    static readonly BaseResroucesType[] order =
    [
        BaseResroucesType.coin, BaseResroucesType.diamond, BaseResroucesType.positiveEnergy, BaseResroucesType.medicine, BaseResroucesType.decoration,
        BaseResroucesType.booster, BaseResroucesType.exp,
    ];

    /// <summary>Things of one kind share a card, and what lies in bundles gets cards of its own. Of tools the last one comes first.</summary>
    public PrizeBox(string title, string picture, IEnumerable<BaseGiftableResource> won) : this(title, picture, Sorted(won)) { }

    /// <summary>A second line, as the day for which it is.</summary>
    public string Note { get; init; } = "";

    /// <summary>Hands over what is in it, where that isn't the player's before the lid is off.</summary>
    public Action? Opened { get; init; }

    /// <summary>Whether it is one for the task of opening boxes, in the step that has brought it.</summary>
    public bool Counts { get; init; } = true;

    /// <summary>Goes on with whatever comes next, when everything has been taken.</summary>
    public Action? Closed { get; init; }

    /// <summary>Nobody has to lift the lid: the first card comes at once.</summary>
    public bool IsOpen { get; init; }

    /// <summary>The next box belongs to it and comes in its place.</summary>
    public bool IsFollowed { get; init; }

    /// <summary>Waits until the player looks at nothing but the hospital: for what comes without a click.</summary>
    public bool IsPatient { get; init; }

    /// <summary>Shows it, after those that came before; nothing without a screen.</summary>
    /// <param name="after">Seconds until it is shown.</param>
    public void Unwrap(float after = 0)
    {
        if (Counts) DailyTask.Count(DailyTask.DailyTaskType.CourierPackage);
        if (IsPatient)
            BaseGameState.Display.Show(_ => Routines.Run(
                HospitalUIController.Surprise(home => home.Popup<UnboxingPoUpController>().Open(this), isPresent: true, after: after), realTime: true));
        else if (after > 0) Routines.After(after, Show);
        else Show();
    }

    void Show() => BaseGameState.Display.Show(hub => hub.Popup<UnboxingPoUpController>().Open(this));

    static List<Prize> Sorted(IEnumerable<BaseGiftableResource> won)
    {
        List<BaseGiftableResource> cards = [];
        foreach (var gift in won) Add(gift, 1);
        return [.. Enumerable.Reverse(cards).OrderBy(static gift => Array.IndexOf(order, gift.rewardType)).Select(static gift => new Prize(gift))];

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
