using System.Numerics;
using Wendmoor.Wards;
using static Wendmoor.Wards.PatientCardController;

namespace Wendmoor.Tests;

public sealed class PatientCardTests : IDisposable
{
    readonly TestWard hospital = new();
    readonly HospitalUIController hub;

    public PatientCardTests()
    {
        hub = UIController.CreateHospitalUI();
        hospital.WaitForPatients();
    }

    public void Dispose() => hospital.Dispose();

    PatientCardController Card => hub.PatientCard;

    void OpenCard(HospitalBed bed)
    {
        bed.HandleTap();
        hospital.PlaySeconds(1);
        Assert.True(Card.IsVisible);
    }

    static T FindElement<T>(string name) where T : Element => Assert.IsAssignableFrom<T>(FindElementOrNull(name));
    static Element? FindElementOrNull(string name) => Engine.Current.Ui.Find("PatientCardController/" + name);

    [Fact]
    public void A_double_tap_cures_once_and_pays_what_the_card_shows()
    {
        var bed = hospital.Beds[0];
        var player = GameState.Get();
        var medicine = bed.Info!.requiredMedicines[0].Key.reference;
        hospital.StockMedicinesFor(bed);
        hospital.StockMedicinesFor(bed);
        var medicineCount = player.GetCureCount(medicine);
        OpenCard(bed);
        var coins = player.GetCoinAmount();
        var cureButton = FindElement<Button>("Cure");
        var shownCoins = int.Parse(FindElement<Label>("Reward/Coins").Text, System.Globalization.CultureInfo.InvariantCulture);
        cureButton.Click();
        cureButton.Click();
        Assert.Equal((coins + shownCoins, medicineCount / 2, 1), (player.GetCoinAmount(), player.GetCureCount(medicine), player.patientsHealedEver));
        Assert.False(Card.IsVisible);
        hospital.PlaySeconds(4);
    }

    [Fact]
    public void A_heart_over_the_bed_of_a_patient_who_can_be_cured_leads_to_the_card()
    {
        hospital.StockMedicinesFor(hospital.Beds[1]);
        hospital.PlaySeconds(1);
        var hearts = Engine.Current.Ui.WorldLayer.Children.OfType<Button>().Where(static badge => badge.Icon == Art.WardIcons.Heart).ToList();
        Assert.Equal(hospital.Beds.Count(static bed => bed.CanCure), hearts.Count);
        hearts[0].Click();
        hospital.PlaySeconds(1);
        Assert.True(Card.CurrentCharacter?.CheckCurePosible(out _));
        Assert.Contains(Engine.Current.Ui.FindAll("PatientCardController/Beds/Need/Need"), static need => ((Icon)need).Art == Art.WardIcons.Heart);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the patient hasn't been diagnosed yet
    public void Missing_medicines_can_be_bought_and_cure_at_once(bool isHidden)
    {
        const int AddedDiamonds = 1000, HighLevel = 50;
        var bed = hospital.Beds[0];
        var player = GameState.Get();
        player.AddResource(ResourceType.Diamonds, AddedDiamonds, EconomySource.Tutorial, updateCounter: false);
        if (isHidden)
            bed.Info!.SetRequiredMedicines([new(GameData.Current.Medicines.GetUnlocked(HighLevel).First(static medicine => medicine.IsDiagnosisMedicine()),
                1)]);
        var diamonds = player.GetDiamondAmount();
        var medicine = bed.Info!.requiredMedicines[0].Key.reference;
        OpenCard(bed);
        FindElement<Button>("Cure").Click();
        hospital.PlaySeconds(1);
        Assert.Equal(0, player.patientsHealedEver);
        ((Button)Engine.Current.Ui.Find("BuyResourcesPopUp/Buy")!).Click();
        Assert.Equal(1, player.patientsHealedEver);
        Assert.True(player.GetDiamondAmount() < diamonds);
        Assert.Equal(0, player.GetCureCount(medicine));
        hospital.PlaySeconds(4);
    }

    [Fact]
    public void The_card_points_to_the_examination_room_while_that_is_being_built()
    {
        var site = RotatableObject.GenerateRotatableObject(33, 37, hospital.Map.GetPrefabInfo("Xray")!, Rotation.South);
        hospital.Map.AddRotatableObject(site);
        site.StartBuilding();
        hospital.Beds[0].Info!.SetRequiredMedicines(
            [new(GameData.Current.Medicines.GetUnlocked(level: 20).First(static medicine => medicine.DiagnosedInTag == "Xray"), 1)]);
        OpenCard(hospital.Beds[0]);
        var examineButton = FindElement<Button>("Examine");
        Assert.Equal(Texts.Get("DIAGNOSIS/CHECK"), examineButton.Text);
        examineButton.Click();
        hospital.PlaySeconds(1);
        Assert.False(Card.IsVisible);
        Assert.IsType<BuildingHover>(hub.ActiveHover);
    }

    [Fact]
    public void Only_a_second_tap_soon_after_the_first_sends_somebody_home()
    {
        OpenCard(hospital.Beds[0]);
        var dischargeButton = FindElement<Button>("Discharge");
        dischargeButton.Click();
        hospital.PlaySeconds(2.5f);
        dischargeButton.Click();
        Assert.NotNull(hospital.Beds[0].Patient);
        dischargeButton.Click();
        Assert.Null(hospital.Beds[0].Patient);
        Assert.False(Card.IsVisible);

        // The card has shown another bed since the first tap, so the second tap doesn't confirm anything.
        OpenCard(hospital.Beds[1]);
        dischargeButton.Click();
        FindElement<Button>("Next").Click();
        FindElement<Button>("Next").Click();
        dischargeButton.Click();
        Assert.NotNull(hospital.Beds[1].Patient);
    }

    [Fact]
    public void A_double_click_shows_what_a_patient_likes_and_the_next_click_hides_it()
    {
        OpenCard(hospital.Beds[0]);
        hospital.Click("PatientCardController/Info", times: 2);
        var isWoman = hospital.Beds[0].Info!.Looks.Gender == (int)GenderTypes.Woman;
        Assert.StartsWith(isWoman ? "Female" : "Male", FindElement<Label>("Info hover/Text").Text);
        hospital.PlaySeconds(1);
        hospital.Click("PatientCardController/Info");
        Assert.Null(FindElementOrNull("Info hover"));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1080, 1920)]
    public void Only_a_swipe_across_the_large_card_turns_it(int width, int height)
    {
        hospital.Engine.Ui.Resize(width, height);
        OpenCard(hospital.Beds[0]);
        var swipe = new Vector2(200, 0);
        var largeCard = FindElement<Element>("Frame").Area.Centre;
        var smallCards = FindElement<Element>("Beds").Area.Centre;
        var screenEdge = largeCard with { Y = hospital.Engine.Ui.CanvasSize.Y - 5 };
        foreach (var (from, to) in new[] { (smallCards - swipe / 2, smallCards + swipe / 2), (largeCard, screenEdge), (screenEdge + swipe, largeCard + swipe) })
        {
            Drag(from, to);
            Assert.Equal(hospital.Beds[0].Info, Card.CurrentCharacter);
        }
        Drag(largeCard, largeCard + swipe, isInterrupted: true);
        Assert.Equal(hospital.Beds[0].Info, Card.CurrentCharacter);
        Drag(largeCard, largeCard + swipe);
        Assert.Equal(hospital.Beds[1].Info, Card.CurrentCharacter);

        void Drag(Vector2 from, Vector2 to, bool isInterrupted = false)
        {
            var input = hospital.Engine.Input;
            input.MovePointer(hospital.Engine.Ui.ToPixels(from));
            input.Press(MouseButton.Left);
            hospital.PlaySeconds(0.2f);
            input.MovePointer(hospital.Engine.Ui.ToPixels(to));
            if (isInterrupted) input.ReleaseAll(); else input.Release(MouseButton.Left);
            hospital.PlaySeconds(0.5f);
        }
    }

    [Fact]
    public void The_card_can_be_turned_from_bed_to_bed_and_follows_changes_there()
    {
        var turnCount = 0;
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification +=
            update => turnCount += update.taskType == DailyTask.DailyTaskType.PatientCardSwoosh ? update.amount : 0;
        OpenCard(hospital.Beds[0]);
        FindElement<Button>("Previous").Click();
        Assert.Equal((hospital.Beds[1].Info, 1), (Card.CurrentCharacter, turnCount));
        Assert.True(hospital.Beds[1].Info!.WasPatientCardSeen);
        Assert.True(hospital.Beds[1].Discharge());
        hospital.PlaySeconds(0.5f);
        Assert.Null(Card.CurrentCharacter);
        foreach (var time in (string[])["Waiting/Time", "Beds/Time"])
            Assert.Equal(UIController.GetFormattedShortTime((int)hospital.Beds[1].TimeToNextSpawn), FindElement<Label>(time).Text);
        FindElement<Button>("Speed up").Click();
        hospital.PlaySeconds(0.5f);
        Assert.Null(FindElementOrNull("Waiting/Time"));
        FindElement<Button>("Next").Click();
        Assert.Equal(hospital.Beds[0].Info, Card.CurrentCharacter);

        hospital.Room.IsoDestroy();
        hospital.PlaySeconds(0.5f);
        Assert.False(Card.IsVisible);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_lesson_about_germs_leaves_only_the_microscope_on_the_card(bool isLessonShown)
    {
        Card.AreTutorialsShown = () => isLessonShown;
        hospital.Beds[0].Info!.InfectByDisease(new MedicineRef(MedicineType.Bacteria, 0).Entry, diseasesAmount: 1);
        OpenCard(hospital.Beds[0]);
        Card.ShowBacteriaTutorialMask();
        Card.ShowBacteriaTutorialArrow();
        Card.ShowBacteriaTutorialInfo();
        hospital.PlaySeconds(2);
        Assert.Equal((isLessonShown, isLessonShown, isLessonShown), (Card.IsDarkened, FindElementOrNull("Lesson arrow") is not null, FindElementOrNull("Germ info") is not null));
        Card.Exit();
        hospital.PlaySeconds(1);
        Assert.Equal((false, null, null), (Card.IsDarkened, FindElementOrNull("Lesson arrow"), FindElementOrNull("Germ info")));
    }

    [Fact]
    public void The_lesson_about_germs_never_darkens_its_own_explanation()
    {
        Card.AreTutorialsShown = static () => true;
        hospital.Beds[0].Info!.InfectByDisease(new MedicineRef(MedicineType.Bacteria, 0).Entry, diseasesAmount: 1);
        hospital.Beds[1].Info!.BacteriaGlobalTime = (int)ServerTime.getTime();
        foreach (var (_, language, _) in Languages.All)
        {
            Assert.True(Texts.SetLanguage(language));
            OpenCard(hospital.Beds[0]);
            Card.ShowBacteriaTutorialMask();
            Card.ShowBacteriaTutorialInfo();
            hospital.PlaySeconds(2);
            var explanation = FindElement<Panel>("Germ info");
            Assert.All(Engine.Current.Ui.FindAll("PatientCardController/Shade"), shade => Assert.False(shade.Area.Overlaps(explanation.Area), language));
            Card.Exit();
            hospital.PlaySeconds(1);
        }
    }

    [Theory]
    [InlineData(Mode.CanDoEverything, true, true, true)]
    [InlineData(Mode.CantCureOrDischarge, false, false, false)]
    [InlineData(Mode.CanCureCantDischarge, true, false, false)]
    [InlineData(Mode.VipMode, true, true, true)]
    [InlineData(Mode.BacteriaMode, true, true, true)]
    [InlineData(Mode.CantCureOrDischargeButCanExit, false, false, true)]
    [InlineData(Mode.CantDischarge, true, false, true)]
    public void A_lesson_leaves_only_the_buttons_it_is_about_on_its_patients_card(Mode mode, bool canCure, bool canDischarge, bool canExit)
    {
        Card.AreTutorialsShown = static () => true;
        OpenCard(hospital.Beds[0]);
        Card.SetMode(mode, bed => bed == hospital.Beds[1]);
        Assert.Equal((true, true), (FindElementOrNull("Cure") is not null, FindElementOrNull("Discharge") is not null));
        Card.SetMode(mode, bed => bed == hospital.Beds[0]);
        Assert.Equal((canCure, canDischarge), (FindElementOrNull("Cure") is not null, FindElementOrNull("Discharge") is not null));
        Card.Exit();
        Assert.Equal(canExit, !Card.IsVisible);

        Card.AreTutorialsShown = static () => false;
        Card.SetMode(mode);
        Card.Exit();
        Assert.False(Card.IsVisible);
    }

    [Fact]
    public void A_tap_outside_closes_other_popups_but_not_a_card_that_a_lesson_keeps_open()
    {
        Card.AreTutorialsShown = static () => true;
        Card.SetMode(Mode.CanCureCantDischarge);
        hospital.StockMedicinesFor(hospital.Beds[0]);
        OpenCard(hospital.Beds[0]);
        Assert.False(IsOpenAfterTapBeside());
        hub.FadeClicked();
        Assert.True(Card.IsVisible);
        FindElement<Button>("Cure").Click();
        Assert.False(Card.IsVisible);
        hospital.PlaySeconds(4);
        Assert.False(IsOpenAfterTapBeside());

        bool IsOpenAfterTapBeside()
        {
            var messageBox = hub.Popup<MessageBoxController>();
            messageBox.Ask("", MessageBoxController.Answer.OK);
            hospital.PlaySeconds(1);
            hub.FadeClicked();
            return messageBox.IsVisible;
        }
    }

    [Fact]
    public void Features_can_add_a_help_button_to_the_card_and_show_visitors_who_needs_help()
    {
        var firstBed = hospital.Beds[0];
        var bedPatientHooks = ReferenceHolder.GetHospital()!.BedPatientHooks;
        var patientsToHelp = new List<HospitalCharacterInfo>();
        var visitedPatients = new List<HospitalCharacterInfo?>();
        bedPatientHooks.CardExtensions.Add(parent =>
        {
            var button = new Button("Sing to them", parent);
            return patient => button.Clicked = () => patientsToHelp.Add(patient);
        });
        bedPatientHooks.BedTappedOnVisit = visitedPatients.Add;
        bedPatientHooks.GetAskFriendsAction = patient => () => patientsToHelp.Add(patient);
        OpenCard(firstBed);
        FindElement<Button>("Sing to them").Click();
        FindElement<Button>("Cure").Click();
        hospital.PlaySeconds(1);
        ((Button)Engine.Current.Ui.Find("BuyResourcesPopUp/AskFriends")!).Click();
        Assert.Equal([firstBed.Info!, firstBed.Info!], patientsToHelp);

        // The player can't ask friends again yet, so the button is disabled, and the text doesn't mention friends.
        var isCoolingDown = true;
        bedPatientHooks.CanAskFriendsNow = () => !isCoolingDown;
        FindElement<Button>("Cure").Click();
        hospital.PlaySeconds(1);
        var askFriends = (Button)Engine.Current.Ui.Find("BuyResourcesPopUp/AskFriends")!;
        Assert.Equal((true, Texts.Get("BUY_RESOURCES_INFO")), (askFriends.IsDisabled, ((Label)Engine.Current.Ui.Find("BuyResourcesPopUp/Info")!).Text));
        isCoolingDown = false;
        hospital.PlaySeconds(1);
        Assert.False(askFriends.IsDisabled);
        UIController.get.Popup<BuyResourcesPopUp>().Exit();
        Assert.Null(Engine.Current.Ui.Find("Emergency sign"));
        Card.Exit();

        // The player now visits a hospital with the same patients.
        var now = hospital.Engine.Clock.Now.ToUnixTimeSeconds();
        hospital.Map.ReloadGame(new Save { ID = "host", Level = 4, saveDateTime = now, ClinicObjectsData = [hospital.Room.SaveObject()] }, visitingMode: true,
            reloadGameState: false);
        bedPatientHooks.GetHelpStatus = static _ => HelpStatus.HelpRequested;
        var building = new SceneObject("emergency").Add(new Emergency());
        hospital.PlaySeconds(2);
        Assert.NotNull(Engine.Current.Ui.Find("Emergency sign"));
        Assert.Equal(2, Engine.Current.Ui.WorldLayer.Children.Count(static badge => badge.Name == "Bed badge"));
        var bed = hospital.Map.hospitalBedController.Beds[0];
        bed.HandleTap();
        building.Clicked();
        Assert.Equal([bed.Info, null], visitedPatients);
        Assert.False(Card.IsVisible);
    }
}
