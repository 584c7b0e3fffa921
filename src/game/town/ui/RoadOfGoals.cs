using System.Numerics;

namespace Wendmoor.TownEvents;

/// <summary>
/// Shows the player's goals and their prizes along a road. A marker moves along it when the player makes progress. The goals are evenly spaced,
/// even if some take longer to reach than others.
/// </summary>
sealed class RoadOfGoals : Panel
{
    public const float Height = 158;
    const float Begin = 92, End = 70, Line = 122, WalkSeconds = 1, Before = 38, Knot = 58, MostAside = 36;

    readonly float length;
    readonly Drawing way;
    readonly Element stops, prizes;
    readonly Panel own;
    readonly Element thing;
    readonly Label done;
    GEPersonalPanelData? data;
    string? picture;
    bool walks;

    /// <summary>The progress that is currently displayed. It lags behind the real progress while the marker is moving.</summary>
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

    /// <param name="isMore">Whether the player has made progress, in which case the marker moves along the road.</param>
    public void Show(GEPersonalPanelData news, bool isMore)
    {
        data = news;
        if (picture != news.contributionPanelData.picture)
        {
            while (thing.Children.Count > 0) thing.Children[^1].Destroy();
            NewsTile.PictureOf(picture = news.contributionPanelData.picture).Fill().SetParent(thing);
        }
        if (!isMore && !walks) at = news.progress;
        ShowSteps();
        ShowPlace();
        if (!isMore) return;
        var (from, to) = (at, news.progress);
        walks = true;
        this.Animate(WalkSeconds, t =>
        {
            at = from + (to - from) * t;
            if (t == 1)
            {
                walks = false;
                ShowSteps();
            }
            ShowPlace();
        }, Ease.Soft, channel: nameof(at));
    }

    void ShowPlace()
    {
        way.Refresh();
        var (progress, next) = ((int)MathF.Round(at), data!.steps.FirstOrDefault(step => step.At > (int)at)?.At);
        done.Text = next is null ? Texts.Number(progress) : $"{Texts.Number(progress)} / {Texts.Number(next.Value)}";
        var wide = 58 + done.Measure(length).X;
        var here = Math.Clamp(Begin + length * PlaceOf(at), wide / 2 + 6, Begin + length + End - wide / 2 - 6);
        own.Centre(At.TopLeft, wide, 40, here, Line);
        for (var i = 0; i < stops.Children.Count; i++)
        {
            // Move a goal's label aside if the player's marker would cover it. If the label would end up too far from its prize, hide it instead.
            var (knot, x) = ((Element)stops.Children[i], Begin + length * PlaceOf(data.steps[i].At));
            var aside = MathF.Max(0, (wide + Knot) / 2 + 2 - MathF.Abs(x - here));
            knot.Active = aside < MostAside;
            knot.Centre(At.TopLeft, Knot, 34, x + (x < here ? -aside : aside), Line);
        }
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
            { BlocksPointer = false };
            if (isDone) new Icon("Done", knot, Signs.Check).Fill(2); else new Label("At", knot, Theme.Bold(18)) { Text = Texts.Number(step.At) }.Fill();
            // If the goal has just been reached, its prize grows for a moment.
            if (isDone && step.At > reached && reached >= 0) prize.Animate(Pace.Roll, t => prize.Zoom = 1 + 0.22f * MathF.Sin(t * MathF.PI));
        }
        reached = (int)at;
    }

    /// <summary>The displayed progress when the goals were last redrawn; -1 before the first time.</summary>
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
