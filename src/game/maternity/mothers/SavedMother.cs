namespace Wendmoor.Maternity;

/// <summary>
/// A mother as she is saved in the record, which can be read even while the ward isn't loaded. This is an example of the saved text:
/// <code>1766552400000WaitingRoomRose!(47,42)!-1!3600@7200@14400@1@Vitamins(0)#3!B!WaitingRoomRose!1800.5^biography^Baby/null|biography</code>
/// It consists of her ID, her tile, an unused number, her details, the name of her state, the values that the state has saved, her biography, and
/// the baby's biography.
/// </summary>
/// <param name="StateValues">The values that the mother's state has saved. The first is the tag of a room, except for
/// <see cref="MaternityPatientStateTag.GO"/>.</param>
/// <param name="Baby">The baby's biography; null if there is no baby yet.</param>
public sealed record SavedMother(string ID, Vector2i Tile, int QueueID, string Info, MaternityPatientStateTag State, string[] StateValues, string? Baby)
{
    public const char PartSeparator = '^', FieldSeparator = '!', RelativeSeparator = '#';
    public const string BabyPrefix = "Baby/null|";

    const double MaxStageSeconds = 7 * 24 * 3600;

    public string? Room => StateValues.FirstOrDefault();

    /// <summary>How many seconds of the mother's state were left when she was saved. Only valid for states with a countdown.</summary>
    public double TimeLeft => GetSeconds(1);

    public double GetSeconds(int index) =>
        WorkTimer.TryParse(StateValues.ElementAtOrDefault(index), out var seconds) ? Math.Clamp(seconds, 0, MaxStageSeconds) : 0;

    public static string GetID(string text) => text.Split(FieldSeparator, 2)[0];

    /// <summary>Returns null if the text doesn't describe a mother.</summary>
    public static SavedMother? Read(string text)
    {
        if (text.Split(PartSeparator) is not [var main, _, .. var family]
            || main.Split(FieldSeparator) is not [{ Length: > 0 } id, var tile, var queue, var info, var tag, .. var stateValues]
            || !Vector2i.TryParse(tile, out var position) || !SaveText.TryParse(tag, out MaternityPatientStateTag state)
            || state == MaternityPatientStateTag.NULL)
            return null;
        var baby = family.FirstOrDefault()?.Split(RelativeSeparator)[0];
        return new(id, position, SaveText.TryParse(queue, out int number) ? Math.Max(number, -1) : -1, info, state, stateValues,
            baby?.StartsWith(BabyPrefix, StringComparison.Ordinal) == true ? baby[BabyPrefix.Length..] : null);
    }
}
