namespace Wendmoor.Desktop.Plays;

/// <summary>What a play needs from a window, if there is one.</summary>
interface IPlayWindow
{
    /// <summary>Plays at real speed until <paramref name="beforeStep"/> returns false or the player closes the window.</summary>
    void Play(Engine engine, Func<bool> beforeStep);

    /// <summary>Whether the game has ended because it is about to start again.</summary>
    bool BeginsAgain { get; }

    /// <summary>Writes a picture of the window at rest.</summary>
    /// <returns>The number of colours in the picture.</returns>
    int Shoot(string file);

    /// <summary>Draws a frame without waiting for the display.</summary>
    /// <returns>The milliseconds taken by an empty frame, and by the real one after it.</returns>
    (double Empty, double Full) TimePicture(float passed, float blend);

    void Resize(int width, int height);

    /// <summary>Makes the game follow the player's own mouse and keys from now on.</summary>
    void GiveToPlayer();
}
