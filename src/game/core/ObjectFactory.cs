namespace Wendmoor.Core;

/// <summary>
/// Creates objects by the name of their class, for example a scene's own version of a service. Only registered classes can be created, so a name
/// from a server can't reach any other class.
/// </summary>
public sealed class ObjectFactory
{
    static readonly PerRun<ObjectFactory> Current = new(() => new());

    readonly Dictionary<string, Func<object>> factories = new() { [nameof(CacheOnlyAssetBundle)] = static () => new CacheOnlyAssetBundle() };

    /// <summary>Registers a scene's version of a service. Its class name begins with the name of the scene, as in "MainScene_PublicSaveManager".</summary>
    public static void Register(string className, Func<object> create) => Current.Value.factories[className] = create;

    public static string GetClassNameOnScene(string className) => $"{Engine.Current.Scenes.CurrentName}_{className}";

    /// <summary>Returns a new object of the class; null if no such class is registered.</summary>
    public static T? GetObject<T>(string className) where T : class =>
        Current.Value.factories.TryGetValue(className, out var create) ? (T)create() : null;

    /// <summary>Creates the current scene's version of a service. Logs an error and returns null if the scene has none.</summary>
    public static T? GetForScene<T>(string service) where T : class
    {
        var className = GetClassNameOnScene(service);
        var created = GetObject<T>(className);
        if (created is null) Log.Error($"Class {className} not exist!");
        return created;
    }
}
