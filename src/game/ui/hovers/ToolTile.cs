using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>
/// A tile from which the player drags a <see cref="SweepTool"/> over the map. A click or Enter uses the tool on the panel's own object instead.
/// </summary>
public sealed class ToolTile : Component
{
    const float LockedAlpha = 0.67f;

    readonly BaseHover hover;

    readonly Icon neededIcon;

    /// <summary>An arrow that hops towards the map, to show that the tool can be dragged there.</summary>
    readonly Element? arrow;

    SweepTool? tool;

    ToolTile(Panel tile, Element picture, BaseHover hover, bool isLocked, Func<Element, Action, SweepTool>? startDrag, Action? useTool)
    {
        this.hover = hover;
        neededIcon = new Icon("Needed", tile, WardIcons.Heart) { HasWhiteRim = true, Active = false }.Centre(Anchor.TopRight, 32, 32, -8, 8);
        if (isLocked)
        {
            picture.Alpha = LockedAlpha;
            new Icon("Lock", tile, Icons.Lock).Pin(Anchor.BottomRight, 34, 34, -4, -6);
            return;
        }
        arrow = new Icon("Arrow", tile, Symbols.Right) { Recolour = Theme.Orange.Face, HasWhiteRim = true }.Centre(Anchor.Top, 30, 30);
        DragHandle handle = null!;
        handle = new DragHandle(tile, useTool!)
        {
            PointerDown = _ =>
            {
                ClickSound.Play();
                picture.Active = arrow.Active = false;
                tool = startDrag!(handle, () =>
                {
                    if (this.IsAlive()) picture.Active = arrow.Active = true;
                    hover.SetTransparent(false);
                });
                hover.SetTransparent(true);
            },
            Dragged = static _ => { },
            // If the pointer has only moved slightly, this is still a click.
            DragEnded = _ => { if (tool.IsAlive() && !tool.IsDragged && !Engine.Current.Input.WasInterrupted) useTool!(); },
        };
    }

    /// <summary>Creates the tile with its picture. The caller adds the rest of its contents.</summary>
    /// <param name="startDrag">Starts the drag. It receives the element from which the tool is dragged, and a callback for when the tool is put away.</param>
    /// <param name="useTool">Uses the tool once, without a drag.</param>
    public static Panel Make(Element parent, string name, Vector2 size, Func<Element, Element> createPicture, BaseHover hover,
        Func<Element, Action, SweepTool> startDrag, Action useTool)
    {
        var tile = new Panel(name, parent, Theme.Tile).Sized(size.X, size.Y);
        tile.Add(new ToolTile(tile, createPicture(tile), hover, isLocked: false, startDrag, useTool));
        return tile;
    }

    /// <summary>Creates the tile of a medicine that is unlocked at a later level.</summary>
    public static Panel MakeLocked(Element parent, MedicineRef medicine, Vector2 size, Func<Element, Element> createPicture, BaseHover hover)
    {
        var tile = new Panel(medicine.ToString(), parent, Theme.LockedTile) { PointerDown = _ => MedicineLockedTooltip.Open(medicine) }.Sized(size.X, size.Y);
        tile.Add(new ToolTile(tile, createPicture(tile), hover, isLocked: true, startDrag: null, useTool: null));
        return tile;
    }

    /// <summary>Marks the tile if more of the medicine has to be made for the patients in bed, either to treat them or as an ingredient.</summary>
    public static void UpdateNeededIcon(Panel tile, MedicineRef medicine) =>
        tile.Get<ToolTile>()!.neededIcon.Active = MedicineBadgeHintsController.Get().GetMedicineNeededToHealCount(medicine) > 0;

    protected override void OnFrame()
    {
        if (arrow is not { Active: true }) return;
        var isAbove = hover.IsAboveTarget;
        var hop = 6 * MathF.Abs(MathF.Sin(Engine.Current.Clock.RealPhase * 4));
        arrow.Angle = isAbove ? 90 : -90;
        (arrow.AnchorMin, arrow.AnchorMax) = isAbove ? (Anchor.Bottom, Anchor.Bottom) : (Anchor.Top, Anchor.Top);
        arrow.Offset = new Vector2(0, isAbove ? 6 + hop : -6 - hop);
    }
}
