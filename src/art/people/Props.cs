using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>What people hold; modelled about the point between their hands, or about the right hand when one is enough.</summary>
static class Props
{
    public static readonly Shape[] All = [.. Enum.GetValues<Prop>().Select(Make)];

    /// <summary>Drawn up to the chest of who lies in bed, in the first colour; modelled about the hips of the lying person.</summary>
    public static readonly Shape Blanket = ShapeBuilder.Build(m =>
    {
        m.Box(0, -0.86f, -0.07f, 0.72f, 1.00f, 0.26f, BodyParts.First, 0.10f);
        m.Box(0, 0.05f, -0.08f, 0.73f, 0.14f, 0.26f, BodyParts.Second, 0.06f);
    });

    public static bool InOneHand(Prop prop) => prop is Prop.Phone or Prop.Cup;

    static Shape Make(Prop prop) => ShapeBuilder.Build(m =>
    {
        switch (prop)
        {
            case Prop.Phone: m.Box(0, -0.04f, 0.02f, 0.075f, 0.15f, 0.035f, Ink, 0); break;
            case Prop.Cup: m.Can(0, -0.05f, -0.05f, 0.050f, 0.11f, White, 6); break;
            case Prop.Book: Open(m, Coral); break;
            case Prop.Magazine: Open(m, Sea); break;
            case Prop.Cards: Open(m, Red, 0.13f); break;
            case Prop.Tablet:
                m.Box(0, 0, -0.02f, 0.27f, 0.20f, 0.03f, Ink, 0);
                m.Box(0, 0.02f, 0.0f, 0.23f, 0.16f, 0.02f, Blue, 0);
                break;
            case Prop.Clipboard:
                m.Box(0, -0.03f, 0, 0.20f, 0.25f, 0.03f, WoodDark, 0);
                m.Box(0, -0.01f, 0.015f, 0.16f, 0.20f, 0.02f, White, 0);
                break;
            case Prop.Parcel:
                m.Box(0, -0.12f, -0.06f, 0.40f, 0.30f, 0.32f, Wood, 0.02f);
                m.Box(0, -0.125f, -0.06f, 0.07f, 0.312f, 0.33f, Cream, 0);
                break;
            case Prop.Ball: m.Ball(0, 0, 0, 0.30f, 0.30f, Violet, 10, 6); break;
            case Prop.Baby:
                m.Ball(0.02f, 0, 0, 0.17f, 0.085f, Pale(Sun), 7, 4);
                m.Ball(0.155f, 0.055f, 0, 0.088f, 0.085f, People.Skins[0], 7, 4);
                break;
        }
    });

    static void Open(ShapeBuilder m, Platform.Colour cover, float half = 0.15f)
    {
        foreach (var side in BodyParts.Sides)
            m.Placed(side * half * 0.48f, -0.02f, 0, side * 16, page =>
            {
                page.Box(0, 0, -0.015f, half, 0.20f, 0.02f, cover, 0);
                page.Box(0, 0.01f, 0.005f, half - 0.02f, 0.18f, 0.02f, White, 0);
            });
    }
}
