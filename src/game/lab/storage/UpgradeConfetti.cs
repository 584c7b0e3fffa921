using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Lab;

static class UpgradeConfetti
{
    static readonly ParticleStyle Confetti = new()
    {
        Shape = ParticleShape.Star, Burst = 46, SpawnRadius = 1.2f, Lifetime = new(0.6f, 1.4f), Speed = new(2, 4.5f), Spread = 0.6f, Gravity = 4,
        Size = new(0.12f, 0.26f),
        Colours = [Palette.Violet, Palette.Sun, Palette.Mint, Palette.White], IsInFront = true,
    };

    public static void Show(ProductionRotatable store)
    {
        if (!store.IsAlive()) return;
        var middle = new System.Numerics.Vector3(store.position.x + store.HalfSize.x, 1, store.position.y + store.HalfSize.y);
        new SceneObject("grown", store.map.Object) { Position = middle }.Add(new Particles(Confetti) { DestroysObject = true });
    }
}
