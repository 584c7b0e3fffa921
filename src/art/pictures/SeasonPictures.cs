using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Pictures for the seasons: "Season(valentine)", "Season(easter)" and "Season(labour day)". The rubber duck appears in all of them.</summary>
static class SeasonPictures
{
    public static PictureSource? Find(string pictureName) => pictureName switch
    {
        "valentine" => new(() => ShapeBuilder.Build(Valentine, detailFactor: 1.4f), Yaw: 16, Pitch: 10),
        "easter" => new(() => ShapeBuilder.Build(Easter, detailFactor: 1.4f), Yaw: 14, Pitch: 16),
        "labour day" => new(() => ShapeBuilder.Build(LabourDay, detailFactor: 1.4f), Yaw: 24, Pitch: 16),
        _ => null,
    };

    static void Duck(ShapeBuilder m, float x, float y, float z, float degrees, float size, Action<ShapeBuilder>? addClothes = null) => m.PlaceGroup(x, y, z, degrees, place => place.PlaceGroup(Matrix4x4.CreateScale(size), duck =>
    {
        ShopPackModels.RubberDuck(duck);
        addClothes?.Invoke(duck);
    }));

    static void FloatingHeart(ShapeBuilder m, float x, float y, float z, float size, float degrees, Colour colour) =>
        m.RotatedZ(x, y, z, degrees, heart => heart.Extrusion(0, 0, 0, CommonShapes.Scaled(CommonShapes.Heart, size), size * 0.6f, colour, size * 0.16f));

    // An X-ray that shows a heart, with more hearts around it.
    static void Valentine(ShapeBuilder m)
    {
        m.Box(0.16f, 0, 0.42f, 1.10f, 0.07f, 0.66f, Steel, bevel: 0.03f);
        m.Cylinder(0.16f, 0.05f, 0.46f, 0.06f, 0.55f, Steel, sides: 12);
        m.Box(0.16f, 0.50f, 0.40f, 1.86f, 1.92f, 0.14f, White, bevel: 0.05f);
        m.Box(0.16f, 0.60f, 0.33f, 1.66f, 1.72f, 0.04f, Hex(0x2C3F6E), bevel: 0.01f);
        SpecialDayPictures.Rope(m, radius: 0.045f, Lighten(Glass, 0.55f), SpecialDayPictures.DivideCurve(8, static t => new Vector3(0.16f, 0.78f + 1.36f * t, 0.29f)));
        for (var rib = 0; rib < 5; rib++)
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                var ribWidth = 0.46f + 0.12f * MathF.Sin((rib + 1) * 0.62f);
                var y = 2.00f - rib * 0.23f;
                SpecialDayPictures.Rope(m, radius: 0.034f, Lighten(Glass, 0.35f), SpecialDayPictures.DivideCurve(9, t => new Vector3(0.16f + side * ribWidth * MathF.Sin(t * 2.2f) * 1.05f, y + 0.07f * MathF.Sin(t * MathF.PI) - 0.26f * t * t, 0.29f)));
            }
        m.Extrusion(0.32f, 1.52f, 0.24f, CommonShapes.Scaled(CommonShapes.Heart, 0.30f), 0.12f, Red, bevel: 0.05f);
        m.Extrusion(0.32f, 1.52f, 0.27f, CommonShapes.Scaled(CommonShapes.Heart, 0.37f), 0.05f, Lighten(Pink, 0.3f), bevel: 0.02f);
        // The rubber duck holds a rose in its bill.
        Duck(m, -0.86f, 0, -0.30f, degrees: -26, 1.06f, static duck =>
        {
            SpecialDayPictures.Rope(duck, radius: 0.024f, LeafDark, new(-0.34f, 0.54f, -0.56f), new(0.26f, 0.60f, -0.56f));
            duck.Ball(-0.40f, 0.54f, -0.56f, 0.11f, 0.11f, Red, sides: 14, rings: 9);
            duck.Ball(-0.46f, 0.56f, -0.58f, 0.07f, 0.08f, Darken(Red, 0.15f), sides: 12, rings: 8);
            duck.RotatedZ(0.06f, 0.58f, -0.56f, degrees: 50, static leaf => leaf.Ball(0, 0.08f, 0, 0.035f, 0.09f, Leaf, sides: 8, rings: 5));
        });
        FloatingHeart(m, -1.12f, 1.62f, 0, 0.19f, degrees: 14, Coral);
        FloatingHeart(m, -0.98f, 2.18f, 0.1f, 0.12f, degrees: -10, Pink);
        FloatingHeart(m, 1.36f, 2.30f, 0, 0.15f, degrees: -16, Red);
    }

    // A basket of eggs, with the rubber duck disguised as a hare.
    static void Easter(ShapeBuilder m)
    {
        m.Lathe(0, 0, 0.15f, [(0.80f, 0), (1.06f, 0.14f), (1.22f, 0.52f), (1.26f, 0.62f), (1.14f, 0.66f), (1.02f, 0.56f)], Wood, sides: 34);
        for (var row = 0; row < 3; row++)
            for (var i = 0; i < 22; i++) m.PlaceGroup(0, 0.14f + row * 0.16f, 0.15f, degrees: i * 16.4f + row * 8.2f, wicker => wicker.Box(0, 0, -1.085f - row * 0.055f, 0.19f, 0.10f, 0.05f, i % 2 == 0 ? WoodDark : Lighten(Wood, 0.25f), bevel: 0.015f));
        for (var i = 0; i < 30; i++) m.PlaceGroup(0, 0.52f, 0.15f, degrees: i * 53, straw => straw.RotatedX(0, 0, -0.62f - i % 4 * 0.12f, degrees: -56 - i % 5 * 7, blade => blade.Lathe(0, 0, 0, [(0.05f, 0), (0, 0.44f)], i % 3 == 0 ? GoldLight : i % 3 == 1 ? LeafLight : Leaf, sides: 5)));
        foreach (var (x, z, turn, size, lean) in new[] { (-0.72f, -0.14f, 20f, 0.58f, 14f), (0.72f, -0.20f, 70f, 0.54f, -16f), (0.38f, -0.62f, 130f, 0.44f, -6f), (-0.36f, -0.64f, 200f, 0.42f, 9f) })
            m.RotatedZ(x, 0.46f, z, lean, egg => egg.PlaceGroup(Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(turn), SeasonChests.PaintedEgg));
        Duck(m, 0, 0.52f, 0.26f, degrees: 8, 1.18f, static duck =>
        {
            duck.PlaceGroup(0, 0.86f, -0.12f, degrees: 0, static band => band.RotatedX(0, 0, 0, degrees: 6, static hoop => hoop.Hoop(0, -0.17f, 0, 0.335f, 0.05f, Pink, sides: 26)));
            foreach (var side in CommonShapes.PlusMinusOne)
                duck.RotatedZ(side * 0.13f, 0.88f, -0.12f, degrees: side * (side > 0 ? -20 : -8), static ear =>
                {
                    ear.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.5f), static fur => fur.Ball(0, 0.30f, 0, 0.115f, 0.34f, White, sides: 16, rings: 11));
                    ear.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.5f), static inside => inside.Ball(0, 0.30f, -0.06f, 0.065f, 0.25f, Pink, sides: 14, rings: 9));
                });
        });
        foreach (var (x, z, paint) in new[] { (-1.34f, -0.55f, White), (1.30f, -0.66f, Sun), (1.48f, 0.10f, Pink) })
            m.PlaceGroup(x, 0, z, degrees: 0, flower =>
            {
                flower.Cylinder(0, 0, 0, 0.025f, 0.30f, LeafDark, sides: 6, chamfer: 0);
                for (var i = 0; i < 6; i++) flower.PlaceGroup(0, 0.32f, 0, degrees: i * 60, petal => petal.Ball(0, 0, -0.10f, 0.07f, 0.04f, paint, sides: 9, rings: 5));
                flower.Ball(0, 0.34f, 0, 0.055f, 0.05f, Orange, sides: 9, rings: 6);
            });
    }

    // The rubber duck in a deckchair, beside a parasol.
    static void LabourDay(ShapeBuilder m)
    {
        m.PlaceGroup(-0.12f, 0, 0.10f, degrees: -28, static chair =>
        {
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                chair.RotatedX(side * 0.50f, 0.06f, -0.62f, degrees: 62, static leg => leg.Cylinder(0, 0, 0, 0.045f, 1.85f, Wood, sides: 10));
                chair.RotatedX(side * 0.50f, 0.02f, 0.72f, degrees: -44, static leg => leg.Cylinder(0, 0, 0, 0.045f, 0.92f, Wood, sides: 10));
            }
            for (var i = 0; i < 7; i++) chair.RotatedX(-0.42f + i * 0.14f, 0.20f, -0.44f, degrees: 62, cloth => cloth.Box(0, 0, 0, 0.14f, 1.50f, 0.04f, i % 2 == 0 ? Sea : White, bevel: 0));
            chair.PlaceGroup(Matrix4x4.CreateScale(0.92f) * Matrix4x4.CreateRotationX(0.42f) * Matrix4x4.CreateTranslation(0, 0.40f, 0.02f), static duck =>
            {
                ShopPackModels.RubberDuck(duck);
                foreach (var side in CommonShapes.PlusMinusOne)
                {
                    duck.Disc(side * 0.135f, 0.71f, -0.43f, 0.115f, 0.05f, Ink, sides: 20);
                    duck.Ball(side * 0.135f - 0.03f, 0.75f, -0.46f, 0.022f, 0.022f, White, sides: 7, rings: 5);
                }
                duck.Box(0, 0.74f, -0.43f, 0.10f, 0.035f, 0.03f, Ink, bevel: 0);
            });
        });
        m.RotatedZ(0.96f, 0, 0.62f, degrees: 7, static shade =>
        {
            shade.Cylinder(0, 0, 0, 0.045f, 2.30f, White, sides: 10);
            for (var i = 0; i < 10; i++)
                shade.PlaceGroup(0, 1.94f, 0, degrees: i * 36, wedge => wedge.SlopedFace(new(-0.42f, 0, -1.29f), new(0.42f, 0, -1.29f), new(0, 0.46f, 0), new(0, 0.46f, 0), i % 2 == 0 ? Coral : White));
            shade.Ball(0, 2.43f, 0, 0.07f, 0.07f, Gold, sides: 10, rings: 7);
        });
        m.PlaceGroup(1.02f, 0, -0.62f, degrees: 22, static basket => basket.PlaceGroup(Matrix4x4.CreateScale(0.62f), SeasonChests.Hamper));
        // A stethoscope lies on the ground.
        m.Disc(-1.08f, 0.06f, -0.72f, 0.12f, 0.08f, Steel, sides: 18);
        SpecialDayPictures.Rope(m, radius: 0.032f, Navy, SpecialDayPictures.DivideCurve(18, static t => new Vector3(-1.08f + 0.62f * t + 0.16f * MathF.Sin(t * 9), 0.04f, -0.66f - 0.22f * MathF.Sin(t * 5))));
    }
}
