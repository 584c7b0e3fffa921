using System.Diagnostics;

namespace Wendmoor.Plays.Tests;

/// <summary>
/// Runs the real program without a window. It is controlled by scripts, which are called plays. Some of them are files in this folder, and the
/// others are in the tests.
/// </summary>
public class PlayTests
{
    static readonly string Folder = AppContext.BaseDirectory;

    public static TheoryData<string> Plays => [.. Directory.GetFiles(Folder, "*.play").Select(file => Path.GetFileName(file)).Order()];

    [SideBySide]
    [MemberData(nameof(Plays))]
    public async Task The_play_succeeds_and_repeats_exactly(string play)
    {
        var repetition = Task.Run(() => RunPlay(Path.Combine(Folder, play), runnerIndex: 1).Output);
        var (code, output, errors) = RunPlay(Path.Combine(Folder, play));
        Assert.True(code == 0 && errors == "", errors);
        Assert.Equal(output, await repetition);
    }

    [SideBySide]
    [MemberData(nameof(Plays))]
    public void The_play_loses_nothing_even_if_the_hospital_is_reloaded_all_the_time(string play)
    {
        var (code, _, errors) = RunPlay(Path.Combine(Folder, play), rebuilds: true, runnerIndex: 1);
        Assert.True(code == 0 && errors == "", errors);
    }

    /// <summary>A random seed, so that more and more cases are covered over time.</summary>
    static readonly int FirstDelaySeed = Random.Shared.Next(1, 100_000);

    [SideBySide]
    [MemberData(nameof(Plays))]
    public void The_play_succeeds_however_early_or_late_background_work_is_answered(string play)
    {
        for (var seed = FirstDelaySeed; ; seed++)
        {
            var (code, _, errors) = RunPlay(Path.Combine(Folder, play), delaySeed: seed);
            if (code == 0 && errors == "") return;
            // A play may act too early, for example by pressing a key before the game is ready for it. This is reported in a single line, and the
            // play gets up to two more attempts. A longer report means that there is an error in the game.
            Assert.True(!errors.Trim().Contains('\n') && seed < FirstDelaySeed + 2, $"{errors}\nTo repeat it: play tests/plays/{play} --answers {seed}");
        }
    }

    [Fact]
    public void Closing_the_window_loses_nothing()
    {
        const string printState = "print objects\nprint record CoinAmount\nprint record ID\n";
        var (code, output, errors) = RunPlayText($"{printState}close\n{printState}");
        Assert.True(code == 0, errors);
        var lines = output.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        Assert.True(lines.Length > 6);
        Assert.Equal(lines[..(lines.Length / 2)], lines[(lines.Length / 2)..]);
    }

    [Fact]
    public void New_players_always_have_something_to_do_in_the_first_hour()
    {
        var (code, _, errors) = RunPlayText("seed 4\nwait 2\nfirst-hour");
        Assert.True(code == 0 && errors == "", errors);
    }

    /// <summary>The commands that begin a play with the tutorial, in a small window and in German, which has long words.</summary>
    const string SmallGermanWindow = "tutorial\nsize 960 600\nlanguage German\nwait 1\n";

    [Fact]
    public void Players_who_follow_the_tutorial_get_through_the_first_hour()
    {
        var (code, _, errors) = RunPlayText($"{SmallGermanWindow}follow 120 doctor_reward_collect\nfollow 2580 first_green_patient_popup_open\nfollow 2600 level_7");
        Assert.True(code == 0 && errors == "", errors);
    }

    /// <summary>
    /// The first case includes the VIP ward and the daily quests. The second one includes the playground, a patient who needs a diagnosis, and
    /// one with germs.
    /// </summary>
    [SideBySide]
    [InlineData("nearly-level-9", """
        experience 10
        follow 60 Vip_Room_Reminder
        experience 100
        follow 60 Vip_Room_Unpack
        follow 10
        away 40000
        follow 60 Vip_Leo_sick_heli
        follow 1500 Emma_on_Sick_Leo
        follow 60 level_10
        experience 800
        follow 120 level_12
        """)]
    [InlineData("level-12", """
        follow 60 kids_unlocked
        follow 10
        away 30000
        follow 300 level_14
        experience 3500
        follow 120 diagnose_xray_build
        follow 10
        away 30000
        follow 1800 positive_energy_text
        follow 60 level_15
        experience 2500
        follow 60 level_16
        experience 11000
        follow 120 bacteria_newspaper
        experience 10
        follow 60 level_19
        experience 6000
        follow 15000 bacteria_george_5
        follow 60 level_20
        """)]
    public void Players_who_follow_the_tutorial_learn_what_later_levels_bring(string record, string play)
    {
        var (code, _, errors) = RunPlayText($"{GetLoadRecordCommand(record)}{SmallGermanWindow}{play}");
        Assert.True(code == 0 && errors == "", errors);
    }

    /// <summary>
    /// Before following the tutorial at each step, the first player clicks and drags at random, and the second one does two randomly chosen
    /// things.
    /// </summary>
    [SideBySide]
    [InlineData("clumsy 300 45 rebel")]
    [InlineData("clumsy 600 30 2")]
    public void Players_who_ignore_the_tutorial_get_on_with_it_too(string player)
    {
        var (code, output, errors) = RunPlayText($"tutorial\nwait 1\n{player}");
        Assert.True(code == 0 && errors == "", errors + output);
    }

    [Fact]
    public void Random_players_continue_after_the_game_has_been_reloaded()
    {
        var (code, _, errors) = RunPlayText($"""
            {GetLoadRecordCommand("level-12")}wait 6
            service tables mute
            store
            wait 30
            service tables online
            tap ui AlertPopupController/Confirm
            rebel 20
            """);
        Assert.True(code == 0 && errors == "", errors);
    }

    /// <summary>
    /// The slow store asks for payment while the simulated player is following the tutorial. This must not be reported as a fault of the
    /// tutorial.
    /// </summary>
    [Fact]
    public void Players_who_pressed_a_price_before_the_lesson_are_not_led_to_the_till()
    {
        var (code, _, errors) = RunPlayText("""
            tutorial
            follow 1500 lab_intro_big
            wait 4
            tap ui Diamonds/Buy
            wait 2
            service store slow
            tap ui IAPShopUI/diamonds4
            follow 60 lab_intro_small
            """);
        Assert.True(code == 0 && errors == "", errors);
    }

    [Fact]
    public void Players_who_switch_the_guide_off_miss_nothing()
    {
        var (code, _, errors) = RunPlayText("""
            tutorial
            follow 60 build_doctor_text
            tap ui Settings
            wait 1
            tap ui SettingsPopup/Notifications
            wait 1
            tap ui TutorialSetting/Switch
            key Escape
            wait 1
            key Escape
            wait 1
            first-hour
            """);
        Assert.True(code == 0 && errors == "", errors);
    }

    /// <summary>Code that requests a path may get the answer at once or much later. People must not get stuck in either case.</summary>
    [SideBySide]
    [InlineData(7)]
    [InlineData(8)]
    public void Nobody_stops_for_good_however_fast_or_slow_the_answers_are(int seed)
    {
        const int checkCount = 6;
        var play = $"{GetLoadRecordCommand("level-12")}answers {seed}\nwait 200\n{string.Concat(Enumerable.Repeat("wait 60\nprint people\n", checkCount))}";
        var (code, output, errors) = RunPlayText(play);
        Assert.True(code == 0 && errors == "", errors);
        Assert.Equal(output, RunPlayText(play).Output);
        // The output has lines such as "3 Visitor (20,14) GoingToLook".
        var walkers = output.Split('\n').Where(static line => line.Contains(" Going", StringComparison.Ordinal))
            .GroupBy(static line => line[line.IndexOf('(')..]).ToList();
        Assert.NotEmpty(walkers);
        Assert.DoesNotContain(walkers, static place => place.Count() >= checkCount);
    }

    /// <summary>Anything that is still pending must not affect the hospital that is loaded next, whether it loads quickly or slowly.</summary>
    [SideBySide]
    [InlineData("tap tile 10 38\nwait 3\nservice tables slow\ntap ui PharmacyPopUpController/Board", "service all slow")]
    [InlineData("wait 117\ntap object 2xBedsRoom#1\nwait 1\ntap ui PatientCardController/Discharge", "service all slow")]
    [InlineData("tap ui Left/Quests\nwait 2\ntap ui Tabs/Calendar", "service all slow")]
    [InlineData("tap ui Diamonds/Buy\nwait 1\nservice store slow\ntap ui IAPShopUI/diamonds1/Price", "")]
    public void Loading_a_hospital_ends_everything_that_was_open(string opening, string services)
    {
        var (code, output, errors) = RunPlayText($"{GetLoadRecordCommand("level-12")}wait 3\n{opening}\nwait 1\n{services}\nload\nwait 60\nprint ui");
        Assert.True(code == 0 && errors == "", errors);
        Assert.Contains("MainUI", output);
        Assert.DoesNotContain("Fade", output);
    }

    [Fact]
    public void One_drag_asks_friends_for_help_with_all_exhausted_patches()
    {
        var (code, output, errors) = RunPlayText($"{GetLoadRecordCommand("tired-garden")}wait 2\ngarden help\nwait 2\nprint garden");
        Assert.True(code == 0 && errors == "", errors);
        Assert.Equal(4, output.Split("waitingForHelp").Length - 1);
    }

    [Fact]
    public void Playing_twice_a_day_brings_progress_every_day()
    {
        var (code, output, errors) = RunPlayText("seed 4\nwait 2\ndays 3");
        Assert.True(code == 0 && errors == "", errors);
        // The output has lines such as "2026-03-02: level 3, 120 coins, 8 cured by doctors, ..."
        var curedCounts = output.Split('\n').Where(static line => line.Contains(": level ", StringComparison.Ordinal))
            .Select(static day => int.Parse(day.Split(", ")[2].Split(' ')[0], System.Globalization.CultureInfo.InvariantCulture)).ToList();
        Assert.Equal(3, curedCounts.Count);
        Assert.Equal(curedCounts.Distinct().Order(), curedCounts);
        Assert.InRange(int.Parse(output.Split("level ")[^1].Split(',')[0], System.Globalization.CultureInfo.InvariantCulture), 6, 8);
    }

    [Fact]
    public void The_second_half_of_a_double_click_buys_nothing()
    {
        var (code, output, errors) = RunPlayText(GetLoadRecordCommand("level-32") + """
            furnish late-game
            wait 6
            tap ui Boosters
            wait 1
            tap ui "Booster 0/Buy"
            again 3
            wait 1
            print record DiamondAmount
            key Escape
            wait 1
            key Escape
            wait 1
            tap ui Boxes
            again 3
            wait 1
            tap ui "Tier 1/Now"
            again 3
            wait 1
            print record DiamondAmount
            key Escape
            wait 1
            tap object DripsLab#1
            again 3
            wait 1
            tap ui "Buy slot"
            again 4
            wait 1
            print record DiamondAmount
            key Escape
            wait 1
            tap ui Build
            wait 1
            tap ui "SubTab 2"
            wait 1
            tap ui Content/PearlCan
            again 1
            wait 1
            key Escape
            wait 1
            tap ui "Tab 3"
            wait 1
            tap ui "SubTab 2"
            wait 1
            tap ui Content/carousel_horse
            again 5
            wait 1
            key Escape
            wait 1
            print record DiamondAmount
            key Escape
            tap object 2xBedsRoom#2
            wait 2
            tap ui PatientCardController/Discharge
            again 5
            wait 3
            print day
            """);
        Assert.True(code == 0 && errors == "", errors);
        var lines = output.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal(["94", "92", "80", "80"], lines[..4]);
        Assert.EndsWith("0 sent home", lines[4].TrimEnd(), StringComparison.Ordinal);
    }

    [SideBySide]
    [InlineData("wait 1\njuggle 3", "line 2: there is no command \"juggle\"")]
    [InlineData("wait soon", "line 1: a number of seconds must be a number, not \"soon\"")]
    [InlineData("seed 7 8", "line 1: \"8\" is one word too many")]
    [InlineData("service store mute now\nservice store online", "line 1: \"now\" is one word too many")]
    [InlineData("# nothing there\ntap ui Nowhere/Button", "line 2: there is no visible \"Nowhere/Button\"")]
    [InlineData("until LevelUp 0.5", "line 1: \"LevelUp\" did not happen within 0.5 seconds")]
    [InlineData("follow 5", "line 1: there is no tutorial; the play needs the line \"tutorial\" at its beginning")]
    [InlineData("clumsy 1 1", "line 1: there is no tutorial; the play needs the line \"tutorial\" at its beginning")]
    public void A_play_that_fails_names_the_line_and_the_reason(string text, string reason)
    {
        var (code, _, errors) = RunPlayText(text);
        Assert.Equal(1, code);
        Assert.EndsWith($", {reason}", errors.Trim());
    }

    [Fact]
    public void A_play_that_would_end_the_program_does_not_end_the_others()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            // A TimeSpan can't hold this many days, so the play can't even be prepared.
            File.WriteAllText(Path.Combine(folder.FullName, "impossible.play"), "running 2000000000");
            var (_, _, errors) = RunProgram(["answers", folder.FullName, "3"]);
            Assert.EndsWith("3 runs, 3 failed", errors.Trim(), StringComparison.Ordinal);
        }
        finally { folder.Delete(recursive: true); }
    }

    static string GetLoadRecordCommand(string name) => $"record \"{Path.Combine(Folder, "records", name + ".json")}\"\n";

    static (int Code, string Output, string Errors) RunPlayText(string play)
    {
        var file = Path.GetTempFileName();
        try
        {
            File.WriteAllText(file, play);
            return RunPlay(file);
        }
        finally { File.Delete(file); }
    }

    static readonly PlayRunner?[] runners = new PlayRunner?[2];

    static PlayRunner GetRunner(int index)
    {
        lock (runners) return runners[index] is { HasExited: false } runner ? runner : runners[index] = new PlayRunner();
    }

    /// <param name="runnerIndex">Which of the two <see cref="runners"/> runs the play. The result must not depend on it.</param>
    static (int Code, string Output, string Errors) RunPlay(string play, bool rebuilds = false, int runnerIndex = 0, int? delaySeed = null)
    {
        var runner = GetRunner(runnerIndex);
        if (runner.Play(play, rebuilds, delaySeed) is { } report) return (report.Code, report.Output, report.Errors + runner.Errors);
        // One of the plays has ended the shared program. Each of them is run again alone to find out which one it was.
        List<string> arguments = ["play", play];
        if (rebuilds) arguments.Add("--rebuild");
        if (delaySeed is { } seed) arguments.AddRange(["--answers", $"{seed}"]);
        var (code, output, errors) = RunProgram([.. arguments]);
        return code != 0 ? (code, output, errors) : (1, output, $"This play succeeds alone, but beside others the program ended: {runner.Errors}");
    }

    internal static (int Code, string Output, string Errors) RunProgram(string[] arguments) => RunProgram(CreateStartInfo(arguments));

    internal static (int Code, string Output, string Errors) RunProgram(ProcessStartInfo start)
    {
        using var program = Process.Start(start)!;
        var errors = program.StandardError.ReadToEndAsync();
        var output = program.StandardOutput.ReadToEnd();
        program.WaitForExit();
        return (program.ExitCode, output, errors.Result);
    }

    internal static ProcessStartInfo CreateStartInfo(params string[] arguments) => new("dotnet", [Path.Combine(Folder, "Wendmoor.dll"), .. arguments])
    {
        RedirectStandardOutput = true,
        RedirectStandardError = true,
        // Profile-guided optimisation only pays off in longer sessions. Without it, plays take up to a quarter less processor time.
        Environment = { ["DOTNET_TieredPGO"] = "0" },
    };
}
