using Wendmoor.Wards;

namespace Wendmoor.Tests;

/// <summary>Tests of the emergency building, and of the list of beds that it opens.</summary>
public sealed class BedListTests : IDisposable
{
    readonly TestWard hospital = new();
    readonly HospitalUIController hub = UIController.CreateHospitalUI();
    readonly Emergency building = new SceneObject("emergency").Add(new Emergency());

    public void Dispose() => hospital.Dispose();

    static T FindElement<T>(string name) where T : Element => Assert.IsAssignableFrom<T>(Engine.Current.Ui.Find("MainPatientCardPopUpController/" + name));

    MainPatientCardPopUpController OpenBedList()
    {
        building.Clicked();
        hospital.PlaySeconds(1);
        return hub.Popup<MainPatientCardPopUpController>();
    }

    [Fact]
    public void The_list_leads_to_the_card_of_the_chosen_patient()
    {
        hospital.WaitForPatients();
        var list = OpenBedList();
        Assert.True(list.IsVisible);
        Engine.Current.Ui.FindAll("MainPatientCardPopUpController/Choose").OfType<Button>().Last().Click();
        FindElement<Button>("Visit").Click();
        hospital.PlaySeconds(1);
        Assert.Equal((false, hospital.Beds[1].Info), (list.IsVisible, hub.PatientCard.CurrentCharacter));
    }

    [Fact]
    public void The_wait_for_an_empty_bed_is_ended_and_paid_for_only_once()
    {
        hospital.WaitForPatients();
        hospital.Beds[0].Discharge();
        OpenBedList();
        var diamonds = GameState.Get().GetDiamondAmount();
        var speedUpButton = FindElement<Button>("Speed up");
        speedUpButton.Click();
        speedUpButton.Click();
        speedUpButton.Click();
        Assert.Equal((diamonds - HospitalBed.WardSpeedUpPrice, HospitalBed.BedStatus.WaitForPatient),
            (GameState.Get().GetDiamondAmount(), hospital.Beds[0]._BedStatus));
    }

    [Fact]
    public void A_tap_for_one_bed_never_ends_the_wait_for_another()
    {
        hospital.WaitForPatients();
        for (var bed = 0; bed < 2; bed++) hospital.Beds[bed].Discharge();
        var list = OpenBedList();
        var diamonds = GameState.Get().GetDiamondAmount();
        DiamondTransactionController.Instance.ToggleSystem(true);
        for (var bed = 0; bed < 2; bed++) hospital.Beds[bed].SpeedUpOffer.Buy(list);
        Assert.Equal(diamonds, GameState.Get().GetDiamondAmount());
    }

    [Fact]
    public void The_buildings_sign_stays_until_the_list_is_opened()
    {
        Emergency.SetIndicatorVisible();
        hospital.PlaySeconds(0.5f);
        Assert.NotNull(Engine.Current.Ui.Find("Emergency sign"));
        OpenBedList();
        Assert.Null(Engine.Current.Ui.Find("Emergency sign"));
    }

    [Fact]
    public void The_sign_disappears_with_the_building()
    {
        static int CountSigns() => Engine.Current.Ui.WorldLayer.Children.Count(static sign => sign.Name == "Emergency sign");
        Emergency.SetIndicatorVisible();
        hospital.PlaySeconds(0.5f);
        var initialSignCount = CountSigns();
        building.Object.Destroy();
        Assert.Equal(initialSignCount - 1, CountSigns());
    }

    [Fact]
    public void The_list_doesnt_open_before_there_are_patients()
    {
        GameState.Get().hospitalLevel = 2;
        Assert.False(OpenBedList().IsVisible);
    }

    [Fact]
    public void The_list_doesnt_open_without_a_ward()
    {
        hospital.Room.SetAnchored(false);
        hospital.Room.IsoDestroy();
        Assert.False(OpenBedList().IsVisible);
    }
}
