using System.Numerics;
using Wendmoor.Platform.Storage;
using Wendmoor.Platform.World;

namespace Wendmoor.SimpleUI;

/// <summary>
/// The title screen, which only new players see. It shows the name of the game over the hospital at night, while the game is paused. A click or
/// any key starts the first day.
/// </summary>
public sealed class SplashScreenController : Component, IBackKeyOverlay
{
    /// <summary>The key of the preference that is set once the player has left the title screen.</summary>
    const string Seen = "title_seen";

    const float Morning = 1.8f, Waking = 0.3f, Departure = 0.6f, Crickets = 0.3f;

    static readonly Vector3 LampLight = new(0.95f, 0.66f, 0.22f);

    readonly NightView view = SitePlaces.Of<NightView>("title");
    readonly Element screen;
    readonly TitleName name;
    readonly Night night;
    readonly BaseCameraController camera = AreaMapController.Map!.engineController.MainCamera!;
    readonly float usualZoom;
    PlayingSound? crickets;
    bool isAwake;

    /// <summary>Shows the title screen to a new player.</summary>
    public static void OpenForNew()
    {
        if (StartOptions.Current.ShowsTitle && WelcomePopupController.IsStillToCome && !Preferences.Has(Seen)
            && AreaMapController.HomeMapLoaded && BaseGameState.Running is { hospitalLevel: 1 })
            _ = new SplashScreenController(new Element("Title", Engine.Current.Ui.Hud) { BlocksPointer = true }.Fill());
    }

    SplashScreenController(Element screen)
    {
        this.screen = screen;
        usualZoom = camera.MaxZoom;
        night = new Night { Lights = [.. view.lights.Select(static at => new Light(new(at[0], at[2], at[1]), at[3], LampLight))] };
        NightSky.AddTo(screen);
        new NightLife(screen, view).Begin();
        name = new TitleName(screen) { FadesWhole = true }.Centre(At.Top, 1160, 240, y: 178);
        new Label("Call", screen, Theme.Raised(26, NightSky.Dark)).Says("GAME_NAME_BEGIN").Strip(1, 44, -34, 60);
        screen.PointerDown = _ => Wake();
        screen.Add(this);
    }

    protected override void OnCreated()
    {
        var engine = Engine.Current;
        (engine.World.Night, engine.Clock.Scale, engine.Ui.World.Alpha) = (night, 0, 0);
        engine.Ui.Focus.Enter(screen);
        UIController.Current?.Get<BackButtonController>()?.Overlays.Add(this);
        crickets = engine.Sounds.Play("Bugs", Crickets, loops: true);
        (camera.BlockUserInput, camera.MaxZoom) = (true, view.size + 1);
        camera.MoveToPoint(new Vector3(view.x, 0, view.y));
        // The camera has already begun to zoom in behind the loading picture. This replaces that movement.
        camera.SmoothZoom(view.size, 0.01f, false);
    }

    protected override void OnFrame()
    {
        if (Engine.Current.Input.WasAnyKeyPressed && UIController.Current is not { TopPopUp: not null }) Wake();
    }

    bool IBackKeyOverlay.IsActive => !IsDestroyed && UIController.Current is not { TopPopUp: not null };
    void IBackKeyOverlay.BackButtonClicked() => Wake();

    /// <summary>Ends the title screen. The title fades out, the camera zooms in, and night turns into day.</summary>
    void Wake()
    {
        if (isAwake) return;
        isAwake = true;
        Preferences.SetInt(Seen, 1);
        crickets?.Stop();
        SoundsController.Instance.PlaySound("Birds");
        (camera.BlockUserInput, camera.MaxZoom) = (false, usualZoom);
        name.Animate(Waking / 2, t => name.Lids = 1 - t);
        screen.Animate(Departure, t => screen.Alpha = 1 - t, Ease.InOut, delay: Waking).Done = static () => Engine.Current.Clock.Scale = 1;
        screen.Animate(Morning, t => (night.Depth, Engine.Current.Ui.World.Alpha) = (1 - t, t), Ease.InOut, channel: nameof(Night)).Done = screen.Destroy;
    }

    protected override void OnDestroyed()
    {
        var engine = Engine.Current;
        (engine.World.Night, engine.Clock.Scale, engine.Ui.World.Alpha) = (null, 1, 1);
        crickets?.Stop();
        UIController.Current?.Get<BackButtonController>()?.Overlays.Remove(this);
    }
}
