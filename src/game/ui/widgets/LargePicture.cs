namespace Wendmoor.SimpleUI;

/// <summary>A picture that stays sharp when it fills half a screen: four squares, for models that come in them, as "SpecialDay(payday 0)" to 3.</summary>
public sealed class LargePicture : Element
{
    const int Across = 2;

    /// <summary>The squares lie a little over each other, or their seams would show where a unit isn't a whole pixel.</summary>
    const float Overlap = 1.5f;

    readonly Picture[] squares = new Picture[Across * Across];

    public LargePicture(string name, SceneObject parent, float side) : base(name, parent)
    {
        Size = new(side, side);
        var half = side / Across;
        for (var i = 0; i < squares.Length; i++)
            squares[i] = new Picture($"Square {i + 1}", this)
                .Pin(At.TopLeft, half + Overlap, half + Overlap, i % Across * half - Overlap / 2, i / Across * half - Overlap / 2);
    }

    /// <summary>The model's name, as "SpecialDay(payday)".</summary>
    public string Model { set { for (var i = 0; i < squares.Length; i++) squares[i].Model = value.EndsWith(')') ? $"{value[..^1]} {i})" : ""; } }
}
