using Wendmoor.Platform.Plays;

namespace Wendmoor.Donations;

/// <summary>Lets plays give medicines in the same way as the popup's button.</summary>
static class HelpPlays
{
    public static void Teach(PlayVocabulary plays, BedsideHelp help) => plays.Add("donate", line =>
    {
        if (help.Provider.GetPatientsWithRequiredHelp().FirstOrDefault(who => !help.Provider.CheckIsPatientFullfiled(who)) is not { } who)
            throw new PlayFailure("nobody here asks for medicines");
        MedicineChoice[] choice = [.. help.Provider.GetRequestedMedicineInfosForPatient(who).Select(static need => new MedicineChoice(need))];
        // "0 2" gives two of the second medicine. Nothing is given of medicines that aren't mentioned.
        for (var i = 0; line.HasMore; i++)
        {
            var amount = line.Whole("how many of a medicine");
            if (i < choice.Length) choice[i].donateToSendAmount = Math.Min(amount, GameState.Get().GetCureCount(choice[i].Need.med));
        }
        if (!help.Provider.SendHelp(who, choice)) throw new PlayFailure("the player has none of the medicines to give");
    });
}
