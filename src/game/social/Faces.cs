using Wendmoor.Art;

namespace Wendmoor.Social;

/// <summary>What other players look like: everybody has a face, drawn after their save id.</summary>
public static class Faces
{
    /// <summary>The picture's name, for head and shoulders.</summary>
    public static string Of(string saveID)
    {
        if (saveID == VisitingController.Wise) return Portraits.OldDoctor;
        var dice = Meanwhile.Nature("", saveID, "features");
        var (race, gender) = (dice.Below(Wardrobe.Races), dice.Below(Wardrobe.Genders));
        var looks = Wardrobe.Table(PersonGroup.Patient, race, gender);
        return Portraits.Name(PersonGroup.Patient, race, gender, dice.Below(looks.Heads.Count), dice.Below(looks.Bodies.Count));
    }
}
