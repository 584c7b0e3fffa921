using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

public enum BedState { Made, Rumpled, Covered, Opened }

/// <summary>A patient's bed. The blanket can be tidy, rumpled, spread over a patient, or thrown back.</summary>
public sealed class Bed(Colour blanket, int quarterTurns) : Component
{
    static readonly PerRun<Dictionary<(Colour, BedState), StillShape>> shapes = new(() => []);

    StillModel? model;

    /// <summary>How far the hue of the blanket is shifted, as a fraction of the colour wheel.</summary>
    public float HueShift { get; set { field = value; UpdateModel(); } }

    public BedState State { get; set { field = value; UpdateModel(); } }

    /// <summary>The colour of the blanket, including the shift of its hue.</summary>
    public Colour Blanket => (blanket with { A = 255 }).WithHueShift(HueShift);

    protected override void OnCreated()
    {
        model = Object.Add(new StillModel { QuarterTurns = quarterTurns });
        UpdateModel();
    }

    void UpdateModel()
    {
        if (model is null) return;
        if (!shapes.Value.TryGetValue((blanket, State), out var shape)) shapes.Value[(blanket, State)] = shape = StillShape.Build(m => AddBed(m, blanket, State));
        model.HueShift = HueShift;
        model.Shape = shape;
    }

    internal static void AddBed(ShapeBuilder m, Colour blanket, BedState state)
    {
        if (state is BedState.Made or BedState.Covered)
        {
            Furniture.Bed(m, blanket);
            return;
        }
        Furniture.BedFrame(m, blanket);
        if (state == BedState.Opened)
        {
            m.Box(0, 0.30f, -0.56f, 0.85f, 0.17f, 0.54f, blanket, bevel: 0.06f);
            m.Box(0, 0.33f, -0.26f, 0.86f, 0.16f, 0.14f, Lighten(blanket, 0.55f), bevel: 0.05f);
            return;
        }
        m.PlaceGroup(0.06f, 0.32f, -0.36f, degrees: 9, heap => heap.Box(0, 0, 0, 0.78f, 0.13f, 0.82f, blanket, bevel: 0.05f));
        m.Ball(-0.16f, 0.46f, -0.20f, 0.24f, 0.09f, blanket, sides: 8, rings: 4);
        m.Ball(0.18f, 0.45f, -0.50f, 0.20f, 0.08f, Lighten(blanket, 0.3f), sides: 8, rings: 4);
    }
}
