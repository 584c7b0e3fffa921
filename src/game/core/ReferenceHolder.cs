namespace Wendmoor.Core;

/// <summary>
/// The way to the services of the current scene. It hangs on one object of each playable scene, beside the holder that
/// names them, as <see cref="HospitalReferenceHolder"/> and <see cref="MaternityReferenceHolder"/>.
/// </summary>
public sealed class ReferenceHolder : Component
{
    static readonly PerRun<Registration> Registered = new(() => new());

    Base_ReferenceHolder? services;

    /// <summary>Null in a scene that isn't played in.</summary>
    public static Base_ReferenceHolder? Current => refereneHolder?.services;

    public static Base_ReferenceHolder Get() => Current ?? throw new IsoException("Fatal Failure of Base_ReferenceHolder system. ");

    /// <summary>Null elsewhere than in the hospital.</summary>
    public static HospitalReferenceHolder? GetHospital() => Current as HospitalReferenceHolder;

    /// <summary>Null elsewhere than in the maternity ward.</summary>
    public static MaternityReferenceHolder? GetMaternity() => Current as MaternityReferenceHolder;

    static ReferenceHolder? refereneHolder => Registered.Value.Holder is { IsDestroyed: false } holder ? holder : null;

    protected override void OnCreated()
    {
        Registered.Value.Holder = this;
        Find();
    }

    /// <summary>Once more, for a holder that was added after this component.</summary>
    protected override void OnStarted() => Find();

    void Find()
    {
        services = Get<Base_ReferenceHolder>();
        services?.Initialize();
    }

    sealed class Registration { public ReferenceHolder? Holder; }
}
