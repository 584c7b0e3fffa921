namespace Wendmoor.SimpleUI;

// What opens though nobody has asked for it.
public sealed partial class HospitalUIController
{
    /// <summary>Seconds without a press. Whoever is busy on the map would press what comes under the hand.</summary>
    const float Rest = 1.2f;

    static readonly PerRun<List<Turn>> line = new(static () => []);

    /// <summary>
    /// Opens something of itself, after all that came into the line before it, as soon as the player looks at nothing but the map and the hands rest:
    /// <code>Run(HospitalUIController.Surprise(Open), realTime: true)</code>
    /// </summary>
    /// <param name="open">Looks whether there is still a reason.</param>
    /// <param name="isOver">Ends the waiting, for what can only come soon.</param>
    /// <param name="isPresent">Comes before all that isn't: somebody has just promised it.</param>
    /// <param name="after">Seconds in which it only keeps its place in the line.</param>
    public static IEnumerator<float> Surprise(Action<HospitalUIController> open, Func<bool>? isOver = null, bool isPresent = false, float after = 0)
    {
        var (engine, all, turn) = (Engine.Current, line.Value, new Turn(isPresent));
        all.Insert(isPresent ? all.TakeWhile(static one => one.IsPresent).Count() : all.Count, turn);
        try
        {
            var since = engine.Clock.RealTime;
            var earliest = since + after;
            do
            {
                yield return Routines.NextFrame;
                if (isOver?.Invoke() == true) yield break;
                if (all[0] != turn || UIController.getHospital is not { IsQuiet: true } || engine.Input.IsBusy) since = engine.Clock.RealTime;
            }
            while (engine.Clock.RealTime < MathF.Max(earliest, since + Rest));
            open(UIController.getHospital!);
        }
        finally { all.Remove(turn); }
    }

    sealed class Turn(bool isPresent)
    {
        public bool IsPresent => isPresent;
    }

    /// <summary>Something opens as soon as the hands rest.</summary>
    public bool IsAboutToSurprise => line.Value.Count > 0 && IsQuiet;
}
