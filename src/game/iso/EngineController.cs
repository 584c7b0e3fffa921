namespace Wendmoor.IsoEngine;

public delegate void MainThreadTask();

/// <summary>
/// Holds the camera and the map of a scene, assigns ids to the templates of everything that can stand on the map, and runs tasks in the next
/// frame.
/// </summary>
public sealed class EngineController : Component
{
    readonly List<ObjectTemplate> templates = [];
    readonly Dictionary<ObjectTemplate, int> ids = [];
    readonly List<(object? Sender, MainThreadTask Task)> tasks = [];
    readonly List<MainThreadTask> runningTasks = [];

    /// <summary>All templates, indexed by the ids that the engine has assigned to them.</summary>
    public IReadOnlyList<ObjectTemplate> Templates => templates;

    /// <summary>The colours that floor layers and backgrounds refer to by index.</summary>
    public IReadOnlyList<Colour> GroundColours { get; set; } = [];

    public BaseCameraController? MainCamera { get; set; }
    public BaseMapController? Map { get; set; }

    protected override void OnStarted() => InitialiseCameraAndMap();

    /// <summary>
    /// Finds the camera and the map among the children of this object and initialises them. This happens automatically before the first frame.
    /// </summary>
    public void InitialiseCameraAndMap()
    {
        if (MainCamera is null && (MainCamera = Object.GetInChildren<BaseCameraController>()) is { } camera) camera.Initialize();
        if (Map is null && (Map = Object.GetInChildren<BaseMapController>()) is { } map) map.Initialize();
    }

    public TMapController? GetMap<TMapController>() where TMapController : BaseMapController => Map as TMapController;

    /// <summary>Registers a template and returns its engine id. The same template always gets the same id.</summary>
    public int AddObjectToEngine(ObjectTemplate template)
    {
        if (ids.TryGetValue(template, out var id)) return id;
        ids[template] = templates.Count;
        templates.Add(template);
        return templates.Count - 1;
    }

    /// <summary>
    /// Runs the task soon, at the latest in the next frame. Tasks run in the order in which they were added. Can be called from any thread.
    /// </summary>
    public void AddTask(MainThreadTask? task) => AddTask(null, task);

    /// <param name="sender">The object that can cancel the task with <see cref="RemoveTask"/>.</param>
    public void AddTask(object? sender, MainThreadTask? task)
    {
        if (task is null) return;
        lock (tasks) tasks.Add((sender, task));
    }

    public void RemoveTask(object sender)
    {
        lock (tasks) tasks.RemoveAll(waiting => ReferenceEquals(waiting.Sender, sender));
    }

    protected override void OnFrame()
    {
        lock (tasks)
        {
            if (tasks.Count == 0) return;
            foreach (var (_, task) in tasks) runningTasks.Add(task);
            tasks.Clear();
        }
        foreach (var task in runningTasks)
        {
            try { task(); }
            catch (Exception exception) { Log.Error("A task posted to the map's engine failed; the others continue", exception); }
        }
        runningTasks.Clear();
    }

    public void IsoDestroy() => Map?.IsoDestroy();
}

/// <summary>The base class of components that need the scene's <see cref="EngineController"/>, such as the map, the camera and the people.</summary>
public abstract class ComponentController : Component
{
    EngineController? engine;

    public EngineController engineController { get => engine!; set => engine = value; }

    public virtual void Initialize()
    {
        if (engine is not null) throw new IsoException("Component is already initialized");
        engine = Object.GetInParents<EngineController>()
            ?? throw new IsoException($"{GetType().Name} of \"{Object.Name}\" has no EngineController above it");
    }

    public virtual void IsoDestroy() { }
}
