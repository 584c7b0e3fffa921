using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Epidemic;

/// <summary>
/// The helipad next to the epidemic centre. A helicopter brings a chest when an outbreak begins, and collects it when the outbreak ends. Flights
/// aren't saved, so after a restart, the chest is either on the helipad or gone.
/// </summary>
public sealed class EpidemyHelicopter : SuperObject
{
    const float RopeTop = 0.4f, RopeLength = 1.3f, ChestHeight = 1.42f, PadTop = 0.1f, LidSeconds = 1;

    static StillShape OpenChest => EpidemicCentreModels.OpenChest;
    static StillShape ClosedChest => EpidemicCentreModels.ClosedChest;

    Helicopter helicopter = null!;
    SceneObject cargo = null!;
    StillModel chest = null!;
    Routine? waitRoutine, lidRoutine;
    bool isWaitingForPrize;

    public bool IsComing => helicopter.IsFlyingIn;

    protected override void OnCreated()
    {
        var padPosition = Object.WorldPosition + new Vector3(0, PadTop, 0);
        helicopter =
            new SceneObject("Cargo", Object.Parent).Add(new Helicopter(VehicleKind.CargoHelicopter) { PadPosition = padPosition, HoverHeight = RopeLength + ChestHeight - RopeTop });
        cargo = new SceneObject("Load", helicopter.VehicleObject) { Position = new Vector3(0, RopeTop, 0), Active = false };
        cargo.Add(new SlungChest { RopeLength = RopeLength });
        chest = new SceneObject("Chest", Object) { Position = new Vector3(0, PadTop, 0), Active = false }.Add(new StillModel(OpenChest));
    }

    protected override void OnDestroyed() => SoundsController.Instance.StopHeliWait();

    protected override void OnClick() => AreaMapController.Map?.GetBuilding<EpidemyObjectController>()?.Clicked();

    /// <summary>Shows or hides the chest, unless the helicopter is flying or at its pad.</summary>
    internal void ShowChest(bool isVisible)
    {
        if (helicopter.IsBusy) return;
        lidRoutine?.Stop();
        chest.Object.Active = isVisible;
        chest.Shape = OpenChest;
    }

    /// <summary>Makes the helicopter bring the chest.</summary>
    public void FlyInCargo() => FlyIn(withCargo: true);

    /// <summary>Makes the helicopter collect the chest.</summary>
    public void FlyInNoCargo() => FlyIn(withCargo: false);

    void FlyIn(bool withCargo)
    {
        waitRoutine?.Stop();
        isWaitingForPrize = false;
        cargo.Active = withCargo;
        if (withCargo) chest.Object.Active = false;
        else ChangeChestAfterDelay(ClosedChest);
        helicopter.Arrived = () => waitRoutine = StartRoutine(WaitAtPad(withCargo));
        helicopter.FlyIn();
        SoundsController.Instance.PlayChooperIn();
    }

    IEnumerator<float> WaitAtPad(bool withCargo)
    {
        SoundsController.Instance.PlayChooperWait();
        if (withCargo)
        {
            cargo.Active = false;
            chest.Object.Active = true;
            chest.Shape = ClosedChest;
            ChangeChestAfterDelay(OpenChest);
        }
        // The helicopter has to wait, because the chest stays here until the player has seen the prize.
        if (isWaitingForPrize) yield break;
        yield return Routines.Seconds(EpidemicSettings.Current.HeliWaitingDurationInSeconds);
        FlyOut(withChest: !withCargo);
    }

    void FlyOut(bool withChest)
    {
        if (withChest)
        {
            lidRoutine?.Stop();
            cargo.Active = true;
            chest.Object.Active = false;
        }
        helicopter.FlyOut();
        SoundsController.Instance.StopHeliWait();
        SoundsController.Instance.PlayFlyOutEpidemy();
    }

    void ChangeChestAfterDelay(StillShape shape)
    {
        lidRoutine?.Stop();
        lidRoutine = StartRoutine(ChangeChest());

        IEnumerator<float> ChangeChest()
        {
            yield return Routines.Seconds(LidSeconds);
            chest.Shape = shape;
        }
    }

    /// <summary>Makes the helicopter wait until the player has seen the prize.</summary>
    public void WaitForPrize() => isWaitingForPrize = true;

    /// <summary>Called when the player has seen the prize, so that the helicopter can leave with the chest.</summary>
    public void FlyOutCargo()
    {
        if (!isWaitingForPrize) return;
        isWaitingForPrize = false;
        if (helicopter.IsAtPad) FlyOut(withChest: true);
    }
}
