namespace Wendmoor.Core;

// The ground that the player has bought, as the map knows it.
public abstract partial class BaseGameState
{
    /// <summary>Pieces of ground bought for the scene's own clinic.</summary>
    public int GetExpansionClinicAmount() => AreaMapController.Map?.CountBoughtAreas(HospitalArea.Clinic) ?? 0;
}

public sealed partial class GameState
{
    /// <summary>Pieces of ground bought for the laboratory.</summary>
    public int ExpansionsLab => AreaMapController.Map?.CountBoughtAreas(HospitalArea.Laboratory) ?? 0;
}
