using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>The content of the page about a special day, on which some of the game's numbers are different.</summary>
/// <param name="infoTerms">The keys of the texts that describe the differences.</param>
public sealed record StandardEventPanelData(string title, string artSprite, int timeLeft, IReadOnlyList<string> infoTerms)
{
    /// <summary>The current special day; null if there is none.</summary>
    public static StandardEventPanelData? Now => StandardEventConfig.GetGeneralEventData() is not { } day ? null
        : new("EVENTS/" + day.EventID, day.imageDecisionPoint, SecondsLeft, [.. StandardEventConfig.GetDescriptionList().Where(static term => term != "-")]);

    public static int SecondsLeft => (int)Math.Max(0, (StandardEventConfig.GetEventEndTime() - Engine.Current.Clock.Now).TotalSeconds);
}

/// <summary>
/// Shows the picture of a special day. A button opens a list of everything that is different on that day. If all numbers change by the same
/// factor, the factor is shown beside the picture instead of in the list.
/// </summary>
sealed class StandardEventPanelUI : Element
{
    const float Wide = 1182, High = 572, Gap = 10, Heading = 66, Overhang = 18, Art = 440, OneLine = 700, City = 170, Air = 28;
    const int Across = 2;

    readonly Panel stage;
    readonly Ribbon ribbon;
    readonly Label number;
    readonly Element heading, infoController;
    readonly Drawing light;

    LargePicture? eventArt;
    int lines;

    /// <summary>The horizontal offset of the picture from the middle, which makes room for a number beside it.</summary>
    float ArtAt => number.Text.Length > 0 ? -200 : 0;

    int Rows => (lines + Across - 1) / Across;
    float LineHeight => Rows switch { <= 1 => 96, 2 => 82, _ => 70 };

    public StandardEventPanelUI(SceneObject parent) : base("Special day", parent)
    {
        stage = new Panel("Stage", this) { BlocksPointer = false };
        number = new Label("Number", stage) { Turn = -5 }.Centre(At.Middle, 460, 190, 250, -14);
        light = new Drawing("Light", stage, (painter, size) =>
        {
            using var inside = painter.Clip(new Rect(3, 3, size.X - 6, size.Y - 6));
            painter.Rays(size / 2 + new Vector2(ArtAt, 10), 16, 88, 0, 960,
                new BoxStyle(new Fill(Colour.White.Faded(0.05f), Colour.White.Faded(0.5f)), 12, Softness: 14),
                other: new Fill(Colour.White.Faded(0.05f), Colour.White.Faded(0.2f)));
            using (painter.Move(0, size.Y - City))
                GlobalEventAssetBundleModule.GetSprite(GlobalEventAssetBundleModule.SpriteName.PersonalCityBackground)?.Invoke(painter, new(size.X, City));
        })
        { SiblingIndex = 0 }.Fill();
        ribbon = new Ribbon(stage, 28).Pin(At.Bottom, 520, 52, 0, 12);
        heading = new Label("Heading", this, Theme.Heading).Says("EVENTS/WHAT_IS_DIFFERENT");
        infoController = new Element("What is different", this);
        new Button("Info", stage, Theme.Blue) { IsRound = true, Icon = Signs.Info, Clicked = () => SetInfoVisible(!infoController.Active) }
            .Pin(At.BottomRight, 56, 56, -20, -20);
    }

    void SetInfoVisible(bool isVisible)
    {
        heading.Active = infoController.Active = isVisible;
        var list = Rows * (LineHeight + Gap) - Gap;
        var high = High - (isVisible ? Heading + list : Overhang);
        stage.Pin(At.TopLeft, Wide, high, 12, 12);
        heading.Pin(At.TopLeft, Wide, 30, 12, 12 + high + 28);
        infoController.Pin(At.TopLeft, Wide, list, 12, 12 + high + Heading);
        number.Style = number.Style with { Size = MathF.Min(150, high * 0.42f) };
        light.Refresh();
        eventArt!.Zoom = MathF.Min((high - Air) / Art, (number.Text.Length > 0 ? Art : Wide) / eventArt.Size.X);
        eventArt.Shift = new Vector2(ArtAt, -8);
    }

    public void Show(StandardEventPanelData data)
    {
        var look = CauseStage.Of(data.artSprite);
        stage.Style = new PanelStyle(look.Sky, 18)
        { Border = 3, BorderColour = Colour.White, Lip = 4, LipColour = Colour.Mix(look.Sky.Bottom, Colour.White, 0.35f) };
        ribbon.Cloth = look.Ribbon;
        ribbon.Title.Says(data.title);

        // If everything changes by the same factor, that factor is shown only once, beside the picture.
        var factors = data.infoTerms.Select(StandardEventConfig.FactorOf).Distinct().ToArray();
        number.Text = factors is [{ } all] ? InNumbers(all) : "";
        number.Style = Theme.Raised(150, look.Ribbon.Outline) with { OutlineWidth = 9 };
        eventArt?.Destroy();
        eventArt = new LargePicture("Art", stage, Art * look.Across / 2, look.Across) { Model = data.artSprite, SiblingIndex = number.SiblingIndex };
        eventArt.Centre(At.Middle, eventArt.Size.X, eventArt.Size.Y);

        while (infoController.Children.Count > 0) infoController.Children[^1].Destroy();
        lines = data.infoTerms.Count;
        for (var i = 0; i < lines; i++) AddLine(data.infoTerms[i], i);
        SetInfoVisible(false);
    }

    void AddLine(string term, int place)
    {
        var height = LineHeight;
        // An odd number of lines doesn't fill both columns, so the first line gets a row of its own.
        var isOdd = lines % Across == 1;
        var isAlone = isOdd && place == 0;
        if (isOdd && !isAlone) place++;
        var wide = isAlone ? OneLine : (Wide - Gap) / Across;
        var line = new Panel("Line", infoController, Theme.BlueTile) { BlocksPointer = false }
            .Pin(At.TopLeft, wide, height, isAlone ? (Wide - wide) / 2 : place % Across * (wide + Gap), place / Across * (height + Gap));
        NewsTile.PictureOf(PictureOf(term)).Pin(At.Left, height - 12, height - 12, 12, -1).SetParent(line);
        var factor = number.Text.Length > 0 ? null : StandardEventConfig.FactorOf(term);
        new Label("Text", line, Theme.Body(height > 80 ? 22 : 20)) { Wraps = true, Align = Align.Left }.Says(term)
            .Fill(height + 14, 4, factor is null ? 16 : 112, 6);
        if (factor is { } change)
            new Label("Change", line, Theme.Raised(height > 80 ? 36 : 30, Theme.Blue.Outline)) { Text = InNumbers(change) }.Pin(At.Right, 100, 56, -8, -1);
    }

    /// <summary>Returns the change as a text, such as "× 2", "+50%" or "−25%".</summary>
    static string InNumbers(float factor) => factor >= 2 && factor == MathF.Round(factor) ? $"× {factor:0}"
        : (factor < 1 ? "−" : "+") + Texts.Percent(MathF.Abs(factor - 1));

    /// <summary>Returns the name of the picture for a line of the list.</summary>
    static string PictureOf(string term) => term["EVENTS/EVENT_INFO_".Length..] switch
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
