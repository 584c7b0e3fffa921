namespace Wendmoor.TownEvents;

/// <summary>The town's screens with made-up content.</summary>
static class SampleTown
{
    public static IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("event-centre", static hub => Open(hub, EventCenterPopupInitializer.ThisWeek)),
        ("event-ranking", static hub => Open(hub, EventCenterPopupInitializer.Ranking)),
        ("event-last", static hub => Open(hub, EventCenterPopupInitializer.LastWeek)),
        ("event-ended", static hub => hub.Popup<EventEndedPopup>().ShowSample()),
    ];

    static void Open(BaseUIController hub, int tab) => hub.Popup<EventCenterPopupUI>().Open(AllFeatures.Of<Town>().Events, tab);
}
