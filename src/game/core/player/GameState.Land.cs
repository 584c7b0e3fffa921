namespace Wendmoor.Core;

// The amount of land that the player has bought, according to the map.
public abstract partial class BaseGameState
{
    /// <summary>Returns the number of areas of land that the player has bought for the clinic in this scene.</summary>
    public int GetExpansionClinicAmount() => AreaMapController.Map?.CountBoughtAreas(HospitalArea.Clinic) ?? 0;
}

public sealed partial class GameState
{
    /// <summary>The number of areas of land that the player has bought for the laboratory.</summary>
    public int ExpansionsLab => AreaMapController.Map?.CountBoughtAreas(HospitalArea.Laboratory) ?? 0;
}
