using Wendmoor.Platform.Services;

namespace Wendmoor.Friendship;

/// <summary>
/// The popup for finding new friends. It shows the player's own friend code, has a button for entering somebody else's, and suggests other
/// players.
/// </summary>
public sealed class AddFriendsPopupController : UIElement
{
    // At this width, the last visible card is cut off, so that the player notices that there are more.
    const int Width = 860, SideMargin = 18, TopHeight = 92, OwnCodeWidth = 470;

    Label userCode = null!, timeText = null!;
    Button copyButton = null!;
    PossibleFriendsRow<InGameFriendRandomCardController> proposals = null!;
    bool isLoadingProposals;

    static FriendsAndGifts Feature => AllFeatures.Get<FriendsAndGifts>();

    public override UIElementType uiElementType => UIElementType.addFriends;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, TopHeight + InGameFriendCardController.Height + 146, "SOCIAL_ADD_FRIENDS");
        var ownCodePanel = new Panel("Own code", sheet, Theme.HighlightedTile).Pin(Anchor.TopLeft, OwnCodeWidth, TopHeight, SideMargin, SideMargin);
        new Label("Caption", ownCodePanel, Theme.SmallText) { Align = Align.Left }.WithTextKey("SOCIAL_YOUR_CODE").FillWidthAtTop(24, 8, 18);
        userCode = new Label("Code", ownCodePanel, Theme.Bold(34, Theme.HighlightedTextColour)) { Align = Align.Left }.Pin(Anchor.BottomLeft, 260, 52, 18, -8);
        copyButton = new Button("Copy", ownCodePanel, Theme.Blue) { Clicked = CopyCode }.WithTextKey("SOCIAL_COPY").Pin(Anchor.Right, 190, 54, -16);
        var otherCodePanel = new Panel("Other code", sheet, Theme.BlueTile).Fill(SideMargin + OwnCodeWidth + 12, SideMargin, SideMargin, 0);
        otherCodePanel.AnchorMax = new(1, 0);
        otherCodePanel.Size = new(-(SideMargin + OwnCodeWidth + 12 + SideMargin), TopHeight);
        otherCodePanel.Offset = new((OwnCodeWidth + 12) / 2f, SideMargin);
        otherCodePanel.Pivot = Anchor.Top;
        new Label("Caption", otherCodePanel, Theme.SmallText).WithTextKey("SOCIAL_KNOW_A_CODE").FillWidthAtTop(24, 8, 8);
        new Button("Enter code", otherCodePanel, Theme.Green) { Clicked = static () => UIController.get.Popup<PassFriendCodeController>().Open() }
            .WithTextKey("SOCIAL_ENTER_CODE").FillWidthAtBottom(48, -8, 16);
        new Label("Heading", sheet, Theme.Heading) { Align = Align.Left }.WithTextKey("SOCIAL_PROPOSALS").Pin(Anchor.TopLeft, 500, 30, SideMargin + 4, TopHeight + SideMargin + 14);
        timeText = new Label("New ones in", sheet, Theme.SmallText) { Align = Align.Right }.Pin(Anchor.TopRight, 320, 30, -SideMargin - 4, TopHeight + SideMargin + 14);
        proposals = new PossibleFriendsRow<InGameFriendRandomCardController>("Proposals", sheet, "SOCIAL_NOBODY_PROPOSED", Feature.Friends.GetInGameRandomFriends)
            .Fill(4, TopHeight + SideMargin + 46, 4, 4);
    }

    public void Open()
    {
        userCode.Text = "······";
        copyButton.IsDisabled = true;
        proposals.Refresh();
        Show(whenDone: () =>
        {
            _ = ShowOwnCode();
            LoadProposals();
        });
    }

    internal void ShowSample(string code, List<IFollower> people)
    {
        isLoadingProposals = true;
        Show(whenDone: () =>
        {
            userCode.Text = code;
            copyButton.IsDisabled = false;
            proposals.Show(people);
        });
    }

    protected override void OnEnabled()
    {
        Feature.Friends.OnRandomsUpdate += proposals.Refresh;
        Feature.Friends.OnInGameFriendsChange += proposals.Refresh;
    }

    protected override void OnDisabled()
    {
        Feature.Friends.OnRandomsUpdate -= proposals.Refresh;
        Feature.Friends.OnInGameFriendsChange -= proposals.Refresh;
    }

    async Task ShowOwnCode()
    {
        try
        {
            var code = await PersonalFriendCodeProvider.GetPersonalFriendCode();
            if (!IsDestroyed)
            {
                userCode.Text = code;
                copyButton.IsDisabled = false;
            }
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"The player has no friend code yet: {exception.GetBaseException().Message}"); }
    }

    async void LoadProposals()
    {
        isLoadingProposals = true;
        await Feature.Friends.LoadRandomFriends();
        isLoadingProposals = false;
    }

    protected override void OnFrame()
    {
        if (!IsVisible) return;
        var secondsLeft = InGameFriendsProvider.SecondsToNewSuggestions;
        timeText.Text = secondsLeft == 0 ? "" : Texts.Get("SOCIAL_NEW_PROPOSALS_IN", UIController.GetFormattedTime(secondsLeft));
        if (secondsLeft == 0 && !isLoadingProposals && lastLoadAttemptAt + 10 < Engine.Current.Clock.RealTime)
        {
            lastLoadAttemptAt = Engine.Current.Clock.RealTime;
            LoadProposals();
        }
    }

    double lastLoadAttemptAt;

    void CopyCode()
    {
        Clipboard.Current.Copy(Texts.Get("CODE_COPIED_TO_CLIPBOARD_1", userCode.Text));
        BaseGameState.Display.ShowMessage(Texts.Get("CODE_COPIED_TO_CLIPBOARD"));
    }
}
