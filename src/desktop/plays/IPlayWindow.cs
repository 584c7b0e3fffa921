namespace Wendmoor.Desktop.Plays;

/// <summary>What a play needs from its window, if it has one.</summary>
interface IPlayWindow
{
    /// <summary>Runs the game in the window until <paramref name="beforeStep"/> returns false, the player closes the window, or the game ends.</summary>
    void RunGame(Engine engine, Func<bool> beforeStep);

    /// <summary>Whether the game has ended in order to restart.</summary>
    bool IsRestarting { get; }

    /// <summary>Saves a screenshot of the window, after the world has been drawn in full detail.</summary>
    /// <returns>The number of colours in the picture.</returns>
    int SaveScreenshot(string file);

    /// <summary>Draws a frame and measures how long this takes.</summary>
    /// <returns>The milliseconds taken by an empty frame, and by the real one after it.</returns>
    (double Empty, double Full) MeasureFrame(float elapsedSeconds, float stepFraction);

    void Resize(int width, int height);

    /// <summary>Makes the game follow the player's own mouse and keys from now on.</summary>
    void GiveControlToPlayer();
}
