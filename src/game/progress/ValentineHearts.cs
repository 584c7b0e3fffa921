using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Progress;

/// <summary>Shows hearts rising from this object during the Valentine season.</summary>
/// <param name="style">The look of the hearts. If null, a few hearts rise from the height of a person's head.</param>
public sealed class ValentineHearts(ParticleStyle? style = null) : Component
{
    const float HeadHeight = 1.4f;

    public static readonly ParticleStyle DefaultStyle = new()
    {
        Shape = ParticleShape.Heart, ParticlesPerSecond = 0.7f, Lifetime = new(1.6f, 2.6f), Speed = new(0.2f, 0.4f), Spread = 0.3f, SpawnRadius = 0.25f,
        Size = new(0.09f, 0.17f), EndSizeFactor = 1.2f,
        Colours = [Palette.Red, Palette.Pink, Palette.Coral], IsInFront = true,
    };

    SceneObject? hearts;

    static GlobalEventNotificationCenter GlobalEvents => GlobalEventNotificationCenter.Instance;

    protected override void OnCreated()
    {
        GlobalEvents.OnEventStart.Notification += UpdateHearts;
        GlobalEvents.OnEventEnd.Notification += UpdateHearts;
        UpdateHearts(null);
    }

    protected override void OnDestroyed()
    {
        GlobalEvents.OnEventStart.Notification -= UpdateHearts;
        GlobalEvents.OnEventEnd.Notification -= UpdateHearts;
    }

    void UpdateHearts(GlobalEventOnStateChangeEventArgs? _)
    {
        if (GlobalEvents.GetCurrentExtras() == GlobalEventExtras.ValentineHearts == hearts is not null) return;
        hearts?.Destroy();
        hearts = hearts is null ? new SceneObject("Hearts", Object) { Position = new Vector3(0, style is null ? HeadHeight : 0, 0) } : null;
        hearts?.Add(new Particles(style ?? DefaultStyle));
    }
}
