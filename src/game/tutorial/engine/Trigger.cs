using System.Globalization;
using System.Reflection;

namespace Wendmoor.TutorialSystem;

public enum ConditionalOperation { Equal, NotEqual, GreaterThan, LessThan, GreaterThanOrEqual, LessThanOrEqual }

/// <summary>A condition for the arguments of an event, such as <c>new("level", GreaterThanOrEqual, "5")</c>.</summary>
/// <param name="name">The name of a property or field of the event's arguments, such as "level", or a path such as "obj.Tag".</param>
public sealed record SingletonArg(string name, ConditionalOperation operationType, string expectedValue)
{
    /// <exception cref="InvalidDataException">Thrown if there is no such member, or if a value has to be a number but isn't.</exception>
    public bool Matches(object args)
    {
        object? value = args;
        foreach (var part in name.Split('.').Take(2)) value = ReadMember(value, part);
        var actualValue = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
        return operationType switch
        {
            ConditionalOperation.Equal => expectedValue == actualValue,
            ConditionalOperation.NotEqual => expectedValue != actualValue,
            ConditionalOperation.GreaterThan => ParseNumber(actualValue) > ParseNumber(expectedValue),
            ConditionalOperation.LessThan => ParseNumber(actualValue) < ParseNumber(expectedValue),
            ConditionalOperation.GreaterThanOrEqual => ParseNumber(actualValue) >= ParseNumber(expectedValue),
            _ => ParseNumber(actualValue) <= ParseNumber(expectedValue),
        };
    }

    static object? ReadMember(object? from, string name) => from?.GetType().GetMember(name).FirstOrDefault() switch
    {
        PropertyInfo property => property.GetValue(from),
        FieldInfo field => field.GetValue(from),
        _ => throw new InvalidDataException($"Member {name} is neither a field or a property"),
    };

    static double ParseNumber(string text) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out var number)
            ? number : throw new InvalidDataException($"Can't parse \"{text}\" to a numeric value!");
}

/// <summary>An event that a stage of a tutorial step waits for.</summary>
/// <param name="triggerCountRequirement">The trigger fires when the event has happened this many times, and each time after that.</param>
/// <param name="expectedArgs">The conditions that the event's arguments must meet; null if there are none.</param>
public sealed class Trigger(ITutorialSingleton source, string eventName, int triggerCountRequirement = 1, SingletonArg[]? expectedArgs = null)
{
    Action? onFired;

    public bool triggered { get; private set; }
    public int timesTriggered { get; private set; }

    public void Subscribe(Action onFired)
    {
        this.onFired = onFired;
        source.SingletonInstance.SubscribeToEventByName(eventName, SetTriggered);
    }

    public void Unsubscribe()
    {
        if (onFired is null) return;
        onFired = null;
        source.SingletonInstance.UnsubscribeFromEventByName(eventName, SetTriggered);
    }

    void SetTriggered(BaseNotificationEventArgs args)
    {
        if (expectedArgs is not null && !CheckArgs(args) || ++timesTriggered < triggerCountRequirement) return;
        triggered = true;
        onFired?.Invoke();
    }

    bool CheckArgs(BaseNotificationEventArgs args)
    {
        try { return expectedArgs!.Length > 0 && Array.TrueForAll(expectedArgs, expected => expected.Matches(args)); }
        catch (InvalidDataException exception)
        {
            TutorialLogger.Log($"Error when checking args! {exception.Message}");
            return false;
        }
    }
}
