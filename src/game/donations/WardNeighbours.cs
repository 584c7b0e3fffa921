namespace Wendmoor.Donations;

/// <summary>Lets neighbours bring medicines that the player's patients need, and ask for help with patients in their own beds.</summary>
sealed class WardNeighbours(Bedside bedside) : Habit
{
    static HelpManners Manners => HelpManners.Current;
    static HelpManners.Wish Wish => Manners.Of(PleaKind.Ward);
    static int Level => BalanceableFactory.CreateHelpInTreatmentLevelToUnlockBalanceable().GetBalancedValue();

    static string Name(TreatmentHelpPackage plea) => $"{plea.SaveID}/{plea.PatientID}";

    public override async Task Live(Meanwhile meanwhile)
    {
        if (meanwhile.Now < meanwhile.From) return;
        var able = meanwhile.Neighbours.Where(static who => who.Level >= Level).ToList();
        var memory = PleaMemory.Of(PleaKind.Ward, meanwhile.PlayerID);
        var own = await TreatmentHelpAPI.Download(meanwhile.PlayerID);
        List<TreatmentHelpPackage> theirs = [];
        foreach (var who in able.Where(static who => who.Card.TreatmentHelp)) theirs.AddRange(await TreatmentHelpAPI.Download(who.ID));
        memory.Notice([.. own.Concat(theirs).Where(static plea => !plea.IsComplete).Select(Name)], meanwhile);
        var gifts = own.Where(static plea => !plea.IsComplete).SelectMany(plea => AnswersTo(plea, able, memory, meanwhile)).ToList();
        await CloudTables.SaveAll(gifts.ConvertAll(TreatmentRoomHelpMapper.Map));
        await Ask(meanwhile, theirs, able, memory);
        memory.Keep();
        if (meanwhile.From / Day < meanwhile.Now / Day) await TidyUp(meanwhile, own);
    }

    const int Day = 86400;

    /// <summary>
    /// Deletes medicines that neighbours have brought for patients who have left. Otherwise, each check of the tables would read everything that
    /// was ever brought.
    /// </summary>
    static async Task TidyUp(Meanwhile meanwhile, List<TreatmentHelpPackage> own)
    {
        var brought = await CloudTables.Query<TreatmentHelpCureModel>(meanwhile.PlayerID);
        await CloudTables.DeleteAll(brought.FindAll(cure =>
            meanwhile.Neighbours.Any(who => who.ID == cure.HelperSaveID) && !own.Exists(plea => plea.PatientID == cure.PatientID)));
    }

    // Gifts for the player's patients ---------------------------------------------------------------------------------------

    /// <summary>
    /// Returns the medicines that neighbours have brought for a request since the last check. The same gift always gets the same ID, so it can't
    /// be given twice.
    /// </summary>
    static IEnumerable<TreatmentHelpCure> AnswersTo(TreatmentHelpPackage plea, List<Neighbour> able, PleaMemory memory, Meanwhile meanwhile)
    {
        var since = memory.Since[Name(plea)];
        var isFirst = (memory.First ??= Name(plea)) == Name(plea);
        var named = able.FindAll(who => plea.FriendsSavesIDs.Contains(who.ID));
        for (var i = 0; i < plea.MedicinesGoals.Count; i++)
        {
            var (medicine, needed) = plea.MedicinesGoals[i];
            var dice = Meanwhile.DiceFor(meanwhile.PlayerID, $"{plea.PatientID} {medicine}", $"{PleaKind.Ward} {since}");
            var answer = Manners.AnswerTo(PleaKind.Ward, dice);
            var (seconds, share) = isFirst ? (Manners.firstPlea.Seconds(dice), 1) : (answer.Seconds(dice), answer.share);
            if (named.Count > 0 && !isFirst) seconds = (long)(seconds * Manners.askedByName);
            // Patients who arrived together have consecutive IDs. Multiplying them by 10 leaves room for the index of the medicine, so that each
            // gift has a different ID.
            var number = (since + seconds) * 1_000_000 + (plea.PatientID * 10 + i) % 1_000_000;
            var amount = Math.Min((int)MathF.Ceiling(needed * share), needed - plea.GetDonatedAmount(medicine));
            if (amount < 1 || since + seconds > meanwhile.Now || plea.Helpers.Any(cure => cure.ID == number)) continue;
            // Prefers neighbours whose level is high enough for the medicine and, among these, those who were notified.
            var knowing = (named.Exists(Knows) ? named : able).FindAll(Knows);
            if (Manners.Helper(knowing.Count > 0 ? knowing : able, dice) is { } helper)
                yield return new(number, plea.PatientID, plea.SaveID, new(medicine, amount), helper.ID, SendPush: true);

            bool Knows(Neighbour who) => who.Level >= medicine.GetUnlockLevel();
        }
    }

    // Requests of the neighbours --------------------------------------------------------------------------------------------

    async Task Ask(Meanwhile meanwhile, List<TreatmentHelpPackage> theirs, List<Neighbour> able, PleaMemory memory)
    {
        // Ends fulfilled requests. Requests that have been open for a long time end as well, as if another player had helped.
        var met = theirs.FindAll(plea => plea.IsComplete || memory.Since[Name(plea)] + Wish.OpenSeconds <= meanwhile.Now);
        foreach (var plea in met) await Forget(plea);
        var asking = theirs.Except(met).Select(static plea => plea.SaveID).ToHashSet();
        var dice = Meanwhile.DiceFor(meanwhile.PlayerID, $"{meanwhile.Now}", $"asks {PleaKind.Ward}");
        var playerLevel = (await PublicSaveConnector.LoadAsync(meanwhile.PlayerID))?.Level ?? 1;
        while (memory.TakeTurn(asking.Count, Wish, meanwhile.Now))
        {
            var near = HelpManners.Near(able.Where(who => !asking.Contains(who.ID)), playerLevel);
            dice.Shuffle(near);
            TreatmentHelpPackage? plea = null;
            foreach (var who in near)
                if (await SaveConnector.LoadAsync(who.ID) is { } hospital && (plea = PleaOf(who.ID, hospital, playerLevel, dice)) is not null) break;
            if (plea is null) break;
            // The neighbour may have an older request that isn't mentioned on the public card. It is deleted first.
            foreach (var old in await TreatmentHelpAPI.Download(plea.SaveID)) await Forget(old);
            await CloudTables.Save(TreatmentRoomHelpMapper.Map(plea));
            asking.Add(plea.SaveID);
        }
        memory.PlanNext(asking.Count, Wish, meanwhile.Now, dice);
        foreach (var who in able) who.Card.TreatmentHelp = asking.Contains(who.ID);
    }

    /// <summary>
    /// Creates a request for a patient who needs a medicine that is unlocked at the given level. Returns null if there is no such patient.
    /// </summary>
    TreatmentHelpPackage? PleaOf(string saveID, Save hospital, int playerLevel, Chance dice)
    {
        var wishes = bedside.PatientsOf(hospital)
            .SelectMany(patient => patient.Needs.Where(need => need.medicine.GetUnlockLevel() <= playerLevel).Select(need => (patient.ID, need))).ToList();
        if (wishes.Count == 0) return null;
        var (patient, (medicine, needed)) = dice.Of(wishes);
        return new(patient, saveID, [new(medicine, Math.Min(needed, dice.Between(Wish.units[0], Wish.units[1] + 1)))], [], []);
    }

    /// <summary>Deletes a request and everything that was given for it. Otherwise, the old gifts would count if the same patient asked again.</summary>
    static async Task Forget(TreatmentHelpPackage plea)
    {
        await CloudTables.DeleteAll<TreatmentHelpPackageModel>([TreatmentRoomHelpMapper.Map(plea)]);
        if (plea.Helpers.Count > 0) await CloudTables.DeleteAll<TreatmentHelpCureModel>([.. plea.Helpers.Select(TreatmentRoomHelpMapper.Map)]);
    }

    /// <summary>
    /// Replaces requests for patients who no longer exist with requests for current patients. The patients change when the neighbour's hospital
    /// grows.
    /// </summary>
    public override async Task Furnish(string neighbourID, Save hospital)
    {
        var pleas = await TreatmentHelpAPI.Download(neighbourID);
        var patients = bedside.PatientsOf(hospital).Select(static patient => patient.ID).ToHashSet();
        foreach (var plea in pleas.Where(plea => !patients.Contains(plea.PatientID)))
        {
            await Forget(plea);
            var level = plea.MedicinesGoals.Select(static goal => goal.medicine.GetUnlockLevel()).DefaultIfEmpty(hospital.Level).Max();
            if (PleaOf(neighbourID, hospital, level, new Chance((int)(plea.PatientID % int.MaxValue))) is { } next)
                await CloudTables.Save(TreatmentRoomHelpMapper.Map(next));
        }
    }
}
