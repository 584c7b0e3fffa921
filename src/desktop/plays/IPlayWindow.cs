namespace Wendmoor.Desktop.Plays;

/// <summary>What a play needs of a window, where it has one.</summary>
interface IPlayWindow
{
    /// <summary>Plays at real speed until <paramref name="beforeStep"/> says no or the player closes the window.</summary>
    void Play(Engine engine, Func<bool> beforeStep);

    /// <summary>The game has ended only to begin again.</summary>
    bool BeginsAgain { get; }

    /// <summary>Writes a picture of the window as it looks at rest.</summary>
    /// <returns>How many colours it has.</returns>
    int Shoot(string file);

    /// <summary>Shows a picture without waiting for the display.</summary>
    /// <returns>The milliseconds that it took, and those of an empty one before it.</returns>
    (double Empty, double Full) TimePicture(float passed, float blend);

    void Resize(int width, int height);

    /// <summary>From now on the player's own mouse and keys count.</summary>
    void GiveToPlayer();
}
