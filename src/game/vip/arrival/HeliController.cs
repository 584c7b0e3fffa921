using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Vip;

/// <summary>The guests' helicopter: sets a guest down, waits on its pad and takes them away again.</summary>
public sealed class HeliController : Component
{
    Helicopter machine = null!;

    /// <summary>In use from the moment in which it sets off until it is out of sight again.</summary>
    public bool VehicleBusy => machine.IsBusy;

    public bool IsOnPad => machine.IsThere;

    /// <summary>Where it lands.</summary>
    public Vector3 Pad { get; init; }

    /// <summary>It has just landed.</summary>
    public Action? Landed { get; init; }

    protected override void OnCreated() => machine = Object.Add(new Helicopter(VehicleKind.VipHelicopter) { Pad = Pad, Arrived = Landed });

    protected override void OnDestroyed() => SoundsController.Instance.StopFlyTeaser();

    /// <summary>Sets off with a guest.</summary>
    public void EngineOn()
    {
        machine.FlyIn();
        SoundsController.Instance.PlayChooperIn();
        if (!VisitingController.Visiting) NotificationCenter.Instance.VIPMedicopterStarted.Invoke(new BaseNotificationEventArgs());
    }

    /// <summary>Stands on its pad already.</summary>
    public void EngineOff() => machine.Stay();

    /// <summary>Flies home.</summary>
    public void DepartVIP()
    {
        machine.Left = static () => NotificationCenter.Instance.MedicopterTookOff.Invoke(new BaseNotificationEventArgs());
        machine.FlyOut();
        SoundsController.Instance.PlayChooperOut();
    }

    public void HideHeli() => machine.Vanish();

    /// <summary>Somebody famous only looks down, as there is no ward for them yet.</summary>
    /// <returns>What there is to look at.</returns>
    public SceneObject StartTutorialFlyBy()
    {
        machine.Left = static () =>
        {
            SoundsController.Instance.StopFlyTeaser();
            NotificationCenter.Instance.VipFlyByEnd.Invoke(new BaseNotificationEventArgs());
        };
        machine.FlyPast();
        SoundsController.Instance.PlayFlyTeaser();
        return machine.Machine;
    }
}
