namespace Wendmoor.Donations;

/// <summary>Shown after the player has asked for help with a patient. Lets the player choose which friends are notified.</summary>
public sealed class TreatmentSendPushesUI : UIElement
{
    readonly HashSet<string> chosenIDs = [];
    RowList<IFollower> friendList = null!;
    Toggle selectAllToggle = null!;
    Button askForHelpButton = null!;

    public override UIElementType uiElementType => UIElementType.treatmentSendPusches;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 560, "HELP/TELL_WHOM");
        var selectAllRow = new Element("Everybody", sheet).FillWidthAtTop(52, 8, 24);
        new Label("Text", selectAllRow, Theme.Heading) { Align = Align.Left }.WithTextKey("HELP/TELL_ALL").Fill(10, 0, 90, 0);
        selectAllToggle = new Toggle("All", selectAllRow) { Changed = SetAllSelected }.Pin(Anchor.Right, 64, 34, -14);
        friendList = new RowList<IFollower>("Friends", sheet, FollowerRow.Height,
            parent => new TreatmentFriendPanel(parent, SetFriendSelected).FillWidthAtTop(FollowerRow.Height, 0, 10),
            (row, friend, _) => ((TreatmentFriendPanel)row).Show(friend, chosenIDs.Contains(friend.GetSaveID()!))).Fill(14, 60, 14, 92);
        askForHelpButton = new Button("Tell", sheet, Theme.Green) { TextSize = 22 }.WithTextKey("HELP/TELL").Pin(Anchor.Bottom, 260, 60, 0, -18);
    }

    /// <param name="onAskForHelpButtonClick">Called with the save ids of all chosen friends.</param>
    public void Open(IReadOnlyList<IFollower> people, Action<IReadOnlyCollection<string>> onAskForHelpButtonClick)
    {
        friendList.Items = people;
        friendList.ScrollPosition = 0;
        selectAllToggle.IsOn = true;
        SetAllSelected(true);
        askForHelpButton.Clicked = () =>
        {
            onAskForHelpButtonClick([.. chosenIDs]);
            Exit();
        };
        Show(preservesHovers: true);
    }

    void SetAllSelected(bool selected)
    {
        chosenIDs.Clear();
        if (selected) chosenIDs.UnionWith(friendList.Items.Select(static friend => friend.GetSaveID()!));
        friendList.RefillVisibleRows();
        askForHelpButton.IsDisabled = chosenIDs.Count == 0;
    }

    void SetFriendSelected(IFollower friend, bool isOn)
    {
        if (isOn) chosenIDs.Add(friend.GetSaveID()!); else chosenIDs.Remove(friend.GetSaveID()!);
        selectAllToggle.IsOn = chosenIDs.Count == friendList.Items.Count;
        askForHelpButton.IsDisabled = chosenIDs.Count == 0;
    }
}

/// <summary>A row for a person in a list, with their face, level and name. Subclasses can add elements on the right.</summary>
class FollowerRow : Panel
{
    public const float Height = 76;
    const float FaceSize = 60;

    readonly Picture face;
    readonly Panel frame;
    readonly Label nameText;
    readonly LevelStar levelStar;
    readonly Button visitButton;
    readonly VisitingEntryPoint entryPoint;

    /// <param name="rightSpace">The width that is kept free on the right for elements of the subclass.</param>
    /// <param name="entryPoint">The screen that contains the row, for the analytics of visits that begin with a tap on the face.</param>
    public FollowerRow(Element parent, float rightSpace, VisitingEntryPoint entryPoint) : base("Friend", parent, Theme.Tile)
    {
        this.entryPoint = entryPoint;
        frame = new Panel("Frame", this) { BlocksPointer = false }.Pin(Anchor.Left, FaceSize, FaceSize, 10, -1);
        face = new Picture("Face", frame) { Radius = FaceSize / 2 - 4 }.Fill(4);
        levelStar = new LevelStar(frame) { HasWhiteRim = true }.Centre(Anchor.BottomRight, 30, 30, -4, -6);
        visitButton = new Button("Visit", frame) { Colours = null }.Fill();
        nameText = new Label("Name", this, Theme.Bold(18)) { Align = Align.Left, Wraps = true }.Fill(FaceSize + 24, 0, rightSpace, 2);
    }

    public void Show(IFollower person)
    {
        face.Model = person.Avatar;
        frame.Style = FriendCardUI.GetFrameStyle(person.GetFrame(), FaceSize);
        nameText.Text = RichText.Escape(person.Name);
        levelStar.Level = person.Level;
        visitButton.Clicked = () => VisitingController.Instance.TryVisit(person.GetSaveID(), entryPoint);
    }
}

sealed class TreatmentFriendPanel : FollowerRow
{
    readonly Toggle selectFriendToggle;
    IFollower? friend;

    public TreatmentFriendPanel(Element parent, Action<IFollower, bool> onToggle) : base(parent, rightSpace: 96, VisitingEntryPoint.TreatmentSendPush) =>
        selectFriendToggle = new Toggle("Selected", this) { Changed = isOn => onToggle(friend!, isOn) }.Pin(Anchor.Right, 64, 34, -16, -1);

    public void Show(IFollower friend, bool isChosen)
    {
        this.friend = friend;
        selectFriendToggle.IsOn = isChosen;
        Show(friend);
    }
}
