namespace Wendmoor.Map;

// Turns the object to the next rotation that fits where it stands.
public partial class RotatableObject
{
    /// <summary>Marks the rotations that needn't be tried again in the object's current position. The index is the <see cref="Rotation"/>.</summary>
    readonly bool[] disabledRotation = new bool[4];

    /// <summary>Turns the object to the next rotation that fits here.</summary>
    public virtual void RotateRight()
    {
        RemoveFromMap();
        DestroySceneObjects();
        TurnToNextFittingRotation();
        AddToMap();
        NotifyOfChange(this);
    }

    bool RotateToAnyAvailableNextRotation()
    {
        DestroySceneObjects();
        disabledRotation[(int)actualRotation] = true;
        if (!TurnToNextFittingRotation()) return false;
        // Mark this rotation as tried. If AddToMap fails with it, another one must be chosen next time.
        disabledRotation[(int)actualRotation] = true;
        AddToMap();
        return true;
    }

    bool TurnToNextFittingRotation()
    {
        var start = actualRotation;
        var turningPoint = actualData.rotationPoint;
        var startTile = position;
        for (var turns = 1; turns <= 4; turns++)
        {
            var rotation = (Rotation)(((int)start + turns) & 3);
            if (disabledRotation[(int)rotation]) continue;
            var id = map.GetObjID(info, rotation, st);
            var offset = turningPoint - map.engineController.Templates[id].prefabData.rotationPoint;
            var candidate = new Vector2i((int)(offset.X + startTile.x), (int)(offset.Y + startTile.y));
            if (map.CanAddObject(candidate.x, candidate.y, id, info.infos))
            {
                position = candidate;
                ApplyTemplate(rotation);
                RememberRotation();
                return true;
            }
            disabledRotation[(int)rotation] = true;
        }
        return false;
    }

    public virtual void SetRotation(Rotation beforRotation)
    {
        NotifyOfChange(rotatedObject: null);
        RemoveFromMap();
        DestroySceneObjects();
        ApplyTemplate(beforRotation);
        RememberRotation();
        AddToMap();
    }

    /// <summary>Makes the next decoration from the drawer face the same way as this object.</summary>
    void RememberRotation() => UIController.Current?.drawer?.SetLastRotation(actualRotation);

    public void ClearDisbledRotation() => Array.Clear(disabledRotation);
    public bool IsDisabledAllRotation() => !disabledRotation.Contains(false);
}
