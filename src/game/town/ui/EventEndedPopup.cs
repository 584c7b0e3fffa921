namespace Wendmoor.TownEvents;

/// <summary>Shown when an event is over and the player has won something. It shows their place and the prize.</summary>
public sealed class EventEndedPopup : UIElement
{
    Label summary = null!, playerPosition = null!, playerScore = null!, rewardAmountText = null!;
    Picture prize = null!;
    Element itemPicture = null!;
    Button claimButton = null!;

    public override UIElementType uiElementType => UIElementType.eventEnded;
    public override Button? MainButton => claimButton;

    protected override void Build()
    {
        var sheet = MakeFrame(640, 520, "EVENTS/ENDED");
        summary = new Label("Done", sheet, Theme.BodyText) { Wraps = true }.FillWidthAtTop(74, 14, 30);
        var row = new Panel("Result", sheet, Theme.HighlightedTile) { BlocksPointer = false }.FillWidthAtTop(246, 100, 24);
        playerPosition = new Label("Place", row, Theme.Bold(40)).Pin(Anchor.Left, 270, 60, 14, -24);
        playerScore = new Label("Score", row, Theme.Bold(26, Theme.HighlightedTextColour)) { Align = Align.Left }.Pin(Anchor.Left, 110, 44, 156, 34);
        itemPicture = new Element("What", row).Pin(Anchor.Left, 50, 50, 96, 34);
        prize = new Picture("Prize", row);
        rewardAmountText = new Label("Amount", row, Theme.Outlined(28, Theme.Orange.Outline));
        claimButton = new Button("Claim", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize }.WithTextKey("EVENTS/CLAIM").Pin(Anchor.Bottom, 260, 62, 0, -18);
    }

    /// <summary>Shows the latest prize that the player hasn't claimed yet.</summary>
    /// <returns>False if there is none.</returns>
    public bool Open()
    {
        if (GlobalEventSynchronizer.Instance.GetGlobalEventRewardForReloadSpawn() is not [.., var wonPrize]) return false;
        ShowPrize(wonPrize.Reward, GlobalEventDatabase.FindEvent(wonPrize.EventID));
        claimButton.Clicked = () =>
        {
            Exit();
            // If there are more prizes, the next one is shown when the player has finished with this one.
            ClaimPrize(wonPrize, static () => BaseGameState.Display.Show(static hub => hub.Popup<EventEndedPopup>().Open()));
        };
        Show(whenDone: () => _ = LoadRank(wonPrize.EventID));
        return true;
    }

    void ShowPrize(GlobalEventRewardModel reward, GlobalEventData? eventData)
    {
        summary.Text = eventData is null ? "" : Texts.Get(eventData.EventTitle + "_DONE");
        while (itemPicture.Children.Count > 0) itemPicture.Children[^1].Destroy();
        if (EventPictures.GetItemPicture(eventData) is { } picture) PictureTile.CreatePicture(picture).Fill().SetParent(itemPicture);
        playerPosition.Text = "";
        playerScore.Text = "";
        itemPicture.Active = false;
        // The prize is shown alone until the player's place is known.
        prize.Pin(Anchor.Middle, 220, 220);
        rewardAmountText.Pin(Anchor.Bottom, 120, 40, 60, -12);
        prize.Model = reward.Picture ?? "";
        rewardAmountText.Text = reward.Amount > 1 ? $"x{Texts.FormatNumber(reward.Amount)}" : "";
    }

    async Task LoadRank(string eventID)
    {
        var openingID = PopupOpenID;
        try
        {
            if (await GlobalEventController.GetFinalRanking(eventID) is { } ranking
                && ranking.FirstOrDefault(static contributor => contributor.IsPlayer) is { } playerEntry
                && openingID == PopupOpenID)
                ShowRank(playerEntry.score, RankingPrizes.GetRank(playerEntry.score, ranking.Select(static contributor => contributor.score)));
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't fetch the player's place in the ranking: {exception.GetBaseException().Message}");
        }
    }

    void ShowRank(int score, int rank)
    {
        playerPosition.Text = Texts.Get("EVENTS/YOUR_PLACE", Texts.FormatNumber(rank));
        playerScore.Text = Texts.FormatNumber(score);
        itemPicture.Active = true;
        prize.Pin(Anchor.Right, 220, 220, -30);
        rewardAmountText.Pin(Anchor.BottomRight, 120, 40, -30, -12);
    }

    /// <summary>Gives a prize to the player and shows it.</summary>
    public static void ClaimPrize(WonPrize wonPrize, Action? onClosed)
    {
        if (!GlobalEventSynchronizer.Instance.ClaimPrize(wonPrize) || wonPrize.Reward.reward is not { } gift) return;
        var title = gift is BundleGiftableResource ? Texts.Get(gift.GetLocalizationKey()) : GlobalEventRewardModel.Title;
        new PrizeBox(title, wonPrize.Reward.Picture ?? "", [gift]) { Closed = onClosed, IsOpen = gift is not BundleGiftableResource }.Show();
    }

    internal void ShowSample(GlobalEventData eventData)
    {
        ShowPrize(GlobalEventRewardModel.Parse("bundle;||1@awesomeBox"), eventData);
        ShowRank(score: 188, rank: 2);
        Show();
    }
}
