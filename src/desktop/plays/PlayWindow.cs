using Wendmoor.Desktop.Window;

namespace Wendmoor.Desktop.Plays;

/// <summary>The game's own window, controlled by a play.</summary>
sealed class PlayWindow : IPlayWindow, IDisposable
{
    readonly GameWindow window;

    public PlayWindow(string folder, int width, int height, bool hurries)
    {
        new WindowPlace { Width = width, Height = height }.Write(folder);
        window = GameWindow.Open(folder);
        window.Hurries = hurries;
        window.IsPlayers = false;
    }

    public void Play(Engine engine, Func<bool> beforeStep) => window.Play(engine, beforeStep);
    public bool BeginsAgain => window.BeginsAgain;
    public int Shoot(string file) => window.Shoot(file);
    public (double Empty, double Full) TimePicture(float passed, float blend) => window.TimePicture(passed, blend);
    public void Resize(int width, int height) => window.Resize(width, height);
    public void GiveToPlayer() => window.IsPlayers = true;
    public void Dispose() => window.Dispose();
}
