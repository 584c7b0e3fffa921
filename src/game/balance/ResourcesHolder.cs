namespace Wendmoor.Balance;

/// <summary>Gives access to the <see cref="BaseResourcesHolder"/> of the current scene.</summary>
public sealed class ResourcesHolder : Component
{
    sealed class Registered { public ResourcesHolder? Holder; }

    static readonly PerRun<Registered> registered = new(() => new Registered());

    public HospitalResourcesHolder? hospitalResourcesHolder { get; private set; }

    /// <summary>Makes the game data available in the hospital's scene. Call this before adding components that use the data.</summary>
    public static HospitalResourcesHolder AddHospital(SceneObject to) => Add<HospitalResourcesHolder>(to);

    public static T Add<T>(SceneObject to) where T : BaseResourcesHolder, new()
    {
        var holder = to.Add<T>();
        to.Add<ResourcesHolder>();
        return holder;
    }

    public static BaseResourcesHolder Get() => registered.Value.Holder?.GetBase()
        ?? throw new IsoException("Fatal Failure of BaseResourcesHolder system.");

    public static HospitalResourcesHolder? GetHospital() => registered.Value.Holder?.hospitalResourcesHolder;

    public BaseResourcesHolder? GetBase() => hospitalResourcesHolder ?? Get<BaseResourcesHolder>();

    protected override void OnCreated()
    {
        registered.Value.Holder = this;
        hospitalResourcesHolder = Get<HospitalResourcesHolder>();
    }

    protected override void OnDestroyed()
    {
        if (registered.Value.Holder == this) registered.Value.Holder = null;
    }
}
