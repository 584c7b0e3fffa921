namespace Wendmoor.SimpleUI;

// Popups and messages that appear although the player hasn't asked for them.
public sealed partial class HospitalUIController
{
    /// <summary>
    /// The seconds that must pass after the last press before something opens by itself. Otherwise, a player who is busy on the map might press a
    /// button of the new popup by accident.
    /// </summary>
    const float Rest = 1.2f;

    static readonly PerRun<List<Turn>> line = new(static () => []);

    /// <summary>
    /// Opens a popup that the player hasn't asked for. It opens when the player pauses with only the map in view, after all popups that were
    /// queued before it. Unless it is a present, it also gives the player some time to do what the tutorial has just asked for:
    /// <code>Run(HospitalUIController.Surprise(Open), realTime: true)</code>
    /// </summary>
    /// <param name="open">Opens the popup. This must first check whether there is still a reason to do so.</param>
    /// <param name="isOver">Returns whether to stop waiting. Use this for a popup that only makes sense if it opens soon.</param>
    /// <param name="isPresent">Whether this is a present that the player has just been promised. Presents open before everything else in the queue.</param>
    /// <param name="after">The seconds that must pass before the popup can open. Popups behind it in the queue have to wait too.</param>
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
                if (all[0] != turn || UIController.getHospital is not { IsQuiet: true } || !isPresent && Guides.HasJustAsked || engine.Input.IsBusy)
                    since = engine.Clock.RealTime;
            }
            while (engine.Clock.RealTime < Math.Max(earliest, since + Rest));
            open(UIController.getHospital!);
        }
        finally { all.Remove(turn); }
    }

    sealed class Turn(bool isPresent)
    {
        public bool IsPresent => isPresent;
    }

    /// <summary>Whether a popup will open by itself as soon as the player pauses.</summary>
    public bool IsAboutToSurprise => line.Value.Count > 0 && IsQuiet;
}
