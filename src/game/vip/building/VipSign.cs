using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Vip;

/// <summary>A place on the map where the player can open the upgrades of the VIP ward or the helipad. It shows a sign if an upgrade is possible.</summary>
public abstract class UpgradeSpot : SuperObjectWithVisiting
{
    const float Size = 44, CheckInterval = 1, ArrowSize = 62, JumpHeight = 12;

    Button? upgradeIndicator;
    Icon? tutorialArrow;
    CheckTimer checkTimer = new(CheckInterval);

    protected abstract bool IsHelipad { get; }
    protected abstract float Height { get; }

    static VipRoom? Building => HospitalAreasMapController.HospitalMap?.GetBuilding<VipRoom>();

    protected override void OnClick()
    {
        if (Building is not { IsOpened: true } vipRoom) return;
        BaseGameState.Display.Show(hub => hub.Popup<UpgradeVIPPopupUI>().Open(vipRoom.VIPSystem, IsHelipad));
        NotificationCenter.Instance.VipUpgradeTutorial2Closed.Invoke(new BaseNotificationEventArgs());
    }

    /// <summary>Whether a bouncing arrow is shown above this place. The tutorial uses it in the lesson about upgrades.</summary>
    public bool HasTutorialArrow
    {
        set
        {
            if (value == tutorialArrow is { IsDestroyed: false }) return;
            tutorialArrow?.Destroy();
            tutorialArrow = null;
            ArrowButton = null;
            if (!value) return;
            tutorialArrow = new Icon("Tutorial arrow", Engine.Current.Ui.WorldLayer, Symbols.Right)
            {
                Recolour = Theme.Orange.Face, HasWhiteRim = true, Angle = 90, Size = new Vector2(ArrowSize), Pivot = Anchor.Bottom,
                FollowedPoint = () => Object.WorldPosition + new Vector3(0, Height, 0),
            };
            ArrowButton = new Button($"{GetType().Name} arrow", tutorialArrow) { Colours = null, Clicked = Clicked }.Fill();
        }
    }

    /// <summary>The button on the arrow, which also opens the upgrades; null if there is no arrow.</summary>
    public Button? ArrowButton { get; private set; }

    protected override void OnFrame()
    {
        if (tutorialArrow is { IsDestroyed: false } arrow)
            arrow.VisualOffset = new Vector2(0, -JumpHeight * MathF.Abs(MathF.Sin(Clock.GetPhase(Engine.Current.Clock.Time) * 4)));
        if (!checkTimer.IsDue()) return;
        var isShown = !visitingMode && Building is { IsOpened: true, VIPSystem.Bed: not null } vipRoom && vipRoom.VIPSystem.CanUpgrade(IsHelipad);
        if (isShown == upgradeIndicator is { IsDestroyed: false }) return;
        upgradeIndicator?.Destroy();
        upgradeIndicator = null;
        if (isShown) upgradeIndicator = CreateSignButton("Upgrade sign", Theme.Green, Icons.Star, new(0, Height, 0), Size);
    }

    protected override void OnDestroyed()
    {
        upgradeIndicator?.Destroy();
        tutorialArrow?.Destroy();
    }
}

public sealed class VipSign : UpgradeSpot
{
    protected override bool IsHelipad => false;
    protected override float Height => 1.7f;
}

public sealed class VipHelipad : UpgradeSpot
{
    protected override bool IsHelipad => true;
    protected override float Height => 0.6f;

    internal VisualsUpgradeController LevelVisuals { get; private set; } = null!;

    protected override void OnCreated()
    {
        Object.Get<StillModel>()?.Destroy();
        LevelVisuals = VipLevelModels.Create(Object, Object, VipModels.GetHelipad);
    }
}
