namespace Wendmoor.TutorialSystem;

/// <summary>
/// A summary for the output of plays. It includes the tutorial's current step, what the player should click, the text of the speech bubble, and
/// the open screens.
/// </summary>
static class TutorialSummary
{
    public static IEnumerable<string> GetLines()
    {
        var player = BaseGameState.Current!;
        var hub = UIController.get;
        var ui = Engine.Current.Ui;
        yield return $"{TutorialStatus.Runner.CurrentStepTag}: level {player.hospitalLevel}, {player.GetExperienceAmount()} points, {player.Coins} coins, "
            + $"{player.Diamonds} diamonds";
        yield return $"marked: {Join(TutorialUIController.Instance?.ClickTargets.Select(TutorialFollower.GetName) ?? [])}";
        yield return $"said: {Join(ui.FindAll("Tutorial cloud/Text").OfType<Label>().Select(static words => words.Text))}";
        string?[] open =
        [
            .. hub.ActivePopUps.Select(static popup => popup.Object.Name), hub.IsDrawerOpen ? "a drawer" : null, hub.ActiveHover?.GetType().Name,
            AreaMapController.Map?.DraggedObject is { } draggedObject ? $"{draggedObject.Get<RotatableObject>()?.Tag} in the hand" : null,
            VisitingController.Visiting ? "another hospital" : null,
        ];
        yield return $"open: {Join(open.OfType<string>())}";
    }

    static string Join(IEnumerable<string> texts) => string.Join(", ", texts) is { Length: > 0 } joined ? joined : "nothing";
}
