using Wendmoor.Platform.Plays;

namespace Wendmoor.Donations;

/// <summary>Lets plays give medicines as the popup's button does.</summary>
static class HelpPlays
{
    public static void Teach(PlayVocabulary plays, BedsideHelp help) => plays.Add("donate", line =>
    {
        if (help.Provider.GetPatientsWithRequiredHelp().FirstOrDefault(who => !help.Provider.CheckIsPatientFullfiled(who)) is not { } who)
            throw new PlayFailure("nobody here asks for medicines");
        MedicineChoice[] choice = [.. help.Provider.GetRequestedMedicineInfosForPatient(who).Select(static need => new MedicineChoice(need))];
        // Two of the second medicine are "0 2"; nothing of those that aren't named.
        for (var i = 0; line.HasMore; i++)
        {
            var amount = line.Whole("how many of a medicine");
            if (i < choice.Length) choice[i].donateToSendAmount = Math.Min(amount, GameState.Get().GetCureCount(choice[i].Need.med));
        }
        if (!help.Provider.SendHelp(who, choice)) throw new PlayFailure("the player has nothing of what was to be given");
    });
}
