namespace Wendmoor.Core;

/// <summary>
/// The way from one playable scene to another: the old one has gone from memory before the next is built behind a loading screen. It
/// lives above the scenes until that stands.
/// </summary>
/// <param name="sceneName">The next scene.</param>
public sealed class SceneLoader(string sceneName) : Component
{
    LoadingScreen? screen;
    SceneLoad? load;

    /// <summary>The scene in between on the way to another one.</summary>
    public static string RedirectTo(string sceneName) => "RedirectTo" + sceneName;

    /// <summary>Makes known that a scene can be reached in this way.</summary>
    public static void Register(Engine engine, string sceneName) => engine.Scenes.Register(RedirectTo(sceneName), () => Build(sceneName));

    static IEnumerator<float> Build(string sceneName)
    {
        new SceneObject("SceneLoader", Engine.Current.Scenes.Lasting).Add(new SceneLoader(sceneName));
        yield return 1;
    }

    protected override void OnStarted()
    {
        screen = new LoadingScreen { Title = Texts.Get("LOADING") };
        (screen.Music.Active, screen.Sound.Active) = (false, false);
        load = Engine.Current.Scenes.Load(sceneName);
    }

    protected override void OnFrame()
    {
        if (load is null || screen is null) return;
        screen.Progress = load.Progress;
        if (!load.IsDone) return;
        screen.FadeAway();
        screen = null;
        Object.Destroy();
    }

    protected override void OnDestroyed() => screen?.Close();
}
