using System.Numerics;

namespace Wendmoor.TownEvents;

/// <summary>
/// Shows the player's goals and their prizes along a road. A marker moves along it when the player makes progress. The goals are evenly spaced,
/// even if some take longer to reach than others.
/// </summary>
sealed class GoalTrack : Panel
{
    public const float Height = 158;
    const float StartMargin = 92, EndMargin = 70, LineY = 122, MarkerMoveSeconds = 1, LeadInLength = 38, MarkerSize = 58, MaxMarkerShift = 36;

    readonly float length;
    readonly PaintedElement line;
    readonly Element goalMarkers, prizes;
    readonly Panel playerMarker;
    readonly Element itemPicture;
    readonly Label progressText;
    GEPersonalPanelData? data;
    string? shownPicture;
    bool isMoving;

    /// <summary>The progress that is currently displayed. It lags behind the real progress while the marker is moving.</summary>
    float shownProgress;

    public GoalTrack(SceneObject parent, float width) : base("Road", parent, Theme.BlueTile)
    {
        length = width - StartMargin - EndMargin;
        BlocksPointer = false;
        line = new PaintedElement("Way", this, (painter, _) =>
        {
            Paint(GlobalEventAssetBundleModule.SpriteName.PersonalBarOutline,
                new Rect(StartMargin - LeadInLength - 2, LineY - 11, length + LeadInLength + 2, 22));
            Paint(GlobalEventAssetBundleModule.SpriteName.PersonalBarFill,
                new Rect(StartMargin - LeadInLength, LineY - 9, LeadInLength + length * GetPositionFraction(shownProgress), 18));

            void Paint(GlobalEventAssetBundleModule.SpriteName part, Rect area)
            {
                using (painter.Move(area.X, area.Y)) GlobalEventAssetBundleModule.GetSprite(part)?.Invoke(painter, new Vector2(area.Width, area.Height));
            }
        }).Fill();
        new Label("Steps", this, Theme.Bold(16, Theme.SoftTextColour)) { Wraps = true }.WithTextKey("EVENTS/YOUR_STEPS").Pin(Anchor.TopLeft, 94, 56, 10, 14);
        prizes = new Element("Prizes", this).Fill();
        goalMarkers = new Element("Stops", this).Fill();
        playerMarker = new Panel("You", this, new PanelStyle(Theme.Blue.Face, 20)
        { Border = 3, BorderColour = Colour.White, LowerEdgeHeight = 3, LowerEdgeColour = Theme.Blue.LowerEdge, ShadowBlur = 6, ShadowDrop = 4 })
        { BlocksPointer = false };
        itemPicture = new Element("Thing", playerMarker).Pin(Anchor.Left, 36, 36, 6);
        progressText = new Label("Done", playerMarker, Theme.Outlined(21, Theme.Blue.Outline)).Fill(42, 0, 10, 2);
    }

    /// <param name="hasProgressed">Whether the player has made progress, in which case the marker moves along the road.</param>
    public void Show(GEPersonalPanelData newData, bool hasProgressed)
    {
        data = newData;
        if (shownPicture != newData.contributionPanelData.picture)
        {
            while (itemPicture.Children.Count > 0) itemPicture.Children[^1].Destroy();
            PictureTile.CreatePicture(shownPicture = newData.contributionPanelData.picture).Fill().SetParent(itemPicture);
        }
        if (!hasProgressed && !isMoving) shownProgress = newData.progress;
        ShowSteps();
        UpdateMarkers();
        if (!hasProgressed) return;
        var (from, to) = (shownProgress, newData.progress);
        isMoving = true;
        this.Animate(MarkerMoveSeconds, t =>
        {
            shownProgress = from + (to - from) * t;
            if (t == 1)
            {
                isMoving = false;
                ShowSteps();
            }
            UpdateMarkers();
        }, Ease.Out, channel: nameof(shownProgress));
    }

    void UpdateMarkers()
    {
        line.Refresh();
        var progress = (int)MathF.Round(shownProgress);
        var nextTotal = data!.steps.FirstOrDefault(step => step.RequiredTotal > (int)shownProgress)?.RequiredTotal;
        progressText.Text = nextTotal is null ? Texts.FormatNumber(progress) : $"{Texts.FormatNumber(progress)} / {Texts.FormatNumber(nextTotal.Value)}";
        var width = 58 + progressText.Measure(length).X;
        var markerX = Math.Clamp(StartMargin + length * GetPositionFraction(shownProgress), width / 2 + 6, StartMargin + length + EndMargin - width / 2 - 6);
        playerMarker.Centre(Anchor.TopLeft, width, 40, markerX, LineY);
        for (var i = 0; i < goalMarkers.Children.Count; i++)
        {
            // Move a goal's label aside if the player's marker would cover it. If the label would end up too far from its prize, hide it instead.
            var marker = (Element)goalMarkers.Children[i];
            var x = StartMargin + length * GetPositionFraction(data.steps[i].RequiredTotal);
            var shift = MathF.Max(0, (width + MarkerSize) / 2 + 2 - MathF.Abs(x - markerX));
            marker.Active = shift < MaxMarkerShift;
            marker.Centre(Anchor.TopLeft, MarkerSize, 34, x + (x < markerX ? -shift : shift), LineY);
        }
    }

    void ShowSteps()
    {
        while (goalMarkers.Children.Count > 0) goalMarkers.Children[^1].Destroy();
        while (prizes.Children.Count > 0) prizes.Children[^1].Destroy();
        foreach (var step in data!.steps)
        {
            var x = StartMargin + length * GetPositionFraction(step.RequiredTotal);
            var isDone = step.RequiredTotal <= shownProgress;
            var prize =
                new Panel($"Step {step.RequiredTotal}", prizes, (isDone ? Theme.Tile : Theme.HighlightedTile) with { ShadowBlur = 5, ShadowDrop = 3 }) { BlocksPointer = false }
                .Centre(Anchor.TopLeft, 108, 92, x, 53);
            PictureTile.CreatePicture(step.PrizePicture).Centre(Anchor.Middle, 82, 82, step.PrizeAmount == 1 ? 0 : -14, -2).SetParent(prize);
            if (isDone) ((Element)prize.Children[^1]).Alpha = 0.55f;
            if (step.PrizeAmount != 1)
                new Label("Amount", prize, Theme.Outlined(21, Theme.Orange.Outline)) { Text = Texts.FormatNumber(step.PrizeAmount) }.Pin(Anchor.BottomRight, 52, 28, -4, -3);
            var (face, rim) = isDone ? (Theme.Green.Face, Colour.White) : (Fill.Gradient(0xFFFFFF, 0xE2EDFA), Colour.Hex(0xA8C8EA));
            var marker = new Panel("Knot", goalMarkers, new PanelStyle(face, 17) { Border = 3, BorderColour = rim, ShadowBlur = 4, ShadowDrop = 2 })
            { BlocksPointer = false };
            if (isDone) new Icon("Done", marker, Symbols.Check).Fill(2); else new Label("At", marker, Theme.Bold(18)) { Text = Texts.FormatNumber(step.RequiredTotal) }.Fill();
            // If the goal has just been reached, its prize grows for a moment.
            if (isDone && step.RequiredTotal > lastShownProgress
                && lastShownProgress >= 0) prize.Animate(Durations.ValueChange, t => prize.Zoom = 1 + 0.22f * MathF.Sin(t * MathF.PI));
        }
        lastShownProgress = (int)shownProgress;
    }

    /// <summary>The displayed progress when the goals were last redrawn; -1 before the first time.</summary>
    int lastShownProgress = -1;

    float GetPositionFraction(float progress)
    {
        if (data is null) return 0;
        float from = data.previousGoalTotal;
        for (var i = 0; i < data.steps.Count; i++)
        {
            if (progress <= data.steps[i].RequiredTotal) return MathF.Max(0,
                i + (progress - from) / Math.Max(1, data.steps[i].RequiredTotal - from)) / data.steps.Count;
            from = data.steps[i].RequiredTotal;
        }
        return 1;
    }
}
