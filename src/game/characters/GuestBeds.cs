using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>A house with one bed of its own. The ward takes care of whoever lies there, the house of how they come and go.</summary>
public interface IGuestHouse
{
    /// <summary>What is seen of the bed.</summary>
    Bed? Bed { get; }

    /// <summary>The middle of the mattress.</summary>
    Vector3 BedPoint { get; }

    /// <summary>Diamonds for the next guest, who comes at once then.</summary>
    int SpeedUpPrice { get; }

    /// <summary>What the card of the empty bed says.</summary>
    string WaitingText { get; }

    /// <summary>The bed was tapped, or the badge over it.</summary>
    void TapBed();

    /// <summary>The player has paid for the next guest.</summary>
    void CallNext();

    /// <summary>The guest is cured, or gives up.</summary>
    void Freed(BedPatientAI guest, bool isCured);
}

/// <summary>That bed, on the ward's lists.</summary>
public interface IGuestBed
{
    BedPatientAI? Patient { get; }

    /// <summary>Somebody has lain down, or is away to be examined.</summary>
    void Take(BedPatientAI guest, bool isAway);

    /// <summary>Stays empty for so many seconds; for 0 somebody is on the way.</summary>
    void WaitFor(int seconds);

    /// <summary>The guest has had enough, and leaves as ill as before.</summary>
    void GiveUp(float delay);

    /// <summary>Opens the card of whoever lies there.</summary>
    void ShowCard();

    /// <summary>Puts a guest back into the queue of a machine, and into the machine who was there or on the way.</summary>
    /// <param name="done">Seconds of the examination; none for who only waited.</param>
    /// <returns>The room that goes on with the guest; none for whoever lies in bed.</returns>
    IDiagnosticRoom? GoOnWithDiagnosis(BedPatientAI guest, int place, double? done);
}

/// <summary>Where houses get their bed from; set by whoever knows beds.</summary>
public sealed class GuestBeds
{
    /// <summary>Enters a bed for as long as the hospital stands.</summary>
    public Func<IGuestHouse, IGuestBed>? Add { get; set; }
}
