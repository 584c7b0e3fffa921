namespace Wendmoor.Core;

/// <summary>The services that both playable scenes have. A subsystem adds the one it brings.</summary>
public abstract class Base_ReferenceHolder : Component
{
    /// <summary>Lets rewards fly to their counters; a scene without a screen has none.</summary>
    public GiftSystem? giftSystem { get; set; }

    /// <summary>Makes patients and staff.</summary>
    public CharacterCreator PersonCreator { get; set; } = null!;

    /// <summary>Which features live here.</summary>
    public abstract Scenes Scene { get; }

    /// <summary>Looks up what belongs to the scene; harmless to repeat.</summary>
    public virtual void Initialize() { }
}

/// <summary>The services of the hospital's ground. A feature adds its own as an extension, as <c>ClinicExtensions</c>.</summary>
public sealed class HospitalReferenceHolder : Base_ReferenceHolder
{
    public override Scenes Scene => Scenes.Hospital;

    public ChildrenForDoctors Children { get; } = new();
    public GuestBeds GuestBeds { get; } = new();
    public Bedside Bedside { get; } = new();
}

/// <summary>The services of the maternity ward. A subsystem adds the one it brings.</summary>
public sealed partial class MaternityReferenceHolder : Base_ReferenceHolder
{
    public override Scenes Scene => Scenes.Maternity;
}
