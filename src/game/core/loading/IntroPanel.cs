using System.Numerics;
using Wendmoor.Art;
using Wendmoor.SimpleUI;

namespace Wendmoor.Core;

/// <summary>
/// Covers the loading screen with the pages of the intro, each with a picture and a short text. The next page appears after a few seconds, or
/// earlier if the player asks for it. The cross and Escape skip the rest of the intro.
/// </summary>
sealed class IntroPanel
{
    const float ReadingSeconds = 8, Width = 780, PictureHeight = Width / 3;

    static readonly Action<Panel>[] pictures = [ShowTown, ShowEmptyWard, ShowAmbulance];

    readonly Panel backdrop, frame;
    readonly Label text;
    Panel? picture;
    int pageIndex;

    public IntroPanel(Element screen)
    {
        backdrop = new Panel("Intro", screen, new PanelStyle(new Fill(NightSky.DarkBlue, Theme.Blue.Outline), Radius: 0)) { FadesAsOne = true }.Fill();
        frame = new Panel("Page", backdrop, Theme.Bubble).Centre(Anchor.Middle, Width + 32, PictureHeight + 226);
        text = new Label("Text", frame, Theme.Body(24)) { Wraps = true }.Fill(44, PictureHeight + 24, 44, 92);
        new Button("Next", frame, Theme.Green) { Text = Texts.Get("NEXT"), TextSize = Theme.MainButtonTextSize, Clicked = ShowNextPage }.Pin(Anchor.Bottom, 220, 58, y: -22);
        new Button("Close", frame, Theme.Red) { IsRound = true, Icon = Symbols.Cross, Clicked = Skip }.Centre(Anchor.TopRight, 44, 44, -8, 8);
        Engine.Current.Ui.Focus.AddScope(backdrop);
        ShowPage();
    }

    public bool IsOver => pageIndex >= pictures.Length;

    void Skip() => pageIndex = pictures.Length;

    public void HandleKeys()
    {
        var input = Engine.Current.Input;
        if (input.WasPressed(Key.Escape)) Skip();
        else if ((input.WasPressed(Key.Enter) || input.WasPressed(Key.Space)) && !Engine.Current.Ui.Focus.TakesKeys) ShowNextPage();
    }

    public void Close()
    {
        Engine.Current.Ui.Focus.RemoveScope(backdrop);
        backdrop.Animate(Durations.FadeOut, t => backdrop.Alpha = 1 - t).Finished = backdrop.Destroy;
    }

    void ShowNextPage()
    {
        Engine.Current.Input.IgnoreNextDoubleClick();
        pageIndex++;
        if (!IsOver) ShowPage();
    }

    void ShowPage()
    {
        picture?.Destroy();
        picture = new Panel("Picture", frame, Theme.PictureWell) { BlocksPointer = false, ClipsChildren = true, SiblingIndex = 0 }
            .Pin(Anchor.Top, Width, PictureHeight, y: 16);
        pictures[pageIndex](picture);
        LargePicture.RoundCorners(picture);
        text.Text = Texts.Get($"INTRO_{pageIndex + 1}");
        var shownPage = pageIndex;
        text.Animate(ReadingSeconds, t => text.Alpha = MathF.Min(1, t * 12), channel: nameof(ShowPage)).Finished = () =>
            { if (pageIndex == shownPage) ShowNextPage(); };
    }

    /// <summary>Shows the town under a full moon, with people who walk in their sleep.</summary>
    static void ShowTown(Panel well)
    {
        well.Style = well.Style with { Face = Fill.Gradient(0x1B2566, 0x7C8CE0) };
        NightSky.AddTo(well);
        new PaintedElement("Houses", well, TownPageArt.Find("PersonalCityBackground")!).FillWidthAtBottom(190);
        AddWidePicture(well, "Cause(cockerel)");
    }

    static void ShowEmptyWard(Panel well) => AddWidePicture(well.AddLandscape(), "Arrival(linen)");

    static void ShowAmbulance(Panel well)
    {
        const float Side = 210, Distance = 560;
        well.Style = Sky.DayStyle;
        new PaintedElement("Country", well, static (painter, size) =>
        {
            Sky.PaintClouds(painter, size, (0.14f, 0.22f, 110), (0.52f, 0.14f, 76), (0.84f, 0.27f, 130));
            for (var i = 0; i < 5; i++)
                painter.Box(new Rect(size.X * (i * 0.25f - 0.17f), size.Y * (0.40f + i % 2 * 0.07f), size.X * 0.40f, size.Y),
                    new BoxStyle(Fill.Gradient(0xB4E183, 0x8CC768), Radius: 110));
            for (var i = 0; i < 9; i++)
                painter.Icon(Icons.Tree, new Vector2((i + 0.4f) / 9, 0.50f + i * 5 % 3 * 0.04f) * size, 46 + i * 7 % 4 * 8);
            painter.Box(new Rect(0, size.Y * 0.74f, size.X, size.Y * 0.17f), new BoxStyle(Colour.Hex(0xB9C0CC)));
        }).Fill();
        var ambulance = new LargePicture("Ambulance", well, Side) { Model = "Arrival(ambulance)" }.Centre(Anchor.Middle, Side, Side, y: 32);
        ambulance.Animate(ReadingSeconds, t => ambulance.VisualOffset = new Vector2((t - 0.5f) * Distance, 0));
    }

    static void AddWidePicture(Panel well, string model) => new LargePicture("Picture", well, Width, columns: 3, rows: 1) { Model = model }.Fill();
}
