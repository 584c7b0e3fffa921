using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The juice in one of a machine's glasses, and the lamp on the lid. The lamp is dark while the glass is locked, green while it fills, and golden
/// once it is full. The glass itself is part of the machine's static model.
/// </summary>
/// <param name="position">The position of the bottom of the glass, relative to the centre of the machine.</param>
public sealed class JuiceGlass(Vector3 position, float radius, float height, float lampHeight, Colour juice)
{
    public const float LockedLevel = -1;

    readonly Shape column = ShapeBuilder.Build(m => m.Lathe(0, 0, 0, [(radius, 0), (radius, 1), (0, 1)], juice, sides: 12, smooth: false)),
        surface = ShapeBuilder.Build(m => m.Cylinder(0, -0.02f, 0, radius * 1.02f, 0.035f, Lighten(juice, 0.5f), sides: 12, chamfer: 0)),
        bubble = ShapeBuilder.Build(m => m.Ball(0, 0, 0, 0.032f, 0.032f, Lighten(juice, 0.75f), sides: 6, rings: 4)),
        darkLamp = BuildLamp(Hex(0x8C97A8)), greenLamp = BuildLamp(Hex(0x6FD64A)), goldenLamp = BuildLamp(Hex(0xFFD23A));

    public Vector3 Top => position + new Vector3(0, lampHeight, 0);

    /// <summary>Adds the juice of a full glass and its lamp to a picture.</summary>
    public void AddJuiceAndLamp(ShapeBuilder m, in Matrix4x4 machineTransform)
    {
        m.Add(column, CreateScale(1, height, 1) * CreateTranslation(position) * machineTransform);
        m.Add(goldenLamp, CreateTranslation(Top) * machineTransform);
    }

    static Shape BuildLamp(Colour colour) => ShapeBuilder.Build(m => m.Ball(0, 0, 0, 0.085f, 0.085f, colour, sides: 8, rings: 5));

    /// <param name="level">How full the glass is, from 0 to 1, or <see cref="LockedLevel"/>.</param>
    /// <param name="time">The time in seconds. Each glass shifts it by a different amount, so that neighbouring glasses aren't animated in step.</param>
    public void Draw(IMovingBatch batch, in Matrix4x4 machineTransform, float level, float time)
    {
        var isFull = level >= 1;
        time += position.X * 3;
        var glow = isFull ? 1.15f + 0.2f * MathF.Sin(time * 5) : 1;
        batch.Add(level < 0 ? darkLamp : isFull ? goldenLamp : greenLamp, CreateScale(glow) * CreateTranslation(Top) * machineTransform);
        if (level <= 0.01f) return;
        // The surface rises and falls a little until the glass is full.
        var top = height * level + (isFull ? 0 : 0.012f * MathF.Sin(time * 2.4f));
        batch.Add(column, CreateScale(1, top, 1) * CreateTranslation(position) * machineTransform);
        batch.Add(surface, CreateTranslation(position + new Vector3(0, top, 0)) * machineTransform);
        if (isFull) return;
        for (var i = 0; i < 3; i++)
        {
            var progress = (time * 0.35f + i * 0.37f) % 1;
            if (progress < 0) progress++;
            batch.Add(bubble, CreateTranslation(position + new Vector3((i - 1) * radius * 0.5f, top * progress, -radius * (i == 1 ? 1 : 0.87f))) * machineTransform);
        }
    }
}
