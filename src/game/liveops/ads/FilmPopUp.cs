using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.LiveOps;

/// <summary>Plays a short animation instead of an advertisement. Players who close it early get no reward.</summary>
public sealed class FilmPopUp : UIElement
{
    const float Width = 620, Height = 288, GroundHeight = 64, HouseSize = 190, HouseGap = 216;

    static readonly string[] buildingPictures = ["Site(pharmacy)", "cherry_avenue", "Site(busShelterNorth)",
        "tea_house", "glass_house", "willow", "Site(eventStand)", "ice_cream_cart", "clock_tower"];

    Element scenery = null!, clouds = null!, markings = null!;
    Picture ambulance = null!;
    Label timeText = null!;
    Routine? playRoutine;
    Action? onWatched, onCancelled;
    bool wasWatched;

    public override UIElementType uiElementType => UIElementType.ignore;

    /// <summary>True, so that a tap outside the film doesn't close it.</summary>
    public override bool BlocksFadeClicks => true;

    /// <summary>True, so that a level-up is only celebrated after the film.</summary>
    public override bool BlocksCelebration => true;
    public override bool ClosesOnExitAll(bool leavesNotices) => false;

    protected override void Build()
    {
        var sheet = MakeFrame(Width + 56, 492, "FILM/TITLE", hasCloseButton: false);
        var screen = new Panel("Screen", sheet, new PanelStyle(Fill.Gradient(0x8FD3FF, 0xE4F6FF), Radius: 16)) { ClipsChildren = true }
            .Centre(Anchor.Top, Width, Height, 0, 16 + Height / 2);
        clouds = new Element("Clouds", screen).Fill();
        for (var i = 0; i < 7; i++)
            new Panel($"Cloud {i + 1}", clouds, new PanelStyle(Colour.White.MultiplyOpacity(0.75f), Radius: 20)).Pin(Anchor.TopLeft, 74 + i * 37 % 50, 24, i * 190, 22 + i * 29 % 60);
        new Panel("Meadow", screen, new PanelStyle(Fill.Gradient(0xA9E07E, 0x7FCB63), Radius: 0)).FillWidthAtBottom(GroundHeight + 46);
        scenery = new Element("Town", screen).Fill();
        for (var i = 0; i < buildingPictures.Length; i++) new Picture(buildingPictures[i], scenery, buildingPictures[i])
            .Pin(Anchor.BottomLeft, HouseSize, HouseSize, i * HouseGap, -GroundHeight + 12);
        new Panel("Road", screen, new PanelStyle(Fill.Gradient(0x7F8CA6, 0x66738E), Radius: 0)).FillWidthAtBottom(GroundHeight);
        markings = new Element("Markings", screen).Fill();
        for (var i = 0; i < 12; i++)
            new Panel($"Line {i + 1}", markings, new PanelStyle(Colour.White.MultiplyOpacity(0.8f), Radius: 2)).Pin(Anchor.BottomLeft, 46, 5, i * 92, -GroundHeight / 2 + 12);
        ambulance = new Picture("Ambulance", screen, "Ward(ambulance)").Centre(Anchor.Bottom, 190, 190, -40, -GroundHeight - 10);
        new Label("Note", sheet, Theme.BodyText) { Wraps = true }.WithTextKey("FILM/NOTE").FillWidthAtTop(44, Height + 22, 24);
        new Icon("Clock", sheet, Icons.Clock).Pin(Anchor.BottomLeft, 34, 34, 24, -12);
        timeText = new Label("Left", sheet, Theme.Bold(20)) { Align = Align.Left }.Pin(Anchor.BottomLeft, 200, 34, 66, -12);
        new Button("Cancel", sheet, Theme.White) { TextSize = 17, Clicked = () => Exit() }.WithTextKey("FILM/CANCEL").Pin(Anchor.BottomRight, 250, 44, -18, -8);
    }

    /// <param name="onWatched">Called once, when the whole film has been seen.</param>
    internal void Open(float seconds, Action onWatched, Action? onCancelled)
    {
        this.onWatched = onWatched;
        this.onCancelled = onCancelled;
        wasWatched = false;
        playRoutine?.Stop();
        ShowTime(seconds);
        Show(preservesHovers: true, whenDone: () =>
        {
            SoundsController.Instance.PauseSoundsAndMusic();
            playRoutine = StartRoutine(PlayFilm(seconds), realTime: true);
        });
    }

    IEnumerator<float> PlayFilm(float seconds)
    {
        var startTime = Engine.Current.Clock.RealTime;
        for (float elapsed = 0; elapsed < seconds; elapsed = (float)(Engine.Current.Clock.RealTime - startTime))
        {
            UpdateScene(elapsed);
            ShowTime(seconds - elapsed);
            yield return Routines.NextFrame;
        }
        wasWatched = true;
        Exit();
    }

    void UpdateScene(float elapsed)
    {
        scenery.VisualOffset = new Vector2(40 - elapsed * 230, 0);
        clouds.VisualOffset = new Vector2(-elapsed * 34, 0);
        markings.VisualOffset = new Vector2(-elapsed * 300 % 92, 0);
        ambulance.VisualOffset = new Vector2(elapsed * 14, -4 * MathF.Abs(MathF.Sin(elapsed * 9)));
        ambulance.Angle = MathF.Sin(elapsed * 9) * 1.2f;
    }

    void ShowTime(float seconds) => timeText.Text = Texts.Get("FILM/LEFT", (int)MathF.Ceiling(seconds));

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        playRoutine?.Stop();
        base.Exit(hidePopupWithShowMainUI);
        SoundsController.Instance.CheckSoundSettings();
        var callback = wasWatched ? onWatched : onCancelled;
        onWatched = null;
        onCancelled = null;
        callback?.Invoke();
    }
}
