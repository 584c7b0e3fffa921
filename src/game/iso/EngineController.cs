namespace Wendmoor.IsoEngine;

public delegate void MainThreadTask();

/// <summary>
/// The root of a scene's map: knows its camera and map, numbers the templates of everything that can stand on it, and runs
/// on the main thread what other threads post.
/// </summary>
public sealed class EngineController : Component
{
    readonly List<ObjectTemplate> objects = [];
    readonly Dictionary<ObjectTemplate, int> ids = [];
    readonly List<(object? Sender, MainThreadTask Task)> tasks = [];
    readonly List<MainThreadTask> batch = [];

    /// <summary>Every template by its engine object id.</summary>
    public IReadOnlyList<ObjectTemplate> Objects => objects;

    /// <summary>The colours of floor layers and backgrounds, by their numbers.</summary>
    public IReadOnlyList<Colour> GroundColours { get; set; } = [];

    public BaseCameraController? MainCamera { get; set; }
    public BaseMapController? Map { get; set; }

    protected override void OnStarted() => Prepare();

    /// <summary>Finds the camera and the map below this object and sets them up; happens by itself before the first frame.</summary>
    public void Prepare()
    {
        if (MainCamera is null && (MainCamera = Object.GetInChildren<BaseCameraController>()) is { } camera) camera.Initialize();
        if (Map is null && (Map = Object.GetInChildren<BaseMapController>()) is { } map) map.Initialize();
    }

    /// <summary>The map, when it is of the asked kind.</summary>
    public TMapController? GetMap<TMapController>() where TMapController : BaseMapController => Map as TMapController;

    /// <summary>The template's engine object id; the same template always has the same one.</summary>
    public int AddObjectToEngine(ObjectTemplate template)
    {
        if (ids.TryGetValue(template, out var id)) return id;
        ids[template] = objects.Count;
        objects.Add(template);
        return objects.Count - 1;
    }

    /// <summary>Runs the task at the next frame, in the order of posting. Any thread may call.</summary>
    public void AddTask(MainThreadTask? task) => AddTask(null, task);

    /// <param name="sender">Who may take the task back with <see cref="RemoveTask"/>.</param>
    public void AddTask(object? sender, MainThreadTask? task)
    {
        if (task is null) return;
        lock (tasks) tasks.Add((sender, task));
    }

    /// <summary>Forgets every task of this sender that still waits.</summary>
    public void RemoveTask(object sender)
    {
        lock (tasks) tasks.RemoveAll(waiting => ReferenceEquals(waiting.Sender, sender));
    }

    protected override void OnFrame()
    {
        lock (tasks)
        {
            if (tasks.Count == 0) return;
            foreach (var (_, task) in tasks) batch.Add(task);
            tasks.Clear();
        }
        foreach (var task in batch)
        {
            try { task(); }
            catch (Exception exception) { Log.Error("A task posted to the map's engine failed; the others go on", exception); }
        }
        batch.Clear();
    }

    public void IsoDestroy() => Map?.IsoDestroy();
}

/// <summary>What belongs to a scene's map engine and is set up once.</summary>
public abstract class ComponentController : Component
{
    EngineController? bound;

    public EngineController engineController { get => bound!; set => bound = value; }

    public virtual void Initialize()
    {
        if (bound is not null) throw new IsoException("Component is already initialized");
        bound = Object.GetInParents<EngineController>()
            ?? throw new IsoException($"{GetType().Name} of \"{Object.Name}\" has no EngineController above it");
    }

    public virtual void IsoDestroy() { }
}
