using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The parts of the mailbox that show whether there is something in it. The mailbox itself is in <see cref="SiteModels"/>.</summary>
public static class MailboxModels
{
    public static readonly StillShape FlagDown = StillShape.Build(m =>
    {
        m.Box(-0.24f, 0.74f, 0.02f, 0.04f, 0.06f, 0.30f, Sun, bevel: 0);
        m.Box(-0.25f, 0.66f, -0.17f, 0.04f, 0.20f, 0.12f, Sun, bevel: 0);
    });

    public static readonly StillShape FlagUp = StillShape.Build(m =>
    {
        m.Box(-0.24f, 0.78f, 0.05f, 0.04f, 0.36f, 0.06f, Sun, bevel: 0);
        m.Box(-0.25f, 1.04f, -0.05f, 0.04f, 0.16f, 0.24f, Sun, bevel: 0);
    });

    /// <summary>Returns the presents at the mailbox. There are four if the mailbox is full, and one otherwise.</summary>
    public static StillShape Presents(bool isFull) => StillShape.Build(m =>
    {
        Present(m, 0.40f, 0.32f, 0, -0.30f, degrees: 12);
        if (!isFull) return;
        Present(m, 0.46f, -0.36f, 0, -0.22f, degrees: -18);
        Present(m, 0.34f, 0.34f, 0.36f, -0.28f, degrees: 40);
        Present(m, 0.30f, -0.05f, 0.98f, 0.04f, degrees: 25);
    });

    static void Present(ShapeBuilder m, float size, float x, float y, float z, float degrees) =>
        m.PlaceGroup(Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(degrees * MathF.PI / 180) * Matrix4x4.CreateTranslation(x, y, z), static gift => ConstructionModels.WrappedBox(gift, 1, 1));

    public static readonly ParticleStyle OpeningParticles = new()
    {
        Burst = 30, Shape = ParticleShape.Star, Lifetime = new(0.5f, 1.1f), Speed = new(1.2f, 2.6f), Spread = 0.8f, SpawnRadius = 0.4f, Gravity = 3, Size = new(0.10f, 0.20f),
        Colours = [GoldLight, White, Pink], IsInFront = true,
    };
}
