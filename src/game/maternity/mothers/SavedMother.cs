namespace Wendmoor.Maternity;

/// <summary>
/// A mother as she is saved in the record. This can be read even while the ward isn't loaded. An example of the saved text:
/// <code>1766552400000WaitingRoomRose!(47,42)!-1!3600@7200@14400@1@Vitamins(0)#3!B!WaitingRoomRose!1800.5^biography^Baby/null|biography</code>
/// It consists of her ID, her tile, an unused number, her details, the name of her state, the values that the state has saved, her biography, and
/// the baby's biography.
/// </summary>
/// <param name="Words">The values that the mother's state has saved. The first is the tag of a room, except for
/// <see cref="MaternityPatientStateTag.GO"/>.</param>
/// <param name="Baby">The baby's biography; null if there is no baby yet.</param>
public sealed record SavedMother(string ID, Vector2i Place, int Queue, string Info, MaternityPatientStateTag Doing, string[] Words, string? Baby)
{
    public const char Parts = '^', Fields = '!', Relatives = '#';
    public const string BabyMark = "Baby/null|";

    const double LongestStage = 7 * 24 * 3600;

    public string? Room => Words.FirstOrDefault();

    /// <summary>How many seconds of the mother's state were left when she was saved. Only valid for states that take a fixed time.</summary>
    public double Left => Seconds(1);

    public double Seconds(int word) => WorkClock.Read(Words.ElementAtOrDefault(word), out var seconds) ? Math.Clamp(seconds, 0, LongestStage) : 0;

    /// <summary>Returns the mother's ID, which is at the beginning of her saved text.</summary>
    public static string IDOf(string text) => text.Split(Fields, 2)[0];

    /// <summary>Reads the saved text of a mother. Returns null if the text doesn't describe one.</summary>
    public static SavedMother? Read(string text)
    {
        if (text.Split(Parts) is not [var main, _, .. var family]
            || main.Split(Fields) is not [{ Length: > 0 } id, var tile, var queue, var info, var tag, .. var words]
            || !Vector2i.TryParse(tile, out var place) || !SaveText.Read(tag, out MaternityPatientStateTag doing) || doing == MaternityPatientStateTag.NULL)
            return null;
        var baby = family.FirstOrDefault()?.Split(Relatives)[0];
        return new(id, place, SaveText.Read(queue, out int number) ? Math.Max(number, -1) : -1, info, doing, words,
            baby?.StartsWith(BabyMark, StringComparison.Ordinal) == true ? baby[BabyMark.Length..] : null);
    }
}
