using System.Globalization;

namespace Wendmoor.Core;

/// <summary>
/// Times one piece of work: building a room, brewing an elixir, curing somebody. Whoever owns it calls <see cref="Run"/> every frame and
/// <see cref="CatchUp"/> for the time in which nobody played; with a queue it begins the next piece in there.
/// </summary>
/// <param name="length">Seconds that a piece takes. May change while it is worked on, as a booster does that.</param>
// In 64 bits: a thirtieth of a second is lost or doubled beside the ten hours of a large building in 32.
public sealed class WorkClock(Func<double> length)
{
    double done;

    public bool IsRunning { get; private set; }

    /// <summary>Seconds of the present piece that are behind it; 0 between pieces.</summary>
    public double Done => IsRunning ? Math.Clamp(done, 0, Math.Max(length(), 0)) : 0;

    /// <summary>Seconds that are left of it; below 0 only when it was started so.</summary>
    public double Left => IsRunning ? length() - done : 0;

    public bool IsFinished => IsRunning && done >= length();

    /// <param name="done">Out of a save: seconds that were worked before.</param>
    public void Start(double done = 0) => (this.done, IsRunning) = (done, true);

    public void StartWithLeft(double left) => Start(length() - left);

    public void Stop() => IsRunning = false;

    public void Run(double seconds)
    {
        if (IsRunning) done = Math.Min(done + seconds, Math.Max(length(), done));
    }

    /// <summary>Works through a time in which nobody played, piece by piece.</summary>
    /// <param name="finish">Ends the finished piece and may start the next one; hears the seconds that remain. Without it the piece is left finished.</param>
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

    // "1,234.50" -----------------------------------------------------------------------------------------------------------

    public static string ToText(double seconds) => seconds.ToString("n2", CultureInfo.InvariantCulture);

    /// <summary>Only what can be written again.</summary>
    public static bool Read(string? text, out double seconds) =>
        double.TryParse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out seconds)
            && Math.Abs(seconds) < float.MaxValue;
}
