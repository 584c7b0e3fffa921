using Wendmoor.Desktop.Window;

namespace Wendmoor.Desktop.Plays;

sealed class PlayWindow : IPlayWindow, IDisposable
{
    readonly GameWindow window;

    public PlayWindow(string folder, int width, int height, bool runsAtMaxSpeed)
    {
        new WindowPlacement { Width = width, Height = height }.Write(folder);
        window = GameWindow.Open(folder);
        window.RunsAtMaxSpeed = runsAtMaxSpeed;
        window.IsPlayerInControl = false;
    }

    public void RunGame(Engine engine, Func<bool> beforeStep) => window.RunGame(engine, beforeStep);
    public bool IsRestarting => window.IsRestarting;
    public int SaveScreenshot(string file) => window.SaveScreenshot(file);
    public (double Empty, double Full) MeasureFrame(float elapsedSeconds, float stepFraction) => window.MeasureFrame(elapsedSeconds, stepFraction);
    public void Resize(int width, int height) => window.Resize(width, height);
    public void GiveControlToPlayer() => window.IsPlayerInControl = true;
    public void Dispose() => window.Dispose();
}
