namespace Wendmoor.Tests.Friends;

/// <summary>Tests visits to other hospitals, likes and the friends drawer, with the whole game.</summary>
public sealed class VisitTests : PlayedGame
{
    static VisitingController Way => VisitingController.Instance;
    static GameState Player => GameState.Get();
    static bool Stands(string tag) => AreaMapController.Map!.FindRotatableObjectExist(tag);

    /// <summary>Writes another player's hospital into the tables.</summary>
    static Wendmoor.Hospital.Save Neighbour(string id, int level = 9, string version = "260", string lesson = "zero")
    {
        var record = SaveLoadController.GenerateDefaultSave();
        (record.version, record.TutorialStepTag) = (version, lesson);
        (record.ID, record.HospitalName, record.Level, record.CoinAmount, record.ClinicObjectsData) =
            (id, "Willow Hill", level, 9, ["BlueDoc$(24,38)/East/working/null"]);
        var written = SaveConnector.SaveAsync(record);
        Until(() => written.IsCompleted);
        return record;
    }

    static void Go(string id)
    {
        Way.Visit(id, OpenPharmacy: false);
        Until(() => !Way.VisitingScheduled && !Way.RestoringScheduled);
    }

    static void GoHome()
    {
        Way.Restore();
        Until(() => !Way.RestoringScheduled);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_visit_changes_nothing_at_home_except_what_was_earned_even_after_a_kill(bool isKilled)
    {
        var visits = 0;
        Run(() =>
        {
            DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification += task =>
                visits += task.taskType == DailyTask.DailyTaskType.VisitOtherHospitals ? task.amount : 0;
            Neighbour("anna");
            Neighbour("bert", level: 12);
            var before = SaveSynchronizer.Instance.WriteRecord()!;
            var (clinic, coins) = (before.ClinicObjectsData, Player.Coins);
            Go("anna");
            // The player visits the next hospital directly from the first one.
            Go("bert");
            Assert.Equal((true, true, false, "bert", 12),
                (VisitingController.Visiting, Stands("BlueDoc"), Stands("2xBedsRoom"), UIController.get.Visit?.UserID, UIController.get.Visit?.Level));
            Player.AddCoins(70, EconomySource.GiftReward, false);
            SaveSynchronizer.Instance.InstantSave();
            Step(6);
            Assert.Equal((2, coins + 70), (visits, Player.Coins));
            if (isKilled) return;
            GoHome();
            Assert.Equal((false, null), (VisitingController.Visiting, UIController.get.Visit));
            Assert.Equal(clinic, SaveSynchronizer.Instance.WriteRecord()!.ClinicObjectsData);
            SaveSynchronizer.Instance.InstantSave();
            Step(6);
        });
        Run(() =>
        {
            Assert.Equal((720, true, false), (Player.Coins, Stands("2xBedsRoom"), Stands("BlueDoc")));
            var neighbour = SaveConnector.LoadAsync("anna");
            Until(() => neighbour.IsCompleted);
            Assert.Equal(("Willow Hill", 9), (neighbour.Result!.HospitalName, neighbour.Result.CoinAmount));
        });
    }

    /// <summary>During a visit, the main screen hides the player's counters and shows the host's level instead of the player's.</summary>
    [Fact]
    public void Rewards_earned_on_a_visit_fly_to_the_return_button() => Run(() =>
    {
        Neighbour("anna");
        Go("anna");
        var (engine, home) = (Engine.Current, (Element)Engine.Current.Ui.Find("BottomLeft/Return")!);
        foreach (var type in new[] { ResourceType.Coin, ResourceType.Diamonds, ResourceType.Exp, ResourceType.PositiveEnergy })
        {
            Player.Give(new Gift(type, 1), EconomySource.GiftReward);
            var icon = engine.Ui.Toasts.Children.OfType<Element>().Single(static element => element.Name == "Gift");
            var last = icon.Offset;
            for (; !icon.IsDestroyed; last = icon.Offset)
            {
                Step();
                engine.BeginPicture(Engine.StepSeconds);
            }
            Assert.True(System.Numerics.Vector2.Distance(home.Area.Centre, last) < 20, $"{type} flies to {last}");
        }
    });

    [Fact]
    public void A_hospital_that_cannot_be_shown_leads_home_with_a_message() => Run(() =>
    {
        Go("nobody");
        Assert.Equal((false, false), (VisitingController.Visiting, UIController.get.isAnyPopupActive()));
        Neighbour("old", version: "209", lesson: "no lesson");
        // This hospital has never been played.
        Neighbour("empty", level: 0);
        foreach (var id in new[] { "old", "empty" })
        {
            Go(id);
            Step(6);
            Assert.Equal((false, true, true), (VisitingController.Visiting, Stands("2xBedsRoom"), UIController.get.Popup<MessageBoxController>().IsVisible));
            UIController.get.Popup<MessageBoxController>().Exit();
        }
        // The failed visits don't affect the next one.
        Neighbour("anna", level: -2);
        Go("anna");
        Assert.Equal((true, 1), (VisitingController.Visiting, SaveLoadController.SaveState.Level));
    });

    [Theory]
    [InlineData("anna", false)]
    [InlineData("", true)]
    public void A_visit_to_the_hospital_that_is_already_shown_only_closes_the_popups(string id, bool staysOpen) => Run(() =>
    {
        Neighbour("anna");
        Go("anna");
        var popup = UIController.get.Popup<Friendship.AddFriendsPopupController>();
        popup.Show();
        Until(() => popup.IsVisible);
        Assert.False(Way.CallFromPopup(id, VisitingEntryPoint.FriendsPopup));
        Step(1);
        Assert.Equal((staysOpen, "anna", false), (popup.IsVisible, SaveLoadController.SaveState.ID, Way.VisitingScheduled));
    });

    [Fact]
    public void Only_one_journey_is_made_at_a_time() => Run(() =>
    {
        Neighbour("anna");
        Neighbour("bert");
        Way.Visit("anna", OpenPharmacy: false);
        Way.Visit("bert", OpenPharmacy: false);
        Way.Restore();
        Until(() => !Way.VisitingScheduled);
        Assert.Equal(("anna", false), (SaveLoadController.SaveState.ID, Way.RestoringScheduled));
        Way.Restore();
        Way.Visit("bert", OpenPharmacy: false);
        Until(() => !Way.RestoringScheduled);
        Assert.Equal((false, false), (VisitingController.Visiting, Way.VisitingScheduled));
        Way.canVisit = false;
        Way.Visit("bert", OpenPharmacy: false);
        Assert.False(Way.VisitingScheduled);
    });

    [Fact]
    public void The_old_doctor_is_at_home_from_the_fourth_level_on() => Run(() =>
    {
        var arrived = 0;
        NotificationCenter.Instance.WiseHospitalLoaded.Notification += _ => arrived++;
        Player.hospitalLevel = 3;
        Way.VisitWiseHospital();
        Assert.False(Way.VisitingScheduled);
        Player.hospitalLevel = 4;
        Way.VisitWiseHospital();
        Until(() => !Way.VisitingScheduled);
        Assert.Equal((1, VisitingController.Wise), (arrived, SaveLoadController.SaveState.ID));
    });

    [Fact]
    public void A_like_is_recorded_on_both_sides_and_shown_in_the_drawer() => Run(() =>
    {
        Player.hospitalLevel = 9;
        Neighbour("anna");
        Go("anna");
        var (likes, me, liked) = (FriendsController.Instance, CognitoEntry.SaveID!, 0);
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification += task =>
            liked += task.taskType == DailyTask.DailyTaskType.LikeOtherHospitals ? task.amount : 0;
        DoubleClick("Host/Like");
        Assert.Equal((1, true, "anna"), (liked, Player.HasAnyFollowings(), Rows(me)));
        Assert.Equal(me, Answer(CloudTables.Load<FollowerModel>("anna", me))?.SaveID);
        Answer(Nothing(likes.GetLiked()));
        Assert.True(likes.IsFollowing("anna"));
        Tap("Host/Like");
        Assert.Equal((1, false, "", false), (liked, Player.HasAnyFollowings(), Rows(me), likes.IsFollowing("anna")));
        Assert.Null(Answer(CloudTables.Load<FollowerModel>("anna", me)));
    });

    [Fact]
    public void Players_who_like_only_friends_are_not_told_that_they_like_nobody() => Run(() =>
    {
        Player.hospitalLevel = 9;
        Neighbour("anna");
        Answer(Nothing(FriendsController.Instance.AddToFollowing("anna")));
        Answer(Nothing(AllFeatures.Of<Friendship.FriendsAndGifts>().Friends.SendFriendshipAcceptance("anna")));
        AllFeatures.Of<Social.Friends>().Drawer.ToggleVisible();
        Step(30);
        var friends = (RowList<IFollower>)Engine.Current.Ui.Find("Friends page/List")!;
        Until(() => friends.Items.Count > 9);
        friends.Scroll = 150;
        // The tab is already open, so tapping it doesn't scroll the list.
        Tap("FriendsDrawer/Friends tab");
        Assert.Equal(150, friends.Scroll);
        Tap("FriendsDrawer/Liked tab");
        Assert.Equal((0, false), (((RowList<IFollower>)Engine.Current.Ui.Find("Liked page/List")!).Items.Count, IsTold()));
        Answer(Nothing(FriendsController.Instance.RemoveFromFollowing("anna")));
        Step(30);
        Assert.True(IsTold());
        // The drawer disappears as soon as the mailbox opens.
        ((Button)Engine.Current.Ui.Find("FriendsDrawer/Mailbox")!).Click();
        Step(2);
        Assert.False(AllFeatures.Of<Social.Friends>().Drawer.Screen.Active);

        static bool IsTold() => Engine.Current.Ui.Find("Liked page/Empty") is { Active: true };
    });

    [Fact]
    public void Beginners_who_look_for_helpers_are_told_from_which_level_anybody_can_help() => Run(() =>
    {
        const int HelpLevel = 9;
        AllFeatures.Of<Social.Friends>().Drawer.ToggleVisible();
        Step(30);
        Tap("FriendsDrawer/LastHelpers tab");
        Step(30);
        var empty = (Label)Engine.Current.Ui.Find("LastHelpers page/Empty")!;
        Assert.Equal(Texts.Get("UNLOCKS_AT_LEVEL", HelpLevel), empty.Text);
        Player.hospitalLevel = HelpLevel - 1;
        Player.LevelUp();
        Assert.Equal(Texts.Get("HELP/NO_HELPERS"), empty.Text);
    });

    [Fact]
    public void A_question_about_a_friendship_closes_when_the_friendship_ends() => Run(() =>
    {
        var friends = AllFeatures.Of<Friendship.FriendsAndGifts>().Friends;
        Player.hospitalLevel = 9;
        Neighbour("anna");
        Answer(Nothing(friends.SendFriendshipAcceptance("anna")));
        Go("anna");
        Tap("Host/Friendship");
        Step(20);
        var question = UIController.get.Popup<Friendship.FriendManagementView>();
        Assert.True(question.IsVisible);
        // The friendship may end while the question is open, because the friend can end it too.
        Answer(Nothing(friends.EndFriendshipRelation(friends.GetFriendById("anna")!)));
        Step(2);
        Assert.False(question.IsVisible);
    });

    [Fact]
    public void The_friends_tab_scrolls_back_to_the_old_doctor_when_a_lesson_leads_there() => Run(() =>
    {
        Player.hospitalLevel = 9;
        AllFeatures.Of<Social.Friends>().Drawer.ToggleVisible();
        Step(30);
        var friends = (RowList<IFollower>)Engine.Current.Ui.Find("Friends page/List")!;
        Until(() => friends.Items.Count > 9);
        friends.Scroll = 150;
        Guides.Chain = new StandingGuide(StepTag.blink_friends);
        Tap("FriendsDrawer/Friends tab");
        Assert.Equal(0, friends.Scroll);
    });

    static string Rows(string me) => string.Join(' ', Answer(FriendsConnector.QueryAndGetRemainingFollowingAsync(me)).Select(static row => row.SaveID));

    static async Task<bool> Nothing(Task task)
    {
        await task;
        return true;
    }

    static T Answer<T>(Task<T> task)
    {
        Until(() => task.IsCompleted);
        return task.Result;
    }

    static void Tap(string button)
    {
        ((Button)Engine.Current.Ui.Find(button)!).Click();
        Step(30);
    }

    static void DoubleClick(string button)
    {
        // Clicks are ignored for a moment after the loading screen.
        Step(90);
        var (input, ui) = (Engine.Current.Input, Engine.Current.Ui);
        input.MovePointer(ui.ToPixels(ui.Find(button)!.Area.Centre));
        for (var half = 0; half < 2; half++)
        {
            input.Press(MouseButton.Left);
            Step(2);
            input.Release(MouseButton.Left);
            Step(4);
        }
        Step(30);
    }
}
