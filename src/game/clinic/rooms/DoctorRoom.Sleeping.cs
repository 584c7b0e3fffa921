using Wendmoor.Art;

namespace Wendmoor.Clinics;

// A room without work dozes off after a while, and dreams of the elixir that it lacks.
public sealed partial class DoctorRoom
{
    const float DozesAfter = 90;
    const int FirstLevelWithSleep = 3;

    Element? zzz;
    Routine? plan;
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
        if (!showHint) PlanZzz(DozesAfter);
        else if (zzz is { } sign) sign.Active = Collectables.Count == 0 && hover is null;
    }

    void PlanZzz(float seconds)
    {
        if (plan is { IsRunning: true } || showHint || map.VisitingMode) return;
        plan = Routines.After(seconds, () => { if (this.IsAlive()) ShowZzz(); });
    }

    void ShowZzz()
    {
        showHint = true;
        if (UIController.Current is null || zzz is not null) return;
        zzz = new DreamCloud("Sleeping", MedicineIcons.Of(Kind.cure), () => HoverPoint with { Y = 1.4f }, x: 33) { Active = false };
        UIController.Current.Marks.Add(zzz, MarkKind.Dream, zzz);
        new Label("z", zzz, Theme.Bold(16, Theme.TextSoft)) { Text = "z" }.Centre(At.TopLeft, 20, 22, 56, 35);
        new Label("Z", zzz, Theme.Bold(23, Theme.TextSoft)) { Text = "Z" }.Centre(At.TopLeft, 24, 30, 69, 25);
    }

    void HideZzz()
    {
        if (plan is null && zzz is null) return;
        plan?.Stop();
        zzz?.Destroy();
        (plan, zzz, showHint) = (null, null, false);
    }
}
