using System.Globalization;

namespace Wendmoor.Core;

/// <summary>
/// Keeps track of the time that is left for a piece of work, such as building a room, brewing an elixir or treating a patient. The owner must
/// call <see cref="Advance"/> regularly, and can call <see cref="CatchUp"/> when the player returns after an absence.
/// </summary>
/// <param name="getDuration">Returns how many seconds a piece of work takes. A special day may change this during the work.</param>
// The time is kept in 64 bits. With 32 bits, rounding errors would add up to many minutes while a large building is under construction.
public sealed class WorkTimer(Func<double> getDuration)
{
    double secondsDone;

    public bool IsRunning { get; private set; }

    /// <summary>How many seconds of the current piece of work are done; 0 if no work is under way.</summary>
    public double SecondsDone => IsRunning ? Math.Clamp(secondsDone, 0, Math.Max(getDuration(), 0)) : 0;

    /// <summary>
    /// How many seconds of the current piece of work are left; 0 if no work is under way. Negative if the work now takes less time than was
    /// already spent on it, for example because a special day has begun.
    /// </summary>
    public double SecondsLeft => IsRunning ? getDuration() - secondsDone : 0;

    public bool IsFinished => IsRunning && secondsDone >= getDuration();

    /// <param name="secondsDone">How many seconds of the work are already done, for example according to a save.</param>
    public void Start(double secondsDone = 0)
    {
        this.secondsDone = secondsDone;
        IsRunning = true;
    }

    public void StartWithSecondsLeft(double secondsLeft) => Start(getDuration() - secondsLeft);

    public void Stop() => IsRunning = false;

    public void Advance(double seconds)
    {
        if (IsRunning) secondsDone = Math.Min(secondsDone + seconds, Math.Max(getDuration(), secondsDone));
    }

    /// <summary>Continues the work for the time that the player was away. Several pieces of work may be finished in this time.</summary>
    /// <param name="onFinished">Called each time a piece of work is finished, with the remaining seconds of the absence. The callback can start the
    /// next piece of work.</param>
    public void CatchUp(TimePassedObject timePassed, Action<double>? onFinished = null)
    {
        double seconds = timePassed.GetTimePassed();
        while (onFinished is not null && IsRunning && seconds >= SecondsLeft)
        {
            seconds -= Math.Max(SecondsLeft, 0);
            Stop();
            onFinished(seconds);
        }
        Advance(seconds);
    }

    // Times as text, such as "1,234.50" ------------------------------------------------------------------------------------

    public static string ToText(double seconds) => seconds.ToString("n2", CultureInfo.InvariantCulture);

    /// <summary>Reads a time from text. Returns false if the text isn't a number, or if the number is too large to be saved again.</summary>
    public static bool TryParse(string? text, out double seconds) =>
        double.TryParse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out seconds)
            && Math.Abs(seconds) < float.MaxValue;
}
