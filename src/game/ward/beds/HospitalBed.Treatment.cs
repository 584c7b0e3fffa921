using static Wendmoor.Core.EconomySource;

namespace Wendmoor.Wards;

// What the player can do with a bed. Methods that return false haven't changed anything.
public sealed partial class HospitalBed
{
    const int FirstLevelWithPatients = 3;
    const float MinCureSeconds = 1.5f, DischargeDelay = 0.1f, CelebrationSeconds = 2.5f;

    internal const float SecondsPerMedicine = 0.4f;

    /// <summary>The price in diamonds for calling the next patient to this bed at once.</summary>
    public int SpeedUpPrice => VipSystem?.SpeedUpPrice ?? WardSpeedUpPrice;

    public const int WardSpeedUpPrice = 3;

    /// <summary>
    /// Opens the bed's card or, if this isn't possible yet, says why. Taps on the VIP bed, and taps in other hospitals, are left to other
    /// features.
    /// </summary>
    public void HandleTap()
    {
        if (VisitingController.Visiting)
        {
            if (VipSystem is null && Info is { } info) AllFeatures.Get<Ward>().PatientHooks.BedTappedOnVisit?.Invoke(info);
            return;
        }
        if (VipSystem is not null) VipSystem.OnBedTapped();
        else if (Game.Instance.gameState().GetHospitalLevel() < FirstLevelWithPatients) BaseGameState.Display.ShowMessage(Toast.BedPatientsComeLater);
        else if (TutorialStatus.Progress.IsBefore(StepTag.patient_card_open) || TutorialStatus.Progress.CurrentStepTag == StepTag.patient_card_open
            && Patient is null)
            BaseGameState.Display.ShowMessage(Toast.BedIsEmpty);
        else AllFeatures.Get<Ward>().ShowCard?.Invoke(this);
    }

    public bool CanCure => Info?.CheckCurePosible(out _) ?? false;

    /// <summary>The coins and experience that a cure currently brings, including mastery, events and boosters.</summary>
    public (int Coins, int Experience) Reward
    {
        get
        {
            if (Info is not { } info) return default;
            info.UpdateReward();
            return (BalanceableFactory.CreateGoldForTreatmentRoomsBalanceable(info.CoinsForCure).GetBalancedValue(),
                BalanceableFactory.CreateXPForTreatmentRoomsBalanceable(info.EXPForCure).GetBalancedValue());
        }
    }

    /// <summary>
    /// Uses up the medicines, gives the player the reward and lets the patient go. The bed counts as free immediately, even if the patient is
    /// still in it.
    /// </summary>
    public bool Cure()
    {
        if (Patient is not { } patient || !CanCure) return false;
        var info = patient.Info;
        var player = Game.Instance.gameState();
        var bedPosition = Position;
        var reward = Reward;
        var delay = 0f;
        foreach (var (medicine, amount) in info.requiredMedicines)
        {
            var ownAmount = amount - HospitalCharacterInfo.GetHelpedCureAmount(info.HelpedMedicines, medicine.reference);
            if (ownAmount > 0) player.GetCure(medicine.reference, ownAmount, BedPatient);
            delay += SecondsPerMedicine;
        }
        info.patientCardStatus = HospitalCharacterInfo.PatientCardInfoStatus.Cured;
        var germReward = info.GetTimeTillInfection(out var infectedBy) > 0 && infectedBy is null ? info.PositiveEnergyForCure : 0;
        var cureSeconds = MathF.Max(MinCureSeconds, delay);
        AllFeatures.Get<Ward>().CelebrationEndTime = Engine.Current.Clock.Time + cureSeconds + CelebrationSeconds;
        ReleasePatient(patient, isCured: true, cureSeconds);
        CountCure(info);
        var thanksArePending = AllFeatures.Get<Ward>().PatientHooks.AreThanksPending;
        var gift = new Gift(ResourceType.Exp, reward.Experience) { Delay = delay + 0.1f, MapPosition = bedPosition, IsDelayed = () => thanksArePending(info) };
        player.Give(gift, BedPatientCured);
        player.Give(gift with { Type = ResourceType.Coin, Amount = reward.Coins, Delay = delay + 0.6f }, BedPatientCured);
        player.Give(new Gift(ResourceType.PositiveEnergy, germReward) { Delay = delay + 0.1f, MapPosition = bedPosition }, BacteriaCured);
        if (info.HasBacteria) SoundsController.Instance.PlayPatientDecontaminated(); else SoundsController.Instance.PlayTreatmentRoomCure();
        return true;
    }

    static void CountCure(HospitalCharacterInfo info)
    {
        if (VisitingController.Visiting) return;
        var player = GameState.Get();
        if (info.IsVIP) player.PatientsCount.AddPatientsCuredVIP(1); else player.PatientsCount.AddPatientsCuredBed(1);
        player.patientsHealedEver++;
        ProgressEvents.Report(new PatientCuredInBed(info));
    }

    /// <summary>Sends the patient home without a cure. The bed then stays empty for a while.</summary>
    public bool Discharge()
    {
        if (Patient is not { } patient) return false;
        if (!VisitingController.Visiting)
        {
            DailyTask.ReportProgress(DailyTask.DailyTaskType.DiscardPatients);
            GameState.Get().PatientsCount.AddPatientsDischarged(1);
        }
        patient.Info.patientCardStatus = HospitalCharacterInfo.PatientCardInfoStatus.Discharged;
        ReleasePatient(patient, isCured: false, DischargeDelay);
        return true;
    }

    /// <summary>Frees the bed at once. A patient who is lying in it gets up after the delay.</summary>
    void ReleasePatient(BedPatientAI patient, bool isCured, float delay)
    {
        Patient = null;
        patientLeavesAt = Engine.Current.Clock.Time + delay;
        _BedStatus = isCured ? BedStatus.WaitForPatient : BedStatus.WaitForPatientSpawn;
        TimeToNextSpawn = isCured ? 0 : HospitalBedController.LongTimeSpawn;
        room?.RemovePatient(patient);
        AllFeatures.Get<Ward>().DiagnosticQueues.GetQueue(patient.Info)?.Remove(patient);
        GameState.ForgetMedicinesNeeded(patient.Info);
        patient.GoChange(isCured, delay);
        VipSystem?.OnBedFreed(patient, isCured);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BedPatientHealed);
        if (VipSystem is null) NotificationCenter.Instance.PatientCuredInPatientCard.Invoke(new PatientCuredInPatientCardEventArgs(patient));
        AllFeatures.Get<Ward>().Beds.UpdateAllBedsIndicators(medicineCollected: false);
    }

    public DiamondOffer SpeedUpOffer => new(SpeedUpPrice, VipSystem is null ? SpeedUpBed : SpeedUpVIP)
    {
        Item = this,
        IsValid = () => _BedStatus == BedStatus.WaitForPatientSpawn && TimeToNextSpawn > 0,
        Deliver = () => StopWaiting(),
        SpentAmountPosition = Position with { Y = 1 },
    };

    internal bool StopWaiting()
    {
        if (_BedStatus != BedStatus.WaitForPatientSpawn) return false;
        _BedStatus = BedStatus.WaitForPatient;
        TimeToNextSpawn = 0;
        VipSystem?.CallNextVip();
        return true;
    }
}
