using System.Globalization;

namespace Wendmoor.Balance;

/// <summary>The player's stock of boosters. Won ones are kept and saved; none can be started yet.</summary>
public sealed class BoosterManager
{
    static readonly PerRun<BoosterManager> instance = new(() => new BoosterManager());

    public static BoosterManager Instance => instance.Value;

    public bool boosterActive { get; private set; }
    public int currentBoosterID { get; private set; } = -1;

    /// <summary>How many the player owns of each.</summary>
    public int[] boosterStorage { get; } = new int[GameData.Current.Boosters.boosters.Length];

    /// <summary>Which ones were won since the player last looked.</summary>
    public bool[] newBoosters { get; } = new bool[GameData.Current.Boosters.boosters.Length];

    public int NewBoostersCount { get; private set; }

    public void AddBooster(int boosterID, EconomySource source, bool updateIndicators, int amount)
    {
        if (boosterID < 0 || boosterID >= boosterStorage.Length || amount <= 0) return;
        boosterStorage[boosterID] = (int)Math.Min((long)boosterStorage[boosterID] + amount, int.MaxValue);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BoosterAdded);
        if (!updateIndicators) return;
        NewBoostersCount += amount;
        newBoosters[boosterID] = true;
    }

    public void ClearIndicators()
    {
        Array.Clear(newBoosters);
        NewBoostersCount = 0;
    }

    // "-1;0;0?2?0?0?1?0?0?0?0": the running booster (-1 for none), its end in seconds, then how many of each.
    public string SaveToString() => $"-1;0;{string.Join('?', boosterStorage)}";

    public void LoadFromString(string? text, bool visitingMode)
    {
        ClearIndicators();
        Array.Clear(boosterStorage);
        if (visitingMode || string.IsNullOrEmpty(text)) return;
        if (text.Split(';') is not [_, _, var counts, ..])
        {
            Log.Warning($"Boosters: cannot read \"{text}\"; the stock starts empty.");
            return;
        }
        var pieces = counts.Split('?');
        for (var i = 0; i < boosterStorage.Length && i < pieces.Length; i++)
            if (int.TryParse(pieces[i], CultureInfo.InvariantCulture, out var count)) boosterStorage[i] = Math.Max(count, 0);
    }
}
