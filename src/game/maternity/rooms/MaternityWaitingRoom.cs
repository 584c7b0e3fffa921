using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// The room with a mother's bed and space for her exercises. Its saved line ends with the room's ID and the state of the bed, as in
/// ";1766552400000;OR/1766552400001WaitingRoomRose".
/// </summary>
public sealed class MaternityWaitingRoom : MaternityRoom
{
    public MaternityWaitingRoomBed bed { get; }

    public MaternityWaitingRoom() => bed = new(this);

    protected override MaternityWaitingRoomBed CardBed => bed;
    protected override MaternityPatientAI? CurrentMother =>
        bed.Patient is { } mother && (mother.IsLayingInBed() || mother.Tag == MaternityPatientStateTag.WFL) ? mother : null;

    /// <summary>Returns the tile from which the mother gets into the bed.</summary>
    public Vector2i GetBedPosition() => GetTileOf(SpotTypes.HospitalBed);

    /// <summary>Returns the labour room of the same colour, even if it isn't finished; null if there is none.</summary>
    public MaternityLabourRoom? GetLabourRoom() => Mothers.Current.LabourRooms.FirstOrDefault(room => room.Colour == Colour);

    /// <summary>The type of labour room that has the same colour as this waiting room, whether or not one has been built.</summary>
    public ShopRoomInfo? LabourRoomInfo =>
        GameData.Current.ObjectInfos.DrawerItems.FirstOrDefault(room => room.roomColor == Colour && room.roomController.Is<MaternityLabourRoom>());

    public bool CanBuildLabourRoom => GetLabourRoom() is null && LabourRoomInfo is { } labourRoom
        && labourRoom.GetPriceInCoins(labourRoom.OwnedCount) <= Game.Instance.gameState().GetCoinAmount();

    public bool HasWorkingLabourRoom() => GetLabourRoom() is { state: State.working };

    /// <summary>
    /// Whether a mother can use this room. For this, the room and its labour room must be finished, and the player must not be moving the room.
    /// </summary>
    public bool CanTakeMother => state == State.working && Anchored && !IsDummy && !map.VisitingMode && HasWorkingLabourRoom();

    public void SetupBed(BedState state)
    {
        if (Bed.IsAlive()) Bed.State = state;
    }

    SceneObject? yogaMat;

    internal void ShowYogaMat(bool isVisible)
    {
        yogaMat?.Destroy();
        yogaMat = isVisible && GetObj() is { } roomObject && GetTileOf(SpotTypes.YogaSpot) - position is var offset
            ? MaternityEffects.AddYogaMat(roomObject, new(offset.x, 0, offset.y), (int)actualRotation) : null;
    }

    const float ResultSize = 34, ResultHeight = 1.1f;

    Icon? resultIcon;

    /// <summary>The position above the bed where the result of the blood test is shown.</summary>
    internal Vector3 ResultPosition => (Bed.IsAlive() ? Bed.Object : Object).WorldPosition + new Vector3(0, ResultHeight, 0);

    /// <summary>Shows or hides the result of the blood test. It stays above the bed until the mother has her vitamins.</summary>
    void ShowResult(bool isVisible)
    {
        if (isVisible == resultIcon is not null || (isVisible && UIController.Current is null)) return;
        resultIcon?.Destroy();
        resultIcon = isVisible ? new Icon("Result", Engine.Current.Ui.WorldLayer, MaternityIcons.TestResult)
        {
            Pivot = Anchor.Bottom, Size = new Vector2(ResultSize), SiblingIndex = 0, FollowedPoint = () => ResultPosition,
        } : null;
    }

    public override void AddToMap()
    {
        base.AddToMap();
        if (CurrentMother is null)
            SetupBed(bed.Patient is null or { Tag: MaternityPatientStateTag.GTWR or MaternityPatientStateTag.GO } ? BedState.Made : BedState.Opened);
    }

    public override void IsoUpdate()
    {
        base.IsoUpdate();
        bed.AdvanceTime(Engine.Current.Clock.Delta, isLive: true);
        ShowResult(bed.Patient is { HasTestResult: true });
    }

    // If the room were put into storage, the mother who is staying in it would be lost. Until all rooms have been loaded, she is only known from
    // the saved text.
    protected override bool MustStayOnMap =>
        bed.Patient is not null || LastSubclassPart.Split(';') is [_, _, var savedBed, ..] && savedBed.StartsWith("OR", StringComparison.Ordinal);

    public override void IsoDestroy()
    {
        bed.Patient?.IsoDestroy();
        ShowResult(isVisible: false);
        base.IsoDestroy();
    }

    public override string SaveToString() => $"{base.SaveToString()};{bed.SaveToString()}";

    // The mother may be in the labour room, so all rooms have to be loaded before her.
    public override void LoadFromStringAfterAllRoomsLoaded(string str, TimePassedObject timePassed) =>
        bed.LoadFromString(str.Split(';').ElementAtOrDefault(2));
}
