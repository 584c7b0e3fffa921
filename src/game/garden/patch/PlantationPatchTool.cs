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
    sealed class DraggedBasket { public PlantationPatchTool? Tool; }
    static readonly PerRun<DraggedBasket> draggedBasket = new(static () => new());

    readonly PlantationPatch plantationPatch;
    readonly PlantationPatchToolType type;
    readonly MedicineRef? medicine;
    readonly Label? stock, price;
    PlantationPatch? lastPatch;
    bool canWorkOnOthers;

    PlantationPatchTool(PlantationPatch patch, PlantationPatchToolType type, MedicineRef? medicine) : base(MakeFrame("PlantationPatchTool"))
    {
        plantationPatch = patch;
        this.type = type;
        this.medicine = medicine;
        CreatePicture(type, medicine, Frame).Fill();
        if ((medicine ?? (type == PlantationPatchToolType.renew ? PlantationPatch.Shovel : null)) is not { } countedItem) return;
        var info = MakeInfoPanel();
        new Label("Name", info, Theme.Bold(18)).WithTextKey(countedItem.Entry.Name).FillWidthAtTop(26, 6, 8);
        if (countedItem.Entry is not BasePlantInfo plant)
        {
            new Icon("Storage", info, MedicineIcons.Of(countedItem)).Pin(Anchor.BottomLeft, 26, 26, 18, -6);
            stock = new Label("Stock", info, Theme.Bold(18)) { Align = Align.Left }.Pin(Anchor.BottomLeft, 60, 26, 48, -6);
            return;
        }
        new Icon("Coin", info, Icons.Coin).Pin(Anchor.BottomLeft, 22, 22, 8, -8);
        price = new Label("Price", info, Theme.Bold(16)) { Align = Align.Left }.Pin(Anchor.BottomLeft, 28, 22, 32, -8);
        new Icon("Clock", info, Icons.Clock).Pin(Anchor.BottomLeft, 20, 20, 62, -9);
        new Label("Time", info, Theme.Bold(16)) { Align = Align.Left, Text = UIController.GetFormattedShortTime((int)plant.ProductionTime) }
            .Pin(Anchor.BottomLeft, 56, 22, 84, -8);
        new Icon("Held", info, MedicineIcons.Of(countedItem)).Pin(Anchor.BottomRight, 22, 22, -32, -8);
        stock = new Label("Count", info, Theme.Bold(16)) { Align = Align.Left }.Pin(Anchor.BottomRight, 26, 22, -4, -8);
    }

    /// <summary>
    /// A function that returns the current position of the basket, so that harvested herbs can fly into it. Null if the player isn't dragging the
    /// basket.
    /// </summary>
    internal static Func<Vector3>? GetBasketPosition => draggedBasket.Value.Tool is { IsDestroyed: false } tool ? () => tool.BasketPosition : null;

    Vector3 lastBasketPosition;

    Vector3 BasketPosition
    {
        get
        {
            if (!this.IsAlive()) return lastBasketPosition;
            var point = GetPositionUnderPointer();
            // The picture of the tool is a little above the pointer.
            return lastBasketPosition = new Vector3(point.X + 0.3f, 0.9f, point.Y + 0.3f);
        }
    }

    internal static Element CreatePicture(PlantationPatchToolType type, MedicineRef? medicine, Element parent) => type switch
    {
        PlantationPatchToolType.seed => new Icon("Icon", parent, MedicineIcons.Of(medicine!)) { HasWhiteRim = true },
        PlantationPatchToolType.renew => new Icon("Icon", parent, MedicineIcons.Of(PlantationPatch.Shovel)) { HasWhiteRim = true },
        _ => new Picture("Icon", parent, $"Garden({(type == PlantationPatchToolType.collect ? 0 : 1)})"),
    };

    public static PlantationPatchTool Initialize(Element source, PlantationPatch patch, PlantationPatchToolType type, MedicineRef? medicine, Action onEnd)
    {
        var tool = StartDrag(source, new PlantationPatchTool(patch, type, medicine), onEnd);
        if (type == PlantationPatchToolType.collect) draggedBasket.Value.Tool = tool;
        if (type == PlantationPatchToolType.help) TextTooltip.Open(Texts.Get("HELP"), shifted: false);
        tool.lastPatch = tool.PatchUnderPointer;
        tool.ActualiseTooltip();
        return tool;
    }

    public static bool UseOn(PlantationPatch patch, PlantationPatchToolType type, MedicineRef? medicine) => type switch
    {
        PlantationPatchToolType.seed => patch.Seed(medicine!),
        PlantationPatchToolType.collect => patch.Collect(),
        PlantationPatchToolType.renew => patch.Cultivate(),
        _ => patch.HelpAsk(),
    };

    /// <summary>Returns the point on the map that is visible at this pixel, at the height of the patches.</summary>
    internal static Vector2 GetGroundPoint(Vector2 pixel)
    {
        var ray = Engine.Current.World.Camera.PixelToRay(pixel);
        var point = ray.Origin + ray.Direction * ((PatchHeight - ray.Origin.Y) / ray.Direction.Y);
        return new Vector2(point.X, point.Z);
    }

    const float PatchHeight = 0.25f;

    protected override float TargetHeight => PatchHeight;
    protected override bool CanBeUsed => plantationPatch.IsAlive() && !VisitingController.Visiting;

    static Plantation? Garden => AllFeatures.Get<MedicinalGarden>().Garden;

    PlantationPatch? PatchUnderPointer => Garden?.FindPatch(GetPositionUnderPointer());

    protected override void UseAt(Vector2 point)
    {
        if (Garden?.FindPatch(point) is var patch && patch == lastPatch) return;
        lastPatch = patch;
        if (patch is null) return;
        // The tool must be used on the patch whose panel is open before it works on others. Only a request for help may start at any patch.
        if (type != PlantationPatchToolType.help && !canWorkOnOthers && patch != plantationPatch) return;
        canWorkOnOthers = true;
        var previousState = patch.PatchState;
        var wasSuccessful = UseOn(patch, type, medicine);
        ActualiseTooltip();
        // Close the panel as soon as the player has asked for help. Otherwise, its contents could change during the drag, once the request has been stored.
        if (patch.PatchState != previousState || wasSuccessful && type == PlantationPatchToolType.help) plantationPatch.CloseHover();
    }

    void ActualiseTooltip()
    {
        if (stock is not null) stock.Text = $"{Game.Instance.gameState().GetCureCount(medicine ?? PlantationPatch.Shovel)}";
        // The price can change during the drag, because only the first seed is free in the tutorial.
        if (price is not null && medicine?.Entry is BasePlantInfo plant) price.Text = $"{PlantationPatch.GetSeedPrice(plant)}";
    }
}
