using Wendmoor.Platform.Plays;

namespace Wendmoor.Social;

/// <summary>Adds commands with which automated plays visit another hospital and return home.</summary>
static class VisitPlayCommands
{
    public static void AddTo(PlayVocabulary plays)
    {
        plays.AddCommand("visit", static line => Visit(line.ReadWord("a save's id")));
        plays.AddCommand("home", static _ => GoHome());
    }

    static VisitingController Controller => VisitingController.Instance;
    static PlayVocabulary Plays => PlayVocabulary.Current;

    static IEnumerable<int> Visit(string id)
    {
        if (!Controller.TryVisit(id, VisitingEntryPoint.Friends)) throw new PlayFailure($"\"{id}\" can't be visited now");
        foreach (var step in Plays.WaitUntil(static () => !Controller.VisitingScheduled && !Controller.RestoringScheduled, "the visit")) yield return step;
        if (!VisitingController.Visiting || SaveLoadController.SaveState.ID != id) throw new PlayFailure($"the visit to \"{id}\" has failed");
        foreach (var step in Plays.WaitUntilReady()) yield return step;
    }

    static IEnumerable<int> GoHome()
    {
        if (ReferenceHolder.GetMaternity() is not null)
        {
            Controller.RedirectToMainMap();
            foreach (var step in Plays.WaitUntil(static () => ReferenceHolder.GetHospital() is not null && AreaMapController.HomeMapLoaded, "the way home"))
                yield return step;
            foreach (var step in Plays.WaitUntilReady()) yield return step;
            yield break;
        }
        if (!VisitingController.Visiting) throw new PlayFailure("the player is at home");
        Controller.Restore();
        foreach (var step in Plays.WaitUntil(static () => !Controller.RestoringScheduled, "the way home")) yield return step;
        if (VisitingController.Visiting) throw new PlayFailure("the way home is blocked");
        foreach (var step in Plays.WaitUntilReady()) yield return step;
    }
}
