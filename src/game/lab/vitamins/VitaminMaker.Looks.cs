using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

// What the vitamin maker looks like, and what happens when the player taps it.
public sealed partial class VitaminMaker
{
    MachineAnimator? movingParts;

    /// <summary>Whether the machine is adding the vitamins that it made while the player was away. They appear without a sound or an icon.</summary>
    bool isCatchingUp;

    Vector3 Middle => new(position.x + 1, 1, position.y + 1);

    public override void AddToMap()
    {
        base.AddToMap();
        movingParts = MovingParts;
        ShowJuice();
    }

    void ShowJuice()
    {
        if (movingParts is not { IsDestroyed: false }) return;
        for (var i = 0; i < glasses.Count; i++) movingParts.SetGlassLevel(i, glasses[i].IsUnlocked ? GetFillStep(glasses[i]) / 3f : JuiceGlass.LockedLevel);
        movingParts.IsWorking = !IsCollectorFull();
    }

    /// <summary>Returns how full a glass looks on the map, from 0 (empty) to 3 (full).</summary>
    public static int GetFillStep(VitaminCollectorModel glass) =>
        glass.ReadyCount == 0 ? 0 : glass.GetNormalizedFill() switch { >= 1 => 3, >= 0.66f => 2, _ => 1 };

    /// <summary>
    /// If the vitamin's glass is in view, plays a sound and shows the number of new vitamins above it. Does nothing while the machine catches up on missed
    /// time.
    /// </summary>
    void ShowNewVitamins(MedicineRef vitamin, int amount)
    {
        if (isCatchingUp || movingParts is not { IsDestroyed: false } || UIController.Current is null) return;
        var glassTop = movingParts.GetGlassTop(glasses.FindIndex(model => model.med == vitamin));
        if (!Engine.Current.World.Camera.View.Intersects(glassTop, radius: 1)) return;
        SoundsController.Instance.PlayPanaceaBubble();
        FloatingText.Show(glassTop, $"+{amount}", MedicineIcons.Of(vitamin));
    }

    public override void OnClickWorking() => ShowGlasses();

    public override void ShowPanel()
    {
        if (state == State.working) ShowGlasses(); else base.ShowPanel();
    }

    public void ShowMachineHoover() => ShowPanel();

    void ShowGlasses()
    {
        if (UIController.Current is not { IsDrawerOpen: true }) InfoPopUp.ShowFor(this, InfoPopUp.CustomTab);
    }

    protected override void PlayTapAnimation(SceneObject modelObject)
    {
        base.PlayTapAnimation(modelObject);
        movingParts?.Bounce();
    }
}
