namespace Wendmoor.TownEvents;

/// <summary>An event whose progress is counted automatically whenever the player does something, such as curing a patient or picking up an item.</summary>
public abstract class ActivityGlobalEvent : GlobalEvent
{
    /// <summary>The kinds of activities. Their names are written to saved records.</summary>
    public enum ActivityType { Default, MakeMixture, HealPatientInDoctorRoom, HealPatientInThreatmentRoom, CollectOnMap }

    public sealed override GlobalEventType eventType => GlobalEventType.Activity;
}

/// <summary>Counts cured patients. Depending on the event, these are the patients of all doctors, those of one kind of doctor, or those in beds.</summary>
public sealed class CurePatientActivityGlobalEvent : ActivityGlobalEvent
{
    internal const string AnyDoctorTag = "AnyDoc", BedRoomTag = "2xBedsRoom";

    string rotatableTag = "";

    protected override bool Init(GlobalEventData data)
    {
        rotatableTag = data.OtherParameters?.RotatableTag ?? "";
        return base.Init(data) && rotatableTag.Length > 0;
    }

    /// <param name="tag">The tag of the doctor's room, or <see cref="BedRoomTag"/> for any bed. Without a tag, the cure doesn't count.</param>
    public bool IsCounted(string? tag) => !string.IsNullOrEmpty(tag) && (tag == rotatableTag || rotatableTag == AnyDoctorTag && tag != BedRoomTag);

    protected override string SavedDetails =>
        $"{(rotatableTag == BedRoomTag ? ActivityType.HealPatientInThreatmentRoom : ActivityType.HealPatientInDoctorRoom)};{rotatableTag}";
    protected override bool ReadDetails(string[] parts) => parts is [_, { Length: > 0 } tag, ..] && (rotatableTag = tag) is not null;
}

/// <summary>Counts the items that the player finds and picks up on the hospital's land.</summary>
public sealed class CollectOnMapActivityGlobalEvent : ActivityGlobalEvent
{
    /// <summary>
    /// The number of items to place on the land when the map is loaded or the event begins. It doesn't change when the player picks up an item.
    /// </summary>
    public int GlobalEventChestsCount { get; set => field = Math.Max(0, value); }

    /// <summary>
    /// The time at which <see cref="GlobalEventChestsCount"/> last increased or the player last picked up an item, in seconds since 1970; -1 if
    /// no items have been placed yet.
    /// </summary>
    public long LastGlobalEventChestSpawnTime { get => lastSpawn.GetValidPastTime((long)ServerTime.getTime()); set => lastSpawn = Math.Max(-1, value); }
    StoredTime lastSpawn = -1;

    protected override bool Init(GlobalEventData data) => base.Init(data)
        && data.OtherParameters is { MainActivitySprite.Length: > 0, MapSprite.Length: > 0, ParticleSprite.Length: > 0, IconActivitySprite.Length: > 0 };

    protected override string SavedDetails => SaveText.Join(';', ActivityType.CollectOnMap, GlobalEventChestsCount, LastGlobalEventChestSpawnTime) + ";";

    protected override bool ReadDetails(string[] parts)
    {
        if (parts is not [_, var count, var time, ..] || !SaveText.TryParse(count, out int chestCount)
            || !SaveText.TryParse(time, out long spawnTime)) return false;
        GlobalEventChestsCount = chestCount;
        LastGlobalEventChestSpawnTime = spawnTime;
        return true;
    }
}

/// <summary>An event for which the player hands over medicines or decorations.</summary>
public abstract class ConcributeGlobalEvent : GlobalEvent
{
    /// <summary>The kinds of things that players can hand over. Their names are written to saved records.</summary>
    public enum ConcributeType { Default, Mixture, Decoration }

    public sealed override GlobalEventType eventType => GlobalEventType.Contribution;

    public abstract int GetAmountOfAvailableContributeResources();
}

/// <summary>Counts units of a medicine that the player hands over.</summary>
public sealed class MedicineContributeGlobalEvent : ConcributeGlobalEvent
{
    MedicineRef? medicine;

    public MedicineRef? Medicine => medicine;

    protected override bool Init(GlobalEventData data)
    {
        medicine = MedicineRef.Parse(data.OtherParameters?.Medicine ?? "");
        return base.Init(data) && medicine is not null;
    }

    public override int GetAmountOfAvailableContributeResources() => medicine is { } required ? Game.Instance.gameState().GetCureCount(required) : 0;
    protected override bool TryTakeItems(int amount) =>
        medicine is { } required && Game.Instance.gameState().GetCure(required, amount, EconomySource.GlobalEventContribution);

    protected override string SavedDetails => $"{ConcributeType.Mixture};{medicine}";
    protected override bool ReadDetails(string[] parts) => (medicine = MedicineRef.Parse(parts.ElementAtOrDefault(1) ?? "")) is not null;
}

/// <summary>Counts decorations of one type that the player hands over. Only decorations that aren't currently placed can be used.</summary>
public sealed class DecorationContributeGlobalEvent : ConcributeGlobalEvent
{
    ShopRoomInfo? decoration;

    protected override bool Init(GlobalEventData data)
    {
        decoration = GameData.Current.ObjectInfos.GetDecorationByTag(data.OtherParameters?.RotatableTag ?? "");
        return base.Init(data) && decoration is not null;
    }

    static Dictionary<string, int> StoredObjects => BaseGameState.StoredObjects;

    public override int GetAmountOfAvailableContributeResources() =>
        decoration is { } required ? Math.Max(0, StoredObjects.GetValueOrDefault(required.Tag)) : 0;

    protected override bool TryTakeItems(int amount)
    {
        if (decoration is not { } required || GetAmountOfAvailableContributeResources() < amount) return false;
        StoredObjects[required.Tag] -= amount;
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
        return true;
    }

    protected override string SavedDetails => $"{ConcributeType.Decoration};{decoration?.Tag}";
    protected override bool ReadDetails(string[] parts) => (decoration = GameData.Current.ObjectInfos.GetDecorationByTag(parts.ElementAtOrDefault(1) ?? "")) is not null;
}
