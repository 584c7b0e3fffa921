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
    static Customisation Looks => AllFeatures.Of<Customisation>();

    CanInfo Paint => (CanInfo)info.infos;

    public override bool StaysWhereItIsUsed => isLeftHere;

    /// <summary>
    /// Whether the drawer stays closed after the can has been dropped. This is the case if the can was used, or if the game is offering missing
    /// coins or diamonds.
    /// </summary>
    bool isLeftHere;

    /// <summary>The can's model. A red copy replaces it while the can is over something that can't be painted.</summary>
    SceneObject? shown;

    public override void AddToMap()
    {
        base.AddToMap();
        Show();
    }

    public override void MoveTo(int x, int y)
    {
        base.MoveTo(x, y);
        Show();
    }

    public override void MoveTo(int x, int y, Rotation beforeRotation)
    {
        base.MoveTo(x, y, beforeRotation);
        Show();
    }

    void Show()
    {
        if (shown is null) (shown = new SceneObject("can", Object)).Add(new MovingShape(Art.Looks.Of(Tag)!.At(0).Whole));
        shown.Active = !IsDummy;
    }

    public override void StopDragging()
    {
        if (!IsDummy) Buy(static _ => { }, false);
        else
        {
            BaseGameState.Display.Say(Toast.NothingToPaint);
            base.StopDragging();
        }
    }

    /// <param name="OnSuccess">Called when the floor has been painted. The argument is true if the player already owned the colour.</param>
    public override void Buy(Action<bool> OnSuccess, bool afterMissingResources, Action? OnFailure = null)
    {
        if (!this.IsAlive()) return;
        switch (Paint.PossessionIn(UsedOn))
        {
            case Possession.InUse:
                BaseGameState.Display.Say(Texts.Get("FLOOR_COLOR_EXIST", Texts.Get(Paint.ShopTitle)));
                GiveUp(OnFailure);
                break;
            case Possession.Ready: Pour(OnSuccess, wasOwned: true); break;
            case var _ when Paint.cost > 0: BuyForCoins(OnSuccess, OnFailure); break;
            case var _ when Paint.costInDiamonds > 0: BuyForDiamonds(OnSuccess, afterMissingResources, OnFailure); break;
            default: GiveUp(OnFailure); break;
        }
    }

    void BuyForCoins(Action<bool> OnSuccess, Action? OnFailure)
    {
        var experience = AlgorithmHolder.GetExpForBuingPaint(Looks.BoughtColours);
        var offer = new CoinOffer(Paint.PriceInCoins(0), EconomySource.FloorColorAfterMissing, Tag)
        {
            SpentAt = Above,
            Again = () => Buy(OnSuccess, true, OnFailure),
            Resigned = () =>
            {
                base.StopDragging();
                Controller.GoOnInDrawer();
            },
            Deliver = () =>
            {
                Pour(OnSuccess, wasOwned: false);
                Game.Instance.gameState().Give(new Gift(ResourceType.Exp, experience, From: Above), EconomySource.FloorColor, Tag);
            },
        };
        // If the player can't afford the colour, the can stays where it is while the game offers the missing coins.
        isLeftHere |= !offer.IsAffordable;
        if (!offer.Take()) OnFailure?.Invoke();
    }

    void BuyForDiamonds(Action<bool> OnSuccess, bool afterMissingResources, Action? OnFailure)
    {
        var offer = new DiamondOffer(Paint.costInDiamonds, afterMissingResources ? EconomySource.FloorColorAfterMissing : EconomySource.FloorColor, Tag)
        {
            Stands = static () => true,
            SpentAt = Above,
            MakeWay = Controller.ComeBackFromShop,
            Deliver = () =>
            {
                Looks.Data.PremiumFloorColorCounter++;
                Pour(OnSuccess, wasOwned: false);
            },
        };
        if (!offer.IsAffordable)
        {
            // The shop opens now, and the drawer reopens when the player has left the shop.
            isLeftHere = true;
            GiveUp(OnFailure);
        }
        offer.Take();
    }

    void GiveUp(Action? OnFailure)
    {
        base.StopDragging();
        OnFailure?.Invoke();
    }

    void Pour(Action<bool> OnSuccess, bool wasOwned)
    {
        isLeftHere = true;
        Splash();
        Looks.PaintFloor(map, UsedOn, Paint, position);
        base.StopDragging();
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
        OnSuccess(wasOwned);
    }

    Vector3 Above => new(position.x, 0.5f, position.y);

    void Splash()
    {
        var colour = FloorPaints.Of(Tag) ?? Palette.White;
        new SceneObject("splash", map.Object) { Position = new Vector3(position.x, 0.15f, position.y) }.Add(new Particles(new ParticleLook
        {
            Burst = 34, Shape = ParticleShape.Disc, Life = new(0.4f, 0.9f), Speed = new(1.2f, 3.2f), Spread = 0.75f, Reach = 0.2f, Gravity = 7,
            Size = new(0.10f, 0.30f),
            Colours = [colour, Palette.Pale(colour, 0.3f), Palette.Deep(colour, 0.06f)],
        })
        { EndsObject = true });
        SoundsController.Instance.PlayMagicPoof();
    }
}
