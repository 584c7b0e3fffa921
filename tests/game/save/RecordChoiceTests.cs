namespace Wendmoor.Tests;

/// <summary>Each case is somebody's hospital: what this device has of it, what the tables have, and what is played.</summary>
public sealed class RecordChoiceTests
{
    /// <summary>A record as some run of the program has signed it.</summary>
    static Save By(string run, long number, Save? builtOn = null, long at = 500, long maternityAt = 500)
    {
        var record = new Save { ID = "hospital", saveDateTime = at, MaternitySaveDateTime = maternityAt };
        RowStamp.Sign(record, run, number, builtOn is null ? null : RowStamp.Of(builtOn));
        return record;
    }

    /// <summary>From before records had numbers.</summary>
    static Save Old(long at, long maternityAt = 500) => new() { ID = "hospital", saveDateTime = at, MaternitySaveDateTime = maternityAt };

    static readonly Save Fourth = By("here", 4), Fifth = By("here", 5), Desk = By("desk", 7, Fourth, at: 900);

    static readonly (string Case, Save? Own, Save? There, bool IsOwnRow, Save? Sent, string Expected)[] Cases =
    [
        ("a new player", null, null, false, null, "there"),
        ("a new device", null, Desk, false, null, "there"),
        ("the tables have lost the row", Fifth, null, false, Fifth, "own"),
        ("the tables never had one", Fifth, null, false, null, "own, to send"),

        ("all was sent", Fifth, Fifth, true, Fifth, "own"),
        ("the last save wasn't", Fifth, Fourth, true, Fourth, "own, to send"),
        ("the device refused the last save, the tables took it", Fourth, Fifth, true, Fifth, "there, own set aside"),
        ("a clock that was put back changes nothing", By("here", 5, at: 100), By("here", 4, at: 900), true, null, "own, to send"),

        ("played elsewhere since", Fourth, Desk, false, Fourth, "there"),
        ("elsewhere from a save whose answer was lost", Fourth, Desk, false, null, "there"),
        ("played on both, this one without connection", Fifth, Desk, false, Fourth, "there, own set aside"),
        ("elsewhere first, then here", By("here", 8, Desk, at: 100), Desk, false, null, "own, to send"),
        ("from an earlier row of the other device", By("here", 8, By("desk", 6), at: 1000), Desk, false, null, "there, own set aside"),

        ("without numbers the later one", Old(600), Old(500), false, null, "own, to send"),
        ("or that of the later ward", Old(500, 400), Old(500, 500), false, null, "there, own set aside"),
        ("or, where both are as late, the own", Old(500), Old(500), false, null, "own, to send"),
        ("an older program has saved elsewhere", Fifth, Old(900), false, Fifth, "there"),
    ];

    [Fact]
    public void Each_hospital_goes_on_where_it_was_played_last() =>
        Assert.Equal(Cases.Select(static each => $"{each.Case}: {each.Expected}"), Cases.Select(static each => $"{each.Case}: {Seen(each)}"));

    static string Seen((string Case, Save? Own, Save? There, bool IsOwnRow, Save? Sent, string Expected) given)
    {
        var choice = RecordChoice.Between(given.Own, given.There, given.IsOwnRow, given.Sent?.SavedBy ?? "");
        return (choice.PlaysOwn ? "own" : "there") + (choice.IsToSend ? ", to send" : "") + (choice.SetsOwnAside ? ", own set aside" : "");
    }
}
