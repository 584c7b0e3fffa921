using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>A day on which the economy is another one: its name, its picture, and a text for each thing that is different.</summary>
/// <param name="infoTerms">Keys of texts.</param>
public sealed record StandardEventPanelData(string title, string artSprite, int timeLeft, IReadOnlyList<string> infoTerms)
{
    /// <summary>The one that runs.</summary>
    public static StandardEventPanelData? Now => StandardEventConfig.GetGeneralEventData() is not { } day ? null
        : new("EVENTS/" + day.EventID, day.imageDecisionPoint, SecondsLeft, [.. StandardEventConfig.GetDescriptionList().Where(static term => term != "-")]);

    public static int SecondsLeft => (int)Math.Max(0, (StandardEventConfig.GetEventEndTime() - Engine.Current.Clock.Now).TotalSeconds);
}

/// <summary>The day's picture on a stage, and beside it what is different. Few lines are large ones.</summary>
sealed class StandardEventPanelUI : Element
{
    const float Stage = 520, High = 572, Wide = 646, Gap = 10, Heading = 44, Tallest = 132, Change = 124;

    readonly Panel stage, ribbon;
    readonly Label title;
    readonly LargePicture eventArt;
    readonly Element infoController;

    public StandardEventPanelUI(SceneObject parent) : base("Special day", parent)
    {
        stage = new Panel("Stage", this) { BlocksPointer = false }.Pin(At.TopLeft, Stage, High, 12, 12);
        new Drawing("Light", stage, static (painter, size) =>
        {
            using var inside = painter.Clip(new Rect(3, 3, size.X - 6, size.Y - 6));
            var middle = size / 2 + new Vector2(0, 26);
            for (var i = 0; i < 12; i++)
                using (painter.Turn(middle, 1, i * 30))
                    painter.Box(new Rect(middle.X - 36, middle.Y - 640, 72, 640),
                        new BoxStyle(new Fill(Colour.White.Faded(0.05f), Colour.White.Faded(i % 2 == 0 ? 0.5f : 0.2f)), 12, Softness: 14));
        }).Fill();
        eventArt = new LargePicture("Art", stage, 440).Centre(At.Middle, 440, 440, 0, 30);
        ribbon = new Panel("Ribbon", stage) { BlocksPointer = false }.Pin(At.Top, Stage - 36, 56, 0, 18);
        title = new Label("Title", ribbon).Fill(14, 0, 14, 2);
        infoController = new Element("What is different", this) { Layout = Layout.Column(Gap, along: Align.Centre) }.Pin(At.TopRight, Wide, High, -14, 12);
    }

    public void Show(StandardEventPanelData data)
    {
        var look = CauseStage.Of(data.artSprite);
        stage.Style = new PanelStyle(look.Sky, 18)
        { Border = 3, BorderColour = Colour.White, Lip = 4, LipColour = Colour.Mix(look.Sky.Bottom, Colour.White, 0.35f) };
        ribbon.Style = new PanelStyle(look.Ribbon.Face, 15)
        { Border = 3, BorderColour = Colour.White, Lip = 4, LipColour = look.Ribbon.Lip, ShadowBlur = 8, ShadowDrop = 5 };
        title.Style = Theme.Raised(26, look.Ribbon.Outline);
        title.Says(data.title);
        eventArt.Model = data.artSprite;
        while (infoController.Children.Count > 0) infoController.Children[^1].Destroy();
        new Label("Heading", infoController, Theme.Bold(26)).Says("EVENTS/WHAT_IS_DIFFERENT").Sized(Wide, Heading);
        var height = MathF.Min(Tallest, (High - Heading) / Math.Max(1, data.infoTerms.Count) - Gap);
        foreach (var term in data.infoTerms)
        {
            var line = new Panel("Line", infoController, Theme.BlueTile) { BlocksPointer = false }.Sized(Wide, height);
            NewsTile.PictureOf(PictureOf(term)).Pin(At.Left, height - 12, height - 12, 12, -1).SetParent(line);
            new Label("Text", line, Theme.Body(height > 100 ? 24 : 21)) { Wraps = true, Align = Align.Left }.Says(term)
                .Fill(height + 14, 4, Change + 8, 6);
            if (StandardEventConfig.FactorOf(term) is { } factor)
                new Label("Change", line, Theme.Raised(height > 100 ? 40 : 32, Theme.Blue.Outline)) { Text = InNumbers(factor) }.Pin(At.Right, Change, 60, -8, -1);
        }
    }

    /// <summary>"× 2", "+50%", "−25%".</summary>
    static string InNumbers(float factor) => factor >= 2 && factor == MathF.Round(factor) ? $"× {factor:0}"
        : (factor < 1 ? "−" : "+") + Texts.Percent(MathF.Abs(factor - 1));

    /// <summary>What a line speaks of.</summary>
    static string PictureOf(string term) => term["EVENTS/EVENT_INFO_".Length..] switch
    {
        "1" or "13" => "Special(3)",
        "2" or "29" => "positiveEnergy",
        "3" => "Ward(helicopter)",
        "4" => "Case(4)",
        "5" => "SpecialDay(bubbles)",
        "6" => "Case(5)",
        "7" or "12" or "14" => "Disease(Bacteria)",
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
