using Wendmoor.Maternity;
using Wendmoor.Platform.Plays;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Tests;

public sealed class MotherTests : IDisposable
{
    readonly TestWardWithMothers ward = new();

    public void Dispose() => ward.Dispose();

    void PerformCareStep() => ward.FirstMother.CareStep.ButtonAction!(null);

    void WaitForState(MaternityPatientStateTag tag, int seconds = 120)
    {
        for (var i = 0; i < seconds && ward.FirstBed.Patient?.Tag != tag; i++) ward.PlaySeconds(1);
        Assert.Equal(tag, ward.FirstMother.Tag);
    }

    [Fact]
    public void A_mother_comes_has_her_baby_and_makes_room_for_the_next()
    {
        WaitForState(WFSTD);
        var initialMother = ward.FirstMother;
        var exercises = new HashSet<string>();
        PerformCareStep();
        Assert.Equal(MaternityPatientStateTag.ID, initialMother.Tag);
        ward.SimulateAbsence(MaternityCoreLoopParametersHolder.BloodTestTime);
        Assert.Equal(WFDR, initialMother.Tag);
        ward.BloodTestRoom.CollectResults();
        ward.PlaySeconds(2);
        Assert.Equal((WFC, true, 0), (initialMother.Tag, initialMother.Info.RequiredCures.Count > 0, ward.BloodTestRoom.Collectables.Count));
        Assert.All(initialMother.Info.RequiredCures.Keys, static vitamin => Assert.True(vitamin.minimumLevel <= TestWardWithMothers.Player.hospitalLevel));
        PerformCareStep();
        for (var i = 0; i < 3; i++)
        {
            ward.PlaySeconds(0.1f);
            exercises.Add(initialMother.anim!.Animation);
            ward.SimulateAbsence(initialMother.Info.MaxPreLabourTime / 3 + 1);
        }
        Assert.Equal((3, RFL), (exercises.Count, initialMother.Tag));
        PerformCareStep();
        WaitForState(IL);
        Assert.InRange(initialMother.TimeLeft, initialMother.Info.MaxLabourTime - 120, initialMother.Info.MaxLabourTime - 1);
        ward.SimulateAbsence(initialMother.Info.MaxLabourTime);
        Assert.Equal((LF, null), (initialMother.Tag, initialMother.Baby));
        PerformCareStep();
        Assert.NotNull(initialMother.Baby);
        WaitForState(B);
        Assert.True(HasBalloons());
        ward.SimulateAbsence(initialMother.Info.MaxHealingAndBondingTime);
        Assert.Equal(WFCR, initialMother.Tag);
        var promisedExperience = Enum.GetValues<MaternityCharacterInfo.Stage>().Sum(initialMother.Info.GetExpForStage);
        PerformCareStep();
        Assert.Equal((GO, promisedExperience), (initialMother.Tag, TestWardWithMothers.Player.ExperienceAmount));
        ward.SimulateAbsence(3600);
        ward.PlaySeconds(0.1f);
        Assert.Equal((false, WFSTD), (initialMother.IsAlive(), ward.FirstMother.Tag));
        Assert.False(HasBalloons());

        bool HasBalloons() => ward.FirstMother.waitingRoom.GetLabourRoom()!.GetObj()!.Children.Any(static part => part.Name is "girl" or "boy");
    }

    [Theory]
    [InlineData("BloodTest$(66,48)/North/working/null;5/12", ";5/12")]    // on land that the player doesn't own
    [InlineData("BloodTest$(44,", ";3/0")]    // can't be read, so the ward gets a new room
    public void A_blood_test_room_whose_place_is_taken_moves_elsewhere(string savedRoom, string expectedDetails)
    {
        var save = ward.CreateSave();
        save.MaternityClinicObjectsData = [savedRoom, "WaitingRoomBlueOrchid$(44,52)/North/working/null", "LabourRoomBlueOrchid$(52,51)/North/working/null"];
        ward.Load(save);
        Assert.EndsWith(expectedDetails, ward.BloodTestRoom.SaveToString());
        WaitForState(WFSTD);
        PerformCareStep();
        Assert.Equal(MaternityPatientStateTag.ID, ward.FirstMother.Tag);
    }

    static void ReplaceBed(Save save, string bed)
    {
        var lines = save.MaternityClinicObjectsData!;
        var index = lines.FindIndex(static line => line.StartsWith("WaitingRoom", StringComparison.Ordinal));
        lines[index] = $"{lines[index].Split(';')[0]};5;{bed}";
    }

    void PutMother(string savedState, string relatives = "", string info = "3600@7200@14400@1@Vitamins(0)#3*Vitamins(77)#2", long secondsAway = 0)
    {
        var save = ward.CreateSave();
        save.MaternityPatients = [$"17WaitingRoomBlueOrchid!(47,47)!-1!{info}!{savedState}^{ward.FirstMother.Info.personalBIO}^{relatives}"];
        ReplaceBed(save, "OR/17WaitingRoomBlueOrchid");
        ward.Load(save, secondsAway);
    }

    [Theory]
    [InlineData("GTWR!WaitingRoomBlueOrchid", "WFSTD!WaitingRoomBlueOrchid")]
    [InlineData("IDQ!WaitingRoomBlueOrchid!1700000000000", "ID!WaitingRoomBlueOrchid!900")]
    [InlineData("ID!WaitingRoomBlueOrchid!12.5", "ID!WaitingRoomBlueOrchid!12.5")]
    [InlineData("WFDR!WaitingRoomBlueOrchid", "WFDR!WaitingRoomBlueOrchid")]
    [InlineData("WFC!WaitingRoomBlueOrchid", "WFC!WaitingRoomBlueOrchid")]
    [InlineData("WFL!WaitingRoomBlueOrchid!1800.5", "WFL!WaitingRoomBlueOrchid!1800.5")]
    [InlineData("RFL!WaitingRoomBlueOrchid", "RFL!WaitingRoomBlueOrchid")]
    [InlineData("GTLR!LabourRoomBlueOrchid!7100", "IL!LabourRoomBlueOrchid!7100")]
    [InlineData("IL!LabourRoomBlueOrchid!100", "LF!LabourRoomBlueOrchid!LabourRoomBlueOrchid", 100)]
    [InlineData("IL!LabourRoomTulip!100", "RFL!WaitingRoomBlueOrchid")]    // that room no longer exists
    [InlineData("LF!LabourRoomBlueOrchid!LabourRoomBlueOrchid", "LF!LabourRoomBlueOrchid!LabourRoomBlueOrchid")]
    [InlineData("RTWR!WaitingRoomBlueOrchid!14000", "B!WaitingRoomBlueOrchid!14000")]
    [InlineData("B!WaitingRoomBlueOrchid!600", "WFCR!WaitingRoomBlueOrchid", 601)]
    [InlineData("GO!(53,69)!940.5!1200", "GO!(53,69)!940.5!1200")]
    public void Every_saved_mother_continues_in_the_same_stage(string saved, string expected, int secondsAway = 0)
    {
        PutMother(saved, secondsAway: secondsAway);
        Assert.Equal(("17WaitingRoomBlueOrchid", expected), (ward.FirstMother.ID, ward.FirstMother.AI.State!.SaveToString()));
        Assert.Equal(expected.StartsWith("IL", StringComparison.Ordinal), Mothers.Current.LabourRooms.Any(static room => room.MovingParts is { IsWorking: true }));
        // Vitamins that don't exist are removed from the mother's needs.
        Assert.Equal("3600@7200@14400@1@Vitamins(0)#3", ward.FirstMother.Info.SaveToString());
        var firstSave = ward.CreateSave();
        var isBorn = ward.FirstMother.Baby is not null;
        ward.Load(firstSave, 0);
        var secondSave = ward.CreateSave();
        Assert.Equal([.. firstSave.MaternityPatients, .. firstSave.MaternityClinicObjectsData!],
            [.. secondSave.MaternityPatients, .. secondSave.MaternityClinicObjectsData!]);
        Assert.Equal(isBorn, ward.FirstMother.Baby is not null);
    }

    [Fact]
    public void A_mother_whose_labour_room_is_gone_points_to_a_new_one()
    {
        PutMother("WFL!WaitingRoomBlueOrchid!1800");
        var save = ward.CreateSave();
        save.MaternityClinicObjectsData!.RemoveAll(static line => line.StartsWith("LabourRoom", StringComparison.Ordinal));
        ward.Load(save);
        PerformCareStep();
        Assert.Equal((RFL, "ROOM_MISSING", "BUILD"), (ward.FirstMother.Tag, ward.FirstMother.CareStep.TitleKey, ward.FirstMother.CareStep.ButtonKey));
    }

    [Theory]
    [InlineData("OR/17WaitingRoomBlueOrchid")]
    [InlineData("WFP/940.5/1200")]
    public void Nobody_can_pay_for_the_next_mother_while_the_labour_room_is_gone(string bed)
    {
        PutMother("GO!(53,69)!940.5!1200");
        var save = ward.CreateSave();
        save.MaternityClinicObjectsData!.RemoveAll(static line => line.StartsWith("LabourRoom", StringComparison.Ordinal));
        ReplaceBed(save, bed);
        ward.Load(save);
        Assert.Contains(ward.CreateSave().MaternityClinicObjectsData!, line => line.EndsWith(bed, StringComparison.Ordinal));
        ward.FirstBed.CareStep.ButtonAction!(null);
        Assert.Equal((10_000, "ROOM_MISSING"), (TestWardWithMothers.Player.GetDiamondAmount(), ward.FirstBed.CareStep.TitleKey));
    }

    [Fact]
    public void A_mother_whose_waiting_room_doesnt_fit_on_the_map_moves_with_it()
    {
        PutMother("WFL!WaitingRoomBlueOrchid!1800");
        var motherID = ward.FirstMother.ID;
        var save = ward.CreateSave();
        var lines = save.MaternityClinicObjectsData!;
        var index = lines.FindIndex(static line => line.StartsWith("WaitingRoom", StringComparison.Ordinal));
        lines[index] = lines[index].Replace("(46,45)", "(52,51)");
        lines.Reverse();
        ward.Load(save);
        Assert.Equal((motherID, WFL), (ward.FirstMother.ID, ward.FirstMother.Tag));
    }

    [Theory]
    [InlineData(null, "LabourRoomBlueOrchid", "BUILD")]
    [InlineData("building/10", "LabourRoomBlueOrchid", "CHECK")]
    [InlineData("working/null", "WaitingRoomBlueOrchid", "CHECK")]
    public void The_bed_of_an_unfinished_waiting_room_points_to_the_next_missing_room(string? savedLabourRoom, string missingRoom, string button)
    {
        var save = ward.CreateSave();
        save.MaternityClinicObjectsData = ["WaitingRoomBlueOrchid$(46,45)/North/building/10"];
        if (savedLabourRoom is not null) save.MaternityClinicObjectsData.Add($"LabourRoomBlueOrchid$(52,51)/North/{savedLabourRoom}");
        ward.Load(save);
        Assert.Equal((GameData.Current.ObjectInfos.Find(missingRoom)!.ShopImage, button),
            (ward.FirstBed.CareStep.RoomPicture, ward.FirstBed.CareStep.ButtonKey));
    }

    [Theory]
    [InlineData("WFSTD!WaitingRoomBlueOrchid", "working/null", 4000, "WaitingRoomBlueOrchid")]
    [InlineData("ID!WaitingRoomBlueOrchid!600", "working/null", 4000, "WaitingRoomRose")]
    [InlineData("ID!WaitingRoomBlueOrchid!600", "working/null", 3999, null)]
    [InlineData("ID!WaitingRoomBlueOrchid!600", "building/3600", 4000, null)]
    public void An_empty_bed_asks_for_the_player_only_after_the_mothers_and_if_a_click_there_helps(string mother, string room, int coins, string? expectedRoom)
    {
        PutMother(mother);
        var save = ward.CreateSave();
        save.MaternityIsFirstLoopCompleted = true;
        save.MaternityClinicObjectsData!.Insert(0, $"WaitingRoomRose$(52,45)/North/{room}");
        ward.Load(save);
        TestWardWithMothers.Player.SetCoinAmount(coins);
        Assert.Equal(expectedRoom, Mothers.Current.RoomNeedingAttention?.Tag);
    }

    [Theory]
    [InlineData((int)GenderTypes.Man, false)]
    [InlineData((int)GenderTypes.Woman, true)]
    public void A_mothers_present_has_the_colour_of_her_baby(int sex, bool isGirl)
    {
        PutMother("WFCR!WaitingRoomBlueOrchid", $"Baby/null|0*{sex}*5*False*0*0*NAME_FEMALE_0_2**0*4*1*12*0*0");
        var present = Art.MaternityIcons.GetPresent(isGirl);
        Assert.Equal((present, present), (ward.FirstMother.CareStep.Picture, MotherSign.GetForRoom(ward.FirstBed.Room, ward.FirstBed)!.Icon));
    }

    [Theory]
    [InlineData("ID!WaitingRoomBlueOrchid!1800")]
    [InlineData("IL!LabourRoomBlueOrchid!1800")]
    public void A_mother_who_is_sent_away_makes_room_for_the_next(string state)
    {
        PutMother(state);
        var initialMotherId = ward.FirstMother.ID;
        ward.CreateUserInterface();
        Assert.Empty(PlayVocabulary.Current.Execute(new PlayLine("goodbye")));
        ward.PlaySeconds(1);
        Assert.NotEqual(initialMotherId, ward.FirstMother.ID);
        Assert.Equal([ward.FirstMother.ID], ward.CreateSave().MaternityPatients!.Select(SavedMother.GetID));
    }

    [Theory]
    [InlineData("WFL!WaitingRoomBlueOrchid!0")]
    [InlineData("IL!LabourRoomBlueOrchid!0")]
    [InlineData("B!WaitingRoomBlueOrchid!0")]
    public void Stages_without_a_duration_end_at_once(string state)
    {
        PutMother(state, info: "0@0@0@0@Vitamins(0)#3");
        ward.PlaySeconds(0.1f);
        Assert.Equal(0, ward.FirstMother.TimeLeft);
        Assert.InRange(ward.FirstMother.StageExperience, 0, 200);
        Assert.NotNull(ward.FirstMother.CareStep.ButtonAction);
    }

    [Theory]
    [InlineData("17WaitingRoomBlueOrchid!nowhere!-1!0@0@0@0@!WFSTD!WaitingRoomBlueOrchid^0^")]
    [InlineData("17WaitingRoomBlueOrchid!(47,47)!-1!0@0@0@0@!DANCING!WaitingRoomBlueOrchid^0^")]
    [InlineData("somebody else")]
    public void A_bed_whose_mother_cannot_be_read_waits_for_the_next(string text)
    {
        var save = ward.CreateSave();
        save.MaternityPatients = [text];
        ReplaceBed(save, "OR/17WaitingRoomBlueOrchid");
        ward.Load(save);
        ward.PlaySeconds(0.1f);
        Assert.Equal(GTWR, ward.FirstMother.Tag);
        Assert.Single(ward.CreateSave().MaternityPatients);
    }
}
