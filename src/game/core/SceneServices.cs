namespace Wendmoor.Core;

/// <summary>The services that both the hospital and the maternity ward have.</summary>
public abstract class Base_ReferenceHolder : Component
{
    public GiftSystem? giftSystem { get; set; }

    public CharacterCreator PersonCreator { get; set; } = null!;

    /// <summary>The scene that these services belong to. It determines which features are active.</summary>
    public abstract Scenes Scene { get; }

    /// <summary>Called when the scene opens, possibly more than once.</summary>
    public virtual void Initialize() { }
}

/// <summary>The services of the hospital. Features add their own services as extension properties, such as those in <c>ClinicExtensions</c>.</summary>
public sealed class HospitalReferenceHolder : Base_ReferenceHolder
{
    public override Scenes Scene => Scenes.Hospital;

    public ChildPatientFactory Children { get; } = new();
    public VipBeds VipBeds { get; } = new();
    public BedPatientHooks BedPatientHooks { get; } = new();
}

public sealed partial class MaternityReferenceHolder : Base_ReferenceHolder
{
    public override Scenes Scene => Scenes.Maternity;
}
