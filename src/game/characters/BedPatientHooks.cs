using Wendmoor.ScriptableEventSystem;

namespace Wendmoor.Characters;

/// <summary>The status of a request for help with a patient.</summary>
public enum HelpStatus { None = 0, HelpRequested = 1, HelpRequestFulfilled = 2 }

/// <summary>
/// Lets other features do something for the patients in bed, such as asking friends for medicines. What these features add is shown on the
/// patient's card and above the bed.
/// </summary>
public sealed class BedPatientHooks
{
    /// <summary>
    /// Returns the patients in the wards of the hospital on screen, except VIPs, in the order of their beds. The medicines that others have given
    /// a patient are in <see cref="HospitalCharacterInfo.HelpedMedicines"/>.
    /// </summary>
    public Func<IEnumerable<HospitalCharacterInfo>> GetPatients { get; set; } = static () => [];

    /// <summary>
    /// Returns the IDs of the patients in the wards of a saved hospital, and the medicines that they need. Patients who need an examination or have
    /// already had one, and those who are still on their way to bed, are left out.
    /// </summary>
    public Func<Save, IEnumerable<(long ID, IReadOnlyList<MedicineAmount> Needs)>> GetSavedPatients { get; set; } = static _ => [];

    /// <summary>
    /// Functions that add an element to the patient card, such as a button. Each is called only once, and returns a callback that updates the
    /// element for the current patient.
    /// </summary>
    public List<Func<Element, Action<HospitalCharacterInfo>>> CardExtensions { get; } = [];

    /// <summary>
    /// Returns the action that asks friends for a patient's medicines, as an alternative to buying them; null if friends can't help with this
    /// patient or have already been asked.
    /// </summary>
    public Func<HospitalCharacterInfo, Action?> GetAskFriendsAction { get; set; } = static _ => null;

    /// <summary>
    /// Returns whether friends can be asked at the moment. If not, the action from <see cref="GetAskFriendsAction"/> only tells the player when this will
    /// be possible.
    /// </summary>
    public Func<bool> CanAskFriendsNow { get; set; } = static () => true;

    /// <summary>Returns the status of the request for help with a patient. During a visit, this determines which badge is shown over the bed.</summary>
    public Func<HospitalCharacterInfo, HelpStatus> GetHelpStatus { get; set; } = static _ => HelpStatus.None;

    /// <summary>
    /// Returns whether the icons of the reward for a patient's cure have to wait until the player has closed the list of those who helped.
    /// </summary>
    public Func<HospitalCharacterInfo, bool> AreThanksPending { get; set; } = static _ => false;

    /// <summary>
    /// Called when the player taps the emergency building or a patient's bed, but not a VIP's, while visiting another hospital. For the building,
    /// the patient is null.
    /// </summary>
    public Action<HospitalCharacterInfo?>? BedTappedOnVisit { get; set; }

    /// <summary>Raised with <see cref="SentHelpEventArgs"/> when the player has given medicines to somebody else's patient.</summary>
    public GameEvent sendHelpEvent { get; } = new();
}
