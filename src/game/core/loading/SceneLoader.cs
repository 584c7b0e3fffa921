namespace Wendmoor.Core;

/// <summary>
/// Takes the player from one playable scene to another. The old scene is removed from memory before the next one is built behind a loading
/// screen. This object doesn't belong to either scene, and ends when the new one is ready.
/// </summary>
public sealed class SceneLoader(string sceneName) : Component
{
    LoadingScreen? screen;
    SceneLoad? load;

    /// <summary>Returns the name of the intermediate scene that leads to this scene.</summary>
    public static string RedirectTo(string sceneName) => "RedirectTo" + sceneName;

    /// <summary>Registers the intermediate scene that leads to this scene.</summary>
    public static void Register(Engine engine, string sceneName) => engine.Scenes.Register(RedirectTo(sceneName), () => Build(sceneName));

    static IEnumerator<float> Build(string sceneName)
    {
        new SceneObject("SceneLoader", Engine.Current.Scenes.PersistentRoot).Add(new SceneLoader(sceneName));
        yield return 1;
    }

    protected override void OnStarted()
    {
        screen = new LoadingScreen { Title = Texts.Get("LOADING") };
        screen.MusicButton.Active = false;
        screen.SoundButton.Active = false;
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
