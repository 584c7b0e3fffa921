using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// A decoration, such as a plant, a statue or a bench. It needs no construction. Some types come in many colours, and some have seats for
/// patients.
/// </summary>
public class Decoration : RotatableObject
{
    const int EffectsCooldown = 10;

    bool[] spotsFull = [];
    float hue;

    public DecorationInfo Kind => (DecorationInfo)info.infos;
    public bool isSpot => Kind.isSpot;
    public DecorationInteractionType interactionType => Kind.interactionType;

    /// <summary>Whether a patient is using the decoration or walking to it.</summary>
    public bool isPatientUsing { get; set; }

    /// <summary>The side from which patients use the decoration.</summary>
    public Rotation spotRotation { get; private set; }

    public bool shouldWork => Anchored && ProperlySet;

    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear)
    {
        base.Initialize(info, position, rotation, _state, shouldDisappear);
        UpdateColor(randomizeColor: true);
    }

    public override void AddToMap()
    {
        base.AddToMap();
        isPatientUsing = false;
        spotRotation = actualRotation;
        // There is one seat for each tile of the decoration's length.
        if (isSpot) spotsFull = new bool[Math.Max(actualData.tilesX, actualData.tilesY)];
        UpdateColor(randomizeColor: false);
        // While the player is carrying the decoration, it doesn't fade in front of people.
        if (Object.Get<CarriedObjectView>() is null) EnableFading();
    }

    void EnableFading()
    {
        if (isoObj is not null) OcclusionFading.AddTo(isoObj.GameObject, map);
    }

    public override void RotateRight()
    {
        base.RotateRight();
        UpdateColor(randomizeColor: true);
    }

    public void UpdateColor(bool randomizeColor)
    {
        if (!Kind.isRandomizeColor || IsDummy || isoObj is null) return;
        if (randomizeColor) hue = CalculateHue();
        foreach (var model in isoObj.GameObject.GetAllInChildren<StillModel>(includeInactive: true)) model.HueShift = hue;
    }

    /// <summary>
    /// Returns how far the object's hue is shifted. This looks random but is calculated from saved data, so that it is usually the same after the hospital is
    /// loaded again.
    /// </summary>
    float CalculateHue()
    {
        // Flowers must not look like leaves, so they are only shifted towards violet.
        const float MinPlantHue = 0.7f;
        var precedingCount = map.AllObjects.TakeWhile(rotatable => rotatable != this).Count(rotatable => rotatable.Tag == Tag);
        var random = new RandomGenerator(Tag.Aggregate(4 * precedingCount + (int)actualRotation, static (seed, letter) => unchecked(seed * 31 + letter)));
        return Kind.category == DecorationInfo.Category.Plants ? float.Lerp(MinPlantHue, 1, random.NextFloat()) : random.NextFloat();
    }

    // Placing without construction ------------------------------------------------------------------------------------------

    public override void StartBuilding()
    {
        if (state == State.fresh)
        {
            var wasAnchored = Anchored;
            SetAnchored(false);
            RemoveFromMap();
            state = State.working;
            AddToMap();
            SetAnchored(wasAnchored);
            UpdateColor(randomizeColor: true);
        }
        if (!map.VisitingMode && !TutorialStatus.Progress.IsNonLinearStepCompleted(StepTag.NL_newspaper_patio_decos)
            && map.allDecorationsOnMap.Count(rotatable => rotatable.info.infos.Area == HospitalArea.Patio) > 9)
            NotificationCenter.Instance.TenPatioDecorations.Invoke(new BaseNotificationEventArgs());
    }

    public override void SetAnchored(bool value)
    {
        base.SetAnchored(value);
        if (value) EnableFading();
        if (info.infos.Area == HospitalArea.Laboratory) return;
        BasePatientAI.NotifyAll(value ? StateNotifications.OfficeAnchored : StateNotifications.OfficeUnAnchored, ProperlySet);
        if (value) NotificationCenter.Instance.PatioDecorationsAdded.Invoke(new BaseNotificationEventArgs());
    }

    public override void OnClickWorking()
    {
        map.ChangeOnTouchType(_ => map.ResetAllInputActions());
        map.HideTransformBorder();
        GetObj()?.Get<OnClickVisualEffects>()?.RunVisualEffects(EffectsCooldown);
    }

    protected override void PlayTapAnimation(SceneObject model) => Bounce.Play(model, seconds: 0.1f);

    // Patients --------------------------------------------------------------------------------------------------------------

    /// <summary>Returns the tile from which a patient uses the decoration, or (0, 0) if this tile is occupied or outside the map.</summary>
    public Vector2i GetDecorationSpot(out Rotation rot)
    {
        if (Kind.isAvailableFromAnyDirection) spotRotation = (Rotation)Engine.Current.Random.Below(4);
        rot = spotRotation;
        var spot = rot switch
        {
            Rotation.North => position + new Vector2i(actualData.tilesX, 0),
            Rotation.West => position + new Vector2i(0, actualData.tilesY),
            _ => position + rot.ToTileOffset(),
        };
        return map.isAnyObjectExistOnPosition(spot.x, spot.y) ? Vector2i.zero : spot;
    }

    /// <summary>Takes the first free seat, and returns its number and its position; -1 if there is none.</summary>
    public int GetSpot(out Vector3 spotPos)
    {
        var seat = Array.IndexOf(spotsFull, false);
        var lengthAxis = actualData.tilesX >= actualData.tilesY ? Vector3.UnitX : Vector3.UnitZ;
        spotPos = Object.WorldPosition + lengthAxis * Math.Max(seat, 0);
        if (seat >= 0) spotsFull[seat] = true;
        return seat;
    }

    public void FreeSpot(int id)
    {
        if ((uint)id < (uint)spotsFull.Length) spotsFull[id] = false;
    }

    public bool isAnySpotIsEmpty() => spotsFull.Contains(false);
}
