using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

// Its craft. Kinds say what they can master, report each piece of work, and write what the mastery tells of itself behind their own text.
public partial class RotatableObject
{
    /// <summary>What it has mastered so far; null for what has no craft.</summary>
    public MasterableProperties? masterableProperties { get; private set; }

    /// <summary>Called once, as soon as its type is known.</summary>
    protected virtual MasterableProperties? SetupMasterableProperties() => null;

    /// <summary>Seconds until so many more pieces of work are done; <see cref="int.MaxValue"/> when there isn't work enough to tell.</summary>
    public virtual int CalcTimeToMastershipUpgrade(int work) => int.MaxValue;

    /// <summary>Seconds until its next level, with what it has to do now.</summary>
    public int CalcTimeToMastershipUpgrade() => masterableProperties is { Levels: > 0 } own && MasterableProperties.HasBegun && !own.IsMaxed()
        ? CalcTimeToMastershipUpgrade(own.MasteryGoal - own.MasteryProgress) : int.MaxValue;

    SceneObject? stars;

    /// <summary>Puts its stars before it; a new one comes with a shower of little ones.</summary>
    internal void ShowMastery(bool isNew = false)
    {
        stars?.Destroy();
        stars = null;
        if (state != State.working || masterableProperties is not { MasteryLevel: > 0 and var level } || GetObj() is not { } shown) return;
        stars = new SceneObject("Mastery stars", shown) { Position = StarsStand };
        stars.Add(new StillModel(MasteryStars.Of(level)));
        if (!isNew || UIController.Current is null) return;
        new SceneObject("New star", map.Object) { Position = Over }.Add(new Particles(NewStar) { EndsObject = true });
    }

    /// <summary>In a room on a shelf in the far corner, which nothing hides; before a machine.</summary>
    Vector3 StarsStand => actualData.hasWalls ? new(actualData.tilesX - 0.72f, Walls.Half, actualData.tilesY - 0.72f) : new(-0.3f, 0, -0.3f);

    static readonly ParticleLook NewStar = new()
    {
        Shape = ParticleShape.Star, Burst = 26, Duration = 0.1f, Life = new(0.9f, 1.6f), Speed = new(1.2f, 2.4f),
        Spread = 0.55f, Reach = 0.3f, Gravity = 2.2f, Size = new(0.12f, 0.24f),
        Colours = [Palette.GoldLight, Palette.Gold, Palette.Sun, Palette.White], InFront = true,
    };
}
