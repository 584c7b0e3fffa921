namespace Wendmoor.TownEvents;

/// <summary>A small summary of the previous event. It shows the player's place and prize, if any.</summary>
sealed class GELastEventSummary : Panel
{
    readonly Picture prize;
    readonly Label title, rankText;
    readonly Button claimButton;

    public GELastEventSummary(SceneObject parent) : base("Last event", parent, Theme.HighlightedTile)
    {
        prize = new Picture("Prize", this).Pin(Anchor.Left, 104, 104, 8, -4);
        title = new Label("Title", this, Theme.Bold(17, Theme.HighlightedTextColour)) { Wraps = true, Align = Align.Left }.Fill(120, 8, 10, 62);
        rankText = new Label("Place", this, Theme.Bold(21, Theme.TextColour)) { Align = Align.Left }.Pin(Anchor.BottomLeft, 102, 46, 120, -12);
        claimButton = new Button("Claim", this, Theme.Green) { TextSize = 19 }.WithTextKey("EVENTS/CLAIM").Pin(Anchor.BottomRight, 134, 50, -10, -12);
    }

    public void Show(GELastEventPanelData data)
    {
        prize.Model = data.playerEntry?.prizePicture ?? "Site(eventStand)";
        title.Text = data.eventData is null ? Texts.Get("EVENTS/WITHOUT_YOU")
            : Texts.Get("PATTERN/COLON", Texts.Get("EVENTS/TAB_LAST"), Texts.Get(data.eventData.EventTitle));
        rankText.Text = data.playerEntry is { } playerEntry ? Texts.Get("EVENTS/YOUR_PLACE", Texts.FormatNumber(playerEntry.rank)) : "";
        claimButton.Active = data.claim is not null;
        claimButton.Clicked = data.claim;
    }
}

/// <summary>The page about the latest event that has ended, with the player's result and the ranking.</summary>
sealed class GELastEventPanelUI : Element
{
    const float LeftWidth = 560;

    readonly EventBanner banner;
    readonly GELeaderboard leaderboard;
    readonly Picture prize;
    readonly Label rankText, scoreText, notRankedText, prizeText;
    readonly Element result, itemPicture;
    readonly Button claimButton;

    public GELastEventPanelUI(SceneObject parent) : base("Last week page", parent)
    {
        banner = new EventBanner(this, LeftWidth, 236).Pin(Anchor.TopLeft, LeftWidth, 236, 12, 12);
        var resultPanel = new Panel("Your result", this, Theme.HighlightedTile).Pin(Anchor.TopLeft, LeftWidth, 326, 12, 258);
        notRankedText = new Label("Without you", resultPanel, Theme.Heading) { Wraps = true }.WithTextKey("EVENTS/WITHOUT_YOU").Fill(40, 20, 40, 20);
        result = new Element("Result", resultPanel).Fill();
        prizeText = new Label("Prize text", result, Theme.Bold(18, Theme.HighlightedTextColour)).WithTextKey("EVENTS/YOUR_PRIZE").Pin(Anchor.TopRight, 240, 30, -20, 16);
        prize = new Picture("Prize", result).Pin(Anchor.TopRight, 170, 170, -55, 46);
        rankText = new Label("Place", result, Theme.Bold(44)).Pin(Anchor.TopLeft, 260, 60, 30, 60);
        scoreText = new Label("Score", result, Theme.Bold(24, Theme.HighlightedTextColour)) { Align = Align.Left }.Pin(Anchor.TopLeft, 120, 46, 170, 134);
        itemPicture = new Element("What", result).Pin(Anchor.TopLeft, 56, 56, 104, 128);
        claimButton = new Button("Claim", result, Theme.Green) { TextSize = Theme.MainButtonTextSize }.WithTextKey("EVENTS/CLAIM").Pin(Anchor.Bottom, 250, 62, 0, -18);
        leaderboard = new GELeaderboard(this).Fill(LeftWidth + 24, 12, 12, 12);
    }

    public void ScrollToTop() => leaderboard.ScrollToTop();

    public void Fill(GELastEventPanelData data)
    {
        if (data.eventData is { } eventData) banner.Show(eventData, Texts.Get(eventData.EventTitle + "_DONE"));
        leaderboard.Show(data.rows, "EVENTS/NO_RANKING");
        result.Active = data.playerEntry is not null;
        notRankedText.Active = data.rows is not null && data.playerEntry is null;
        if (data.playerEntry is not { } playerEntry) return;
        rankText.Text = Texts.Get("EVENTS/YOUR_PLACE", Texts.FormatNumber(playerEntry.rank));
        scoreText.Text = Texts.FormatNumber(playerEntry.contributor.score);
        while (itemPicture.Children.Count > 0) itemPicture.Children[^1].Destroy();
        PictureTile.CreatePicture(data.picture).Fill().SetParent(itemPicture);
        prize.Model = playerEntry.prizePicture ?? "";
        prizeText.Active = playerEntry.prizePicture is not null;
        claimButton.Active = data.claim is not null;
        claimButton.Clicked = data.claim;
    }
}
