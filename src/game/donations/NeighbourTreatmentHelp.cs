namespace Wendmoor.Donations;

/// <summary>Lets neighbours bring medicines that the player's patients need, and ask for help with patients in their own beds.</summary>
sealed class NeighbourTreatmentHelp(BedPatientHooks hooks) : NeighbourActivity
{
    static NeighbourHelpSettings Settings => NeighbourHelpSettings.Current;
    static NeighbourHelpSettings.RequestRule Rule => Settings.GetRequestRule(HelpKind.Ward);
    static int MinLevel => BalanceableFactory.CreateHelpInTreatmentLevelToUnlockBalanceable().GetBalancedValue();

    static string GetKey(TreatmentHelpPackage request) => $"{request.SaveID}/{request.PatientID}";

    public override async Task Simulate(SimulatedPeriod period)
    {
        if (period.Now < period.From) return;
        var eligibleNeighbours = period.Neighbours.Where(static neighbour => neighbour.Level >= MinLevel).ToList();
        var memory = HelpRequestMemory.Load(HelpKind.Ward, period.PlayerID);
        var playerRequests = await TreatmentHelpAPI.DownloadRequests(period.PlayerID);
        List<TreatmentHelpPackage> neighbourRequests = [];
        foreach (var neighbour in eligibleNeighbours.Where(static neighbour =>
            neighbour.PublicSave.TreatmentHelp)) neighbourRequests.AddRange(await TreatmentHelpAPI.DownloadRequests(neighbour.ID));
        memory.UpdateOpenRequests([.. playerRequests.Concat(neighbourRequests).Where(static request => !request.IsComplete).Select(GetKey)], period);
        var gifts = playerRequests.Where(static request => !request.IsComplete).SelectMany(request => GetGifts(request, eligibleNeighbours, memory, period))
            .ToList();
        await CloudTables.SaveAll(gifts.ConvertAll(TreatmentRoomHelpMapper.Map));
        await UpdateNeighbourRequests(period, neighbourRequests, eligibleNeighbours, memory);
        memory.Save();
        if (period.From / SecondsPerDay < period.Now / SecondsPerDay) await DeleteUnneededGifts(period, playerRequests);
    }

    const int SecondsPerDay = 86400;

    /// <summary>
    /// Deletes medicines that neighbours have brought for patients who have left. Otherwise, each check of the tables would read everything that
    /// was ever brought.
    /// </summary>
    static async Task DeleteUnneededGifts(SimulatedPeriod period, List<TreatmentHelpPackage> playerRequests)
    {
        var givenCures = await CloudTables.Query<TreatmentHelpCureModel>(period.PlayerID);
        await CloudTables.DeleteAll(givenCures.FindAll(cure =>
            period.Neighbours.Any(neighbour => neighbour.ID == cure.HelperSaveID) && !playerRequests.Exists(request => request.PatientID == cure.PatientID)));
    }

    // Gifts for the player's patients ---------------------------------------------------------------------------------------

    /// <summary>
    /// Returns the medicines that neighbours have brought for a request since the last check. Unless the player has notified friends in the
    /// meantime, a gift gets the same ID in each check, so that it isn't given twice.
    /// </summary>
    static IEnumerable<TreatmentHelpCure> GetGifts(TreatmentHelpPackage request, List<Neighbour> eligibleNeighbours, HelpRequestMemory memory,
        SimulatedPeriod period)
    {
        var requestedAt = memory.OpenSince[GetKey(request)];
        var isFirstRequest = (memory.FirstRequestKey ??= GetKey(request)) == GetKey(request);
        var notifiedNeighbours = eligibleNeighbours.FindAll(neighbour => request.FriendsSavesIDs.Contains(neighbour.ID));
        for (var i = 0; i < request.MedicinesGoals.Count; i++)
        {
            var (medicine, neededAmount) = request.MedicinesGoals[i];
            var random = SimulatedPeriod.CreateRandom(period.PlayerID, $"{request.PatientID} {medicine}", $"{HelpKind.Ward} {requestedAt}");
            var response = Settings.PickResponse(HelpKind.Ward, random);
            var (delaySeconds, givenFraction) = isFirstRequest ? (Settings.firstPlea.PickSeconds(random), 1)
                : (response.PickDelaySeconds(random), response.share);
            if (notifiedNeighbours.Count > 0 && !isFirstRequest) delaySeconds = (long)(delaySeconds * Settings.askedByName);
            // Patients who arrived together can have consecutive IDs. Multiplying them by 10 leaves room for the index of the medicine, so that
            // each gift has a different ID.
            var giftID = (requestedAt + delaySeconds) * 1_000_000 + (request.PatientID * 10 + i) % 1_000_000;
            var amount = Math.Min((int)MathF.Ceiling(neededAmount * givenFraction), neededAmount - request.GetDonatedAmount(medicine));
            if (amount < 1 || requestedAt + delaySeconds > period.Now || request.Helpers.Any(cure => cure.ID == giftID)) continue;
            // Prefer neighbours whose level is high enough for the medicine and, among these, those who were notified.
            var preferredHelpers = (notifiedNeighbours.Exists(HasUnlockedMedicine) ? notifiedNeighbours : eligibleNeighbours).FindAll(HasUnlockedMedicine);
            if (Settings.PickHelper(preferredHelpers.Count > 0 ? preferredHelpers : eligibleNeighbours, random) is { } helper)
                yield return new(giftID, request.PatientID, request.SaveID, new(medicine, amount), helper.ID, SendPush: true);

            bool HasUnlockedMedicine(Neighbour neighbour) => neighbour.Level >= medicine.GetUnlockLevel();
        }
    }

    // Requests of the neighbours --------------------------------------------------------------------------------------------

    async Task UpdateNeighbourRequests(SimulatedPeriod period, List<TreatmentHelpPackage> neighbourRequests, List<Neighbour> eligibleNeighbours,
        HelpRequestMemory memory)
    {
        // Ends fulfilled requests. Requests that have been open for a long time end as well, as if another player had helped.
        var finishedRequests = neighbourRequests.FindAll(request => request.IsComplete || memory.OpenSince[GetKey(request)] + Rule.OpenSeconds <= period.Now);
        foreach (var request in finishedRequests) await DeleteRequest(request);
        var askingIDs = neighbourRequests.Except(finishedRequests).Select(static request => request.SaveID).ToHashSet();
        var random = SimulatedPeriod.CreateRandom(period.PlayerID, $"{period.Now}", $"asks {HelpKind.Ward}");
        var playerLevel = (await PublicSaveConnector.LoadAsync(period.PlayerID))?.Level ?? 1;
        while (memory.TryStartNextRequest(askingIDs.Count, Rule, period.Now))
        {
            // Neighbours whose request has just ended can't be the next to ask.
            var possibleAskers = NeighbourHelpSettings.FindPossibleAskers(eligibleNeighbours.Where(neighbour => !askingIDs.Contains(neighbour.ID)
                && !finishedRequests.Exists(request => request.SaveID == neighbour.ID)), playerLevel);
            random.Shuffle(possibleAskers);
            TreatmentHelpPackage? request = null;
            foreach (var neighbour in possibleAskers)
                if (await SaveConnector.LoadAsync(neighbour.ID) is { } hospital
                    && (request = CreateRequest(neighbour.ID, hospital, playerLevel, random)) is not null) break;
            if (request is null) break;
            // The neighbour may have an older request that isn't mentioned in the public save. It is deleted first.
            foreach (var oldRequest in await TreatmentHelpAPI.DownloadRequests(request.SaveID)) await DeleteRequest(oldRequest);
            await CloudTables.Save(TreatmentRoomHelpMapper.Map(request));
            askingIDs.Add(request.SaveID);
        }
        memory.ScheduleNextRequest(askingIDs.Count, Rule, period.Now, random);
        foreach (var neighbour in eligibleNeighbours) neighbour.PublicSave.TreatmentHelp = askingIDs.Contains(neighbour.ID);
    }

    /// <summary>
    /// Creates a request for a patient who needs a medicine that is unlocked at the given level. Returns null if there is no such patient.
    /// </summary>
    TreatmentHelpPackage? CreateRequest(string saveID, Save hospital, int playerLevel, RandomGenerator random)
    {
        var possibleNeeds = hooks.GetSavedPatients(hospital)
            .SelectMany(patient => patient.Needs.Where(need => need.medicine.GetUnlockLevel() <= playerLevel).Select(need => (patient.ID, need)))
            .ToList();
        if (possibleNeeds.Count == 0) return null;
        var (patientID, (medicine, needed)) = random.Pick(possibleNeeds);
        return new(patientID, saveID, [new(medicine, Math.Min(needed, random.Between(Rule.units[0], Rule.units[1] + 1)))], Helpers: [], FriendsSavesIDs: []);
    }

    /// <summary>Deletes a request and everything that was given for it. Otherwise, the old gifts would count if the same patient asked again.</summary>
    static async Task DeleteRequest(TreatmentHelpPackage request)
    {
        await CloudTables.DeleteAll<TreatmentHelpPackageModel>([TreatmentRoomHelpMapper.Map(request)]);
        if (request.Helpers.Count > 0) await CloudTables.DeleteAll<TreatmentHelpCureModel>([.. request.Helpers.Select(TreatmentRoomHelpMapper.Map)]);
    }

    /// <summary>
    /// Deletes requests for patients who no longer exist and, if possible, makes requests for current patients instead. The patients change when
    /// the neighbour's hospital grows.
    /// </summary>
    public override async Task AddMissingDetails(string neighbourID, Save hospital)
    {
        var requests = await TreatmentHelpAPI.DownloadRequests(neighbourID);
        var patients = hooks.GetSavedPatients(hospital).Select(static patient => patient.ID).ToHashSet();
        foreach (var request in requests.Where(request => !patients.Contains(request.PatientID)))
        {
            await DeleteRequest(request);
            var level = request.MedicinesGoals.Select(static goal => goal.medicine.GetUnlockLevel()).DefaultIfEmpty(hospital.Level).Max();
            if (CreateRequest(neighbourID, hospital, level, new RandomGenerator((int)(request.PatientID % int.MaxValue))) is { } newRequest)
                await CloudTables.Save(TreatmentRoomHelpMapper.Map(newRequest));
        }
    }
}
