using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Map;

// The rewards that float over it until they are taken, first come, first taken.
public partial class RotatableObject
{
    const float Apart = 34, IconSize = 52, BumpPause = 0.15f;

    /// <summary>Where the icons hang, in one row over the object; made with the first.</summary>
    Element? rewards;

    /// <summary>Seconds until the newest reward shows; its patient has to get out of the way first.</summary>
    protected void HideLastCollectable(float seconds)
    {
        if (rewards is not { IsDestroyed: false } row || row.Children is not [.., Element last]) return;
        last.Active = false;
        Routines.After(seconds, () => { if (last.IsAlive()) last.Active = true; });
    }

    /// <summary>Shows what there is to take; the first glows.</summary>
    public void UpdateCollectablesPosition()
    {
        rewards?.Destroy();
        rewards = null;
        if (Collectables.Count == 0 || !Object.IsAlive() || UIController.Current is null) return;
        rewards = new Element("Rewards", Engine.Current.Ui.World) { Follows = CollectablePoint, Pivot = At.Middle, Size = new Vector2(IconSize) };
        rewards.SiblingIndex = 0;
        // More would hide the room.
        var shown = Math.Min(Collectables.Count, 5);
        for (var i = 0; i < shown; i++)
        {
            var reward = new Element($"Reward {i + 1}", rewards).Centre(At.Middle, IconSize, IconSize, (i - (shown - 1) / 2f) * Apart);
            if (i == 0) new Icon("Glow", reward, Icons.GoldStar) { Alpha = 0.45f }.Fill(-12);
            new Icon("Icon", reward, IconOf(Collectables[i])) { Stands = true }.Fill();
            reward.Animate(0.5f, t => reward.Shift = new Vector2(0, -14 * MathF.Sin(t * MathF.PI)), delay: BumpPause * (i + 1), channel: "bump");
        }
    }

    static IconArt IconOf(Collectable reward) =>
        reward.medicine is { } medicine ? MedicineIcons.Of(medicine) : reward.isPositiveEnergy ? Icons.Energy : Icons.Coin;

    Vector3 CollectablePoint() => new(position.x + (actualData.tilesX - 1) / 2f, 1.9f, position.y + (actualData.tilesY - 1) / 2f);

    /// <summary>Takes the first reward away from the object. Whoever calls pays it.</summary>
    protected Collectable TakeFirstCollectable()
    {
        var first = collectables![0];
        collectables.RemoveAt(0);
        UpdateCollectablesPosition();
        return first;
    }

    /// <summary>Where the first reward floats.</summary>
    protected Vector3 RewardPoint => CollectablePoint();
}
