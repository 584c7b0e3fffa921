using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Hospital;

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
        zzz = new Element("Sleeping", Engine.Current.Ui.World) { Follows = () => HoverPoint with { Y = 1.7f }, Pivot = At.Bottom, Size = new Vector2(70, 62), Active = false };
        var cloud = new Panel("Cloud", zzz, Theme.Counter) { BlocksPointer = false }.Fill();
        new Icon("Elixir", cloud, MedicineIcons.Of(Kind.cure)).Pin(At.BottomLeft, 40, 40, 8, -8);
        new Label("Zzz", cloud, Theme.Bold(20, Theme.TextSoft)) { Text = "z Z" }.Pin(At.TopRight, 40, 26, -4, 4);
        zzz.SiblingIndex = 0;
    }

    void HideZzz()
    {
        if (plan is null && zzz is null) return;
        plan?.Stop();
        zzz?.Destroy();
        (plan, zzz, showHint) = (null, null, false);
    }
}
