using Wendmoor.Clinics;
using Wendmoor.Kids;

namespace Wendmoor.Tests;

public class PlaygroundTests
{
    const string KidBiography = "0*0*2*False*0*8*NAME_MALE_0_3*SURNAME_0_2*4*1*10*25*4";

    static Playground LoadPlayground(TestClinic hospital, string savedPlayground, int level = 14, int playgroundLevel = 0)
    {
        hospital.Map.ReloadGame(new Save { Level = level, ReceptionLevel = 1, PlayHouse = savedPlayground, PlaygroundLevel = playgroundLevel },
            visitingMode: false, reloadGameState: true);
        hospital.PlaySeconds(1);
        return Playground.Current!;
    }

    static ChildPatientAI[] ChildrenWithoutDoctor =>
        [.. Characters.BasePatientAI.patients.OfType<ChildPatientAI>().Where(static child => !child.iSDoctorRoomWithSickness())];

    [Theory]
    [InlineData("enabled$21600$0")]                                             // open, but saved without children
    [InlineData($"enabled$21600$1$C(29,53)!PS!0^{KidBiography}^0^False?")]
    [InlineData($"enabled$21600$1$C(29,53)!PS!0^{KidBiography}^0^False?C(29,53)!PS!0^{KidBiography}^0^False?")] // two children on the same toy
    [InlineData($"enabled$21600$1$rubbish?C(1,2)!PS!99^^^?C(29,53)!DANCES^{KidBiography}?")]
    [InlineData("rubbish", 1)]
    public void An_open_playground_has_a_child_at_every_toy(string saved, int playgroundLevel = 0)
    {
        using var hospital = new TestClinic();
        var playground = LoadPlayground(hospital, saved, playgroundLevel: playgroundLevel);
        Assert.Equal((playground.GetToySpotCount(), true, 1), (playground.DummyKidsCount, playground.CanGetKids(), playground.actualLevel));
        Assert.Equal(Enumerable.Range(0, playground.GetToySpotCount()), ChildrenWithoutDoctor.Select(static child => child.spotInPlayroom).Order());
        Assert.All(ChildrenWithoutDoctor, static child => Assert.Equal("PlayingState", child.CurrentActivity));

        var text = playground.SaveToString();
        Assert.Equal(text, LoadPlayground(hospital, text, playgroundLevel: 1).SaveToString());
    }

    [Fact]
    public void The_playground_can_be_renovated_as_soon_as_its_level_is_reached()
    {
        using var hospital = new TestClinic();
        var playground = LoadPlayground(hospital, "disabled", level: ExternalRoomInfo.Of(ExternalRoomType.PlayRoom).UnlockLvl - 1);
        Assert.Equal(EExternalHouseState.disabled, playground.ExternalHouseState);
        GameState.Get().LevelUp();
        Assert.Equal(EExternalHouseState.waitingForRenew, playground.ExternalHouseState);
    }

    [Fact]
    public void The_child_waiting_at_the_gate_enters_the_newly_opened_playground()
    {
        using var hospital = new TestClinic();
        var playground = LoadPlayground(hospital, "waitingForUser$21600$0");
        var child = Assert.Single(ChildrenWithoutDoctor);
        Assert.Equal("WaitInFrontOfPlayroom", child.CurrentActivity);
        Assert.Equal((false, false, false), (playground.CanGetKids(), GameState.Get().canSpawnKids, playground.CanAddPositiveEnergy()));
        var openings = 0;
        EventHandler countOpening = (_, _) => openings++;
        Playground.OnKidsUnWrap += countOpening;
        playground.Clicked();
        playground.Clicked();
        hospital.PlaySeconds(30);
        Assert.Equal((true, true), (GameState.Get().canSpawnKids, playground.CanAddPositiveEnergy()));
        Playground.OnKidsUnWrap -= countOpening;
        Assert.Equal((1, playground.GetToySpotCount()), (openings, playground.DummyKidsCount));
        Assert.Equal(("PlayingState", playground.GetToySpotCount() - 1), (child.CurrentActivity, child.spotInPlayroom));
    }

    [Theory]
    [InlineData("SOWS!1", null, CloudsManager.MessageType.cDocQueue)]
    [InlineData("SOWS!7", "NULL")]      // no such seat
    [InlineData("GTDR!2")]
    [InlineData("WIDRS")]
    [InlineData("HS")]
    [InlineData("GHCS")]
    [InlineData("PS!2", "NULL")]        // children who need a doctor have no toy
    [InlineData("NULL")]
    public void Ill_children_continue_where_they_were_saved(string saved, string? expected = null, CloudsManager.MessageType? expectedMessage = null)
    {
        using var hospital = new TestClinic($"3/0/-1.00/C(30,40)!{saved}^{KidBiography}^0^False/0;0/0");
        var child = (ChildPatientAI)hospital.Room.WaitingPatients.First();
        Assert.Equal($"C(30,40)!{expected ?? saved}^{KidBiography}^0^False", child.SaveToString().Replace($"C{child.position}", "C(30,40)"));
        Assert.Equal(expectedMessage, child.CloudState == CloudsManager.CloudState.notActive ? child.CloudMessage : null);
    }

    [Fact]
    public void A_child_waits_is_cured_leaves_positive_energy_and_goes_home()
    {
        using var hospital = new TestClinic($"3/2/-1.00/C(20,57)!GTDR!0^{KidBiography}^0^False?C(20,57)!GTDR!1^{KidBiography}^0^False/0;0/0");
        var room = hospital.Room;
        var secondChild = (ChildPatientAI)hospital.Room.WaitingPatients.Last();
        hospital.PlaySeconds(75);
        Assert.Equal("HealingState", ((ChildPatientAI)room.currentPatient!).CurrentActivity);
        Assert.Equal("SittingOnRoomWaitingSpot", secondChild.CurrentActivity);
        hospital.PlaySeconds(150);
        Assert.Equal((2, 2), (room.CuredPatients, GameState.Get().PatientsCount.PatientsCuredCountKids));
        Assert.Equal(4, room.Collectables.Count);
        hospital.PlaySeconds(60);
        Assert.False(secondChild.IsAlive());
    }

    [Theory]
    [InlineData(3, 5, true, 0)]     // the first patient beyond the three places for elixirs is sent away
    [InlineData(3, 3, false, 0)]
    [InlineData(9, 5, false, 1)]    // the next patient will be a child
    [InlineData(9, 0, false, 0)]
    public void A_new_playground_sends_each_doctor_a_child(int slotCount, int patientCount, bool isPatientSentAway, int kidsToSpawn)
    {
        var people = patientCount == 0 ? "None" : string.Join('?', Enumerable.Repeat(TestClinic.SavedPatient, patientCount));
        using var hospital = new TestClinic($"{slotCount}/0/-1.00/{people}/0;0/0");
        var room = hospital.Room;
        var initialPatients = hospital.Room.WaitingPatients.ToArray();
        ReferenceHolder.GetHospital()!.Children.SpawnKid = ChildPatientAI.Spawn;
        room.DissmisPatientIfPossibleOrForceSpawnInNextSpawn();
        Assert.Equal((patientCount, kidsToSpawn), (room.WaitingPatients.Count, GameState.Get().KidsToSpawn));
        Assert.Equal(isPatientSentAway ? [slotCount]
            : [], Enumerable.Range(0, patientCount).Where(place => room.WaitingPatients.ElementAt(place) is ChildPatientAI));
        Assert.Equal(isPatientSentAway, initialPatients.Any(static patient => patient is ClinicPatientAI { isGoHome: true }));
    }

    [Fact]
    public void Children_find_their_way_to_the_lawn_the_toys_and_the_doctor()
    {
        using var hospital = new TestHospital();
        var places = PlaygroundLayout.Read();
        var street = PeoplePlaces.Read().startingPoints[^1];
        foreach (var tile in places.lawn)
        {
            Assert.True(hospital.HasPath(street, tile, PathType.GoPlaygroundPath), $"no way to {tile}");
            Assert.True(hospital.HasPath(tile, new Vector2i(30, 42), PathType.GoHealingPath), $"no way from {tile}");
        }
        foreach (var toy in places.toys)
            Assert.True(hospital.HasPath(PeoplePlaces.Read().tutorialKid, places.position + toy.spot, PathType.GoPlaygroundPath), $"no way to toy {toy.id}");
    }
}
