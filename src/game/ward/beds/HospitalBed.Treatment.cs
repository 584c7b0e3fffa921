using static Wendmoor.Core.EconomySource;

namespace Wendmoor.Wards;

// What the player can do with a bed. Methods that return false haven't changed anything.
public sealed partial class HospitalBed
{
    const int FirstLevel = 3;
    const float UntilCured = 1.5f, UntilSentHome = 0.1f, Joy = 2.5f;

    /// <summary>The seconds between one medicine and the next while a patient is being cured.</summary>
    internal const float EachMedicine = 0.4f;

    /// <summary>The price in diamonds for making the next patient come to this bed at once.</summary>
    public int NextPrice => House?.SpeedUpPrice ?? SpeedUpPrice;

    /// <summary>The price in diamonds for making the next patient come at once, for beds in normal wards.</summary>
    public const int SpeedUpPrice = 3;

    /// <summary>
    /// Called when the player taps the bed. Opens the bed's card or, if this isn't possible yet, says why. In other players' hospitals, other
    /// features handle the tap.
    /// </summary>
    public void Tap()
    {
        if (VisitingController.Visiting)
        {
            if (House is null && Info is { } who) AllFeatures.Of<Ward>().Bedside.VisitorCame?.Invoke(who);
            return;
        }
        if (House is not null) House.TapBed();
        else if (Game.Instance.gameState().GetHospitalLevel() < FirstLevel) BaseGameState.Display.Say(Toast.BedPatientsComeLater);
        else if (Guides.Chain.IsBefore(StepTag.patient_card_open) || Guides.Chain.CurrentStepTag == StepTag.patient_card_open && Patient is null)
            BaseGameState.Display.Say(Toast.BedIsEmpty);
        else AllFeatures.Of<Ward>().ShowCard?.Invoke(this);
    }

    /// <summary>Whether the player has everything that the patient needs.</summary>
    public bool CanCure => Info?.CheckCurePosible(out _) ?? false;

    /// <summary>The coins and experience that a cure currently brings, including mastery, events and boosters.</summary>
    public (int Coins, int Experience) Reward
    {
        get
        {
            if (Info is not { } who) return default;
            who.UpdateReward();
            return (BalanceableFactory.CreateGoldForTreatmentRoomsBalanceable(who.CoinsForCure).GetBalancedValue(),
                BalanceableFactory.CreateXPForTreatmentRoomsBalanceable(who.EXPForCure).GetBalancedValue());
        }
    }

    /// <summary>
    /// Uses up the medicines, gives the player the reward and discharges the patient. The bed counts as free immediately, although the patient
    /// stays in it for another moment.
    /// </summary>
    public bool Cure()
    {
        if (Patient is not { } patient || !CanCure) return false;
        var (who, player, here, reward) = (patient.Info, Game.Instance.gameState(), Point, Reward);
        var delay = 0f;
        foreach (var (medicine, amount) in who.requiredMedicines)
        {
            var own = amount - HospitalCharacterInfo.GetHelpedCureAmount(who.HelpedMedicines, medicine.reference);
            if (own > 0) player.GetCure(medicine.reference, own, BedPatient);
            delay += EachMedicine;
        }
        who.patientCardStatus = HospitalCharacterInfo.PatientCardInfoStatus.Cured;
        var germs = who.GetTimeTillInfection(out var infectedBy) > 0 && infectedBy is null ? who.PositiveEnergyForCure : 0;
        var work = MathF.Max(UntilCured, delay);
        AllFeatures.Of<Ward>().CheersUntil = Engine.Current.Clock.Time + work + Joy;
        Part(patient, isCured: true, work);
        // This comes before the experience, because a new level replaces the goals, and the cure counts towards those of the old level.
        CountCure(who);
        var thanksArePending = AllFeatures.Of<Ward>().Bedside.ThanksArePending;
        var pay = new Gift(ResourceType.Exp, reward.Experience) { Delay = delay + 0.1f, From = here, Waits = () => thanksArePending(who) };
        player.Give(pay, BedPatientCured);
        player.Give(pay with { Type = ResourceType.Coin, Amount = reward.Coins, Delay = delay + 0.6f }, BedPatientCured);
        player.Give(new Gift(ResourceType.PositiveEnergy, germs) { Delay = delay + 0.1f, From = here }, BacteriaCured);
        if (who.HasBacteria) SoundsController.Instance.PlayPatientDecontaminated(); else SoundsController.Instance.PlayTreatmentRoomCure();
        return true;
    }

    static void CountCure(HospitalCharacterInfo who)
    {
        if (VisitingController.Visiting) return;
        var player = GameState.Get();
        if (who.IsVIP) player.PatientsCount.AddPatientsCuredVIP(1); else player.PatientsCount.AddPatientsCuredBed(1);
        player.patientsHealedEver++;
        Deeds.Tell(new CuredInBed(who));
    }

    /// <summary>Sends the patient home without a cure. The bed then stays empty for a while.</summary>
    public bool Discharge()
    {
        if (Patient is not { } patient) return false;
        if (!VisitingController.Visiting)
        {
            DailyTask.Count(DailyTask.DailyTaskType.DiscardPatients);
            GameState.Get().PatientsCount.AddPatientsDischarged(1);
        }
        patient.Info.patientCardStatus = HospitalCharacterInfo.PatientCardInfoStatus.Discharged;
        Part(patient, isCured: false, UntilSentHome);
        return true;
    }

    /// <summary>Frees the bed at once, although the patient only gets up after the delay.</summary>
    void Part(BedPatientAI patient, bool isCured, float delay)
    {
        Patient = null;
        emptyFrom = Engine.Current.Clock.Time + delay;
        (_BedStatus, TimeToNextSpawn) = isCured ? (BedStatus.WaitForPatient, 0) : (BedStatus.WaitForPatientSpawn, HospitalBedController.LongTimeSpawn);
        room?.LetGo(patient);
        AllFeatures.Of<Ward>().Diagnosis.Of(patient.Info)?.Remove(patient);
        GameState.ForgetMedicinesNeeded(patient.Info);
        patient.GoChange(isCured, delay);
        House?.Freed(patient, isCured);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BedPatientHealed);
        if (House is null) NotificationCenter.Instance.PatientCuredInPatientCard.Invoke(new PatientCuredInPatientCardEventArgs(patient));
        AllFeatures.Of<Ward>().Beds.UpdateAllBedsIndicators(false);
    }

    /// <summary>The offer to make the next patient come to an empty bed at once, for diamonds.</summary>
    public DiamondOffer SpeedUp => new(NextPrice, House is null ? SpeedUpBed : SpeedUpVIP)
    {
        What = this,
        Stands = () => _BedStatus == BedStatus.WaitForPatientSpawn && TimeToNextSpawn > 0,
        Deliver = () => StopWaiting(),
        SpentAt = Point with { Y = 1 },
    };

    internal bool StopWaiting()
    {
        if (_BedStatus != BedStatus.WaitForPatientSpawn) return false;
        (_BedStatus, TimeToNextSpawn) = (BedStatus.WaitForPatient, 0);
        House?.CallNext();
        return true;
    }
}
