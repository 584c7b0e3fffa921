namespace Wendmoor.Balance;

public enum BoosterType { Coin, Exp, Action, CoinAndExp }

public enum BoosterTarget { PatientCard, DoctorPatient, AllPatients, Lab, MaternityPatients }

/// <summary>All boosters, from content/economy/boosters.json; a booster's id is its place.</summary>
public sealed class BoosterDatabase
{
    public required Booster[] boosters { get; init; }

    public sealed class Booster
    {
        public enum BoosterID
        {
            DoctorCoins, HospitalCoins, BedCoins, HappyMinute, DoctorExp, HospitalExp, BedExp, HospitalCoinsAndExp, HappyHour,
        }

        public required BoosterID id { get; init; }

        /// <summary>The term of its name, which is also the key of its remote price.</summary>
        public required string shortInfo { get; init; }

        /// <summary>The term of its description.</summary>
        public required string info { get; init; }

        /// <summary>In diamonds, unless a remote setting says otherwise: <see cref="PriceNow"/> is what counts.</summary>
        public int price { get; init; } = 1;

        public int PriceNow() => BundleManager.GetBoosterPrice(shortInfo) is >= 0 and var remote ? remote : price;

        /// <summary>In seconds.</summary>
        public int duration { get; init; } = 3600;

        public float modifier { get; init; } = 1;
        public required BoosterType boosterType { get; init; }
        public required BoosterTarget boosterTarget { get; init; }

        /// <summary>Some can only be won.</summary>
        public bool canBuy { get; init; } = true;

        /// <summary>The name of its picture.</summary>
        public string icon => $"Booster({(int)id})";
    }
}
