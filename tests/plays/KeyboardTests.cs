using Raylib_cs;
using Wendmoor.Desktop.Window;
using Wendmoor.Platform;

namespace Wendmoor.Plays.Tests;

public sealed class KeyboardTests
{
    [Theory]
    [InlineData(KeyboardKey.M, "m", Key.M)]
    [InlineData(KeyboardKey.Equal, "=", Key.Plus)]
    [InlineData(KeyboardKey.RightBracket, "+", Key.Plus)] // German
    [InlineData(KeyboardKey.Slash, "-", Key.Minus)]
    [InlineData(KeyboardKey.Semicolon, "m", Key.M)] // French
    [InlineData(KeyboardKey.M, ",", null)]
    [InlineData(KeyboardKey.M, "ь", Key.M)] // Russian
    [InlineData(KeyboardKey.M, "", Key.M)]
    [InlineData(KeyboardKey.KpSubtract, "-", Key.Minus)]
    public void A_key_means_the_letter_that_it_types(KeyboardKey pressed, string typed, Key? expected)
    {
        var keyboard = new Keyboard();
        keyboard.Update([pressed], typed, isWriting: false);
        Assert.Equal(expected, keyboard.GetGameKey(pressed));
    }

    // On a German keyboard, Plus is on the key that has a right bracket on an American one. On Linux, characters may arrive a few frames after their keys.
    [Fact]
    public void A_key_means_its_letter_even_if_the_letter_arrives_later()
    {
        var keyboard = new Keyboard();
        foreach (var (pressed, typed) in new (KeyboardKey[], string)[]
            { ([KeyboardKey.RightBracket], ""), ([], ""), ([], "+"), ([KeyboardKey.C], ""), ([KeyboardKey.V], "c"), ([KeyboardKey.A], "v"), ([], "a") })
            keyboard.Update(pressed, typed, isWriting: true);
        Assert.Equal([Key.Plus, Key.C, Key.V, Key.A],
            new[] { KeyboardKey.RightBracket, KeyboardKey.C, KeyboardKey.V, KeyboardKey.A }.Select(keyboard.GetGameKey));
    }

    // On Linux, a letter may arrive in the same frame as the Backspace that follows it.
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)] // On other systems, this means that the Backspace has ended the composition of a word.
    public void A_letter_that_arrives_late_leaves_the_next_key_alone(bool mayBeLate, bool isPartOfWord)
    {
        var keyboard = new Keyboard(mayBeLate);
        keyboard.Update([KeyboardKey.B], "", isWriting: true);
        keyboard.Update([KeyboardKey.Backspace], "b", isWriting: true);
        Assert.Equal((mayBeLate, isPartOfWord), (keyboard.IsTextLate, keyboard.TryHandleInComposition(Key.Backspace)));
    }

    // Ctrl+A types no letter, so the "x" comes from the X key and must be handled after the Backspace.
    [Fact]
    public void No_letter_is_awaited_from_a_shortcut()
    {
        var keyboard = new Keyboard(mayTextBeLate: true);
        keyboard.Update([KeyboardKey.A], "", isWriting: false, isCommand: true);
        keyboard.Update([KeyboardKey.Backspace, KeyboardKey.X], "x", isWriting: true);
        Assert.False(keyboard.IsTextLate);
    }

    [Fact]
    public void A_number_pad_without_numbers_begins_no_word()
    {
        var keyboard = new Keyboard();
        keyboard.Update([KeyboardKey.Kp4], "", isWriting: true);
        keyboard.Update([KeyboardKey.Left], "", isWriting: true);
        Assert.False(keyboard.TryHandleInComposition(Key.Left));
    }

    [Fact]
    public void Enter_confirms_a_composed_word_before_it_means_anything_else()
    {
        var keyboard = new Keyboard();
        keyboard.Update([KeyboardKey.A], "", isWriting: true);
        keyboard.Update([KeyboardKey.I], "", isWriting: true);
        keyboard.Update([KeyboardKey.Enter], "愛", isWriting: true);
        Assert.True(keyboard.TryHandleInComposition(Key.Enter));
        keyboard.Update([KeyboardKey.Enter], "", isWriting: true);
        Assert.False(keyboard.TryHandleInComposition(Key.Enter));
    }

    // A Korean syllable only arrives after the next one has begun. For example, "미소" is A, L, T and H, and the H brings "미".
    [Theory]
    [InlineData("ALTH", "미", 2)]
    [InlineData("GKSR", "한", 1)]
    [InlineData("RHKDWN", "광", 2)]
    [InlineData("DLFRDJ", "읽", 2)]
    [InlineData("THT1", "솟1", 0)]
    public void Backspace_takes_back_an_unfinished_syllable_before_the_finished_one(string keys, string finishedSyllable, int expectedCount)
    {
        var keyboard = new Keyboard(mayTextBeLate: true);
        foreach (var key in keys) keyboard.Update([(KeyboardKey)key], "", isWriting: true);
        keyboard.Update([], finishedSyllable, isWriting: true);
        Assert.Equal(expectedCount, Enumerable.Range(0, keys.Length).TakeWhile(_ =>
        {
            keyboard.Update([KeyboardKey.Backspace], "", isWriting: true);
            return keyboard.TryHandleInComposition(Key.Backspace);
        }).Count());
    }
}
