namespace Wendmoor.Hospital;

/// <summary>The town's events begin anew.</summary>
public sealed class UpgradeUseCase_255 : BaseUpgradeUseCase
{
    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        save.GlobalEvent = "";
        return save;
    }
}
