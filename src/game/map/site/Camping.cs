using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>The campfire in the woods, which lights up when the player has tapped it often enough.</summary>
public sealed class Camping : SuperObject
{
    const int TapsToLight = 5;

    static readonly ParticleStyle Flames = new()
    {
        ParticlesPerSecond = 22, Lifetime = new(0.5f, 0.9f), Speed = new(0.7f, 1.3f), Spread = 0.15f, SpawnRadius = 0.25f, Size = new(0.2f, 0.38f),
        EndSizeFactor = 0.2f,
        Colours = [Palette.Orange, Palette.Sun, Palette.Coral], Fade = Palette.Red,
    };

    /// <summary>The sparkles that invite the player to tap an object.</summary>
    internal static readonly ParticleStyle Sparkles = new()
    {
        ParticlesPerSecond = 2, Lifetime = new(0.6f, 1.2f), Speed = 0.3f, SpawnRadius = 0.5f, Size = new(0.06f, 0.12f), Shape = ParticleShape.Star,
        Colours = [Palette.Gold, Palette.White],
    };

    Particles fire = null!, sparkles = null!;
    int fireCount;

    protected override void OnCreated()
    {
        fire = new SceneObject("fire", Object) { Position = new Vector3(0, 0.25f, 0) }.Add(new Particles(Flames));
        sparkles = new SceneObject("sparkles", Object) { Position = new Vector3(0, 0.4f, 0) }.Add(new Particles(Sparkles));
        ResetFireplace();
    }

    protected override void OnDestroyed() => SoundsController.Instance.StopFireLoop();

    public bool IsLit => fire.Object.Active;

    protected override void OnClick()
    {
        DailyTask.ReportProgress(DailyTask.DailyTaskType.TapOnCampFire);
        SoundsController.Instance.PlayFire();
        fireCount++;
        if (fireCount < TapsToLight) return;
        fire.Object.Active = true;
        SoundsController.Instance.PlayFireLoop();
        if (fireCount > TapsToLight) sparkles.Object.Active = false;
    }

    public void ResetFireplace()
    {
        fire.Object.Active = false;
        sparkles.Object.Active = true;
        fireCount = 0;
        SoundsController.Instance.StopFireLoop();
    }
}

sealed class Campfire : Feature
{
    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(Camping), static () => new Camping())];
    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => [DailyTask.DailyTaskType.TapOnCampFire];
}
