namespace Wendmoor.Hospital;

/// <summary>Converts a saved town event in which players collect pumpkins to the newer format, which allows any item.</summary>
public sealed class UpgradeUseCase_120 : BaseUpgradeUseCase
{
    const string Pumpkins = "CollectPumpkins", Anything = "CollectOnMap";

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        RewriteEvent(save, UpgradeHalloweenGlobalEvent);
        return save;
    }

    static string UpgradeHalloweenGlobalEvent(string text)
    {
        var fields = text.Split('#')[0].Split(';');
        if (fields[0] != Pumpkins + "ActivityGlobalEvent") return text;
        var collected = $"{Anything};{fields[6]};{fields[7]}";
        return text.Replace(Pumpkins, Anything, StringComparison.Ordinal).Replace(collected, collected + ";Pumpkin", StringComparison.Ordinal);
    }
}
