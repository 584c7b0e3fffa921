using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Drawer;

/// <summary>Defines what differs between the drawers of the hospital and the maternity ward, such as the tabs.</summary>
public abstract class DrawerPlan
{
    /// <param name="Name">The key of the tab's name.</param>
    /// <param name="View">The place to which the camera moves if the player isn't looking at the tab's area.</param>
    public sealed record Tab(HospitalArea Area, IconArt Icon, string Name, string[] SubTabKeys, float[] View);

    public static DrawerPlan Of(BaseUIController hub) => hub is HospitalUIController ? new HospitalDrawerPlan() : new MaternityDrawerPlan();

    public abstract Tab[] Tabs { get; }

    /// <summary>Returns the tab and sub-tab that list this type of object. The tab is negative if the drawer doesn't offer this type.</summary>
    public abstract (int Tab, int SubTab) GetSubTab(ShopRoomInfo info);

    /// <summary>Returns the tab for the part of the site that the player is looking at.</summary>
    public abstract int GetTabInView(Vector3 view);

    /// <summary>Whether the camera usually moves to the area of the current tab when the drawer opens.</summary>
    public virtual bool MovesCameraToArea => false;

    /// <summary>
    /// Returns the tab and sub-tab that provide the list for the given tab and sub-tab. Usually they are the same, but two tabs can share a list.
    /// </summary>
    public virtual (int Tab, int SubTab) GetSourceSubTab(int tab, int subTab) => (tab, subTab);

    /// <summary>How far to the right an item must be dragged before it leaves the list, in canvas units.</summary>
    public virtual float DragThreshold => 10;

    public virtual float GetRowHeight(int tab, int subTab) => 114;

    /// <summary>Returns a message that explains why a tab or sub-tab can't be used yet, or null if it can.</summary>
    public virtual string? GetLockedMessage(int tab, int subTab = 0) => null;

    public const int PaintSubTab = 1;

    public abstract int FirstLevelWithPaint { get; }

    public virtual Rotation GetInitialRotation(ShopRoomInfo info, Vector2i origin) => Rotation.North;

    public int DecorationTab => Tabs.Length - 1;

    protected static readonly string[] DecorationSubTabs = ["DRAWER/PLANTS", "DRAWER/STATUES", "DRAWER/MISC"];
}

public sealed class HospitalDrawerPlan : DrawerPlan
{
    readonly float[][] views = SitePlaces.Read<float[][]>("drawerViews");

    public override Tab[] Tabs => field ??=
    [
        new(HospitalArea.Clinic, Icons.Clinic, "AREAS/CLINIC", ["DRAWER/ROOMS", "DRAWER/PAINT"], views[0]),
        new(HospitalArea.Laboratory, Icons.Flask, "AREAS/LABORATORY", ["DRAWER/MACHINES", "DRAWER/PAINT"], views[1]),
        new(HospitalArea.Patio, Icons.Tree, "DRAWER/DECORATIONS", DecorationSubTabs, views[2]),
    ];

    public override int FirstLevelWithPaint => 9;

    public override (int Tab, int SubTab) GetSubTab(ShopRoomInfo info) => info switch
    {
        DecorationInfo decoration => (2, (int)decoration.category),
        { DrawerArea: HospitalAreaInDrawer.Clinic or HospitalAreaInDrawer.Laboratory } => ((int)info.DrawerArea, info.SubTabNumber),
        _ => (-1, 0),
    };

    public override int GetTabInView(Vector3 view) => view switch
    {
        { X: > 52, Z: > 48 } => 1,
        { X: > 44, Z: > 39 and < 51 } => 2,
        _ => 0,
    };

    /// <summary>The clinic and the laboratory share the same paint cans.</summary>
    public override (int Tab, int SubTab) GetSourceSubTab(int tab, int subTab) => (tab, subTab) == (0, 1) ? (1, 1) : (tab, subTab);

    public override string? GetLockedMessage(int tab, int subTab = 0) =>
        tab != DecorationTab && subTab > 0 && Game.Instance.gameState().GetHospitalLevel() < FirstLevelWithPaint
            ? Texts.Get("UNLOCKS_AT_LEVEL", FirstLevelWithPaint) : null;

    /// <summary>New rooms face the middle of the clinic's land. Those in the middle face the street.</summary>
    public override Rotation GetInitialRotation(ShopRoomInfo info, Vector2i origin) => info.Area is HospitalArea.Clinic or HospitalArea.Hospital
        ? (origin.y - 23) switch { >= 3 => Rotation.East, <= -3 => Rotation.West, _ => Rotation.South } : Rotation.North;
}

sealed class MaternityDrawerPlan : DrawerPlan
{
    const int CustomisationLevel = 3;

    readonly float[][] views = SitePlaces.Read<float[][]>("drawerViews", SitePlaces.MaternityFile);

    public override Tab[] Tabs => field ??=
    [
        new(HospitalArea.MaternityWardClinic, Icons.Clinic, "AREAS/MATERNITY_CLINIC", ["DRAWER/ROOMS", "DRAWER/PAINT"], views[0]),
        new(HospitalArea.MaternityWardPatio, Icons.Tree, "DRAWER/DECORATIONS", DecorationSubTabs, views[1]),
    ];

    public override int FirstLevelWithPaint => CustomisationLevel;
    public override float DragThreshold => 7;

    public override (int Tab, int SubTab) GetSubTab(ShopRoomInfo info) => info switch
    {
        DecorationInfo decoration => (1, (int)decoration.category),
        { DrawerArea: HospitalAreaInDrawer.MaternityClinic } => (0, 0),
        { dummyType: BuildDummyType.Can } => (0, 1),
        _ => (-1, 0),
    };

    public override int GetTabInView(Vector3 view) => view is { X: > 23 and < 40, Z: > 45 and < 60 } && GetLockedMessage(1) is null ? 1 : 0;

    // The rooms for mothers have longer descriptions, so their rows are taller.
    public override float GetRowHeight(int tab, int subTab) => base.GetRowHeight(tab, subTab) + ((tab, subTab) == (0, 0) ? 20 : 0);

    public override bool MovesCameraToArea => true;

    // Rooms are available from the beginning, but paint and decorations aren't.
    public override string? GetLockedMessage(int tab, int subTab = 0) =>
        (tab, subTab) != (0, 0) && Game.Instance.gameState().GetMaternityLevel() < CustomisationLevel ? Texts.Get("UNLOCKS_AT_LEVEL", CustomisationLevel) : null;
}
