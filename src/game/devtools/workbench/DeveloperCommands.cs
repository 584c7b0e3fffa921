using System.Globalization;
using System.Numerics;
using System.Text.Json;
using Wendmoor.Maternity;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;
using Wendmoor.TownEvents;

namespace Wendmoor.DevTools.Workbench;

/// <summary>Commands with which developers can test a single thing or see something that is otherwise invisible.</summary>
static class DeveloperCommands
{
    sealed class OutlineHolder { public SceneObject? Outline; }
    static readonly PerRun<OutlineHolder> outlineHolder = new(static () => new());

    public static void AddCommands(PlayVocabulary plays)
    {
        plays.AddCommand("border", static line => ShowOutline(line.ReadInt("tiles to the right"), line.ReadInt("tiles to the left")));
        plays.AddCommand("goodbye", static _ => SendAwayMother());
        plays.AddCommand("remind", static _ => ShowReminder());
        plays.AddCommand("forget", static line =>
        {
            if (line.HasMoreWords) Preferences.Delete(line.ReadWord("a preference")); else Preferences.DeleteNumbers();
        });
        plays.AddPrintCommand("preference", static line => [Preferences.GetText(line.ReadWord("a preference")) ?? "none"]);
        plays.AddPrintCommand("events", static line =>
        {
            var count = line.ReadInt("how many");
            return OutsideServices.Current.Analytics.Implementation is EventLog log ? log.RecentEvents.TakeLast(count).Select(Describe) : ["events go to a service"];
        });
        plays.AddPrintCommand("answer", static line => [GetDecisionResponse(line.ReadWord("a decision point"))]);
        plays.AddPrintCommand("town-total", static _ =>
            [HospitalAreasMapController.HospitalMap?.GetBuilding<GameEventsStandObject>()?.TownTotal?.ToString(CultureInfo.InvariantCulture) ?? "no cause"]);
    }

    /// <summary>
    /// Outlines an area of the given size in tiles, beginning in the middle of the view. Replaces the previous outline, or only removes it if
    /// either size is less than 1.
    /// </summary>
    static void ShowOutline(int x, int y)
    {
        outlineHolder.Value.Outline?.Destroy();
        outlineHolder.Value.Outline = null;
        if (x < 1 || y < 1 || AreaMapController.Map is not { engineController.MainCamera.LookingAt: var middle } map) return;
        outlineHolder.Value.Outline = new SceneObject("Outline", map.Object) { Position = new Vector3(MathF.Round(middle.X) - 0.5f, 0, MathF.Round(middle.Z) - 0.5f) };
        var border = outlineHolder.Value.Outline.Add(new Borders());
        border.SetBorderColor((int)Borders.Mode.Buildable);
        border.SetBorderSize(x, y);
    }

    /// <summary>Removes a random mother, whatever she's doing, so that another one can come.</summary>
    static void SendAwayMother()
    {
        if (ReferenceHolder.GetMaternity() is null || Mothers.Current.All.ToArray() is not { Length: > 0 } all) throw new PlayFailure("there is no mother here");
        Engine.Current.Random.Pick(all).LeaveWard(secondsUntilNextMother: 0, baseSpawnTime: 0);
        Mothers.CurrentBloodTestRoom?.Queue.StartNextTest();
    }

    /// <summary>Immediately shows the first reminder that the player would get after leaving the game.</summary>
    static void ShowReminder()
    {
        var now = Engine.Current.Clock.LocalNow;
        if (OutsideServices.Current.Notifications.Implementation is not NotificationScheduler scheduler) throw new PlayFailure("reminders go to a service");
        if (LocalNotificationController.IsInSilentHours(now)) throw new PlayFailure("players don't get any reminders at night");
        if (LocalNotificationController.Instance.GetPlannedNotifications().FirstOrDefault() is not { } first) throw new PlayFailure("nothing would call the player back");
        scheduler.Schedule(int.MaxValue, new PlannedNotification("Wendmoor", first[(first.IndexOf(' ') + 1)..], now, "test"));
        scheduler.ShowDueNotifications();
    }

    static string Describe(RecordedEvent recordedEvent) => $"{recordedEvent.Name} {JsonSerializer.Serialize(recordedEvent.Parameters)}";

    static string GetDecisionResponse(string point)
    {
        if (Enum.TryParse<DecisionPoint>(point, out var decisionPoint)
            && DeveloperMocks.GetMockedAnswer(decisionPoint) is { } mocked) return JsonSerializer.Serialize(mocked);
        var response = OutsideServices.Current.Decisions.Implementation.Fetch(point, AnalyticsGeneralParameters.GetGeneralParams());
        return response.IsCompletedSuccessfully ? JsonSerializer.Serialize(response.Result) : "the service hasn't answered yet";
    }
}
