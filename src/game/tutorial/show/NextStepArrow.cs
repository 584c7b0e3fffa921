using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Clinics;
using Wendmoor.Drawer;
using Wendmoor.Lab;
using Wendmoor.Wards;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Shows an arrow that points at whatever a new hospital needs next, such as the closed reception, the covered probe tables, or a doctor who
/// needs an elixir. If the target is out of view, a button at the bottom of the screen moves the camera there.
/// </summary>
public sealed class NextStepArrow(Reception reception) : Component
{
    const float CheckInterval = 0.5f, Size = 62, HopHeight = 12, Margin = 90, MaxButtonWidth = 200;

    /// <summary>The last level at which the arrow is shown.</summary>
    const int LastLevel = 5;

    /// <summary>The last level at which the arrow points at rooms and machines that are needed for the next cure.</summary>
    const int LastLevelWithCureHelp = 4;

    /// <summary>Returns whether the arrow can be shown. Returns false, for example, while the tutorial asks for a click.</summary>
    public required Func<bool> CanShow { get; init; }

    /// <summary>What the arrow points at, which is either an element or a place in the world; null if there is no arrow.</summary>
    public (Element? Element, Vector3? Position)? Target => target is null ? null : target is Element element ? (element, null) : (null, getPosition!());

    Icon? arrow;
    Button? offscreenButton;
    Func<Vector3>? getPosition;
    object? target;

    protected override void OnStarted() => StartRoutine(UpdateTargetRegularly());
    protected override void OnEnabled() => Engine.Current.Ui.PositionsUpdating += UpdateArrow;
    protected override void OnDisabled()
    {
        Engine.Current.Ui.PositionsUpdating -= UpdateArrow;
        PointAt(newTarget: null);
    }

    IEnumerator<float> UpdateTargetRegularly()
    {
        while (true)
        {
            yield return Routines.Seconds(CheckInterval);
            UpdateTarget();
        }
    }

    void UpdateTarget()
    {
        if (!CanShow() || GameState.Get().GetHospitalLevel() > LastLevel || UIController.getHospital is not { } hub
            || AreaMapController.Map is not { VisitingMode: false } map || hub.isAnyPopupActive())
            PointAt(newTarget: null);
        else if (map.DraggedObject is not null) PointAt(PutDownButton);
        else if (hub.ActiveHover is not null) PointAt(newTarget: null);
        else if (hub.IsDrawerOpen) PointAt(FindDrawerElement(map));
        else if (!reception.IsOpened) PointAt(reception, () => reception.Object.WorldPosition + new Vector3(0, 1.3f, 0), Icons.Clinic, "RECEPTION");
        // Lead the player to the first doctor before the probe tables, because elixirs only make sense to players who know whom they are for.
        else if (!HasDoctor(map) && FindNextDoctorRoomType(map) is not null && BuildButton is { } first) PointAt(first);
        else if (map.FindRotatableObject(CoverController.ObjectTag) is { } cover)
            PointAt(cover, () => new Vector3(cover.position.x + 1, 0.9f, cover.position.y + 0.5f), Icons.Flask, GetName(ProbeTable.ObjectTag));
        else if (FindNextObjectForCures(map) is { } next)
            PointAt(next, () => GetPointAbove(next), next.area == HospitalArea.Clinic ? Icons.Clinic : Icons.Flask, GetName(next.Tag));
        else if (FindTypeToBuild(map) is not null && BuildButton is { } build) PointAt(build);
        else PointAt(newTarget: null);
    }

    /// <summary>The button that puts down the object that the player is moving; null if the button isn't shown or is disabled.</summary>
    public static Element? PutDownButton => Engine.Current.Ui.Find("PlacementHover/Confirm") is Button { IsDisabled: false } button ? button : null;

    static Element? BuildButton => Engine.Current.Ui.Find("BottomLeft/Build");

    static bool HasDoctor(AreaMapController map) =>
        GameData.Current.ObjectInfos.DrawerItems.Any(type => type is DoctorRoomInfo && map.FindRotatableObjectExist(type.Tag));

    static string GetName(string tag) => GameData.Current.ObjectInfos.GetObjectNameFromShopInfo(tag);

    public static Vector3 GetPointAbove(RotatableObject placedObject)
    {
        const float heightAboveRoom = 1, heightAbovePresent = 2.1f;
        if (placedObject is IGuidesBeginners { NextTapPosition: { } place }) return place;
        var middle = placedObject.actualData.rotationPoint;
        return new Vector3(placedObject.position.x + middle.X, placedObject.state == RotatableObject.State.waitingForUser ? heightAbovePresent
            : heightAboveRoom,
            placedObject.position.y + middle.Y);
    }

    /// <summary>
    /// Returns the room or machine that the player should click next in order to cure patients, such as a doctor who needs an elixir, or a table
    /// with a finished one. Returns null if there is none, or if the player's level is too high for this help.
    /// </summary>
    public static RotatableObject? FindNextObjectForCures(AreaMapController map)
    {
        var player = GameState.Get();
        if (player.GetHospitalLevel() > LastLevelWithCureHelp) return null;
        var doctors = map.AllObjects.OfType<DoctorRoom>().ToList();
        if (doctors.Find(static doctor => doctor.state == RotatableObject.State.waitingForUser) is { } wrapped) return wrapped;
        // Rewards come before elixirs, because they bring coins and points immediately, and some players would never think of collecting them.
        if (doctors.Find(static doctor => doctor.state == RotatableObject.State.working
            && doctor.Collectables.Count > 0) is { } doctorWithReward) return doctorWithReward;
        var doctorsWithoutElixirs =
            doctors.FindAll(static doctor => doctor.state == RotatableObject.State.working && doctor.WaitingPatients.Count > doctor.cureAmount);
        if (doctorsWithoutElixirs.Find(doctor => doctor.cureAmount == 0
            && player.GetCureCount(doctor.Kind.cure) > 0) is { } doctorToSupply) return doctorToSupply;
        var tables = ProbeTableTool.fillable.OfType<ProbeTable>().ToList();
        return tables.Find(static table => table.IsReadyToCollect())
            ?? GetGuidingObjects(map).Select(static room => room.NextObjectToTap).FirstOrDefault(static step => step is not null)
            ?? (doctorsWithoutElixirs.Exists(NeedsMoreElixirs) ? tables.Find(static table => table.ReadyToFill()) : null);

        bool NeedsMoreElixirs(DoctorRoom doctor) => doctor.Kind.cure is var elixir
            && doctor.WaitingPatients.Count - doctor.cureAmount > player.GetCureCount(elixir) + tables.Count(table => table.producedElixir == elixir)
            && (player.PanaceaCollector is not { } panacea || elixir.Entry is BaseElixirInfo entry && panacea.actualAmount >= entry.PanaceaAmount);
    }

    /// <summary>
    /// Returns the element to use in the open build drawer: the object that should be built next or, if it is on another page, the bookmark of
    /// that page. Returns null if there is neither.
    /// </summary>
    static Element? FindDrawerElement(AreaMapController map) => FindTypeToBuild(map) is not { } type ? null
        : Engine.Current.Ui.Find($"BuildDrawer/{type.Tag}/Hand")
            ?? (Engine.Current.Ui.Find(type.Area == HospitalArea.Clinic
                ? "BuildDrawer/Tab 1" : "BuildDrawer/Tab 2") is PopupBookmark { IsSelected: false } page
                ? page : null);

    /// <summary>Returns the type of object that the player should build next; null if there is none for which there is free space.</summary>
    static ShopRoomInfo? FindTypeToBuild(AreaMapController map) => UIController.Current?.drawer is not RefactoredDrawerController drawer ? null
        : ((ShopRoomInfo?[])[FindNextDoctorRoomType(map), .. GetMissingTypes(map), FindSecondWardType(map)]).OfType<ShopRoomInfo>()
            .FirstOrDefault(type => drawer.HasSpaceFor(type.Tag));

    /// <summary>
    /// Returns the type of ward that a new hospital should build as its second one, if the player can afford it; otherwise null. The two beds of
    /// the first ward soon fill up with patients who are waiting for a new medicine.
    /// </summary>
    public static HospitalRoomInfo? FindSecondWardType(AreaMapController map)
    {
        var player = Game.Instance.gameState();
        return player.GetHospitalLevel() > LastLevel ? null : GameData.Current.ObjectInfos.DrawerItems.OfType<HospitalRoomInfo>().FirstOrDefault(ward =>
            ward.unlockLVL <= player.GetHospitalLevel() && map.GetRotatableObjectCounter(ward.Tag) == 1
            && ward.GetPriceInCoins(owned: 1) <= player.GetCoinAmount());
    }

    static IEnumerable<IGuidesBeginners> GetGuidingObjects(AreaMapController map) => map.AllObjects.OfType<IGuidesBeginners>();

    /// <summary>Returns the types of objects that rooms suggest buying. There are none if the player's level is too high for this help.</summary>
    static IEnumerable<ShopRoomInfo> GetMissingTypes(AreaMapController map) =>
        Game.Instance.gameState().GetHospitalLevel() <= LastLevelWithCureHelp
        ? GetGuidingObjects(map).Select(static room => room.SuggestedPurchase).OfType<ShopRoomInfo>() : [];

    /// <summary>Returns the first type of doctor's room that the player can buy now and that isn't on the map yet; null if there is none.</summary>
    static DoctorRoomInfo? FindNextDoctorRoomType(AreaMapController map) =>
        GameData.Current.ObjectInfos.DrawerItems.OfType<DoctorRoomInfo>().FirstOrDefault(room =>
        room.unlockLVL <= Game.Instance.gameState().GetHospitalLevel() && room.cost <= Game.Instance.gameState().GetCoinAmount()
            && room.ComingSoonTextKey is null && !map.FindRotatableObjectExist(room.Tag));

    /// <summary>
    /// Returns the position of the room or machine that the player should click next, or else that of the first doctor's room. Returns null if
    /// there is neither.
    /// </summary>
    public static Vector3? GetNextPosition() =>
        HospitalAreasMapController.HospitalMap is { } map && (FindNextObjectForCures(map) ?? map.AllObjects.OfType<DoctorRoom>().FirstOrDefault()) is { } next
            ? GetPointAbove(next) : null;

    /// <param name="icon">The icon of the button that is shown while the target is out of view; null if there is no such button.</param>
    void PointAt(object? newTarget, Func<Vector3>? getPosition = null, IconArt? icon = null, string textKey = "")
    {
        if (target == newTarget) return;
        arrow?.Destroy();
        offscreenButton?.Destroy();
        target = newTarget;
        this.getPosition = getPosition;
        arrow = null;
        offscreenButton = null;
        if (newTarget is null) return;
        if (icon is not null)
        {
            // The button is at the bottom of the screen. Elsewhere, players might think that it belongs to the part of the map behind it.
            offscreenButton = new Button("First step's sign", Engine.Current.Ui.Hud, Theme.Orange)
            {
                TextSize = 20, Icon = icon, IconSize = 34, Clicked = MoveCameraToTarget, Active = false,
            }
                .WithTextKey(textKey).Pin(Anchor.Bottom, 280, 54, y: -22);
        }
        var newArrow = arrow = new Icon("First step", getPosition is null ? Engine.Current.Ui.Hud : Engine.Current.Ui.WorldLayer, Symbols.Right)
        {
            Recolour = Theme.Orange.Face, HasWhiteRim = true, Size = new Vector2(Size), Pivot = Anchor.Middle,
        };
        newArrow.Animate(Durations.Appear, t => newArrow.Zoom = t, Ease.OutBack, channel: nameof(newArrow.Zoom));
        UpdateArrow();
    }

    void MoveCameraToTarget()
    {
        if (getPosition?.Invoke() is { } position) AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(position with { Y = 0 }, time: 0.8f);
    }

    /// <summary>
    /// Makes the arrow hop beside its target. While the target is out of view, the arrow is beside the button at the bottom of the screen instead
    /// and points towards the target.
    /// </summary>
    void UpdateArrow()
    {
        if (arrow is not { IsDestroyed: false } visibleArrow) return;
        var hop = HopHeight * MathF.Abs(MathF.Sin(Engine.Current.Clock.RealPhase * 4));
        if (target is Element button)
        {
            var area = button.Area;
            // A wide element is usually a row of a list. Above or below it, the arrow would cover another row.
            (visibleArrow.Offset, visibleArrow.Angle, visibleArrow.VisualOffset) = area.Width > MaxButtonWidth
                ? (new Vector2(area.Right + Size / 2, area.Centre.Y), 180, new Vector2(hop, 0))
                : area.Y < Size ? (new Vector2(area.Centre.X, area.Bottom + Size / 2), -90, new Vector2(0, hop))
                : (new Vector2(area.Centre.X, MathF.Max(area.Y, Size + HopHeight) - Size / 2), 90, new Vector2(0, -hop));
            return;
        }
        var position = Engine.Current.Ui.WorldToCanvas(getPosition!()) - new Vector2(0, Size / 2);
        var screen = Engine.Current.Ui.CanvasSize;
        var isInView = position == Vector2.Clamp(position, new Vector2(Margin), screen - new Vector2(Margin));
        var direction = Vector2.UnitY;
        if (offscreenButton is { IsDestroyed: false } directionButton)
        {
            directionButton.Active = !isInView;
            if (!isInView)
            {
                var area = directionButton.Area;
                direction = Vector2.Normalize(position - area.Centre);
                position = area.Centre + new Vector2(MathF.CopySign(area.Width / 2 + Size / 2 + HopHeight, direction.X), 0);
            }
        }
        visibleArrow.Offset = position;
        visibleArrow.Angle = float.RadiansToDegrees(MathF.Atan2(direction.Y, direction.X));
        visibleArrow.VisualOffset = -direction * hop;
    }
}
