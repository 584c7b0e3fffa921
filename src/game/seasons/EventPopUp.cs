using Wendmoor.Art;
using Wendmoor.Events;

namespace Wendmoor.Seasons;

/// <summary>Shows a season and sells its pack. Also shows the contents and the price of the pack, and how many packs are left.</summary>
public sealed class EventPopUp : UIElement
{
    const float Width = 960, Height = 560, Gap = 8, ColumnWidth = 488;
    const int StageWidth = 400;

    Panel stage = null!;
    LargePicture content = null!;
    Label story = null!, timeLeft = null!, availableInfo = null!;
    Element goods = null!;
    Button buyButton = null!;
    BaseGameEventInfo? currentEvent;

    public override UIElementType uiElementType => UIElementType.eventPopup;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height);
        stage = new Panel("Stage", sheet) { BlocksPointer = false }.Pin(Anchor.TopLeft, StageWidth, 450, 16, 16);
        new PaintedElement("Light", stage, static (painter, size) =>
        {
            using var inside = painter.Clip(new Rect(3, 3, size.X - 6, size.Y - 6));
            painter.Rays(size / 2, count: 12, width: 60, innerRadius: 0, outerRadius: 520,
                new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0.05f), Colour.White.MultiplyOpacity(0.5f)), Radius: 12, Softness: 14),
                alternateFill: new Fill(Colour.White.MultiplyOpacity(0.05f), Colour.White.MultiplyOpacity(0.2f)));
        }).Fill();
        content = new LargePicture("Picture", stage, 380).Centre(Anchor.Top, 380, 380, 0, 200);
        var clock = new Panel("Clock", stage, Theme.Counter with { Radius = 24 }) { BlocksPointer = false }.Pin(Anchor.Bottom, 250, 44, 0, -12);
        new Icon("Icon", clock, Icons.Clock) { HasWhiteRim = true }.Centre(Anchor.Left, 50, 50, 14, 0);
        timeLeft = new Label("Left", clock, Theme.CounterText).Fill(42, 0, 12, 0);
        story = new Label("Story", sheet, Theme.SpeechText) { Wraps = true }.Pin(Anchor.TopRight, ColumnWidth, 116, -16, 12);
        goods = new Element("Contents", sheet).Pin(Anchor.TopRight, ColumnWidth, 236, -16, 134);
        availableInfo = new Label("Available", sheet, Theme.Bold(20)) { Align = Align.Left }.Pin(Anchor.BottomRight, 204, 60, -296, -22);
        buyButton = new Button("Buy", sheet, Theme.Green) { Icon = ShopIcons.Banknote, TextSize = Theme.MainButtonTextSize, Clicked = ButtonIAP }
            .Pin(Anchor.BottomRight, 270, 64, -20, -20);
    }

    protected override void OnEnabled() => StartRoutine(UpdateTimer(), realTime: true);

    public void Open(BaseGameEventInfo season)
    {
        currentEvent = season;
        Title = Texts.Get(season.eventTitle);
        story.Text = Texts.Get(season.eventTitle + "_STORY");
        var look = EventColours.Get(season.popupContentPath);
        stage.Style = new PanelStyle(look.Sky, Radius: 18)
        { Border = 3, BorderColour = Colour.White, LowerEdgeHeight = 4, LowerEdgeColour = Colour.Mix(look.Sky.Bottom, Colour.White, 0.35f) };
        content.Model = season.popupContentPath;
        Refresh();
        Show();
        SoundsController.Instance.PlayEventPopUp();
        if (season.type == GameEventType.Easter) SoundsController.Instance.PlayBirds();
        AnalyticsController.instance.ReportEventOpened(season.type, season.eventTitle, season.startTimeString, season.endTimeString);
    }

    public void Refresh()
    {
        if (currentEvent is not { } season) return;
        var product = IAPController.GetSeasonPackID(season.type);
        while (goods.Children.Count > 0) goods.Children[^1].Destroy();
        // Up to five items are shown in one row, and more in two.
        var contents = IAPController.instance.GetContents(product);
        var columns = Math.Max(4, contents.Count > 5 ? (contents.Count + 1) / 2 : contents.Count);
        var tileSize = MathF.Min(116, (ColumnWidth + Gap) / columns - Gap);
        var rows = new Element("Tiles", goods) { Layout = Layout.Grid(columns, Gap) }.Pin(Anchor.Middle,
            Math.Min(contents.Count, columns) * (tileSize + Gap) - Gap, (contents.Count > columns ? 2 : 1) * (tileSize + 10 + Gap) - Gap);
        foreach (var (good, _) in contents) PictureTile.AddReward(good, rows, tileSize);
        availableInfo.Text = Texts.Get("EVENTS/AVAILABLE", Texts.FormatNumber(IAPController.CountRemainingPacks(season.type)));
        buyButton.Text = IAPController.instance.GetPrizeByProductID(product) ?? "";
        ShowTime();
    }

    void ButtonIAP()
    {
        if (currentEvent is { } season) IAPController.instance.BuyProductID(IAPController.GetSeasonPackID(season.type), isValid: season.IsActive);
    }

    IEnumerator<float> UpdateTimer()
    {
        while (true)
        {
            if (IsVisible) ShowTime();
            yield return Routines.Seconds(1);
        }
    }

    void ShowTime()
    {
        if (currentEvent?.GetTimeToEnd() is { } secondsLeft)
            timeLeft.Text = Texts.Get("EVENTS/ENDS_IN_TIME", UIController.GetFormattedShortTime((int)Math.Max(secondsLeft, 0)));
    }
}
