using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>Brings VIPs to the hospital and decides how long they wait for a cure. The ward treats them.</summary>
public interface IVipSystem
{
    /// <summary>The model of the bed on the map.</summary>
    Bed? Bed { get; }

    Vector3 BedPosition { get; }

    /// <summary>The price in diamonds for making the next VIP come immediately.</summary>
    int SpeedUpPrice { get; }

    /// <summary>The text that is shown while the bed is empty.</summary>
    string WaitingText { get; }

    void OnBedTapped();

    /// <summary>Called when the player has skipped the wait for the next VIP.</summary>
    void CallNextVip();

    /// <summary>Called when the VIP no longer needs the bed, whether cured or not.</summary>
    void OnBedFreed(BedPatientAI vip, bool isCured);
}

/// <summary>The bed for VIPs. The ward manages it together with the other beds.</summary>
public interface IVipBed
{
    BedPatientAI? Patient { get; }

    /// <summary>Gives the bed to a VIP, who may be away for an examination.</summary>
    void AssignTo(BedPatientAI vip, bool isAway);

    /// <summary>Marks the bed as empty. The next VIP sets out after this many seconds.</summary>
    void ScheduleNextVip(int seconds);

    /// <summary>Makes the VIP leave without being cured. The delay is in seconds.</summary>
    void DismissVip(float delay);

    void ShowCard();

    /// <summary>Puts a VIP back into the queue for a machine when the hospital is loaded, and continues the examination if it had begun.</summary>
    /// <param name="elapsed">How long the examination has lasted, in seconds; null if the VIP was only waiting.</param>
    /// <returns>The room that continues the examination; null if the VIP isn't being examined.</returns>
    IDiagnosticRoom? RestoreDiagnosis(BedPatientAI vip, int queuePosition, double? elapsed);
}

/// <summary>Lets the VIP system get its bed from the ward, which manages all beds.</summary>
public sealed class VipBeds
{
    /// <summary>Adds the VIP bed to the beds that the ward manages. If the VIP system already has a bed there, the new one replaces it.</summary>
    public Func<IVipSystem, IVipBed>? Add { get; set; }
}
