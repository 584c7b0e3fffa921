using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Garden;

public enum PlantationPatchToolType { seed = 0, collect = 1, help = 2, renew = 3 }

/// <summary>
/// A tool that the player drags out of a patch's panel: seeds, a basket, a shovel, or the sign that asks friends for help. It works on the
/// patches over which it is dragged.
/// </summary>
public sealed class PlantationPatchTool : SweepTool
{
    sealed class Slot { public PlantationPatchTool? Basket; }
    static readonly PerRun<Slot> slot = new(static () => new());

    readonly PlantationPatch plantationPatch;
    readonly PlantationPatchToolType type;
    readonly MedicineRef? medicine;
    readonly Label? stock, price;
    PlantationPatch? last;
    bool canWorkOnOthers;

    PlantationPatchTool(PlantationPatch patch, PlantationPatchToolType type, MedicineRef? medicine) : base(MakeFrame("PlantationPatchTool"))
    {
        (plantationPatch, this.type, this.medicine) = (patch, type, medicine);
        PictureOf(type, medicine, Frame).Fill();
        if ((medicine ?? (type == PlantationPatchToolType.renew ? PlantationPatch.Shovel : null)) is not { } counted) return;
        var info = MakeInfo();
        new Label("Name", info, Theme.Bold(18)).Says(counted.Entry.Name).Strip(0, 26, 6, 8);
        if (counted.Entry is not BasePlantInfo plant)
        {
            new Icon("Storage", info, MedicineIcons.Of(counted)).Pin(At.BottomLeft, 26, 26, 18, -6);
            stock = new Label("Stock", info, Theme.Bold(18)) { Align = Align.Left }.Pin(At.BottomLeft, 60, 26, 48, -6);
            return;
        }
        new Icon("Coin", info, Icons.Coin).Pin(At.BottomLeft, 22, 22, 8, -8);
        price = new Label("Price", info, Theme.Bold(16)) { Align = Align.Left }.Pin(At.BottomLeft, 28, 22, 32, -8);
        new Icon("Clock", info, Icons.Clock).Pin(At.BottomLeft, 20, 20, 62, -9);
        new Label("Time", info, Theme.Bold(16)) { Align = Align.Left, Text = UIController.GetFormattedShortTime((int)plant.ProductionTime) }
            .Pin(At.BottomLeft, 56, 22, 84, -8);
        new Icon("Held", info, MedicineIcons.Of(counted)).Pin(At.BottomRight, 22, 22, -32, -8);
        stock = new Label("Count", info, Theme.Bold(16)) { Align = Align.Left }.Pin(At.BottomRight, 26, 22, -4, -8);
    }

    /// <summary>
    /// A function that returns the current position of the basket, so that harvested herbs can fly into it. Null if the player isn't dragging the
    /// basket.
    /// </summary>
    internal static Func<Vector3>? Basket => slot.Value.Basket is { IsDestroyed: false } tool ? () => tool.OverGround : null;

    Vector3 above;

    Vector3 OverGround
    {
        get
        {
            if (!this.IsAlive()) return above;
            var at = PlaceUnderPointer();
            // The picture of the tool is a little above the finger.
            return above = new Vector3(at.X + 0.3f, 0.9f, at.Y + 0.3f);
        }
    }

    internal static Element PictureOf(PlantationPatchToolType type, MedicineRef? medicine, Element parent) => type switch
    {
        PlantationPatchToolType.seed => new Icon("Icon", parent, MedicineIcons.Of(medicine!)) { Stands = true },
        PlantationPatchToolType.renew => new Icon("Icon", parent, MedicineIcons.Of(PlantationPatch.Shovel)) { Stands = true },
        _ => new Picture("Icon", parent, $"Garden({(type == PlantationPatchToolType.collect ? 0 : 1)})"),
    };

    /// <param name="source">The tile from which the tool is taken.</param>
    public static PlantationPatchTool Initialize(Element source, PlantationPatch patch, PlantationPatchToolType type, MedicineRef? medicine, Action onEnd)
    {
        var tool = Take(source, new PlantationPatchTool(patch, type, medicine), onEnd);
        if (type == PlantationPatchToolType.collect) slot.Value.Basket = tool;
        if (type == PlantationPatchToolType.help) TextTooltip.Open(Texts.Get("HELP"), shifted: false);
        tool.last = tool.UnderPointer;
        tool.ActualiseTooltip();
        return tool;
    }

    /// <summary>Uses a tool on a single patch.</summary>
    public static bool UseOn(PlantationPatch patch, PlantationPatchToolType type, MedicineRef? medicine) => type switch
    {
        PlantationPatchToolType.seed => patch.Seed(medicine!),
        PlantationPatchToolType.collect => patch.Collect(),
        PlantationPatchToolType.renew => patch.Cultivate(),
        _ => patch.HelpAsk(),
    };

    /// <summary>Returns the point on the map that is visible at this pixel, at the height of the patches.</summary>
    internal static Vector2 Under(Vector2 pixel)
    {
        var ray = Engine.Current.World.Camera.RayAt(pixel);
        var at = ray.From + ray.Way * ((Soil - ray.From.Y) / ray.Way.Y);
        return new Vector2(at.X, at.Z);
    }

    const float Soil = 0.25f;

    protected override float Height => Soil;
    protected override bool CanWork => plantationPatch.IsAlive() && !VisitingController.Visiting;

    static Plantation? Garden => AllFeatures.Of<MedicinalGarden>().Garden;

    PlantationPatch? UnderPointer => Garden?.At(PlaceUnderPointer());

    protected override void Cross(Vector2 place)
    {
        if (Garden?.At(place) is var patch && patch == last) return;
        last = patch;
        if (patch is null) return;
        // The tool must be used on the patch whose panel is open before it works on others. Only a request for help may start at any patch.
        if (type != PlantationPatchToolType.help && !canWorkOnOthers && patch != plantationPatch) return;
        canWorkOnOthers = true;
        var before = patch.PatchState;
        var works = UseOn(patch, type, medicine);
        ActualiseTooltip();
        // Close the panel at once after a request for help. Otherwise, it could change during the drag, when the request has been stored.
        if (patch.PatchState != before || works && type == PlantationPatchToolType.help) plantationPatch.CloseHover();
    }

    void ActualiseTooltip()
    {
        if (stock is not null) stock.Text = $"{Game.Instance.gameState().GetCureCount(medicine ?? PlantationPatch.Shovel)}";
        // The price can change during the drag: in the tutorial, only the first seed is free.
        if (price is not null && medicine?.Entry is BasePlantInfo plant) price.Text = $"{PlantationPatch.PriceOf(plant)}";
    }
}
