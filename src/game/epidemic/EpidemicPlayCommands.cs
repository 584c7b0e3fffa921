using Wendmoor.Platform.Plays;

namespace Wendmoor.Epidemic;

static class EpidemicPlayCommands
{
    public static void AddTo(PlayVocabulary plays, EpidemicCentre centre)
    {
        plays.AddCommand("outbreak", line =>
        {
            var box = line.ReadWord("the number of a box, or \"send\"");
            return PressButtons(centre, box == "send" ? null : box, line.HasMoreWords && line.ReadWord("ask") == "ask");
        });
        plays.AddPrintCommand("outbreak", _ => centre.Building?.SaveEpidemyDataToString() ?? []);
    }

    static IEnumerable<int> PressButtons(EpidemicCentre centre, string? box, bool asksFriends)
    {
        if (centre.Building is not { Epidemy.Outbreak: true } building) throw new PlayFailure("there is no outbreak");
        var popup = UIController.get.Popup<EpidemyOnPopUpController>();
        if (!popup.IsVisible)
        {
            while (Epidemy.IsHelicopterInAction) yield return 15;
            building.Clicked();
            yield return 20;
        }
        var plays = PlayVocabulary.Current;
        if (box is not null)
            foreach (var pause in plays.Execute(new PlayLine($"tap ui \"EpidemyOnPopUpController/Box {box}\""))) yield return pause;
        yield return 5;
        foreach (var pause in plays.Execute(new PlayLine($"tap ui \"EpidemyOnPopUpController/{(box is null ? "Send" : asksFriends ? "Ask" : "Pack")}\"")))
            yield return pause;
    }
}
