using Wendmoor.ScriptableEventSystem;

namespace Wendmoor.Characters;

/// <summary>How far the help has come that others were asked to give a patient.</summary>
public enum HelpStatus { None = 0, HelpRequested = 1, HelpRequestFulfilled = 2 }

/// <summary>
/// Those who lie in bed, for features that do something for them, as asking friends for their medicines. The ward enters who lies there,
/// and shows over the beds, on the cards and to visitors what such a feature enters.
/// </summary>
public sealed class Bedside
{
    /// <summary>
    /// Everybody in a ward of the hospital that is shown, in the beds' order. What others
    /// have given them is in their <see cref="HospitalCharacterInfo.HelpedMedicines"/>.
    /// </summary>
    public Func<IEnumerable<HospitalCharacterInfo>> Patients { get; set; } = static () => [];

    /// <summary>The same for a hospital that isn't shown, out of its record: each patient's number, and what they need.</summary>
    public Func<Save, IEnumerable<(long ID, IReadOnlyList<MedicineAmount> Needs)>> PatientsOf { get; set; } = static _ => [];

    /// <summary>
    /// Buttons at the head of a patient's card: makes one, once, and returns what fills it for whoever the card then shows.
    /// </summary>
    public List<Func<Element, Action<HospitalCharacterInfo>>> OnCard { get; } = [];

    /// <summary>What asks friends for a patient's medicines, beside the offer to buy them; none for whom they can't be asked.</summary>
    public Func<HospitalCharacterInfo, Action?> AskFriends { get; set; } = static _ => null;

    /// <summary>Friends may be asked once more now. Else <see cref="AskFriends"/> only says when.</summary>
    public Func<bool> MayAskFriends { get; set; } = static () => true;

    /// <summary>Asked all the time, also on visits, where it is all that a bed tells.</summary>
    public Func<HospitalCharacterInfo, HelpStatus> HelpFor { get; set; } = static _ => HelpStatus.None;

    /// <summary>Whoever has helped with a patient's cure is thanked first; until that is read its pay doesn't fly.</summary>
    public Func<HospitalCharacterInfo, bool> IsThankedFor { get; set; } = static _ => false;

    /// <summary>A visitor has tapped somebody's bed, or the emergency building, which stands for whoever comes first.</summary>
    public Action<HospitalCharacterInfo?>? VisitorCame { get; set; }

    /// <summary>The player has given somebody else's patient medicines, with its <see cref="SentHelpEventArgs"/>.</summary>
    public GameEvent sendHelpEvent { get; } = new();
}
