using Wendmoor.Art;

namespace Wendmoor.Friendship;

/// <summary>Friends among the other players, and what they send one another.</summary>
public sealed class FriendsAndGifts : Feature
{
    readonly Company company = new();

    public FriendsAndGifts() => Codes = new(Friends);

    public InGameFriendsProvider Friends { get; } = new();
    public PersonalFriendCodeProvider Codes { get; }

    public override IEnumerable<Habit> Habits => [company];
    public override IEnumerable<(string, Action<HospitalUIController>)> Screens => SampleCompany.All;

    public override void Enter(SceneObject scene) => Friends.Enter();
    public override void Leave() => Friends.Leave();

    public override void Show(HospitalUIController hub)
    {
        var drawer = AllFeatures.Of<Friends>().Drawer;
        drawer.AddButton("Add friends", Theme.Green, FriendsIcons.Add, static () => UIController.get.Popup<AddFriendsPopupController>().Open());
        HostBarFriendshipController.AddTo(hub, Friends);
    }

    public override bool IsSeenByVisitors => true;

    public override void ReadLast(Arrival arrival)
    {
        if (!arrival.IsVisit) Friends.FetchFriends();
    }
}
