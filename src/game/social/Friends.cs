using Wendmoor.Art;
using Wendmoor.Platform.Plays;
using static Wendmoor.Social.FriendsDrawerController;

namespace Wendmoor.Social;

/// <summary>Other players: their cards in a drawer, and what the player sees and can do in their hospitals.</summary>
public sealed class Friends : Feature
{
    /// <summary>So many neighbours stand in the drawer of a player without friends.</summary>
    const int Neighbours = 10;

    HudButton button = null!;
    PopupBookmark helpers = null!;

    /// <summary>On the button that opens the drawer.</summary>
    public Badge Badge => button.Badge;

    /// <summary>Where features add their tabs and buttons.</summary>
    public FriendsDrawerController Drawer { get; private set; } = null!;

    /// <summary>Where they add what the player can do for a host.</summary>
    public HostBarController HostBar { get; private set; } = null!;

    /// <summary>
    /// What features add to the cards in the drawer, as a button for presents: makes it on a card, once, and returns what fills it for
    /// whoever the card then shows.
    /// </summary>
    public List<Func<FriendCardUI, Action<IFollower>>> OnCards { get; } = [];

    public override void Show(HospitalUIController hub)
    {
        HostBar = HostBarController.Make(hub);
        Drawer = FriendsDrawerController.Make(hub);
        hub.Drawers.Add(Drawer);
        button = hub.MainScreen.AddButton(HudPlace.BottomRight, "Friends", Theme.Blue, Icons.Friends, "FRIENDS/BUTTON", Drawer.ToggleVisible, onVisits: true);
        var home = hub.MainScreen.AddButton(HudPlace.BottomLeft, "Return", Theme.Green, FriendsIcons.Home, "VISIT/RETURN",
            static () => VisitingController.Instance.Restore(), atHome: false, onVisits: true);
        ReferenceHolder.GetHospital()?.giftSystem?.WayHome = home;
        Drawer.AddTab(CurrentTab.Friends, Icons.Friends, "FRIENDS/TAB_FRIENDS", "FRIENDS/NOBODY", PeopleToVisit);
        Drawer.AddTab(CurrentTab.Liked, FriendsIcons.Like, "FRIENDS/TAB_LIKED", "FRIENDS/NO_LIKED", Liked,
            static () => FriendsController.Instance.likedFollowers.Count == 0);
        helpers = Drawer.AddTab(CurrentTab.LastHelpers, FriendsIcons.Helps, "HELP/HELPERS", "HELP/NO_HELPERS", static () => LastHelpersProvider.Instance.OnDataLoad());
        Drawer.AddTab(CurrentTab.HelpRequests, Icons.Gift, "HELP/WHO_NEEDS_WHAT", "HELP/NOBODY_ASKS",
            static () => Task.FromResult<IReadOnlyList<IFollower>>(FriendsDataZipper.ZipFbAndIgfWithHelpRequests()));
        BaseGameState.Loaded += ShowButton;
        BaseGameState.OnLevelUp += ShowButton;
        FriendsDataZipper.onFriendsZipped += ShowFriends;
        FriendsController.Instance.OnLikedRefresh += ShowLiked;
    }

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks =>
        [DailyTask.DailyTaskType.VisitOtherHospitals, DailyTask.DailyTaskType.LikeOtherHospitals];

    public override void Leave()
    {
        BaseGameState.Loaded -= ShowButton;
        BaseGameState.OnLevelUp -= ShowButton;
        FriendsDataZipper.onFriendsZipped -= ShowFriends;
        FriendsController.Instance.OnLikedRefresh -= ShowLiked;
    }

    // Nobody can be visited earlier, nor asked for help.
    void ShowButton() =>
        (button.IsUnlocked, helpers.Active) = (Game.Instance.gameState().GetHospitalLevel() >= VisitingController.WiseLevel, FriendCardUI.CanHelpInTreatment);

    void ShowFriends()
    {
        Drawer.Refresh(CurrentTab.Friends);
        Drawer.Refresh(CurrentTab.Liked);
    }

    void ShowLiked() => Drawer.Refresh(CurrentTab.Liked);

    // Before the screen is there nobody looks at the list.
    internal void ShowHelpers() => Drawer?.Refresh(CurrentTab.LastHelpers);

    // Helpers belong to the player, and help goes on coming during visits.
    public override void Read(Arrival arrival) => LastHelpersSynchronizer.Instance.LoadFromList(arrival.Save.LastHelpers);
    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Others, WriteOnVisit)];
    public override void WriteOnVisit(Save save) => save.LastHelpers = LastHelpersSynchronizer.Instance.SaveToString();

    /// <summary>What kind of friend somebody is; whoever only stands in for friends is none.</summary>
    public static AvatarFrame FrameOf(string? saveID) => KnownPeople().Find(one => one.GetSaveID() == saveID)?.GetFrame() ?? default;

    /// <summary>The player's friends, whoever invites the player, and people from the neighbourhood in the places that are left.</summary>
    public static async Task<IReadOnlyList<IFollower>> PeopleToVisit()
    {
        var people = KnownPeople();
        if (people.Count > Neighbours) return people;
        try
        {
            var strangers = await Strangers.Near(Game.Instance.gameState().GetHospitalLevel(), Neighbours);
            // Friends may have become known meanwhile.
            people = KnownPeople();
            return [.. people.Concat(strangers).DistinctBy(static one => one.GetSaveID()).Take(Math.Max(Neighbours + 1, people.Count))];
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Nobody knows the neighbours now: {failure.GetBaseException().Message}");
            // The old doctor is at home without any table.
            return KnownPeople();
        }
    }

    // Before there are any friends the old doctor is in no list yet.
    static List<IFollower> KnownPeople() =>
        [.. FriendsDataZipper.FriendsCount > 0 ? FriendsDataZipper.GetFbAndInGameFriends() : [FriendsDataZipper.GetDrWise()], .. FriendsDataZipper.Inviting];

    static async Task<IReadOnlyList<IFollower>> Liked()
    {
        await FriendsController.Instance.GetLiked();
        return FriendsDataZipper.RemoveInGameFriendsFbfromLikes();
    }

    public override void Teach(PlayVocabulary plays) => VisitPlays.Teach(plays);
}
