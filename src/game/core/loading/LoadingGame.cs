using Wendmoor.Art;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>
/// Takes the player from the start of the program to the hospital: shows the loading screen and runs the loading steps. It doesn't belong to any
/// scene, because it covers the change from one scene to the next. It is destroyed when the hospital is ready.
/// </summary>
public sealed partial class LoadingGame : Component, IProgressable
{
    /// <summary>The preference that stores whether the player has seen the whole intro.</summary>
    public const string IntroSeen = "IntroSeen";

    public const string MaternitySceneABName = "maternity_scene_ab", FontsABName = "fonts_ab";

    sealed class ThisRun
    {
        public bool AreFontsChecked;
        public AssetBundle? MaternityBundle;
        public Action? Completed;
    }

    static readonly PerRun<ThisRun> Run_ = new(() => new());

    /// <summary>Whether the fonts for the player's language are ready.</summary>
    public static bool AreFontsChecked { get => Run_.Value.AreFontsChecked; set => Run_.Value.AreFontsChecked = value; }

    /// <summary>Raised when loading is complete, just before the loading screen fades away.</summary>
    public static event Action Completed { add => Run_.Value.Completed += value; remove => Run_.Value.Completed -= value; }

    /// <summary>The asset bundle of the maternity ward; null until it has been opened in this run.</summary>
    public static AssetBundle? maternityBundle { get => Run_.Value.MaternityBundle; set => Run_.Value.MaternityBundle = value; }

    /// <summary>The version of the save format that this build writes.</summary>
    public static string version => DevelopGameParameters.Current.GameVersion;

    static readonly PerRun<LoadingScreen> cover = new(() => new LoadingScreen());

    /// <summary>Returns to the loading screen and loads the hospital again.</summary>
    public static void Restart()
    {
        AreaMapController.Map?.DestroyMap();
        // Create the loading screen immediately, because the old scene disappears a moment before the next one can show anything.
        _ = cover.Value;
        Engine.Current.Scenes.Load("LoadingScene");
    }

    readonly LoadingBar bar = new();
    readonly Queue<BasePartOperation> operations = [];
    LoadingScreen screen = null!;
    BasePartOperation? operation;
    bool isComplete;

    protected override void OnStarted()
    {
        screen = cover.Value;
        SetUpSoundButtons();
        _ = BadWordChecker.Prepare();
        Background.Ahead(Speakers.Prepare);
        Begin();
    }

    void Begin()
    {
        AskForIdentity();
        Run(RemoteSettingsManager.Instance.Init());
        AnalyticsController.instance.ReportBug("loadinggame.start");
        AplyDefaultLanguage();
        if (GlobalDataHolder.instance.IsCriticalErrorOccured)
        {
            AnalyticsController.instance.ReportBug("loadinggame.criticalerror");
            ShowAlert(LoadingAlert.CRITICAL_LOCAL, () =>
            {
                GlobalDataHolder.instance.IsCriticalErrorOccured = false;
                Begin();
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
        screen.Progress = bar.Shown;
    }

    protected override void OnDestroyed()
    {
        ForgetIdentity();
        cover.Set(null);
        // The screen is null if the program ends before the first frame.
        if (!isComplete) screen?.Close();
    }

    public void ShowAlert(LoadingAlert alert, Action whenTapped) =>
        AlertBox.Show(screen.Canvas, Texts.Get(alert.Title), Texts.Get(alert.Message), (Texts.Get(alert.Button), whenTapped));

    public void SetProgressValue(float value) => bar.Reach(value);
    public void SetProgressTitle(string title) => screen.Title = title;
    public int GetMinProgress() => 0;
    public int GetMaxProgress() => 90;
    public string GetBundleURLDir(bool checkSmallAB) => DevelopGameParameters.Current.BundleAddress + "Android/";
    public Queue<BasePartOperation> GetOperations() => operations;
    public void SetPlayButtonAction(Action action) => screen.PlayButton.Clicked = action;
    public void SetStartingPanelActive(bool setActive) => screen.AsksToStart = setActive;

    // Sound -----------------------------------------------------------------------------------------------------------

    void SetUpSoundButtons()
    {
        SetUp(screen.Music, "music_muted", LoadingSigns.MusicOn, LoadingSigns.MusicOff, isMuted => Engine.Current.Sounds.MusicIsMuted = isMuted);
        SetUp(screen.Sound, "sound_muted", LoadingSigns.SoundOn, LoadingSigns.SoundOff, isMuted => Engine.Current.Sounds.SoundIsMuted = isMuted);
    }

    static void SetUp(Button button, string preference, IconArt on, IconArt off, Action<bool> mute)
    {
        var isMuted = Preferences.GetInt(preference) != 0;
        button.Icon = isMuted ? off : on;
        mute(isMuted);
        button.Clicked = () =>
        {
            Preferences.SetInt(preference, Preferences.GetInt(preference) < 1 ? 1 : 0);
            SetUp(button, preference, on, off, mute);
        };
    }
}
