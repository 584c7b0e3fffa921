using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Lab;

/// <summary>The base class of the laboratory's storage buildings: the storage, the tank and the panacea collector. Players can upgrade them.</summary>
public abstract class ProductionRotatable : RotatableWithoutBuilding
{
    const int capacityPerLevel = 25;

    public int actualLvl { get; private set; } = 1;
    public int actualAmount { get; private set; }
    public int maximumAmount => GetAmountOnLevel(atNextLevel: false);

    public ProductionMachineInfo? infoz => GameData.Current.LaboratoryStores.Find(Tag);

    protected static bool IsVisiting => VisitingController.Visiting;

    public virtual int GetMaxLevel() => infoz is { Levels.Length: >= 2 } info ? info.Levels.Length : 1;

    /// <summary>Returns the building's capacity at the current level or at the next one.</summary>
    public virtual int GetAmountOnLevel(bool atNextLevel) =>
        GetLevelInfo(atNextLevel)?.Amount ?? capacityPerLevel * (actualLvl + (atNextLevel ? 1 : 0) + 1);

    public int GetCollectionRateOnLevel(bool atNextLevel) => GetLevelInfo(atNextLevel)?.CollectionRate ?? 0;

    protected StorageLevelAmount? GetLevelInfo(bool atNextLevel) =>
        infoz?.Levels is { Length: > 0 } levels ? levels[Math.Min(actualLvl + (atNextLevel ? 1 : 0), levels.Length - 1)] : null;

    /// <summary>Returns the index of the building's current look.</summary>
    public int GetVisualLevel() => GetVisualLevelAt(actualLvl);

    int GetVisualLevelAt(int level) => Math.Max(Array.FindLastIndex(infoz?.VisualLevels ?? [], firstLevel => firstLevel <= level), 0);

    /// <summary>Returns the name of the building's model. Pictures of the building are found by the same name.</summary>
    public string GetModelName(bool atNextLevel = false) => BuildableModels.GetStageTag(Tag, GetVisualLevelAt(actualLvl + (atNextLevel ? 1 : 0)));

    public void SetLevel(int lvl)
    {
        actualLvl = Math.Clamp(lvl, 0, GetMaxLevel());
        UpdateModel();
    }

    public virtual void SetActualAmount(int amount)
    {
        actualAmount = Math.Max(amount, 0);
        SetIndicator();
    }

    // Upgrades and saving -------------------------------------------------------------------------------------------------

    /// <summary>
    /// Called when the player upgrades the building during a visit to another hospital. An override can return true and apply the upgrade later,
    /// when the player's own hospital is loaded.
    /// </summary>
    protected virtual bool TryDeferUpgrade(int byLevel) => false;

    protected virtual EconomySource UpgradeSource => EconomySource.ElixirStorageUpgrade;

    protected virtual int UpgradeExp => 5 * actualLvl - 8;

    public void Upgrade(int byLevel)
    {
        byLevel = Math.Min(byLevel, GetMaxLevel() - actualLvl);
        if (byLevel <= 0)
        {
            Log.Info("canno't upgrade");
            return;
        }
        SetLevel(actualLvl + byLevel);
        // If several levels are added at once, each of them earns as much experience as the highest one.
        if (!IsVisiting || !TryDeferUpgrade(byLevel))
            for (var i = 0; i < byLevel; i++) AddExp();
        AnalyticsController.instance.ReportBuilding(AnalyticsBuildingAction.Upgrade, Tag, area, buildingLevel: actualLvl);
        SetIndicator();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.StorageUpgraded);
    }

    void AddExp() =>
        Game.Instance.gameState().Give(new Gift(ResourceType.Exp, UpgradeExp) { Delay = 0.5f, MapPosition = Object.WorldPosition }, UpgradeSource, Tag);

    // The text of a saved building ends with a semicolon, the level and the amount, for example ";3/41".

    public string SaveLevelToString() => SaveText.Join('/',
        Checkers.CheckedAmount(actualLvl, 0, GetMaxLevel(), Tag + " level: "), Checkers.CheckedAmount(SavedAmount, 0, int.MaxValue, Tag + " currentAmount: "));

    protected virtual int SavedAmount => actualAmount;

    public override string SaveToString() => $"{base.SaveToString()};{SaveLevelToString()}";

    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        base.LoadFromString(str, timePassed, actionsDone);
        LoadLevelFromString(str.Split(';').ElementAtOrDefault(1));
    }

    /// <summary>Reads the level and the amount. If the text is missing or can't be read, the building is at level 1 and empty.</summary>
    public virtual void LoadLevelFromString(string? text)
    {
        var level = 1;
        var amount = 0;
        if (!string.IsNullOrEmpty(text) && !TryReadLevel(text, out level, out amount))
            Log.Warning($"{Tag}: cannot read \"{text}\"; it starts at level 1.");
        SetLevel(level);
        SetActualAmount(amount);
    }

    internal static bool TryReadLevel(string text, out int level, out int amount)
    {
        level = 1;
        amount = 0;
        if (text.Split('/') is not [var savedLevel, var savedAmount] || !SaveText.TryParse(savedLevel, out int readLevel)
            || !SaveText.TryParse(savedAmount, out int readAmount)) return false;
        level = readLevel;
        amount = readAmount;
        return true;
    }

    // Looks ---------------------------------------------------------------------------------------------------------------

    public override void AddToMap()
    {
        base.AddToMap();
        UpdateModel();
        SetIndicator();
    }

    void UpdateModel()
    {
        if (isoObj?.GameObject is { IsDestroyed: false } modelObject && modelObject.Get<StillModel>() is { } building
            && BuildableModels.Find(GetModelName()) is { } look)
            building.Shape = look.GetShape((int)actualRotation);
    }

    public void SetIndicator() => SetIndicator((float)actualAmount / Math.Max(maximumAmount, 1));

    /// <summary>Whether the building supplies the probe tables. If so, its gauge doesn't warn the player when the building is full.</summary>
    protected virtual bool HasNeutralGauge => false;

    /// <summary>Shows on the building how full it is.</summary>
    public void SetIndicator(float fullness)
    {
        if (isoObj?.GameObject is not { IsDestroyed: false } modelObject) return;
        (modelObject.Get<FillGauge>() ?? modelObject.Add<FillGauge>()).Show(ProductionMachineInfo.GetIndicatorForPercent(fullness), HasNeutralGauge);
    }

    public override void OnClickWorking()
    {
        if (UIController.Current is { IsDrawerOpen: true }) return;
        base.OnClickWorking();
        OpenScreen();
    }

    protected virtual void OpenScreen() { }
}
