using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Drawer;

/// <summary>How the drawer of a scene is divided. Both are one drawer; the plan says what lies on which shelf, and where the player must look for it.</summary>
public abstract class DrawerPlan
{
    /// <param name="Name">A term.</param>
    /// <param name="SubTabs">Terms; a single one shows no button.</param>
    /// <param name="View">Where the camera goes for the tab.</param>
    public sealed record Tab(HospitalArea Land, IconArt Icon, string Name, string[] SubTabs, float[] View);

    public static DrawerPlan Of(BaseUIController hub) => hub is HospitalUIController ? new HospitalDrawer() : new MaternityDrawer();

    public abstract Tab[] Tabs { get; }

    /// <summary>The shelf of a type; below 0 for what this scene doesn't sell.</summary>
    public abstract (int Tab, int SubTab) ShelfOf(ShopRoomInfo info);

    /// <summary>The tab for the part of the site that the player looks at.</summary>
    public abstract int TabAt(Vector3 view);

    /// <summary>Whoever opens it while looking elsewhere is led to the land for which the first shown tab is.</summary>
    public virtual bool LeadsToLand => false;

    /// <summary>Whose goods lie on a shelf that two tabs share.</summary>
    public virtual (int Tab, int SubTab) Shared(int tab, int subTab) => (tab, subTab);

    /// <summary>The pull, in units of the interface, that takes a type out of the list instead of scrolling it.</summary>
    public virtual float PullsAfter => 10;

    /// <summary>What each row of a shelf needs for its texts.</summary>
    public virtual float RowHeight(int tab, int subTab) => 114;

    /// <summary>Why a shelf is still closed.</summary>
    public virtual string? Closes(int tab, int subTab = 0) => null;

    /// <summary>The sub-tab with the cans, where a tab has one.</summary>
    public const int Paint = 1;

    public abstract int FirstLevelWithPaint { get; }

    /// <summary>How a new room is held.</summary>
    public virtual Rotation FirstRotation(ShopRoomInfo info, Vector2i origin) => Rotation.North;

    /// <summary>The tab with the decorations, which is the last one.</summary>
    public int Decorations => Tabs.Length - 1;

    protected static readonly string[] DecorationShelves = ["DRAWER/PLANTS", "DRAWER/STATUES", "DRAWER/MISC"];
}

public sealed class HospitalDrawer : DrawerPlan
{
    readonly float[][] views = SitePlaces.Of<float[][]>("drawerViews");

    public override Tab[] Tabs => field ??=
    [
        new(HospitalArea.Clinic, Icons.Clinic, "AREAS/CLINIC", ["DRAWER/ROOMS", "DRAWER/PAINT"], views[0]),
        new(HospitalArea.Laboratory, Icons.Flask, "AREAS/LABORATORY", ["DRAWER/MACHINES", "DRAWER/PAINT"], views[1]),
        new(HospitalArea.Patio, Icons.Tree, "DRAWER/DECORATIONS", DecorationShelves, views[2]),
    ];

    public override int FirstLevelWithPaint => 9;

    public override (int Tab, int SubTab) ShelfOf(ShopRoomInfo info) => info switch
    {
        DecorationInfo decoration => (2, (int)decoration.category),
        { DrawerArea: HospitalAreaInDrawer.Clinic or HospitalAreaInDrawer.Laboratory } => ((int)info.DrawerArea, info.SubTabNumber),
        _ => (-1, 0),
    };

    public override int TabAt(Vector3 view) => view switch
    {
        { X: > 52, Z: > 48 } => 1,
        { X: > 44, Z: > 39 and < 51 } => 2,
        _ => 0,
    };

    /// <summary>Clinic and laboratory are painted out of the same cans.</summary>
    public override (int Tab, int SubTab) Shared(int tab, int subTab) => (tab, subTab) == (0, 1) ? (1, 1) : (tab, subTab);

    public override string? Closes(int tab, int subTab = 0) =>
        tab != Decorations && subTab > 0 && Game.Instance.gameState().GetHospitalLevel() < FirstLevelWithPaint
            ? Texts.Get("UNLOCKS_AT_LEVEL", FirstLevelWithPaint) : null;

    /// <summary>Rooms face the corridor between them.</summary>
    public override Rotation FirstRotation(ShopRoomInfo info, Vector2i origin) => info.Area is HospitalArea.Clinic or HospitalArea.Hospital
        ? (origin.y - 23) switch { >= 3 => Rotation.East, <= -3 => Rotation.West, _ => Rotation.South } : Rotation.North;
}

/// <summary>Rooms for mothers in pairs, and the hospital's paint and decorations: no doctors, no machines.</summary>
sealed class MaternityDrawer : DrawerPlan
{
    const int FirstLevelToAdorn = 3;

    readonly float[][] views = SitePlaces.Of<float[][]>("drawerViews", SitePlaces.Ward);

    public override Tab[] Tabs => field ??=
    [
        new(HospitalArea.MaternityWardClinic, Icons.Clinic, "AREAS/MATERNITY_CLINIC", ["DRAWER/ROOMS", "DRAWER/PAINT"], views[0]),
        new(HospitalArea.MaternityWardPatio, Icons.Tree, "DRAWER/DECORATIONS", DecorationShelves, views[1]),
    ];

    public override int FirstLevelWithPaint => FirstLevelToAdorn;
    public override float PullsAfter => 7;

    public override (int Tab, int SubTab) ShelfOf(ShopRoomInfo info) => info switch
    {
        DecorationInfo decoration => (1, (int)decoration.category),
        { DrawerArea: HospitalAreaInDrawer.MaternityClinic } => (0, 0),
        { dummyType: BuildDummyType.Can } => (0, 1),
        _ => (-1, 0),
    };

    public override int TabAt(Vector3 view) => view is { X: > 23 and < 40, Z: > 45 and < 60 } && Closes(1) is null ? 1 : 0;

    // There is more to say about rooms for mothers.
    public override float RowHeight(int tab, int subTab) => base.RowHeight(tab, subTab) + ((tab, subTab) == (0, 0) ? 20 : 0);

    public override bool LeadsToLand => true;

    // Rooms come first, then paint and what stands outside.
    public override string? Closes(int tab, int subTab = 0) =>
        (tab, subTab) != (0, 0) && Game.Instance.gameState().GetMaternityLevel() < FirstLevelToAdorn ? Texts.Get("UNLOCKS_AT_LEVEL", FirstLevelToAdorn) : null;
}
