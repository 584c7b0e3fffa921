using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>The doctors' rooms, diagnostic rooms and wards. Their walls and floors are drawn separately.</summary>
static class RoomModels
{
    /// <summary>How fast machines move while nobody is using them, as a fraction of their normal speed.</summary>
    const float IdleSpeed = 0.1f;

    public static BuildableModel CreateDoctorRoom(RoomStyle style, Colour elixir, (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) machine) => new(tilesX: 4, tilesY: 4, plan =>
    {
        plan.Place(1.65f, 1.5f, Side.North, m => Furniture.Rug(m, style.Accent, 2.1f, 1.9f));
        plan.Place(0.72f, 0.28f, Side.North, m => Furniture.Chair(m, style.Accent));
        plan.Place(1.62f, 0.10f, Side.North, Furniture.SmallDesk);
        plan.Place(2.62f, 3.12f, Side.East, m => Furniture.ElixirShelf(m, elixir, style.Accent));
        plan.Place(3.10f, -0.12f, Side.North, Furniture.Plant);
        plan.Place(0.50f, 2.62f, Side.East, machine.StaticPart, facesViewer: true);
    })
    {
        Style = style,
        FurnishOutside = plan =>
        {
            foreach (var y in (ReadOnlySpan<float>)[0, 2, 3]) plan.Place(4.08f, y, Side.North, m => Furniture.WaitingChair(m, style.Accent));
        },
        Machine = new(X: 0.50f, Y: 2.62f, machine.MovingParts) { FrontSide = Side.East, FacesViewer = true, IdleSpeed = IdleSpeed, UserPositions = [("Patient", 0.50f, 2.62f), ("Kid", 0.50f, 2.62f)] },
    };

    public static BuildableModel CreateDiagnosisRoom(Colour accent, (Action<ShapeBuilder> StaticPart, MovingPart[] MovingParts) machine, Vent workVent) => new(tilesX: 5, tilesY: 5, plan =>
    {
        plan.Place(2.4f, 1.9f, Side.North, m => Furniture.Rug(m, accent, 2.4f, 2.4f));
        plan.Place(0.05f, 1.0f, Side.North, m => Furniture.Console(m, accent));
        plan.Place(0.95f, -0.12f, Side.West, m => Furniture.LowCabinet(m, accent));
        plan.Place(0, 0, Side.North, Furniture.Plant);
        // The next four pieces of furniture are close to the walls, so that nobody has to walk around them.
        plan.Place(2.45f, -0.18f, Side.West, m => Furniture.ExaminationCouch(m, accent));
        plan.Place(2.30f, 4.24f, Side.East, m => Furniture.WaitingChair(m, accent));
        plan.Place(3.25f, 4.26f, Side.East, Furniture.WashStand);
        plan.Place(4.20f, 4.20f, Side.North, Furniture.Plant);
        plan.Place(0.8f, 3.4f, Side.East, machine.StaticPart, facesViewer: true);
    })
    {
        Style = RoomStyle.Diagnosis,
        Delivery = new(accent, machine.StaticPart),
        Machine = new(X: 0.8f, Y: 3.4f, machine.MovingParts) { FrontSide = Side.East, FacesViewer = true, IdleSpeed = IdleSpeed, HasPartsInChildObject = true, Vents = [workVent], UserPositions = [("Nurse", 1, 1), ("Patient", 0.8f, 3.4f)] },
    };

    /// <summary>
    /// Returns a ward with two beds along the wall opposite the door. However the room is rotated, the foot of each bed is towards the viewer.
    /// </summary>
    public static BuildableModel CreateDyeableWard(RoomStyle style) => CreateWard(style with { Accent = Palette.WithVariableHue(style.Accent) });

    static BuildableModel CreateWard(RoomStyle style) => new(tilesX: 5, tilesY: 5, plan =>
    {
        plan.Place(2.5f, 2, Side.North, m => Furniture.Rug(m, style.Accent, 2.2f, 1.9f));
        foreach (var y in (ReadOnlySpan<float>)[4.25f, -0.25f]) plan.Place(0.85f, y, Side.North, Furniture.Drip);
        plan.Place(-0.08f, 2, Side.East, Furniture.NightTable, facesViewer: true);
        // The next pieces of furniture are close to the walls, so that nobody has to walk around them.
        plan.Place(2.05f, 4.26f, Side.East, Furniture.WashStand);
        plan.Place(3.10f, 4.26f, Side.East, m => Furniture.LowCabinet(m, style.Accent));
        foreach (var x in (ReadOnlySpan<float>)[2.1f, 2.8f]) plan.Place(x, -0.22f, Side.West, m => Furniture.WaitingChair(m, style.Accent));
        foreach (var y in (ReadOnlySpan<float>)[4.20f, -0.20f]) plan.Place(4.20f, y, Side.North, Furniture.Plant);
    })
    {
        Style = style,
        BedPositions = [(0, 3.58f), (0, 0.42f)],
    };
}
