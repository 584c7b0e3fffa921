using Wendmoor.Art;

namespace Wendmoor.Maternity;

static class MotherPictures
{
    /// <summary>Returns the name of the picture of a mother's head and shoulders.</summary>
    public static string GetHeadPicture(MaternityPatientAI mother) =>
        mother.Info.Looks is var looks ? Portraits.GetName(PersonGroup.Mother, looks.Race, looks.Gender, looks.Head, looks.Body) : "";

    /// <summary>Prepares the pictures of a mother and her baby in advance, so that her card opens faster.</summary>
    public static void Prepare(MaternityPatientAI mother)
    {
        if (VisitingController.Visiting) return;
        var looks = mother.Info.Looks;
        var babyLooks = mother.Baby?.Looks;
        Background.Precompute(() => Portraits.PrepareMother((looks.Race, looks.Head, looks.Body),
            babyLooks is { } baby ? (baby.Race, baby.Gender, baby.Head, baby.Body) : null));
    }

    public static string GetBabyPicture(MaternityPatientAI mother, BabyCharacterInfo baby) =>
        Portraits.GetMotherPicture((mother.Info.Looks.Race, mother.Info.Looks.Head, mother.Info.Looks.Body),
            (baby.Looks.Race, baby.Looks.Gender, baby.Looks.Head, baby.Looks.Body), "Baby", CloseUpFace.Rests, square: 0);
}
