namespace Wendmoor.Tests;

/// <summary>Tests which save a hospital continues from, the one on this device or the one in the tables, and what happens to the other one.</summary>
public sealed class RecordChoiceTests
{
    static Save CreateSave(string runId, long number, Save? previousSave = null, long savedAt = 500, long maternitySavedAt = 500)
    {
        var record = new Save { ID = "hospital", saveDateTime = savedAt, MaternitySaveDateTime = maternitySavedAt };
        RowStamp.Sign(record, runId, number, previousSave is null ? "" : RowStamp.FormatHistory(previousSave));
        return record;
    }

    /// <summary>Returns a save from an old version of the game, which didn't number its saves.</summary>
    static Save CreateOldSave(long savedAt, long maternitySavedAt = 500) => new() { ID = "hospital", saveDateTime = savedAt, MaternitySaveDateTime = maternitySavedAt };

    /// <summary>
    /// Returns the row after an older version of the program has saved it. That version doesn't know about save numbers, so the row keeps its
    /// number.
    /// </summary>
    static Save ChangeWithOlderProgram(Save row) =>
        new() { ID = "hospital", SaveNumber = row.SaveNumber, SavedBy = row.SavedBy, BuiltOn = row.BuiltOn, saveDateTime = 900, MaternitySaveDateTime = 500 };

    static readonly Save FourthSave = CreateSave("here", number: 4), FifthSave = CreateSave("here", number: 5), DeskSave = CreateSave("desk", number: 7, FourthSave, savedAt: 900);

    /// <summary>Continues from a save for this many further runs of the program, and returns the last run's save.</summary>
    static Save ContinueFrom(Save save, int runCount, long number = 20)
    {
        for (var i = 0; i < runCount; i++) save = CreateSave($"run{i}", number + i, save);
        return save;
    }

    // LastSentSave is the last row that this device remembers writing to the tables.
    static readonly (string Case, Save? DeviceSave, Save? CloudSave, Save? LastSentSave, string ExpectedChoice)[] Cases =
    [
        ("a new player", null, null, null, "cloud"),
        ("a new device", null, DeskSave, null, "cloud"),
        ("the tables have lost the row", FifthSave, null, FifthSave, "device, to send"),
        ("the tables never had one", FifthSave, null, null, "device, to send"),

        ("all was sent", FifthSave, FifthSave, FifthSave, "device"),
        ("the last save wasn't", FifthSave, FourthSave, FourthSave, "device, to send"),
        ("the device refused the last save, the tables took it", FourthSave, FifthSave, FifthSave, "cloud"),
        ("a clock that was put back changes nothing", CreateSave("here", number: 5, savedAt: 100), CreateSave("here", number: 4, savedAt: 900), null, "device, to send"),
        ("this device's next run, whose record it refused", FifthSave, CreateSave("next", number: 6, FifthSave), FourthSave, "cloud"),

        ("played elsewhere since", FourthSave, DeskSave, FourthSave, "cloud"),
        ("elsewhere from a save whose answer was lost", FourthSave, DeskSave, null, "cloud"),
        ("elsewhere on many days since", FourthSave, ContinueFrom(DeskSave, runCount: 30), FourthSave, "cloud"),
        ("played on both, this one without connection", FifthSave, DeskSave, FourthSave, "cloud, device save set aside"),
        ("without connection, and elsewhere on many days", FifthSave, ContinueFrom(DeskSave, runCount: 30), FourthSave, "cloud, device save set aside"),
        ("elsewhere first, then here", CreateSave("here", number: 8, DeskSave, savedAt: 100), DeskSave, null, "device, to send"),
        ("from an earlier row of the other device", CreateSave("here", number: 8, CreateSave("desk", number: 6), savedAt: 1000), DeskSave, null, "cloud, device save set aside"),

        ("somebody has restored a copy of the tables", CreateSave("here", number: 9, DeskSave), DeskSave, CreateSave("here", number: 9, DeskSave), "device, to send"),
        ("one from before this device played", CreateSave("here", number: 9, DeskSave), FourthSave, CreateSave("here", number: 9, DeskSave), "device, to send"),
        ("one from so long ago that nobody knows", ContinueFrom(DeskSave, runCount: 30), FourthSave, ContinueFrom(DeskSave, runCount: 30), "device, to send, cloud save set aside"),
        ("a copy, and played elsewhere since, but less", CreateSave("here", number: 9, DeskSave), CreateSave("sofa", number: 8, DeskSave), CreateSave("here", number: 9, DeskSave), "device, to send, cloud save set aside"),
        ("and more", CreateSave("here", number: 9, DeskSave), CreateSave("sofa", number: 12, DeskSave), CreateSave("here", number: 9, DeskSave), "cloud, device save set aside"),
        ("this device had been played less than the copy", FourthSave, DeskSave, FourthSave, "cloud"),
        ("alone for a while, and back in the town that went on", CreateSave("here", number: 30, DeskSave), CreateSave("sofa", number: 40, DeskSave), CreateSave("here", number: 30, DeskSave), "cloud, device save set aside"),

        ("without numbers the later one", CreateOldSave(savedAt: 600), CreateOldSave(savedAt: 500), null, "device, to send, cloud save set aside"),
        ("or that of the later ward", CreateOldSave(savedAt: 500, maternitySavedAt: 400), CreateOldSave(savedAt: 500, maternitySavedAt: 500), null, "cloud, device save set aside"),
        ("or, where both are as late, this device's", CreateOldSave(savedAt: 500), CreateOldSave(savedAt: 500), null, "device, to send"),
        ("an older program has saved elsewhere", FifthSave, ChangeWithOlderProgram(FifthSave), FifthSave, "cloud"),
        ("and here a newer one without connection", CreateSave("here", number: 6), ChangeWithOlderProgram(FifthSave), FifthSave, "cloud, device save set aside"),
        ("a damaged row with a number that nobody can follow", FifthSave, CreateSave("desk", number: long.MaxValue, savedAt: 400), FifthSave, "device, to send, cloud save set aside"),
        ("a row from before there were numbers", FifthSave, CreateOldSave(savedAt: 400), FifthSave, "device, to send, cloud save set aside"),
    ];

    [Fact]
    public void Each_hospital_continues_from_its_latest_save() =>
        Assert.Equal(Cases.Select(static testCase => $"{testCase.Case}: {testCase.ExpectedChoice}"), Cases.Select(static testCase => $"{testCase.Case}: {DescribeChoice(testCase)}"));

    static string DescribeChoice((string Case, Save? DeviceSave, Save? CloudSave, Save? LastSentSave, string ExpectedChoice) testCase)
    {
        var lastSentSave = SentSave.Parse(testCase.LastSentSave is { } row ? new SentSave(row.SavedBy!, RowStamp.Of(row)).ToString() : "");
        var choice = RecordChoice.Decide(testCase.DeviceSave, testCase.CloudSave, lastSentSave);
        return (choice.UsesLocal ? "device" : "cloud") + (choice.MustSendLocal ? ", to send" : "")
            + (choice.AbandonsLocal ? ", device save set aside" : "") + (choice.AbandonsRemote ? ", cloud save set aside" : "");
    }
}
