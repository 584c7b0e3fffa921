using Wendmoor.Maternity;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Tests;

public sealed class WardForecastTests : IDisposable
{
    readonly TestWardWithMothers ward = new(isFirstMother: false, hasAllRooms: true);

    public void Dispose() => ward.Dispose();

    static readonly MaternityPatientStateTag[] waitingStates = [WFSTD, WFDR, WFC, RFL, LF, WFCR];

    /// <summary>Returns how many mothers are in each of the waiting states according to the forecast.</summary>
    static string FormatForecastCounts(WardForecast forecast) =>
        string.Join(' ', waitingStates.Select(state => forecast.WaitingMothers.Count(waitingMother => waitingMother.State == state)));

    /// <summary>
    /// Returns how many mothers really are in each of the waiting states. New mothers on their way to their beds count as if they had arrived.
    /// </summary>
    string FormatActualCounts() =>
        string.Join(' ', waitingStates.Select(state => ward.Beds.Count(bed => bed.Patient?.Tag == state || state == WFSTD && bed.Patient?.Tag == GTWR)));

    /// <summary>Randomly changes the saved states of the mothers and of some rooms. Some of the new states are invalid.</summary>
    static void RandomiseSave(Save record, Random random)
    {
        var lines = record.MaternityClinicObjectsData!;
        record.MaternityPatients = [.. record.MaternityPatients!.Select(text =>
        {
            var parts = text.Split('^');
            var words = parts[0].Split('!')[..4];
            var room = words[0][words[0].IndexOf('W')..];
            var labour = room.Replace("Waiting", "Labour", StringComparison.Ordinal);
            var tag = (MaternityPatientStateTag)random.Next(1, 16);
            var secondsLeft = random.Next(5) == 0 ? 0 : random.Next(20_000);
            var state = tag switch
            {
                GO => $"GO!(53,69)!{secondsLeft}!20000",
                IDQ => $"IDQ!{room}!{random.Next(100)}",
                GTLR or IL or LF => $"{tag}!{(random.Next(6) == 0 ? "gone" : labour)}!{secondsLeft}",
                _ => $"{tag}!{room}!{secondsLeft}.25",
            };
            return random.Next(12) == 0 ? "nonsense" : $"{string.Join('!', words)}!{state}^{parts[1]}^";
        })];
        for (var i = 0; i < lines.Count; i++)
        {
            if (lines[i].Contains("WaitingRoom", StringComparison.Ordinal) && random.Next(5) == 0)
                lines[i] = $"{lines[i][..lines[i].LastIndexOf(';')]};WFP/{random.Next(9000)}/9000";
            if (lines[i].Contains("LabourRoom", StringComparison.Ordinal) && random.Next(12) == 0)
                lines[i] = lines[i].Replace("working", "waitingForUser", StringComparison.Ordinal);
        }
    }

    [Fact]
    public void The_hospitals_forecast_matches_what_the_player_finds_in_the_ward()
    {
        var random = new Random(4);
        var initialSave = ward.CreateSave();
        var situations = new HashSet<string>();
        for (var i = 0; i < WardCount; i++)
        {
            var record = SaveLoadController.FromJson(SaveLoadController.ToJson(initialSave));
            RandomiseSave(record, random);
            var secondsAway = random.Next(3) == 0 ? random.Next(60) : random.Next(15_000);
            record.MaternitySaveDateTime = ward.Engine.Clock.Now.ToUnixTimeSeconds() - secondsAway;
            var forecast = WardForecast.FromSave(record);
            ward.Load(record, secondsAway);
            // As time passes, the forecast must still agree with what really happens in the ward.
            for (var pause = 0; pause < 12; pause++)
            {
                Assert.True(FormatForecastCounts(forecast) == FormatActualCounts(),
                    $"Ward {i}, pause {pause}: told {FormatForecastCounts(forecast)}, found {FormatActualCounts()} "
                    + $"in\n{string.Join('\n', record.MaternityPatients!.Concat(record.MaternityClinicObjectsData!))}");
                situations.Add(FormatActualCounts());
                ward.AdvanceClock(random.Next(2000));
            }
        }
        Assert.InRange(situations.Count, 4, int.MaxValue);
    }

    // The environment variable WARDS can be set to test more wards.
    static int WardCount => int.TryParse(Environment.GetEnvironmentVariable("WARDS"), out var number) ? number : 4;

    static string DescribeReminders(WardForecast forecast) =>
        string.Join(", ", forecast.Reminders.Select(static reminder =>
            $"{reminder.Notification.GetTagToAnalitics()} {Math.Round((reminder.Notification.FireDate - Engine.Current.Clock.LocalNow).TotalSeconds)}"));

    static WardForecast CreateForecast(long secondsAway, params (MaternityPatientStateTag, double)[] beds) =>
        new(beds.Select(static bed => new WardForecast.InitialBedState(bed.Item1, bed.Item2)), Engine.Current.Clock.Now.ToUnixTimeSeconds() - secondsAway);

    [Fact]
    public void The_forecast_has_one_reminder_for_the_next_event_of_each_kind()
    {
        Assert.Equal("MotherLaborReady 120", DescribeReminders(CreateForecast(0, (WFL, 300.7), (WFL, 120.2), (MaternityPatientStateTag.ID, 0.8), (RFL, 0), (WFDR, 0))));
        Assert.Equal("MotherInBed 40, MotherLaborEnded 60, MotherBondingEnded 5, MotherBloodTestEnded 10",
            DescribeReminders(CreateForecast(100, (GO, 140), (IDQ, 0), (MaternityPatientStateTag.ID, 110), (IL, 90), (GTLR, 160), (B, 105), (RTWR, 500))));
        ward.PutMother(bed: 0, "WFL!WaitingRoomBlueOrchid!120");
        Assert.Contains(AllFeatures.Reminders, static reminder => reminder.Notification.GetTagToAnalitics() == "MotherLaborReady");
    }

    [Fact]
    public void Forecasts_stay_correct_after_2038()
    {
        ward.AdvanceClock((long)TimeSpan.FromDays(365 * 20).TotalSeconds);
        var forecast = CreateForecast(0, (WFL, 90), (B, 4000));
        Assert.Equal(("0 0 0 0 0 0", "MotherLaborReady 90, MotherBondingEnded 4000"), (FormatForecastCounts(forecast), DescribeReminders(forecast)));
        ward.AdvanceClock(91);
        Assert.Equal(("0 0 0 1 0 0", "MotherBondingEnded 3909"), (FormatForecastCounts(forecast), DescribeReminders(forecast)));
    }
}
