using Wendmoor.Art;

namespace Wendmoor.Social;

/// <summary>Chooses a portrait for each of the other players, based on their save ids.</summary>
public static class Faces
{
    /// <summary>Returns the name of a player's portrait, which shows their head and shoulders.</summary>
    public static string Of(string saveID)
    {
        if (saveID == VisitingController.Wise) return Portraits.OldDoctor;
        return known.Value.TryGetValue(saveID, out var face) ? face : new Features(saveID).Picture;
    }

    static readonly PerRun<Dictionary<string, string>> known = new(static () => []);

    /// <summary>Chooses portraits for people who often appear side by side, and avoids repeating the same head.</summary>
    public static void Introduce(IEnumerable<string> saveIDs)
    {
        const int Tries = 24;
        var seen = new Dictionary<(int, int), int>();
        foreach (var id in saveIDs)
        {
            var rarest = Enumerable.Range(0, Tries).Select(number => new Features(id, number)).MinBy(face => seen.GetValueOrDefault(face.Head))!;
            seen[rarest.Head] = seen.GetValueOrDefault(rarest.Head) + 1;
            known.Value[id] = rarest.Picture;
        }
    }

    sealed class Features
    {
        public Features(string saveID, int number = 0)
        {
            var dice = Meanwhile.DiceFor("", saveID, number == 0 ? "features" : $"features {number}");
            var (race, gender) = (dice.Below(Wardrobe.Races), dice.Below(Wardrobe.Genders));
            var looks = Wardrobe.Table(PersonGroup.Patient, race, gender);
            Head = (gender, dice.Below(looks.Heads.Count));
            Picture = Portraits.Name(PersonGroup.Patient, race, gender, Head.Number, dice.Below(looks.Bodies.Count));
        }

        /// <summary>
        /// The person's gender and the number of their head, which includes the hair and hat. People with the same head are easily confused.
        /// </summary>
        public (int Gender, int Number) Head { get; }

        public string Picture { get; }
    }
}
