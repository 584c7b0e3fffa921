using Wendmoor.Platform.Services;

namespace Wendmoor.Friendship;

/// <summary>
/// The popup for finding new friends. It shows the player's own friend code, has a button for entering somebody else's, and suggests other
/// players.
/// </summary>
public sealed class AddFriendsPopupController : UIElement
{
    // The popup is wide enough to show part of the next card, so that the player notices that there are more.
    const int Width = 860, Side = 18, TopHeight = 92, OwnWidth = 470;

    Label userCode = null!, timeText = null!;
    Button copy = null!;
    FriendsRow<InGameFriendRandomCardController> proposals = null!;
    bool isLoading;

    static FriendsAndGifts Feature => AllFeatures.Get<FriendsAndGifts>();

    public override UIElementType uiElementType => UIElementType.addFriends;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, TopHeight + InGameFriendCardController.Height + 146, "SOCIAL_ADD_FRIENDS");
        var own = new Panel("Own code", sheet, Theme.GiftTile).Pin(Anchor.TopLeft, OwnWidth, TopHeight, Side, Side);
        new Label("Caption", own, Theme.Small) { Align = Align.Left }.WithTextKey("SOCIAL_YOUR_CODE").FillWidth(0, 24, 8, 18);
        userCode = new Label("Code", own, Theme.Bold(34, Theme.TextGift)) { Align = Align.Left }.Pin(Anchor.BottomLeft, 260, 52, 18, -8);
        copy = new Button("Copy", own, Theme.Blue) { Clicked = CopyCode }.WithTextKey("SOCIAL_COPY").Pin(Anchor.Right, 190, 54, -16);
        var other = new Panel("Other code", sheet, Theme.BlueTile).Fill(Side + OwnWidth + 12, Side, Side, 0);
        other.AnchorMax = new(1, 0);
        other.Size = new(-(Side + OwnWidth + 12 + Side), TopHeight);
        other.Offset = new((OwnWidth + 12) / 2f, Side);
        other.Pivot = Anchor.Top;
        new Label("Caption", other, Theme.Small).WithTextKey("SOCIAL_KNOW_A_CODE").FillWidth(0, 24, 8, 8);
        new Button("Enter code", other, Theme.Green) { Clicked = static () => UIController.get.Popup<PassFriendCodeController>().Open() }
            .WithTextKey("SOCIAL_ENTER_CODE").FillWidth(1, 48, -8, 16);
        new Label("Heading", sheet, Theme.Heading) { Align = Align.Left }.WithTextKey("SOCIAL_PROPOSALS").Pin(Anchor.TopLeft, 500, 30, Side + 4, TopHeight + Side + 14);
        timeText = new Label("New ones in", sheet, Theme.Small) { Align = Align.Right }.Pin(Anchor.TopRight, 320, 30, -Side - 4, TopHeight + Side + 14);
        proposals = new FriendsRow<InGameFriendRandomCardController>("Proposals", sheet, "SOCIAL_NOBODY_PROPOSED", Feature.Friends.GetInGameRandomFriends)
            .Fill(4, TopHeight + Side + 46, 4, 4);
    }

    public void Open()
    {
        userCode.Text = "······";
        copy.IsDisabled = true;
        proposals.Refresh();
        Show(whenDone: () =>
        {
            _ = ShowCode();
            Load();
        });
    }

    internal void ShowSample(string code, List<IFollower> people)
    {
        isLoading = true;
        Show(whenDone: () =>
        {
            userCode.Text = code;
            copy.IsDisabled = false;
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

    async Task ShowCode()
    {
        try
        {
            var code = await PersonalFriendCodeProvider.GetPersonalFriendCode();
            if (!IsDestroyed)
            {
                userCode.Text = code;
                copy.IsDisabled = false;
            }
        }
        catch (Exception problem) when (!Content.IsFatal(problem)) { Log.Warning($"The player has no friend code yet: {problem.GetBaseException().Message}"); }
    }

    async void Load()
    {
        isLoading = true;
        await Feature.Friends.LoadRandomFriends();
        isLoading = false;
    }

    protected override void OnFrame()
    {
        if (!IsVisible) return;
        var timeLeft = InGameFriendsProvider.SecondsToNewSuggestions;
        timeText.Text = timeLeft == 0 ? "" : Texts.Get("SOCIAL_NEW_PROPOSALS_IN", UIController.GetFormattedTime(timeLeft));
        if (timeLeft == 0 && !isLoading && lastTry + 10 < Engine.Current.Clock.RealTime)
        {
            lastTry = Engine.Current.Clock.RealTime;
            Load();
        }
    }

    double lastTry;

    void CopyCode()
    {
        Clipboard.Current.Copy(Texts.Get("CODE_COPIED_TO_CLIPBOARD_1", userCode.Text));
        BaseGameState.Display.ShowMessage(Texts.Get("CODE_COPIED_TO_CLIPBOARD"));
    }
}
