namespace Wendmoor.Balance;

public enum BoosterType { Coin, Exp, Action, CoinAndExp }

public enum BoosterTarget { PatientCard, DoctorPatient, AllPatients, Lab, MaternityPatients }

/// <summary>All boosters, read from content/economy/boosters.json. A booster's id is its index.</summary>
public sealed class BoosterDatabase
{
    public required Booster[] boosters { get; init; }

    public int[] StandardIDs => GetIDs(static booster => !booster.isPremium);
    public int[] PremiumIDs => GetIDs(static booster => booster.isPremium);

    public int[] GetIDs(Func<Booster, bool> condition) => [.. boosters.Where(condition).Select(static booster => (int)booster.id)];

    public sealed class Booster
    {
        public enum BoosterID
        {
            DoctorCoins, HospitalCoins, BedCoins, HappyMinute, DoctorExp, HospitalExp, BedExp, HospitalCoinsAndExp, HappyHour,
        }

        public required BoosterID id { get; init; }

        /// <summary>The text key of the booster's name. Remote prices use the same key.</summary>
        public required string shortInfo { get; init; }

        /// <summary>The text key of the booster's description.</summary>
        public required string info { get; init; }

        /// <summary>The price in diamonds, unless a remote setting replaces it. Use <see cref="GetCurrentPrice"/> for the actual price.</summary>
        public int price { get; init; } = 1;

        public int GetCurrentPrice() => BundleManager.GetBoosterPrice(shortInfo) is >= 0 and var remote ? remote : price;

        /// <summary>How long the booster lasts, in seconds.</summary>
        public int duration { get; init; } = 3600;

        public float modifier { get; init; } = 1;
        public required BoosterType boosterType { get; init; }
        public required BoosterTarget boosterTarget { get; init; }

        public bool canBuy { get; init; } = true;

        /// <summary>Whether the booster is too valuable for ordinary boxes. The booster menu shows these boosters first.</summary>
        public bool isPremium { get; init; }

        /// <param name="reward">Coin or Exp.</param>
        /// <param name="patients">PatientCard or DoctorPatient.</param>
        public bool Raises(BoosterType reward, BoosterTarget patients) =>
            (boosterType == reward || boosterType == BoosterType.CoinAndExp) && (boosterTarget == patients || boosterTarget == BoosterTarget.AllPatients);

        public string icon => $"Booster({(int)id})";
    }
}
