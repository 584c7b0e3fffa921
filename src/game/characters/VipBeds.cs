using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>Manages the visits of VIPs. It decides when they come and go, while the ward treats the VIP who is in bed.</summary>
public interface IVipSystem
{
    /// <summary>The model of the bed on the map.</summary>
    Bed? Bed { get; }

    Vector3 BedPosition { get; }

    /// <summary>The price in diamonds for making the next VIP come immediately.</summary>
    int SpeedUpPrice { get; }

    /// <summary>The text on the card of the empty bed.</summary>
    string WaitingText { get; }

    void OnBedTapped();

    /// <summary>Called when the player has paid for the next VIP.</summary>
    void CallNextVip();

    /// <summary>Called when the bed is free again, whether or not the VIP was cured.</summary>
    void OnBedFreed(BedPatientAI vip, bool isCured);
}

/// <summary>The bed for VIPs. The ward manages it like any other bed.</summary>
public interface IVipBed
{
    BedPatientAI? Patient { get; }

    /// <summary>Gives the bed to a VIP, even if the VIP is away for an examination.</summary>
    void AssignTo(BedPatientAI vip, bool isAway);

    /// <summary>Marks the bed as empty. The next VIP comes after this many seconds, or is already on the way if the number is 0.</summary>
    void ScheduleNextVip(int seconds);

    /// <summary>Makes the VIP give up and leave without being cured. The delay is in seconds.</summary>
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
