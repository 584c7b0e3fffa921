namespace Wendmoor.Hospital;

/// <summary>Converts the saved town event "CollectPumpkins" to the more general "CollectOnMap", which also names the item to collect.</summary>
public sealed class UpgradeUseCase_120 : BaseUpgradeUseCase
{
    const string OldEventName = "CollectPumpkins", NewEventName = "CollectOnMap";

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        RewriteTownEvent(save, UpgradeHalloweenGlobalEvent);
        return save;
    }

    static string UpgradeHalloweenGlobalEvent(string text)
    {
        var fields = text.Split('#')[0].Split(';');
        if (fields[0] != OldEventName + "ActivityGlobalEvent") return text;
        var collected = $"{NewEventName};{fields[6]};{fields[7]}";
        return text.Replace(OldEventName, NewEventName, StringComparison.Ordinal).Replace(collected, collected + ";Pumpkin", StringComparison.Ordinal);
    }
}
