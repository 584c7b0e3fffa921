using Wendmoor.Lab;

namespace Wendmoor.Core;

// What steps of the tutorial ask and do, by these names.
public sealed partial class GameState
{
    const float Paused = 0.0001f;

    /// <summary>Gifts of the tutorial are for those who play it.</summary>
    static bool ShowTutorials => Guides.ShowTutorials;

    public bool LevelReached(int level) => Get().hospitalLevel >= level;
    public bool ExpAmountReached(int exp) => Get().ExperienceAmount >= exp;
    public bool NumberOfHealedPatientsEverIsGreaterThanOrEqual(int num) => Get().patientsHealedEver >= num;
    public bool AmountOfMedicineGreaterOrEqual(MedicineType type, int id, int amount) => GetCureCount(new MedicineRef(type, id)) >= amount;

    /// <summary>One of the first six tables still waits for its elixir, or isn't there yet.</summary>
    public bool NotAllTutorialTablesAreFull()
    {
        const int Needed = 6;
        return ProbeTableTool.fillable.OfType<ProbeTable>().Take(Needed).Count(static table => table.IsReadyToCollect()) < Needed;
    }

    /// <summary>Fills up what the player has of a medicine.</summary>
    public void GiveMedicine(MedicineType type, int id, int amountThatThePlayerShouldHave)
    {
        if (ShowTutorials) GiveMedicine(new MedicineRef(type, id), amountThatThePlayerShouldHave);
    }

    /// <inheritdoc cref="GiveMedicine(MedicineType, int, int)"/>
    public void GiveMedicine(MedicineRef medicine, int amountThatThePlayerShouldHave)
    {
        var missing = amountThatThePlayerShouldHave - GetCureCount(medicine);
        if (missing > 0) AddResource(medicine, missing, canExceedLimit: true, EconomySource.LevelUpGift);
    }

    public void GiveMedicineWithAnimation(MedicineType type, int id, int amountToAdd)
    {
        if (!ShowTutorials) return;
        var medicine = new MedicineRef(type, id);
        Give(new Gift(medicine, amountToAdd), EconomySource.Tutorial);
    }

    public void GiveMedicineWithAnimationUpToAmount(MedicineType type, int id, int amountThatThePlayerShouldHave)
    {
        var missing = amountThatThePlayerShouldHave - GetCureCount(new MedicineRef(type, id));
        if (missing > 0) GiveMedicineWithAnimation(type, id, missing);
    }

    public void GivePlayerDiamonds(int amount) => Give(new Gift(ResourceType.Diamonds, amount), EconomySource.Tutorial);

    public void GivePlayerABooster()
    {
        const int Given = 1;
        if (!ShowTutorials) return;
        BoosterManager.Instance.AddBooster(Given, EconomySource.Tutorial, updateIndicators: true, 1);
        Display.Fly(new Gift(ResourceType.Booster, 1), static () => { });
    }

    public void AddExperienceWithAnimationFromTutorial(int amount) => Give(new Gift(ResourceType.Exp, amount), EconomySource.Tutorial);

    // Bed patients ---------------------------------------------------------------------------------------------------------

    /// <summary>Nobody is brought as long as somebody is shown around and hasn't come to the wards.</summary>
    bool? isTreatmentRoomBlocked;
    bool canSpawnFirstEverPatient;

    // Whoever shows around may still have to find out how far the player is.
    public bool CanBringPatient(bool toFirstBed) => !(isTreatmentRoomBlocked ?? Guides.AreThere) || toFirstBed && canSpawnFirstEverPatient;

    /// <summary>The next bed patient is the one of the tutorial.</summary>
    public bool IsTreatmentRoomInTutorialMode { get; private set; }

    /// <summary>Set by the ward.</summary>
    public Func<bool>? IsFirstBedTaken { private get; set; }

    /// <summary>Whose card is open.</summary>
    public HospitalCharacterInfo? PatientOnCard { get; set; }

    public void SetTreatmentRoomTutorialMode(bool isOn) => IsTreatmentRoomInTutorialMode = isOn;
    public void AllowSpawningFirstPatient() => canSpawnFirstEverPatient = true;
    public void UnblockTreatmentRoomSpawn() => isTreatmentRoomBlocked = ShowTutorials && !Guides.Engine.IsTutorialStepCompleted(StepTag.cure_bed_patient);
    public bool PatientReachedFirstEverBed() => IsFirstBedTaken?.Invoke() ?? false;

    /// <summary>All that the patient on the card needs.</summary>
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

    // For trying things out. A paused game goes on at its usual speed.
    public static void IncreaseGameSpeed() => ChangeSpeed(2);
    public static void DecreaseGameSpeed() => ChangeSpeed(0.5f);
    public static void ResetGameSpeed() => Engine.Current.Clock.Scale = 1;

    static void ChangeSpeed(float factor)
    {
        var clock = Engine.Current.Clock;
        clock.Scale = clock.Scale <= Paused ? 1 : clock.Scale * factor;
    }
}
