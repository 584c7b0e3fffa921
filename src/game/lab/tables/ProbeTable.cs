using System.Globalization;

namespace Wendmoor.Lab;

/// <summary>The state of a probe table. Saves contain the names of these values.</summary>
public enum TableState { empty = 0, producing = 1, waitingForUser = 2 }

/// <summary>An object that begins to make an elixir when the player drags the elixir over it. This uses up panacea.</summary>
public interface IFillable { bool Fill(Vector2i position, MedicineRef medicine); }

/// <summary>An object whose finished product is collected when the player drags the collecting tool over it.</summary>
public interface ICollectable { bool Collect(Vector2i position); }

/// <summary>
/// A table with test tubes, in which panacea becomes a base elixir. The finished elixir stays there until the player collects it. The player can
/// fill or empty many tables with a single drag.
/// </summary>
public sealed partial class ProbeTable : RotatableWithoutBuilding, IFillable, ICollectable, IMedicineSource
{
    public const string ObjectTag = "ProbTab";
    const int TableCountForNewspaper = 20;

    ProbeTableHover? hover => GetOpenHover<ProbeTableHover>();

    public MedicineRef? producedElixir { get; private set; }
    public TableState tableState { get; private set; }

    WorkTimer? brewTimer;

    /// <summary>The total time that the elixir takes, in seconds.</summary>
    public float ProductionTime { get; private set; }
    public float ProductionTimeLeft
    {
        get => (float)(brewTimer?.SecondsLeft ?? 0);
        private set => (brewTimer ??= new(() => ProductionTime)).StartWithSecondsLeft(value);
    }

    public bool IsReadyToCollect() => tableState == TableState.waitingForUser;
    public bool ReadyToFill() => tableState == TableState.empty && state == State.working;
    public TableState GetTableState() => tableState;
    public override bool HasFinishedElixir => IsReadyToCollect();
    public override bool HasReadyMedicine(MedicineRef medicine) => IsReadyToCollect() && medicine.Equals(producedElixir);

    public double? GetSecondsUntilReady(MedicineRef medicine, int amount) =>
        amount == 1 && tableState == TableState.producing && medicine.Equals(producedElixir) ? ProductionTimeLeft : null;

    // On the map ----------------------------------------------------------------------------------------------------------

    /// <summary>Registers the table, so that the tools can find it. Called when the table has been placed on the map or loaded.</summary>
    public override void StartBuilding()
    {
        if (ProbeTableTool.fillable.Contains(this)) return;
        ProbeTableTool.fillable.Add(this);
        ProbeTableTool.collectable.Add(this);
        if (ProbeTableTool.fillable.Count > TableCountForNewspaper && !map.VisitingMode
            && !TutorialStatus.Progress.IsNonLinearStepCompleted(StepTag.NL_newspaper_probe_tables))
            NotificationCenter.Instance.TwentyProbeTables.Invoke(new BaseNotificationEventArgs());
    }

    public override void IsoDestroy()
    {
        if (producedElixir is { } elixir) MedicineBadgeHintsController.Get().RemoveMedInProduction(elixir);
        UnregisterFromTools();
        CloseHover();
        base.IsoDestroy();
    }

    protected override void OnDestroyed() => UnregisterFromTools();

    void UnregisterFromTools()
    {
        ProbeTableTool.fillable.Remove(this);
        ProbeTableTool.collectable.Remove(this);
    }

    public override void IsoUpdate()
    {
        base.IsoUpdate();
        if (tableState != TableState.producing) return;
        brewTimer?.Advance(Engine.Current.Clock.Delta);
        // If the table is being moved, the elixir only becomes ready when the table has been put down.
        if (!Anchored || !ProperlySet) return;
        ShowElixir();
        if (ProductionTimeLeft > 0) return;
        FinishBrewing();
        if (!map.VisitingMode) SoundsController.Instance.PlayElixirReady();
    }

    void FinishBrewing()
    {
        tableState = TableState.waitingForUser;
        ShowElixir();
        hover?.Refresh();
    }

    // What the tools do ---------------------------------------------------------------------------------------------------

    public bool Fill(Vector2i position, MedicineRef medicine)
    {
        if (tableState != TableState.empty || position != this.position || map.VisitingMode || TutorialStatus.Progress.IsBefore(StepTag.elixir_seed_text_after))
            return false;
        if (medicine.Entry is not BaseElixirInfo elixir || !GameState.Get().GetPanacea(elixir.PanaceaAmount))
        {
            BaseGameState.Display.ShowMessage(Toast.TooLittlePanacea);
            NotificationCenter.Instance.NotEnoughPanacea.Invoke(new BaseNotificationEventArgs());
            return false;
        }
        SoundsController.Instance.PlaySeedElixir();
        StartBrewing(medicine, elixir.ProductionTime);
        PlayBounce();
        BaseGameState.Display.ShowSpentAmount(Middle, elixir.PanaceaAmount, PanaceaIcon);
        NotificationCenter.Instance.ProductionStarted.Invoke(new ProductionStartedEventArgs());
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.ElixirSeeded);
        return true;
    }

    void StartBrewing(MedicineRef medicine, float seconds, float? secondsLeft = null)
    {
        tableState = TableState.producing;
        producedElixir = medicine;
        ProductionTime = seconds;
        ProductionTimeLeft = secondsLeft ?? seconds;
        MedicineBadgeHintsController.Get().AddSingleMedInProduction(medicine, amount: 1);
        ShowElixir();
    }

    /// <summary>Puts a finished elixir into an empty table without using up panacea.</summary>
    public void AddFinishedElixir(MedicineRef medicine)
    {
        if (!ReadyToFill() || medicine.Entry is not BaseElixirInfo elixir) return;
        StartBrewing(medicine, elixir.ProductionTime, secondsLeft: 0);
        FinishBrewing();
    }

    public bool Collect(Vector2i position)
    {
        if (tableState != TableState.waitingForUser || position != this.position || map.VisitingMode || producedElixir is not { } elixir) return false;
        var player = GameState.Get();
        if (!player.CanAddAmountForTankStorage(1))
        {
            CloseHover();
            BaseGameState.Display.OfferStorageUpgrade(isTank: true);
            return false;
        }
        // The table is emptied before the player receives the elixir, so that the elixir can't be collected twice if an error occurs after this.
        tableState = TableState.empty;
        producedElixir = null;
        ProductionTime = 0;
        ProductionTimeLeft = 0;
        SoundsController.Instance.PlayCollectElixir();
        MedicineBadgeHintsController.Get().RemoveMedInProduction(elixir);
        GiveMedicine(elixir, amount: 1, from: Middle, EconomySource.ProbeTable, delay: 1);
        player.UpdateExtraGift(Middle, isDoctor: false, SpecialItemTarget.Tank);
        HandlePickupParticle(Middle, isProbeTable: true);
        ShowSplash(elixir);
        PlayBounce();
        ShowElixir();
        var events = NotificationCenter.Instance;
        events.MedicineExistInStorage.Invoke(new MedicineExistInStorageEventArgs(elixir, player.GetCureCount(elixir)));
        ProgressEvents.Report(new ProductCollected(elixir));
        player.CuresCount.AddProducedElixirs(1);
        events.BluePotionsCollected.Invoke(new BluePotionsCollectedEventArgs());
        return true;
    }

    public int SpeedUpCost => DiamondCostCalculator.GetCostForAction(ProductionTimeLeft, ProductionTime);

    public void SpeedUpWithDiamonds(IDiamondTransactionMaker maker, Action onSuccess) =>
        new DiamondOffer(SpeedUpCost, EconomySource.SpeedUpProbeTable, Tag)
        {
            // The elixir may be ready before the player confirms the price. The offer then ends.
            IsValid = () => tableState == TableState.producing,
            SpentAmountPosition = Middle,
            Deliver = () =>
            {
                ProductionTimeLeft = 0;
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
                onSuccess();
            },
        }.Buy(maker);

    // The table's own part of the save is "empty/-" or, for example, "producing/BaseElixir(3)/45.00" if 45 seconds are left.

    public override string SaveToString()
    {
        var state = Checkers.CheckedTableState(tableState);
        return base.SaveToString() + ";" + (producedElixir is null ? $"{state}/-" : string.Create(CultureInfo.InvariantCulture,
            $"{state}/{Checkers.CheckedMedicine(producedElixir, Tag)}/{Checkers.CheckedAmount(ProductionTimeLeft, -1, ProductionTime, Tag + " productionTimeLeft: "):n2}"));
    }

    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        base.LoadFromString(str, timePassed, actionsDone);
        StartBuilding();
        if (str.Split(';') is not [_, var tableData, ..] || tableData.Split('/') is not [var saved, var elixir, .. var time]) return;
        if (!Enum.TryParse<TableState>(saved, out var savedState) || savedState is not (TableState.producing or TableState.waitingForUser)) return;
        // If the elixir can't be read, the table is empty, and the player can fill it again.
        if (MedicineRef.Parse(elixir) is not { Entry: BaseElixirInfo entry } medicine) return;
        var seconds = entry.ProductionTime;
        StartBrewing(medicine, seconds, WorkTimer.TryParse(time.ElementAtOrDefault(0), out var secondsLeft) ? (float)Math.Clamp(secondsLeft, 0, seconds) : 0);
        if (savedState == TableState.waitingForUser) FinishBrewing();
    }

    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        if (state == State.working) brewTimer?.CatchUp(timePassed);
    }
}
