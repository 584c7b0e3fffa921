using System.Diagnostics;
using Wendmoor.TownEvents;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests.TownEvents;

/// <summary>The items that a town event places on the player's land, and the stand that explains them.</summary>
[Collection(nameof(MeasuredAlone))]
public sealed class LandTests
{
    const int Most = 8, Interval = 240;

    /// <summary>Creates a hospital in a week whose event places items on the land, or in another week.</summary>
    static GlobalEventController Begin(int level = 12, int week = 2)
    {
        var row = Content.Read<Dictionary<string, GlobalEventsConfigModel>>("services/town-events.json")["townEvents"];
        // In the calendar, another event runs in this week. So the requested one is used for all weeks.
        foreach (var one in row.Events) (one.Type, one.OtherParams) = (row.Events[week].Type, row.Events[week].OtherParams);
        GameState.Get().hospitalLevel = level;
        GlobalEventParser.Instance.Load(row);
        var town = new GlobalEventController { IsReady = true };
        town.Enter();
        town.Install();
        return town;
    }

    [Fact]
    public void What_is_picked_up_counts_once_and_comes_back()
    {
        using var hospital = new TestHospital();
        Begin();
        var (land, cause) = (new GlobalEventChestsManager(), (CollectOnMapActivityGlobalEvent)GlobalEventController.currentGlobalEvent!);
        land.Initialize(hospital.Map);
        Assert.Equal(Most, land.Found.Count());
        Assert.Equal(Most, land.Found.Select(static found => found.Position).Distinct().Count());

        var first = land.Found.First();
        first.Get<SuperObject>()!.Clicked();
        land.Take(first);
        Assert.Equal((Most - 1, 1), (land.Found.Count(), cause.personalProgress));
        hospital.Play(Interval + 1);
        Assert.Equal(Most, land.Found.Count());
        hospital.Play(Interval + 1);
        Assert.Equal(Most, land.Found.Count());

        foreach (var found in land.Found.ToArray()) land.Take(found);
        // A new level doesn't place any items, but a reloaded hospital does.
        land.Refresh(hospital.Map);
        Assert.Empty(land.Found);
        land.Initialize(hospital.Map);
        Assert.Equal((Most, Most + 1), (land.Found.Count(), cause.personalProgress));
        land.Initialize(null);
        Assert.Empty(land.Found);
        Assert.Empty(hospital.Map.TreasureSpots.OccupiedSpots);
    }

    [Fact]
    public void Nothing_lies_there_for_who_is_too_new()
    {
        using var hospital = new TestHospital();
        Begin(level: 7);
        var land = new GlobalEventChestsManager();
        land.Initialize(hospital.Map);
        Assert.Empty(land.Found);
        GameState.Get().hospitalLevel = 8;
        land.Refresh(hospital.Map);
        Assert.Equal(Most, land.Found.Count());
    }

    [Fact]
    public void What_is_chosen_to_be_brought_counts_once_and_not_after_an_answer_from_outside()
    {
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.MakeHospital();
        var town = Begin(week: 0);
        GameState.Get().AddResource(MedicineRef.Get("Syrop(1)"), 9, canExceedLimit: true, EconomySource.Tutorial);
        var popup = UIController.get.Popup<EventCenterPopupUI>();
        string Chosen() => ((Label)hospital.Engine.Ui.Find("Chosen")!).Text;

        popup.Open(town);
        hospital.Play(1);
        hospital.Click("More", 3);
        hospital.Click("Bring now");
        Assert.Equal((3, "x0"), (GlobalEventController.currentGlobalEvent!.personalProgress, Chosen()));

        hospital.Click("More", 2);
        Assert.Equal("x2", Chosen());
        popup.Get<EventCenterPopupInitializer>()!.ReinitializeWhileOpened();
        Assert.Equal("x0", Chosen());
    }

    [Fact]
    public void Nobody_waits_for_what_another_window_has_taken_out_of_the_hand()
    {
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.MakeHospital();
        var town = Begin(week: 0);
        GameState.Get().AddResource(MedicineRef.Get("Syrop(1)"), 9, canExceedLimit: true, EconomySource.Tutorial);
        UIController.get.Popup<EventCenterPopupUI>().Open(town);
        hospital.Play(1);
        var (ui, input) = (hospital.Engine.Ui, hospital.Engine.Input);
        input.MovePointer(ui.ToPixels(ui.Find("Well/Hand")!.Area.Centre));
        hospital.Play(0.1f);
        input.Press(MouseButton.Left);
        hospital.Play(0.1f);
        input.MovePointer(ui.ToPixels(ui.Find("Hamster")!.Area.Centre));
        hospital.Play(0.1f);
        Assert.NotNull(ui.Find("Glow"));
        input.ReleaseAll();
        hospital.Play(0.1f);
        Assert.Null(ui.Find("Glow"));
    }

    [Theory]
    [InlineData(0, 0, "")]
    [InlineData(7, 0, "You 7")]
    [InlineData(7, 2, "Hospital 2 20, Hospital 1 10, You 7")]
    [InlineData(7, 3, "You 7")]     // the others are on the podium
    public void Nobody_is_called_idle_who_stands_on_the_podium(int own, int others, string listed)
    {
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.MakeHospital();
        var town = Begin(week: 0);
        var id = GlobalEventController.currentGlobalEvent!.id;
        Answer(CloudTables.SaveAll([.. Enumerable.Range(1, others).Select(i => new ContributorModel { EventID = id, SaveID = $"player {i}", amount = 10 * i })]));
        Answer(PublicSaveConnector.SaveAllAsync(
            [.. Enumerable.Range(1, others).Select(static i => new PublicSaveModel { SaveID = $"player {i}", Name = $"Hospital {i}", Level = 9 })]));
        GameState.Get().AddResource(MedicineRef.Get("Syrop(1)"), 9, canExceedLimit: true, EconomySource.Tutorial);
        town.Contribute(own);

        UIController.get.Popup<EventCenterPopupUI>().Open(town);
        hospital.Play(1);
        IEnumerable<string> Column(string name) => hospital.Engine.Ui.FindAll($"List/Entry/{name}").OfType<Label>().Select(static label => label.Text);
        Assert.Equal(listed, string.Join(", ", Column("Name").Zip(Column("Score"), static (who, score) => $"{who} {score}")));
        Assert.Equal(listed.Length == 0, hospital.Engine.Ui.Find("Nobody") is not null);
    }

    [Fact]
    public void The_event_centre_opens_at_once_however_many_take_part()
    {
        const int Everybody = 150;
        using var hospital = new TestHospital();
        CognitoEntry.SaveID = "me";
        UIController.MakeHospital();
        var town = Begin();
        var id = GlobalEventController.currentGlobalEvent!.id;
        // The best player has no card.
        Answer(
            CloudTables.SaveAll([.. Enumerable.Range(0, Everybody + 1)
                .Select(i => new ContributorModel { EventID = id, SaveID = $"player {i}", amount = i })]));
        Answer(PublicSaveConnector.SaveAllAsync(
            [.. Enumerable.Range(0, Everybody).Select(static i => new PublicSaveModel { SaveID = $"player {i}", Name = $"Hospital {i}", Level = 9 })]));
        Answer(town.GetRanking(friendsOnly: false));

        var popup = UIController.get.Popup<EventCenterPopupUI>();
        var tries = new List<double>();
        // Other programs may be running, so it is only too slow if every attempt takes longer.
        while (tries.Count < 40 && (tries.Count == 0 || tries[^1] >= 66))
        {
            var start = Stopwatch.GetTimestamp();
            popup.Open(town, EventCenterPopupInitializer.Ranking);
            hospital.Engine.Step();
            hospital.Engine.Step();
            tries.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            Assert.True(popup.IsVisible);
            hospital.Play(1);
            string[] names = [.. hospital.Engine.Ui.FindAll("Entry/Name").OfType<Label>().Select(static name => name.Text)];
            Assert.Contains("Hospital 149", names);
            Assert.DoesNotContain(Texts.Get("GAME_NAME"), names);
            popup.Exit();
            hospital.Play(1);
        }
        Assert.True(tries[^1] < 66, $"It took {tries.Min():0} ms at least, the first time {tries[0]:0}.");
    }
}
