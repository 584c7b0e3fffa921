using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Vip;

/// <summary>The building of the VIP ward, which stands beside the clinic and has a single bed.</summary>
public sealed class VipRoom() : ExternalRoom(ExternalRoomType.VIPRoom, LockedFeature.VIP)
{
    public VIPSystemManager VIPSystem { get; private set; } = null!;

    internal Bed Bed { get; private set; } = null!;

    internal VisualsUpgradeController LevelVisuals { get; private set; } = null!;

    protected override void OnCreated()
    {
        var furniture = Object.Find("Furniture")!;
        furniture.Get<StillModel>()?.Destroy();
        LevelVisuals = VipLevelModels.Create(Object, furniture, VipModels.GetWard);
        new SceneObject("Lift", furniture) { Position = new Vector3(3.1f, 0, -1.5f) }.Add(new StillModel(VipModels.Lift));
        Bed = new SceneObject("Bed", furniture) { Position = VipModels.BedPosition }.Add(new Bed(VipModels.SilkColour, quarterTurns: 0));
        // The lift's other door is in the wall of the clinic.
        var clinicLift = PeoplePlaces.Read().VIPspots[3];
        new SceneObject("Lift", Object.Parent) { Position = new Vector3(clinicLift.x + 0.74f, 0, clinicLift.y) }.Add(new StillModel(VipModels.Lift));
        VIPSystem = Object.Add(new VIPSystemManager { Building = this });
    }

    /// <summary>Takes the price and duration of the renovation from <see cref="VipWardConfig"/>, because they can be changed remotely.</summary>
    public override void Init()
    {
        var (currency, price) = VipWardConfigParser.GetVipUnlockCost();
        roomInfo = roomInfo with { RenovatingTimeSeconds = VipWardConfigParser.GetVipUnlockTime(), costResource = currency, RenovationCost = price };
        base.Init();
    }

    protected override void onInitEnabled()
    {
        // The VIP system is only started here if the player has just opened the finished ward. When a save is loaded, the VIP system is restored later.
        if (isJustUnwrapped) VIPSystem.HandleWardOpened();
        isJustUnwrapped = false;
    }

    bool isJustUnwrapped;

    protected override void OnClickWaitingForUser()
    {
        isJustUnwrapped = true;
        base.OnClickWaitingForUser();
    }

    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        if (IsOpened) VIPSystem.EmulateTime(timePassed);
    }

    protected override void OnClickEnabled()
    {
        if (VIPSystem.Bed is not { } bed) return;
        if (bed.Patient is not null) bed.ShowCard();
        else BaseGameState.Display.Show(hub => hub.Popup<VIPPopUp>().Open(VIPSystem));
    }
}

/// <summary>Creates the models of the VIP ward and the helipad, which look different at each level.</summary>
static class VipLevelModels
{
    public static VisualsUpgradeController Create(SceneObject owner, SceneObject parent, Func<int, StillShape> getShape)
    {
        // The model gets an object of its own, because showing a level activates the model's object, and the parent may have to stay hidden.
        var visual = new SceneObject("Look", parent).Add(new StillModel(getShape(0))).Object.Add(new SpriteRendererVisualController());
        return owner.Add(new VisualsUpgradeController
        {
            visualsPerLevel =
                [.. Enumerable.Range(0, VipModels.LevelCount)
                .Select(level => new LevelVisualsController(new VisualControllerSpritePair(visual, getShape(level))))],
        });
    }
}
