using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Daily;

/// <summary>
/// The button on the main screen that opens the daily quests. It shows today's stars, the number of the day and the remaining time. A badge
/// appears if something is waiting for the player. When the week is over, an animation draws attention to the button.
/// </summary>
sealed class DailyQuestMainButtonUI : Component
{
    readonly HudButton button;
    readonly DailyQuestController quests;
    readonly DailyRewardController calendar;
    readonly Icon[] stars = new Icon[DailyQuest.TASK_PER_DAILY_QUEST];
    readonly Panel timePanel;
    readonly Label dayText, timerText;
    int shownSeconds = -1;

    public DailyQuestMainButtonUI(HudButton button, DailyQuestController quests, DailyRewardController calendar)
    {
        this.button = button;
        this.quests = quests;
        this.calendar = calendar;
        for (var i = 0; i < stars.Length; i++)
            stars[i] = new Icon($"Star {i + 1}", button, Icons.GoldStar) { HasWhiteRim = true, Active = false }
                .Centre(Anchor.Top, 25, 25, (i - 1) * 23, i == 1 ? -1 : 5);
        timePanel = new Panel("Time", button, Theme.Counter) { BlocksPointer = false, Active = false }.Centre(Anchor.Right, 112, 42, 57, -2);
        var calendarPage = new PaintedElement("Leaf", timePanel, PaintCalendarPage).Pin(Anchor.Top, 36, 31, 0, -12);
        dayText = new Label("Day", calendarPage, Theme.TabText).FillWidthAtBottom(18);
        timerText = new Label("Left", timePanel, Theme.Body(Theme.MinTextSize)).FillWidthAtBottom(20, -3, 4);
        timerText.Localise(() => shownSeconds = -1);
        button.Add(this);
    }

    protected override void OnCreated()
    {
        quests.Changed += Refresh;
        quests.StarWon += SpawnStar;
        calendar.Changed += Refresh;
        BaseGameState.OnLevelUp += Refresh;
        Refresh();
    }

    protected override void OnFrame()
    {
        if (!timePanel.Active) return;
        timePanel.Alpha = IsNextToOtherButton() ? 0 : 1;
        if (quests.TimeTillNextDay is var secondsLeft && secondsLeft == shownSeconds) return;
        shownSeconds = secondsLeft;
        timerText.Text = UIController.GetFormattedShortTime(secondsLeft).TrimEnd();
    }

    /// <summary>Whether another button occupies the space where this one would show the time.</summary>
    bool IsNextToOtherButton()
    {
        var ownArea = button.Area;
        foreach (var other in button.Parent!.Children)
            if (other is Element { IsActive: true } element && element.Area.X > ownArea.X
                && MathF.Abs(element.Area.Y - ownArea.Y) < ownArea.Height / 2) return true;
        return false;
    }

    protected override void OnDestroyed()
    {
        quests.Changed -= Refresh;
        quests.StarWon -= SpawnStar;
        calendar.Changed -= Refresh;
        BaseGameState.OnLevelUp -= Refresh;
    }

    public void Refresh()
    {
        button.IsUnlocked = Game.Instance.gameState().GetHospitalLevel() >= DailyFeature.FirstLevelWithQuests;
        var starCount = quests.IsFirstStart || quests.isWeekPassed ? 0 : quests.GetCurrentDailyQuest.GetCompletedTasksCount();
        for (var i = 0; i < stars.Length; i++) stars[i].Active = i < starCount;
        // The third star takes the usual place of the badge.
        button.Badge.VisualOffset = new(0, stars[^1].Active ? 24 : 0);
        timePanel.Active = !quests.IsFirstStart && !quests.isWeekPassed;
        Routines.RunAfter(0.1f, () => { if (button.IsAlive()) button.SetPulsing(quests.isWeekPassed, maxZoom: 1.15f); });
        dayText.Text = $"0{quests.Week.DayCounter + 1}";
        button.Badge.Text = quests.IsFirstStart || quests.NeedsAttention || calendar.CanClaimToday ? "!" : "";
    }

    static void PaintCalendarPage(Painter painter, Vector2 size)
    {
        painter.Box(new Rect(0, 4, size.X, size.Y - 4), new BoxStyle(Fill.Gradient(0xFF8A7A, 0xF2514B), 6));
        painter.Box(new Rect(2, 12, size.X - 4, size.Y - 14), new BoxStyle(Colour.White, 3));
        foreach (var x in (ReadOnlySpan<float>)[9, size.X - 12]) painter.Box(new Rect(x, 0, 3, 9), new BoxStyle(Theme.TextColour, 1.5f));
    }

    void SpawnStar()
    {
        Refresh();
        var star = stars[Math.Clamp(quests.GetCurrentDailyQuest.GetCompletedTasksCount(), 1, stars.Length) - 1];
        star.Animate(0.7f, t => (star.Zoom, star.Angle) = (3 - 2 * t, 360 * t), Ease.Out, channel: nameof(star.Zoom));
        button.RunItemAddedAnimation();
    }
}
