using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

// Lets the player buy land.
public abstract partial class AreaMapController
{
    GroundMark? expandBorders;
    Routine? borderTimer;

    public IMapArea? SelectedLand { get; private set; }
    protected HospitalArea SelectedArea { get; private set; } = HospitalArea.Patio;

    /// <summary>
    /// Whether the player gets land for free, except in the laboratory. The tutorial uses this to give away a piece of land for the clinic.
    /// </summary>
    public bool ExpansionIsFree { get; set; }

    void SelectLand(Vector2i tile)
    {
        if (SelectedLand is not null) HideTransformBorder();
        SelectedLand = null;
        SelectedArea = HospitalArea.Patio;
        if (VisitingMode) return;
        foreach (var (kind, area) in areas)
            if (area.CheckAreaOfPoint(tile) is { } land)
            {
                SelectedLand = land;
                var isForSale = !RequiredLevelTooLow() && land.CanBuy();
                if (isForSale) SoundsController.Instance.PlayButtonClick2(); else SoundsController.Instance.PlayButtonClickInactive();
                if (RequiredLevelTooLow()) ShowMessage();
                else
                {
                    SelectedArea = kind;
                    if (!isForSale) BaseGameState.Display.ShowMessage(Toast.LandNotAdjacent);
                    else BaseGameState.Display.OfferLand(land);
                }
                ShowExpandBorder(land.GetRectPos(), land.GetRectSize());
                return;
            }
    }

    public virtual bool RequiredLevelTooLow() => Game.Instance.gameState().GetHospitalLevel() < 6;

    /// <summary>Tells the player at which level land can be bought.</summary>
    public virtual void ShowMessage() => BaseGameState.Display.ShowMessage(Toast.LandComesLater);

    // The outline of the chosen land --------------------------------------------------------------------------------------

    public void ShowExpandBorder(Vector3 pos, Vector3 scale)
    {
        if (!expandBorders.IsAlive())
            expandBorders = new SceneObject("expand border", Object).Add(new GroundMark { IsInFront = true, Width = 0.14f });
        var (leftEdge, frontEdge) = (pos.X - 0.5f - scale.X, pos.Z - 0.5f);
        expandBorders.Line.Clear();
        expandBorders.Line.AddRange([new(leftEdge, frontEdge), new(leftEdge + scale.X, frontEdge), new(leftEdge + scale.X, frontEdge + scale.Z),
            new(leftEdge, frontEdge + scale.Z)]);
        expandBorders.Object.Active = true;
        borderTimer?.Stop();
        borderTimer = Routines.RunAfter(1.5f, HideTransformBorder);
    }

    public void HideTransformBorder()
    {
        if (expandBorders.IsAlive()) expandBorders.Object.Active = false;
    }

    // The purchase --------------------------------------------------------------------------------------------------------

    /// <summary>If the selected land is for sale, buys it or offers the missing coins. Returns whether the land was bought immediately.</summary>
    public bool ConfirmPurchase(Action? onBought, Action? onResigned)
    {
        if (SelectedLand is not { } land || !land.CanBuy())
        {
            onResigned?.Invoke();
            return false;
        }
        var price = GetLandPrice(land);
        var coins = Game.Instance.gameState().GetCoinAmount();
        if (coins >= price)
        {
            OnCanBuy(onBought, land, price);
            return true;
        }
        BaseGameState.Display.ShowMessage(Toast.TooFewCoins);
        BaseGameState.Display.OfferMissingResources(new MissingResources(coins: price - coins) { IsStillNeeded = () => SelectedLand == land && land.CanBuy() },
            () => ConfirmPurchase(onBought, onResigned), () => onResigned?.Invoke());
        return false;
    }

    public int GetLandPrice(IMapArea land) =>
        ExpansionIsFree && land.GetExpansionType() != ExpansionType.Lab ? 0
        : DiamondCostCalculator.GetExpansionCost(land.GetExpansionType(), tutorialMode: false);

    void OnCanBuy(Action? onBought, IMapArea land, int price)
    {
        var player = Game.Instance.gameState();
        var isLab = land.GetExpansionType() == ExpansionType.Lab;
        AddBoughtLand(areas[SelectedArea], land);
        SelectedLand = null;
        if (price > 0) player.RemoveCoins(price, GetEconomySource(land.GetExpansionType()));
        ProgressEvents.Report(new AreaExpanded(isLab ? HospitalArea.Laboratory : ToLocalArea(HospitalArea.Hospital)));
        NotificationCenter.Instance.HospitalRoomsExpanded.Invoke(new HospitalRoomsExpandedEventArgs());
        CelebrateNewLand(land, price);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.ExpandHospital);
        onBought?.Invoke();
    }

    void CelebrateNewLand(IMapArea land, int price)
    {
        var corner = land.GetRectStartPoint();
        var size = land.GetRectSize();
        var middle = corner + (size - new Vector3(1, 0, 1)) / 2;
        MoveCameraTo(middle);
        Routines.RunAfter(CameraMoveSeconds, () =>
        {
            if (!this.IsAlive()) return;
            new SceneObject("new land", Object) { Position = middle }.Add(new Particles(Confetti) { DestroysObject = true });
            SoundsController.Instance.PlayMagicPoof();
        });
        BaseGameState.Display.ShowSpentAmount(middle, price, Icons.Coin, delay: CameraMoveSeconds);
        var reward = new Gift(ResourceType.Exp, Math.Clamp(price / 100, 2, 999)) { Delay = CameraMoveSeconds, MapPosition = middle };
        Game.Instance.gameState().Give(reward, GetEconomySource(land.GetExpansionType()));
    }

    static readonly ParticleStyle Confetti = new()
    {
        Shape = ParticleShape.Disc, Burst = 60, SpawnRadius = 2, Lifetime = new(0.8f, 1.6f), Speed = new(2, 5), Spread = 0.5f, Gravity = 5,
        Size = new(0.1f, 0.22f),
        Colours = [Palette.Sun, Palette.Coral, Palette.Mint, Palette.Blue, Palette.Violet], IsInFront = true,
    };

    static EconomySource GetEconomySource(ExpansionType type) => type switch
    {
        ExpansionType.Lab => EconomySource.ExpandLab,
        ExpansionType.MaternityClinic => EconomySource.ExpandMaternityClinic,
        _ => EconomySource.ExpandHospital,
    };

    protected static void AddBoughtLand(GameArea area, IMapArea land)
    {
        foreach (var rect in land.GetRectangles()) area.AddRect(rect);
        area.Buy(land);
    }
}
