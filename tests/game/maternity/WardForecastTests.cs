using Wendmoor.Maternity;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Tests;

public sealed class WardForecastTests : IDisposable
{
    readonly MotherHospital ward = new(isFirst: false, isFull: true);

    public void Dispose() => ward.Dispose();

    static readonly MaternityPatientStateTag[] waiting = [WFSTD, WFDR, WFC, RFL, LF, WFCR];

    /// <summary>
    /// Returns how many mothers are in each of the <c>waiting</c> states according to the forecast. <c>Found</c> returns the real numbers. It
    /// counts mothers who are still on their way to the bed as if they had arrived.
    /// </summary>
    static string Told(WardForecast forecast) => string.Join(' ', waiting.Select(state => forecast.Now.Count(wait => wait.For == state)));
    string Found() =>
        string.Join(' ', waiting.Select(state => ward.Beds.Count(bed => bed.Patient?.Tag == state || state == WFSTD && bed.Patient?.Tag == GTWR)));

    /// <summary>Replaces the saved states of the mothers and of some rooms with random ones. Some of them are invalid.</summary>
    static void Shuffle(Save record, Random chance)
    {
        var lines = record.MaternityClinicObjectsData!;
        record.MaternityPatients = [.. record.MaternityPatients!.Select(text =>
        {
            var parts = text.Split('^');
            var words = parts[0].Split('!')[..4];
            var room = words[0][words[0].IndexOf('W')..];
            var labour = room.Replace("Waiting", "Labour", StringComparison.Ordinal);
            var (doing, left) = ((MaternityPatientStateTag)chance.Next(1, 16), chance.Next(5) == 0 ? 0 : chance.Next(20_000));
            var state = doing switch
            {
                GO => $"GO!(53,69)!{left}!20000",
                IDQ => $"IDQ!{room}!{chance.Next(100)}",
                GTLR or IL or LF => $"{doing}!{(chance.Next(6) == 0 ? "gone" : labour)}!{left}",
                _ => $"{doing}!{room}!{left}.25",
            };
            return chance.Next(12) == 0 ? "nonsense" : $"{string.Join('!', words)}!{state}^{parts[1]}^";
        })];
        for (var i = 0; i < lines.Count; i++)
        {
            if (lines[i].Contains("WaitingRoom", StringComparison.Ordinal) && chance.Next(5) == 0)
                lines[i] = $"{lines[i][..lines[i].LastIndexOf(';')]};WFP/{chance.Next(9000)}/9000";
            if (lines[i].Contains("LabourRoom", StringComparison.Ordinal) && chance.Next(12) == 0)
                lines[i] = lines[i].Replace("working", "waitingForUser", StringComparison.Ordinal);
        }
    }

    [Fact]
    public void The_hospitals_forecast_matches_what_the_player_finds_in_the_ward()
    {
        var (chance, whole, told) = (new Random(4), ward.Write(), new HashSet<string>());
        for (var i = 0; i < Wards; i++)
        {
            var record = SaveLoadController.FromJson(SaveLoadController.ToJson(whole));
            Shuffle(record, chance);
            var away = chance.Next(3) == 0 ? chance.Next(60) : chance.Next(15_000);
            record.MaternitySaveDateTime = ward.Engine.Clock.Now.ToUnixTimeSeconds() - away;
            var forecast = WardForecast.Read(record);
            ward.Load(record, away);
            // As time passes, the forecast must still agree with what really happens in the ward.
            for (var pause = 0; pause < 12; pause++)
            {
                Assert.True(Told(forecast) == Found(),
                    $"Ward {i}, pause {pause}: told {Told(forecast)}, found {Found()} "
                    + $"in\n{string.Join('\n', record.MaternityPatients!.Concat(record.MaternityClinicObjectsData!))}");
                told.Add(Found());
                ward.Sleep(chance.Next(2000));
            }
        }
        Assert.InRange(told.Count, 4, int.MaxValue);
    }

    // The environment variable WARDS can be set to test more wards.
    static int Wards => int.TryParse(Environment.GetEnvironmentVariable("WARDS"), out var number) ? number : 4;

    static string Reminders(WardForecast forecast) =>
        string.Join(", ", forecast.Reminders.Select(static each =>
            $"{each.Notification.GetTagToAnalitics()} {Math.Round((each.Notification.FireDate - Engine.Current.Clock.LocalNow).TotalSeconds)}"));

    static WardForecast Since(long seconds, params (MaternityPatientStateTag, double)[] beds) =>
        new(beds.Select(static bed => new WardForecast.Stay(bed.Item1, bed.Item2)), Engine.Current.Clock.Now.ToUnixTimeSeconds() - seconds);

    [Fact]
    public void The_forecast_has_one_reminder_for_the_next_event_of_each_kind()
    {
        Assert.Equal("MotherLaborReady 120", Reminders(Since(0, (WFL, 300.7), (WFL, 120.2), (MaternityPatientStateTag.ID, 0.8), (RFL, 0), (WFDR, 0))));
        Assert.Equal("MotherInBed 40, MotherLaborEnded 60, MotherBondingEnded 5, MotherBloodTestEnded 10",
            Reminders(Since(100, (GO, 140), (IDQ, 0), (MaternityPatientStateTag.ID, 110), (IL, 90), (GTLR, 160), (B, 105), (RTWR, 500))));
    }

    [Fact]
    public void Forecasts_stay_correct_after_2038()
    {
        ward.Sleep((long)TimeSpan.FromDays(365 * 20).TotalSeconds);
        var forecast = Since(0, (WFL, 90), (B, 4000));
        Assert.Equal(("0 0 0 0 0 0", "MotherLaborReady 90, MotherBondingEnded 4000"), (Told(forecast), Reminders(forecast)));
        ward.Sleep(91);
        Assert.Equal(("0 0 0 1 0 0", "MotherBondingEnded 3909"), (Told(forecast), Reminders(forecast)));
    }
}
