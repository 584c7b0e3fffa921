using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Donations;

/// <summary>During a visit, keeps track of the patients for whom the host has asked for medicines, and gives them what the player has chosen.</summary>
public sealed class TreatmentRoomHelpProviderController(BedPatientHooks hooks, TreatmentHelpAPI api)
{
    const float DelayBetweenMedicines = 0.4f;

    List<(HospitalCharacterInfo Patient, IReadOnlyList<RequestedMedicineInfo> Needs)> patientsInNeed = [];

    /// <summary>Whether the next gift notifies the host. Only the first one during a visit does.</summary>
    bool canSendPushInVisiting;

    static GameState Player => GameState.Get();

    /// <summary>Raised when the patients' needs have been read from the cloud tables, and when the player has given medicines.</summary>
    public event Action? Changed;

    // Requests ------------------------------------------------------------------------------------------------------------

    public IReadOnlyList<HospitalCharacterInfo> GetPatientsWithRequiredHelp() =>
        [.. patientsInNeed.Select(static patientWithNeeds => patientWithNeeds.Patient)];

    public IReadOnlyList<RequestedMedicineInfo> GetRequestedMedicineInfosForPatient(HospitalCharacterInfo? patient) =>
        patientsInNeed.Find(patientWithNeeds => patientWithNeeds.Patient == patient).Needs ?? [];

    public bool CheckIsPatientFullfiled(HospitalCharacterInfo patient) => GetRequestedMedicineInfosForPatient(patient).All(static need => need.IsComplete);

    /// <summary>Whether the player has any of the medicines that are still missing from this patient's request for help.</summary>
    public bool CheckPatientCouldBeDonated(HospitalCharacterInfo patient) =>
        GetRequestedMedicineInfosForPatient(patient).Any(static need => !need.IsComplete && Player.GetCureCount(need.med) > 0);

    public HelpStatus GetHelpStatus(HospitalCharacterInfo patient) => GetRequestedMedicineInfosForPatient(patient) is not { Count: > 0 } ? HelpStatus.None
        : CheckIsPatientFullfiled(patient) ? HelpStatus.HelpRequestFulfilled : HelpStatus.HelpRequested;

    /// <summary>Called when a hospital is shown and its patients are in their beds.</summary>
    /// <param name="hostID">The ID of the host; null at home.</param>
    public void Initialize(string? hostID)
    {
        patientsInNeed = [];
        canSendPushInVisiting = true;
        if (hostID is null || hostID == VisitingController.WiseSaveID || !TreatmentRoomHelpController.HasTreatmentRoomHelpFeatureMinLevel) return;
        _ = LoadRequests(hostID);
    }

    internal void SetSamplePatients(List<(HospitalCharacterInfo, IReadOnlyList<RequestedMedicineInfo>)> patients) => patientsInNeed = patients;

    async Task LoadRequests(string hostID)
    {
        var session = PlayerSession.ForCurrentHospital;
        try
        {
            var requests = await TreatmentHelpAPI.DownloadRequests(hostID);
            if (session.IsOver) return;
            var openRequests = requests.Where(static request => request.MedicinesGoals.Count > 0 && !request.IsComplete)
                .ToDictionary(static request => request.PatientID);
            // Patients in old saves may share an ID. If so, the request belongs to the one who needs the medicine.
            bool NeedsRequestedMedicine(HospitalCharacterInfo patient) =>
                Array.Exists(patient.requiredMedicines, need => openRequests[patient.ID].MedicinesGoals.Any(goal => goal.medicine == need.Key.reference));
            var waitingPatients = hooks.GetPatients().Where(patient => openRequests.ContainsKey(patient.ID)).OrderByDescending(NeedsRequestedMedicine)
                .DistinctBy(static patient => patient.ID);
            patientsInNeed = [.. waitingPatients.Select(patient => (patient, (IReadOnlyList<RequestedMedicineInfo>)
                [.. openRequests[patient.ID].MedicinesGoals
                    .Select(goal =>
                    new RequestedMedicineInfo(patient.ID, goal.medicine, goal.amount, openRequests[patient.ID].GetDonatedAmount(goal.medicine)))]))];
            UpdateHostStatus(hostID);
            api.SendPendingChanges();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't find out who is waiting for medicine here: {exception.GetBaseException().Message}");
        }
    }

    /// <summary>Updates the host's card and the bar with the host's name, so that they show whether any patient here still needs help.</summary>
    void UpdateHostStatus(string hostID)
    {
        var waitingPatient = patientsInNeed.Find(patientWithNeeds => !CheckIsPatientFullfiled(patientWithNeeds.Patient)).Patient;
        CacheManager.UpdateTreatmentHelpRequest(hostID, waitingPatient is not null);
        HostBarController.ShowHelpButton(hostID, TreatmentIcons.Bed, "HELP/ASKS_WARD", waitingPatient?.Object.WorldPosition);
        Listeners.Notify(Changed);
    }

    // Giving --------------------------------------------------------------------------------------------------------------

    /// <summary>Gives the patient the chosen medicines, and the player a reward.</summary>
    /// <returns>Whether any medicines were given.</returns>
    public bool SendHelp(HospitalCharacterInfo patient, IEnumerable<MedicineChoice> choices)
    {
        if (!VisitingController.Visiting || SaveLoadController.SaveState.ID is not { } hostID || CognitoEntry.SaveID is not { } playerID) return false;
        var isFacebookFriend = FriendsDataZipper.CheckIfPresent(hostID) && FriendsDataZipper.GetFriend(hostID).IsFacebookConnected();
        var cures = new List<TreatmentHelpCure>();
        var now = (long)ServerTime.getMilliSecTime();
        foreach (var choice in choices)
        {
            var need = choice.Need;
            var amount = Math.Min(choice.donateToSendAmount, need.GetMaxValToDonate());
            choice.donateToSendAmount = 0;
            if (amount < 1 || !Player.GetCure(need.med, amount, EconomySource.TreatmentRoomHelp)) continue;
            BaseGameState.Display.ShowSpentAmount(patient.Object.WorldPosition with { Y = 1 }, amount, MedicineIcons.Of(need.med),
                cures.Count * DelayBetweenMedicines);
            cures.Add(new(now + cures.Count, patient.ID, hostID, new(need.med, amount), playerID, isFacebookFriend));
            need.donatedAmount += amount;
            AddRewardsForDonate(need.med, amount, choice.ScreenPosition);
        }
        if (cures.Count == 0) return false;
        cures[^1] = cures[^1] with { SendPush = canSendPushInVisiting };
        canSendPushInVisiting = false;
        AnalyticsController.instance.ReportDonateTreatmentHelp(patient.ID, [.. cures.Select(static cure => cure.MedicineInfo)]);
        api.DoHelp(cures);
        hooks.sendHelpEvent.Invoke(this, new SentHelpEventArgs(patient, GetRequestedMedicineInfosForPatient(patient)));
        SaveSynchronizer.Instance.InstantSave();
        UpdateHostStatus(hostID);
        return true;
    }

    /// <summary>Returns the experience that the player gets for giving this amount of a medicine.</summary>
    public static int GetExperience(MedicineRef medicine, int amount) =>
        (int)MathF.Ceiling(BalanceableFactory.CreateExpRewardForHelpInTreatmentRoomBalanceable().GetBalancedValue() * (amount * medicine.Entry.maxPrice / 2));

    /// <summary>
    /// Returns the highest amount of positive energy that the player can get for giving this number of medicines, or 0 if they can't earn any
    /// yet.
    /// </summary>
    public static int GetMaxEnergy(int amount) => Player.CanAddPositiveEnergy ? amount * Math.Max(MinEnergyPerMedicine, MaxEnergyPerMedicine) : 0;

    static int MinEnergyPerMedicine => BalanceableFactory.CreateMinPositiveEnergyRewardForTreatmentRoomHelpBalanceable().GetBalancedValue();
    static int MaxEnergyPerMedicine => BalanceableFactory.CreateMaxPositiveEnergyRewardForTreatmentRoomHelpBalanceable().GetBalancedValue();

    static void AddRewardsForDonate(MedicineRef medicine, int amount, Vector2? position)
    {
        Player.Give(new Gift(ResourceType.Exp, GetExperience(medicine, amount)) { Delay = 0.8f, CanvasPosition = position }, EconomySource.BedPatientDonated);
        if (!Player.CanAddPositiveEnergy) return;
        var energy = 0;
        for (var i = 0; i < amount; i++) energy += Engine.Current.Random.Between(MinEnergyPerMedicine,
            Math.Max(MinEnergyPerMedicine, MaxEnergyPerMedicine) + 1);
        Player.Give(new Gift(ResourceType.PositiveEnergy, energy) { CanvasPosition = position }, EconomySource.BedPatientDonated);
    }
}
