namespace Wendmoor.Core;

// The land that the player has bought.
public abstract partial class BaseGameState
{
    public int GetExpansionClinicAmount() => AreaMapController.Map?.CountBoughtAreas(HospitalArea.Clinic) ?? 0;
}

public sealed partial class GameState
{
    /// <summary>How many plots of land the player has bought for the laboratory.</summary>
    public int ExpansionsLab => AreaMapController.Map?.CountBoughtAreas(HospitalArea.Laboratory) ?? 0;
}
