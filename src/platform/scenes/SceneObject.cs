using System.Numerics;

namespace Wendmoor.Platform;

/// <summary>
/// A node of the scene tree, with a name, a position, ordered children, and components that give it behaviour. Destroying an object is final and
/// takes effect immediately, but a reference to it stays safe to hold (<see cref="AliveExtensions.IsAlive(SceneObject)"/>).
/// </summary>
public class SceneObject
{
    static readonly SceneObject[] NoChildren = [];

    readonly List<Component> components = [];
    List<SceneObject>? children;
    Vector3 position, scale = Vector3.One;
    Quaternion rotation = Quaternion.Identity;
    Matrix4x4 worldTransform = Matrix4x4.Identity;
    bool isWorldTransformCurrent;

    /// <param name="parent">If null, the object is added at the top level of the current scene.</param>
    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        Tree = Engine.Current.Scenes;
        SetParent(parent ?? Tree.Root);
    }

    /// <summary>Creates a root object of a tree.</summary>
    internal SceneObject(SceneTree tree, string name)
    {
        Tree = tree;
        Name = name;
        IsActive = true;
    }

    internal SceneTree Tree { get; }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => children ?? (IReadOnlyList<SceneObject>)NoChildren;
    public IReadOnlyList<Component> Components => components;
    public bool IsDestroyed { get; private set; }

    /// <summary>Whether the object itself is switched on, regardless of its parents.</summary>
    public bool Active
    {
        get;
        set
        {
            if (field == value || IsDestroyed) return;
            field = value;
            UpdateActive(Parent?.IsActive ?? true);
        }
    } = true;

    /// <summary>Whether the object and all its ancestors are switched on. False if the object has been destroyed.</summary>
    public bool IsActive { get; private set; }

    // Position ----------------------------------------------------------------------------------------------------

    public Vector3 Position { get => position; set { position = value; HandleMoved(); } }
    public Quaternion Rotation { get => rotation; set { rotation = value; HandleMoved(); } }
    public Vector3 Scale { get => scale; set { scale = value; HandleMoved(); } }

    public ref readonly Matrix4x4 WorldTransform
    {
        get
        {
            if (!isWorldTransformCurrent)
            {
                var local = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position);
                worldTransform = Parent is null ? local : local * Parent.WorldTransform;
                isWorldTransformCurrent = true;
            }
            return ref worldTransform;
        }
    }

    public Vector3 WorldPosition
    {
        get => WorldTransform.Translation;
        set => Position = Parent is not null && Matrix4x4.Invert(Parent.WorldTransform, out var inverse) ? Vector3.Transform(value, inverse) : value;
    }

    void HandleMoved()
    {
        isWorldTransformCurrent = false;
        foreach (var component in components)
            if (component.IsRunning
                && OverriddenHooks.FindFor(component).HasOnMoved) SceneTree.CallHook(component, static c => c.OnMoved(), nameof(Component.OnMoved));
        if (children is null) return;
        foreach (var child in children) child.HandleMoved();
    }

    // Tree --------------------------------------------------------------------------------------------------------

    /// <summary>Moves the object and everything below it to another parent, as its last child.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPosition = false)
    {
        parent ??= Tree.Root;
        if (IsDestroyed || parent == Parent) return;
        if (parent.IsDestroyed) throw new InvalidOperationException($"\"{Name}\" can't be added to the destroyed \"{parent.Name}\".");
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"\"{Name}\" can't be added to itself.");
        var oldWorldPosition = keepWorldPosition ? WorldPosition : default;
        Parent?.children!.Remove(this);
        Parent?.OnChildrenChanged();
        Parent = parent;
        (parent.children ??= []).Add(this);
        parent.OnChildrenChanged();
        if (keepWorldPosition) WorldPosition = oldWorldPosition;
        else HandleMoved();
        UpdateActive(parent.IsActive);
    }

    /// <summary>Called when a child is added, removed or moved among its siblings.</summary>
    protected virtual void OnChildrenChanged() { }

    /// <summary>The position among the siblings. In the interface, the last one is drawn on top.</summary>
    public int SiblingIndex
    {
        get => Parent?.children!.IndexOf(this) ?? 0;
        set
        {
            if (Parent?.children is not { } siblings) return;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent.OnChildrenChanged();
        }
    }

    public void MoveAfterSiblings() => SiblingIndex = int.MaxValue;

    /// <summary>Returns a descendant by its path of names, such as "Panel/Title"; null if there is none.</summary>
    public SceneObject? Find(string path)
    {
        var at = this;
        foreach (var name in path.Split('/'))
            if ((at = at!.children?.Find(child => child.Name == name)) is null) return null;
        return at;
    }

    // Components --------------------------------------------------------------------------------------------------

    public T Add<T>() where T : Component, new() => Add(new T());

    public T Add<T>(T component) where T : Component
    {
        if (IsDestroyed) throw new InvalidOperationException($"\"{Name}\" has been destroyed, so no {typeof(T).Name} can be added.");
        if (component.Object is not null) throw new InvalidOperationException($"This {typeof(T).Name} already belongs to \"{component.Object.Name}\".");
        component.Object = this;
        components.Add(component);
        UpdateComponentState(component);
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    public T? GetInParents<T>() where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    public T? GetInChildren<T>(bool includeInactive = false) where T : class => GetAllInChildren<T>(includeInactive).FirstOrDefault();

    /// <summary>
    /// Returns the components of a type on this object and on those below it. Inactive objects are only included if
    /// <paramref name="includeInactive"/> is true.
    /// </summary>
    public IEnumerable<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!IsActive && !includeInactive) yield break;
        foreach (var component in components)
            if (component is T found) yield return found;
        foreach (var child in Children)
            foreach (var found in child.GetAllInChildren<T>(includeInactive)) yield return found;
    }

    internal void Remove(Component component)
    {
        if (!components.Remove(component)) return;
        DestroyComponent(component);
    }

    void DestroyComponent(Component component)
    {
        StopComponent(component);
        component.IsDestroyed = true;
        if (component.WasCreated) SceneTree.CallHook(component, static c => c.OnDestroyed(), nameof(Component.OnDestroyed));
    }

    void StopComponent(Component component)
    {
        if (!component.IsRunning) return;
        component.IsRunning = false;
        Tree.RemoveHooks(component);
        Engine.Current.Routines.StopOwnedBy(component);
        SceneTree.CallHook(component, static c => c.OnDisabled(), nameof(Component.OnDisabled));
    }

    internal void UpdateComponentState(Component component)
    {
        var shouldRun = IsActive && component.Enabled && !component.IsDestroyed;
        if (IsActive && !component.WasCreated && !component.IsDestroyed)
        {
            component.WasCreated = true;
            SceneTree.CallHook(component, static c => c.OnCreated(), nameof(Component.OnCreated));
            shouldRun = IsActive && component.Enabled && !component.IsDestroyed;
        }
        if (shouldRun == component.IsRunning) return;
        if (!shouldRun) { StopComponent(component); return; }
        component.IsRunning = true;
        Tree.AddHooks(component);
        SceneTree.CallHook(component, static c => c.OnEnabled(), nameof(Component.OnEnabled));
    }

    void UpdateActive(bool parentIsActive)
    {
        var isActive = Active && parentIsActive && !IsDestroyed;
        if (isActive == IsActive) return;
        IsActive = isActive;
        // Uses a copy, because a component that is switched on or off may remove itself.
        foreach (var component in components.ToArray()) UpdateComponentState(component);
        OnActiveChanged();
        if (children is null) return;
        foreach (var child in children.ToArray())
            if (child.Parent == this) child.UpdateActive(IsActive);
    }

    /// <summary>Called when the object has been activated or deactivated, but not when it is destroyed.</summary>
    protected virtual void OnActiveChanged() { }

    // End ---------------------------------------------------------------------------------------------------------

    /// <summary>Destroys the object and all its descendants immediately.</summary>
    public void Destroy()
    {
        if (IsDestroyed || this == Tree.Root) return;
        IsDestroyed = true;
        var parent = Parent;
        while (children is { Count: > 0 }) children[^1].Destroy();
        IsActive = false;
        while (components.Count > 0)
        {
            var last = components[^1];
            components.RemoveAt(components.Count - 1);
            DestroyComponent(last);
        }
        parent?.children!.Remove(this);
        Parent = null;
        parent?.OnChildrenChanged();
        OnDestroyed();
    }

    public void DestroyAfter(float seconds, bool realTime = false) => Routines.RunAfter(seconds, Destroy, realTime: realTime);

    protected virtual void OnDestroyed() { }

    public override string ToString() => Name;
}
