namespace Wendmoor.Platform;

/// <summary>
/// A seeded random generator whose numbers are the same on every machine and with every version of the runtime (xoshiro128**). Can be used from
/// worker threads.
/// </summary>
public sealed class RandomGenerator
{
    readonly Lock stateLock = new();
    uint a, b, c, d;

    public RandomGenerator(int seed) => Seed(seed);

    public void Seed(int seed)
    {
        lock (stateLock)
        {
            var state = (ulong)(uint)seed;
            a = SplitMix(ref state);
            b = SplitMix(ref state);
            c = SplitMix(ref state);
            d = SplitMix(ref state);
        }
    }

    /// <summary>
    /// Returns a whole number from <paramref name="from"/> up to, but not including, <paramref name="to"/>. If that range is empty, returns
    /// <paramref name="from"/>.
    /// </summary>
    public int Between(int from, int to) => to <= from ? from : (int)(from + (long)((ulong)Next() * (ulong)((long)to - from) >> 32));

    public int Below(int limit) => Between(0, limit);

    /// <summary>Returns a number in [0, 1).</summary>
    public float NextFloat() => (Next() >> 8) * (1f / (1 << 24));

    public float Between(float from, float to) => from + (to - from) * NextFloat();

    public bool NextBool(float probability) => NextFloat() < probability;

    public T Pick<T>(IReadOnlyList<T> choices) => choices[Below(choices.Count)];

    public void Shuffle<T>(IList<T> list)
    {
        for (var i = list.Count - 1; i > 0; i--)
        {
            var other = Below(i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }

    uint Next()
    {
        lock (stateLock)
        {
            var result = uint.RotateLeft(b * 5, 7) * 9;
            var t = b << 9;
            c ^= a;
            d ^= b;
            b ^= c;
            a ^= d;
            c ^= t;
            d = uint.RotateLeft(d, 11);
            return result;
        }
    }

    static uint SplitMix(ref ulong state)
    {
        state += 0x9E3779B97F4A7C15;
        var z = state;
        z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
        z = (z ^ z >> 27) * 0x94D049BB133111EB;
        return (uint)((z ^ z >> 31) >> 32);
    }
}
