using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Vip;

/// <summary>The helicopter that brings a VIP, waits on its pad and takes the VIP away again.</summary>
public sealed class HeliController : Component
{
    Helicopter helicopter = null!;

    /// <summary>Whether the helicopter is in the air or on its pad.</summary>
    public bool VehicleBusy => helicopter.IsBusy;

    public bool IsOnPad => helicopter.IsAtPad;

    public Vector3 PadPosition { get; init; }

    public Action? Landed { get; init; }

    protected override void OnCreated() => helicopter = Object.Add(new Helicopter(VehicleKind.VipHelicopter) { PadPosition = PadPosition, Arrived = Landed });

    protected override void OnDestroyed() => SoundsController.Instance.StopFlyTeaser();

    /// <summary>Makes the helicopter fly in with a VIP.</summary>
    public void EngineOn()
    {
        helicopter.FlyIn();
        SoundsController.Instance.PlayChooperIn();
        if (!VisitingController.Visiting) NotificationCenter.Instance.VIPMedicopterStarted.Invoke(new BaseNotificationEventArgs());
    }

    /// <summary>Puts the helicopter on its pad at once, without flying in.</summary>
    public void EngineOff() => helicopter.PlaceAtPad();

    /// <summary>Makes the helicopter take off and fly away.</summary>
    public void DepartVIP()
    {
        helicopter.Departed = static () => NotificationCenter.Instance.MedicopterTookOff.Invoke(new BaseNotificationEventArgs());
        helicopter.FlyOut();
        SoundsController.Instance.PlayChooperOut();
    }

    public void HideHeli() => helicopter.Hide();

    /// <summary>Makes the helicopter fly over the hospital without landing. The tutorial shows this before the player has a ward for VIPs.</summary>
    /// <returns>The helicopter, for the camera to follow.</returns>
    public SceneObject StartTutorialFlyBy()
    {
        helicopter.Departed = static () =>
        {
            SoundsController.Instance.StopFlyTeaser();
            NotificationCenter.Instance.VipFlyByEnd.Invoke(new BaseNotificationEventArgs());
        };
        helicopter.FlyPast();
        SoundsController.Instance.PlayFlyTeaser();
        return helicopter.VehicleObject;
    }
}
