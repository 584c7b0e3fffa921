namespace Wendmoor.TownEvents;

/// <summary>A small summary of last week's event, with the player's place and prize.</summary>
sealed class GELastEventGlance : Panel
{
    readonly Picture prize;
    readonly Label title, place;
    readonly Button open;

    public GELastEventGlance(SceneObject parent) : base("Last event", parent, Theme.GiftTile)
    {
        prize = new Picture("Prize", this).Pin(At.Left, 104, 104, 8, -4);
        title = new Label("Title", this, Theme.Bold(17, Theme.TextGift)) { Wraps = true, Align = Align.Left }.Fill(120, 8, 10, 62);
        place = new Label("Place", this, Theme.Bold(21, Theme.Text)) { Align = Align.Left }.Pin(At.BottomLeft, 102, 46, 120, -12);
        open = new Button("Claim", this, Theme.Green) { TextSize = 19 }.Says("EVENTS/CLAIM").Pin(At.BottomRight, 134, 50, -10, -12);
    }

    public void Show(GELastEventPanelData data)
    {
        prize.Model = data.own?.prizePicture ?? "Site(eventStand)";
        title.Text = data.cause is null ? Texts.Get("EVENTS/WITHOUT_YOU")
            : Texts.Get("PATTERN/COLON", Texts.Get("EVENTS/TAB_LAST"), Texts.Get(data.cause.EventTitle));
        place.Text = data.own is { } own ? Texts.Get("EVENTS/YOUR_PLACE", Texts.Number(own.place)) : "";
        (open.Active, open.Clicked) = (data.claim is not null, data.claim);
    }
}

/// <summary>The page about last week's event, with the player's result and the ranking.</summary>
sealed class GELastEventPanelUI : Element
{
    const float Left = 560;

    readonly CauseBanner banner;
    readonly GELeaderboard leaderboard;
    readonly Picture prize;
    readonly Label place, score, without, prizeText;
    readonly Element result, wanted;
    readonly Button claim;

    public GELastEventPanelUI(SceneObject parent) : base("Last week page", parent)
    {
        banner = new CauseBanner(this, Left, 236).Pin(At.TopLeft, Left, 236, 12, 12);
        var own = new Panel("Your result", this, Theme.GiftTile).Pin(At.TopLeft, Left, 326, 12, 258);
        without = new Label("Without you", own, Theme.Heading) { Wraps = true }.Says("EVENTS/WITHOUT_YOU").Fill(40, 20, 40, 20);
        result = new Element("Result", own).Fill();
        prizeText = new Label("Prize text", result, Theme.Bold(18, Theme.TextGift)).Says("EVENTS/YOUR_PRIZE").Pin(At.TopRight, 240, 30, -20, 16);
        prize = new Picture("Prize", result).Pin(At.TopRight, 170, 170, -55, 46);
        place = new Label("Place", result, Theme.Bold(44)).Pin(At.TopLeft, 260, 60, 30, 60);
        score = new Label("Score", result, Theme.Bold(24, Theme.TextGift)) { Align = Align.Left }.Pin(At.TopLeft, 120, 46, 170, 134);
        wanted = new Element("What", result).Pin(At.TopLeft, 56, 56, 104, 128);
        claim = new Button("Claim", result, Theme.Green) { TextSize = Theme.MainButtonText }.Says("EVENTS/CLAIM").Pin(At.Bottom, 250, 62, 0, -18);
        leaderboard = new GELeaderboard(this).Fill(Left + 24, 12, 12, 12);
    }

    public void Begin() => leaderboard.Begin();

    public void Fill(GELastEventPanelData data)
    {
        if (data.cause is { } cause) banner.Show(cause, Texts.Get(cause.EventTitle + "_DONE"));
        leaderboard.Show(data.rows, "EVENTS/NO_RANKING");
        (result.Active, without.Active) = (data.own is not null, data.rows is not null && data.own is null);
        if (data.own is not { } own) return;
        place.Text = Texts.Get("EVENTS/YOUR_PLACE", Texts.Number(own.place));
        score.Text = Texts.Number(own.contributor.score);
        while (wanted.Children.Count > 0) wanted.Children[^1].Destroy();
        NewsTile.PictureOf(data.picture).Fill().SetParent(wanted);
        (prize.Model, prizeText.Active) = (own.prizePicture ?? "", own.prizePicture is not null);
        (claim.Active, claim.Clicked) = (data.claim is not null, data.claim);
    }
}
