namespace Wendmoor.Medicines;

/// <summary>How likely a new patient is to bring germs.</summary>
public enum GermRisk { None, Usual, Certain }

/// <summary>
/// Chooses the diseases of a new patient in bed and the medicines that cure them. The patient may also need vitamins or have germs. For the first
/// patient after a level-up, medicines that the new level has unlocked are preferred. At low levels, combinations of ordinary medicines usually
/// come from <see cref="MedicineCombinations"/>.
/// </summary>
public sealed class RequiredMedicinesRandomizer(BaseGameState player, bool isVisiting = false)
{
    const int LastLevelWithCombinations = 9;

    static readonly (DiseaseType, DiseaseType)[] IncompatibleTypes = [(DiseaseType.Heart, DiseaseType.Lungs), (DiseaseType.Tummy, DiseaseType.Kidneys)];

    readonly int level = player.hospitalLevel;

    /// <summary>Whether to give the patient a disease that needs a diagnosis, if possible. If false, this is decided at random.</summary>
    public bool MustBeExamined { get; init; }

    static RandomGenerator Random => Engine.Current.Random;

    /// <summary>Returns a medicine and its amount for each disease.</summary>
    /// <param name="fromSave">Whether the patient is being restored from a save. In this case, newly unlocked medicines aren't preferred.</param>
    public KeyValuePair<MedicineDatabaseEntry, int>[] GetRandomMedicines(bool isVIP, GermRisk germs = GermRisk.None, bool fromSave = false)
    {
        var newDisease = !fromSave && player.lastSpawnedPatientLevel < level;
        if (newDisease)
        {
            Log.Info("First patient on new level. This patient should get new disease if there is any");
            if (!isVisiting) player.lastSpawnedPatientLevel = level;
        }

        List<MedicineDatabaseEntry> diagnosable = [], ordinary = [], vitamins = [], bacteria = [];
        foreach (var medicine in GameData.Current.Medicines.GetUnlocked(level))
            if (medicine.Disease is { DiseaseType: not DiseaseType.Empty } disease)
                (disease.DiseaseType switch
                {
                    DiseaseType.VitaminDeficiency => vitamins,
                    DiseaseType.Bacteria => bacteria,
                    _ => medicine.IsDiagnosisMedicine() ? diagnosable : ordinary,
                }).Add(medicine);

        var diseaseCount = AlgorithmHolder.GetDiseasesAmount(isVIP, level);
        var hasBacteria = bacteria.Count > 0 && germs switch
        {
            GermRisk.Certain => true,
            GermRisk.Usual => Random.NextBool(BalanceableFactory.CreatePatientWithBacteriaChanceBalanceable().GetBalancedValue()),
            _ => false,
        };
        var result = new KeyValuePair<MedicineDatabaseEntry, int>[diseaseCount + (hasBacteria ? 1 : 0)];
        if (diagnosable.Count + ordinary.Count + vitamins.Count + bacteria.Count == 0)
        {
            Log.Info("All medicines are locked");
            return [];
        }

        var needIndex = 0;
        if (diseaseCount > 0 && diagnosable.Count > 0
            && (MustBeExamined || Random.NextBool(BalanceableFactory.CreatePatientToDiagnozeChanceBalanceable().GetBalancedValue())))
            AddNeed(PickRandomMedicine(diagnosable, newDisease));
        if (needIndex < diseaseCount && vitamins.Count > 0
            && Random.NextBool(BalanceableFactory.CreatePatientVitaminRequiredChanceBalanceable().GetBalancedValue()))
            AddNeed(PickRandomMedicine(vitamins, newDisease));
        if (needIndex < diseaseCount) AddOrdinaryNeeds(diseaseCount - needIndex);
        if (hasBacteria) AddNeed(PickRandomMedicine(bacteria, newDisease));
        // If there are only a few kinds of medicines, the patient may have fewer diseases than planned. Empty entries are removed because they
        // can't be saved.
        return Array.FindAll(result, static need => need.Key is not null);

        void AddOrdinaryNeeds(int count)
        {
            var usesCombinations = level <= LastLevelWithCombinations && !isVisiting;
            if (!usesCombinations) player.MedicineCombinations.Clear();
            if (usesCombinations && player.MedicineCombinations.TakeCombination(ordinary, count, newDisease, level) is { } combination)
                for (var i = 0; i < count; i++) AddNeed(combination.GetMedicineRef(i).Entry);
            else
                for (var i = 0; i < count; i++) AddNeed(PickRandomMedicine(ordinary, newDisease));
        }

        void AddNeed(MedicineDatabaseEntry? medicine)
        {
            if (medicine is not null)
            {
                result[needIndex] = KeyValuePair.Create(medicine, GetAmount(medicine, result.Length));
                // The patient's other diseases must be of different types, and able to occur together with this one.
                var diseaseType = medicine.Disease!.DiseaseType;
                ordinary.RemoveAll(other => other.Disease!.DiseaseType is var otherType
                    && (otherType == diseaseType || IncompatibleTypes.Contains((otherType, diseaseType))
                    || IncompatibleTypes.Contains((diseaseType, otherType))));
            }
            needIndex++;
        }
    }

    MedicineDatabaseEntry? PickRandomMedicine(List<MedicineDatabaseEntry> medicines, bool newDisease)
    {
        if (medicines.Count == 0) return null;
        var randomMedicine = Random.Pick(medicines);
        return (newDisease ? medicines.Find(medicine => medicine.minimumLevel == level) : null) ?? randomMedicine;
    }

    int GetAmount(MedicineDatabaseEntry medicine, int diseases) => medicine.reference.type switch
    {
        MedicineType.Vitamins => Random.Between(BundleManager.GetMinVitaminesToCurePatient(), BundleManager.GetMaxVitaminesToCurePatient() + 1),
        MedicineType.Bacteria => 1,
        _ => AlgorithmHolder.GetMedicinesAmount(diseases, level, player is GameState { patientsHealedEver: 0 }),
    };
}
