using Wendmoor.Platform.Plays;

namespace Wendmoor.Vip;

/// <summary>The ward for VIPs, who arrive by helicopter. The game's texts often call them guests.</summary>
sealed class VipWard : Feature
{
    public override IEnumerable<(string, Func<SuperObject>)> Buildings =>
    [
        (nameof(VipRoom), static () => new VipRoom()), (nameof(VipSign), static () => new VipSign()), (nameof(VipHelipad), static () => new VipHelipad()),
    ];

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings => [(DecisionPoint.vip_ward_config, VipWardConfig.Initialize)];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("renovate", static hub => hub.Popup<LockedFeatureArtPopUpController>().Open(LockedFeature.VIP, canUnlock: true, price: new(500))),
        ("vip-next", static hub => hub.Popup<VIPPopUp>().Open(CreateSample(level: 0, progress: 0))),
        ("vip-comes", static hub => hub.Popup<VIPPopUp>().Open(VIPSystemManager.CreateSample(level: 0, progress: 0, isOnTheWay: true))),
        ("vip-upgrade", static hub => hub.Popup<UpgradeVIPPopupUI>().Open(CreateSample(level: 1, progress: 3), isHelipad: false)),
        ("vip-helipad", static hub => hub.Popup<UpgradeVIPPopupUI>().Open(CreateSample(level: 2, progress: 60), isHelipad: true)),
        ("vip-finest", static hub => hub.Popup<UpgradeVIPPopupUI>().Open(CreateSample(level: 5, progress: 0), isHelipad: false)),
    ];

    static VIPSystemManager CreateSample(int level, int progress) => VIPSystemManager.CreateSample(level, progress);

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks =>
        Building is { IsOpened: true } ? [DailyTask.DailyTaskType.CureVips, DailyTask.DailyTaskType.WhoAreTheVips] : [];

    public override IEnumerable<Reminder> Reminders
    {
        get
        {
            if (Building is not { } vipRoom) yield break;
            if (vipRoom.FinishedNotification is { } finished) yield return new(ReminderPriority.VipHouse, finished);
            if (vipRoom is { IsOpened: true, VIPSystem: { currentVip: null, secondsLeft: > 0 and var seconds } })
                yield return new(ReminderPriority.VipArrives, seconds, ReminderKind.VIPArraving);
        }
    }

    public override bool IsSeenByVisitors => true;

    public override void ReadAfterRooms(LoadContext context)
    {
        if (Building is not { } vipRoom) return;
        vipRoom.LoadFromString(context.Save.VipHouse, context.TimeAway);
        if (vipRoom.IsOpened) vipRoom.VIPSystem.LoadFromString(context.Save.VIPSystem, context.TimeAway);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
    [
        (RecordPart.VipHouse, static save => save.VipHouse = Building?.SaveToString() ?? save.VipHouse),
        (RecordPart.Vips, static save =>
            save.VIPSystem = Building is { IsOpened: true, VIPSystem: { Bed: not null } system } ? system.SaveToString() : save.VIPSystem),
    ];

    /// <summary>Adds the command "guest", with which automated plays make the next VIP come without waiting.</summary>
    public override void AddPlayCommands(PlayVocabulary plays) => plays.AddCommand("guest", static _ => Building?.VIPSystem.StartCounting(seconds: 0));

    static VipRoom? Building => HospitalAreasMapController.HospitalMap?.GetBuilding<VipRoom>();
}
