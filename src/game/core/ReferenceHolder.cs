namespace Wendmoor.Core;

/// <summary>
/// The way to the services of the current scene. It hangs on one object of each playable scene, beside the holder that
/// names them: <see cref="HospitalReferenceHolder"/> or <see cref="MaternityReferenceHolder"/>.
/// </summary>
public sealed class ReferenceHolder : Component
{
    static readonly PerRun<Registration> Registered = new(() => new());

    HospitalReferenceHolder? hospitalReferenceHolder;
    MaternityReferenceHolder? maternityReferenceHolder;

    /// <summary>Null in a scene that isn't played in.</summary>
    public static Base_ReferenceHolder? Current => (Base_ReferenceHolder?)GetHospital() ?? GetMaternity();

    public static Base_ReferenceHolder Get() => Current ?? throw new IsoException("Fatal Failure of Base_ReferenceHolder system. ");

    /// <summary>Null in the maternity ward.</summary>
    public static HospitalReferenceHolder? GetHospital() => refereneHolder?.hospitalReferenceHolder;

    /// <summary>Null in the hospital.</summary>
    public static MaternityReferenceHolder? GetMaternity() => refereneHolder?.maternityReferenceHolder;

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
        hospitalReferenceHolder = Get<HospitalReferenceHolder>();
        maternityReferenceHolder = Get<MaternityReferenceHolder>();
        if (hospitalReferenceHolder is not null) hospitalReferenceHolder.Initialize();
        else maternityReferenceHolder?.Initialize();
    }

    sealed class Registration { public ReferenceHolder? Holder; }
}
