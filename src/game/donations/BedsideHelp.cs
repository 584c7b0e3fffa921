using Wendmoor.Platform.Plays;

namespace Wendmoor.Donations;

/// <summary>Lets friends bring medicines that patients in bed need.</summary>
public sealed class BedsideHelp : Feature
{
    readonly TreatmentRoomHelpSynchronizer record = new();
    readonly TreatmentHelpAPI api;
    Bedside bedside = new();

    /// <summary>The patients whose list of helpers still has to be shown to the player. <c>thanked</c> is the patient whose list was shown last.</summary>
    readonly HashSet<HospitalCharacterInfo> helped = [];
    HospitalCharacterInfo? thanked;

    public BedsideHelp() => api = new(this);

    /// <summary>The controller that asks for help with the player's own patients.</summary>
    public TreatmentRoomHelpController Asking => field ??= new(this, bedside, api, record);

    /// <summary>The controller that helps with other players' patients.</summary>
    public TreatmentRoomHelpProviderController Provider => field ??= new(bedside, api);

    public override void Enter(SceneObject scene)
    {
        bedside = scene.Get<HospitalReferenceHolder>()!.Bedside;
        bedside.OnCard.Add(place => new HelpRequestPanelView(place, Asking, TellFriends).Show);
        bedside.AskFriends = who => TreatmentRoomHelpController.IsForFriends(who) && !who.HelpRequested ? () => Ask(who) : null;
        bedside.MayAskFriends = () => Asking.AvailableRequests > 0;
        bedside.HelpFor = who => VisitingController.Visiting ? Provider.HelpFor(who)
            : !who.HelpRequested
                ? HelpStatus.None
                : Asking.GetRequestForPatient(who) is { IsComplete: true } ? HelpStatus.HelpRequestFulfilled : HelpStatus.HelpRequested;
        helped.Clear();
        bedside.ThanksArePending = who =>
            helped.Contains(who) || who == thanked && UIController.Current?.KnownPopup<TreatmentHelpSummaryUI>() is { IsVisible: true };
        bedside.VisitorCame = who => BaseGameState.Display.Show(hub => Help(hub, who));
        NotificationCenter.Instance.PatientCuredInPatientCard.Notification += Left;
    }

    public override void Leave() => NotificationCenter.Instance.PatientCuredInPatientCard.Notification -= Left;

    void Ask(HospitalCharacterInfo who)
    {
        if (Asking.RequestHelp(who)) TellFriends(who);
    }

    /// <summary>Lets the player choose friends who are notified immediately. All others have to notice the request themselves.</summary>
    void TellFriends(HospitalCharacterInfo who)
    {
        if (Asking.GetFriendsForPushPopup() is { Count: > 0 } friends)
            BaseGameState.Display.Show(hub => hub.Popup<TreatmentSendPushesUI>().Open(friends, chosen => Asking.Push(who, chosen)));
    }

    void Help(BaseUIController hub, HospitalCharacterInfo? who)
    {
        if (who is null ? Provider.GetPatientsWithRequiredHelp().Count > 0 : Provider.HelpFor(who) != HelpStatus.None)
            hub.Popup<TreatmentDonateUI>().Open(who);
    }

    void Left(PatientCuredInPatientCardEventArgs left)
    {
        if (VisitingController.Visiting || left.patient is not BedPatientAI patient || Asking.PatientLeft(patient.Info) is not { Count: > 0 } helpers) return;
        if (BundleManager.IsTreatmentHelpSummaryPopupEnabled()) Thank(patient.Info, helpers);
    }

    void Thank(HospitalCharacterInfo who, IReadOnlyList<TreatmentProviderInfo> helpers)
    {
        helped.Add(who);
        _ = BindCards(helpers);
        Run(HospitalUIController.Surprise(hub => hub.Popup<TreatmentHelpSummaryUI>().Open(helpers, () => helped.Remove(thanked = who))), realTime: true);
    }

    static async Task BindCards(IReadOnlyList<TreatmentProviderInfo> helpers)
    {
        try
        {
            FriendsController.BindSavesToFollowers(helpers, await PublicSaveConnector.BatchGetAsync([.. helpers.Select(static helper => helper.GetSaveID()!)]));
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"The helpers' cards can't be fetched now: {failure.GetBaseException().Message}");
        }
    }

    public override IEnumerable<Habit> Habits => [new WardNeighbours(bedside)];

    public override IEnumerable<Reminder> Reminders =>
        TreatmentRoomHelpController.HasTreatmentRoomHelpFeatureMinLevel && Asking is { AvailableRequests: 0, NextRequestTime: > 0 and var seconds }
        ? [new(ReminderPlace.TreatmentHelp, seconds, ReminderKind.PatientHelpRequest)] : [];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => SampleHelp.All;

    public override void Teach(PlayVocabulary plays) => HelpPlays.Teach(plays, this);

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>Always true, because visitors see which patients are waiting for help.</summary>
    public override bool IsSeenByVisitors => true;

    public override void Read(Arrival arrival)
    {
        if (!arrival.IsMoveIn) return;
        record.LoadFromString(arrival.Save.TreatmentHelp);
        api.Load(arrival.Save);
    }

    public override void ReadLast(Arrival arrival)
    {
        Provider.Initialize(arrival.IsVisit ? arrival.Save.ID : null);
        if (arrival.IsVisit) Asking.Rest(); else Asking.Initialize(arrival.IsReturn);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.TreatmentHelp, WriteOnVisit)];

    public override void WriteOnVisit(Save save)
    {
        save.TreatmentHelp = record.SaveToString();
        api.Save(save);
    }
}
