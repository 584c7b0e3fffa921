using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Clinics;

// While nobody is being treated, a thought bubble over the room can show the elixir that it needs.
public sealed partial class DoctorRoom
{
    const float SleepDelay = 90;
    const int FirstLevelWithSleep = 3;

    Element? zzz;
    Routine? sleepRoutine;
    bool showHint;

    public bool CanShowHint() => showHint && cureAmount < QueueSize;

    void UpdateSleepingSign()
    {
        if (map.VisitingMode) return;
        if (currentPatient is not null || Game.Instance.gameState().GetHospitalLevel() < FirstLevelWithSleep)
        {
            HideZzz();
            return;
        }
        if (!showHint) ScheduleZzz(SleepDelay);
        else if (zzz is { } bubble) bubble.Active = Collectables.Count == 0 && hover is null;
    }

    void ScheduleZzz(float seconds)
    {
        if (sleepRoutine is { IsRunning: true } || showHint || map.VisitingMode) return;
        sleepRoutine = Routines.RunAfter(seconds, () => { if (this.IsAlive()) ShowZzz(); });
    }

    void ShowZzz()
    {
        showHint = true;
        if (UIController.Current is null || zzz is not null) return;
        zzz = new PaintedElement("Sleeping", Engine.Current.Ui.WorldLayer, PaintThoughtBubble)
        {
            // The bubble lets taps through, so it must be low enough for them to reach the room and not what is behind it.
            FollowedPoint = () =>
                RewardPoint with { Y = 0.6f }, Pivot = Anchor.Bottom, Size = new Vector2(92, 80), Zoom = 0.72f, SiblingIndex = 0, Active = false,
        };
        new Icon("Elixir", zzz, MedicineIcons.Of(Kind.cure)).Centre(Anchor.TopLeft, 42, 42, 33, 32);
        new Label("z", zzz, Theme.Bold(16, Theme.SoftTextColour)) { Text = "z" }.Centre(Anchor.TopLeft, 20, 22, 56, 35);
        new Label("Z", zzz, Theme.Bold(23, Theme.SoftTextColour)) { Text = "Z" }.Centre(Anchor.TopLeft, 24, 30, 69, 25);
    }

    void HideZzz()
    {
        if (sleepRoutine is null && zzz is null) return;
        sleepRoutine?.Stop();
        zzz?.Destroy();
        sleepRoutine = null;
        zzz = null;
        showHint = false;
    }

    /// <summary>The circles of the thought bubble over the room, and two small ones that lead up to it. Each has a centre and a radius.</summary>
    static readonly Vector3[] bubbleCircles = [new(22, 34, 20), new(46, 26, 24), new(70, 33, 20), new(46, 38, 19), new(43, 66, 6), new(46, 76, 3.5f)];

    static void PaintThoughtBubble(Painter painter, Vector2 size)
    {
        painter.Shadow(new Rect(4, 14, 84, 42), radius: 21, blur: 7, drop: 4);
        PaintCircles(rim: 2.5f, Theme.LineColour);
        PaintCircles(rim: 0, Colour.White);

        void PaintCircles(float rim, Colour colour)
        {
            foreach (var circle in bubbleCircles)
                painter.Box(Rect.CentredAt(new Vector2(circle.X, circle.Y), 2 * (circle.Z + rim), 2 * (circle.Z + rim)),
                    new BoxStyle(colour, Radius: circle.Z + rim));
        }
    }
}
