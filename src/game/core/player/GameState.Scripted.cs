using Wendmoor.Lab;

namespace Wendmoor.Core;

// Mostly conditions and actions for the tutorial.
public sealed partial class GameState
{
    const float PausedScale = 0.0001f;

    static bool ShowTutorials => TutorialStatus.ShowTutorials;

    public bool LevelReached(int level) => Get().hospitalLevel >= level;
    public bool ExpAmountReached(int exp) => Get().ExperienceAmount >= exp;
    public bool NumberOfHealedPatientsEverIsGreaterThanOrEqual(int num) => Get().patientsHealedEver >= num;
    public bool AmountOfMedicineGreaterOrEqual(MedicineType type, int id, int amount) => GetCureCount(new MedicineRef(type, id)) >= amount;

    /// <summary>Returns whether any of the first six probe tables is missing or has no finished elixir.</summary>
    public bool NotAllTutorialTablesAreFull()
    {
        const int NeededTables = 6;
        return ProbeTableTool.fillable.OfType<ProbeTable>().Take(NeededTables).Count(static table => table.IsReadyToCollect()) < NeededTables;
    }

    /// <summary>If the tutorial is on, tops up the stock of a medicine to the given amount.</summary>
    public void GiveMedicine(MedicineType type, int id, int amountThatThePlayerShouldHave)
    {
        if (ShowTutorials) GiveMedicine(new MedicineRef(type, id), amountThatThePlayerShouldHave);
    }

    /// <summary>Tops up the stock of a medicine to the given amount, even if the tutorial is off.</summary>
    public void GiveMedicine(MedicineRef medicine, int amountThatThePlayerShouldHave)
    {
        var missingAmount = amountThatThePlayerShouldHave - GetCureCount(medicine);
        if (missingAmount > 0) AddResource(medicine, missingAmount, canExceedLimit: true, EconomySource.LevelUpGift);
    }

    public void GiveMedicineWithAnimation(MedicineType type, int id, int amountToAdd)
    {
        if (!ShowTutorials) return;
        var medicine = new MedicineRef(type, id);
        Give(new Gift(medicine, amountToAdd), EconomySource.Tutorial);
    }

    public void GiveMedicineWithAnimationUpToAmount(MedicineType type, int id, int amountThatThePlayerShouldHave)
    {
        var missingAmount = amountThatThePlayerShouldHave - GetCureCount(new MedicineRef(type, id));
        if (missingAmount > 0) GiveMedicineWithAnimation(type, id, missingAmount);
    }

    public void GivePlayerDiamonds(int amount) => Give(new Gift(ResourceType.Diamonds, amount), EconomySource.Tutorial);

    public void GivePlayerABooster()
    {
        const int BoosterID = 1;
        if (!ShowTutorials) return;
        BoosterManager.Instance.AddBooster(BoosterID, EconomySource.Tutorial, updateIndicators: true, amount: 1);
        Display.FlyToCounter(new Gift(ResourceType.Booster, 1), static () => { });
    }

    public void AddExperienceWithAnimationFromTutorial(int amount) => Give(new Gift(ResourceType.Exp, amount), EconomySource.Tutorial);

    // Bed patients ---------------------------------------------------------------------------------------------------------

    /// <summary>Whether the tutorial's first patient is the only one who may come to the beds; null until the tutorial has decided this.</summary>
    bool? isTreatmentRoomBlocked;
    bool canSpawnFirstEverPatient;

    // If there is a tutorial, no patients come to the beds until it has found out how far the player has progressed.
    public bool CanBringPatient(bool toFirstBed) => !(isTreatmentRoomBlocked ?? TutorialStatus.IsTutorialAvailable) || toFirstBed && canSpawnFirstEverPatient;

    /// <summary>Whether the next bed patient is the one from the tutorial.</summary>
    public bool IsTreatmentRoomInTutorialMode { get; private set; }

    /// <summary>Set by the ward.</summary>
    public Func<bool>? IsFirstBedTaken { private get; set; }

    public HospitalCharacterInfo? PatientOnCard { get; set; }

    public void SetTreatmentRoomTutorialMode(bool isOn) => IsTreatmentRoomInTutorialMode = isOn;
    public void AllowSpawningFirstPatient() => canSpawnFirstEverPatient = true;
    public void UnblockTreatmentRoomSpawn() =>
        isTreatmentRoomBlocked = ShowTutorials && !TutorialStatus.Runner.IsTutorialStepCompleted(StepTag.cure_bed_patient);
    public bool PatientReachedFirstEverBed() => IsFirstBedTaken?.Invoke() ?? false;

    /// <summary>If the tutorial is on, gives the player all medicines that the patient on the open card needs.</summary>
    public void GivePlayerFreeVIPMeds()
    {
        if (!ShowTutorials || PatientOnCard is not { } patient) return;
        var delay = 0f;
        foreach (var (medicine, amount) in patient.requiredMedicines)
        {
            Give(new Gift(medicine.reference, amount) { Delay = delay }, EconomySource.Tutorial);
            delay += 0.35f;
        }
    }

    public void UnblockPanacea() => PanaceaCollector?.Unblock();

    public bool GetPanacea(int amount) => PanaceaCollector?.GetPanacea(amount) ?? false;
    public int CheckPanaceaAmount() => PanaceaCollector?.actualAmount ?? 0;

    // These methods change the speed of the game for testing. If the game is paused, it continues at normal speed.
    public static void IncreaseGameSpeed() => ChangeSpeed(2);
    public static void DecreaseGameSpeed() => ChangeSpeed(0.5f);
    public static void ResetGameSpeed() => Engine.Current.Clock.Scale = 1;

    static void ChangeSpeed(float factor)
    {
        var clock = Engine.Current.Clock;
        clock.Scale = clock.Scale <= PausedScale ? 1 : clock.Scale * factor;
    }
}
