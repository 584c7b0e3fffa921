using Wendmoor.Art;
using static Wendmoor.LiveOps.AdsController.AdType;

namespace Wendmoor.Daily;

/// <summary>
/// Lets the player replace a task. The first replacement of a day is free for players who watch a film, if one is available. Otherwise, a
/// replacement costs diamonds.
/// </summary>
public sealed class ReplaceDailyTaskPopup : UIElement
{
    Picture picture = null!;
    Label taskInfo = null!;
    Button buyButton = null!;
    DailyTask? currentDailyTask;
    bool isAdAvailable;

    static DailyQuestController Quests => AllFeatures.Get<DailyFeature>().Quests;

    public override UIElementType uiElementType => UIElementType.replaceDailyTask;

    protected override void Build()
    {
        var sheet = MakeFrame(500, 430, "DAILY_QUESTS/DQ_CHANGE_TASK_TITLE");
        var well = new Panel("Well", sheet, Theme.PictureWell) { BlocksPointer = false }.FillWidthAtTop(140, 16, 16).AddGlow();
        picture = new Picture("Picture", well).Centre(Anchor.Middle, 130, 130);
        taskInfo = new Label("Task", sheet, Theme.Bold(19)) { Wraps = true }.FillWidthAtTop(52, 164, 24);
        new Label("Question", sheet, Theme.BodyText) { Wraps = true }.WithTextKey("DAILY_QUESTS/REPLACE_INFO").FillWidthAtTop(44, 218, 24);
        buyButton = new Button("Replace", sheet) { TextSize = Theme.MainButtonTextSize, Clicked = BuyTaskReplacement }.Pin(Anchor.Bottom, 240, 60, 0, -18);
    }

    public void Open(DailyTask task)
    {
        currentDailyTask = task;
        picture.Model = task.GetPicture();
        taskInfo.Text = task.GetDescription();
        CheckAdsAvailability();
        Show();
    }

    /// <summary>
    /// A film is only offered if more than this number of seconds is left until the next day. Otherwise, the task might be gone when the film
    /// ends.
    /// </summary>
    const int MinSecondsForFilm = 60;

    static bool IsFilmOffered =>
        Quests.GetReplacementCost() == 1 && Quests.TimeTillNextDay > MinSecondsForFilm && AdsController.instance.IsAdAvailable(rewarded_ad_dailyquest);

    void CheckAdsAvailability()
    {
        isAdAvailable = IsFilmOffered;
        buyButton.SetCurrency(isAdAvailable ? null : ResourceType.Diamonds);
        if (isAdAvailable) buyButton.Icon = SettingsIcons.Film;
        buyButton.Text = isAdAvailable ? Texts.Get("FREE") : Texts.FormatNumber(Quests.GetReplacementCost());
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsVisible) return;
        // The day may end while the player is still deciding.
        if (currentDailyTask is { } task && !Quests.CanReplace(task)) Exit();
        else if (isAdAvailable != IsFilmOffered) CheckAdsAvailability();
    }

    void BuyTaskReplacement()
    {
        if (currentDailyTask is not { } task) return;
        if (isAdAvailable) AdsController.instance.ShowAd(rewarded_ad_dailyquest, () => ReplaceTask(task));
        else new DiamondOffer(Quests.GetReplacementCost(), EconomySource.DailyQuestTaskReplace)
        {
            IsValid = () => IsVisible && currentDailyTask == task && Quests.CanReplace(task), Deliver = () => ReplaceTask(task),
        }.Buy(this);
    }

    void ReplaceTask(DailyTask task)
    {
        Quests.ReplaceCurrentDailyTask(task);
        if (IsVisible && currentDailyTask == task) Exit();
    }
}
