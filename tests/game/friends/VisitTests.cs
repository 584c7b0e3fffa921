using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Tests.Friends;

public sealed class VisitTests : FullGameTest
{
    static VisitingController Visits => VisitingController.Instance;
    static GameState Player => GameState.Get();
    static bool HasObject(string tag) => AreaMapController.Map!.FindRotatableObjectExist(tag);

    static Wendmoor.Hospital.Save SaveNeighbour(string id, int level = 9, string version = "260", string tutorialStep = "zero")
    {
        var record = SaveLoadController.GenerateDefaultSave();
        record.version = version;
        record.TutorialStepTag = tutorialStep;
        record.ID = id;
        record.HospitalName = "Willow Hill";
        record.Level = level;
        record.CoinAmount = 9;
        record.ClinicObjectsData = ["BlueDoc$(24,38)/East/working/null"];
        var saving = SaveConnector.SaveAsync(record);
        WaitUntil(() => saving.IsCompleted);
        return record;
    }

    static void VisitHospital(string id)
    {
        Visits.Visit(id, OpenPharmacy: false);
        WaitUntil(() => !Visits.VisitingScheduled && !Visits.RestoringScheduled);
    }

    static void ReturnHome()
    {
        Visits.Restore();
        WaitUntil(() => !Visits.RestoringScheduled);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_visit_changes_nothing_at_home_except_what_was_earned_even_after_a_kill(bool isKilled)
    {
        RunGame(() =>
        {
            var visits = new DailyTask(DailyTask.DailyTaskType.VisitOtherHospitals, goal: 3);
            visits.AddListener();
            SaveNeighbour("anna");
            SaveNeighbour("bert", level: 12);
            var saveBeforeVisit = SaveSynchronizer.Instance.UpdateRecord()!;
            var clinicObjects = saveBeforeVisit.ClinicObjectsData;
            var coins = Player.Coins;
            VisitHospital("anna");
            // The player visits the next hospital directly from the first one.
            VisitHospital("bert");
            Assert.Equal((true, true, false, "bert", 12),
                (VisitingController.Visiting, HasObject("BlueDoc"), HasObject("2xBedsRoom"), UIController.get.Visit?.UserID, UIController.get.Visit?.Level));
            Player.AddCoins(70, EconomySource.GiftReward, updateCounter: false);
            SaveSynchronizer.Instance.InstantSave();
            Step(6);
            Assert.Equal((2, coins + 70), (visits.taskProgressCounter, Player.Coins));
            if (isKilled) return;
            ReturnHome();
            Assert.Equal((false, null), (VisitingController.Visiting, UIController.get.Visit));
            Assert.Equal(clinicObjects, SaveSynchronizer.Instance.UpdateRecord()!.ClinicObjectsData);
            SaveSynchronizer.Instance.InstantSave();
            Step(6);
        });
        RunGame(() =>
        {
            Assert.Equal((720, true, false), (Player.Coins, HasObject("2xBedsRoom"), HasObject("BlueDoc")));
            var neighbour = SaveConnector.LoadAsync("anna");
            WaitUntil(() => neighbour.IsCompleted);
            Assert.Equal(("Willow Hill", 9), (neighbour.Result!.HospitalName, neighbour.Result.CoinAmount));
        });
    }

    [Fact]
    public void What_the_player_built_just_before_a_visit_is_still_there_afterwards() => RunGame(static () =>
    {
        Player.hospitalLevel = VisitingController.WiseUnlockLevel;
        RotatableObject.CreateRotatableObject("potted_fern", new Vector2i(24, 34), Rotation.North, RotatableObject.State.working);
        Visits.VisitWiseHospital();
        WaitUntil(static () => VisitingController.Visiting);
        ReturnHome();
        Assert.True(HasObject("potted_fern"));
    });

    [Fact]
    public void A_level_gained_on_a_visit_begins_when_the_whole_hospital_has_been_loaded() => RunGame(static () =>
    {
        SaveNeighbour("anna");
        VisitHospital("anna");
        var level = Player.hospitalLevel;
        Player.AddExperience(Player.GetExpForLevel(level), EconomySource.GiftReward);
        // The storage is only enlarged when its building is loaded at home, and this brings further experience.
        ((Wendmoor.Lab.ElixirStorage)Player.ElixirStore!).Upgrade(byLevel: 1);
        var isHospitalComplete = false;
        BaseGameState.OnLevelUp += () => isHospitalComplete = HasObject("2xBedsRoom");
        ReturnHome();
        Assert.Equal((level + 1, true), (Player.hospitalLevel, isHospitalComplete));
    });

    /// <summary>The rewards can't fly to the player's level or counters, because these are hidden during a visit.</summary>
    [Fact]
    public void Rewards_earned_on_a_visit_fly_to_the_return_button() => RunGame(() =>
    {
        SaveNeighbour("anna");
        VisitHospital("anna");
        var engine = Engine.Current;
        var returnButton = (Element)Engine.Current.Ui.Find("BottomLeft/Return")!;
        foreach (var type in new[] { ResourceType.Coin, ResourceType.Diamonds, ResourceType.Exp, ResourceType.PositiveEnergy })
        {
            Player.Give(new Gift(type, 1), EconomySource.GiftReward);
            var icon = engine.Ui.Toasts.Children.OfType<Element>().Single(static element => element.Name == "Gift");
            var lastOffset = icon.Offset;
            for (; !icon.IsDestroyed; lastOffset = icon.Offset)
            {
                Step();
                engine.BeginDraw(Engine.StepSeconds);
            }
            Assert.True(System.Numerics.Vector2.Distance(returnButton.Area.Centre, lastOffset) < 20, $"{type} flies to {lastOffset}");
        }
    });

    [Fact]
    public void A_hospital_that_cannot_be_shown_leads_home_with_a_message() => RunGame(() =>
    {
        VisitHospital("nobody");
        Assert.Equal((false, false), (VisitingController.Visiting, UIController.get.isAnyPopupActive()));
        SaveNeighbour("old", version: "209", tutorialStep: "no lesson");
        // This hospital has never been played.
        SaveNeighbour("empty", level: 0);
        foreach (var id in new[] { "old", "empty" })
        {
            VisitHospital(id);
            Step(6);
            Assert.Equal((false, true, true), (VisitingController.Visiting, HasObject("2xBedsRoom"), UIController.get.Popup<MessageBoxController>().IsVisible));
            UIController.get.Popup<MessageBoxController>().Exit();
        }
        // The failed visits don't affect the next one.
        SaveNeighbour("anna", level: -2);
        VisitHospital("anna");
        Assert.Equal((true, 1), (VisitingController.Visiting, SaveLoadController.SaveState.Level));
    });

    [Theory]
    [InlineData("anna")]
    [InlineData("")]
    public void A_visit_that_leads_nowhere_leaves_the_popups_open(string id) => RunGame(() =>
    {
        SaveNeighbour("anna");
        VisitHospital("anna");
        var popup = UIController.get.Popup<Friendship.FriendAddingResultController>();
        popup.Open(new Friendship.InGameFriend(id));
        Step(30);
        ((Button)Engine.Current.Ui.Find("FriendAddingResultController/Confirm")!).Click();
        Step(1);
        Assert.Equal((true, "anna", false), (popup.IsVisible, SaveLoadController.SaveState.ID, Visits.VisitingScheduled));
    });

    [Fact]
    public void Only_one_journey_is_made_at_a_time() => RunGame(() =>
    {
        SaveNeighbour("anna");
        SaveNeighbour("bert");
        Visits.Visit("anna", OpenPharmacy: false);
        Visits.Visit("bert", OpenPharmacy: false);
        Visits.Restore();
        WaitUntil(() => !Visits.VisitingScheduled);
        Assert.Equal(("anna", false), (SaveLoadController.SaveState.ID, Visits.RestoringScheduled));
        Visits.Restore();
        Visits.Visit("bert", OpenPharmacy: false);
        WaitUntil(() => !Visits.RestoringScheduled);
        Assert.Equal((false, false), (VisitingController.Visiting, Visits.VisitingScheduled));
        Visits.canVisit = false;
        Visits.Visit("bert", OpenPharmacy: false);
        Assert.False(Visits.VisitingScheduled);
    });

    /// <summary>The game restarts after a long pause, for example, and loads the hospital itself.</summary>
    [Theory]
    [InlineData(5)] // the answer arrives when the hospital has been loaded again
    [InlineData(146)] // it arrives during the restart
    public void A_return_that_a_restart_has_overtaken_changes_nothing(int stepsBeforeRestart) => RunGame(() =>
    {
        SaveNeighbour("anna");
        VisitHospital("anna");
        OutsideServices.Current.Tables.State = ServiceState.Slow;
        Visits.Restore();
        Step(stepsBeforeRestart);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        LoadingGame.Restart();
        Step(5);
        WaitUntil(static () => AreaMapController.HomeMapLoaded);
        var pond = AreaMapController.Map!.FindRotatableObject("pond");
        Step(300);
        Assert.Equal("", Preferences.GetString(CognitoEntry.SaveID + ":unreadable"));
        Assert.Same(pond, AreaMapController.Map!.FindRotatableObject("pond"));
    });

    [Fact]
    public void The_old_doctor_is_at_home_from_the_fourth_level_on() => RunGame(() =>
    {
        var arrivals = 0;
        NotificationCenter.Instance.WiseHospitalLoaded.Notification += _ => arrivals++;
        Player.hospitalLevel = 3;
        Visits.VisitWiseHospital();
        Assert.False(Visits.VisitingScheduled);
        Player.hospitalLevel = 4;
        Visits.VisitWiseHospital();
        WaitUntil(() => !Visits.VisitingScheduled);
        Assert.Equal((1, VisitingController.WiseSaveID), (arrivals, SaveLoadController.SaveState.ID));
    });

    [Fact]
    public void A_like_is_recorded_on_both_sides_and_shown_in_the_drawer() => RunGame(() =>
    {
        Player.hospitalLevel = 9;
        SaveNeighbour("anna");
        VisitHospital("anna");
        var friendsController = FriendsController.Instance;
        var me = CognitoEntry.SaveID!;
        var likeCount = 0;
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification += task =>
            likeCount += task.taskType == DailyTask.DailyTaskType.LikeOtherHospitals ? task.amount : 0;
        DoubleClick("Host/Like");
        Assert.Equal((1, true, "anna"), (likeCount, Player.HasAnyFollowings(), LoadLikedIds(me)));
        Assert.Equal(me, WaitFor(CloudTables.Load<FollowerModel>("anna", me))?.SaveID);
        WaitFor(WaitAndReturnTrue(friendsController.GetLiked()));
        Assert.True(friendsController.IsFollowing("anna"));
        // On the next visit, the button takes the like back.
        ReturnHome();
        VisitHospital("anna");
        ClickButton("Host/Like");
        Assert.Equal((1, false, "", false), (likeCount, Player.HasAnyFollowings(), LoadLikedIds(me), friendsController.IsFollowing("anna")));
        Assert.Null(WaitFor(CloudTables.Load<FollowerModel>("anna", me)));
        // During the same visit, the next click gives it again.
        ClickButton("Host/Like");
        Assert.Equal("anna", LoadLikedIds(me));
    });

    [Fact]
    public void Players_who_like_only_friends_are_not_told_that_they_like_nobody() => RunGame(() =>
    {
        Player.hospitalLevel = 9;
        SaveNeighbour("anna");
        WaitFor(WaitAndReturnTrue(PublicSaveConnector.SaveAsync(new() { SaveID = "anna", Level = 9 })));
        WaitFor(WaitAndReturnTrue(FriendsController.Instance.AddToFollowing("anna")));
        WaitFor(WaitAndReturnTrue(AllFeatures.Get<Friendship.FriendsAndGifts>().Friends.SendFriendshipAcceptance("anna")));
        AllFeatures.Get<Social.Friends>().Drawer.ToggleVisible();
        Step(30);
        var friendList = (RowList<IFollower>)Engine.Current.Ui.Find("Friends page/List")!;
        WaitUntil(() => friendList.Items.Count > 9);
        friendList.ScrollPosition = 150;
        // The tab is already open, so tapping it doesn't scroll the list.
        ClickButton("FriendsDrawer/Friends tab");
        Assert.Equal(150, friendList.ScrollPosition);
        ClickButton("FriendsDrawer/Liked tab");
        Assert.Equal((0, false), (((RowList<IFollower>)Engine.Current.Ui.Find("Liked page/List")!).Items.Count, IsEmptyTextVisible()));
        WaitFor(WaitAndReturnTrue(FriendsController.Instance.RemoveFromFollowing("anna")));
        Step(30);
        Assert.True(IsEmptyTextVisible());
        // The drawer disappears as soon as the mailbox opens.
        ((Button)Engine.Current.Ui.Find("FriendsDrawer/Mailbox")!).Click();
        Step(2);
        Assert.False(AllFeatures.Get<Social.Friends>().Drawer.Screen.Active);
        Step(30);
        ClickButton("MailboxPopupController/Outbox tab");
        Assert.Equal((true, false), (Engine.Current.Ui.Find("Outbox page") is not null, Engine.Current.Ui.Find("Inbox page") is not null));
        Assert.True(Engine.Current.Ui.Find("Outbox tab") is PopupBookmark { IsSelected: true });

        static bool IsEmptyTextVisible() => Engine.Current.Ui.Find("Liked page/Empty") is { Active: true };
    });

    [Fact]
    public void Beginners_who_look_for_helpers_are_told_from_which_level_anybody_can_help() => RunGame(() =>
    {
        const int HelpLevel = 9;
        AllFeatures.Get<Social.Friends>().Drawer.ToggleVisible();
        Step(30);
        ClickButton("FriendsDrawer/LastHelpers tab");
        Step(30);
        var emptyText = (Label)Engine.Current.Ui.Find("LastHelpers page/Empty")!;
        Assert.Equal(Texts.Get("UNLOCKS_AT_LEVEL", HelpLevel), emptyText.Text);
        Player.hospitalLevel = HelpLevel - 1;
        Player.LevelUp();
        Assert.Equal(Texts.Get("HELP/NO_HELPERS"), emptyText.Text);
    });

    [Fact]
    public void A_question_about_a_friendship_closes_when_the_friendship_ends() => RunGame(() =>
    {
        var friends = AllFeatures.Get<Friendship.FriendsAndGifts>().Friends;
        Player.hospitalLevel = 9;
        SaveNeighbour("anna");
        VisitHospital("anna");
        // The first click sends an invitation.
        ClickButton("Host/Friendship");
        WaitFor(WaitAndReturnTrue(friends.AcceptInvite(friends.GetFriendById("anna")!)));
        ClickButton("Host/Friendship");
        Step(20);
        var question = UIController.get.Popup<Friendship.FriendManagementView>();
        Assert.True(question.IsVisible);
        // The friendship may end while the question is open, because the friend can end it too.
        WaitFor(WaitAndReturnTrue(friends.EndFriendshipRelation(friends.GetFriendById("anna")!)));
        Step(2);
        Assert.False(question.IsVisible);
    });

    [Fact]
    public void The_friends_tab_scrolls_back_to_the_old_doctor_when_a_lesson_leads_there() => RunGame(() =>
    {
        Player.hospitalLevel = 9;
        AllFeatures.Get<Social.Friends>().Drawer.ToggleVisible();
        Step(30);
        var friendList = (RowList<IFollower>)Engine.Current.Ui.Find("Friends page/List")!;
        WaitUntil(() => friendList.Items.Count > 9);
        friendList.ScrollPosition = 150;
        TutorialStatus.Progress = new FixedTutorialProgress(StepTag.blink_friends);
        ClickButton("FriendsDrawer/Friends tab");
        Assert.Equal(0, friendList.ScrollPosition);
    });

    static string LoadLikedIds(string me) =>
        string.Join(' ', WaitFor(FriendsConnector.QueryAndGetRemainingFollowingAsync(me)).Select(static row => row.SaveID));

    static async Task<bool> WaitAndReturnTrue(Task task)
    {
        await task;
        return true;
    }

    static T WaitFor<T>(Task<T> task)
    {
        WaitUntil(() => task.IsCompleted);
        return task.Result;
    }

    static void ClickButton(string button)
    {
        ((Button)Engine.Current.Ui.Find(button)!).Click();
        Step(30);
    }

    static void DoubleClick(string button)
    {
        // Clicks are ignored for a moment after the loading screen.
        Step(90);
        var input = Engine.Current.Input;
        var ui = Engine.Current.Ui;
        input.MovePointer(ui.ToPixels(ui.Find(button)!.Area.Centre));
        for (var click = 0; click < 2; click++)
        {
            input.Press(MouseButton.Left);
            Step(2);
            input.Release(MouseButton.Left);
            Step(4);
        }
        Step(30);
    }
}
