namespace Wendmoor.Hospital;

/// <summary>Removes the saved town event, because its format has changed.</summary>
public sealed class UpgradeUseCase_255 : BaseUpgradeUseCase
{
    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        save.GlobalEvent = "";
        return save;
    }
}
