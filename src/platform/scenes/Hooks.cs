using System.Collections.Concurrent;
using System.Reflection;

namespace Wendmoor.Platform;

/// <summary>Which of these hooks a type of component overrides. The others are never called.</summary>
sealed record Hooks(bool Frame, bool LateFrame, bool Step, bool Moved)
{
    static readonly ConcurrentDictionary<Type, Hooks> Known = new();

    public static Hooks Of(Component component) => Known.GetOrAdd(component.GetType(), static type =>
    {
        bool Overrides(string hook) =>
            type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)!.DeclaringType != typeof(Component);
        return new Hooks(Overrides(nameof(Component.OnFrame)), Overrides(nameof(Component.OnLateFrame)),
            Overrides(nameof(Component.OnStep)), Overrides(nameof(Component.OnMoved)));
    });
}
