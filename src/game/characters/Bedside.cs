using Wendmoor.ScriptableEventSystem;

namespace Wendmoor.Characters;

/// <summary>The status of the help that others were asked to give a patient.</summary>
public enum HelpStatus { None = 0, HelpRequested = 1, HelpRequestFulfilled = 2 }

/// <summary>
/// Connects the patients in bed with features that do something for them, such as asking friends for medicines. The ward provides the patients,
/// and shows what the features provide over the beds, on the cards and to visitors.
/// </summary>
public sealed class Bedside
{
    /// <summary>
    /// Returns all patients in the wards of the hospital on screen, in the order of their beds. The medicines that others have given a patient
    /// are in <see cref="HospitalCharacterInfo.HelpedMedicines"/>.
    /// </summary>
    public Func<IEnumerable<HospitalCharacterInfo>> Patients { get; set; } = static () => [];

    /// <summary>
    /// Returns the ID and the needs of the patients in the wards of a saved hospital, except those whose illness needs or needed an examination.
    /// </summary>
    public Func<Save, IEnumerable<(long ID, IReadOnlyList<MedicineAmount> Needs)>> PatientsOf { get; set; } = static _ => [];

    /// <summary>
    /// Creates buttons at the top of a patient's card. Each function is called once, and returns a callback that updates its button for the
    /// patient on the card.
    /// </summary>
    public List<Func<Element, Action<HospitalCharacterInfo>>> OnCard { get; } = [];

    /// <summary>
    /// Returns the action that asks friends for a patient's medicines, as an alternative to buying them; null if friends can't be asked for this
    /// patient.
    /// </summary>
    public Func<HospitalCharacterInfo, Action?> AskFriends { get; set; } = static _ => null;

    /// <summary>Whether friends can be asked again now. If not, <see cref="AskFriends"/> only tells the player when they can.</summary>
    public Func<bool> MayAskFriends { get; set; } = static () => true;

    /// <summary>
    /// Returns the status of the help for a patient. Called all the time, even during visits, when this status is the only thing shown over a
    /// bed.
    /// </summary>
    public Func<HospitalCharacterInfo, HelpStatus> HelpFor { get; set; } = static _ => HelpStatus.None;

    /// <summary>
    /// Returns whether the player still has to close the message that thanks those who helped with a patient's cure. The reward for the cure
    /// waits until then.
    /// </summary>
    public Func<HospitalCharacterInfo, bool> ThanksArePending { get; set; } = static _ => false;

    /// <summary>Called when a visiting player has tapped a patient's bed, or the emergency building, which stands for the first patient.</summary>
    public Action<HospitalCharacterInfo?>? VisitorCame { get; set; }

    /// <summary>Raised with <see cref="SentHelpEventArgs"/> when the player has given medicines to somebody else's patient.</summary>
    public GameEvent sendHelpEvent { get; } = new();
}
