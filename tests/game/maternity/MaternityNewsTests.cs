using Wendmoor.Maternity;

namespace Wendmoor.Tests;

/// <summary>Tests of the news about the maternity ward that players get while they are in the hospital.</summary>
public sealed class MaternityNewsTests : IDisposable
{
    const string SavedBiography = "0*1*4*False*0*40*NAME_FEMALE_0_1*SURNAME_0_3*4*1*3*3*8*1", SavedNeeds = "3600@7200@14400@1@Vitamins(0)#3*Vitamins(1)#2";

    readonly TestHospital hospital = new();

    public void Dispose() => hospital.Dispose();

    /// <summary>Loads a hospital whose maternity ward has one bed. The player left the ward the given number of seconds ago.</summary>
    MaternityWard LoadHospital(string bed, string mother, long secondsAway, string villa = "Enabled", bool isVisit = false)
    {
        var record = SaveLoadController.GenerateDefaultSave();
        var now = hospital.Engine.Clock.Now.ToUnixTimeSeconds();
        record.Level = 30;
        record.MaternityWardData = [villa, "0"];
        record.saveDateTime = now;
        record.MaternitySaveDateTime = now - secondsAway;
        record.MaternityClinicObjectsData = [$"WaitingRoomRose$(46,45)/North/working/null;5;{bed}", "LabourRoomRose$(52,51)/North/working/null;6"];
        record.MaternityPatients = [$"17!(47,47)!-1!{SavedNeeds}!{mother}^{SavedBiography}^"];
        hospital.Map.ReloadGame(record, visitingMode: isVisit, reloadGameState: !isVisit);
        hospital.CountAndClearErrors();
        return hospital.Map.GetBuilding<MaternityWard>()!;
    }

    static MaternityStatusController News => AllFeatures.Get<MaternityStatusController>();

    [Theory]
    [InlineData("OR/17", "WFL!WaitingRoomRose!90", 80, false)]
    [InlineData("OR/17", "WFL!WaitingRoomRose!90", 91, true)]
    [InlineData("OR/17", "RFL!WaitingRoomRose", 0, true)]
    [InlineData("OR/17", "WFDR!WaitingRoomRose", 5000, false)]    // she was already waiting when the player left
    [InlineData("WFP/20/900", "nobody", 21, true)]
    [InlineData("OR/17", "GO!(53,69)!50!900", 40, false)]
    public void There_is_news_when_something_has_happened_since_the_player_was_there(string bed, string mother, long secondsAway, bool expected)
    {
        LoadHospital(bed, mother, secondsAway);
        Assert.Equal(expected, News.Forecast!.HasNews);
    }

    [Fact]
    public void Vitamins_for_a_mother_are_news_once_all_of_them_are_in_stock()
    {
        var villa = LoadHospital("OR/17", "WFC!WaitingRoomRose", secondsAway: 0);
        foreach (var (vitamin, amount, isNews) in new[] { (0, 3, false), (1, 1, false), (1, 1, true) })
        {
            GameState.Get().AddResource(new MedicineRef(MedicineType.Vitamins, vitamin), amount, canExceedLimit: true, EconomySource.DebugCheats);
            Assert.Equal(isNews, News.Forecast!.HasNews);
        }
        // A sign over the villa says so.
        UIController.CreateHospitalUI();
        News.EnterScene(hospital.Root.Object);
        hospital.PlaySeconds(3);
        Assert.True(villa.HasNews);
    }

    [Fact]
    public void There_is_no_news_about_a_friends_ward_or_one_that_isnt_open_yet()
    {
        LoadHospital("OR/17", "WFL!WaitingRoomRose!90", secondsAway: 0);
        Assert.Single(News.Reminders);
        LoadHospital("OR/17", "WFL!WaitingRoomRose!90", secondsAway: 0, isVisit: true);
        Assert.Null(News.Forecast);
        Assert.Empty(News.Reminders);
        LoadHospital("OR/17", "RFL!WaitingRoomRose", secondsAway: 0, villa: "WaitingForUser");
        Assert.Null(News.Forecast);
    }
}

public sealed class MaternityNewsPopupTests : IDisposable
{
    readonly TestEngine game = new(level: 30);

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_popup_sells_missing_vitamins_only_if_the_player_can_pay_for_all_of_them()
    {
        var apple = new MedicineRef(MedicineType.Vitamins, 0);
        var player = game.Player;
        var services = new SceneObject("Services");
        services.Add(new HospitalReferenceHolder { giftSystem = services.Add<GiftSystem>() });
        services.Add<ReferenceHolder>();
        player.AddResource(apple, 1, canExceedLimit: true, EconomySource.DebugCheats);
        var mother = SavedMother.Read("17!(47,47)!-1!1@1@1@1@Vitamins(0)#3!WFC!WaitingRoomRose^^");
        var hub = UIController.CreateHospitalUI();
        player.Diamonds = 50;
        var forecast = new WardForecast([new(MaternityPatientStateTag.WFC, Mother: mother), new(MaternityPatientStateTag.WFL, TimeLeft: 60)], startTime: 0);
        hub.Popup<MaternityStatusPopup>().Open(forecast, static () => { });
        game.Step(20);
        // The other mother's exercises have ended since the player left the ward.
        Assert.NotNull(Engine.Current.Ui.Find("MaternityStatusPopup/RFL"));

        var price = 2 * apple.Entry.diamondPrice;
        player.Diamonds = price - 1;
        ClickBuyButton();
        Assert.Equal((price - 1, 1), (player.Diamonds, player.GetCureCount(apple)));
        player.Diamonds = price;
        ClickBuyButton();
        Assert.Equal((0, 4), (player.Diamonds, player.GetCureCount(apple)));
        Assert.Null(Engine.Current.Ui.Find("MaternityStatusPopup/Buy"));
    }

    void ClickBuyButton()
    {
        ((Button)Engine.Current.Ui.Find("MaternityStatusPopup/Buy")!).Clicked!();
        game.Step(5);
    }
}
