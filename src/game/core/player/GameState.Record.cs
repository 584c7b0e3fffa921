using System.Globalization;

namespace Wendmoor.Core;

// The player's part of the save record.
public sealed partial class GameState
{
    public void SaveData(Save save, bool isVisiting)
    {
        save.Level = hospitalLevel;
        save.Experience = ExperienceAmount;
        save.CoinAmount = Coins;
        save.DiamondAmount = Diamonds;
        save.PositiveEnergyAmount = PositiveEnergyAmount;
        save.HospitalName = HospitalName;
        save.GameplayTimer = GameplayTimer;
        save.Elixirs = [.. GetStorageResources().Select(static entry => string.Create(CultureInfo.InvariantCulture, $"{entry.Key}+{entry.Value}"))];
        if (!isVisiting) save.Booster = BoosterManager.Instance.SaveToString();
        save.MedicinePermutations = MedicineRounds.SaveToString();
        save.LastMedicineRndPool = MedicineRounds.SavePoolToString();
        save.PatientsHealedEver = patientsHealedEver;
        save.LastSpawnedPatientLevel = lastSpawnedPatientLevel;
    }

    public void LoadData(Save save)
    {
        hospitalLevel = save.Level;
        ExperienceAmount = save.Experience;
        SetCoinAmount(save.CoinAmount);
        SetDiamondAmount(save.DiamondAmount);
        PositiveEnergyAmount = save.PositiveEnergyAmount;
        HospitalName = save.HospitalName;
        GameplayTimer = save.GameplayTimer;
        LoadStock(save.Elixirs);
        BoosterManager.Instance.LoadFromString(save.Booster, visitingMode: false);
        MedicineRounds.LoadFromString(save.MedicinePermutations, save.LastMedicineRndPool);
        patientsHealedEver = save.PatientsHealedEver;
        lastSpawnedPatientLevel = save.LastSpawnedPatientLevel;
        Display.ShowLevel(hospitalLevel);
        RefreshXPBar();
        OnLoaded();
    }
}
