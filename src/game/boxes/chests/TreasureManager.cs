using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Boxes;

/// <summary>
/// Places treasure chests on the site, even in other players' hospitals. After one has been opened, there is usually a wait before the next one
/// appears.
/// </summary>
public sealed class TreasureManager : Component
{
    const int FirstLevel = 2;

    static readonly ParticleStyle Puff = new()
    {
        Burst = 16, Shape = ParticleShape.Star, Lifetime = new(0.4f, 0.9f), Speed = new(0.8f, 2.2f), Spread = 0.8f, SpawnRadius = 0.3f, Gravity = 2,
        Size = new(0.10f, 0.22f),
        Colours = [Palette.Gold, Palette.GoldLight, Palette.White], IsInFront = true,
    };

    static readonly ParticleStyle Glitter =
        Puff with
        {
            Burst = 0,
            ParticlesPerSecond = 5,
            Lifetime = new(0.7f, 1.4f),
            Speed = new(0.2f, 0.7f),
            Gravity = -0.4f,
            SpawnRadius = 0.55f,
            Size = new(0.22f, 0.42f)
        };

    readonly BalanceableInt interval = BalanceableFactory.CreateTreasureChestSpawnCooldownBalanceable();
    StoredTime lastOpened = 0;
    long lastTreasureTime { get => lastOpened.GetValidPastTime(Now); set => lastOpened = value; }

    static long Now => ServerTime.time.GetUnixServerTime();

    /// <summary>Whether chests may contain diamonds. The remote settings decide this.</summary>
    public static bool DiamondsFromTreasureChest { get => switches.Value.IsOn; private set => switches.Value.IsOn = value; }

    sealed class Switch { public bool IsOn; }
    static readonly PerRun<Switch> switches = new(static () => new());

    public static void SetupDiamondFromTreasureChest(IReadOnlyDictionary<string, object?> parameters)
    {
        if (parameters.TryGetValue("diamondsFromChest", out var value))
            DiamondsFromTreasureChest = SaveText.TryParse(value?.ToString(), out int number) && number != 0;
    }

    public SceneObject? Treasure { get; private set; }

    public string Save() => SaveText.Join(';', lastTreasureTime);

    /// <summary>Loads the time at which the last chest was opened. If it isn't known, there is no wait for the next one.</summary>
    public void Load(string? text) => lastTreasureTime = SaveText.TryParse(text, out long time) ? time : 0;

    public void OnLoad(HospitalAreasMapController map)
    {
        HideTreasure();
        if (Now - lastTreasureTime >= interval.GetBalancedValue() && Game.Instance.gameState().GetHospitalLevel() >= FirstLevel)
            ShowTreasure(map);
    }

    /// <summary>Places a chest, unless there already is one or there is no free spot.</summary>
    public void ShowTreasure(HospitalAreasMapController map)
    {
        if (Treasure.IsAlive() || map.TreasureSpots.TakeFreeSpot() is not { } spot) return;
        var chest = Treasure = new SceneObject("Treasure", Object) { Position = spot.Position };
        chest.Add(new StillModel(PrizeBoxModels.Get(PrizeBoxModels.TreasureChest)));
        chest.Add(new BoxCollider { Size = new Vector3(1, 0.8f, 1), Centre = new Vector3(0, 0.4f, 0) });
        chest.Add(new TreasureClicker(this));
        chest.Add<SpecialObjectController>();
        new SceneObject("Glitter", chest) { Position = new Vector3(0, 0.4f, 0) }.Add(new Particles(Glitter));
    }

    public void HideTreasure()
    {
        Treasure?.Destroy();
        Treasure = null;
    }

    /// <summary>Called when the chest is tapped. Removes the chest and gives the player its contents in the same step of the game.</summary>
    public void TreasureClick()
    {
        if (!Treasure.IsAlive()) return;
        new SceneObject("Puff", Object) { Position = Treasure!.Position + new Vector3(0, 0.4f, 0) }.Add(new Particles(Puff) { DestroysObject = true });
        HideTreasure();
        lastTreasureTime = Now;
        var prizes = CasePrizeGenerator.PrepareCasePrizeForTreasure(DiamondsFromTreasureChest);
        foreach (var gift in prizes) gift.Collect(updateCounter: false);
        var isVisit = VisitingController.Visiting;
        var isWise = VisitingController.Visiting && SaveLoadController.SaveState.ID == VisitingController.WiseSaveID;
        if (isWise) DailyTask.ReportProgress(DailyTask.DailyTaskType.DoctorWiseTreasure);
        DailyTask.ReportProgress(isVisit ? DailyTask.DailyTaskType.FindTreasureChestsWhenVisiting : DailyTask.DailyTaskType.FindTreasureChests);
        SaveSynchronizer.Instance.InstantSave();
        SoundsController.Instance.PlayPoof();
        AnalyticsController.instance.ReportTreasure(isVisit, isWise);
        NotificationCenter.Instance.TreasureClicked.Invoke(new BaseNotificationEventArgs());
        new PrizeBox(Texts.Get("UNBOXING_TREASURE"), PrizeBoxes.ChestName, prizes)
        {
            Closed = static () => NotificationCenter.Instance.TreasureCollected.Invoke(new BaseNotificationEventArgs()),
        }.Show();
    }

    sealed class TreasureClicker(TreasureManager manager) : SuperObject
    {
        protected override void OnClick() => manager.TreasureClick();
    }
}
