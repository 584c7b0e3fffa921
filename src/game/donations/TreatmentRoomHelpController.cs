namespace Wendmoor.Donations;

/// <summary>
/// Asks friends for medicines that patients in bed need, and shows what they bring. After loading, the cloud tables are read until this succeeds.
/// After that, they are only read while there is a request, or while a change still has to be sent.
/// </summary>
public sealed class TreatmentRoomHelpController
{
    const float CheckInterval = 10;

    readonly Feature owner;
    readonly BedPatientHooks hooks;
    readonly TreatmentHelpAPI api;
    readonly TreatmentRoomHelpSynchronizer record;
    readonly PeriodicCheck periodicCheck;

    List<TreatmentHelpPackage> treatmentRoomHelpPackages = [];

    /// <summary>The ids of the patients who had a ward bed when the hospital was loaded, or for whom the player has asked for help since then.</summary>
    readonly HashSet<long> currentPatientIDs = [];

    /// <summary>
    /// Whether the cloud tables still have to be read for the first time since the hospital was loaded. Requests for patients who have left are
    /// withdrawn then.
    /// </summary>
    bool isFirstCheck;

    /// <summary>Whether the player's requests have been read from the cloud tables. A visit to another hospital doesn't reset this.</summary>
    bool hasLoadedRequests;

    public TreatmentRoomHelpController(Feature owner, BedPatientHooks hooks, TreatmentHelpAPI api, TreatmentRoomHelpSynchronizer record)
    {
        this.owner = owner;
        this.hooks = hooks;
        this.api = api;
        this.record = record;
        periodicCheck = new(CheckInterval, CheckForHelp);
    }

    static GameState Player => GameState.Get();
    static long Now => (long)ServerTime.getTime();

    public static bool HasTreatmentRoomHelpFeatureMinLevel => FriendCardUI.CanHelpInTreatment;

    // Limits --------------------------------------------------------------------------------------------------------------

    public static int MaxRequests => BalanceableFactory.CreateHelpInTreatmentRoomCounterMax().GetBalancedValue();
    static int RequestCooldown => BalanceableFactory.CreateHelpInTreatmentRequestCooldownBalanceable().GetBalancedValue();
    static int PushCooldown => BalanceableFactory.CreateHelpInTreatmentPushCooldownBalanceable().GetBalancedValue();

    public int AvailableRequests
    {
        get
        {
            record.RemoveExpired(Now, RequestCooldown, PushCooldown);
            return Math.Max(0, MaxRequests - record.GetRequestCooldownTimers().Count);
        }
    }

    /// <summary>The number of seconds until one of the used requests for help becomes available again; 0 if all requests are available.</summary>
    public long NextRequestTime =>
        record.GetRequestCooldownTimers() is { Count: > 0 } requestTimes ? Math.Max(0, requestTimes.Min() + RequestCooldown - Now) : 0;

    // Asking --------------------------------------------------------------------------------------------------------------

    public TreatmentHelpPackage? GetRequestForPatient(HospitalCharacterInfo? patient) =>
        patient is null ? null : treatmentRoomHelpPackages.Find(request => request.PatientID == patient.ID);

    /// <summary>Whether friends can be asked for help with this patient at all. Without a diagnosis, nobody knows which medicines are needed.</summary>
    public static bool CanRequestHelpFor(HospitalCharacterInfo patient) =>
        HasTreatmentRoomHelpFeatureMinLevel && patient is { IsVIP: false, RequiresDiagnosis: false, requiredMedicines.Length: > 0 };

    /// <summary>
    /// Whether friends have been asked for everything that the patient needs. If the patient has caught a germ since then, the player can ask again.
    /// </summary>
    public bool IsHelpRequested(HospitalCharacterInfo patient) => patient.HelpRequested
        && (GetRequestForPatient(patient) is not { } request || Array.TrueForAll(patient.requiredMedicines, need => request.Includes(need.Key.reference)));

    /// <summary>
    /// Asks friends for all medicines that the patient needs. If no requests are left, tells the player when the next one will be available.
    /// </summary>
    public bool RequestHelp(HospitalCharacterInfo patient)
    {
        if (VisitingController.Visiting || !CanRequestHelpFor(patient) || IsHelpRequested(patient) || CognitoEntry.SaveID is not { } playerID) return false;
        if (AvailableRequests < 1)
        {
            BaseGameState.Display.ShowMessage(Texts.Get("NEXT_REQUEST_IN", UIController.GetFormattedShortTime((int)NextRequestTime).TrimEnd()));
            return false;
        }
        MedicineAmount[] goals = [.. patient.requiredMedicines.Select(static need => new MedicineAmount(need.Key.reference, need.Value))];
        record.AddRequestTime(Now);
        patient.HelpRequested = true;
        Player.wasTreatmentHelpRequested = true;
        currentPatientIDs.Add(patient.ID);
        SubmitRequest(GetRequestForPatient(patient) is { } previousRequest
            ? previousRequest with { MedicinesGoals = goals }
            : new(patient.ID, playerID, goals, Helpers: [], FriendsSavesIDs: []));
        ObjectiveNotificationCenter.Instance.TreatmentHelpRequestObjectiveUpdate.Invoke(new ObjectiveTreatmentHelpRequestEventArgs(amount: 1));
        AnalyticsController.instance.ReportTreatmentHelpRequest(patient.ID, goals);
        return true;
    }

    /// <summary>Notifies the given friends of a request, so that they can help sooner.</summary>
    public void NotifyFriends(HospitalCharacterInfo patient, IReadOnlyCollection<string> friends)
    {
        if (friends.Count == 0 || GetRequestForPatient(patient) is not { } request) return;
        record.AddNotifiedFriends(Now, friends);
        SubmitRequest(request with { FriendsSavesIDs = [.. request.FriendsSavesIDs.Union(friends)] });
    }

    void SubmitRequest(TreatmentHelpPackage request)
    {
        treatmentRoomHelpPackages.RemoveAll(old => old.PatientID == request.PatientID);
        treatmentRoomHelpPackages.Add(request);
        api.AddRequest(request);
        SaveSynchronizer.Instance.InstantSave();
        UpdatePeriodicCheck();
        UpdatePublicSave();
    }

    /// <summary>Returns the friends who haven't been notified of a request recently.</summary>
    public List<IFollower> GetFriendsForPushPopup()
    {
        record.RemoveExpired(Now, RequestCooldown, PushCooldown);
        var notifiedIDs = record.GetTreatmentRoomPushData().Select(static push => push.saveID).ToHashSet();
        return FriendsDataZipper.GetFbAndIGFWithoutWise().FindAll(friend => friend.GetSaveID() is { } saveID && !notifiedIDs.Contains(saveID));
    }

    // Medicines that have arrived -----------------------------------------------------------------------------------------

    /// <summary>Called when the player's own hospital has been loaded.</summary>
    /// <param name="isReturnFromVisit">Whether the player is coming home from a visit. Medicines that had arrived before the visit are then shown
    /// immediately.</param>
    public void Initialize(bool isReturnFromVisit)
    {
        currentPatientIDs.Clear();
        currentPatientIDs.UnionWith(hooks.GetPatients().Select(static patient => patient.ID));
        isFirstCheck = true;
        hasLoadedRequests = hasLoadedRequests && isReturnFromVisit;
        if (hasLoadedRequests) ApplyHelpToPatients(); else treatmentRoomHelpPackages = [.. api.UnsentRequests];
        periodicCheck.Stop();
        if (HasTreatmentRoomHelpFeatureMinLevel && CognitoEntry.SaveID is not null) _ = TryToCheckForHelp();
    }

    public void StopChecks() => periodicCheck.Stop();

    async Task TryToCheckForHelp()
    {
        var session = PlayerSession.ForCurrentHospital;
        try { await CheckForHelp(); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't find out who has helped those in bed: {exception.GetBaseException().Message}");
            if (!session.IsOver && !periodicCheck.IsRunning) periodicCheck.Start(owner);
        }
    }

    async Task CheckForHelp()
    {
        var session = PlayerSession.ForCurrentHospital;
        var requests = await api.DownloadOwnRequests(CognitoEntry.SaveID!);
        if (session.IsOver) return;
        treatmentRoomHelpPackages = requests;
        hasLoadedRequests = true;
        if (isFirstCheck) WithdrawOutdatedRequests();
        isFirstCheck = false;
        ApplyHelpToPatients();
        TryToAddToLastHelpers();
        UpdatePublicSave();
        if (api.HasPendingChanges) api.SendPendingChanges();
        UpdatePeriodicCheck();
    }

    void UpdatePeriodicCheck()
    {
        if (treatmentRoomHelpPackages.Count == 0 && !api.HasPendingChanges) periodicCheck.Stop();
        else if (!periodicCheck.IsRunning) periodicCheck.Start(owner);
    }

    void WithdrawOutdatedRequests()
    {
        foreach (var request in treatmentRoomHelpPackages.Where(request => !currentPatientIDs.Contains(request.PatientID))
            .ToArray()) WithdrawRequest(request.PatientID);
    }

    void WithdrawRequest(long patientID)
    {
        treatmentRoomHelpPackages.RemoveAll(request => request.PatientID == patientID);
        api.RemoveRequest(CognitoEntry.SaveID!, patientID);
    }

    void ApplyHelpToPatients()
    {
        foreach (var patient in hooks.GetPatients())
        {
            var request = GetRequestForPatient(patient);
            patient.HelpRequested = request is not null;
            patient.HelpedMedicines.Clear();
            foreach (var (medicine, neededAmount) in patient.requiredMedicines)
                if (request?.GetDonatedAmount(medicine.reference) is > 0 and var donatedAmount) patient.HelpedMedicines[medicine.reference] =
                    Math.Min(donatedAmount, neededAmount);
        }
    }

    /// <summary>Adds new helpers to the list of recent helpers, and tells the player who they are. Each gift is only reported once on a device.</summary>
    void TryToAddToLastHelpers()
    {
        HashSet<string> newHelpers = [];
        foreach (var cure in treatmentRoomHelpPackages.SelectMany(static request => request.Helpers))
        {
            var key = $"{cure.HelperSaveID}{cure.PatientID}{cure.ID}";
            if (CacheManager.WasHelped(key)) continue;
            CacheManager.AddToHelpers(key);
            newHelpers.Add(cure.HelperSaveID);
        }
        foreach (var helper in newHelpers) LastHelpersProvider.Instance.AddLastHelper(helper);
        if (newHelpers.Count > 0) _ = ShowHelperNames(newHelpers);
    }

    async Task ShowHelperNames(IReadOnlyCollection<string> helpers)
    {
        var session = PlayerSession.ForCurrentHospital;
        try
        {
            var publicSaves = await PublicSaveConnector.BatchGetAsync(helpers);
            if (session.IsOver) return;
            // If the patients have left by the time the player could read this, the news would only be confusing.
            foreach (var publicSave in publicSaves)
                BaseGameState.Display.QueueNews(Texts.Get("HELP/BROUGHT", RichText.Escape(HospitalNames.GetDisplayName(publicSave.Name))),
                    isOutdated: () => !treatmentRoomHelpPackages.Exists(request => request.Helpers.Any(cure => cure.HelperSaveID == publicSave.SaveID)));
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"Can't fetch the helpers' names: {exception.GetBaseException().Message}"); }
    }

    /// <summary>Updates the player's public save, which shows friends whether any patient is still waiting for help.</summary>
    void UpdatePublicSave()
    {
        var needsHelp = treatmentRoomHelpPackages.Exists(static request => !request.IsComplete);
        if (Player.HasAnyTreatmentRoomHelpRequests == needsHelp) return;
        Player.HasAnyTreatmentRoomHelpRequests = needsHelp;
        PublicSaveManager.Instance?.UpdatePublicSave();
    }

    // When a patient leaves -----------------------------------------------------------------------------------------------

    /// <summary>Called when a patient has been cured or sent home. Withdraws the request for help with this patient.</summary>
    /// <returns>The players who have brought medicines, if the patient has been cured; otherwise an empty list.</returns>
    public IReadOnlyList<TreatmentProviderInfo> HandlePatientLeft(HospitalCharacterInfo patient)
    {
        var request = GetRequestForPatient(patient);
        if (request is null && !patient.HelpRequested) return [];
        patient.HelpRequested = false;
        WithdrawRequest(patient.ID);
        UpdatePublicSave();
        return patient.patientCardStatus == HospitalCharacterInfo.PatientCardInfoStatus.Cured ? TreatmentProviderInfo.GetHelpers(request) : [];
    }
}

/// <summary>A player who has brought medicines for a patient.</summary>
public sealed class TreatmentProviderInfo(string saveID) : BaseFollower(saveID)
{
    readonly List<MedicineAmount> medicines = [];

    public IReadOnlyList<MedicineAmount> GetProvidedMedicines() => medicines;

    public void AddProvidedMedicines(MedicineRef medicine, int amount)
    {
        var i = medicines.FindIndex(entry => entry.medicine == medicine);
        if (i < 0) medicines.Add(new(medicine, amount)); else medicines[i] = new(medicine, medicines[i].amount + amount);
    }

    /// <summary>Returns each helper once, with all medicines that they have given.</summary>
    public static IReadOnlyList<TreatmentProviderInfo> GetHelpers(TreatmentHelpPackage? request) =>
        [.. (request?.Helpers ?? []).GroupBy(static cure => cure.HelperSaveID).Select(static cures =>
        {
            var provider = new TreatmentProviderInfo(cures.Key);
            foreach (var cure in cures) provider.AddProvidedMedicines(cure.MedicineInfo.medicine, cure.MedicineInfo.amount);
            return provider;
        })];
}
