using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>Creates models of decorations in four sizes, from a single tile to three by three tiles.</summary>
static class Decorations
{
    public static BuildableModel CreateSmall(Action<ShapeBuilder> model, params MovingPart[] parts) => Create(1, 1, model, parts);
    public static BuildableModel CreateLong(Action<ShapeBuilder> model, params MovingPart[] parts) => Create(2, 1, model, parts);
    public static BuildableModel CreateMedium(Action<ShapeBuilder> model, params MovingPart[] parts) => Create(2, 2, model, parts);
    public static BuildableModel CreateLarge(Action<ShapeBuilder> model, params MovingPart[] parts) => Create(3, 3, model, parts);

    static BuildableModel Create(int tilesX, int tilesY, Action<ShapeBuilder> model, MovingPart[] parts) =>
        new(tilesX, tilesY, plan => plan.Place(Side.East, model))
        {
            Machine = parts.Length == 0 ? null : new Machine((tilesX - 1) / 2f, (tilesY - 1) / 2f, parts) { FrontSide = Side.East, IsAlwaysRunning = true },
        };
}
