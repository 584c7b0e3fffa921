namespace Wendmoor.Friendship;

/// <summary>A row of cards with people who could become friends.</summary>
sealed class PossibleFriendsRow<T> : Element where T : InGameFriendCardController, new()
{
    readonly RowList<IFollower> list;
    readonly Label emptyText;
    readonly Func<List<IFollower>> getPeople;

    public PossibleFriendsRow(string name, SceneObject parent, string emptyTextKey, Func<List<IFollower>> getPeople) : base(name, parent)
    {
        this.getPeople = getPeople;
        list = new RowList<IFollower>("List", this,
            FriendCardUI.Width, static card => BaseFriendCardController.Make<T>(card, VisitingEntryPoint.InGameFriendRequest), BaseFriendCardController.Fill,
            isHorizontal: true, gap: 12)
        { EndPadding = 14, FillsWidth = true }.Fill();
        emptyText = new Label("Empty", this, Theme.Body(18, Theme.SoftTextColour)) { Wraps = true }.WithTextKey(emptyTextKey).Centre(Anchor.Middle, 620, 90);
    }

    public void Refresh() => Show(getPeople());

    internal void Show(List<IFollower> people)
    {
        list.Items = people;
        emptyText.Active = people.Count == 0;
    }
}
