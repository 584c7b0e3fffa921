using System.Numerics;

namespace Wendmoor.Core;

/// <summary>
/// The screen that the player sees until the next scene or hospital is ready. It is drawn above the scenes, so that it can cover the change from
/// one to the next and then fade away.
/// </summary>
public sealed class LoadingScreen
{
    const string ScreenName = "Loading", ShieldName = "Loading shield";
    const float BarWidth = 640;

    readonly Element screen, ambulance;
    readonly ProgressBar bar;
    readonly Label supportCode;
    readonly Panel startingPanel;

    public LoadingScreen()
    {
        screen = new Element(ScreenName, Engine.Current.Ui.PersistentLayer) { BlocksPointer = true }.Fill();
        _ = new LoadingLandscape(screen, LoadingScreenPicker.PickNextDaytime());
        new Label("Name", screen, Theme.Outlined(84, Theme.Blue.Outline)) { Text = Texts.Get("GAME_NAME") }.Pin(Anchor.Top, 900, 106, y: 12);

        var road = new Element("Progress", screen).Pin(Anchor.Bottom, BarWidth, 100, y: -4);
        bar = new ProgressBar("Bar", road) { Colours = Theme.Green, TextSize = 16 }.FillWidthAtBottom(30, y: -34);
        ambulance = new Icon("Ambulance", road, LoadingIcons.Ambulance).Pin(Anchor.BottomLeft, 74, 74, y: -50);
        ambulance.Pivot = Anchor.Bottom;

        var hintPanel = new Panel("Hint plate", screen, Theme.Counter with { Radius = 26 }).Pin(Anchor.Bottom, 740, 54, y: -118);
        new Label("Hint", hintPanel, Theme.Bold(18)) { Wraps = true }.Fill(24, 2, 24, 4).Add<LoadingHintController>();

        supportCode = new Label("Support code", screen, Theme.Outlined(Theme.MinTextSize, Theme.Blue.Outline)) { Align = Align.Left }
            .Pin(Anchor.BottomLeft, 280, 20, x: 16, y: -10);
        MusicButton = new Button("Music", screen) { IsRound = true }.Pin(Anchor.TopRight, 56, 56, x: -20, y: 20);
        SoundButton = new Button("Sound", screen) { IsRound = true }.Pin(Anchor.TopRight, 56, 56, x: -88, y: 20);

        startingPanel = new Panel("Start", screen, Theme.Frame) { Active = false }.Centre(Anchor.Middle, 380, 130, y: 110);
        PlayButton = new Button("Play", startingPanel, Theme.Green) { Text = Texts.Get("PLAY"), TextSize = 34 }.Centre(Anchor.Middle, 300, 78);
    }

    /// <summary>
    /// Whether a loading screen covers the game, or did so a moment ago. The player can't have meant to press anything that is behind it.
    /// </summary>
    public static bool IsCoveringGame
    {
        get
        {
            // This is checked in every step, so it doesn't allocate an enumerator.
            var children = Engine.Current.Ui.PersistentLayer.Children;
            for (var i = 0; i < children.Count; i++)
                if (children[i] is Element { Name: ScreenName or ShieldName, BlocksPointer: true }) return true;
            return false;
        }
    }

    public Button MusicButton { get; }
    public Button SoundButton { get; }
    public Button PlayButton { get; }
    public Element Canvas => screen;

    public string Title { set => bar.Text = value; }
    public string SupportCode { set => supportCode.Text = value; }
    public bool ShowsPlayButton { set => startingPanel.Active = value; }

    /// <summary>The progress of loading, from 0 to 1. An ambulance marks the end of the filled part of the bar.</summary>
    public float Progress
    {
        set
        {
            bar.Value = value;
            ambulance.Offset = new Vector2(15 + (BarWidth - 30) * value, ambulance.Offset.Y);
        }
    }

    public void FadeAway()
    {
        Engine.Current.Input.IgnoreNextDoubleClick();
        new Element(ShieldName, Engine.Current.Ui.PersistentLayer) { BlocksPointer = true }.Fill().Add<ClickShield>();
        screen.BlocksPointer = false;
        screen.Animate(Durations.FadeOut, t => screen.Alpha = 1 - t).Finished = screen.Destroy;
    }

    public void Close() => screen.Destroy();

    /// <summary>
    /// Blocks clicks for a moment when loading is complete. On a slow machine, clicks that were meant for the loading screen may arrive late, and
    /// would otherwise hit something behind it.
    /// </summary>
    sealed class ClickShield : Component
    {
        protected override void OnFrame()
        {
            if (Engine.Current.Input.IsReactionTimeOver) Object.Destroy();
        }
    }
}
