using Wendmoor.Art;
using Wendmoor.Platform.Plays;
using static Wendmoor.Social.FriendsDrawerController;

namespace Wendmoor.Social;

/// <summary>The drawer with the cards of other players, and visits to their hospitals.</summary>
public sealed class Friends : Feature
{
    /// <summary>If the player knows fewer people than this, players at a similar level are added to the drawer. The old doctor doesn't count.</summary>
    const int MinPeople = 10;

    HudButton drawerButton = null!;

    /// <summary>The badge on the button that opens the drawer.</summary>
    public Badge DrawerBadge => drawerButton.Badge;

    /// <summary>The drawer with the cards of other players. Features can add tabs and buttons to it.</summary>
    public FriendsDrawerController Drawer { get; private set; } = null!;

    /// <summary>The bar that is shown during a visit. Features can add buttons for whatever the player can do for the host.</summary>
    public HostBarController HostBar { get; private set; } = null!;

    /// <summary>
    /// Functions that add something to each card in the drawer, such as a button for presents. Each function is called once per card and
    /// returns a callback, which is called each time the card shows a player.
    /// </summary>
    public List<Func<FriendCardUI, Action<IFollower>>> CardExtensions { get; } = [];

    public override void SetUpMainScreen(HospitalUIController hub)
    {
        HostBar = HostBarController.Make(hub);
        Drawer = FriendsDrawerController.Make(hub);
        hub.Drawers.Add(Drawer);
        drawerButton = hub.MainScreen.AddButton(HudPlace.BottomRight, "Friends", Theme.Blue, Icons.Friends, "FRIENDS/BUTTON", Drawer.ToggleVisible, isShownOnVisits: true);
        var homeButton = hub.MainScreen.AddButton(HudPlace.BottomLeft, "Return", Theme.Green, FriendsIcons.Home, "VISIT/RETURN",
            static () => VisitingController.Instance.Restore(), isShownAtHome: false, isShownOnVisits: true);
        ReferenceHolder.GetHospital()?.giftSystem?.HomeButton = homeButton;
        Drawer.AddTab(CurrentTab.Friends, Icons.Friends, "FRIENDS/TAB_FRIENDS", "FRIENDS/NOBODY", GetPeopleToVisit);
        Drawer.AddTab(CurrentTab.Liked, FriendsIcons.RedHeart, "FRIENDS/TAB_LIKED", "FRIENDS/NO_LIKED", LoadLikedPlayers,
            static () => FriendsController.Instance.likedFollowers.Count == 0);
        Drawer.AddTab(CurrentTab.LastHelpers, FriendsIcons.Helper, "HELP/HELPERS", "HELP/NO_HELPERS", static () => LastHelpersProvider.Instance.OnDataLoad());
        Drawer.AddTab(CurrentTab.HelpRequests, Icons.Gift, "HELP/WHO_NEEDS_WHAT", "HELP/NOBODY_ASKS", async () =>
        {
            // Until the neighbours have caught up, it isn't known who needs help now.
            await OtherPlayersSync.Readiness;
            Drawer.SetEmptyText(CurrentTab.HelpRequests, FriendsDataZipper.FriendsCount > 0 ? "HELP/NOBODY_ASKS" : "HELP/NO_FRIENDS");
            return FriendsDataZipper.ZipFbAndIgfWithHelpRequests();
        });
        BaseGameState.Loaded += UpdateDrawerButton;
        BaseGameState.OnLevelUp += UpdateDrawerButton;
        FriendsDataZipper.onFriendsZipped += RefreshFriends;
        FriendsController.Instance.OnLikedRefresh += RefreshLikedPlayers;
    }

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks =>
        [DailyTask.DailyTaskType.VisitOtherHospitals, DailyTask.DailyTaskType.LikeOtherHospitals];

    public override void LeaveScene()
    {
        BaseGameState.Loaded -= UpdateDrawerButton;
        BaseGameState.OnLevelUp -= UpdateDrawerButton;
        FriendsDataZipper.onFriendsZipped -= RefreshFriends;
        FriendsController.Instance.OnLikedRefresh -= RefreshLikedPlayers;
    }

    void UpdateDrawerButton()
    {
        drawerButton.IsUnlocked = Game.Instance.gameState().GetHospitalLevel() >= VisitingController.WiseUnlockLevel;
        if (FriendCardUI.CanHelpInTreatment) Drawer.SetEmptyText(CurrentTab.LastHelpers, "HELP/NO_HELPERS");
        else Drawer.SetEmptyText(CurrentTab.LastHelpers, "UNLOCKS_AT_LEVEL", FriendCardUI.TreatmentHelpLevel);
    }

    void RefreshFriends()
    {
        Drawer.Refresh(CurrentTab.Friends);
        Drawer.Refresh(CurrentTab.Liked);
        Drawer.Refresh(CurrentTab.HelpRequests);
    }

    void RefreshLikedPlayers() => Drawer.Refresh(CurrentTab.Liked);

    // The drawer is null until the screen has been built.
    internal void RefreshHelpers() => Drawer?.Refresh(CurrentTab.LastHelpers);

    public override void Read(LoadContext context) => LastHelpersSynchronizer.Instance.LoadFromList(context.Save.LastHelpers);
    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.Others, WriteDataChangedByVisits)];
    public override void WriteDataChangedByVisits(Save save) => save.LastHelpers = LastHelpersSynchronizer.Instance.SaveToString();

    /// <summary>Returns the frame around a player's picture, which shows what kind of friend they are.</summary>
    public static AvatarFrame GetFrame(string? saveID) => GetKnownPeople().Find(person => person.GetSaveID() == saveID)?.GetFrame() ?? default;

    /// <summary>
    /// Returns the old doctor, the player's friends and those who want to become friends. If there are only a few, players at a similar level are
    /// added.
    /// </summary>
    public static async Task<IReadOnlyList<IFollower>> GetPeopleToVisit()
    {
        var people = GetKnownPeople();
        if (people.Count > MinPeople) return people;
        try
        {
            var strangers = await PlayerFinder.FindPlayersNearLevel(Game.Instance.gameState().GetHospitalLevel(), MinPeople);
            // The player's friends may have been loaded in the meantime.
            people = GetKnownPeople();
            return [.. people.Concat(strangers).DistinctBy(static person => person.GetSaveID()).Take(Math.Max(MinPeople + 1, people.Count))];
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't fetch the neighbours: {exception.GetBaseException().Message}");
            // The old doctor can be visited even if the tables can't be reached.
            return GetKnownPeople();
        }
    }

    // The old doctor is always included, even before the list of friends is ready.
    static List<IFollower> GetKnownPeople() =>
        [.. FriendsDataZipper.FriendsCount > 0 ? FriendsDataZipper.GetFbAndInGameFriends()
        : [FriendsDataZipper.GetDrWise()], .. FriendsDataZipper.InvitationSenders];

    static async Task<IReadOnlyList<IFollower>> LoadLikedPlayers()
    {
        await FriendsController.Instance.GetLiked();
        return FriendsDataZipper.RemoveInGameFriendsFbfromLikes();
    }

    public override void AddPlayCommands(PlayVocabulary plays) => VisitPlayCommands.AddTo(plays);
}
