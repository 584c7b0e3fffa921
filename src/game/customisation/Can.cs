using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Customising;
using Wendmoor.Platform.World;

namespace Wendmoor.Hospital;

/// <summary>
/// A can of paint from the drawer. The player drops it on a floor to paint that part of the hospital, such as the laboratory. A new colour has to
/// be paid for first.
/// </summary>
public sealed class Can : RotatableWithoutAddToMap
{
    static Customisation Customisation => AllFeatures.Get<Customisation>();

    CanInfo PaintInfo => (CanInfo)info.infos;

    public override bool KeepsDrawerClosed => keepsDrawerClosed;

    /// <summary>
    /// Whether the drawer stays closed after the can has been dropped. This is the case if the can was used, or if the game is offering missing
    /// coins or diamonds.
    /// </summary>
    bool keepsDrawerClosed;

    /// <summary>The can's model. A red copy replaces it while the can is over something that can't be painted.</summary>
    SceneObject? model;

    public override void AddToMap()
    {
        base.AddToMap();
        UpdateModel();
    }

    public override void MoveTo(int x, int y)
    {
        base.MoveTo(x, y);
        UpdateModel();
    }

    public override void MoveTo(int x, int y, Rotation beforeRotation)
    {
        base.MoveTo(x, y, beforeRotation);
        UpdateModel();
    }

    void UpdateModel()
    {
        if (model is null) (model = new SceneObject("can", Object)).Add(new MovingShapeModel(Art.BuildableModels.Find(Tag)!.GetShape(0).UnculledShape));
        model.Active = !IsDummy;
    }

    public override void StopDragging()
    {
        if (!IsDummy) Buy(static _ => { }, afterMissingResources: false);
        else
        {
            BaseGameState.Display.ShowMessage(Toast.NothingToPaint);
            base.StopDragging();
        }
    }

    /// <param name="OnSuccess">Called when the floor has been painted. The argument is true if the player already owned the colour.</param>
    public override void Buy(Action<bool> OnSuccess, bool afterMissingResources, Action? OnFailure = null)
    {
        if (!this.IsAlive()) return;
        switch (PaintInfo.GetPossession(IndoorAreaBelow))
        {
            case Possession.InUse:
                BaseGameState.Display.ShowMessage(Texts.Get("FLOOR_COLOR_EXIST", Texts.Get(PaintInfo.ShopTitle)));
                RemoveAndReportFailure(OnFailure);
                break;
            case Possession.Ready: PaintFloor(OnSuccess, wasOwned: true); break;
            case var _ when PaintInfo.cost > 0: BuyForCoins(OnSuccess, OnFailure); break;
            case var _ when PaintInfo.costInDiamonds > 0: BuyForDiamonds(OnSuccess, afterMissingResources, OnFailure); break;
            default: RemoveAndReportFailure(OnFailure); break;
        }
    }

    void BuyForCoins(Action<bool> OnSuccess, Action? OnFailure)
    {
        var experience = AlgorithmHolder.GetExpForBuingPaint(Customisation.BoughtColourCount);
        var offer = new CoinOffer(PaintInfo.GetPriceInCoins(owned: 0), EconomySource.FloorColorAfterMissing, Tag)
        {
            SpentAmountPosition = SplashPosition,
            Retry = () => Buy(OnSuccess, afterMissingResources: true, OnFailure),
            OnDeclined = () =>
            {
                base.StopDragging();
                Controller.ReopenDrawerIfUseful();
            },
            Deliver = () =>
            {
                PaintFloor(OnSuccess, wasOwned: false);
                Game.Instance.gameState().Give(new Gift(ResourceType.Exp, experience, MapPosition: SplashPosition), EconomySource.FloorColor, Tag);
            },
        };
        // If the player can't afford the colour, the can stays where it is while the game offers the missing coins.
        keepsDrawerClosed |= !offer.IsAffordable;
        if (!offer.Buy()) OnFailure?.Invoke();
    }

    void BuyForDiamonds(Action<bool> OnSuccess, bool afterMissingResources, Action? OnFailure)
    {
        var offer = new DiamondOffer(PaintInfo.costInDiamonds, afterMissingResources ? EconomySource.FloorColorAfterMissing : EconomySource.FloorColor, Tag)
        {
            IsValid = static () => true,
            SpentAmountPosition = SplashPosition,
            BeforeShopOpens = Controller.ReopenDrawerAfterShop,
            Deliver = () =>
            {
                Customisation.Data.PremiumFloorColorCounter++;
                PaintFloor(OnSuccess, wasOwned: false);
            },
        };
        if (!offer.IsAffordable)
        {
            // The drawer only reopens when the player has left the shop.
            keepsDrawerClosed = true;
            RemoveAndReportFailure(OnFailure);
        }
        offer.Buy();
    }

    void RemoveAndReportFailure(Action? OnFailure)
    {
        base.StopDragging();
        OnFailure?.Invoke();
    }

    void PaintFloor(Action<bool> OnSuccess, bool wasOwned)
    {
        keepsDrawerClosed = true;
        ShowSplash();
        Customisation.PaintFloor(map, IndoorAreaBelow, PaintInfo, position);
        base.StopDragging();
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
        OnSuccess(wasOwned);
    }

    Vector3 SplashPosition => new(position.x, 0.5f, position.y);

    void ShowSplash()
    {
        var colour = FloorPaints.Find(Tag) ?? Palette.White;
        new SceneObject("splash", map.Object) { Position = new Vector3(position.x, 0.15f, position.y) }.Add(new Particles(new ParticleStyle
        {
            Burst = 34, Shape = ParticleShape.Disc, Lifetime = new(0.4f, 0.9f), Speed = new(1.2f, 3.2f), Spread = 0.75f, SpawnRadius = 0.2f, Gravity = 7,
            Size = new(0.10f, 0.30f),
            Colours = [colour, Palette.Lighten(colour, 0.3f), Palette.Darken(colour, 0.06f)],
        })
        { DestroysObject = true });
        SoundsController.Instance.PlayMagicPoof();
    }
}
