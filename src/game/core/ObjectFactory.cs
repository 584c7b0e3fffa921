namespace Wendmoor.Core;

/// <summary>
/// Makes the current scene's version of a service by name. Only what subsystems have entered here can be made, so a name
/// from a server can't reach any other class.
/// </summary>
public sealed class ObjectFactory
{
    static readonly PerRun<ObjectFactory> Current = new(() => new());

    readonly Dictionary<string, Func<object>> makers = new() { [nameof(CacheOnlyAssetBundle)] = static () => new CacheOnlyAssetBundle() };

    /// <summary>Makes a class known by its scene's name and its own, as "MainScene_MainUIAdapter".</summary>
    public static void Register(string className, Func<object> make) => Current.Value.makers[className] = make;

    public static string GetClassNameOnScene(string className) => $"{Engine.Current.Scenes.CurrentName}_{className}";

    /// <summary>A new object of that class; null when there is no such class.</summary>
    public static T? GetObject<T>(string className) where T : class =>
        Current.Value.makers.TryGetValue(className, out var make) ? (T)make() : null;

    /// <summary>The current scene's version of a service.</summary>
    public static T? GetForScene<T>(string service) where T : class
    {
        var className = GetClassNameOnScene(service);
        var made = GetObject<T>(className);
        if (made is null) Log.Error($"Class {className} not exist!");
        return made;
    }
}
