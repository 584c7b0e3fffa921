namespace Wendmoor.Platform;

/// <summary>
/// All scene objects of an engine, the lists of components to be called, and the named scenes. Loading a scene destroys everything left by the
/// previous one, except what is under <see cref="PersistentRoot"/>.
/// </summary>
public sealed class SceneTree : IDisposable
{
    readonly Dictionary<string, Func<IEnumerator<float>>> scenes = [];
    readonly CallList frames = new(static c => c.OnFrame(), nameof(Component.OnFrame)),
        lateFrames = new(static c => c.OnLateFrame(), nameof(Component.OnLateFrame)),
        steps = new(static c => c.OnStep(), nameof(Component.OnStep));
    readonly Queue<Component> unstartedComponents = new();
    SceneLoad? latestLoad;

    internal SceneTree()
    {
        PersistentRoot = new SceneObject(this, "lasting");
        Root = new SceneObject(this, "scene");
    }

    /// <summary>The parent of the current scene's objects.</summary>
    public SceneObject Root { get; private set; }

    /// <summary>The parent of objects that outlive a change of scene.</summary>
    public SceneObject PersistentRoot { get; }

    public string CurrentName { get; private set; } = "";

    /// <summary>Whether the current scene is complete and no other is being loaded.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>
    /// <see cref="SceneLeft"/> is raised after the old scene has been removed and before the new one is built. <see cref="SceneLoaded"/> is
    /// raised when the new scene is complete.
    /// </summary>
    public event Action? SceneLeft, SceneLoaded;

    /// <summary>
    /// Registers a scene. Its builder runs as a routine, so that a large scene can be built over several frames. Each value it yields is the
    /// fraction that is complete, from 0 to 1.
    /// </summary>
    public void Register(string name, Func<IEnumerator<float>> build) => scenes[name] = build;

    /// <summary>Leaves the current scene and builds another. A scene that is still being built is abandoned.</summary>
    public SceneLoad Load(string name)
    {
        if (!scenes.TryGetValue(name, out var build)) throw new ArgumentException($"There is no scene \"{name}\".");
        var load = latestLoad = new SceneLoad(name);
        IsLoaded = false;
        Routines.Run(Build(load, build), tag: this, realTime: true);
        return load;
    }

    IEnumerator<float> Build(SceneLoad load, Func<IEnumerator<float>> build)
    {
        yield return Routines.NextFrame;
        if (load != latestLoad) yield break;
        var old = Root;
        Root = new SceneObject(this, load.Name);
        old.Active = false;
        DestroyChildren(old);
        CurrentName = load.Name;
        Listeners.Notify(SceneLeft);
        using var steps = build();
        while (load == latestLoad && Advance(steps, load.Name))
        {
            load.Progress = Math.Clamp(steps.Current, load.Progress, 0.99f);
            yield return Routines.NextFrame;
        }
        if (load != latestLoad) yield break;
        load.Progress = 1;
        load.IsDone = true;
        IsLoaded = true;
        Listeners.Notify(SceneLoaded);
    }

    static bool Advance(IEnumerator<float> steps, string scene)
    {
        try { return steps.MoveNext(); }
        catch (Exception cause) { throw new BrokenSceneException(scene, cause); }
    }

    static void DestroyChildren(SceneObject root)
    {
        while (root.Children.Count > 0) root.Children[^1].Destroy();
    }

    /// <summary>
    /// Returns all components of a type, by default only those of active objects. This walks the whole tree, so don't call it in every frame.
    /// </summary>
    public IEnumerable<T> GetAll<T>(bool includeInactive = false) where T : class =>
        Root.GetAllInChildren<T>(includeInactive).Concat(PersistentRoot.GetAllInChildren<T>(includeInactive));

    internal void AddHooks(Component component)
    {
        var hooks = OverriddenHooks.FindFor(component);
        if (!component.WasStarted) unstartedComponents.Enqueue(component);
        if (hooks.HasOnFrame) frames.Add(component);
        if (hooks.HasOnLateFrame) lateFrames.Add(component);
        if (hooks.HasOnStep) steps.Add(component);
    }

    internal void RemoveHooks(Component component)
    {
        var hooks = OverriddenHooks.FindFor(component);
        if (hooks.HasOnFrame) frames.Remove(component);
        if (hooks.HasOnLateFrame) lateFrames.Remove(component);
        if (hooks.HasOnStep) steps.Remove(component);
    }

    internal void StartComponents()
    {
        // A component that is started here may create others, which start in the same step.
        while (unstartedComponents.TryDequeue(out var component))
        {
            if (!component.IsRunning || component.WasStarted) continue;
            component.WasStarted = true;
            CallHook(component, static c => c.OnStarted(), nameof(Component.OnStarted));
        }
    }

    internal void CallOnFrame() => frames.Run();
    internal void CallOnLateFrame() => lateFrames.Run();
    internal void CallOnStep() => steps.Run();

    /// <summary>Calls a hook. If the component fails, the log names it and the others continue, unless the failure ends the program.</summary>
    internal static void CallHook(Component component, Action<Component> hook, string hookName)
    {
        try { hook(component); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Error($"{component.GetType().Name} of \"{component.Object?.Name}\" failed in {hookName}", exception);
        }
    }

    public void Dispose()
    {
        DestroyChildren(Root);
        DestroyChildren(PersistentRoot);
    }

    /// <summary>Components in the order in which they were added. A removed component leaves a gap, which is closed before the next run.</summary>
    sealed class CallList(Action<Component> hook, string hookName)
    {
        readonly List<Component?> components = [];
        readonly Dictionary<Component, int> indices = [];
        int gapCount;

        public void Add(Component component)
        {
            indices[component] = components.Count;
            components.Add(component);
        }

        public void Remove(Component component)
        {
            if (!indices.Remove(component, out var index)) return;
            components[index] = null;
            gapCount++;
        }

        public void Run()
        {
            if (gapCount > 0) CloseGaps();
            for (int i = 0, count = components.Count; i < count; i++)
                if (components[i] is { WasStarted: true } component) CallHook(component, hook, hookName);
        }

        void CloseGaps()
        {
            gapCount = 0;
            var keptCount = 0;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is { } member)
                {
                    indices[member] = keptCount;
                    components[keptCount++] = member;
                }
            components.RemoveRange(keptCount, components.Count - keptCount);
        }
    }
}

public sealed class BrokenSceneException(string scene, Exception cause) : Exception($"The scene \"{scene}\" can't be built: {cause.Message}", cause);

public sealed class SceneLoad(string name)
{
    public string Name => name;
    public float Progress { get; internal set; }
    public bool IsDone { get; internal set; }
}
