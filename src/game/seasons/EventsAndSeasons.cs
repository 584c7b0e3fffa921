using Wendmoor.Art;
using Wendmoor.Events;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Seasons;

/// <summary>Special days, on which the economy changes for a while, and seasons such as Easter.</summary>
public sealed class EventsAndSeasons : Feature
{
    readonly GameEventsController seasons = new();
    readonly GameEventsChestsManager chests = new();
    EventButton? button;
    Routine? chestRoutine;

    public GameEventsChestsManager Chests => chests;

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings =>
        [(DecisionPoint.standardEventConfig, static parameters => _ = StandardEventsDeltaConfig.Fetch(parameters))];

    // The scene -----------------------------------------------------------------------------------------------------------

    public override void EnterScene(SceneObject scene)
    {
        GlobalEventNotificationCenter.Instance.GetCurrentExtras = () =>
            seasons.IsEventOfTypeActive(GameEventType.Valentine) ? GlobalEventExtras.ValentineHearts : GlobalEventExtras.Default;
        seasons.OnEventStarted += HandleSeasonStart;
        seasons.OnEventEnded += HandleSeasonEnd;
        BaseGameState.OnLevelUp += UpdateSeasonButton;
        IAPController.instance.ProductBought += HandlePurchase;
        RunUntilSceneEnds(AnnounceEvents());
    }

    public override void LeaveScene()
    {
        GlobalEventNotificationCenter.Instance.GetCurrentExtras = static () => GlobalEventExtras.Default;
        BaseGameState.OnLevelUp -= UpdateSeasonButton;
        IAPController.instance.ProductBought -= HandlePurchase;
        seasons.StopEndCheck();
    }

    /// <summary>
    /// Tells the other features when a special day begins, or when the player loads the hospital or reaches the required level on such a day.
    /// They are told again at each level-up, because some of the day's changes begin at higher levels.
    /// </summary>
    static IEnumerator<float> AnnounceEvents()
    {
        (StandardEventGeneralData? Day, int Level) announced = default;
        while (true)
        {
            yield return Routines.Seconds(1);
            (StandardEventGeneralData? Day, int Level) current = AreaMapController.HomeMapLoaded && StandardEventConfig.CanPlayerParticipateInAnyEvent()
                ? (StandardEventConfig.GetGeneralEventData(), Game.Instance.gameState().GetHospitalLevel())
                : default;
            if (current == announced) continue;
            if (announced.Day is { } previousDay && previousDay != StandardEventConfig.GetGeneralEventData()) Log.Info("OnEndEvent");
            announced = current;
            if (current.Day is not null) StandardEventConfig.OnActivate();
        }
    }

    // The season's button -------------------------------------------------------------------------------------------------

    public override void SetUpMainScreen(HospitalUIController hub)
    {
        hub.MainScreen.EventButton = hub.MainScreen.AddButton(HudPlace.Left, "Season", Theme.Violet, Icons.Gift, "EVENTS/SEASON", () => OpenSeasonOffer(hub));
        button = new EventButton(hub.MainScreen.EventButton, seasons);
    }

    void OpenSeasonOffer(BaseUIController hub)
    {
        if (!seasons.IsAnyEventActive() || seasons.currentEvent is not { } season) return;
        if (season.isDeltaDNAPopup)
        {
            AnalyticsController.instance.ReportDecisionPoint(season.deltaDNAPopupDecisionPoint, delay: 0);
            if (hub.MainScreen.EventButton is { } pressed) pressed.IsUnlocked = false;
        }
        else if (season.popupContentPath.Length > 0) hub.Popup<EventPopUp>().Open(season);
        else ShopFront.OpenCharityOffer?.Invoke(season.IsActive);
    }

    void UpdateSeasonButton() => button?.Setup();

    void HandleSeasonStart()
    {
        UpdateSeasonButton();
        GlobalEventNotificationCenter.Instance.OnEventStart.Invoke(new(GlobalEventType.Default, GlobalEventNotificationCenter.Instance.GetCurrentExtras()));
    }

    void HandleSeasonEnd()
    {
        UpdateSeasonButton();
        if (UIController.Current?.FindPopup<EventPopUp>() is { IsVisible: true } popup) popup.Exit();
        GlobalEventNotificationCenter.Instance.OnEventEnd.Invoke(new(GlobalEventType.Default, GlobalEventExtras.ValentineHearts));
    }

    void HandlePurchase(string product)
    {
        UpdateSeasonButton();
        if (UIController.Current?.FindPopup<EventPopUp>() is not { IsVisible: true } popup) return;
        if (IAPController.IsSoldOut(product)) popup.Exit(); else popup.Refresh();
    }

    // The season's chests -------------------------------------------------------------------------------------------------

    public override void SetUpSite(HospitalAreasMapController map, Save? save)
    {
        seasons.Initialize();
        chestRoutine?.Stop();
        chestRoutine = RunUntilSceneEnds(PlaceChests(map));
    }

    /// <summary>Places the chests once the player's own hospital has been loaded. There are no chests during visits.</summary>
    IEnumerator<float> PlaceChests(HospitalAreasMapController map)
    {
        while (!AreaMapController.HomeMapLoaded) yield return Routines.NextFrame;
        chests.Initialize(map, seasons.IsAnyEventActive() ? seasons.currentEvent : null);
    }

    public override void LeaveHospital()
    {
        chestRoutine?.Stop();
        chests.RemoveAllChests();
    }

    public override void Read(LoadContext context) => chests.Load(context.Save.lastGameEventChestSpawnTime, context.Save.gameEventChestsCount);

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.EventChests, WriteDataChangedByVisits)];

    public override void WriteDataChangedByVisits(Save save)
    {
        save.lastGameEventChestSpawnTime = chests.LastSpawnTime;
        save.gameEventChestsCount = chests.ChestsCount;
    }

    // Sample screens and play commands -------------------------------------------------------------------------------------

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
        BaseGameEventInfo.All.Where(static season => season.popupContentPath.Length > 0)
            .Select(static season =>
                ($"season-{season.type.ToString().ToLowerInvariant()}",
                    (Action<BaseUIController>)(hub => OpenWithPrices(() => hub.Popup<EventPopUp>().Open(season)))));

    static void OpenWithPrices(Action open)
    {
        open();
        IAPController.instance.onIapInitialized += () => UIController.Current?.FindPopup<EventPopUp>()?.Refresh();
        _ = IAPController.instance.Initialize();
    }

    public override void AddPlayCommands(PlayVocabulary plays) =>
        plays.AddTarget("season-chest", _ => chests.Chests.Count > 0 ? chests.Chests[0].Position
            : throw new PlayFailure("there is no seasonal chest on the map"));
}
