using System.Globalization;
using System.Reflection;

namespace Wendmoor.TutorialChain;

// Connects the listeners to the script. The attribute on a method contains the name by which steps refer to it in "waitsFor" or "until".
public sealed partial class NotificationListener
{
    abstract class ListensAttribute(Enum awaitedEvent) : Attribute { public Enum AwaitedEvent => awaitedEvent; }

    /// <summary>Marks a method that waits for the condition under which a step is shown.</summary>
    [AttributeUsage(AttributeTargets.Method)] sealed class WaitsForAttribute(Condition awaitedEvent) : ListensAttribute(awaitedEvent);

    /// <summary>Marks a method that waits for the event that ends a step.</summary>
    [AttributeUsage(AttributeTargets.Method)] sealed class UntilAttribute(NotificationType awaitedEvent) : ListensAttribute(awaitedEvent);

    static readonly Dictionary<Enum, Action<NotificationListener>> listeners = new(
        from method in typeof(NotificationListener).GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        from attribute in method.GetCustomAttributes<ListensAttribute>()
        select KeyValuePair.Create(attribute.AwaitedEvent, method.CreateDelegate<Action<NotificationListener>>()));

    /// <summary>Whether a step can wait for this condition, or end with this event.</summary>
    public static bool HasListenerFor(Enum awaitedEvent) =>
        awaitedEvent is Condition.NoCondition or NotificationType.None || awaitedEvent is Condition condition && GetLevel(condition) is not null
        || listeners.ContainsKey(awaitedEvent);

    /// <summary>Starts listening for the condition that must be met before a step is shown.</summary>
    public void Subscribe(Condition condition)
    {
        // During a visit, events only count if the step is about the visit to the old doctor. Otherwise, the condition is checked again when the
        // player returns.
        if (TutorialSystem.TutorialPresenter.IsOnUnrelatedVisit) return;
        if (GetLevel(condition) is not var (level, isNonLinear)) listeners.GetValueOrDefault(condition)?.Invoke(this);
        else if (isNonLinear) SubscribeLevelReachedAndClosedNonLinear(level);
        else SubscribeLevelReachedAndClosedNotification(level);
    }

    /// <summary>Returns the level in a condition such as "Level12ReachedAndClosed"; null if there is none.</summary>
    internal static (int Level, bool IsNonLinear)? GetLevel(Condition condition)
    {
        const string prefix = "Level", suffix = "ReachedAndClosed";
        var name = condition.ToString();
        var suffixIndex = name.IndexOf(suffix, StringComparison.Ordinal);
        return suffixIndex > prefix.Length && int.TryParse(name.AsSpan(prefix.Length..suffixIndex), CultureInfo.InvariantCulture, out var level)
            ? (level, !name.EndsWith(suffix, StringComparison.Ordinal)) : null;
    }

    /// <summary>Starts listening for the event that ends a step. <see cref="NotificationType.None"/> ends the step immediately.</summary>
    public void Subscribe(NotificationType ending)
    {
        if (ending == NotificationType.None) GoToNextStep();
        // Error marks the placeholder for a missing step, which no event can end.
        else if (ending != NotificationType.Error)
            (listeners.GetValueOrDefault(ending)
                ?? throw new InvalidDataException($"A step of the tutorial can't end with {ending}: nothing listens for that."))(this);
    }
}
