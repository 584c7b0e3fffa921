namespace Wendmoor.SimpleUI;

/// <summary>A picture that stays sharp when it fills half a screen: four squares, for models that come in them, as "SpecialDay(payday 0)" to 3.</summary>
public sealed class LargePicture : Element
{
    const int Across = 2;

    readonly Picture[] squares = new Picture[Across * Across];

    /// <param name="side">In whole pixels, or the seams between the squares would show.</param>
    public LargePicture(string name, SceneObject parent, int side) : base(name, parent)
    {
        Size = new(side, side);
        var half = side / Across;
        for (var i = 0; i < squares.Length; i++) squares[i] = new Picture($"Square {i + 1}", this).Pin(At.TopLeft, half, half, i % Across * half, i / Across * half);
    }

    /// <summary>The model's name, as "SpecialDay(payday)".</summary>
    public string Model { set { for (var i = 0; i < squares.Length; i++) squares[i].Model = value.EndsWith(')') ? $"{value[..^1]} {i})" : ""; } }
}
