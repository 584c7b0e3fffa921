using System.Globalization;
using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Map;

// Handles the payment for the renovation, its progress, and its text in the save.
public abstract partial class ExternalRoom
{
    /// <summary>The end of the building's saved text, after its level. Only the playground uses it. Other buildings save it again unchanged.</summary>
    protected string extraSaveText = "";

    /// <summary>The tools that the renovation needs in addition to its price.</summary>
    protected virtual IReadOnlyList<(MedicineRef Item, int Amount)> RequiredItems => [];

    public bool LacksTools => externalHouseState == EExternalHouseState.waitingForRenew
        && RequiredItems.Any(static need => Game.Instance.gameState().GetCureCount(need.Item) < need.Amount);

    // Whether the building is still waiting to be paid for. Without this check, a double click on the button could pay twice.
    bool IsUnpaid() => this.IsAlive() && externalHouseState == EExternalHouseState.waitingForRenew;

    /// <summary>
    /// Pays for the renovation with coins and tools. If some of them are missing, the player can buy everything that is missing, and the
    /// renovation then begins.
    /// </summary>
    void RenewWithItems()
    {
        if (!IsUnpaid()) return;
        var player = Game.Instance.gameState();
        var source = EconomySource.RenewBuilding;
        var missingCoins = Math.Max(0, roomInfo.RenovationCost - player.GetCoinAmount());
        (int, MedicineDatabaseEntry)[] missingItems = [
            .. RequiredItems.Select(need => (Math.Max(0, need.Amount - player.GetCureCount(need.Item)), need.Item.Entry))
            .Where(static missing => missing.Item1 > 0)];
        if (missingCoins > 0 || missingItems.Length > 0)
        {
            BaseGameState.Display.OfferMissingResources(new MissingResources(coins: missingCoins, medicines: missingItems) { IsStillNeeded = IsUnpaid },
                confirmRenew,
                static () => { });
            return;
        }
        player.RemoveCoins(roomInfo.RenovationCost, source, updateCounter: true, GetBuildingTag());
        foreach (var (item, amount) in RequiredItems) player.GetCure(item, amount, source);
        BaseGameState.Display.ShowSpentAmount(PointAbove, roomInfo.RenovationCost, Icons.Coin);
        StartUnlocking();
    }

    public void confirmRenew()
    {
        if (RequiredItems.Count > 0)
        {
            RenewWithItems();
            return;
        }
        var price = roomInfo.RenovationCost;
        var source = EconomySource.RenewBuilding;
        if (roomInfo.costResource == ResourceType.Diamonds)
            new DiamondOffer(price, source, GetBuildingTag()) { IsValid = IsUnpaid, SpentAmountPosition = PointAbove, Deliver = StartUnlocking }.Buy();
        else if (!new CoinOffer(price, source, GetBuildingTag()) { IsValid = IsUnpaid, SpentAmountPosition = PointAbove, Deliver = StartUnlocking }.Buy()
            && IsUnpaid())
            BaseGameState.Display.ShowMessage(Toast.TooFewCoins);
    }

    Vector3 PointAbove => Object.WorldPosition + Vector3.UnitY;

    void StartUnlocking()
    {
        TimeFromRenovationStarts = 0;
        ExternalHouseState = EExternalHouseState.renewing;
        ShowRenovationStart();
        RenovationStarted();
        NotificationCenter.Instance.VipRoomStartedBuilding.Invoke(new BaseNotificationEventArgs());
        ProgressEvents.Report(new ObjectBuilt(roomInfo.roomName, ObjectiveRotatableEventArgs.EventType.StartBuilding, IsRenovation: true));
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.RenovationStarted);
        AnalyticsController.instance.ReportRenovate("renovateStart", GetBuildingTag());
    }

    protected override void OnFrame()
    {
        if (externalHouseState != EExternalHouseState.renewing) return;
        if (renovation is { IsFinished: false })
        {
            renovation.Advance(Engine.Current.Clock.Delta);
            return;
        }
        ExternalHouseState = EExternalHouseState.waitingForUser;
        ExternalBuildingHover.CloseFor(this);
        OnRenovationEnded();
    }

    protected virtual void RenovationStarted() { }
    protected virtual void OnRenovationEnded() { }

    /// <summary>The label in analytics reports for the diamonds that the player spends on finishing the renovation.</summary>
    protected virtual EconomySource SpeedUpSource => EconomySource.RenewBuilding;

    public virtual int GetSpeedUpCost() => DiamondCostCalculator.GetCostForAction(GetTimeToEndRenovation(), roomInfo.RenovatingTimeSeconds);

    public void BuyWithDiamonds(IDiamondTransactionMaker diamondTransactionMaker) =>
        new DiamondOffer(GetSpeedUpCost(), SpeedUpSource, GetBuildingTag())
        {
            IsValid = () => externalHouseState == EExternalHouseState.renewing,
            BeforeShopOpens = () => ExternalBuildingHover.CloseFor(this),
            SpentAmountPosition = PointAbove,
            Deliver = () =>
            {
                TimeFromRenovationStarts = roomInfo.RenovatingTimeSeconds;
                RotatableObject.ShowCelebrationParticles(PointAbove, Object.Parent, withDiamonds: true);
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
                ExternalBuildingHover.CloseFor(this);
            },
        }.Buy(diamondTransactionMaker);

    /// <summary>Called after the program has been paused. Advances the renovation by the time that has passed.</summary>
    public virtual void EmulateTime(TimePassedObject timePassed) => CatchUp(timePassed);

    void CatchUp(TimePassedObject timePassed)
    {
        if (externalHouseState == EExternalHouseState.renewing) renovation?.CatchUp(timePassed);
    }

    // Example: "renewing$30$0" means that the renovation has been going on for 30 seconds, and that the building's level is 0.
    public virtual string SaveToString() =>
        SaveText.Join('$', Checkers.CheckedExternalRoomState(externalHouseState), (int)TimeFromRenovationStarts, Math.Max(actualLevel, -1)) + extraSaveText;

    public virtual void LoadFromString(string? save, TimePassedObject saveTime)
    {
        actualLevel = 0;
        TimeFromRenovationStarts = 0;
        extraSaveText = "";
        var loadedState = EExternalHouseState.disabled;
        if (!string.IsNullOrEmpty(save))
        {
            if (save.Split('$', 4) is [var state, var seconds, var level, .. var more]
                && SaveText.TryParse(state, out loadedState) && SaveText.TryParse(seconds, out int time) && SaveText.TryParse(level, out int loadedLevel))
            {
                actualLevel = loadedLevel;
                TimeFromRenovationStarts = time;
                if (more is [var rest]) extraSaveText = "$" + rest;
            }
            else Log.Warning($"{GetBuildingTag()}: cannot read \"{save}\"; it starts locked.");
        }
        ExternalHouseState = loadedState;
        EmulateTime(saveTime);
    }

    // Saving as two lines, such as "Renovating" and "3600" -------------------------------------------------------------------

    // The names of the states in this two-line format, indexed by EExternalHouseState.
    static readonly string[] stateNames = ["Disabled", "WaitingForRenovation", "Renovating", "WaitingForUser", "Enabled"];

    protected List<string> WriteStateAndTime() =>
        [stateNames[(int)Checkers.CheckedExternalRoomState(ExternalHouseState)], ((int)TimeFromRenovationStarts).ToString(CultureInfo.InvariantCulture)];

    /// <summary>Reads the state even if the time can't be read, because a bad number must not cost the player a building that is paid for.</summary>
    protected void ReadStateAndTime(IReadOnlyList<string>? lines, TimePassedObject timePassed)
    {
        TimeFromRenovationStarts = lines?.ElementAtOrDefault(1) is { } seconds && SaveText.TryParse(seconds, out float secondsDone) && secondsDone > 0
            ? secondsDone : 0;
        var state = lines?.Count > 0 ? Array.IndexOf(stateNames, lines[0]) : 0;
        if (state < 0) Log.Warning($"{GetBuildingTag()}: \"{lines![0]}\" isn't a state; it starts locked.");
        ExternalHouseState = (EExternalHouseState)Math.Max(0, state);
        CatchUp(timePassed);
        // If the renovation time has already run out, finish the renovation now instead of in the next frame.
        if (ExternalHouseState == EExternalHouseState.renewing && GetTimeToEndRenovation() <= 0) ExternalHouseState = EExternalHouseState.waitingForUser;
    }
}
