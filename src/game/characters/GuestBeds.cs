using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>A building with one bed for a special guest. The ward treats the guest in the bed, and the building decides how guests come and go.</summary>
public interface IGuestHouse
{
    /// <summary>The model of the bed on the map.</summary>
    Bed? Bed { get; }

    Vector3 BedPoint { get; }

    /// <summary>The price in diamonds for calling the next guest immediately.</summary>
    int SpeedUpPrice { get; }

    /// <summary>The text on the card of the empty bed.</summary>
    string WaitingText { get; }

    void OnBedTapped();

    /// <summary>Called when the player has paid for the next guest.</summary>
    void CallNext();

    /// <summary>Called when the bed is free again, whether or not the guest was cured.</summary>
    void OnBedFreed(BedPatientAI guest, bool isCured);
}

/// <summary>The bed of a guest house. It is managed by the ward.</summary>
public interface IGuestBed
{
    BedPatientAI? Patient { get; }

    /// <summary>Gives the bed to a guest, even if the guest is away for an examination.</summary>
    void AssignTo(BedPatientAI guest, bool isAway);

    /// <summary>Marks the bed as empty. The next guest comes after this many seconds, or is already on the way if the number is 0.</summary>
    void ScheduleNextGuest(int seconds);

    /// <summary>Makes the guest give up and leave without being cured.</summary>
    void DismissGuest(float delay);

    void ShowCard();

    /// <summary>Puts a guest back into the queue for a machine when the hospital is loaded, and continues the examination if it had begun.</summary>
    /// <param name="elapsed">How long the examination has lasted, in seconds; null if the guest was only waiting.</param>
    /// <returns>The room that continues the examination; null if the guest isn't being examined.</returns>
    IDiagnosticRoom? RestoreDiagnosis(BedPatientAI guest, int queuePosition, double? elapsed);
}

/// <summary>Lets guest houses get a bed from the ward, which manages all beds.</summary>
public sealed class GuestBeds
{
    /// <summary>Adds the bed of a guest house to the beds that the ward manages. It replaces any bed that was added for the same house before.</summary>
    public Func<IGuestHouse, IGuestBed>? Add { get; set; }
}
