namespace Wendmoor.Hospital;

/// <summary>
/// A number that can be changed to balance the game. It consists of a base value and factors that can change at any time. Nothing is cached
/// between reads, so a new remote setting, event, mastery level or booster takes effect at the next read.
/// </summary>
public abstract class Balanceable<T> where T : struct
{
    protected readonly T baseValue;
    protected readonly IMutator[] mutators;

    protected Balanceable(T value, IMutator[]? mutatorList)
    {
        baseValue = value;
        mutators = TakeUntilRepeatedKind(mutatorList ?? []);
    }

    public abstract T GetBalancedValue();

    // If the list contains two factors of the same kind, the second one and everything after it are ignored.
    static IMutator[] TakeUntilRepeatedKind(IMutator[] list)
    {
        for (var i = 1; i < list.Length; i++)
            for (var j = 0; j < i; j++)
                if (list[j].GetType() == list[i].GetType())
                    return list[..i];
        return list;
    }
}

/// <summary>A number for the game's balance that can be a fraction, such as a probability. It is never rounded.</summary>
public sealed class BalanceableFloat(float value, params IMutator[]? mutatorList) : Balanceable<float>(value, mutatorList)
{
    public static BalanceableFloat CreateBalanceableFloat(float defaultValue, params IMutator[]? mutatorList) => new(defaultValue, mutatorList);

    public override float GetBalancedValue()
    {
        var value = baseValue;
        foreach (var mutator in mutators) value *= mutator.GetValue();
        return value;
    }
}

/// <summary>A number for the game's balance that is always whole. It is rounded after each multiplication by a factor.</summary>
public sealed class BalanceableInt : Balanceable<int>
{
    public enum IntRoundingType { Floor, Ceil, Round }

    readonly IntRoundingType roundingType;

    public BalanceableInt(IntRoundingType roundType, int value, params IMutator[]? mutatorList) : base(value, mutatorList)
    {
        if (!Enum.IsDefined(roundType)) throw new ArgumentOutOfRangeException(nameof(roundType), roundType, "No such way of rounding.");
        roundingType = roundType;
    }

    public static BalanceableInt CreateFlooredBalanceableInt(int value, params IMutator[]? mutatorList) =>
        new(IntRoundingType.Floor, value, mutatorList);

    public static BalanceableInt CreateCeiledBalanceableInt(int value, params IMutator[]? mutatorList) =>
        new(IntRoundingType.Ceil, value, mutatorList);

    public static BalanceableInt CreateRoundedBalanceableInt(int defaultValue, params IMutator[]? mutatorList) =>
        new(IntRoundingType.Round, defaultValue, mutatorList);

    public override int GetBalancedValue()
    {
        var value = baseValue;
        foreach (var mutator in mutators) value = RoundResultToInt(mutator.GetValue() * value);
        return value;
    }

    // The product is passed as a 32-bit float, in which 10 x 1.1f is exactly 11. With double precision, it would be slightly more and be rounded up
    // to 12.
    public int RoundResultToInt(float toRound) => roundingType switch
    {
        IntRoundingType.Floor => (int)toRound,
        IntRoundingType.Ceil => (int)MathF.Ceiling(toRound),
        _ => (int)MathF.Round(toRound),
    };
}
