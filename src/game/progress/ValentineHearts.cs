using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Progress;

/// <summary>Shows hearts rising from this object during the Valentine season.</summary>
/// <param name="look">The look of the hearts. If null, a few hearts rise from the height of a person's head.</param>
public sealed class ValentineHearts(ParticleLook? look = null) : Component
{
    const float Head = 1.4f;

    public static readonly ParticleLook Few = new()
    {
        Shape = ParticleShape.Heart, Rate = 0.7f, Life = new(1.6f, 2.6f), Speed = new(0.2f, 0.4f), Spread = 0.3f, Reach = 0.25f,
        Size = new(0.09f, 0.17f), Growth = 1.2f,
        Colours = [Palette.Red, Palette.Pink, Palette.Coral], InFront = true,
    };

    SceneObject? hearts;

    static GlobalEventNotificationCenter News => GlobalEventNotificationCenter.Instance;

    protected override void OnCreated()
    {
        News.OnEventStart.Notification += Show;
        News.OnEventEnd.Notification += Show;
        Show(null);
    }

    protected override void OnDestroyed()
    {
        News.OnEventStart.Notification -= Show;
        News.OnEventEnd.Notification -= Show;
    }

    void Show(GlobalEventOnStateChangeEventArgs? _)
    {
        if (News.Extras() == GlobalEventExtras.ValentineHearts == hearts is not null) return;
        hearts?.Destroy();
        hearts = hearts is null ? new SceneObject("Hearts", Object) { Position = new Vector3(0, look is null ? Head : 0, 0) } : null;
        hearts?.Add(new Particles(look ?? Few));
    }
}
