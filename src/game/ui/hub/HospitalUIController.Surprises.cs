namespace Wendmoor.SimpleUI;

// What opens though nobody has asked for it.
public sealed partial class HospitalUIController
{
    const float Look = 0.5f;

    /// <summary>So long after such a thing was closed.</summary>
    const float Respite = 60;

    Routine? respite;
    long opened = -2;

    sealed class Waiting { public int News; }

    static readonly PerRun<Waiting> waiting = new(static () => new());

    /// <summary>
    /// Opens something of itself as soon as it disturbs nobody: <code>Run(HospitalUIController.Surprise(Open), realTime: true)</code>
    /// </summary>
    /// <param name="open">Tells whether there was still something to open.</param>
    /// <param name="isOffer">It can wait until the player <see cref="MayBeSurprised"/>. Else it tells what has happened.</param>
    /// <param name="delay">Seconds before the first look.</param>
    /// <param name="lull">For so many seconds the player has looked at nothing but the map.</param>
    /// <param name="patience">Whoever is busy for longer finds it alone.</param>
    /// <param name="mindsMarks">It also waits until no lesson marks anything, which may take days.</param>
    public static IEnumerator<float> Surprise(Func<HospitalUIController, bool> open, bool isOffer = false, float delay = 0,
        float lull = 0, float patience = float.PositiveInfinity, bool mindsMarks = true)
    {
        if (!isOffer) waiting.Value.News++;
        try
        {
            yield return Routines.RealSeconds(delay);
            for (float quiet = 0, busy = 0; busy <= patience;)
            {
                yield return Routines.RealSeconds(Look);
                if (UIController.getHospital is not { } hub) continue;
                if (isOffer ? hub.IsAtLeisure && !(mindsMarks && Guides.IsPointing) : hub.IsQuiet) quiet += Look;
                else (quiet, busy) = (0, busy + Look);
                if (quiet <= lull) continue;
                if (open(hub)) hub.LeaveAlone();
                yield break;
            }
        }
        finally
        {
            if (!isOffer) waiting.Value.News--;
        }
    }

    /// <summary>Something has just opened by itself. Whatever can wait does so for a while.</summary>
    public void LeaveAlone()
    {
        opened = Engine.Current.Clock.Step;
        respite?.Stop();
        respite = Run(Rest(), realTime: true);

        IEnumerator<float> Rest()
        {
            do yield return Routines.RealSeconds(1); while (isAnyPopupActive());
            yield return Routines.RealSeconds(Respite);
        }
    }

    public bool HasJustSurprised => respite is { IsRunning: true };

    /// <summary>
    /// Something that can wait may open by itself: the player was greeted, does nothing, is shown nothing, and hasn't just closed such a thing.
    /// </summary>
    public bool MayBeSurprised => IsAtLeisure && !Guides.IsPointing;

    bool IsAtLeisure => IsQuiet && !IsGreeting && waiting.Value.News == 0 && !HasJustSurprised && !Engine.Current.Input.IsHeld(Platform.MouseButton.Left);
}
