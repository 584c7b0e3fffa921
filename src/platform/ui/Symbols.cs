namespace Wendmoor.Platform.Ui;

/// <summary>Simple white symbols, mainly for buttons.</summary>
public static class Symbols
{
    public static readonly IconArt Cross = IconArt.Symbol("M 26 20 L 50 43 L 74 20 L 80 26 L 57 50 L 80 74 L 74 80 L 50 57 L 26 80 L 20 74 L 43 50 L 20 26 Z", growth: 4);
    public static readonly IconArt Plus = IconArt.Symbol("M 42 18 H 58 V 42 H 82 V 58 H 58 V 82 H 42 V 58 H 18 V 42 H 42 Z", growth: 3);
    public static readonly IconArt Minus = IconArt.Symbol("M 18 42 H 82 V 58 H 18 Z", growth: 3);
    public static readonly IconArt Check = IconArt.Symbol("M 20 52 L 41 72 L 80 28 L 80 30 L 41 76 L 20 54 Z", growth: 7);
    public static readonly IconArt Info = IconArt.Symbol("M 43 44 H 57 V 82 H 43 Z M 43 20 H 57 V 32 H 43 Z", growth: 3);
    public static readonly IconArt Question = IconArt.Symbol(
        "M 30 36 Q 30 16 50 16 Q 71 16 71 35 Q 71 46 60 53 Q 56 56 56 62 H 44 Q 44 52 51 46 Q 58 41 58 35 Q 58 28 50 28 Q 42 28 42 36 Z M 43 72 H 57 V 84 H 43 Z",
        growth: 3);
    public static readonly IconArt Right = IconArt.Symbol("M 12 42 H 52 V 22 L 86 50 L 52 78 V 58 H 12 Z", growth: 5);
    public static readonly IconArt Left = IconArt.Symbol("M 88 42 H 48 V 22 L 14 50 L 48 78 V 58 H 88 Z", growth: 5);
    public static readonly IconArt Enter = IconArt.Symbol("M 72 18 H 86 V 66 H 44 V 84 L 12 59 L 44 34 V 52 H 72 Z", growth: 4);
    public static readonly IconArt Down = IconArt.Symbol("M 20 38 L 50 66 L 80 38 L 82 42 L 50 74 L 18 42 Z", growth: 5);
}
