using Wendmoor.Platform.Plays;

namespace Wendmoor.Donations;

/// <summary>Adds a command with which automated plays give medicines to another player's patient.</summary>
static class HelpPlayCommands
{
    public static void AddTo(PlayVocabulary plays, TreatmentHelpFeature help) => plays.AddCommand("donate", line =>
    {
        if (help.Provider.GetPatientsWithRequiredHelp().FirstOrDefault(patient => !help.Provider.CheckIsPatientFullfiled(patient)) is not { } patient)
            throw new PlayFailure("nobody here asks for medicines");
        MedicineChoice[] choices = [.. help.Provider.GetRequestedMedicineInfosForPatient(patient).Select(static need => new MedicineChoice(need))];
        // For example, "donate 0 2" gives two units of the second medicine and none of the others.
        for (var i = 0; line.HasMoreWords; i++)
        {
            var amount = line.ReadInt("how many of a medicine");
            if (i < choices.Length) choices[i].donateToSendAmount = Math.Min(amount, GameState.Get().GetCureCount(choices[i].Need.med));
        }
        if (!help.Provider.SendHelp(patient, choices)) throw new PlayFailure("the player has none of the medicines to give");
    });
}
