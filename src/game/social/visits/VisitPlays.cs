using Wendmoor.Platform.Plays;

namespace Wendmoor.Social;

/// <summary>Lets plays travel as a card and the return button do.</summary>
static class VisitPlays
{
    public static void Teach(PlayVocabulary plays)
    {
        plays.Add("visit", static line => Go(line.Word("a save's id")));
        plays.Add("home", static _ => GoHome());
    }

    static VisitingController Way => VisitingController.Instance;

    static IEnumerable<int> Go(string id)
    {
        if (!Way.Call(id, VisitingEntryPoint.Friends)) throw new PlayFailure($"nobody can visit \"{id}\" now");
        while (Way.VisitingScheduled || Way.RestoringScheduled) yield return 1;
        if (!VisitingController.Visiting || SaveLoadController.SaveState.ID != id) throw new PlayFailure($"the visit to \"{id}\" has failed");
        foreach (var step in Arrive()) yield return step;
    }

    static IEnumerable<int> GoHome()
    {
        if (ReferenceHolder.GetMaternity() is not null)
        {
            Way.RedirectToMainMap();
            while (ReferenceHolder.GetHospital() is null || !AreaMapController.HomeMapLoaded) yield return 1;
            foreach (var step in Arrive()) yield return step;
            yield break;
        }
        if (!VisitingController.Visiting) throw new PlayFailure("the player is at home");
        Way.Restore();
        while (Way.RestoringScheduled) yield return 1;
        if (VisitingController.Visiting) throw new PlayFailure("the way home is blocked");
        foreach (var step in Arrive()) yield return step;
    }

    // The curtain goes up before the player can tap anything.
    static IEnumerable<int> Arrive()
    {
        while (!PlayVocabulary.Current.CanAct()) yield return 1;
    }
}
