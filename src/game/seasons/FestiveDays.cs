using Wendmoor.Art;
using Wendmoor.Events;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Seasons;

/// <summary>Special days, on which the economy changes for a while, and seasons such as Easter.</summary>
public sealed class FestiveDays : Feature
{
    readonly GameEventsController calendar = new();
    readonly GameEventsChestsManager chests = new();
    EventButton? button;
    Routine? moving;

    public GameEventsChestsManager Chests => chests;

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings =>
        [(DecisionPoint.standardEventConfig, static answer => _ = StandardEventsDeltaConfig.Fetch(answer))];

    // The scene -----------------------------------------------------------------------------------------------------------

    public override void Enter(SceneObject scene)
    {
        GlobalEventNotificationCenter.Instance.Extras = () =>
            calendar.IsEventOfTypeActive(GameEventType.Valentine) ? GlobalEventExtras.ValentineHearts : GlobalEventExtras.Default;
        calendar.OnEventStarted += Begin;
        calendar.OnEventEnded += End;
        BaseGameState.OnLevelUp += Setup;
        IAPController.instance.Bought += WhenBought;
        Run(WatchDays());
    }

    public override void Leave()
    {
        GlobalEventNotificationCenter.Instance.Extras = static () => GlobalEventExtras.Default;
        BaseGameState.OnLevelUp -= Setup;
        IAPController.instance.Bought -= WhenBought;
        calendar.Leave();
    }

    /// <summary>
    /// Tells the other features when a special day begins, or when the player loads the hospital or reaches the required level on such a day.
    /// They are told again at each level-up, because some of the day's changes begin at higher levels.
    /// </summary>
    static IEnumerator<float> WatchDays()
    {
        (StandardEventGeneralData? Day, int Level) told = default;
        while (true)
        {
            yield return Routines.Seconds(1);
            var now = AreaMapController.HomeMapLoaded && StandardEventConfig.CanPlayerParticipateInAnyEvent()
                ? (StandardEventConfig.GetGeneralEventData(), Game.Instance.gameState().GetHospitalLevel())
                : default;
            if (now == told) continue;
            if (told.Day is { } over && over != StandardEventConfig.GetGeneralEventData()) Log.Info("OnEndEvent");
            told = now;
            if (now.Item1 is not null) StandardEventConfig.OnActivate();
        }
    }

    // The season's button -------------------------------------------------------------------------------------------------

    public override void Show(HospitalUIController hub)
    {
        hub.MainScreen.EventButton = hub.MainScreen.AddButton(HudPlace.Left, "Season", Theme.Violet, Icons.Gift, "EVENTS/SEASON", () => Open(hub));
        button = new EventButton(hub.MainScreen.EventButton, calendar);
    }

    void Open(BaseUIController hub)
    {
        if (!calendar.IsAnyEventActive() || calendar.currentEvent is not { } season) return;
        if (season.isDeltaDNAPopup)
        {
            AnalyticsController.instance.ReportDecisionPoint(season.deltaDNAPopupDecisionPoint, 0);
            if (hub.MainScreen.EventButton is { } pressed) pressed.IsUnlocked = false;
        }
        else if (season.popupContentPath.Length > 0) hub.Popup<EventPopUp>().Open(season);
        else ShopFront.Charity?.Invoke(season.IsActive);
    }

    void Setup() => button?.Setup();

    void Begin()
    {
        Setup();
        GlobalEventNotificationCenter.Instance.OnEventStart.Invoke(new(GlobalEventType.Default, GlobalEventNotificationCenter.Instance.Extras()));
    }

    void End()
    {
        Setup();
        if (UIController.Current?.KnownPopup<EventPopUp>() is { IsVisible: true } open) open.Exit(true);
        GlobalEventNotificationCenter.Instance.OnEventEnd.Invoke(new(GlobalEventType.Default, GlobalEventExtras.ValentineHearts));
    }

    void WhenBought(string product)
    {
        Setup();
        if (UIController.Current?.KnownPopup<EventPopUp>() is not { IsVisible: true } open) return;
        if (IAPController.IsSoldOut(product)) open.Exit(true); else open.Refresh();
    }

    // The season's chests -------------------------------------------------------------------------------------------------

    public override void Settle(HospitalAreasMapController map, Save? save)
    {
        calendar.Initialize();
        moving?.Stop();
        moving = Run(MoveIn(map));
    }

    /// <summary>Places the chests once the player's own hospital has been loaded. There are no chests during visits.</summary>
    IEnumerator<float> MoveIn(HospitalAreasMapController map)
    {
        while (!AreaMapController.HomeMapLoaded) yield return Routines.NextFrame;
        chests.Initialize(map, calendar.IsAnyEventActive() ? calendar.currentEvent : null);
    }

    public override void Clear()
    {
        moving?.Stop();
        chests.RemoveAllChests();
    }

    public override void Read(Arrival arrival) => chests.Load(arrival.Save.lastGameEventChestSpawnTime, arrival.Save.gameEventChestsCount);

    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.EventChests, WriteOnVisit)];

    public override void WriteOnVisit(Save save) => (save.lastGameEventChestSpawnTime, save.gameEventChestsCount) = (chests.LastSpawnTime, chests.ChestsCount);

    // Trying it -----------------------------------------------------------------------------------------------------------

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
        BaseGameEventInfo.All.Where(static season => season.popupContentPath.Length > 0)
            .Select(static season =>
                ($"season-{season.type.ToString().ToLowerInvariant()}",
                    (Action<BaseUIController>)(hub => WithPrices(() => hub.Popup<EventPopUp>().Open(season)))));

    static void WithPrices(Action open)
    {
        open();
        IAPController.instance.onIapInitialized += () => UIController.Current?.KnownPopup<EventPopUp>()?.Refresh();
        _ = IAPController.instance.Initialize();
    }

    public override void Teach(PlayVocabulary plays) =>
        plays.AddTarget("season-chest", _ => chests.Chests.Count > 0 ? chests.Chests[0].Position
            : throw new PlayFailure("there is no seasonal chest on the map"));
}
