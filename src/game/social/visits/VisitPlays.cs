using Wendmoor.Platform.Plays;

namespace Wendmoor.Social;

/// <summary>Adds commands with which automated plays visit another hospital and return home.</summary>
static class VisitPlays
{
    public static void Teach(PlayVocabulary plays)
    {
        plays.Add("visit", static line => Go(line.Word("a save's id")));
        plays.Add("home", static _ => GoHome());
    }

    static VisitingController Way => VisitingController.Instance;
    static PlayVocabulary Plays => PlayVocabulary.Current;

    static IEnumerable<int> Go(string id)
    {
        if (!Way.Call(id, VisitingEntryPoint.Friends)) throw new PlayFailure($"\"{id}\" can't be visited now");
        foreach (var step in Plays.Until(static () => !Way.VisitingScheduled && !Way.RestoringScheduled, "the visit")) yield return step;
        if (!VisitingController.Visiting || SaveLoadController.SaveState.ID != id) throw new PlayFailure($"the visit to \"{id}\" has failed");
        foreach (var step in Plays.UntilReady()) yield return step;
    }

    static IEnumerable<int> GoHome()
    {
        if (ReferenceHolder.GetMaternity() is not null)
        {
            Way.RedirectToMainMap();
            foreach (var step in Plays.Until(static () => ReferenceHolder.GetHospital() is not null && AreaMapController.HomeMapLoaded, "the way home"))
                yield return step;
            foreach (var step in Plays.UntilReady()) yield return step;
            yield break;
        }
        if (!VisitingController.Visiting) throw new PlayFailure("the player is at home");
        Way.Restore();
        foreach (var step in Plays.Until(static () => !Way.RestoringScheduled, "the way home")) yield return step;
        if (VisitingController.Visiting) throw new PlayFailure("the way home is blocked");
        foreach (var step in Plays.UntilReady()) yield return step;
    }
}
