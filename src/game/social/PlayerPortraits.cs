using Wendmoor.Art;

namespace Wendmoor.Social;

/// <summary>Chooses a portrait for each of the other players, based on their save ids.</summary>
public static class PlayerPortraits
{
    /// <summary>Returns the name of a player's portrait, which shows their head and shoulders.</summary>
    public static string GetPictureName(string saveID)
    {
        if (saveID == VisitingController.WiseSaveID) return Portraits.OldDoctor;
        return assignedPortraits.Value.TryGetValue(saveID, out var portrait) ? portrait : new Appearance(saveID).PictureName;
    }

    static readonly PerRun<Dictionary<string, string>> assignedPortraits = new(static () => []);

    /// <summary>Chooses portraits for people who often appear side by side, and avoids repeating the same head.</summary>
    public static void AssignDistinct(IEnumerable<string> saveIDs)
    {
        const int MaxAttempts = 24;
        var headCounts = new Dictionary<(int, int), int>();
        foreach (var id in saveIDs)
        {
            var leastUsed = Enumerable.Range(0, MaxAttempts).Select(attempt => new Appearance(id, attempt))
                .MinBy(appearance => headCounts.GetValueOrDefault(appearance.Head))!;
            headCounts[leastUsed.Head] = headCounts.GetValueOrDefault(leastUsed.Head) + 1;
            assignedPortraits.Value[id] = leastUsed.PictureName;
        }
    }

    sealed class Appearance
    {
        public Appearance(string saveID, int attempt = 0)
        {
            var random = SimulatedPeriod.CreateRandom(playerID: "", saveID, attempt == 0 ? "features" : $"features {attempt}");
            var race = random.Below(Wardrobe.RaceCount);
            var gender = random.Below(Wardrobe.GenderCount);
            var looks = Wardrobe.GetTable(PersonGroup.Patient, race, gender);
            Head = (gender, random.Below(looks.Heads.Count));
            PictureName = Portraits.GetName(PersonGroup.Patient, race, gender, Head.Number, random.Below(looks.Bodies.Count));
        }

        /// <summary>
        /// The person's gender and the number of their head, which includes the hair and hat. People with the same head are easily confused.
        /// </summary>
        public (int Gender, int Number) Head { get; }

        public string PictureName { get; }
    }
}
