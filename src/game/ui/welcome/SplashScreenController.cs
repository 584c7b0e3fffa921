using System.Numerics;
using Wendmoor.Platform.Storage;
using Wendmoor.Platform.World;

namespace Wendmoor.SimpleUI;

/// <summary>
/// The title screen, which only new players see. It shows the name of the game over the hospital at night, while the game is paused. A click or a
/// key press starts the first day.
/// </summary>
public sealed class SplashScreenController : Component, IBackKeyOverlay
{
    /// <summary>The key of the preference that is set once the player has left the title screen.</summary>
    const string TitleSeenKey = "title_seen";

    const float SunriseSeconds = 1.8f, WakingSeconds = 0.3f, FadeSeconds = 0.6f, CricketsVolume = 0.3f;

    static readonly Vector3 LampLight = new(0.95f, 0.66f, 0.22f);

    readonly TitleScreenView view = SitePlaces.Read<TitleScreenView>("title");
    readonly Element screen;
    readonly TitleName name;
    readonly Night night;
    readonly BaseCameraController camera = AreaMapController.Map!.engineController.MainCamera!;
    readonly float originalMaxZoom;
    PlayingSound? crickets;
    bool isClosing;

    public static void OpenForNewPlayer()
    {
        if (StartOptions.Current.ShowsTitle && WelcomePopupController.IsPending && !Preferences.Has(TitleSeenKey)
            && AreaMapController.HomeMapLoaded && BaseGameState.Current is { hospitalLevel: 1 })
            _ = new SplashScreenController(new Element("Title", Engine.Current.Ui.Hud) { BlocksPointer = true }.Fill());
    }

    SplashScreenController(Element screen)
    {
        this.screen = screen;
        originalMaxZoom = camera.MaxZoom;
        night = new Night { Lights = [.. view.lights.Select(static at => new Light(new(at[0], at[2], at[1]), at[3], LampLight))] };
        NightSky.AddTo(screen);
        new TitleScreenAnimations(screen, view).StartAll();
        name = new TitleName(screen) { FadesAsOne = true }.Centre(Anchor.Top, 1160, 240, y: 178);
        new Label("Call", screen, Theme.Outlined(26, NightSky.DarkBlue)).WithTextKey("GAME_NAME_BEGIN").FillWidthAtBottom(44, -34, 60);
        screen.PointerDown = _ => Close();
        screen.Add(this);
    }

    protected override void OnCreated()
    {
        var engine = Engine.Current;
        engine.World.Night = night;
        engine.Clock.Scale = 0;
        engine.Ui.WorldLayer.Alpha = 0;
        engine.Ui.Focus.AddScope(screen);
        UIController.Current?.Get<BackButtonController>()?.Overlays.Add(this);
        crickets = engine.Sounds.Play("Bugs", CricketsVolume, loops: true);
        camera.BlockUserInput = true;
        camera.MaxZoom = view.size + 1;
        camera.MoveToPoint(new Vector3(view.x, 0, view.y));
        camera.SmoothZoom(view.size, time: 0.01f, BlockUser: false);
    }

    protected override void OnFrame()
    {
        if (Engine.Current.Input.WasAnyKeyPressed && UIController.Current is not { TopPopUp: not null }) Close();
    }

    bool IBackKeyOverlay.IsActive => !IsDestroyed && UIController.Current is not { TopPopUp: not null };
    void IBackKeyOverlay.BackButtonClicked() => Close();

    /// <summary>Ends the title screen. The title fades out, the camera zooms in, and night turns into day.</summary>
    void Close()
    {
        if (isClosing) return;
        isClosing = true;
        Preferences.SetInt(TitleSeenKey, 1);
        crickets?.Stop();
        SoundsController.Instance.PlaySound("Birds");
        camera.BlockUserInput = false;
        camera.MaxZoom = originalMaxZoom;
        name.Animate(WakingSeconds / 2, t => name.EyeClosure = 1 - t);
        screen.Animate(FadeSeconds, t => screen.Alpha = 1 - t, Ease.InOut, delay: WakingSeconds).Finished = static () => Engine.Current.Clock.Scale = 1;
        screen.Animate(SunriseSeconds, t => (night.Darkness, Engine.Current.Ui.WorldLayer.Alpha) = (1 - t, t), Ease.InOut, channel: nameof(Night))
            .Finished = screen.Destroy;
    }

    protected override void OnDestroyed()
    {
        var engine = Engine.Current;
        engine.World.Night = null;
        engine.Clock.Scale = 1;
        engine.Ui.WorldLayer.Alpha = 1;
        crickets?.Stop();
        UIController.Current?.Get<BackButtonController>()?.Overlays.Remove(this);
    }
}
