namespace Wendmoor.Core;

/// <summary>
/// Gives access to the services of the current scene. It must be on the same object as the component that contains them, such as
/// <see cref="HospitalReferenceHolder"/> or <see cref="MaternityReferenceHolder"/>.
/// </summary>
public sealed class ReferenceHolder : Component
{
    static readonly PerRun<Registration> Registered = new(() => new());

    Base_ReferenceHolder? services;

    /// <summary>The services of the current scene; null in a scene that can't be played.</summary>
    public static Base_ReferenceHolder? Current => refereneHolder?.services;

    public static Base_ReferenceHolder Get() => Current ?? throw new IsoException("Fatal Failure of Base_ReferenceHolder system. ");

    /// <summary>Returns the services of the hospital; null in any other scene.</summary>
    public static HospitalReferenceHolder? GetHospital() => Current as HospitalReferenceHolder;

    /// <summary>Returns the services of the maternity ward; null in any other scene.</summary>
    public static MaternityReferenceHolder? GetMaternity() => Current as MaternityReferenceHolder;

    static ReferenceHolder? refereneHolder => Registered.Value.Holder is { IsDestroyed: false } holder ? holder : null;

    protected override void OnCreated()
    {
        Registered.Value.Holder = this;
        FindServices();
    }

    /// <summary>Looks for the services again, in case their holder was added after this component.</summary>
    protected override void OnStarted() => FindServices();

    void FindServices()
    {
        services = Get<Base_ReferenceHolder>();
        services?.Initialize();
    }

    sealed class Registration { public ReferenceHolder? Holder; }
}
