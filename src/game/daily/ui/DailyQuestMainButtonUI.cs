using Wendmoor.Art;

namespace Wendmoor.Daily;

/// <summary>The main screen's button: today's stars in an arc above it, and a mark when something can be taken.</summary>
sealed class DailyQuestMainButtonUI : Component
{
    readonly HudButton button;
    readonly DailyQuestController quests;
    readonly DailyRewardController calendar;
    readonly Icon[] stars = new Icon[DailyQuest.TASK_PER_DAILY_QUEST];

    public DailyQuestMainButtonUI(HudButton button, DailyQuestController quests, DailyRewardController calendar)
    {
        (this.button, this.quests, this.calendar) = (button, quests, calendar);
        for (var i = 0; i < stars.Length; i++) stars[i] = new Icon($"Star {i + 1}", button, Icons.GoldStar) { Stands = true, Active = false }.Centre(At.Top, 25, 25, (i - 1) * 23, i == 1 ? -5 : 1);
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

    protected override void OnDestroyed()
    {
        quests.Changed -= Refresh;
        quests.StarWon -= SpawnStar;
        calendar.Changed -= Refresh;
        BaseGameState.OnLevelUp -= Refresh;
    }

    public void Refresh()
    {
        button.IsUnlocked = Game.Instance.gameState().GetHospitalLevel() >= EveryDay.FirstLevelWithQuests;
        var won = quests.IsFirstStart || quests.isWeekPassed ? 0 : quests.GetCurrentDailyQuest.GetCompletedTasksCount();
        for (var i = 0; i < stars.Length; i++) stars[i].Active = i < won;
        button.Badge.Text = quests.IsFirstStart || quests.HasNews || calendar.IsSomethingThere ? "!" : "";
    }

    void SpawnStar()
    {
        Refresh();
        var star = stars[Math.Clamp(quests.GetCurrentDailyQuest.GetCompletedTasksCount(), 1, stars.Length) - 1];
        star.Animate(0.7f, t => (star.Zoom, star.Turn) = (3 - 2 * t, 360 * t), Ease.Soft, channel: nameof(star.Zoom));
        button.RunItemAddedAnimation();
    }
}
