namespace Wendmoor.Core;

public abstract partial class BaseGameState
{
    public int GetExpansionClinicAmount() => AreaMapController.Map?.CountBoughtAreas(HospitalArea.Clinic) ?? 0;
}

public sealed partial class GameState
{
    /// <summary>How many plots of land have been bought for the laboratory on the current map.</summary>
    public int ExpansionsLab => AreaMapController.Map?.CountBoughtAreas(HospitalArea.Laboratory) ?? 0;
}
