namespace Wendmoor.Seasons;

/// <summary>The season's button on the main screen. It shows one of the season's chests and the time that is left.</summary>
public sealed class EventButton : Component
{
    const int FirstLevelWithSeasons = 8;

    readonly HudButton button;
    readonly GameEventsController seasons;
    readonly Picture picture;
    long shownSeconds = -1;

    public EventButton(HudButton button, GameEventsController seasons)
    {
        this.button = button;
        this.seasons = seasons;
        button.Icon = null;
        picture = new Picture("Chest", button).Fill(9, 4, 9, 14);
        button.Add(this);
        Setup();
    }

    /// <summary>
    /// Makes the button available if there is a season, the player's level is high enough, and they can still buy one of the season's packs.
    /// Otherwise, hides it.
    /// </summary>
    public void Setup()
    {
        var season = seasons.IsAnyEventActive() ? seasons.currentEvent : null;
        button.IsUnlocked = season is not null && Game.Instance.gameState().GetHospitalLevel() >= FirstLevelWithSeasons
            && IAPController.CountRemainingPacks(season.type) > 0;
        if (season is not null) picture.Model = season.ChestResourcePath;
    }

    protected override void OnFrame()
    {
        if (seasons.currentEvent?.GetTimeToEnd() is not { } secondsLeft || secondsLeft == shownSeconds) return;
        shownSeconds = secondsLeft;
        button.TimeLeft = UIController.GetFormattedShortTime((int)Math.Max(secondsLeft, 0)).Trim();
    }
}
