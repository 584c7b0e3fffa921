using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Events;
using Wendmoor.Platform.World;

namespace Wendmoor.TownEvents;

/// <summary>
/// The town's stand in front of the hospital, with a jar that fills up during the week. It glitters if there is something new, such as a prize or
/// an event that the player hasn't seen yet. A tap opens the event centre or the prize.
/// </summary>
public sealed class GameEventsStandObject : SuperObjectWithVisiting
{
    static readonly ParticleStyle TwinkleStyle =
        ParticleEffects.Sparkles with { ParticlesPerSecond = 4, SpawnRadius = 1.1f, Speed = new(0.1f, 0.3f), IsInFront = true };

    Particles twinkleParticles = null!;
    (Colour, int) shownModel;
    string? estimatedEventID;
    GlobalEventContributionCounterFaked? totalEstimate;

    /// <summary>
    /// An estimate of what the whole town has contributed to the current or most recent event; null if the stand hasn't shown any event yet.
    /// </summary>
    internal int? TownTotal => totalEstimate?.CurrentContribution;

    protected override void OnCreated()
    {
        twinkleParticles = new SceneObject("Twinkle", Object) { Position = new Vector3(0, 2.2f, -0.2f) }.Add(new Particles(TwinkleStyle));
        twinkleParticles.Stop();
        StartRoutine(RefreshRegularly());
    }

    IEnumerator<float> RefreshRegularly()
    {
        while (true)
        {
            Refresh();
            yield return Routines.Seconds(StandSettings.Current.IntervalDuration);
        }
    }

    /// <summary>Updates the jar on the stand. In the player's own hospital, the stand also glitters if there is news.</summary>
    public void Refresh()
    {
        var eventData = GlobalEventController.IsGlobalEventActive && GlobalEventController.HasRequiredLevel
            ? GlobalEventParser.Instance.CurrentGlobalEventConfig : null;
        // Only change the model if necessary, because each change redraws this part of the map.
        var newModel = (EventColours.Get(eventData?.OtherParameters?.MainActivitySprite ?? "").Colour, FillStep: eventData is null ? 0 : GetFillStep(eventData));
        if (newModel != shownModel && Get<StillModel>() is { } model) model.Shape = EventStand.Build(newModel.Colour, newModel.FillStep);
        shownModel = newModel;
        var record = GlobalEventSynchronizer.Instance;
        var hasNews = !visitingMode && (record.GetGlobalEventRewardForReloadSpawn().Count > 0 || eventData is not null && !record.HasSeenEvent
            || GameEventsStandController.HasNewSpecialDay);
        if (hasNews == twinkleParticles.IsEmitting) return;
        if (hasNews) twinkleParticles.Play(); else twinkleParticles.Stop();
    }

    /// <summary>Returns how full the jar is, from 0 to <see cref="EventStand.FillSteps"/>. This is based on an estimate of the whole town's score.</summary>
    int GetFillStep(GlobalEventData eventData)
    {
        const float NoiseFactor = 1.06f;
        var goal = eventData.PersonalGoals.Max();
        if (estimatedEventID != eventData.Id)
        {
            estimatedEventID = eventData.Id;
            totalEstimate = new((int)(eventData.End - eventData.Start).TotalSeconds, goal, (int)MathF.Ceiling(goal * NoiseFactor));
        }
        totalEstimate!.Update(GlobalEventController.GetCurrentGlobalEventTimeTillEnd, GlobalEventController.currentGlobalEvent?.personalProgress ?? 0);
        return (int)MathF.Round(Math.Min(1, totalEstimate.CurrentContribution / (float)goal) * EventStand.FillSteps);
    }

    protected override void OnClick() => BaseGameState.Display.Show(hub =>
    {
        if (hub.IsDrawerOpen) { hub.CloseDrawers(); return; }
        // Players whose level is too low for the town's event may still be able to take part in a special day.
        var isForSpecialDay = StandardEventConfig.CanPlayerParticipateInAnyEvent()
            && !(GlobalEventController.IsGlobalEventActive && GlobalEventController.HasRequiredLevel);
        Open(hub, isForSpecialDay ? EventCenterPopupInitializer.SpecialDays : EventCenterPopupInitializer.ThisWeek);
    });

    /// <summary>Opens the event centre, or the popup with a prize if one hasn't been claimed yet.</summary>
    internal void Open(BaseUIController hub, int tab)
    {
        if (!hub.Popup<EventEndedPopup>().Open())
        {
            hub.Popup<EventCenterPopupUI>().Open(AllFeatures.Get<TownEventsFeature>().Events, tab);
            if (tab == EventCenterPopupInitializer.ThisWeek) GlobalEventSynchronizer.Instance.HasSeenEvent = true;
        }
        Refresh();
    }
}
