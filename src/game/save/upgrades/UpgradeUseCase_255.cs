namespace Wendmoor.Hospital;

/// <summary>Removes the saved town event, so that it starts again.</summary>
public sealed class UpgradeUseCase_255 : BaseUpgradeUseCase
{
    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        save.GlobalEvent = "";
        return save;
    }
}
