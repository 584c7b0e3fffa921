using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

// Shows the outline of the object's footprint, and a red copy of the object where it can't stand.
public partial class RotatableObject
{
    internal static readonly Colour InvalidPlaceTint = Palette.InvalidPlacement with { A = 120 };

    /// <summary>The red copy that is shown while the object is somewhere it isn't allowed.</summary>
    SceneObject? obj;

    void MakeDummy()
    {
        IsDummy = true;
        DestroySceneObjects();
        obj = new SceneObject("dummy", Object);
        var original = map.engineController.Templates[map.GetObjID(info, actualRotation, st)].Create(obj);
        foreach (var model in original.GetAllInChildren<StillModel>(includeInactive: true).ToArray())
        {
            var copy = new SceneObject("copy", obj)
            {
                Position = model.Object.WorldPosition - Object.WorldPosition,
                Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, model.QuarterTurns * MathF.PI / 2),
            };
            if (model.Shape is { } shape) copy.Add(new MovingShapeModel(shape.UnculledShape) { Tint = InvalidPlaceTint, GhostOpacity = 1 });
        }
        if (original.GetInChildren<MachineAnimator>(includeInactive: true) is { } machine) FindPlacesOfPeople(machine);
        original.Destroy();
        SetBorderColor(isValid: false);
    }

    void HideDummy()
    {
        IsDummy = false;
        SetBorderColor(isValid: true);
    }

    bool hardShow;

    /// <summary>The outlines of the object and of the tiles beside it that must stay free. Each is null until it is first shown.</summary>
    public Borders? border { get; private set; }
    public Borders? mutalBorder { get; private set; }

    /// <param name="hardShow">Whether this call has priority. Outlines that were shown with priority can only be hidden with priority.</param>
    public void SetBorderActive(bool isVisible, bool hardShow = false)
    {
        if (actualData is null) return; // the object hasn't been initialised yet
        if (hardShow) this.hardShow = isVisible;
        else if (this.hardShow) return;
        if (isVisible && !border.IsAlive()) border = new SceneObject("border", Object).Add<Borders>();
        if (isVisible && !mutalBorder.IsAlive() && actualData.mutalTiles != MutalType.None) mutalBorder = new SceneObject("MutalBorder", Object).Add<Borders>();
        if (border.IsAlive()) border.Object.Active = isVisible;
        if (mutalBorder.IsAlive()) mutalBorder.Object.Active = isVisible;
        if (isVisible) SetBorderColor(!IsDummy);
    }

    void SetBorderColor(bool isValid)
    {
        var size = new Rectangle(0, 0, actualData.tilesX, actualData.tilesY);
        UpdateOutline(border, size, Anchored ? Borders.Mode.Active : isValid ? Borders.Mode.Buildable : Borders.Mode.Collision);
        UpdateOutline(mutalBorder, actualData.mutalTiles switch
        {
            MutalType.North => new(size.xSize, 0, 1, size.ySize),
            MutalType.South => new(-1, 0, 1, size.ySize),
            MutalType.West => new(0, size.ySize, size.xSize, 1),
            _ => new(0, -1, size.xSize, 1),
        }, isValid ? Borders.Mode.MutalPath : Borders.Mode.Collision);

        void UpdateOutline(Borders? outline, Rectangle area, Borders.Mode mode)
        {
            if (!outline.IsAlive()) return;
            outline.Object.Position = new Vector3(area.x - 0.5f, 0, area.y - 0.5f);
            outline.SetBorderSize(area.xSize, area.ySize);
            outline.SetBorderColor((int)mode);
            outline.IsFilled = mode == Borders.Mode.Collision;
        }
    }
}
