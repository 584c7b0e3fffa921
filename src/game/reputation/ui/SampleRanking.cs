namespace Wendmoor.ReputationSystem;

/// <summary>Shows the ranking with made-up players, so that developers can see it without playing.</summary>
static class SampleRanking
{
    public static ReputationCategory LoadSamplePoints(ReputationController controller)
    {
        controller.Load("820;140;1900");
        return controller.Categories[0];
    }

    public static void Show(BaseUIController hub)
    {
        var feature = AllFeatures.Get<Reputation>();
        var category = LoadSamplePoints(feature.Controller);
        feature.Leaderboard.SetSampleRanking(category, Enumerable.Range(0, 150).Select(static i =>
        {
            var contestant = new ReputationContestant($"somebody {i}", 60000 / (i + 1));
            var name = (i % 3) switch { 0 => "Haus Siebenschläfer", 1 => "Otters Rest", _ => "The Royal Sunflower Infirmary" };
            contestant.SetSave(new PublicSaveModel { SaveID = $"somebody {i}", Name = name, Level = 20 + i % 30 });
            return contestant;
        }).Append(new ReputationContestant(CognitoEntry.SaveID ?? "", category.CurrentReputationAmount)));
        hub.Popup<ReputationUIController>().Open();
    }
}
