using Wendmoor.Maternity;
using Wendmoor.TutorialSystem;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Tests;

/// <summary>Tests of what the maternity ward shows to the player, such as signs, cards and hints.</summary>
public sealed class HintTests : IDisposable
{
    readonly TestWardWithMothers ward = new(isFirstMother: true, hasAllRooms: true);
    readonly BaseUIController hub;

    public HintTests() => hub = ward.CreateUserInterface();

    public void Dispose() => ward.Dispose();

    static Element FindElement(string path) => Engine.Current.Ui.Find(path)!;

    static void ClickButton(string path) => ((Button)FindElement(path)).Clicked!();

    string? GetSignIcon(string room) => Engine.Current.Ui.Find($"{room} sign") is Button { IsDestroyed: false } sign ? sign.Icon!.ToString() : null;

    [Theory]
    [InlineData("WFSTD!WaitingRoomBlueOrchid", true, false)]    // her card has already been opened
    [InlineData("ID!WaitingRoomBlueOrchid!600", true, false)]
    [InlineData("WFC!WaitingRoomBlueOrchid", true, false)]
    [InlineData("WFL!WaitingRoomBlueOrchid!1800", true, false)]
    [InlineData("RFL!WaitingRoomBlueOrchid", true, true)]
    [InlineData("WFCR!WaitingRoomBlueOrchid", true, true)]
    public void The_first_mother_asks_for_the_player_whenever_the_next_step_is_free(string state, bool needsAttention, bool hasSign)
    {
        ward.PutMother(bed: 0, state, info: "3600@7200@14400@1@Vitamins(0)#3");
        ward.PlaySeconds(0.5f);
        Assert.Equal((needsAttention, hasSign), (ward.Beds[0].NeedsAttention, GetSignIcon("WaitingRoomBlueOrchid") is not null));
    }

    // The tutorial points at the vitamins only if there are enough for the mother. Otherwise, the player can only wait.
    [Theory]
    [InlineData("Vitamins(0)%3%1%60%10%", "Vitamins")]
    [InlineData("Vitamins(0)%2%1%60%10%", null)]
    [InlineData("", null)]
    public void While_a_mother_waits_for_vitamins_the_guide_leads_to_them(string savedGlass, string? expectedTarget)
    {
        ward.PutMother(bed: 0, "WFC!WaitingRoomBlueOrchid", info: "3600@7200@14400@1@Vitamins(0)#3");
        for (var i = 1; i < ward.Beds.Count; i++) ward.PutMother(i, $"WFL!{ward.Beds[i].Room.Tag}!1800");
        var save = ward.CreateSave();
        save.MaternityIsFirstLoopCompleted = true;
        save.LaboratoryObjectsData = savedGlass.Length == 0 ? [] : ["EliTank$(54,50)/South/working/null;2/0", $"VitaminMaker$(8,22)/West/working/null;{savedGlass}#!57;1/4"];
        ward.Load(save);
        ward.PlaySeconds(1);
        Assert.Equal(expectedTarget, FirstMothersGuidance.GetNextTarget()?.Element?.Name);
        Assert.Equal(expectedTarget is null, FirstMothersGuidance.IsOnlyWaiting);
        if (expectedTarget is null) return;
        ClickButton(expectedTarget);
        ward.PlaySeconds(1);
        for (var i = 0; i < 3; i++) Assert.IsType<Button>(FirstMothersGuidance.GetNextTarget()?.Element).Clicked!();
        Assert.False(FirstMothersGuidance.GetNextTarget().HasValue);
        hub.ActivePopUps[^1].Exit();
        ward.PlaySeconds(1);
        Assert.True(ward.Beds[0].NeedsAttention);
    }

    [Fact]
    public void The_result_of_the_blood_test_hangs_by_the_bed_until_the_mother_gets_her_vitamins()
    {
        ward.PutMother(bed: 0, "WFDR!WaitingRoomBlueOrchid");
        ward.PlaySeconds(0.5f);
        Assert.Null(Engine.Current.Ui.Find("Result"));
        ward.Beds[0].Patient!.Notify(StateNotifications.CuresDelivered, parameters: null);
        ward.PlaySeconds(2);
        Assert.NotNull(Engine.Current.Ui.Find("Result"));
        ward.Beds[0].Patient!.Notify(StateNotifications.CuresDelivered, parameters: null);
        ward.PlaySeconds(0.5f);
        Assert.Null(Engine.Current.Ui.Find("Result"));
    }

    [Fact]
    public void The_blood_tests_panel_keeps_up_with_its_queue()
    {
        for (var i = 0; i < 2; i++) ward.PutMother(i, $"{(i == 0 ? "ID" : "IDQ")}!{ward.Beds[i].Room.Tag}!600");
        ward.BloodTestRoom.ShowPanel();
        ward.PlaySeconds(0.5f);
        var firstMother = ward.Beds[0].Patient!;
        var secondMother = ward.Beds[1].Patient!;
        var nextPortrait = GetPortrait("Queue");
        Assert.NotEqual(nextPortrait, GetPortrait("Current"));
        ward.SimulateAbsence(600);
        ward.PlaySeconds(0.1f);
        Assert.Equal((MaternityPatientStateTag.ID, nextPortrait), (secondMother.Tag, GetPortrait("Current")));
        ClickButton("BloodTestHover/Speed up");
        ward.PlaySeconds(3);
        Assert.Equal((WFC, WFC), (firstMother.Tag, secondMother.Tag));
        Assert.Empty(FindElement("BloodTestHover/Current").Children);
        // The button for those who haven't been tested yet leads to their cards. It is updated even if nobody is being tested.
        for (var i = 3; i < ward.Beds.Count; i++) ward.PutMother(i, $"WFL!{ward.Beds[i].Room.Tag}!1800");
        ward.PutMother(bed: 2, "GO!(53,69)!1!1");
        ward.BloodTestRoom.ShowPanel();
        ward.PlaySeconds(3);
        var button = (Button)FindElement("BloodTestHover/Patients");
        Assert.True(button.IsDisabled);
        ward.Beds[2].Patient!.Notify(StateNotifications.ForceTeleportToHospitalBed, parameters: null);
        ward.PlaySeconds(0.5f);
        Assert.False(button.IsDisabled);
        button.Clicked!();
        ward.PlaySeconds(1);
        Assert.Equal(MaternityPatientStateTag.WFSTD, hub.Popup<MaternityPatientCardController>().currentModel?.Patient?.Tag);

        static string? GetPortrait(string section) => ((Picture)FindElement($"{section}/Portrait")).Model;
    }

    [Theory]
    [InlineData("WFSTD!WaitingRoomTulip")]
    [InlineData("IDQ!WaitingRoomTulip!7")]
    public void A_card_closes_when_it_leads_to_another_panel(string state)
    {
        for (var i = 0; i < 3; i++) ward.PutMother(i, $"IDQ!{ward.Beds[i].Room.Tag}!{i}");
        var tulipBed = ward.Beds.Single(static bed => bed.Room.Tag == "WaitingRoomTulip");
        ward.PutMother(ward.Beds.ToList().IndexOf(tulipBed), state);
        hub.Popup<MaternityPatientCardController>().Open(ward.Beds[^1].Room.Tag == "WaitingRoomTulip" ? ward.Beds[^1] : tulipBed);
        ward.PlaySeconds(1);
        var tag = tulipBed.Patient!.Tag;
        ClickButton("MaternityPatientCardController/Do it");
        ward.PlaySeconds(1);
        Assert.Equal((tag, true), (tulipBed.Patient!.Tag, hub.ActiveHover is BloodTestHover));
        Assert.Empty(hub.ActivePopUps);
    }

    [Theory]
    [InlineData("RFL!WaitingRoomBlueOrchid", "WaitingRoomBlueOrchid", GTLR)]
    [InlineData("LF!LabourRoomBlueOrchid!LabourRoomBlueOrchid", "LabourRoomBlueOrchid", RTWR)]
    public void A_double_click_on_a_sign_does_what_it_says_and_doesnt_open_the_card(string state, string room, MaternityPatientStateTag nextTag)
    {
        ward.PutMother(bed: 0, state);
        ward.Beds[0].Room.MoveCameraToThisRoom();
        ward.PlaySeconds(2);
        var input = ward.Engine.Input;
        input.MovePointer(ward.Engine.Ui.ToPixels(FindElement($"{room} sign").Area.Centre));
        input.Press(MouseButton.Left);
        ward.PlaySeconds(0.1f);
        input.Release(MouseButton.Left);
        ward.PlaySeconds(0.1f);
        Assert.Equal((nextTag, true), (ward.Beds[0].Patient!.Tag, input.WouldIgnoreAsDoubleClick(input.PointerPosition)));
    }

    [Fact]
    public void Babies_are_celebrated_one_by_one_before_the_new_level()
    {
        for (var i = 0; i < 2; i++) ward.PutMother(i, $"LF!{ward.Beds[i].Room.Tag.Replace("Waiting", "Labour", StringComparison.Ordinal)}");
        TestWardWithMothers.Player.AddExperience(139, EconomySource.DebugCheats);
        for (var i = 0; i < 2; i++) ward.Beds[i].CareStep.ButtonAction!(null);
        Assert.Equal(2, TestWardWithMothers.Player.maternityLevel);
        for (var i = 0; i < 2; i++)
        {
            ward.PlaySeconds(2);
            var popup = Assert.IsType<BabyPopupUI>(Assert.Single(hub.ActivePopUps));
            Assert.Equal(ward.Beds[i].Patient!.Baby!.FullName, ((Label)FindElement("BabyPopupUI/Name")).Text);
            popup.Exit();
        }
        ward.PlaySeconds(4);
        Assert.IsAssignableFrom<LevelUpPopUpController>(Assert.Single(hub.ActivePopUps));
    }
}
