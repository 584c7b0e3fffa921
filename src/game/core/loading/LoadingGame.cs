using Wendmoor.Art;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>
/// Shows the loading screen and runs the loading steps that take the player to the hospital. It doesn't belong to any scene, because it covers
/// the change from one scene to the next. It is destroyed when the hospital is ready.
/// </summary>
public sealed partial class LoadingGame : Component, IProgressable
{
    /// <summary>The preference that stores whether the player has seen or skipped the intro.</summary>
    public const string IntroSeenKey = "IntroSeen";

    public const string MaternitySceneABName = "maternity_scene_ab", FontsABName = "fonts_ab";

    sealed class RunState
    {
        public bool AreFontsChecked;
        public AssetBundle? MaternityBundle;
        public Action? Completed;
    }

    static readonly PerRun<RunState> runState = new(() => new());

    /// <summary>Whether the fonts for the player's language are ready.</summary>
    public static bool AreFontsChecked { get => runState.Value.AreFontsChecked; set => runState.Value.AreFontsChecked = value; }

    /// <summary>Raised when loading is complete, just before the loading screen fades away.</summary>
    public static event Action Completed { add => runState.Value.Completed += value; remove => runState.Value.Completed -= value; }

    /// <summary>The asset bundle of the maternity ward; null until it has been opened in this run.</summary>
    public static AssetBundle? maternityBundle { get => runState.Value.MaternityBundle; set => runState.Value.MaternityBundle = value; }

    /// <summary>The version of the save format that this build writes.</summary>
    public static string version => DevelopGameParameters.Current.GameVersion;

    static readonly PerRun<LoadingScreen> loadingScreen = new(() => new LoadingScreen());

    /// <summary>Returns to the loading screen and loads the hospital again.</summary>
    public static void Restart()
    {
        AreaMapController.Map?.DestroyMap();
        // Create the loading screen immediately, because the old scene disappears a moment before the next one can show anything.
        _ = loadingScreen.Value;
        Engine.Current.Scenes.Load("LoadingScene");
    }

    readonly LoadingBar bar = new();
    readonly Queue<BasePartOperation> operations = [];
    LoadingScreen screen = null!;
    BasePartOperation? operation;
    bool isComplete;

    protected override void OnStarted()
    {
        screen = loadingScreen.Value;
        SetUpSoundButtons();
        _ = BadWordChecker.ReadInBackground();
        Background.Precompute(Speakers.PrepareNurseModels);
        StartLoading();
    }

    void StartLoading()
    {
        RequestIdentity();
        StartRoutine(RemoteSettingsManager.Instance.Init());
        AnalyticsController.instance.ReportBug("loadinggame.start");
        AplyDefaultLanguage();
        if (GlobalDataHolder.instance.IsCriticalErrorOccured)
        {
            AnalyticsController.instance.ReportBug("loadinggame.criticalerror");
            ShowAlert(LoadingAlert.CRITICAL_LOCAL, () =>
            {
                GlobalDataHolder.instance.IsCriticalErrorOccured = false;
                StartLoading();
            });
            return;
        }
        SetUpOperations();
        GoNextOperation();
    }

    protected override void OnFrame()
    {
        operation?.OnUpdate();
        bar.Advance(Engine.Current.Clock.RealDelta);
        screen.Progress = bar.Value;
    }

    protected override void OnDestroyed()
    {
        UnsubscribeFromIdentity();
        loadingScreen.Set(null);
        // The screen is null if the program ends before the first frame.
        if (!isComplete) screen?.Close();
    }

    public void ShowAlert(LoadingAlert alert, Action whenTapped) =>
        AlertBox.Show(screen.Canvas, Texts.Get(alert.Title), Texts.Get(alert.Message), (Texts.Get(alert.Button), whenTapped));

    public void SetProgressValue(float value) => bar.SetFinishedFraction(value);
    public void SetProgressTitle(string title) => screen.Title = title;
    public int GetMinProgress() => 0;
    public int GetMaxProgress() => 90;
    public string GetBundleURLDir(bool checkSmallAB) => DevelopGameParameters.Current.BundleAddress + "Android/";
    public Queue<BasePartOperation> GetOperations() => operations;
    public void SetPlayButtonAction(Action action) => screen.PlayButton.Clicked = action;
    public void SetStartingPanelActive(bool setActive) => screen.ShowsPlayButton = setActive;

    // Sound -----------------------------------------------------------------------------------------------------------

    void SetUpSoundButtons()
    {
        SetUpMuteButton(screen.MusicButton, "music_muted", LoadingIcons.MusicOn, LoadingIcons.MusicOff, isMuted => Engine.Current.Sounds.IsMusicMuted = isMuted);
        SetUpMuteButton(screen.SoundButton, "sound_muted", LoadingIcons.SoundOn, LoadingIcons.SoundOff, isMuted => Engine.Current.Sounds.IsSoundMuted = isMuted);
    }

    static void SetUpMuteButton(Button button, string preference, IconArt soundOnIcon, IconArt soundOffIcon, Action<bool> setMuted)
    {
        var isMuted = Preferences.GetInt(preference) != 0;
        button.Icon = isMuted ? soundOffIcon : soundOnIcon;
        setMuted(isMuted);
        button.Clicked = () =>
        {
            Preferences.SetInt(preference, Preferences.GetInt(preference) < 1 ? 1 : 0);
            SetUpMuteButton(button, preference, soundOnIcon, soundOffIcon, setMuted);
        };
    }
}
