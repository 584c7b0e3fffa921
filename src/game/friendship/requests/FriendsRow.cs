namespace Wendmoor.Friendship;

/// <summary>A row of cards with people who could become friends.</summary>
sealed class FriendsRow<T> : Element where T : InGameFriendCardController, new()
{
    readonly RowList<IFollower> list;
    readonly Label empty;
    readonly Func<List<IFollower>> people;

    public FriendsRow(string name, SceneObject parent, string emptyKey, Func<List<IFollower>> people) : base(name, parent)
    {
        this.people = people;
        list = new RowList<IFollower>("List", this,
            FriendCardUI.Width, static card => BaseFriendCardController.Make<T>(card, VisitingEntryPoint.InGameFriendRequest), BaseFriendCardController.Fill,
            isHorizontal: true, gap: 12)
        { Ends = 14, FillsWidth = true }.Fill();
        empty = new Label("Empty", this, Theme.Body(18, Theme.TextSoft)) { Wraps = true }.Says(emptyKey).Centre(At.Middle, 620, 90);
    }

    public void Refresh() => Show(people());

    internal void Show(List<IFollower> shown) => (list.Items, empty.Active) = (shown, shown.Count == 0);
}
