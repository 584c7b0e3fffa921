using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>Creates models of decorations in four sizes, from a single tile to three by three tiles.</summary>
static class Decorations
{
    public static Look Small(Action<ShapeBuilder> model, params MovingPart[] parts) => Make(1, 1, model, parts);
    public static Look Long(Action<ShapeBuilder> model, params MovingPart[] parts) => Make(2, 1, model, parts);
    public static Look Medium(Action<ShapeBuilder> model, params MovingPart[] parts) => Make(2, 2, model, parts);
    public static Look Large(Action<ShapeBuilder> model, params MovingPart[] parts) => Make(3, 3, model, parts);

    static Look Make(int tilesX, int tilesY, Action<ShapeBuilder> model, MovingPart[] parts) =>
        new(tilesX, tilesY, plan => plan.Put(Side.East, model))
        {
            Machine = parts.Length == 0 ? null : new Machine((tilesX - 1) / 2f, (tilesY - 1) / 2f, parts) { Faces = Side.East, NeverRests = true },
        };
}
