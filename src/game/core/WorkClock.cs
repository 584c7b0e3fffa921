using System.Globalization;

namespace Wendmoor.Core;

/// <summary>
/// Times one piece of work, such as building a room, brewing an elixir or curing somebody. The owner calls <see cref="Run"/> every frame, and
/// <see cref="CatchUp"/> for the time in which nobody played. If there is a queue, the owner starts the next piece in the callback.
/// </summary>
/// <param name="length">How many seconds a piece of work takes. This may change during the work, for example because of a booster.</param>
// The time is kept in 64 bits. With 32 bits, adding a thirtieth of a second to the ten hours of a large building would be rounded to nothing or
// to twice as much.
public sealed class WorkClock(Func<double> length)
{
    double done;

    public bool IsRunning { get; private set; }

    /// <summary>How many seconds of the current piece of work are done; 0 if no work is under way.</summary>
    public double Done => IsRunning ? Math.Clamp(done, 0, Math.Max(length(), 0)) : 0;

    /// <summary>
    /// How many seconds of the current piece of work are left. Negative if more time had already passed than the work takes, or if it has become
    /// shorter in the meantime.
    /// </summary>
    public double Left => IsRunning ? length() - done : 0;

    public bool IsFinished => IsRunning && done >= length();

    /// <param name="done">The number of seconds that had already passed when the work was saved.</param>
    public void Start(double done = 0) => (this.done, IsRunning) = (done, true);

    public void StartWithLeft(double left) => Start(length() - left);

    public void Stop() => IsRunning = false;

    public void Run(double seconds)
    {
        if (IsRunning) done = Math.Min(done + seconds, Math.Max(length(), done));
    }

    /// <summary>Does the work for the time during which nobody played, one piece after the other.</summary>
    /// <param name="finish">Called with the remaining seconds when a piece is finished. It ends the piece and may start the next. If null, the
    /// piece stays finished.</param>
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

    /// <summary>Reads a time from its text. Only accepts numbers that can be saved again.</summary>
    public static bool Read(string? text, out double seconds) =>
        double.TryParse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out seconds)
            && Math.Abs(seconds) < float.MaxValue;
}
