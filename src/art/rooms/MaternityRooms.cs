using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.MovingPart;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The rooms of the maternity ward. Each waiting room has a labour room of the same flower.</summary>
static class MaternityRooms
{
    public static Look Waiting(RoomStyle style) => new(5, 5, plan =>
    {
        plan.Put(2.5f, 2, Side.North, m => Furniture.Rug(m, style.Accent, 2.4f, 2.2f));
        plan.Put(0, 3.7f, Side.East, Cot, towardsViewer: true);
        plan.Put(0.1f, 0.35f, Side.East, m => Vase(m, style.Accent));
        plan.Put(1.3f, 4.1f, Side.East, m => Furniture.LowCabinet(m, style.Accent));
        plan.Put(3.9f, 4.1f, Side.East, Furniture.Plant);
    })
    {
        Style = style,
        Beds = [(0, 2)],
    };

    public static Look Labour(RoomStyle style) => new(5, 5, plan =>
    {
        plan.Put(2.2f, 2, Side.North, m => Furniture.Rug(m, style.Accent, 2.8f, 2.4f));
        plan.Put(0.1f, 3.8f, Side.East, m => Furniture.LowCabinet(m, style.Accent), towardsViewer: true);
        plan.Put(0.1f, 0.3f, Side.East, Cot, towardsViewer: true);
        plan.Put(0.95f, 2, Side.East, Furniture.Drip);
    })
    {
        Style = style,
        Beds = [(0, 2)],
        Height = 2,
        Machine = new(0, 2,
            new MovingPart(m =>
            {
                m.Can(0, 0, 0, 0.05f, 0.30f, Steel, 6, 0);
                m.Lathe(0, -0.08f, 0, [(0.40f, 0), (0.38f, 0.08f), (0.12f, 0.18f), (0, 0.18f)], White, 14);
                for (var i = 0; i < 5; i++) m.Ball(MathF.Sin(i * 1.26f) * 0.24f, -0.08f, MathF.Cos(i * 1.26f) * 0.24f, 0.07f, 0.03f, Sun, 6, 3);
            }, Swing(0, 1.62f, -0.1f, 0.12f, 1.4f)))
        { Faces = Side.East, TowardsViewer = true, Places = [("Patient", 0, 2)] },
    };

    public static readonly Look BloodTest = new(5, 5, plan =>
    {
        plan.Put(2.3f, 2, Side.North, m => Furniture.Rug(m, Red, 2.4f, 2.2f));
        plan.Put(0.1f, 3.4f, Side.East, m => Furniture.Bench(m, Red), towardsViewer: true);
        plan.Put(0.1f, 0.5f, Side.East, m => Furniture.Console(m, Red), towardsViewer: true);
        plan.Put(1.3f, 4.1f, Side.East, m => Furniture.Chair(m, Coral));
    })
    {
        Style = WallStyles.Of("MaternityBloodTesetRoom"),
        Machine = new(0.1f, 2,
            new MovingPart(m =>
            {
                m.Can(0, 0, 0, 0.28f, 0.10f, White, 12);
                for (var i = 0; i < 6; i++) m.Placed(0, 0.08f, 0, i * 60, tube => tube.Tilted(0, 0, -0.14f, -28, t => { t.Can(0, 0, 0, 0.04f, 0.22f, Red, 6, 0); t.Can(0, 0.2f, 0, 0.05f, 0.05f, White, 6, 0); }));
            }, Spin(0, 0.46f, 0, 7)),
            new MovingPart(m => m.Box(0, 0, 0, 0.72f, 0.46f, 0.66f, Pale(Red), 0.05f), _ => System.Numerics.Matrix4x4.Identity))
        { Faces = Side.East, TowardsViewer = true },
    };

    static void Cot(ShapeBuilder m)
    {
        foreach (var side in Pieces.Sides)
        {
            m.Placed(0, 0.02f, side * 0.26f, 0, rocker => rocker.Box(0, 0, 0, 0.74f, 0.06f, 0.07f, WoodDark, 0.02f));
            m.Box(0, 0.08f, side * 0.30f, 0.50f, 0.48f, 0.06f, Wood, 0.03f);
        }
        m.Box(0, 0.18f, 0, 0.50f, 0.22f, 0.60f, Wood, 0.03f);
        m.Box(0, 0.36f, 0, 0.44f, 0.08f, 0.54f, White, 0.03f);
        m.Box(0, 0.38f, -0.10f, 0.45f, 0.08f, 0.32f, Pale(Sun), 0.03f);
        m.Can(0, 0.50f, 0.32f, 0.02f, 0.60f, WoodDark, 5, 0);
        m.Cookie(0, 0.98f, 0.12f, Pieces.Scaled(Pieces.Star, 0.10f), 0.05f, Sun, 0.01f);
        m.Box(0, 1.08f, 0.20f, 0.03f, 0.03f, 0.26f, WoodDark, 0);
    }

    static void Vase(ShapeBuilder m, Colour flower)
    {
        m.Can(0, 0, 0, 0.26f, 0.42f, White, 10);
        m.Lathe(0, 0.42f, 0, [(0.08f, 0), (0.13f, 0.12f), (0.06f, 0.26f)], Pale(Glass, 0.1f), 9);
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-0.12f, 0.92f), (0.10f, 1.00f), (0.01f, 0.82f)])
        {
            m.Can(x * 0.5f, 0.62f, 0, 0.015f, y - 0.66f, Green, 4, 0);
            TreatmentMachines.Flower(m, x, y, -0.04f, 0.10f, flower);
        }
    }
}
