using System.Globalization;

namespace Wendmoor.Core;

/// <summary>
/// Keeps track of the time that is left for a piece of work, such as building a room, brewing an elixir or treating a patient. The owner calls
/// <see cref="Run"/> regularly, and <see cref="CatchUp"/> when the player returns after an absence.
/// </summary>
/// <param name="length">How many seconds a piece of work takes. This may change during the work, for example because of a booster.</param>
// The time is kept in 64 bits. With 32 bits, rounding errors would add up to many minutes while a large building is under construction.
public sealed class WorkClock(Func<double> length)
{
    double done;

    public bool IsRunning { get; private set; }

    /// <summary>How many seconds of the current piece of work are done; 0 if no work is under way.</summary>
    public double Done => IsRunning ? Math.Clamp(done, 0, Math.Max(length(), 0)) : 0;

    /// <summary>
    /// How many seconds of the current piece of work are left. Negative if the work now takes less time than was already spent on it, for example
    /// because of a booster.
    /// </summary>
    public double Left => IsRunning ? length() - done : 0;

    public bool IsFinished => IsRunning && done >= length();

    /// <param name="done">How many seconds of the work are already done, for example according to a save.</param>
    public void Start(double done = 0) => (this.done, IsRunning) = (done, true);

    public void StartWithLeft(double left) => Start(length() - left);

    public void Stop() => IsRunning = false;

    public void Run(double seconds)
    {
        if (IsRunning) done = Math.Min(done + seconds, Math.Max(length(), done));
    }

    /// <summary>Continues the work for the time that the player was away. Several pieces of work may be finished in this time.</summary>
    /// <param name="finish">Called each time a piece of work is finished, with the remaining seconds of the absence. The callback can start the
    /// next piece of work.</param>
    public void CatchUp(TimePassedObject timePassed, Action<double>? finish = null)
    {
        double seconds = timePassed.GetTimePassed();
        while (finish is not null && IsRunning && seconds >= Left)
        {
            seconds -= Math.Max(Left, 0);
            Stop();
            finish(seconds);
        }
        Run(seconds);
    }

    // Times as text, such as "1,234.50" ------------------------------------------------------------------------------------

    public static string ToText(double seconds) => seconds.ToString("n2", CultureInfo.InvariantCulture);

    /// <summary>Reads a time from text. Returns false if the text isn't a number, or if the number is too large to be saved again.</summary>
    public static bool Read(string? text, out double seconds) =>
        double.TryParse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out seconds)
            && Math.Abs(seconds) < float.MaxValue;
}
