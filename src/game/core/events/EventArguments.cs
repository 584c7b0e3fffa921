namespace Wendmoor.Core;

public class BlueSyrupExtractionCompletedArgs(bool SpeedUpUsed, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly bool SpeedUpUsed = SpeedUpUsed;
}

public enum DiamondUsage { FastBuild, FastProduce, AdditionalSpot }

public class DiamondUsedEventArgs(int amountUsed, DiamondUsage diamondUsage, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly int amountUsed = amountUsed;
    public readonly DiamondUsage diamondUsage = diamondUsage;
}

public class ExpAmountChangedEventArgs(int level, int expOnLevel, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly int level = level;

    public readonly int expOnLevel = expOnLevel;
}

public class LevelUpEventArgs(int newLevel, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly int newLevel = newLevel;
}

public class LevelReachedAndClosedEventArgs(int level, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly int level = level;
}

public class HospitalNamedEventArgs(string Name, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly string Name = Name;
}

/// <param name="targetID">The save id of the player who receives the gift.</param>
public class GiftSentEventArgs(string targetID, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly string targetID = targetID;
}

public class SheetRemoveEventArgs(string BulidingName, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly string BulidingName = BulidingName;
}

public class NotEnoughCurrencyEventArgs(ResourceType type, int amountMissing, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly ResourceType type = type;
    public readonly int amountMissing = amountMissing;
}
