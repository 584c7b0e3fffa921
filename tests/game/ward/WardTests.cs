using Wendmoor.Clinics;
using Wendmoor.Goals;
using Wendmoor.Wards;

namespace Wendmoor.Tests;

public class WardTests
{
    const string SavedNeeds = "False*0.00*10*14*True*False*False*False*Syrop(1)#1@False*0@1.05*0.5@1772442000000@False",
        SavedBiography = "^2*1*1*False*0*34*NAME_FEMALE_2_2*SURNAME_2_12*3*7*2*0*24*5";

    [Fact]
    public void Patients_come_lie_down_and_are_cured_once()
    {
        using var hospital = new TestWard();
        hospital.WaitForPatients();
        var bed = hospital.Beds[0];
        var player = GameState.Get();
        var patient = bed.Info!;
        var medicine = bed.Info!.requiredMedicines[0].Key.reference;
        Assert.False(bed.Cure());
        hospital.StockMedicinesFor(bed);
        Assert.Equal(1, player.GetCureCount(medicine));
        var coins = player.GetCoinAmount();
        var experience = player.GetExperienceAmount();
        var reward = bed.Reward;
        Assert.Equal((patient.CoinsForCure, patient.EXPForCure), reward);
        Assert.True(bed.Cure());

        Assert.False(bed.Cure());
        Assert.Equal((0, coins + reward.Coins, experience + reward.Experience),
            (player.GetCureCount(medicine), player.GetCoinAmount(), player.GetExperienceAmount()));
        Assert.Equal((1, 1), (player.patientsHealedEver, player.PatientsCount.PatientsCuredCountBed));
        // The player already has the reward for the cure, so the save must not contain the patient any more, even though they are still in bed.
        Assert.DoesNotContain(patient.personalBIO, hospital.SavedState, StringComparison.Ordinal);
        // The next ambulance isn't announced while the patient is still in bed.
        Assert.Equal(BedStatusIndicator.BedStatus.None, bed.Indicator.Status);
        hospital.PlaySeconds(4);
        Assert.Contains(Characters.BasePatientAI.patients, person => person.sprites == patient && person.CurrentActivity == "GoHome");
        Assert.Equal(BedStatusIndicator.BedStatus.Follow, bed.Indicator.Status);
        hospital.WaitForPatients();
        Assert.NotEqual(patient.ID, bed.Info!.ID);
    }

    [Fact]
    public void The_siren_falls_silent_when_the_ambulance_has_arrived_or_the_player_leaves()
    {
        using var hospital = new TestWard();
        var ambulance = new SceneObject("Ambulance").Add(new HospitalAmbulance());
        Assert.True(ambulance.TrySendForPatient(() => { }));
        hospital.PlaySeconds(1);
        Assert.True(IsSirenOn());
        while (!ambulance.CanDriveOut) hospital.PlaySeconds(1);
        Assert.False(IsSirenOn());

        Assert.False(ambulance.TrySendForPatient(() => { }));
        while (!ambulance.IsWaitingOut) hospital.PlaySeconds(1);
        Assert.True(ambulance.TrySendForPatient(() => { }));
        hospital.PlaySeconds(1);
        Assert.True(IsSirenOn());
        ambulance.Object.Destroy();
        hospital.PlaySeconds(1);
        Assert.False(IsSirenOn());

        static bool IsSirenOn() => SoundsController.Instance.IsPlaying(0);
    }

    [Fact]
    public void A_cure_that_brings_a_new_level_still_counts_towards_the_goals_of_the_old_one()
    {
        using var hospital = new TestWard(level: 3);
        BundleManager.Instance.config = Content.Read<List<ConfigModel>>("services/configs.json").Find(static row => row.Key == "version");
        hospital.WaitForPatients();
        hospital.StockMedicinesFor(hospital.Beds[0]);
        var bed = hospital.Beds[0];
        var player = GameState.Get();
        var goals = AllFeatures.Get<LevelGoals>();
        const string NearlyCompletedGoal = "3#False#CurePatientHospitalRoomObjective!1!1!2!Coin^5000^False!AnyPatient##True";
        goals.Read(new LoadContext(new Save { LevelGoals = NearlyCompletedGoal }, new NullableTimePassedObject()));
        player.AddResource(ResourceType.Exp, player.GetExpForLevel(3) - player.ExperienceAmount - 1, EconomySource.TestModeIAP, updateCounter: false);
        Assert.True(bed.Cure());
        Assert.Equal((4, 4), (player.GetHospitalLevel(), goals.Goals.GoalList.ObjectivesCounter));
        Assert.InRange(player.GetCoinAmount(), 5000, 6000);
    }

    [Fact]
    public void A_bed_stays_empty_for_a_while_after_its_patient_was_sent_home()
    {
        using var hospital = new TestWard();
        hospital.WaitForPatients();
        var bed = hospital.Beds[1];
        var player = GameState.Get();
        Assert.True(bed.Discharge());
        Assert.False(bed.Discharge());
        Assert.Equal((HospitalBed.BedStatus.WaitForPatientSpawn, 420f, 1), (bed._BedStatus, bed.TimeToNextSpawn, player.PatientsCount.PatientsCountDischarged));
        hospital.PlaySeconds(10);
        Assert.InRange(bed.TimeToNextSpawn, 408, 411);

        var panel = new DoctorHover();
        panel.InitializeID();
        bed.SpeedUpOffer.Buy(panel);
        bed.SpeedUpOffer.Buy(panel);
        Assert.Equal((HospitalBed.BedStatus.WaitForPatient, 97), (bed._BedStatus, player.GetDiamondAmount()));
        hospital.WaitForPatients();
    }

    [Theory]
    [InlineData(null, 0, 0)]                                                    // an old save, from before wards had patients
    [InlineData("0?0%0?WaitForPatientSpawn%WaitForPatientSpawn", 0, 0)]         // a new player's ward
    [InlineData("2?0.00%1,240.00?OccupiedBed%WaitForPatientSpawn?", 0, 1240)]   // the first bed is marked as occupied, but has no patient
    [InlineData("2?500%1,240.00?WaitForPatientSpawn%WaitForPatientSpawn?", 600, 640)]
    [InlineData("2?0.00%1e30?OccupiedBed%WaitForPatientSpawn?", 0, 1980)]       // a wait that would never end
    [InlineData("x?y%-5?z%NoExist?what?(1,2)!0!None!False!-1!?!IB", 0, 0)]
    public void No_saved_bed_is_lost(string? saved, long secondsAway, float secondBedWait)
    {
        using var hospital = new TestWard(saved, secondsAway);
        Assert.Equal(secondBedWait, hospital.Beds[1].TimeToNextSpawn);
        _ = hospital.SavedState;
        if (secondBedWait == 0) hospital.WaitForPatients();
    }

    [Theory]
    [InlineData($"(38,30)!0!None!False!-1!{SavedNeeds}!IB{SavedBiography}")]
    [InlineData($"(30,30)!1!None!False!-1!{SavedNeeds}!GTR!1{SavedBiography}")]
    [InlineData($"(21,30)!1!None!False!-1!{SavedNeeds}!GTCR{SavedBiography}")]
    [InlineData($"(38,30)!0!None!False!-1!{SavedNeeds}!DANCES{SavedBiography}", "IB")]
    [InlineData($"(38,30)!0!None!False!-1!{SavedNeeds}{SavedBiography}", "IB")]
    [InlineData($"(38,30)!2!None!False!-1!{SavedNeeds}!IB{SavedBiography}", null)]          // no such bed
    [InlineData($"(38,30)!0!Lost!False!-1!{SavedNeeds}!IB{SavedBiography}", null)]
    public void Patients_continue_where_they_were_saved(string saved, string? state = "")
    {
        using var hospital = new TestWard($"2?0.00%0.00?OccupiedBed%OccupiedBed?{saved}");
        var savedPatients = hospital.SavedState.Split('?', 4)[3];
        if (state is null) Assert.Empty(savedPatients);
        else if (state.Length == 0) Assert.Equal(saved, savedPatients);
        else Assert.Contains($"!{state}^", savedPatients, StringComparison.Ordinal);
        hospital.WaitForPatients();
    }

    [Fact]
    public void Two_patients_never_share_a_bed()
    {
        var patient = $"(38,30)!0!None!False!-1!{SavedNeeds}!IB{SavedBiography}";
        using var hospital = new TestWard($"2?0.00%0.00?OccupiedBed%OccupiedBed?{patient}?{patient}");
        Assert.Single(hospital.Room.Patients);
        hospital.WaitForPatients();
    }

    // In older saves, a patient's needs have fewer flags, and the field about germs is the last one.
    [Theory]
    [InlineData("False*0*31*17*True*False*Syrop(1)#2@False*0", "False*0.00*31*17*True*False*False*False*Syrop(1)#2@False*0@")]
    [InlineData("False*0*-3*x*True*False*Syrop(1)#2@False*0", null)]
    [InlineData("False*0*31*17*True*False*False*True*Syrop(1)#0*Gone(1)#1*Balm(0)#3@False*-9@1.02*0.4@77@True",
        "False*0.00*31*17*True*False*False*True*Balm(0)#3@False*-1@1.02*0.4@77@True")]
    // This text has an amount that is too large. The patient also needs an examination, but the illness no longer exists.
    [InlineData("False*0*31*17*True*True*False*False*Syrop(1)#230000000*Gone(1)#1*Balm(0)#3@False*0",
        "False*0.00*31*17*True*False*False*False*Balm(0)#3@False*0@")]
    public void The_needs_of_a_patient_are_read_back_from_the_save(string saved, string? expected)
    {
        using var game = new TestEngine(level: 4);
        var info = new SceneObject("patient").Add(new HospitalCharacterInfo());
        Assert.Equal(expected is not null, info.FromString(saved));
        if (expected is not null) Assert.StartsWith(expected, info.SaveToString(), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(20, 30, 0, 1.05f, 0.5f, false, 26, 26)]
    [InlineData(20, 30, 100, 1, 0.4f, false, 60, 90)]
    [InlineData(7, 7, 0, 1, 0.5f, true, 14, 10)]
    [InlineData(0, 1, 0, 0.95f, 0.5f, false, 0, 0)]
    public void A_cure_pays_what_its_medicines_are_worth(int firstValue, int secondValue, int diagnosis, float randomFactor, float coinShare, bool isVIP,
        int coins, int experience) =>
        Assert.Equal((coins, experience),
        HospitalCharacterInfo.ComputeReward([(firstValue, 1, 1), (secondValue, 1, 1)], diagnosis, randomFactor, coinShare, isVIP));

    [Fact]
    public void A_mastered_machine_pays_more() =>
        Assert.Equal((50 + 13, 50), HospitalCharacterInfo.ComputeReward([(100, 1.25f, 1)], diagnosisValue: 0, multiplier: 1, coinFraction: 0.5f, isVIP: false));

    [Fact]
    public void Badges_mark_what_patients_need_until_they_leave()
    {
        using var hospital = new TestWard();
        hospital.WaitForPatients();
        var medicineBadges = MedicineBadgeHintsController.Get();
        Assert.Equal(hospital.Room.Beds.SelectMany(static bed => bed.Info!.requiredMedicines).Sum(static need => need.Value),
            medicineBadges.GetNeededMedicines().Sum(static entry => entry.count));
        hospital.Beds[0].Discharge();
        hospital.StockMedicinesFor(hospital.Beds[1]);
        hospital.Beds[1].Cure();
        Assert.Empty(medicineBadges.GetNeededMedicines());
        Assert.Empty(medicineBadges.GetMedicineNeedToHeal());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void No_patients_arrive_before_the_tutorial_has_decided_who_may_come(bool hasTutorial)
    {
        using var hospital = new TestWard();
        TutorialStatus.IsTutorialAvailable = hasTutorial;
        hospital.PlaySeconds(90);
        Assert.All(hospital.Room.Beds, bed => Assert.Equal(hasTutorial, bed.Patient is null));
    }

    [Fact]
    public void Beginners_are_pointed_to_the_patient_and_to_the_missing_machine()
    {
        using var hospital = new TestWard(level: 3);
        hospital.WaitForPatients();
        var room = hospital.Room;
        var player = GameState.Get();
        Assert.Equal(room, room.NextObjectToTap);
        foreach (var bed in room.Beds) bed.Info!.WasPatientCardSeen = true;
        Assert.Null(room.NextObjectToTap);
        player.AddResource(ResourceType.Coin, 5000, EconomySource.Tutorial, updateCounter: true);
        Assert.Equal("SyrupLab", room.SuggestedPurchase?.Tag);
        hospital.StockMedicinesFor(hospital.Beds[0]);
        Assert.Equal(room, room.NextObjectToTap);
    }

    [Fact]
    public void Below_level_3_no_patients_come_to_the_ward()
    {
        using var hospital = new TestWard(level: 2);
        hospital.PlaySeconds(60);
        Assert.Empty(hospital.Room.Patients);
    }

    [Fact]
    public void Cured_patients_only_leave_their_bed_early_when_their_own_ward_is_moved()
    {
        using var hospital = new TestWard();
        hospital.WaitForPatients();
        var patient = hospital.Beds[0].Patient!;
        hospital.StockMedicinesFor(hospital.Beds[0]);
        hospital.Beds[0].Cure();
        var bench = RotatableObject.CreateRotatableObject("wooden_bench", new Vector2i(28, 38), Rotation.South, RotatableObject.State.working)!;
        bench.SetAnchored(false);
        Assert.Equal("GettingUp", patient.CurrentActivity);
        hospital.Room.SetAnchored(false);
        Assert.Equal("GoHome", patient.CurrentActivity);
    }

    [Fact]
    public void A_ward_that_is_moved_takes_its_patients_along()
    {
        using var hospital = new TestWard();
        hospital.WaitForPatients();
        var room = hospital.Room;
        hospital.Beds[1].Discharge();
        room.SetAnchored(false);
        room.MoveTo(28, 30);
        hospital.PlaySeconds(5);
        room.SetAnchored(true);
        hospital.PlaySeconds(1);
        var patient = hospital.Beds[0].Patient!;
        Assert.Equal((hospital.Beds[0].Model!.Object.WorldPosition.X, true, "InBed"), (patient.Object.Position.X, patient.Object.Active, patient.CurrentActivity));
        Assert.True(hospital.Beds[0].Position.X < 34);
        hospital.PlaySeconds(500);
        hospital.WaitForPatients();

        room.SetAnchored(false);
        room.IsoDestroy();
        hospital.PlaySeconds(1);
        Assert.Empty(hospital.Map.hospitalBedController.Beds);
        Assert.Empty(MedicineBadgeHintsController.Get().GetNeededMedicines());
        Assert.DoesNotContain(Characters.BasePatientAI.patients, static person => person is HospitalPatientAI);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Whatever_happens_in_ten_days_no_bed_is_lost(int seed)
    {
        using var hospital = new TestWard();
        var random = new Random(seed);
        var map = hospital.Map;
        HospitalTimePassedObject GetTimePassed(int seconds) => new(hospital.Engine.Clock.Now.ToUnixTimeSeconds() - seconds, maternitySaveTime: 0);
        var rooms = new List<HospitalRoom> { hospital.Room };
        foreach (var x in (int[])[25, 33])
            rooms.Add((HospitalRoom)RotatableObject.CreateRotatableObject("2xBedsRoom", new Vector2i(x, 37), Rotation.South, RotatableObject.State.working)!);
        Assert.All(rooms, static room => Assert.True(room.ProperlySet));
        for (var round = 0; round < 80; round++)
        {
            var index = random.Next(rooms.Count);
            var room = rooms[index];
            switch (random.Next(6))
            {
                case 0 or 1:
                    foreach (var bed in room.Beds.Where(static bed => bed.Patient is not null))
                        if (random.Next(2) == 0) bed.Discharge();
                        else
                        {
                            hospital.StockMedicinesFor(bed);
                            Assert.True(bed.Cure());
                        }
                    break;
                case 2:
                    map.EmulateMapObjectTime(GetTimePassed(random.Next(6 * 3600)));
                    break;
                case 3:
                    var oldPosition = room.position;
                    var oldRotation = room.actualRotation;
                    room.SetAnchored(false);
                    room.RotateRight();
                    hospital.PlaySeconds(random.Next(3));
                    room.ReturnTo(oldPosition, oldRotation);
                    room.SetAnchored(true);
                    break;
                case 4:
                    var line = room.SaveObject();
                    room.IsoDestroy();
                    rooms[index] = (HospitalRoom)RotatableObject.GenerateSingleFromSave(line, new NullableTimePassedObject())!;
                    map.AddRotatableObject(rooms[index]);
                    Assert.Equal(line, rooms[index].SaveObject());
                    break;
            }
            hospital.PlaySeconds(random.Next(40));
        }
        foreach (var bed in rooms.SelectMany(static room => room.Beds))
        {
            Assert.True(bed.Patient is null == bed._BedStatus is HospitalBed.BedStatus.WaitForPatient or HospitalBed.BedStatus.WaitForPatientSpawn);
            Assert.InRange(bed.TimeToNextSpawn, 0, HospitalBedController.LongTimeSpawn);
        }
        map.EmulateMapObjectTime(GetTimePassed(3600));
        hospital.PlaySeconds(6 * 30);
        Assert.All(rooms.SelectMany(static room => room.Beds), static bed => Assert.True(bed.Patient is { CurrentActivity: "InBed" }));
    }

    /// <summary>Choices that only affect how the game looks have a random generator of their own, so that they never change what happens.</summary>
    [Fact]
    public void The_pastimes_of_patients_in_bed_dont_affect_the_games_random_numbers()
    {
        Assert.Equal(GetNextNumber(visualNumbersDrawn: 0), GetNextNumber(visualNumbersDrawn: 1));

        static int GetNextNumber(int visualNumbersDrawn)
        {
            using var hospital = new TestWard();
            hospital.WaitForPatients();
            for (var i = 0; i < visualNumbersDrawn; i++) hospital.Engine.VisualRandom.NextFloat();
            hospital.PlaySeconds(300);
            return hospital.Engine.Random.Below(int.MaxValue);
        }
    }
}
