using Wendmoor.Art;

namespace Wendmoor.Friendship;

/// <summary>A popup that asks the player whether to end a friendship, to accept or reject an invitation, or to withdraw one.</summary>
public sealed class FriendManagementView : UIElement
{
    const float FaceSize = 100;

    Panel frame = null!;
    Picture face = null!;
    Label bodyText = null!, levelText = null!;
    Button yesButton = null!, noButton = null!;

    public override UIElementType uiElementType => UIElementType.acceptReject;

    /// <summary>
    /// Returns whether the question still applies. The popup closes if it doesn't, for example because the other player has ended the friendship.
    /// </summary>
    public Func<bool>? IsValid { private get; set; }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (IsVisible && IsValid?.Invoke() == false) Exit();
    }

    protected override void Build()
    {
        var sheet = MakeFrame(520, 352);
        frame = new Panel("Face frame", sheet).Pin(Anchor.Top, FaceSize, FaceSize, 0, 16);
        face = new Picture("Face", frame) { Radius = FaceSize / 2 - 4 }.Fill(4);
        levelText = new Label("Level", new Icon("Star", frame, Icons.Star).Centre(Anchor.BottomRight, 42, 42, -6, -10),
            Theme.Outlined(Theme.MinTextSize, Theme.Violet.Outline)).Fill(0, 3, 0, 0);
        bodyText = new Label("Body", sheet, Theme.BodyText) { Wraps = true }.Fill(24, FaceSize + 24, 24, 88);
        var row = new Element("Buttons", sheet) { Layout = Layout.Row(Theme.WideGap, along: Align.Centre) }.FillWidthAtBottom(58, -18, 20);
        noButton = new Button("No", row, Theme.White).Sized(205, 58);
        yesButton = new Button("Yes", row, Theme.Green).Sized(205, 58);
    }

    public void SetUnfriendUI(IFollower friend, Action onAccept) => ShowQuestion("SOCIAL_UNFRIEND", friend, Theme.Red, onAccept, onReject: null);
    public void SetRequestUI(IFollower friend, Action onAccept, Action onReject) => ShowQuestion("SOCIAL_REQUEST_CONFIRM", friend, Theme.Green, onAccept, onReject);
    public void SetRevokeUI(IFollower friend, Action onAccept) => ShowQuestion("SOCIAL_REVOKE", friend, Theme.Red, onAccept, onReject: null);

    void ShowQuestion(string keyPrefix, IFollower friend, ButtonColours colours, Action onAccept, Action? onReject)
    {
        Title = Texts.Get(keyPrefix + "_TITLE");
        bodyText.Text = Texts.Get(keyPrefix + "_BODY", RichText.Escape(friend.Name));
        face.Model = friend.Avatar;
        frame.Style = FriendCardUI.GetFrameStyle(friend.GetFrame(), FaceSize);
        levelText.Text = Texts.FormatNumber(friend.Level);
        yesButton.WithTextKey(keyPrefix + "_BUTTON_A").Colours = colours;
        noButton.WithTextKey(keyPrefix + "_BUTTON_B");
        yesButton.Clicked = () => { Exit(); onAccept(); };
        noButton.Clicked = () => { Exit(); onReject?.Invoke(); };
        Show();
    }
}
