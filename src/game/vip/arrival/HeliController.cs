using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Vip;

/// <summary>The guests' helicopter. It brings a guest, waits on its pad and takes the guest away again.</summary>
public sealed class HeliController : Component
{
    Helicopter machine = null!;

    /// <summary>Whether the helicopter is in use, from the moment when it sets off until it is out of sight again.</summary>
    public bool VehicleBusy => machine.IsBusy;

    public bool IsOnPad => machine.IsThere;

    /// <summary>The place where the helicopter lands.</summary>
    public Vector3 Pad { get; init; }

    /// <summary>Called when the helicopter has just landed.</summary>
    public Action? Landed { get; init; }

    protected override void OnCreated() => machine = Object.Add(new Helicopter(VehicleKind.VipHelicopter) { Pad = Pad, Arrived = Landed });

    protected override void OnDestroyed() => SoundsController.Instance.StopFlyTeaser();

    /// <summary>Lets the helicopter set off with a guest.</summary>
    public void EngineOn()
    {
        machine.FlyIn();
        SoundsController.Instance.PlayChooperIn();
        if (!VisitingController.Visiting) NotificationCenter.Instance.VIPMedicopterStarted.Invoke(new BaseNotificationEventArgs());
    }

    /// <summary>Puts the helicopter on its pad at once.</summary>
    public void EngineOff() => machine.Stay();

    /// <summary>Lets the helicopter fly home.</summary>
    public void DepartVIP()
    {
        machine.Left = static () => NotificationCenter.Instance.MedicopterTookOff.Invoke(new BaseNotificationEventArgs());
        machine.FlyOut();
        SoundsController.Instance.PlayChooperOut();
    }

    public void HideHeli() => machine.Vanish();

    /// <summary>Lets the helicopter fly past with somebody famous, who only looks down because there is no ward yet.</summary>
    /// <returns>The helicopter, for the camera to follow.</returns>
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
