using System.Numerics;

namespace Wendmoor.Garden;

/// <summary>Sends the help that the player gives in other players' gardens, and pays the reward for it.</summary>
public sealed class SentGardenHelp(Feature owner) : PendingHelpTracker<HelpRequest>(owner, GardenSettings.Current.refreshPlantsDuration)
{
    const int FirstLevelWithShovels = 15;

    /// <summary>
    /// A patch that the player has restored for another player. The saved text, such as "marigold-house!(2,0)!1772442000000", contains the owner
    /// of the garden, the patch, and the time of the owner's request, if it is known.
    /// </summary>
    sealed record RestoredPatch(string HostID, string Place, long? RequestTime) : PendingHelp(HostID, Place, RequestTime)
    {
        public override string ToString() => SaveText.Join('!', HostID, Place, RequestTime);

        public static RestoredPatch? Read(string text) =>
            text.Split('!') is [var host, var place, var asked] ? new(host, place, SaveText.TryParse(asked, out long time) ? time : null) : null;

        public override void Complete(bool isHelped)
        {
            if (!isHelped) return;
            // The patch is null if the player has already left the owner's hospital. The reward is paid anyway.
            var patch = AllFeatures.Get<MedicinalGarden>().Garden is { IsVisited: true } garden && garden.HostID == HostID
                && Vector2i.TryParse(Place, out var position) ? garden.FindPatch(position) : null;
            Reward(patch?.Middle);
            patch?.ShowHelpAccepted();
        }

        void Reward(Vector3? rewardPosition)
        {
            var player = GameState.Get();
            player.Give(new Gift(ResourceType.Exp, PlantationPatch.ExpForGardenHelp) { Delay = 0.5f, MapPosition = rewardPosition },
                EconomySource.PlantationHelp);
            if (player.hospitalLevel >= FirstLevelWithShovels && Engine.Current.Random.NextBool(PlantationPatch.DrawShovelForGardenHelpChance))
                player.Give(new Gift(PlantationPatch.Shovel, amount: 1) { Delay = 0.5f, MapPosition = rewardPosition }, EconomySource.BonusItem);
            AnalyticsController.instance.ReportSocialHelp(SocialHelpAction.GiveHelpPlantation, HostID);
            DailyTask.ReportProgress(DailyTask.DailyTaskType.HelpInMedicinalGardens);
            player.IncrementHelpsCounter();
        }
    }

    protected override string LogName => "help request";

    protected override PendingHelp? Parse(string text) => RestoredPatch.Read(text);

    /// <summary>Marks the request as answered. The player gets the reward even if the owner has withdrawn the request in the meantime.</summary>
    protected override async Task<bool> SendHelp(HelpRequest request)
    {
        await PlantationManager.FullfillHelpRequest(request.UserID, request.PlaceID);
        return true;
    }

    /// <summary>Restores a patch in the garden that the player is visiting.</summary>
    /// <param name="requestTime">When the owner asked for help with this patch, or null if this isn't known.</param>
    public bool HelpWithPatch(string hostID, string place, long? requestTime)
    {
        if (IsPending(hostID, place))
        {
            // The player has clicked again, so check immediately whether the first attempt was successful.
            CheckNow();
            return false;
        }
        AddAndSendHelp(new RestoredPatch(hostID, place, requestTime));
        return true;
    }
}
