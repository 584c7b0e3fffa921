using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Finds out which characters the player's keys type. raylib names each key after the character that it types on an American keyboard. On a
/// French keyboard, the M is in another place, and so are Plus and Minus on many keyboards.
/// </summary>
/// <param name="mayTextBeLate">Whether an input method may deliver letters a few frames after their keys, as on most Linux desktops. On other systems,
/// text arrives together with the key that finishes it.</param>
sealed class Keyboard(bool mayTextBeLate = false)
{
    /// <summary>
    /// If nothing is pressed or typed for more than this many frames, earlier keys are no longer expected to produce characters. An accent key,
    /// for example, types nothing by itself.
    /// </summary>
    const int MaxDelayFrames = 20;

    /// <summary>What each key means to the game, learned from what the key has typed. Null if it means nothing.</summary>
    readonly Dictionary<KeyboardKey, Key?> learnedGameKeys = [];

    readonly List<KeyboardKey> keysWithoutText = [];
    int idleFrames;

    /// <summary>Whether this frame's text has probably arrived late, so that it has to be handled before this frame's keys.</summary>
    public bool IsTextLate { get; private set; }

    /// <summary>
    /// The number of keys that were pressed in a text field and are still expected to produce characters. It grows while the player is composing
    /// an accented letter, or a word in a language such as Japanese, because the characters only arrive at the end.
    /// </summary>
    int pendingKeyCount;
    bool isComposing;

    /// <param name="isWriting">Whether the player is typing into a text field, without holding a modifier key such as Control.</param>
    /// <param name="isCommand">Whether a modifier key is held, so that the other keys are treated as commands.</param>
    public void Update(IReadOnlyCollection<KeyboardKey> pressedKeys, string typedText, bool isWriting, bool isCommand = false)
    {
        IsTextLate = mayTextBeLate && typedText.Length > 0 && keysWithoutText.Count > 0;
        isComposing = isWriting && pendingKeyCount > 0 && !IsTextLate;
        // A Korean syllable only arrives after the next one has begun, whose keys are then still pending.
        var syllableKeyCount = typedText is [.., >= '가' and <= '힣'] ? typedText.Sum(CountKeysOfSyllable) : 0;
        if (!isWriting || typedText.Length > 0 && syllableKeyCount == 0) pendingKeyCount = 0;
        idleFrames = pressedKeys.Count > 0 || typedText.Length > 0 ? 0 : idleFrames + 1;
        if (idleFrames > MaxDelayFrames) keysWithoutText.Clear();
        foreach (var key in pressedKeys)
        {
            if (IsTextKey(key) && !isCommand) keysWithoutText.Add(key);
            // A key of the number pad can't begin a word, because it types nothing without Num Lock.
            if (isWriting && (typedText.Length == 0 || syllableKeyCount > 0) && IsCharacterKey(key) && (pendingKeyCount > 0 || key < KeyboardKey.Kp0))
                pendingKeyCount++;
        }
        pendingKeyCount = Math.Max(0, pendingKeyCount - syllableKeyCount);
        LearnCharacters(typedText);
    }

    /// <summary>Returns how many keys a Korean syllable takes on the usual Korean keyboard; 0 for any other character.</summary>
    static int CountKeysOfSyllable(char character)
    {
        // Unicode numbers the syllables by their first consonant, their vowel and their last consonant, in this order.
        const int vowelCount = 21, endingCount = 28;
        if (character is < '가' or > '힣') return 0;
        var vowel = (character - '가') / endingCount % vowelCount;
        var ending = (character - '가') % endingCount;
        return 2 + (vowel is 9 or 10 or 11 or 14 or 15 or 16 or 19 ? 1 : 0) // ㅘ ㅙ ㅚ ㅝ ㅞ ㅟ ㅢ
            + (ending == 0 ? 0 : ending is 3 or 5 or 6 or >= 9 and <= 15 or 18 ? 2 : 1); // ㄳ ㄵ ㄶ ㄺ ㄻ ㄼ ㄽ ㄾ ㄿ ㅀ ㅄ
    }

    /// <summary>Notes which key has typed which character. This is only possible if there are as many characters as keys.</summary>
    void LearnCharacters(string typedText)
    {
        for (var i = 0; i < typedText.Length && typedText.Length == keysWithoutText.Count; i++)
            learnedGameKeys[keysWithoutText[i]] = char.IsAscii(typedText[i]) ? FindByCharacter(typedText[i]) : FindByPosition(keysWithoutText[i]);
        keysWithoutText.RemoveRange(0, Math.Min(typedText.Length, keysWithoutText.Count));
    }

    /// <summary>
    /// Matches the typed characters with the pressed keys, because raylib reports the two separately. The order matters, for example if a letter
    /// is typed right after Backspace. There may be fewer characters than keys, because an accent key types nothing by itself, or more, because a
    /// key that is held down repeats.
    /// </summary>
    /// <returns>Each key with the text that it has typed. Text without a key comes first.</returns>
    public static IEnumerable<(string Text, KeyboardKey Key)> MatchTextToKeys(IReadOnlyCollection<KeyboardKey> pressedKeys, string typedText)
    {
        var letters = new Queue<string>(typedText.EnumerateRunes().Select(static letter => letter.ToString()));
        var remainingTextKeys = pressedKeys.Count(IsTextKey);
        if (remainingTextKeys == 0) yield return (typedText, KeyboardKey.Null);
        foreach (var key in pressedKeys)
        {
            var text = "";
            if (IsTextKey(key) && letters.Count >= remainingTextKeys--)
                do text += letters.Dequeue();
                while (remainingTextKeys == 0 && letters.Count > 0);
            yield return (text, key);
        }
    }

    /// <summary>
    /// Handles a key press that is meant for the word being composed, such as the Enter that ends it. Returns false if the key is meant for the
    /// game.
    /// </summary>
    public bool TryHandleInComposition(Key key)
    {
        if (!isComposing || key >= Key.Shift) return false;
        if (key is Key.Enter or Key.Escape) pendingKeyCount = 0;
        if (key == Key.Backspace && pendingKeyCount > 0) pendingKeyCount--;
        return true;
    }

    /// <summary>
    /// Returns the <see cref="Key"/> to which the game responds when this key is pressed. This depends on the character that the key types. If
    /// the character is unknown or isn't ASCII, it depends on the key's position.
    /// </summary>
    public Key? GetGameKey(KeyboardKey key) => learnedGameKeys.TryGetValue(key, out var character) ? character : FindByPosition(key);

    static bool IsCharacterKey(KeyboardKey key) =>
        key is > KeyboardKey.Space and < KeyboardKey.Escape or >= KeyboardKey.Kp0 and <= KeyboardKey.KpEqual and not KeyboardKey.KpEnter;

    static bool IsTextKey(KeyboardKey key) => key == KeyboardKey.Space || IsCharacterKey(key);

    static Key? FindByCharacter(char character) => char.ToUpperInvariant(character) switch
    {
        >= 'A' and <= 'Z' and var letter => Key.A + (letter - 'A'),
        >= '0' and <= '9' and var digit => Key.D0 + (digit - '0'),
        '+' or '=' => Key.Plus,
        '-' => Key.Minus,
        _ => null,
    };

    static Key? FindByPosition(KeyboardKey key) => key switch
    {
        >= KeyboardKey.Kp0 and <= KeyboardKey.Kp9 => Key.D0 + (key - KeyboardKey.Kp0),
        KeyboardKey.KpAdd => Key.Plus,
        KeyboardKey.KpSubtract => Key.Minus,
        // raylib's key numbers are the codes of the characters that the keys type on an American keyboard.
        < KeyboardKey.Escape => FindByCharacter((char)key),
        _ => null,
    };
}
