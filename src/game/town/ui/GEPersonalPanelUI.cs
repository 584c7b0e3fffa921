using Wendmoor.Art;

namespace Wendmoor.TownEvents;

/// <summary>Above the town's story, below the player: a road of prizes and what can be done now. At the side the ranking, and last week.</summary>
sealed class GEPersonalPanelUI : Element
{
    const float Left = 800, Gap = 10, Side = 372;

    readonly CauseBanner banner;
    readonly RoadOfGoals road;
    readonly GEContributionPanelUI contributionPanel;
    readonly GERankingGlance ranking;
    readonly GELastEventGlance last;
    readonly Label unlockLevelText;

    public GEPersonalPanelUI(SceneObject parent) : base("This week", parent)
    {
        banner = new CauseBanner(this, Left, 270).Pin(At.TopLeft, Left, 270, 12, 12);
        road = new RoadOfGoals(this, Left).Pin(At.TopLeft, Left, RoadOfGoals.Height, 12, 292);
        contributionPanel = new GEContributionPanelUI(this).Pin(At.TopLeft, Left, 124, 12, 460);
        unlockLevelText = new Label("From level", new Panel("Locked", this, Theme.LockedTile).Pin(At.TopLeft, Left, 124, 12, 460), Theme.Heading)
        { Wraps = true }.Fill(90, 8, 30, 8);
        new Icon("Lock", unlockLevelText.Parent!, Icons.Lock) { Stands = true }.Centre(At.Left, 62, 62, 56);
        ranking = new GERankingGlance(this).Pin(At.TopRight, Side, 438, -12, 12);
        last = new GELastEventGlance(this).Pin(At.TopRight, Side, 124, -12, 460);
    }

    public void Fill(GEPersonalPanelData data)
    {
        banner.Show(data.cause, CausePictures.Story(data.cause));
        var isLocked = data.unlockLevel > 0;
        (road.Grey, contributionPanel.Active, unlockLevelText.Parent!.Active) = (isLocked, !isLocked, isLocked);
        road.Show(data);
        if (isLocked) unlockLevelText.Text = Texts.Get("EVENTS/FROM_LEVEL", data.unlockLevel);
        else contributionPanel.Show(data.contributionPanelData);
        ranking.Show(data.leaderboard);
        last.Show(data.lastEvent);
    }
}

/// <summary>
/// The player's own way: from prize to prize, on which they stand with what they have done. Steps lie evenly, whatever the numbers between them.
/// </summary>
sealed class RoadOfGoals : Panel
{
    public const float Height = 158;
    const float Begin = 92, End = 70, Line = 122;

    readonly float length;
    readonly Drawing way;
    readonly Element stops;
    float walked;

    public RoadOfGoals(SceneObject parent, float width) : base("Road", parent, Theme.BlueTile)
    {
        length = width - Begin - End;
        BlocksPointer = false;
        way = new Drawing("Way", this, (painter, _) =>
        {
            painter.Box(new Rect(Begin - 40, Line - 11, length + 40, 22), new BoxStyle(Colour.Hex(0xA8C8EA), 11));
            painter.Box(new Rect(Begin - 38, Line - 9, length + 36, 18), new BoxStyle(Fill.Of(0xFFFFFF, 0xE6F0FC), 9));
            painter.Box(new Rect(Begin - 38, Line - 9, 38 + length * walked, 18), new BoxStyle(Theme.Green.Face, 9));
            painter.Box(new Rect(Begin - 32, Line - 6, 26 + length * walked, 5), new BoxStyle(Colour.White.Faded(0.5f), 2.5f));
        }).Fill();
        new Label("Steps", this, Theme.Bold(16, Theme.TextSoft)) { Wraps = true }.Says("EVENTS/YOUR_STEPS").Pin(At.TopLeft, 94, 56, 10, 14);
        stops = new Element("Stops", this).Fill();
    }

    public void Show(GEPersonalPanelData data)
    {
        while (stops.Children.Count > 0) stops.Children[^1].Destroy();
        walked = PlaceOf(data.progress);
        way.Refresh();
        foreach (var step in data.steps)
        {
            var (x, isDone) = (Begin + length * PlaceOf(step.At), step.At <= data.progress);
            var prize =
                new Panel($"Step {step.At}", stops, (isDone ? Theme.Tile : Theme.GiftTile) with { ShadowBlur = 5, ShadowDrop = 3 }) { BlocksPointer = false }
                .Centre(At.TopLeft, 108, 92, x, 53);
            NewsTile.PictureOf(step.Picture).Centre(At.Middle, 82, 82, step.Amount == 1 ? 0 : -14, -2).SetParent(prize);
            if (isDone) ((Element)prize.Children[^1]).Alpha = 0.55f;
            if (step.Amount != 1)
                new Label("Amount", prize, Theme.Raised(21, Theme.Orange.Outline)) { Text = Texts.Number(step.Amount) }.Pin(At.BottomRight, 52, 28, -4, -3);
            var (face, rim) = isDone ? (Theme.Green.Face, Colour.White) : (Fill.Of(0xFFFFFF, 0xE2EDFA), Colour.Hex(0xA8C8EA));
            var knot = new Panel("Knot", stops, new PanelStyle(face, 17) { Border = 3, BorderColour = rim, ShadowBlur = 4, ShadowDrop = 2 })
            { BlocksPointer = false }.Centre(At.TopLeft, 58, 34, x, Line);
            if (isDone) new Icon("Done", knot, Signs.Check).Fill(2); else new Label("At", knot, Theme.Bold(18)) { Text = Texts.Number(step.At) }.Fill();
        }
        var own = new Panel("You", stops, new PanelStyle(Theme.Blue.Face, 20)
        { Border = 3, BorderColour = Colour.White, Lip = 3, LipColour = Theme.Blue.Lip, ShadowBlur = 6, ShadowDrop = 4 })
        { BlocksPointer = false }.Centre(At.TopLeft, 92, 40, Begin + length * walked, Line);
        NewsTile.PictureOf(data.contributionPanelData.picture).Pin(At.Left, 36, 36, 6).SetParent(own);
        new Label("Done", own, Theme.Raised(21, Theme.Blue.Outline)) { Text = Texts.Number(data.progress) }.Fill(40, 0, 8, 2);

        float PlaceOf(int progress)
        {
            var from = data.stepsBegin;
            for (var i = 0; i < data.steps.Count; i++)
            {
                if (progress <= data.steps[i].At) return (i + (progress - from) / (float)Math.Max(1, data.steps[i].At - from)) / data.steps.Count;
                from = data.steps[i].At;
            }
            return 1;
        }
    }
}

/// <summary>What counts: something to bring, with how many; or something that is counted by itself, and how.</summary>
sealed class GEContributionPanelUI : Panel
{
    readonly Element wantedPlace, pays, contributeBox;
    readonly Label stock, contributionCounterText, hint;
    readonly Button minusButton, plusButton, contributeButton;
    GEContributionPanelData? data;
    string? shown;
    int itemsCount;

    public GEContributionPanelUI(SceneObject parent) : base("Bring", parent, Theme.GiftTile)
    {
        wantedPlace = new Panel("Well", this, Theme.PictureWell) { BlocksPointer = false }.Pin(At.Left, 96, 96, 14, -1);
        contributeBox = new Element("Choice", this).Fill();
        stock = new Label("Stock", contributeBox, Theme.Bold(18, Theme.TextGift)) { Align = Align.Left }.Pin(At.TopLeft, 240, 30, 126, 12);
        minusButton = new Button("Less", contributeBox, Theme.Blue) { IsRound = true, Icon = Signs.Minus }.Pin(At.BottomLeft, 52, 52, 122, -16);
        contributionCounterText = new Label("Chosen",
            new Panel("Amount", contributeBox, new PanelStyle(Colour.White, 14) { Border = 2.5f, BorderColour = Theme.GiftTile.BorderColour })
            .Pin(At.BottomLeft, 74, 50, 182, -17), Theme.Bold(27)).Fill();
        plusButton = new Button("More", contributeBox, Theme.Blue) { IsRound = true, Icon = Signs.Plus }.Pin(At.BottomLeft, 52, 52, 264, -16);
        contributeButton =
            new Button("Bring now", contributeBox, Theme.Green) { TextSize = Theme.MainButtonText, Clicked = Bring }.Pin(At.Right, 236, 72, -16, 0);
        hint = new Label("How", this, Theme.Body(19, Theme.TextGift)) { Wraps = true, Align = Align.Left };
        pays = new Element("Pays", this) { Layout = Layout.Row(5, along: Align.Centre) };
        Held.Make(minusButton, () => Choose(itemsCount - 1));
        Held.Make(plusButton, () => Choose(itemsCount + 1));
    }

    public void Show(GEContributionPanelData news)
    {
        data = news;
        if (shown != news.picture)
        {
            while (wantedPlace.Children.Count > 0) wantedPlace.Children[^1].Destroy();
            NewsTile.PictureOf(shown = news.picture).Fill(6).SetParent(wantedPlace);
        }
        contributeBox.Active = news.available is not null;
        // Who can bring something needs no words.
        hint.Active = news.available is null or 0;
        hint.Says(news.hintTerm);
        if (news.available is null)
        {
            hint.Fill(126, 10, 236, 12);
            pays.Pin(At.Right, 190, 44, -22);
        }
        else
        {
            hint.Pin(At.TopRight, 236, 104, -16, 10);
            pays.Pin(At.Middle, 190, 44, 36);
        }
        Choose(itemsCount);
    }

    void Choose(int amount)
    {
        if (data is not { available: var available }) return;
        itemsCount = Math.Clamp(amount, 0, available ?? 0);
        stock.Text = Texts.Get("EVENTS/IN_STOCK", Texts.Number(available ?? 0));
        contributionCounterText.Text = Texts.Number(itemsCount);
        contributeButton.Text = Texts.Get("EVENTS/BRING", Texts.Number(itemsCount));
        (minusButton.Grey, plusButton.Grey, contributeButton.Grey) = (itemsCount < 1, itemsCount >= available, itemsCount < 1);
        contributeButton.Active = available > 0;
        while (pays.Children.Count > 0) pays.Children[^1].Destroy();
        // For one while nothing is chosen.
        var (coins, experience) = data.pays(Math.Max(1, itemsCount));
        foreach (var (icon, much) in new[] { (Icons.Coin, coins), (Icons.Star, experience) })
        {
            if (much == 0) continue;
            new Icon("What", pays, icon).Sized(40, 40);
            new Label("Much", pays, Theme.Bold(21, Theme.TextGift)) { Text = $"+{Texts.Number(much)}", Align = Align.Left }.Sized(52, 40);
        }
    }

    void Bring()
    {
        var amount = itemsCount;
        itemsCount = 0;
        if (amount > 0) data?.contribute(amount);
    }
}
