namespace Wendmoor.Hospital;

/// <summary>Covers the scene with a loading screen, for example while another hospital is being fetched.</summary>
public sealed class LoadingPopUpController : Component
{
    public enum State { NONE = 1, LOADING = 2, SERVER_ERROR = 3, NO_INTERNET = 4 }

    // The loading bar has its own clock, which advances by TimeStep in every game step.
    const float TimeStep = 0.01f, FinishTime = 0.2f, FullProgress = 0.99f;

    LoadingScreen? screen;
    float from, to, estimatedTime = 10, time, globalProgress;
    bool isFinishing;

    public State currentState { get; private set; } = State.NONE;
    public float Progress => globalProgress;
    public bool IsOpen => screen is not null;

    /// <param name="from">The percentage at which the bar starts.</param>
    /// <param name="time">The larger this is, the slower the bar moves.</param>
    /// <param name="textKey">The key of the text that says what the player is waiting for.</param>
    public void Open(int from, int to, float time, string textKey = "LOADING")
    {
        screen ??= new LoadingScreen();
        screen.MusicButton.Active = false;
        screen.SoundButton.Active = false;
        screen.Title = Texts.Get(textKey);
        if (AnalyticsGeneralParameters.supportCode is { Length: > 0 } code) screen.SupportCode = "Id: " + code;
        this.from = from;
        this.to = to;
        estimatedTime = time;
        currentState = State.LOADING;
        isFinishing = false;
        ShowProgress();
    }

    public void ShowProgress()
    {
        time = 0;
        globalProgress = from / 100;
    }

    /// <summary>Fills the bar, then closes the loading screen.</summary>
    public void RunFakeLoading()
    {
        if (!IsOpen) return;
        from = MathF.Truncate(globalProgress * 100);
        to = 100;
        estimatedTime = FinishTime;
        time = 0;
        isFinishing = true;
        currentState = State.LOADING;
    }

    public void Exit()
    {
        screen?.FadeAway();
        screen = null;
    }

    public void ShowInternetConnectionProblem() => Stop(State.NO_INTERNET, Texts.Get("NO_INTERNET_CONNECTION"));
    public void ShowServerProblem(string message) => Stop(State.SERVER_ERROR, message);

    void Stop(State state, string message)
    {
        currentState = state;
        if (screen is not null && message.Length > 0) screen.Title = message;
    }

    protected override void OnFrame()
    {
        if (screen is null || currentState != State.LOADING) return;
        globalProgress = GetPartialProgress(from, to, time, estimatedTime);
        time += TimeStep;
        screen.Progress = globalProgress;
        if (isFinishing && globalProgress >= FullProgress) Exit();
    }

    protected override void OnDestroyed() => Exit();

    /// <summary>
    /// Returns the progress at a certain time. It rises quickly at first and then more and more slowly, and never quite reaches the maximum.
    /// </summary>
    public static float GetPartialProgress(float minProgress, float maxProgress, float deltaTime, float expectedTime) =>
        ((maxProgress - minProgress) * MathF.Atan(deltaTime * 10 / expectedTime) / (MathF.PI / 2) + minProgress) / 100;
}
