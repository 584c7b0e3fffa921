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
        Display.ShowLevel(hospitalLevel);
        RefreshXPBar();
        OnLoaded();
    }
}
