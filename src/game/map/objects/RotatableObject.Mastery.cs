using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

// Handles the object's mastery, which grows with each finished cure, diagnosis or product. Subclasses create the mastery, report the finished
// work, and save the progress after their own data.
public partial class RotatableObject
{
    /// <summary>The object's mastery; null if its type has none.</summary>
    public MasterableProperties? masterableProperties { get; private set; }

    /// <summary>Creates the object's mastery; null if the type has none. Called once, as soon as the type is known.</summary>
    protected virtual MasterableProperties? SetupMasterableProperties() => null;

    /// <summary>
    /// Returns the seconds until this many more cures, diagnoses or products are finished; <see cref="int.MaxValue"/> if fewer are under way.
    /// </summary>
    public virtual int CalcTimeToMastershipUpgrade(int work) => int.MaxValue;

    /// <summary>Returns the seconds until the work that is under way leads to the next level of mastery; <see cref="int.MaxValue"/> if it won't.</summary>
    public int CalcTimeToMastershipUpgrade() => masterableProperties is { LevelCount: > 0 } mastery && MasterableProperties.IsUnlocked && !mastery.IsMaxed()
        ? CalcTimeToMastershipUpgrade(mastery.MasteryGoal - mastery.MasteryProgress) : int.MaxValue;

    SceneObject? stars;

    /// <summary>Shows the stars for the object's level of mastery. A new star appears with a burst of particles.</summary>
    internal void ShowMastery(bool isNew = false)
    {
        stars?.Destroy();
        stars = null;
        if (state != State.working || masterableProperties is not { MasteryLevel: > 0 and var level } || GetObj() is not { } model) return;
        stars = new SceneObject("Mastery stars", model) { Position = StarsPosition };
        stars.Add(new StillModel(MasteryStars.Get(level)));
        if (!isNew || UIController.Current is null) return;
        new SceneObject("New star", map.Object) { Position = PointAbove }.Add(new Particles(NewStar) { DestroysObject = true });
    }

    /// <summary>
    /// The position of the stars. In a room, they are in the far corner, above the floor, so that furniture doesn't hide them. Otherwise, they
    /// are in front of the object.
    /// </summary>
    Vector3 StarsPosition => actualData.hasWalls ? new(actualData.tilesX - 0.72f, Walls.HalfHeight, actualData.tilesY - 0.72f) : new(-0.3f, 0, -0.3f);

    static readonly ParticleStyle NewStar = new()
    {
        Shape = ParticleShape.Star, Burst = 26, Duration = 0.1f, Lifetime = new(0.9f, 1.6f), Speed = new(1.2f, 2.4f),
        Spread = 0.55f, SpawnRadius = 0.3f, Gravity = 2.2f, Size = new(0.12f, 0.24f),
        Colours = [Palette.GoldLight, Palette.Gold, Palette.Sun, Palette.White], IsInFront = true,
    };
}
