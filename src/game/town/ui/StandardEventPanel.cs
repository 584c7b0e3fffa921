using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>The content of the page about a special day, which changes some of the game's numbers, such as prices and rewards.</summary>
/// <param name="infoTerms">The keys of the texts that describe the differences.</param>
public sealed record StandardEventPanelData(string title, string artSprite, int timeLeft, IReadOnlyList<string> infoTerms)
{
    /// <summary>The current special day; null if there is none.</summary>
    public static StandardEventPanelData? Current => StandardEventConfig.GetGeneralEventData() is not { } day ? null
        : new("EVENTS/" + day.EventID, day.imageDecisionPoint, SecondsLeft, [.. StandardEventConfig.GetDescriptionList().Where(static term => term != "-")]);

    public static int SecondsLeft => (int)Math.Max(0, (StandardEventConfig.GetEventEndTime() - Engine.Current.Clock.Now).TotalSeconds);
}

/// <summary>
/// Shows the picture of a special day. A button opens a list of what is different on that day. If everything in the list changes by the same
/// factor, such as "× 2", the factor is shown beside the picture instead.
/// </summary>
sealed class StandardEventPanelUI : Element
{
    const float Width = 1182, Height = 572, Gap = 10, HeadingHeight = 66, RibbonOverhang = 18, ArtSize = 440, SingleLineWidth = 700, CityHeight = 170,
        ArtMargin = 28;
    const int ColumnCount = 2;

    readonly Panel stage;
    readonly Ribbon ribbon;
    readonly Label factorText;
    readonly Element heading, infoController;
    readonly PaintedElement light;

    LargePicture? eventArt;
    int lineCount;

    /// <summary>The horizontal offset of the picture from the middle, which makes room for a number beside it.</summary>
    float ArtOffset => factorText.Text.Length > 0 ? -200 : 0;

    int RowCount => (lineCount + ColumnCount - 1) / ColumnCount;
    float LineHeight => RowCount switch { <= 1 => 96, 2 => 82, _ => 70 };

    public StandardEventPanelUI(SceneObject parent) : base("Special day", parent)
    {
        stage = new Panel("Stage", this) { BlocksPointer = false };
        factorText = new Label("Number", stage) { Angle = -5 }.Centre(Anchor.Middle, 460, 190, 250, -14);
        light = new PaintedElement("Light", stage, (painter, size) =>
        {
            using var inside = painter.Clip(new Rect(3, 3, size.X - 6, size.Y - 6));
            painter.Rays(size / 2 + new Vector2(ArtOffset, 10), count: 16, width: 88, innerRadius: 0, outerRadius: 960,
                new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0.05f), Colour.White.MultiplyOpacity(0.5f)), 12, Softness: 14),
                alternateFill: new Fill(Colour.White.MultiplyOpacity(0.05f), Colour.White.MultiplyOpacity(0.2f)));
            using (painter.Move(0, size.Y - CityHeight))
                GlobalEventAssetBundleModule.GetSprite(GlobalEventAssetBundleModule.SpriteName.PersonalCityBackground)?.Invoke(painter,
                    new(size.X, CityHeight));
        })
        { SiblingIndex = 0 }.Fill();
        ribbon = new Ribbon(stage, textSize: 28).Pin(Anchor.Bottom, 520, 52, 0, 12);
        heading = new Label("Heading", this, Theme.Heading).WithTextKey("EVENTS/WHAT_IS_DIFFERENT");
        infoController = new Element("What is different", this);
        new Button("Info", stage, Theme.Blue) { IsRound = true, Icon = Symbols.Info, Clicked = () => SetInfoVisible(!infoController.Active) }
            .Pin(Anchor.BottomRight, 56, 56, -20, -20);
    }

    void SetInfoVisible(bool isVisible)
    {
        heading.Active = infoController.Active = isVisible;
        var listHeight = RowCount * (LineHeight + Gap) - Gap;
        var stageHeight = Height - (isVisible ? HeadingHeight + listHeight : RibbonOverhang);
        stage.Pin(Anchor.TopLeft, Width, stageHeight, 12, 12);
        heading.Pin(Anchor.TopLeft, Width, 30, 12, 12 + stageHeight + 28);
        infoController.Pin(Anchor.TopLeft, Width, listHeight, 12, 12 + stageHeight + HeadingHeight);
        factorText.Style = factorText.Style with { Size = MathF.Min(150, stageHeight * 0.42f) };
        light.Refresh();
        eventArt!.Zoom = MathF.Min((stageHeight - ArtMargin) / ArtSize, (factorText.Text.Length > 0 ? ArtSize : Width) / eventArt.Size.X);
        eventArt.VisualOffset = new Vector2(ArtOffset, -8);
    }

    public void Show(StandardEventPanelData data)
    {
        var colours = EventColours.Get(data.artSprite);
        stage.Style = new PanelStyle(colours.Sky, 18)
        { Border = 3, BorderColour = Colour.White, LowerEdgeHeight = 4, LowerEdgeColour = Colour.Mix(colours.Sky.Bottom, Colour.White, 0.35f) };
        ribbon.Colours = colours.Ribbon;
        ribbon.Title.WithTextKey(data.title);

        var factors = data.infoTerms.Select(StandardEventConfig.GetFactorForDescription).Distinct().ToArray();
        factorText.Text = factors is [{ } commonFactor] ? FormatFactor(commonFactor) : "";
        factorText.Style = Theme.Outlined(150, colours.Ribbon.Outline) with { OutlineWidth = 9 };
        eventArt?.Destroy();
        eventArt = new LargePicture("Art", stage, ArtSize * colours.PictureColumns / 2, colours.PictureColumns) { Model = data.artSprite, SiblingIndex = factorText.SiblingIndex };
        eventArt.Centre(Anchor.Middle, eventArt.Size.X, eventArt.Size.Y);

        while (infoController.Children.Count > 0) infoController.Children[^1].Destroy();
        lineCount = data.infoTerms.Count;
        for (var i = 0; i < lineCount; i++) AddLine(data.infoTerms[i], i);
        SetInfoVisible(false);
    }

    void AddLine(string term, int index)
    {
        var height = LineHeight;
        // An odd number of lines doesn't fill both columns, so the first line gets a row of its own.
        var isOdd = lineCount % ColumnCount == 1;
        var isAlone = isOdd && index == 0;
        if (isOdd && !isAlone) index++;
        var width = isAlone ? SingleLineWidth : (Width - Gap) / ColumnCount;
        var line = new Panel("Line", infoController, Theme.BlueTile) { BlocksPointer = false }
            .Pin(Anchor.TopLeft, width, height, isAlone ? (Width - width) / 2 : index % ColumnCount * (width + Gap), index / ColumnCount * (height + Gap));
        PictureTile.CreatePicture(GetPictureName(term)).Pin(Anchor.Left, height - 12, height - 12, 12, -1).SetParent(line);
        var factor = factorText.Text.Length > 0 ? null : StandardEventConfig.GetFactorForDescription(term);
        new Label("Text", line, Theme.Body(height > 80 ? 22 : 20)) { Wraps = true, Align = Align.Left }.WithTextKey(term)
            .Fill(height + 14, 4, factor is null ? 16 : 120, 6);
        if (factor is { } change)
            new Label("Change", line, Theme.Outlined(height > 80 ? 36 : 30, Theme.Blue.Outline)) { Text = FormatFactor(change) }.Pin(Anchor.Right, 100, 56, -16, -1);
    }

    /// <summary>Formats the change, for example as "× 2", "+50%" or "−25%".</summary>
    static string FormatFactor(float factor) => factor >= 2 && factor == MathF.Round(factor) ? $"× {factor:0}"
        : (factor < 1 ? "−" : "+") + Texts.FormatPercent(MathF.Abs(factor - 1));

    static string GetPictureName(string term) => term["EVENTS/EVENT_INFO_".Length..] switch
    {
        "1" or "13" => "Special(3)",
        "2" or "29" => "positiveEnergy",
        "3" => "Ward(helicopter)",
        "4" => "Case(4)",
        "5" => "SpecialDay(bubbles)",
        "6" => "Case(5)",
        "7" or "12" or "14" => "Ailment(burdock_germ)",
        "8" => "BasePlant(2)",
        "9" => "ElixirLab",
        "10" => "SpecialDay(children)",
        "11" or "23" => "Xray",
        "20" or "26" or "28" => "Ward(bed)",
        "21" => "BlueDoc",
        "22" => "SyrupLab",
        "24" or "25" => "exp",
        "31" => "diamond",
        _ => "coin",
    };
}
