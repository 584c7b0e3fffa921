using Wendmoor.Donations;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;
using Wendmoor.Wards;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Donations;

public sealed class DonationTests : FullGameTest
{
    const long PatientId = 1772731454700;

    /// <summary>A ward with one patient, who needs three syrups and a balm.</summary>
    const string SavedWard = "2xBedsRoom$(35,29)/South/working/null;2?0.00%9000.00?OccupiedBed%WaitForPatientSpawn?(38,30)!0!None!False!-1!"
        + "False*0.00*50*70*True*False*False*False*Syrop(1)#3*Balm(0)#1@False*0@1.06*0.59@1772731454700@False!IB^1*0*1*False*0*24*NAME_MALE_1_5*SURNAME_1_18*2*4*2*5*14*2";

    static readonly MedicineRef syrup = new(MedicineType.Syrop, 1), balm = new(MedicineType.Balm, 0);

    static readonly TestClock clock = new();

    static TreatmentHelpFeature Help => AllFeatures.Get<TreatmentHelpFeature>();
    static GameState Player => GameState.Get();
    static HospitalCharacterInfo? Patient =>
        ReferenceHolder.GetHospital()!.BedPatientHooks.GetPatients().FirstOrDefault(static patient => patient.ID == PatientId);
    static List<TreatmentHelpPackage> LoadRequests(string owner) => WaitFor(TreatmentHelpAPI.DownloadRequests(owner));

    static Save CreateSave() => CreateSave(id: null);

    static Save CreateSave(string? id)
    {
        var record = SaveLoadController.GenerateDefaultSave();
        record.ID = id;
        record.HospitalName = "Willow Hill";
        record.Level = 12;
        record.ClinicObjectsData = [SavedWard];
        return record;
    }

    static int CountFlyingGifts() => Engine.Current.Ui.Toasts.Children.Count(static element => element.Name == "Gift");

    static void StoreDonation(string owner, string helper, long id, MedicineRef medicine, int amount, long patientId = PatientId) =>
        WaitFor(CloudTables.Save(TreatmentRoomHelpMapper.Map(new TreatmentHelpCure(id, patientId, owner, new(medicine, amount), helper))));

    [Fact]
    public void Friends_donate_missing_medicines_and_are_remembered()
    {
        RunGame(static () =>
        {
            var patient = Patient!;
            var me = CognitoEntry.SaveID!;
            var requester = Help.Requester;
            Assert.Equal((3, true, false), (requester.AvailableRequests, requester.RequestHelp(patient), requester.RequestHelp(patient)));
            // Friends who have just been notified aren't offered again.
            FriendsDataZipper.InGameFriends = static () => [new BaseUserModel("anna"), new BaseUserModel("bert")];
            FriendsDataZipper.ZipFbInGameFriends();
            requester.NotifyFriends(patient, ["anna"]);
            Assert.Equal("bert", Assert.Single(requester.GetFriendsForPushPopup()).GetSaveID());
            WaitUntil(() => LoadRequests(me).Count == 1 && WaitFor(PublicSaveConnector.LoadAsync(me)) is { TreatmentHelp: true });
            Assert.Equal((2, 3), (requester.AvailableRequests, LoadRequests(me)[0].MedicinesGoals[0].amount));
            Assert.Equal(HelpStatus.HelpRequested, ReferenceHolder.GetHospital()!.BedPatientHooks.GetHelpStatus(patient));
            StoreDonation(me, "anna", id: 1, syrup, amount: 2);
            StoreDonation(me, "bert", id: 2, syrup, amount: 4);
            StoreDonation(me, "carl", id: 4, balm, amount: 1);
            StoreDonation(me, "", id: 3, balm, amount: -5);
        }, createSave: CreateSave);
        RunGame(static () =>
        {
            // The request and the donations are still there after the game has been killed. Medicines beyond the requested amount aren't counted.
            WaitUntil(static () => Patient!.HelpedMedicines.Count > 0);
            Assert.Equal((3, HelpStatus.HelpRequestFulfilled),
                (Patient!.HelpedMedicines[syrup], ReferenceHolder.GetHospital()!.BedPatientHooks.GetHelpStatus(Patient!)));
            Assert.Equal(["anna", "bert", "carl"], LastHelpersSynchronizer.Instance.SaveToString().Order());
            Player.AddResource(syrup, 2, canExceedLimit: true, EconomySource.DebugCheats);
            var patient = Patient!;
            var bedPatientHooks = ReferenceHolder.GetHospital()!.BedPatientHooks;
            Assert.True(HospitalAreasMapController.HospitalMap!.hospitalBedController.Beds.First(static bed => bed.Info?.ID == PatientId).Cure());
            Assert.Equal((2, 0), (Player.GetCureCount(syrup), Player.GetCureCount(balm)));
            // The list of this patient's helpers still has to be shown. The other patient had no helpers.
            Assert.Equal((true, false), (bedPatientHooks.AreThanksPending(patient), bedPatientHooks.AreThanksPending(new SceneObject("Another").Add(new HospitalCharacterInfo()))));
            WaitUntil(static () => LoadRequests(CognitoEntry.SaveID!).Count == 0 && !Player.HasAnyTreatmentRoomHelpRequests);
            WaitUntil(() =>
            {
                Assert.True(bedPatientHooks.AreThanksPending(patient));
                return UIController.get.FindPopup<TreatmentHelpSummaryUI>() is { IsVisible: true };
            });
            Assert.True(bedPatientHooks.AreThanksPending(patient));
            Step(60);
            Assert.Equal(0, CountFlyingGifts());
            UIController.get.Popup<TreatmentHelpSummaryUI>().Exit();
            Assert.False(bedPatientHooks.AreThanksPending(patient));
            WaitUntil(static () => CountFlyingGifts() > 0);
        });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Friends_can_be_asked_again_if_a_germ_arrives_after_their_medicines(bool haveBroughtEverything) => RunGame(() =>
    {
        var me = CognitoEntry.SaveID!;
        var antidote = new MedicineRef(MedicineType.Bacteria, 0);
        Assert.True(Help.Requester.RequestHelp(Patient!));
        Help.Requester.NotifyFriends(Patient!, ["bert"]);
        StoreDonation(me, "anna", id: 1, syrup, amount: 3);
        if (haveBroughtEverything) StoreDonation(me, "anna", id: 2, balm, amount: 1);
        WaitUntil(() => Patient!.HelpedMedicines.Count == (haveBroughtEverything ? 2 : 1));
        Assert.False(Help.Requester.RequestHelp(Patient!));
        Patient!.InfectByDisease(antidote.Entry, diseasesAmount: 1);
        // The new request can't be sent at first. The tables still contain the old one when they are read again.
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Assert.True(Help.Requester.RequestHelp(Patient!));
        Step(60);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        WaitUntil(() =>
        {
            Assert.True(Help.Requester.IsHelpRequested(Patient!));
            return LoadRequests(me).Single().Includes(antidote);
        });
        Assert.Equal(["bert"], LoadRequests(me).Single().FriendsSavesIDs);
        if (!haveBroughtEverything) StoreDonation(me, "bert", id: 2, balm, amount: 1);
        StoreDonation(me, "bert", id: 3, antidote, amount: 1);
        WaitUntil(static () => Patient!.CheckCurePosible(out _));
    }, createSave: CreateSave);

    [Fact]
    public void Nobody_hears_of_medicines_that_have_already_cured_the_patient() => RunGame(static () =>
    {
        var me = CognitoEntry.SaveID!;
        WaitFor(CloudTables.Save(new PublicSaveModel { SaveID = "anna", Name = "Willow Hill" }));
        Assert.True(Help.Requester.RequestHelp(Patient!));
        // While the card is open, no news is shown.
        var beds = HospitalAreasMapController.HospitalMap!.hospitalBedController.Beds;
        UIController.getHospital!.PatientCard.Open(beds.First(static bed => bed.Info?.ID == PatientId));
        StoreDonation(me, "anna", id: 1, syrup, amount: 3);
        StoreDonation(me, "anna", id: 2, balm, amount: 1);
        WaitUntil(static () => Patient!.CheckCurePosible(out _));
        Step(30);
        UIController.getHospital!.PatientCard.CurePatient();
        WaitUntil(static () =>
        {
            Assert.Null(MessageController.instance!.lastMessage);
            return UIController.get.FindPopup<TreatmentHelpSummaryUI>() is { IsVisible: true };
        });
    }, createSave: CreateSave);

    [Theory]
    [InlineData(0, ServiceState.Online)]
    [InlineData(4, ServiceState.Online)]
    [InlineData(40, ServiceState.Slow)]
    [InlineData(90, ServiceState.Failing)]
    public void A_donation_leaves_the_stock_and_arrives_only_once_whenever_the_game_is_killed(int steps, ServiceState tables)
    {
        RunGame(() =>
        {
            // Two of the host's patients have the same id, but there is only one request for help.
            var host = CreateSave("host");
            host.ClinicObjectsData = [SavedWard, SavedWard];
            WaitFor(SaveConnector.SaveAsync(host));
            WaitFor(CloudTables.Save(new TreatmentHelpPackageModel { SaveID = "host", PatientID = PatientId, UnparsedMedicinesGoals = "Syrop(1),3;Balm(0),1;" }));
            Player.AddResource(syrup, 5, canExceedLimit: true, EconomySource.DebugCheats);
            // The player also asks for help with one of their own patients, who has the same id as two of the host's patients.
            Assert.True(Help.Requester.RequestHelp(Patient!));
            WaitUntil(static () => LoadRequests(CognitoEntry.SaveID!).Count == 1);
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
            VisitingController.Instance.Visit("host", OpenPharmacy: false);
            WaitUntil(static () => VisitingController.Visiting && Help.Provider.GetPatientsWithRequiredHelp().Count == 1);
            var patient = Patient!;
            var experience = Player.ExperienceAmount;
            MedicineChoice[] choices = [.. Help.Provider.GetRequestedMedicineInfosForPatient(patient).Select(static need => new MedicineChoice(need))];
            foreach (var medicineChoice in choices)
                while (medicineChoice.IncreaseDonation(Player.GetCureCount(medicineChoice.Need.med))) { }
            OutsideServices.Current.Tables.State = tables;
            Assert.Equal((true, false), (Help.Provider.SendHelp(patient, choices), Help.Provider.SendHelp(patient, choices)));
            Assert.Equal((2, true), (Player.GetCureCount(syrup), Player.ExperienceAmount > experience));
            Step(steps);
        }, createSave: CreateSave);
        RunGame(static () =>
        {
            WaitUntil(static () => Player.GetCureCount(syrup) + LoadRequests("host")[0].GetDonatedAmount(syrup) == 5);
            Step(400);
            Assert.Equal(5, Player.GetCureCount(syrup) + LoadRequests("host")[0].GetDonatedAmount(syrup));
            Assert.DoesNotContain(LoadRequests(CognitoEntry.SaveID!).Single().Helpers, static cure => cure.HelperSaveID == CognitoEntry.SaveID);
            Assert.True(Patient!.HelpRequested);
        });
    }

    [Fact]
    public void Differences_between_the_save_and_the_tables_about_donations_are_resolved() => RunGame(static () =>
    {
        var me = CognitoEntry.SaveID!;
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Assert.True(Help.Requester.RequestHelp(Patient!));
        Step(60);
        var record = SaveSynchronizer.Instance.UpdateRecord()!;
        Assert.StartsWith($"{me}{PatientId}*{{\"SaveID\":\"{me}\",\"PatientID\":{PatientId},", record.AddRequestInTreatmentRoomTransactions!.Single());
        // The patient is discharged before the request has been stored, so no row may be created for it.
        Assert.True(HospitalAreasMapController.HospitalMap!.hospitalBedController.Beds.First(static bed => bed.Info?.ID == PatientId).Discharge());
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Step(600);
        Assert.Empty(LoadRequests(me));
        record = SaveSynchronizer.Instance.UpdateRecord()!;
        Assert.Empty(record.AddRequestInTreatmentRoomTransactions!.Concat(record.RemoveRequestInTreatmentRoomTransaction!));
    }, createSave: CreateSave);

    [Fact]
    public void The_tables_are_only_queried_while_a_patient_is_waiting() => RunGame(static () =>
    {
        WaitFor(OtherPlayersSync.Completion);
        // Wait until the game's own first query has been answered.
        LoadRequests(CognitoEntry.SaveID!);
        Step(30);
        List<LogLine> log = [];
        Log.SetAsyncContextListener(log.Add);
        try
        {
            // The player hasn't asked for help yet, so there is no reason to query the cloud tables.
            Assert.Equal(0, CountQueries(seconds: 25));
            Assert.True(Help.Requester.RequestHelp(Patient!));
            WaitUntil(static () => LoadRequests(CognitoEntry.SaveID!).Count == 1);
            Assert.InRange(CountQueries(seconds: 25), 1, 3);
            // Below the required level, the cloud tables aren't queried, even after a visit.
            Player.hospitalLevel = 8;
            Help.ReadAfterRooms(new LoadContext(CreateSave("me"), new NullableTimePassedObject(), IsReturnFromVisit: true));
            Assert.Equal(0, CountQueries(seconds: 25));
        }
        finally { Log.SetAsyncContextListener(null); }

        int CountQueries(int seconds)
        {
            OutsideServices.Current.Tables.State = ServiceState.Failing;
            log.Clear();
            Step(seconds * 30);
            OutsideServices.Current.Tables.State = ServiceState.Online;
            return log.Count(static line => line.Text.StartsWith("Can't check what", StringComparison.Ordinal) || line.Text.Contains("those in bed"));
        }
    }, createSave: CreateSave);

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Donated_medicines_cure_only_once_whenever_the_game_is_killed(int steps)
    {
        RunGame(() =>
        {
            // The first attempt to send the request fails.
            OutsideServices.Current.Tables.State = ServiceState.Failing;
            Assert.True(Help.Requester.RequestHelp(Patient!));
            Step(30);
            OutsideServices.Current.Tables.State = ServiceState.Online;
            WaitUntil(static () => LoadRequests(CognitoEntry.SaveID!).Count == 1);
            StoreDonation(CognitoEntry.SaveID!, "anna", id: 1, syrup, amount: 3);
            // The balm is meant for another patient, so the player has to use their own.
            StoreDonation(CognitoEntry.SaveID!, "anna", id: 2, balm, amount: 1, PatientId + 1);
            Player.AddResource(balm, 1, canExceedLimit: true, EconomySource.DebugCheats);
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
            WaitUntil(static () => Patient!.CheckCurePosible(out _));
            Assert.True(HospitalAreasMapController.HospitalMap!.hospitalBedController.Beds.First(static bed => bed.Info?.ID == PatientId).Cure());
            Step(steps);
        }, createSave: CreateSave);
        RunGame(static () =>
        {
            // Either the cure was never saved and everything is still there, or both the patient and the request are gone.
            WaitUntil(static () => Patient is { } patient ? patient.CheckCurePosible(out _) : LoadRequests(CognitoEntry.SaveID!).Count == 0);
            Assert.Equal((Patient is null ? 0 : 1, 0), (Player.GetCureCount(balm), Player.GetCureCount(syrup)));
        });
    }

    [Fact]
    public void Players_who_have_used_up_their_requests_are_reminded_when_they_can_ask_again()
    {
        using var engine = new TestEngine(level: 12);
        var now = (long)ServerTime.getTime();
        Help.Read(new LoadContext(new Save { TreatmentHelp = $"False#{now - 800}?{now - 500}?{now}##" }, new NullableTimePassedObject()));
        Assert.Equal(0, Help.Requester.AvailableRequests);
        var reminder = Help.Reminders.Single();
        Assert.Equal(ReminderPriority.TreatmentHelp, reminder.Priority);
        Assert.InRange(reminder.Notification.FireDate.ToUnixTimeSeconds() - now, 28000 - 1, 28000 + 1);
    }

    [Fact]
    public void Players_choose_whom_to_help_how_much_to_give_and_whom_to_notify()
    {
        using var engine = new TestEngine(level: 14);
        var hub = UIController.CreateHospitalUI();
        AllFeatures.Screens.First(static screen => screen.Name == "give-medicines").Open(hub);
        var patient = Help.Provider.GetPatientsWithRequiredHelp()[^1];
        engine.Player.AddResource(Help.Provider.GetRequestedMedicineInfosForPatient(patient)[0].med, 2, canExceedLimit: true, EconomySource.DebugCheats);
        hub.Popup<TreatmentDonateUI>().Open(patient);
        engine.Step(40);
        Assert.Equal(patient.FullName, FindElement<Label>("TreatmentDonateUI/Title").Text);
        foreach (var button in (string[])["More", "More", "Less"]) FindElement<Button>($"TreatmentDonateUI/{button}").Clicked!();
        Assert.Equal("1", FindElement<Label>("TreatmentDonateUI/Chosen").Text);

        IReadOnlyCollection<string> notifiedFriends = [];
        hub.Popup<TreatmentSendPushesUI>().Open([new BaseUserModel("anna"), new BaseUserModel("bert")], chosen => notifiedFriends = chosen);
        engine.Step(40);
        FindElement<Toggle>("TreatmentSendPushesUI/Friend/Selected").Changed!(false);
        FindElement<Button>("TreatmentSendPushesUI/Tell").Clicked!();
        Assert.Equal(["bert"], notifiedFriends);

        static T FindElement<T>(string path) where T : Element => (T)Engine.Current.Ui.Find(path)!;
    }

    [Theory]
    [InlineData("True#1000?2000#kept#anna^1500?bert^900", "True#1000?2000#kept#anna^1500?bert^900", 1)]
    [InlineData("False#1000?x?-4##^5?anna", "False#1000##", 2)]
    [InlineData("False#1000#", "False#1000##", 2)]
    [InlineData(null, "False###", 3)]
    public void The_saved_state_of_donations_loads_and_saves_again(string? saved, string expected, int requestsLeft)
    {
        using var engine = new TestEngine(level: 12);
        var synchronizer = new TreatmentRoomHelpSynchronizer();
        synchronizer.LoadFromString(saved);
        Assert.Equal((expected, requestsLeft), (synchronizer.SaveToString(), 3 - synchronizer.GetRequestCooldownTimers().Count));
        // The clock may have been ahead when the player asked for help. The next request must still be possible after the usual time.
        synchronizer.RemoveExpired(now: 1200, requestCooldown: 300, pushCooldown: 300);
        Assert.All(synchronizer.GetRequestCooldownTimers(), static time => Assert.InRange(time, 901, 1200));
        synchronizer.RemoveExpired(now: 1500, requestCooldown: 300, pushCooldown: 300);
        Assert.Equal(0, synchronizer.GetRequestCooldownTimers().Count + synchronizer.GetTreatmentRoomPushData().Count);
    }

    [Fact]
    public void Requested_medicines_are_read_back_as_they_were_written()
    {
        using var engine = new TestEngine();
        Assert.Equal([new(syrup, 3), new(balm, 1)], TreatmentRoomHelpMapper.ParseMedicinesAmount("Syrop(1),3;Nothing(1),2;;Balm(0),1;Balm(0);Pill(0),x;"));
        Assert.Equal("Syrop(1),3;Balm(0),1;", TreatmentRoomHelpMapper.StringifyMedicinesAmount([new(syrup, 3), new(balm, 1)]));
        var cure = new TreatmentHelpCureModel { SaveID = "me", PatientID = 12, ID = 17, Medicine = syrup, Amount = 2, HelperSaveID = "anna" };
        Assert.Equal(
            """{"SaveID":"me","ID":17,"PatientID":12,"Medicine":{"type":1,"id":1,"hintAmount":0},"Amount":2,"HelperSaveID":"anna","IsFbFriend":false,"SendPush":false}""", cure.Stringify());
        Assert.Equal(("me1217", cure.Stringify()), (cure.GetKey(), TreatmentHelpCureModel.Parse(cure.Stringify()).Stringify()));
    }

    [Fact]
    public void Neighbours_only_ask_for_help_with_patients_whom_a_visitor_finds_in_bed() => RunGame(static () =>
    {
        Assert.Equal((1, 0, 0), (CountPatients("IB"), CountPatients("GTR!1"), CountPatients("GTCR")));

        static int CountPatients(string state) => ReferenceHolder.GetHospital()!.BedPatientHooks
            .GetSavedPatients(new Save { ClinicObjectsData = [SavedWard.Replace("!IB^", $"!{state}^")] }).Count();
    });

    [Fact]
    public void Neighbours_answer_the_first_request_at_once_and_only_ask_for_medicines_the_player_can_make() => RunGame(static () =>
    {
        var me = CognitoEntry.SaveID!;
        var bedPatientHooks = ReferenceHolder.GetHospital()!.BedPatientHooks;
        // Wait until the game has simulated the neighbours for the first time.
        WaitUntil(() => Preferences.Has("neighbours:" + me));
        static void SimulateNeighbours(long seconds)
        {
            clock.Now = clock.Now.AddSeconds(seconds);
            WaitFor(Neighbours.NeighbourSimulation.SimulateMissedPeriod());
        }
        SimulateNeighbours(seconds: 60);
        Assert.True(Help.Requester.RequestHelp(Patient!));
        WaitUntil(() => LoadRequests(me).Count == 1);
        for (var minute = 0; minute < 5; minute++) SimulateNeighbours(seconds: 60);
        Assert.True(LoadRequests(me)[0].IsComplete);

        for (var visit = 0; visit < 6; visit++)
        {
            var hosts = WaitFor(PublicSaveConnector.BatchGetAsync([.. Neighbours.NeighbourProfiles.All.Select(static neighbour => neighbour.id)]))
                .FindAll(static publicSave => publicSave.TreatmentHelp);
            Assert.InRange(hosts.Count, 1, 3);
            foreach (var neighbour in hosts)
            {
                var request = LoadRequests(neighbour.SaveID).Single();
                Assert.Contains(bedPatientHooks.GetSavedPatients(WaitFor(SaveConnector.LoadAsync(neighbour.SaveID))!),
                    patient => patient.ID == request.PatientID);
                Assert.InRange(request.MedicinesGoals.Single().medicine.GetUnlockLevel(), 1, 12);
                WaitFor(CloudTables.Save(TreatmentRoomHelpMapper.Map(new TreatmentHelpCure(visit, request.PatientID, neighbour.SaveID,
                    request.MedicinesGoals[0], me))));
            }
            SimulateNeighbours(seconds: 60);
            // The drawer still relies on what the player has seen there, so the next to ask is somebody else.
            Assert.All(hosts, static neighbour => Assert.False(WaitFor(PublicSaveConnector.LoadAsync(neighbour.SaveID))!.TreatmentHelp));
            SimulateNeighbours(seconds: visit * 5 * 3600);
        }
    }, clock, CreateSave);
}
