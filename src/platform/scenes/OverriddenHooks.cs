using System.Collections.Concurrent;
using System.Reflection;

namespace Wendmoor.Platform;

/// <summary>Which of these hooks a type of component overrides. Those that it doesn't override are never called.</summary>
sealed record OverriddenHooks(bool HasOnFrame, bool HasOnLateFrame, bool HasOnStep, bool HasOnMoved)
{
    static readonly ConcurrentDictionary<Type, OverriddenHooks> Cache = new();

    public static OverriddenHooks FindFor(Component component) => Cache.GetOrAdd(component.GetType(), static type =>
    {
        bool Overrides(string hook) =>
            type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)!.DeclaringType != typeof(Component);
        return new OverriddenHooks(Overrides(nameof(Component.OnFrame)), Overrides(nameof(Component.OnLateFrame)),
            Overrides(nameof(Component.OnStep)), Overrides(nameof(Component.OnMoved)));
    });
}
