using Wendmoor.Art;
using Wendmoor.Platform.Services;
using Wendmoor.TutorialChain;
using Wendmoor.TutorialSystem;
using TutorialController = Wendmoor.TutorialSystem.TutorialController;

namespace Wendmoor.Tests.Tutorials;

/// <summary>Tests of newspapers and other pages that aren't part of the tutorial's sequence.</summary>
public sealed class TutorialPageTests : IDisposable
{
    readonly TestHospital game = new();
    HospitalTutorialController chain = null!;
    TutorialController tutorialController = null!;
    SceneObject? tutorial;

    public TutorialPageTests()
    {
        GamePictures.Register(Engine.Current.Pictures);
        UIController.CreateHospitalUI();
        // Set this only now, because CreateHospitalUI would otherwise create a tutorial as well.
        TutorialStatus.IsTutorialAvailable = true;
        GameState.Get().LoadData(new Save { Level = 9, maxGameVersion = Device.GameVersion });
        StartTutorial(CompletedPages);
    }

    const string CompletedPages = "NL_newspaper_lvl_10*True*NL_lvl_10_wise_2*True*";

    public void Dispose() => game.Dispose();

    void StartTutorial(string saved)
    {
        tutorial?.Destroy();
        game.PlaySeconds(0.1f);
        tutorial = new SceneObject("Tutorial", UIController.get.Object);
        var presenter = TutorialPresenter.AddTo(tutorial, TutorialScript.Read());
        chain = presenter.Chain;
        tutorialController = presenter.Controller;
        tutorialController.LoadNonLinearStepsCompletion(saved);
        tutorialController.Init(StepTag.level_12);
        chain.ShowUnreadPages();
        game.PlaySeconds(0.1f);
    }

    string SavedCompletion => tutorialController.GetParsedNonLinearCompletion();

    static void ReachLevel(int level) => NotificationCenter.Instance.LevelReachedAndClosedNonLinear.Invoke(new LevelReachedAndClosedEventArgs(level));

    static (int Diamonds, int Experience) Rewards => (GameState.Get().GetDiamondAmount(), GameState.Get().GetExperienceAmount());

    /// <returns>The pages that were closed with a click within 15 seconds.</returns>
    List<StepTag?> ClickThroughPages()
    {
        var pages = new List<StepTag?>();
        for (var seconds = 0; seconds < 15; seconds++)
        {
            game.PlaySeconds(1);
            if (TutorialUIController.Instance is not { FullscreenTutorialMode: true } ui) continue;
            pages.Add(ui.fullscreenPopUp.ShownStep);
            ui.OnPointerClick();
        }
        return pages;
    }

    [Fact]
    public void A_page_that_becomes_due_while_another_is_open_follows_it_and_each_pays_once()
    {
        var initialRewards = Rewards;
        ReachLevel(11);
        NotificationCenter.Instance.BoostersPopUpOpen.Invoke(new BaseNotificationEventArgs());
        Assert.Equal([StepTag.NL_boosters, StepTag.NL_newspaper_lvl_11], ClickThroughPages());
        Assert.Equal((initialRewards.Diamonds + 1, initialRewards.Experience + 15), Rewards);
        StartTutorial(SavedCompletion);
        ReachLevel(11);
        Assert.Empty(ClickThroughPages());
        Assert.Equal((initialRewards.Diamonds + 1, initialRewards.Experience + 15), Rewards);
    }

    [Fact]
    public void Delayed_pages_cover_no_popup_and_a_box_is_only_explained_while_it_is_ready()
    {
        var notifyBoxReady = () => NotificationCenter.Instance.GiftReady.Invoke(new BaseNotificationEventArgs());
        chain.SetStep(StepTag.kids_arrow);
        game.PlaySeconds(1);
        ReachLevel(11);
        notifyBoxReady();
        game.PlaySeconds(3);
        var popup = UIController.get.Popup<DailyReportPopUp>();
        popup.Open();
        game.PlaySeconds(1);
        chain.SetStep(StepTag.level_14);
        Assert.Empty(ClickThroughPages());
        popup.Exit();
        Assert.Equal([StepTag.NL_newspaper_lvl_11], ClickThroughPages());
        notifyBoxReady();
        Assert.Equal([StepTag.NL_gifts], ClickThroughPages());
    }

    [Fact]
    public void The_tenth_decoration_for_the_patio_is_in_the_newspaper()
    {
        static SampleHospital.SampleObject CreateLantern(int number) => new("patio_lantern", 45 + number % 5, 38 + number / 5 * 2, Rotation.North);
        SampleHospital.PlaceObjects(Enumerable.Range(0, 9).Select(CreateLantern));
        Assert.Empty(ClickThroughPages());
        SampleHospital.PlaceObjects([CreateLantern(9)]);
        Assert.Equal([StepTag.NL_newspaper_patio_decos], ClickThroughPages());
    }

    [Theory]
    [InlineData("Yes", true)]
    [InlineData("No", false)]
    public void A_question_is_asked_again_until_it_is_answered(string answer, bool isWanted)
    {
        var reminders = LocalNotificationController.Instance;
        foreach (var group in reminders.notificationGroups.SwitchableGroups) if (group.AllowNotificationSend) group.ToggleSettings();
        NotificationCenter.Instance.PushNotificationsDisabled.Invoke(new BaseNotificationEventArgs());
        Assert.Empty(ClickThroughPages());
        // Neither pressing Escape nor closing the program answers the question.
        TutorialUIController.Instance!.BackButtonClicked();
        StartTutorial(SavedCompletion);
        game.PlaySeconds(5);
        Assert.Equal(StepTag.NL_push_disabled, TutorialUIController.Instance!.fullscreenPopUp.ShownStep);
        Platform.Ui.KeyboardNavigation.Press(Engine.Current.Ui.Find($"Answers/{answer}")!);
        game.PlaySeconds(1);
        Assert.Equal(!isWanted, reminders.IsAllNotificationsOff());
        StartTutorial(SavedCompletion);
        game.PlaySeconds(5);
        Assert.Null(TutorialUIController.Instance!.fullscreenPopUp.ShownStep);
    }

    [Theory]
    [InlineData(-1)]    // the level was still being celebrated
    [InlineData(0)]
    [InlineData(2)]
    public void A_page_that_was_not_read_appears_again_after_a_restart(int seconds)
    {
        var initialRewards = Rewards;
        if (seconds >= 0) ReachLevel(11);
        game.PlaySeconds(seconds);
        GameState.Get().hospitalLevel = 11;
        StartTutorial(SavedCompletion);
        Assert.Equal([StepTag.NL_newspaper_lvl_11], ClickThroughPages());
        Assert.Equal((initialRewards.Diamonds + 1, initialRewards.Experience + 15), Rewards);
        Assert.Contains("NL_newspaper_lvl_11*True*", SavedCompletion);
    }

    /// <summary>The game can be closed at any moment, so the booster must always be saved together with the fact that the page has been read.</summary>
    [Fact]
    public void The_old_doctors_booster_is_never_lost_between_his_page_and_the_save()
    {
        GameState.Get().hospitalLevel = 10;
        StartTutorial("NL_newspaper_lvl_10*Unread*");
        for (var steps = 0; steps < 600; steps++)
        {
            Engine.Current.Step();
            Assert.Equal(SavedCompletion.Contains("NL_lvl_10_wise_2*True*", StringComparison.Ordinal) ? 1 : 0, BoosterManager.Instance.boosterStorage[1]);
            if (TutorialUIController.Instance is { FullscreenTutorialMode: true } ui) ui.OnPointerClick();
        }
        Assert.Equal(1, BoosterManager.Instance.boosterStorage[1]);
    }

    [Fact]
    public void Players_who_switch_the_guide_on_again_see_the_pages_without_rewards_again()
    {
        StartTutorial("NL_boosters*True*NL_newspaper_lvl_11*True*NL_newspaper_lvl_13*Unread*NL_lvl_10_wise_2*True*");
        var script = TutorialScript.Read();
        tutorialController.Completion.ResetDone(tag => !script[tag].HasReward);
        Assert.Contains("NL_boosters*False*", SavedCompletion);
        Assert.Contains("NL_newspaper_lvl_11*True*NL_newspaper_lvl_13*Unread*", SavedCompletion);
        Assert.Contains("NL_lvl_10_wise_2*True*", SavedCompletion);
    }

    [Fact]
    public void Without_the_guide_no_page_appears_and_none_is_lost()
    {
        TutorialStatus.ShowTutorials = false;
        ReachLevel(11);
        Assert.Empty(ClickThroughPages());
        Assert.Contains("NL_newspaper_lvl_11*False*", SavedCompletion);
    }
}
