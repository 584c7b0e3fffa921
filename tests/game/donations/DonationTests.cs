using Wendmoor.Donations;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;
using Wendmoor.Wards;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests.Donations;

/// <summary>Tests with the whole game how medicines are donated from one hospital's stock to a patient in another hospital.</summary>
public sealed class DonationTests : PlayedGame
{
    const long Patient = 1772731454700;

    /// <summary>A ward with one patient, who needs three syrups and a balm.</summary>
    const string Ward = "2xBedsRoom$(35,29)/South/working/null;2?0.00%9000.00?OccupiedBed%WaitForPatientSpawn?(38,30)!0!None!False!-1!"
        + "False*0.00*50*70*True*False*False*False*Syrop(1)#3*Balm(0)#1@False*0@1.06*0.59@1772731454700@False!IB^1*0*1*False*0*24*NAME_MALE_1_5*SURNAME_1_18*2*4*2*5*14*2";

    static readonly MedicineRef syrup = new(MedicineType.Syrop, 1), balm = new(MedicineType.Balm, 0);

    static readonly Calendar calendar = new();

    static BedsideHelp Help => AllFeatures.Of<BedsideHelp>();
    static GameState Player => GameState.Get();
    static HospitalCharacterInfo? Ill => ReferenceHolder.GetHospital()!.Bedside.Patients().FirstOrDefault(static who => who.ID == Patient);
    static List<TreatmentHelpPackage> Pleas(string owner) => Answer(TreatmentHelpAPI.Download(owner));

    static Save Hospital() => Hospital(null);

    static Save Hospital(string? id)
    {
        var record = SaveLoadController.GenerateDefaultSave();
        (record.ID, record.HospitalName, record.Level) = (id, "Willow Hill", 12);
        record.ClinicObjectsData = [Ward];
        return record;
    }

    static int Flying() => Engine.Current.Ui.Toasts.Children.Count(static one => one.Name == "Gift");

    static void Give(string owner, string helper, long number, MedicineRef medicine, int amount) =>
        Answer(CloudTables.Save(TreatmentRoomHelpMapper.Map(new TreatmentHelpCure(number, Patient, owner, new(medicine, amount), helper))));

    [Fact]
    public void Friends_donate_missing_medicines_and_are_remembered()
    {
        Run(static () =>
        {
            var (who, me, asking) = (Ill!, CognitoEntry.SaveID!, Help.Asking);
            Assert.Equal((3, true, false), (asking.AvailableRequests, asking.RequestHelp(who), asking.RequestHelp(who)));
            Until(() => Pleas(me).Count == 1);
            Assert.Equal((2, 3), (asking.AvailableRequests, Pleas(me)[0].MedicinesGoals[0].amount));
            Assert.Equal(HelpStatus.HelpRequested, ReferenceHolder.GetHospital()!.Bedside.HelpFor(who));
            Give(me, "anna", 1, syrup, 2);
            Give(me, "bert", 2, syrup, 4);
            Give(me, "carl", 4, balm, 1);
            Give(me, "", 3, balm, -5);
        }, record: Hospital);
        Run(static () =>
        {
            // The request and the donations are still there after the game has been killed. Medicines beyond the requested amount aren't counted.
            Until(static () => Ill!.HelpedMedicines.Count > 0);
            Assert.Equal((3, HelpStatus.HelpRequestFulfilled), (Ill!.HelpedMedicines[syrup], ReferenceHolder.GetHospital()!.Bedside.HelpFor(Ill!)));
            Assert.Equal(["anna", "bert", "carl"], LastHelpersSynchronizer.Instance.SaveToString().Order());
            Player.AddResource(syrup, 2, canExceedLimit: true, EconomySource.DebugCheats);
            var (who, bedside) = (Ill!, ReferenceHolder.GetHospital()!.Bedside);
            Assert.True(HospitalAreasMapController.HospitalMap!.hospitalBedController.Beds.First(static bed => bed.Info?.ID == Patient).Cure());
            Assert.Equal((2, 0), (Player.GetCureCount(syrup), Player.GetCureCount(balm)));
            // The player still has to thank this patient's helpers, but nobody has helped the other patient.
            Assert.Equal((true, false), (bedside.ThanksArePending(who), bedside.ThanksArePending(new SceneObject("Another").Add(new HospitalCharacterInfo()))));
            Until(static () => Pleas(CognitoEntry.SaveID!).Count == 0 && !Player.HasAnyTreatmentRoomHelpRequests);
            Until(() =>
            {
                Assert.True(bedside.ThanksArePending(who));
                return UIController.get.KnownPopup<TreatmentHelpSummaryUI>() is { IsVisible: true };
            });
            Assert.True(bedside.ThanksArePending(who));
            Step(60);
            Assert.Equal(0, Flying());
            UIController.get.Popup<TreatmentHelpSummaryUI>().Exit();
            Assert.False(bedside.ThanksArePending(who));
            Until(static () => Flying() > 0);
        });
    }

    [Theory]
    [InlineData(0, ServiceState.Online)]
    [InlineData(4, ServiceState.Online)]
    [InlineData(40, ServiceState.Slow)]
    [InlineData(90, ServiceState.Failing)]
    public void A_donation_leaves_the_stock_and_arrives_only_once_whenever_the_game_is_killed(int steps, ServiceState tables)
    {
        Run(() =>
        {
            // Two of the host's patients have the same id, but only one of them has asked for help.
            var host = Hospital("host");
            host.ClinicObjectsData = [Ward, Ward];
            Answer(SaveConnector.SaveAsync(host));
            Answer(CloudTables.Save(new TreatmentHelpPackageModel { SaveID = "host", PatientID = Patient, UnparsedMedicinesGoals = "Syrop(1),3;Balm(0),1;" }));
            Player.AddResource(syrup, 5, canExceedLimit: true, EconomySource.DebugCheats);
            // One of the player's own patients has the same id and has also asked for help.
            Assert.True(Help.Asking.RequestHelp(Ill!));
            Until(static () => Pleas(CognitoEntry.SaveID!).Count == 1);
            Assert.True(Answer(SaveSynchronizer.Instance.SaveFirst()));
            VisitingController.Instance.Visit("host", OpenPharmacy: false);
            Until(static () => VisitingController.Visiting && Help.Provider.GetPatientsWithRequiredHelp().Count == 1);
            var (who, experience) = (Ill!, Player.ExperienceAmount);
            MedicineChoice[] choice = [.. Help.Provider.GetRequestedMedicineInfosForPatient(who).Select(static need => new MedicineChoice(need))];
            foreach (var each in choice)
                while (each.IncreaseDonation(Player.GetCureCount(each.Need.med))) { }
            OutsideServices.Current.Tables.State = tables;
            Assert.Equal((true, false), (Help.Provider.SendHelp(who, choice), Help.Provider.SendHelp(who, choice)));
            Assert.Equal((2, true), (Player.GetCureCount(syrup), Player.ExperienceAmount > experience));
            Step(steps);
        }, record: Hospital);
        Run(static () =>
        {
            Until(static () => Player.GetCureCount(syrup) + Pleas("host")[0].GetDonatedAmount(syrup) == 5);
            Step(400);
            Assert.Equal(5, Player.GetCureCount(syrup) + Pleas("host")[0].GetDonatedAmount(syrup));
            Assert.DoesNotContain(Pleas(CognitoEntry.SaveID!).Single().Helpers, static cure => cure.HelperSaveID == CognitoEntry.SaveID);
            Assert.True(Ill!.HelpRequested);
        });
    }

    [Fact]
    public void Differences_between_the_save_and_the_tables_about_donations_are_resolved() => Run(static () =>
    {
        var me = CognitoEntry.SaveID!;
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Assert.True(Help.Asking.RequestHelp(Ill!));
        Step(60);
        var record = SaveSynchronizer.Instance.WriteRecord()!;
        Assert.StartsWith($"{me}{Patient}*{{\"SaveID\":\"{me}\",\"PatientID\":{Patient},", record.AddRequestInTreatmentRoomTransactions!.Single());
        // The patient is discharged before the request has been stored, so no row may be created for it.
        Assert.True(HospitalAreasMapController.HospitalMap!.hospitalBedController.Beds.First(static bed => bed.Info?.ID == Patient).Discharge());
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Step(600);
        Assert.Empty(Pleas(me));
        record = SaveSynchronizer.Instance.WriteRecord()!;
        Assert.Empty(record.AddRequestInTreatmentRoomTransactions!.Concat(record.RemoveRequestInTreatmentRoomTransaction!));
    }, record: Hospital);

    [Fact]
    public void The_tables_are_only_queried_while_a_patient_is_waiting() => Run(static () =>
    {
        Answer(NewsOfOthers.HaveArrived);
        // Wait until the game's own first query has been answered.
        Pleas(CognitoEntry.SaveID!);
        Step(30);
        List<LogLine> log = [];
        Log.ListenHere(log.Add);
        try
        {
            // Nobody has asked for help, so there is no reason to query the tables.
            Assert.Equal(0, Looks(25));
            Assert.True(Help.Asking.RequestHelp(Ill!));
            Until(static () => Pleas(CognitoEntry.SaveID!).Count == 1);
            Assert.InRange(Looks(25), 1, 3);
            // Below the required level, the tables aren't queried, even after a visit.
            Player.hospitalLevel = 8;
            Help.ReadLast(new Arrival(Hospital("me"), new NullableTimePassedObject(), IsReturn: true));
            Assert.Equal(0, Looks(25));
        }
        finally { Log.ListenHere(null); }

        int Looks(int seconds)
        {
            OutsideServices.Current.Tables.State = ServiceState.Failing;
            log.Clear();
            Step(seconds * 30);
            OutsideServices.Current.Tables.State = ServiceState.Online;
            return log.Count(static line => line.Text.StartsWith("Can't check what", StringComparison.Ordinal) || line.Text.Contains("those in bed"));
        }
    }, record: Hospital);

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Donated_medicines_cure_only_once_whenever_the_game_is_killed(int steps)
    {
        Run(() =>
        {
            Assert.True(Help.Asking.RequestHelp(Ill!));
            Until(static () => Pleas(CognitoEntry.SaveID!).Count == 1);
            Give(CognitoEntry.SaveID!, "anna", 1, syrup, 3);
            Player.AddResource(balm, 1, canExceedLimit: true, EconomySource.DebugCheats);
            Assert.True(Answer(SaveSynchronizer.Instance.SaveFirst()));
            Until(static () => Ill!.CheckCurePosible(out _));
            Assert.True(HospitalAreasMapController.HospitalMap!.hospitalBedController.Beds.First(static bed => bed.Info?.ID == Patient).Cure());
            Step(steps);
        }, record: Hospital);
        Run(static () =>
        {
            // Either the cure was never saved and everything is still there, or both the patient and the request are gone.
            Until(static () => Ill is { } who ? who.CheckCurePosible(out _) : Pleas(CognitoEntry.SaveID!).Count == 0);
            Assert.Equal((Ill is null ? 0 : 1, 0), (Player.GetCureCount(balm), Player.GetCureCount(syrup)));
        });
    }

    [Fact]
    public void Players_who_have_used_up_their_requests_are_reminded_when_they_can_ask_again()
    {
        using var engine = new PlayedEngine(level: 12);
        var now = (long)ServerTime.getTime();
        Help.Read(new Arrival(new Save { TreatmentHelp = $"False#{now - 800}?{now - 500}?{now}##" }, new NullableTimePassedObject()));
        Assert.Equal(0, Help.Asking.AvailableRequests);
        var reminder = Help.Reminders.Single();
        Assert.Equal(ReminderPlace.TreatmentHelp, reminder.Place);
        Assert.InRange(reminder.Notification.FireDate.ToUnixTimeSeconds() - now, 28000 - 1, 28000 + 1);
    }

    [Theory]
    [InlineData("True#1000?2000#kept#anna^1500?bert^900", "True#1000?2000#kept#anna^1500?bert^900", 1)]
    [InlineData("False#1000?x?-4##^5?anna", "False#1000##", 2)]
    [InlineData("False#1000#", "False#1000##", 2)]
    [InlineData(null, "False###", 3)]
    public void The_saved_state_of_donations_loads_and_saves_again(string? saved, string written, int left)
    {
        using var engine = new PlayedEngine(level: 12);
        var text = new TreatmentRoomHelpSynchronizer();
        text.LoadFromString(saved);
        Assert.Equal((written, left), (text.SaveToString(), 3 - text.GetRequestCooldownTimers().Count));
        // The clock may have been ahead when the player asked for help. The next request must still be possible after the usual time.
        text.Normalize(now: 1200, requestCooldown: 300, pushCooldown: 300);
        Assert.All(text.GetRequestCooldownTimers(), static time => Assert.InRange(time, 901, 1200));
        text.Normalize(now: 1500, requestCooldown: 300, pushCooldown: 300);
        Assert.Equal(0, text.GetRequestCooldownTimers().Count + text.GetTreatmentRoomPushData().Count);
    }

    [Fact]
    public void Requested_medicines_are_read_back_as_they_were_written()
    {
        using var engine = new PlayedEngine();
        Assert.Equal([new(syrup, 3), new(balm, 1)], TreatmentRoomHelpMapper.ParseMedicinesAmount("Syrop(1),3;Nothing(1),2;;Balm(0),1;Balm(0);Pill(0),x;"));
        Assert.Equal("Syrop(1),3;Balm(0),1;", TreatmentRoomHelpMapper.StringifyMedicinesAmount([new(syrup, 3), new(balm, 1)]));
        var cure = new TreatmentHelpCureModel { SaveID = "me", PatientID = 12, ID = 17, Medicine = syrup, Amount = 2, HelperSaveID = "anna" };
        Assert.Equal(
            """{"SaveID":"me","ID":17,"PatientID":12,"Medicine":{"type":1,"id":1,"hintAmount":0},"Amount":2,"HelperSaveID":"anna","IsFbFriend":false,"SendPush":false}""", cure.Stringify());
        Assert.Equal(("me1217", cure.Stringify()), (cure.GetKey(), TreatmentHelpCureModel.Parse(cure.Stringify()).Stringify()));
    }

    [Fact]
    public void Neighbours_answer_the_first_request_at_once_and_only_ask_for_medicines_the_player_can_make() => Run(static () =>
    {
        var (me, bedside) = (CognitoEntry.SaveID!, ReferenceHolder.GetHospital()!.Bedside);
        // Wait until the game has simulated the neighbours for the first time.
        Until(() => Preferences.Has("neighbours:" + me));
        static void Live(long seconds)
        {
            calendar.Now = calendar.Now.AddSeconds(seconds);
            Answer(Neighbours.Neighbourhood.CatchUp());
        }
        Live(60);
        Assert.True(Help.Asking.RequestHelp(Ill!));
        Until(() => Pleas(me).Count == 1);
        for (var minute = 0; minute < 5; minute++) Live(60);
        Assert.True(Pleas(me)[0].IsComplete);

        for (var visit = 0; visit < 6; visit++)
        {
            var asking = Answer(PublicSaveConnector.BatchGetAsync([.. Neighbours.Street.Residents.Select(static who => who.id)]))
                .FindAll(static card => card.TreatmentHelp);
            Assert.InRange(asking.Count, 1, 3);
            foreach (var who in asking)
            {
                var plea = Pleas(who.SaveID).Single();
                Assert.Contains(bedside.PatientsOf(Answer(SaveConnector.LoadAsync(who.SaveID))!), patient => patient.ID == plea.PatientID);
                Assert.InRange(plea.MedicinesGoals.Single().medicine.GetUnlockLevel(), 1, 12);
                Answer(CloudTables.Save(TreatmentRoomHelpMapper.Map(new TreatmentHelpCure(visit, plea.PatientID, who.SaveID, plea.MedicinesGoals[0], me))));
            }
            Live(60);
            Live(visit * 5 * 3600);
        }
    }, calendar, Hospital);
}
