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
    const float RopeTop = 0.4f, RopeLength = 1.3f, ChestHangs = 1.42f, PadTop = 0.1f, LidSeconds = 1;

    static StillShape Open => DispatchStation.OpenChest;
    static StillShape Closed => DispatchStation.ClosedChest;

    Helicopter machine = null!;
    SceneObject load = null!;
    StillModel chest = null!;
    Routine? waiting, lid;
    bool hasPrize;

    /// <summary>Whether the helicopter is flying in. The clock of the epidemic centre is stopped until it arrives.</summary>
    public bool IsComing => machine.IsComing;

    protected override void OnCreated()
    {
        var pad = Object.WorldPosition + new Vector3(0, PadTop, 0);
        machine =
            new SceneObject("Cargo", Object.Parent).Add(new Helicopter(VehicleKind.CargoHelicopter) { Pad = pad, Height = RopeLength + ChestHangs - RopeTop });
        load = new SceneObject("Load", machine.Machine) { Position = new Vector3(0, RopeTop, 0), Active = false };
        load.Add(new SlungChest { Length = RopeLength });
        chest = new SceneObject("Chest", Object) { Position = new Vector3(0, PadTop, 0), Active = false }.Add(new StillModel(Open));
    }

    protected override void OnDestroyed() => SoundsController.Instance.StopHeliWait();

    // A click on the helipad counts as a click on the epidemic centre.
    protected override void OnClick() => AreaMapController.Map?.Building<EpidemyObjectController>()?.Clicked();

    /// <summary>Shows or hides the chest, unless the helicopter is flying or at its pad.</summary>
    internal void ShowChest(bool stands)
    {
        if (machine.IsBusy) return;
        lid?.Stop();
        (chest.Object.Active, chest.Shape) = (stands, Open);
    }

    /// <summary>Lets the helicopter bring the chest.</summary>
    public void FlyInCargo() => FlyIn(withCargo: true);

    /// <summary>Lets the helicopter collect the chest.</summary>
    public void FlyInNoCargo() => FlyIn(withCargo: false);

    void FlyIn(bool withCargo)
    {
        waiting?.Stop();
        hasPrize = false;
        load.Active = withCargo;
        if (withCargo) chest.Object.Active = false;
        else Swap(Closed);
        machine.Arrived = () => waiting = Run(Wait(withCargo));
        machine.FlyIn();
        SoundsController.Instance.PlayChooperIn();
    }

    IEnumerator<float> Wait(bool withCargo)
    {
        SoundsController.Instance.PlayChooperWait();
        if (withCargo)
        {
            load.Active = false;
            (chest.Object.Active, chest.Shape) = (true, Closed);
            Swap(Open);
        }
        // The helicopter has to wait, because the chest stays here until the player has seen the prize.
        if (hasPrize) yield break;
        yield return Routines.Seconds(EpidemicNumbers.Current.HeliWaitingDurationInSeconds);
        FlyOut(withChest: !withCargo);
    }

    void FlyOut(bool withChest)
    {
        if (withChest)
        {
            lid?.Stop();
            load.Active = true;
            chest.Object.Active = false;
        }
        machine.FlyOut();
        SoundsController.Instance.StopHeliWait();
        SoundsController.Instance.PlayFlyOutEpidemy();
    }

    void Swap(StillShape look)
    {
        lid?.Stop();
        lid = Run(Later());

        IEnumerator<float> Later()
        {
            yield return Routines.Seconds(LidSeconds);
            chest.Shape = look;
        }
    }

    /// <summary>Makes the helicopter wait until the player has seen the prize.</summary>
    public void WaitForPrize() => hasPrize = true;

    /// <summary>Called when the player has seen the prize, so that the helicopter can leave with the chest.</summary>
    public void FlyOutCargo()
    {
        if (!hasPrize) return;
        hasPrize = false;
        if (machine.IsThere) FlyOut(withChest: true);
    }
}
