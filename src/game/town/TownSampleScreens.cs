namespace Wendmoor.TownEvents;

/// <summary>The screens of the town's events with made-up content, for developers.</summary>
static class TownSampleScreens
{
    static readonly string[] names = ["Larkspur Lodge", "Haus Lindenblick", "Marigold Cottage", "Otters Rest", "Villa Morgenrot",
        "Pebble Bay", "Tin Roof Infirmary", "Apfelgarten", "Copper Kettle", "Snowdrop Square"];

    public static IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("event-centre", static hub => OpenEventCentre(hub, EventCenterPopupInitializer.ThisWeek)),
        ("event-ranking", static hub => OpenEventCentre(hub, EventCenterPopupInitializer.Ranking)),
        ("event-last", static hub => OpenEventCentre(hub, EventCenterPopupInitializer.LastWeek)),
        ("special-day", static hub => ShowSpecialDay(hub, "GOOD_NEIGHBOURS", "SpecialDay(neighbours)", infoNumbers: [1, 8, 13, 20])),
        ("special-day-full", static hub => ShowSpecialDay(hub, "GREAT_WASH", "SpecialDay(wash)", infoNumbers: [2, 5, 13, 14, 22, 29])),
        ("special-day-one", static hub => ShowSpecialDay(hub, "GENEROUS_WEDNESDAY", "SpecialDay(generous)", infoNumbers: [27])),
        ("event-ended", static hub => hub.Popup<EventEndedPopup>().ShowSample(GetSampleEvent(week: 0))),
    ];

    internal static GlobalEventData GetSampleEvent(int week) => new(Content.Read<Dictionary<string, GlobalEventsConfigModel>>("services/town-events.json")["townEvents"]
        .Events[week], Engine.Current.Clock.Now.UtcDateTime.Date);

    static void OpenEventCentre(BaseUIController hub, int tab)
    {
        var popup = hub.Popup<EventCenterPopupUI>();
        popup.Show();
        popup.Fill(CreateData(tab));
        popup.SetTimeLeft(3 * 86400 + 6 * 3600);
    }

    static void ShowSpecialDay(BaseUIController hub, string name, string picture, int[] infoNumbers)
    {
        var popup = hub.Popup<EventCenterPopupUI>();
        popup.Show();
        popup.Fill(CreateData(EventCenterPopupInitializer.SpecialDays) with
        {
            isBookmarkInteractable = [true, true, true, true],
            standardEventPanelData = new("EVENTS/" + name, picture, timeLeft: 30 * 3600,
                [.. infoNumbers.Select(static number => $"EVENTS/EVENT_INFO_{number}")]),
        });
    }

    static EventCenterPopupData CreateData(int tab)
    {
        var eventData = GetSampleEvent(week: 0);
        var lastEvent = GetSampleEvent(week: 1);
        string?[] prizePictures = [.. eventData.PrizesForRanking.Select(static text => GlobalEventRewardModel.Parse(text).Picture)];
        GELeaderboardEntryData[] rows = [.. Enumerable.Range(0, 7).Select(index => CreateRow(index, prizePictures))];
        var ranking = new GELeaderboardPanelData(rows, EventPictures.GetItemPicture(eventData), isFriendsToggleOn: false, static _ => { });
        var lastEventData = new GELastEventPanelData(lastEvent, rows, EventPictures.GetItemPicture(lastEvent), rows[4], static () => { });
        var sample = GlobalEvent.Create(eventData)!;
        GoalStep[] steps = [.. Enumerable.Range(0, eventData.PersonalGoals.Count)
            .Select(goal => new GoalStep(sample.GetRequiredTotal(goal), sample.GetGoalReward(goal)?.Picture, sample.GetGoalReward(goal)?.Amount ?? 1))];
        return new()
        {
            currentTab = tab, bookmarksActions = [null, null, null, null], isBookmarkInteractable = [true, true, true, false],
            personalPanelData = tab == EventCenterPopupInitializer.ThisWeek
                ? new(eventData, unlockLevel: 0, progress: 42, previousGoalTotal: 0, steps,
                    new(EventPictures.GetItemPicture(eventData), "EVENTS/HOW_MEDICINE", sample.GetContributionReward, availableAmount: 14, static _ => { }),
                    ranking, lastEventData)
                : null,
            leaderboardPanelData = tab == EventCenterPopupInitializer.Ranking ? ranking : null,
            lastEventPanelData = tab == EventCenterPopupInitializer.LastWeek ? lastEventData : null,
        };
    }

    static GELeaderboardEntryData CreateRow(int index, string?[] prizePictures)
    {
        var contributor = new Contributor(index == 4 ? CognitoEntry.SaveID ?? "you" : $"sample {index}", 212 / (index + 1));
        contributor.SetSave(new PublicSaveModel { SaveID = contributor.SaveID!, Name = names[index % names.Length], Level = 5 + index });
        int? prize = index switch { 0 => 0, < 5 => 1, < 15 => 2, _ => 3 };
        return new(rank: index + 1, contributor, prize, prizePictures[prize.Value], static () => { });
    }
}
