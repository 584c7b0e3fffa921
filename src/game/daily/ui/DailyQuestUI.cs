using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Daily;

/// <summary>
/// A card for one day of the week. Depending on the day, it shows a question mark, a clock with the stars, a present to open, or only the stars.
/// </summary>
sealed class DailyQuestUI : Panel
{
    public const float Width = 117, Height = 146;
    const float DaySeconds = 86_400;

    enum State { Completed, InProgress, CollectReward, Upcoming }

    readonly Label caption, openText;
    readonly Element starContainer;
    readonly Icon[] stars = new Icon[DailyQuest.TASK_PER_DAILY_QUEST];
    readonly Icon questionmark, clock, clockFill, clockHandTotal, clockHandSeconds;
    readonly Picture rewardPicture;
    State state;
    int wonStarCount;
    float secondsUntilSparks;

    public DailyQuestUI(string name, SceneObject parent, Action clicked) : base(name, parent, Theme.Tile)
    {
        Size = new(Width, Height);
        caption = new Label("Day", this, Theme.Bold(16)).FillWidthAtTop(24, 6, 6);
        questionmark = new Icon("Unknown", this, Symbols.Question) { Recolour = Theme.LineColour }.Centre(Anchor.Middle, 66, 66, 0, 4);
        clock = new Icon("Clock", this, DailyIcons.ClockFace).Centre(Anchor.Middle, 70, 70, 0, -6);
        clockFill = new Icon("Passed", clock, DailyIcons.ClockSector).Fill();
        clockHandTotal = new Icon("Day's hand", clock, DailyIcons.DayHand).Centre(Anchor.Middle, 70, 70);
        clockHandSeconds = new Icon("Second hand", clock, DailyIcons.SecondHand).Centre(Anchor.Middle, 70, 70);
        rewardPicture = new Picture("Present", this).Centre(Anchor.Middle, 88, 88, 0, -4);
        openText = new Label("Open", this, Theme.Outlined(17, Theme.Green.Outline)).WithTextKey("GIFT_BOXES_OPEN").FillWidthAtBottom(26, -10, 4);
        starContainer = new Element("Stars", this) { Layout = Layout.Row(2, along: Align.Centre) }.FillWidthAtBottom(34, -8, 4);
        for (var i = 0; i < stars.Length; i++) stars[i] = new Icon($"Star {i + 1}", starContainer, Icons.GoldStar).Sized(33, 33);
        new Button("Take", this) { Colours = null, Clicked = clicked, PointerDown = _ => ShowTooltip() }.Fill();
    }

    public Vector2 GetStarPosition(int star) => stars[star].Area.Centre;

    /// <param name="today">The number of today's quest, counted from 0.</param>
    /// <param name="hidesStars">Whether the stars are about to fly to the card.</param>
    public void Init(DailyQuest quest, int day, int today, bool hidesStars = false)
    {
        wonStarCount = quest.GetCompletedTasksCount();
        state = day > today ? State.Upcoming
            : day == today && !quest.IsCompleted ? State.InProgress : quest.HasUnclaimedReward && !hidesStars ? State.CollectReward : State.Completed;
        caption.Text = day == today ? Texts.Get("DAILY_QUESTS/TODAY") : Texts.Get("DAILY_QUESTS/DAY_X", day + 1);
        Style = day == today ? Theme.HighlightedTile : state == State.Completed ? Theme.LockedTile : Theme.Tile;
        Zoom = day == today ? 1.1f : 1;
        questionmark.Active = state == State.Upcoming;
        clock.Active = state == State.InProgress;
        rewardPicture.Active = state == State.CollectReward;
        openText.Active = state == State.CollectReward;
        starContainer.Active = state is State.Completed or State.InProgress;
        // Without a clock above them, the stars are further up.
        starContainer.Offset = new Vector2(0, state == State.Completed ? -44 : -8);
        rewardPicture.Model = RewardPackage.GetModelName(RewardPackage.RewardQuality.Starx1 + Math.Clamp(wonStarCount, 1, 3) - 1);
        for (var i = 0; i < stars.Length; i++) ShowStar(i, i < wonStarCount && !hidesStars);
    }

    public void ShowStar(int star, bool isWon)
    {
        stars[star].IsGrey = !isWon;
        stars[star].Alpha = isWon ? 1 : 0.3f;
    }

    public void ShowStarArrival(int star)
    {
        ShowStar(star, isWon: true);
        stars[star].Animate(Durations.Appear, t => stars[star].Zoom = 1.6f - 0.6f * t, Ease.OutBack, channel: nameof(Zoom));
    }

    public void UpdateClockAndSparks(int secondsLeft)
    {
        if (state == State.InProgress)
        {
            clockFill.FillAmount = MathF.Round((1 - secondsLeft / DaySeconds) * 200) / 200;
            clockHandTotal.Angle = 360 * clockFill.FillAmount;
            clockHandSeconds.Angle = -6 * (secondsLeft % 60);
        }
        if (state != State.CollectReward || (secondsUntilSparks -= Engine.Current.Clock.RealDelta) > 0) return;
        Sparks.FlyFrom(rewardPicture);
        // Each star that the player has won doubles how often sparks appear.
        secondsUntilSparks = 2f / (1 << wonStarCount);
    }

    void ShowTooltip()
    {
        if (state == State.CollectReward) return;
        TextTooltip.Open(Texts.Get(state switch
        {
            State.Completed => "DAILY_QUESTS/TOOLTIP_FINISHED",
            State.InProgress => "DAILY_QUESTS/TOOLTIP_IN_PROGRESS",
            _ => "DAILY_QUESTS/TOOLTIP_UPCOMING",
        }), shifted: true);
    }
}
