using System.Numerics;

namespace Wendmoor.IsoEngine;

public enum GiftType
{
    Coin = 0, Diamond = 1, Exp = 2, Panacea = 3, Medicine = 4, Special = 5, Drawer = 6, Booster = 7, Case = 8, PositiveEnergy = 9,
    GlobalEventPersonal = 10, BloodTest = 11, Reputation = 12,
}

/// <summary>
/// Shows rewards: their icons fly to the counters that receive them. It gives nothing itself; callers add the reward and may
/// hang on to the flight's start and end.
/// </summary>
public sealed class GiftSystem : Component
{
    /// <summary>Flies from a point of the map to the counter of its kind; nothing flies for an amount of 0.</summary>
    /// <param name="picture">The icon's name, or null for the kind's own.</param>
    public void CreateGiftParticle(GiftType type, Vector3 worldPos, int amount, float delay, float duration, Vector3 startScale, Vector3 endScale,
        string? picture = null, Action? start = null, Action? end = null, bool setAsLast = true, string? bloodTestPatientID = null)
    {
        if (amount != 0) Arrive(delay + duration, start, end);
    }

    /// <summary>Flies from a point of the canvas to the counter of its kind.</summary>
    public void CreateGiftParticleUI(GiftType type, Vector2 from, int amount, float delay, float duration, Vector3 startScale, Vector3 endScale,
        string? picture = null, Action? start = null, Action? end = null) => Arrive(delay + duration, start, end);

    /// <summary>Shows "-amount" where something was spent.</summary>
    public void CreateItemUsed(Vector3 pos, int amount, float delay, string? picture, bool isWorldSpace = true)
    {
        if (amount < 1) Log.Warning("CreateItemUsed amount is <= 0. Returning, we dont want to show -0 something");
    }

    static void Arrive(float seconds, Action? start, Action? end)
    {
        start?.Invoke();
        Routines.After(seconds, () => end?.Invoke());
    }
}
