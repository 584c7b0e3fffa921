using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// What the player's keys write. The library names each by its place on an American keyboard; a French one has its M elsewhere, and most others have
/// neither Plus nor Minus there.
/// </summary>
sealed class Keyboard
{
    /// <summary>What a key that was struck has written: one of the game's signs, or none of them.</summary>
    readonly Dictionary<KeyboardKey, Key?> written = [];

    /// <summary>Struck for a word that is still being put together, as in Japanese or behind an accent: its letters come when it is done.</summary>
    int unwritten;
    bool isWordOpen;

    /// <param name="isWriting">The keys go into a text, and none is held that makes commands of them.</param>
    public void Hear(IReadOnlyCollection<KeyboardKey> struck, string typed, bool isWriting)
    {
        isWordOpen = isWriting && unwritten > 0;
        if (!isWriting || typed.Length > 0) unwritten = 0;
        if (struck.Count == 0) return;
        KeyboardKey[] writing = [.. struck.Where(Writes)];
        if (isWriting && typed.Length == 0) unwritten += writing.Length;
        if (writing is [var key] && typed is [var sign]) written[key] = char.IsAscii(sign) ? Named(sign) : Placed(key);
    }

    /// <summary>Whether the key still belongs to the word, as Enter that ends it.</summary>
    public bool TakesForWord(Key key)
    {
        if (!isWordOpen || key >= Key.Shift) return false;
        if (key is Key.Enter or Key.Escape) unwritten = 0;
        if (key == Key.Backspace && unwritten > 0) unwritten--;
        return true;
    }

    /// <summary>The sign that the game may listen to; by its place where the keyboard has other letters, as a Russian one.</summary>
    public Key? SignOf(KeyboardKey key) => written.TryGetValue(key, out var sign) ? sign : Placed(key);

    static bool Writes(KeyboardKey key) =>
        key is > KeyboardKey.Space and < KeyboardKey.Escape or >= KeyboardKey.Kp0 and <= KeyboardKey.KpEqual and not KeyboardKey.KpEnter;

    static Key? Named(char sign) => char.ToUpperInvariant(sign) switch
    {
        >= 'A' and <= 'Z' and var letter => Key.A + (letter - 'A'),
        >= '0' and <= '9' and var digit => Key.D0 + (digit - '0'),
        '+' or '=' => Key.Plus,
        '-' => Key.Minus,
        _ => null,
    };

    static Key? Placed(KeyboardKey key) => key switch
    {
        >= KeyboardKey.Kp0 and <= KeyboardKey.Kp9 => Key.D0 + (key - KeyboardKey.Kp0),
        KeyboardKey.KpAdd => Key.Plus,
        KeyboardKey.KpSubtract => Key.Minus,
        // The library's numbers are the signs that an American keyboard writes.
        < KeyboardKey.Escape => Named((char)key),
        _ => null,
    };
}
