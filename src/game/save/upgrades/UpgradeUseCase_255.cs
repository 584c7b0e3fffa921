namespace Wendmoor.Hospital;

/// <summary>Restarts the town's events.</summary>
public sealed class UpgradeUseCase_255 : BaseUpgradeUseCase
{
    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        save.GlobalEvent = "";
        return save;
    }
}
