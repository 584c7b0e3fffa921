using Wendmoor.Art;

namespace Wendmoor.Social;

/// <summary>What other players look like: everybody has a face, drawn after their save id.</summary>
public static class Faces
{
    /// <summary>The picture's name, for head and shoulders.</summary>
    public static string Of(string saveID)
    {
        if (saveID == VisitingController.Wise) return Portraits.OldDoctor;
        return known.Value.TryGetValue(saveID, out var face) ? face : new Features(saveID).Picture;
    }

    static readonly PerRun<Dictionary<string, string>> known = new(static () => []);

    /// <summary>People who are often seen side by side: a face comes again only when all others have been given.</summary>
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
            var dice = Meanwhile.Nature("", saveID, number == 0 ? "features" : $"features {number}");
            var (race, gender) = (dice.Below(Wardrobe.Races), dice.Below(Wardrobe.Genders));
            var looks = Wardrobe.Table(PersonGroup.Patient, race, gender);
            Head = (gender, dice.Below(looks.Heads.Count));
            Picture = Portraits.Name(PersonGroup.Patient, race, gender, Head.Number, dice.Below(looks.Bodies.Count));
        }

        /// <summary>Hair and hat, by which somebody is known from afar.</summary>
        public (int Gender, int Number) Head { get; }

        public string Picture { get; }
    }
}
