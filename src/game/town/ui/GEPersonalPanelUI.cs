using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Ui;

namespace Wendmoor.TownEvents;

/// <summary>Above the town's story, below the player: a road of prizes and what can be done now. At the side the ranking, and last week.</summary>
sealed class GEPersonalPanelUI : Element
{
    const float Left = 800, Gap = 10, Side = 372;

    readonly GlobalEventAssetBundleModule art = new();
    readonly CauseBanner banner;
    readonly TownHamster? hamster;
    readonly Drawing glow;
    readonly RoadOfGoals road;
    readonly GEContributionPanelUI contributionPanel;
    readonly GERankingGlance ranking;
    readonly GELastEventGlance last;
    readonly Label unlockLevelText;
    (string Cause, int Progress)? shown;

    public GEPersonalPanelUI(SceneObject parent) : base("This week", parent)
    {
        banner = new CauseBanner(this, Left, 270).Pin(At.TopLeft, Left, 270, 12, 12);
        new Drawing("Table", banner, static (painter, size) => GlobalEventAssetBundleModule.GetSprite(GlobalEventAssetBundleModule.SpriteName.Table)?
            .Invoke(painter, size)).Pin(At.BottomRight, 112, 34, -8, -38);
        hamster = art.GetGameObject(GlobalEventAssetBundleModule.GameObjectName.Hamster, banner) as TownHamster;
        hamster?.Pin(At.BottomRight, 96, 96, -16, -66);
        glow = new Drawing("Glow", this, static (painter, size) => GlobalEventAssetBundleModule.GetSprite(GlobalEventAssetBundleModule.SpriteName.GlowPersonal)?
            .Invoke(painter, size))
        { Active = false }.Pin(At.TopLeft, Left, 270, 12, 12);
        road = new RoadOfGoals(this, Left).Pin(At.TopLeft, Left, RoadOfGoals.Height, 12, 292);
        contributionPanel = new GEContributionPanelUI(this, new GiftStage(this)).Pin(At.TopLeft, Left, 124, 12, 460);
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
        var isMore = shown is { } before && before.Cause == data.cause.Id && data.progress > before.Progress;
        if (isMore) hamster?.Feel(isGlad: true);
        shown = (data.cause.Id, data.progress);
        road.Show(data, isMore);
        if (isLocked) unlockLevelText.Text = Texts.Get("EVENTS/FROM_LEVEL", data.unlockLevel);
        else contributionPanel.Show(data.contributionPanelData);
        ranking.Show(data.leaderboard);
        last.Show(data.lastEvent);
    }

    /// <summary>Where things are brought by hand: to the hamster, or onto the road.</summary>
    sealed class GiftStage(GEPersonalPanelUI page) : IGiftStage
    {
        public bool IsOpen => page.IsActive;

        public bool IsUnderPointer =>
            Engine.Current.Ui.Pointer.Position is var at && (page.banner.Area.Contains(at) || page.road.Area.Contains(at));

        public void Await(bool isNear)
        {
            page.glow.Active = isNear;
            page.hamster?.Hope();
        }

        public void Leave(bool isBrought)
        {
            page.glow.Active = false;
            page.hamster?.Feel(isBrought);
        }
    }
}

/// <summary>Takes what the player holds in the hand.</summary>
interface IGiftStage
{
    /// <summary>Escape may have closed the page while something is in the hand.</summary>
    bool IsOpen { get; }

    bool IsUnderPointer { get; }

    /// <summary>Something is in the hand.</summary>
    /// <param name="isNear">It could be let go here.</param>
    void Await(bool isNear);

    /// <summary>The hand is empty again.</summary>
    void Leave(bool isBrought);
}

/// <summary>
/// The player's own way: from prize to prize, on which they stand with what they have done, and walk when there is more. Steps lie evenly, whatever the
/// numbers between them.
/// </summary>
sealed class RoadOfGoals : Panel
{
    public const float Height = 158;
    const float Begin = 92, End = 70, Line = 122, WalkSeconds = 1, Before = 38;

    readonly float length;
    readonly Drawing way;
    readonly Element stops, prizes;
    readonly Panel own;
    readonly Element thing;
    readonly Label done;
    GEPersonalPanelData? data;
    string? picture;
    bool walks;

    /// <summary>Where the player is seen, which is behind what is done while they walk.</summary>
    float at;

    public RoadOfGoals(SceneObject parent, float width) : base("Road", parent, Theme.BlueTile)
    {
        length = width - Begin - End;
        BlocksPointer = false;
        way = new Drawing("Way", this, (painter, _) =>
        {
            Paint(GlobalEventAssetBundleModule.SpriteName.PersonalBarOutline, new Rect(Begin - Before - 2, Line - 11, length + Before + 2, 22));
            Paint(GlobalEventAssetBundleModule.SpriteName.PersonalBarFill, new Rect(Begin - Before, Line - 9, Before + length * PlaceOf(at), 18));

            void Paint(GlobalEventAssetBundleModule.SpriteName part, Rect area)
            {
                using (painter.Move(area.X, area.Y)) GlobalEventAssetBundleModule.GetSprite(part)?.Invoke(painter, new Vector2(area.Width, area.Height));
            }
        }).Fill();
        new Label("Steps", this, Theme.Bold(16, Theme.TextSoft)) { Wraps = true }.Says("EVENTS/YOUR_STEPS").Pin(At.TopLeft, 94, 56, 10, 14);
        prizes = new Element("Prizes", this).Fill();
        stops = new Element("Stops", this).Fill();
        own = new Panel("You", this, new PanelStyle(Theme.Blue.Face, 20)
        { Border = 3, BorderColour = Colour.White, Lip = 3, LipColour = Theme.Blue.Lip, ShadowBlur = 6, ShadowDrop = 4 })
        { BlocksPointer = false };
        thing = new Element("Thing", own).Pin(At.Left, 36, 36, 6);
        done = new Label("Done", own, Theme.Raised(21, Theme.Blue.Outline)).Fill(42, 0, 10, 2);
    }

    /// <param name="isMore">The player has done something since, and is seen to walk there.</param>
    public void Show(GEPersonalPanelData news, bool isMore)
    {
        data = news;
        if (picture != news.contributionPanelData.picture)
        {
            while (thing.Children.Count > 0) thing.Children[^1].Destroy();
            NewsTile.PictureOf(picture = news.contributionPanelData.picture).Fill().SetParent(thing);
        }
        if (isMore)
        {
            var (from, to) = (at, news.progress);
            walks = true;
            this.Animate(WalkSeconds, t =>
            {
                at = from + (to - from) * t;
                ShowPlace();
                if (t < 1) return;
                walks = false;
                ShowSteps();
            }, Ease.Soft, channel: nameof(at));
        }
        else if (!walks) at = news.progress;
        ShowSteps();
        ShowPlace();
    }

    void ShowPlace()
    {
        way.Refresh();
        var (progress, next) = ((int)MathF.Round(at), data!.steps.FirstOrDefault(step => step.At > (int)at)?.At);
        done.Text = next is null ? Texts.Number(progress) : $"{Texts.Number(progress)} / {Texts.Number(next.Value)}";
        var wide = 58 + done.Measure(length).X;
        own.Centre(At.TopLeft, wide, 40, Math.Clamp(Begin + length * PlaceOf(at), wide / 2 + 6, Begin + length + End - wide / 2 - 6), Line);
    }

    void ShowSteps()
    {
        while (stops.Children.Count > 0) stops.Children[^1].Destroy();
        while (prizes.Children.Count > 0) prizes.Children[^1].Destroy();
        foreach (var step in data!.steps)
        {
            var (x, isDone) = (Begin + length * PlaceOf(step.At), step.At <= at);
            var prize =
                new Panel($"Step {step.At}", prizes, (isDone ? Theme.Tile : Theme.GiftTile) with { ShadowBlur = 5, ShadowDrop = 3 }) { BlocksPointer = false }
                .Centre(At.TopLeft, 108, 92, x, 53);
            NewsTile.PictureOf(step.Picture).Centre(At.Middle, 82, 82, step.Amount == 1 ? 0 : -14, -2).SetParent(prize);
            if (isDone) ((Element)prize.Children[^1]).Alpha = 0.55f;
            if (step.Amount != 1)
                new Label("Amount", prize, Theme.Raised(21, Theme.Orange.Outline)) { Text = Texts.Number(step.Amount) }.Pin(At.BottomRight, 52, 28, -4, -3);
            var (face, rim) = isDone ? (Theme.Green.Face, Colour.White) : (Fill.Of(0xFFFFFF, 0xE2EDFA), Colour.Hex(0xA8C8EA));
            var knot = new Panel("Knot", stops, new PanelStyle(face, 17) { Border = 3, BorderColour = rim, ShadowBlur = 4, ShadowDrop = 2 })
            { BlocksPointer = false }.Centre(At.TopLeft, 58, 34, x, Line);
            if (isDone) new Icon("Done", knot, Signs.Check).Fill(2); else new Label("At", knot, Theme.Bold(18)) { Text = Texts.Number(step.At) }.Fill();
            // Just reached.
            if (isDone && step.At > reached && reached >= 0) prize.Animate(Pace.Roll, t => prize.Zoom = 1 + 0.22f * MathF.Sin(t * MathF.PI));
        }
        reached = (int)at;
    }

    /// <summary>Up to here the steps were marked last time; -1 before the first.</summary>
    int reached = -1;

    float PlaceOf(float progress)
    {
        if (data is null) return 0;
        float from = data.stepsBegin;
        for (var i = 0; i < data.steps.Count; i++)
        {
            if (progress <= data.steps[i].At) return MathF.Max(0, i + (progress - from) / Math.Max(1, data.steps[i].At - from)) / data.steps.Count;
            from = data.steps[i].At;
        }
        return 1;
    }
}

/// <summary>What counts: something to bring, with how many; or something that is counted by itself, and how.</summary>
sealed class GEContributionPanelUI : Panel
{
    readonly Element wantedPlace, pays, contributeBox;
    readonly Label stock, contributionCounterText, hint;
    readonly Button minusButton, plusButton, contributeButton;
    readonly DragHandle hand;
    GEContributionPanelData? data;
    string? shown;
    int itemsCount;

    public GEContributionPanelUI(SceneObject parent, IGiftStage stage) : base("Bring", parent, Theme.GiftTile)
    {
        var well = new Panel("Well", this, Theme.PictureWell).Pin(At.Left, 96, 96, 14, -1);
        wantedPlace = new Element("Thing", well).Fill();
        hand = new DragHandle(well, () => Choose(itemsCount + 1)) { DragBegan = _ => TakeInHand(stage) };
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
        contributeBox.Active = hand.Active = news.available is not null;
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

    void TakeInHand(IGiftStage stage)
    {
        if (data is not { available: > 0 } asked) stage.Leave(isBrought: false);
        // The week may end before it is let go, and the next one asks for something else.
        else Gift.Take(hand, NewsTile.PictureOf(shown).Centre(At.TopLeft, 84, 84), stage, () => asked.contribute(1));
    }

    /// <summary>One of what is wanted, on its way to the stage.</summary>
    sealed class Gift(IGiftStage stage, Action bring) : DraggedPicture
    {
        public static void Take(Element source, Element picture, IGiftStage stage, Action bring)
        {
            picture.SetParent(Engine.Current.Ui.Tooltips);
            Take(source, picture, new Gift(stage, bring));
        }

        protected override void Moved()
        {
            if (stage.IsOpen)
            {
                stage.Await(stage.IsUnderPointer);
                return;
            }
            stage.Leave(isBrought: false);
            PutAway();
        }

        protected override void Dropped()
        {
            var isBrought = stage.IsUnderPointer;
            stage.Leave(isBrought);
            if (isBrought) bring();
        }
    }
}
