namespace Wendmoor.Tests.Shop;

public sealed class SpendingTests
{
    sealed class FakeTransactionMaker : IDiamondTransactionMaker
    {
        Guid id = Guid.NewGuid();
        public void InitializeID() => id = Guid.NewGuid();
        public Guid GetID() => id;
        public void EraseID() => id = Guid.Empty;
    }

    [Fact]
    public void Spending_diamonds_needs_a_second_tap_on_the_same_screen_in_time()
    {
        using var game = new TestEngine();
        var purchases = new List<string>();
        var firstScreen = new FakeTransactionMaker();
        var secondScreen = new FakeTransactionMaker();
        var controller = DiamondTransactionController.Instance;
        void TapBuyButton(FakeTransactionMaker screen, string purchase, int diamonds = 5) =>
            controller.AddDiamondTransaction(diamonds, () => purchases.Add(purchase), screen);

        TapBuyButton(firstScreen, "nobody asked for a question");
        controller.ToggleSystem(true);
        TapBuyButton(firstScreen, "free", diamonds: 0);
        TapBuyButton(firstScreen, "first tap");
        game.Step(57);
        TapBuyButton(firstScreen, "second tap");
        TapBuyButton(firstScreen, "too early");
        game.Step(63);
        TapBuyButton(firstScreen, "too late");
        TapBuyButton(secondScreen, "elsewhere");
        TapBuyButton(firstScreen, "back again");
        firstScreen.InitializeID();
        TapBuyButton(firstScreen, "opened anew");
        Engine.Current.Pause();
        TapBuyButton(firstScreen, "after a pause");
        Assert.Equal(["nobody asked for a question", "free", "first tap"], purchases);

        firstScreen.EraseID();
        TapBuyButton(firstScreen, "without a screen");
        Assert.Equal("without a screen", purchases[^1]);
        Assert.Equal(1, game.CountAndClearErrors());
    }

    [Theory]
    [InlineData("sold", 5, "")]
    [InlineData("the shop opens", 4, "")]
    [InlineData("sold", 5, "asked twice")]
    [InlineData("", 5, "asked twice, overtaken meanwhile")]
    [InlineData("the shop opens", 5, "asked twice, spent elsewhere meanwhile")]
    public void Nothing_is_paid_for_without_being_delivered(string expected, int diamonds, string situation)
    {
        using var game = new TestEngine(level: 10);
        var log = new List<string>();
        var isAvailable = true;
        var screen = new FakeTransactionMaker();
        UIController.CreateHospitalUI().ButtonBuyDiamonds = () => log.Add("the shop opens");
        game.Player.SetDiamondAmount(diamonds);
        DiamondTransactionController.Instance.ToggleSystem(situation.StartsWith("asked twice"));
        void TapBuyButton() => new DiamondOffer(Price: 5, EconomySource.SpeedUpDoctor) { IsValid = () => isAvailable, Deliver = () => log.Add("sold") }.Buy(screen);

        TapBuyButton();
        if (situation.StartsWith("asked twice")) Assert.Empty(log);
        isAvailable = !situation.Contains("overtaken");
        if (situation.Contains("elsewhere")) game.Player.RemoveDiamonds(1, EconomySource.GetBooster);
        if (situation.Length > 0) TapBuyButton();
        Assert.Equal((expected, expected == "sold" ? 0 : situation.Contains("elsewhere") ? 4 : diamonds), (string.Concat(log), game.Player.Diamonds));
    }

    [Theory]
    [InlineData("sold", 50, "")]
    [InlineData("sold", 40, "buys")]
    [InlineData("resigned", 40, "buys, overtaken meanwhile")]
    [InlineData("resigned", 40, "closes")]
    public void Players_with_too_few_coins_can_buy_the_missing_ones_and_then_get_the_goods(string expected, int coins, string answer)
    {
        using var game = new TestEngine(level: 10);
        UIController.CreateHospitalUI();
        var log = new List<string>();
        var isAvailable = true;
        game.Player.SetCoinAmount(coins);
        game.Player.SetDiamondAmount(20);
        var isPaid = new CoinOffer(Price: 50, EconomySource.RenewBuilding)
        { IsValid = () => isAvailable, Deliver = () => log.Add("sold"), OnDeclined = () => log.Add("resigned") }.Buy();
        Assert.Equal(coins >= 50, isPaid);
        game.Step(30);
        isAvailable = !answer.Contains("overtaken");
        if (answer.StartsWith("buys")) UIController.get.Popup<BuyResourcesPopUp>().BuyResources();
        else if (answer == "closes") UIController.get.Popup<BuyResourcesPopUp>().Exit();
        Assert.Equal((expected, expected == "sold" ? 0 : coins), (string.Concat(log), game.Player.Coins));
    }

    [Fact]
    public void A_double_click_pays_only_once()
    {
        using var game = new TestEngine(level: 10);
        game.Player.SetCoinAmount(100);
        var buyButton = new Button("Buy", Engine.Current.Ui.Hud) { Clicked = static () => new CoinOffer(Price: 50, EconomySource.RenewBuilding) { Deliver = static () => { } }.Buy() }
            .Centre(Anchor.Middle, 200, 80);
        game.Step(1);
        var input = Engine.Current.Input;
        input.MovePointer(Engine.Current.Ui.ToPixels(buyButton.Area.Centre));
        for (var click = 0; click < 2; click++)
        {
            input.Press(MouseButton.Left);
            game.Step(2);
            input.Release(MouseButton.Left);
            game.Step(2);
        }
        Assert.Equal(50, game.Player.Coins);
    }

    [Fact]
    public void Only_resources_that_are_still_missing_are_sold()
    {
        using var game = new TestEngine(level: 10);
        UIController.CreateHospitalUI();
        var popup = UIController.get.Popup<BuyResourcesPopUp>();
        var log = new List<string>();
        var blueElixir = new MedicineRef(MedicineType.BaseElixir, 1);
        void AddElixirs(int amount) => game.Player.AddResource(blueElixir, amount, canExceedLimit: true, EconomySource.DailyRewards);
        void OpenPopup() => popup.Open(new MissingResources(medicines: [(3, blueElixir.Entry)]), () => log.Add("bought"), () => log.Add("resigned"));

        game.Player.SetDiamondAmount(20);
        DiamondTransactionController.Instance.ToggleSystem(true);
        OpenPopup();
        game.Step(30);
        popup.BuyResources();
        AddElixirs(2);
        // The price has changed since the first tap, so this tap doesn't confirm the purchase.
        popup.BuyResources();
        Assert.Equal(20, game.Player.Diamonds);
        popup.BuyResources();
        Assert.Equal((20 - blueElixir.Entry.diamondPrice, 3), (game.Player.Diamonds, game.Player.GetCureCount(blueElixir)));
        OpenPopup();
        game.Step(30);
        AddElixirs(3);
        game.Step(15);
        Assert.False(popup.IsVisible);
        Assert.Equal(["bought", "resigned"], log);
    }

    [Fact]
    public void All_missing_resources_are_sold_for_one_price()
    {
        using var game = new TestEngine(level: 10);
        var syrup = new MedicineRef(MedicineType.Syrop, 1).Entry;
        Assert.Equal((13, 14), (new MissingResources(coins: 100).Price, new MissingResources(positiveEnergy: 7).Price));
        var missingCures = new MissingResources(medicines: [(7, syrup)]);
        Assert.Equal(7 * syrup.diamondPrice, missingCures.Price);
        Assert.Equal((int)(7 * syrup.diamondPrice * 1.5f), new MissingResources(medicines: [(7, syrup)], medicinePriceFactor: 1.5f).Price);

        // The price of a diagnosis includes the machine's time, and also the energy if the player hasn't paid it yet.
        var brainMedicine = GameData.Current.Medicines.GetUnlocked(level: 52).First(medicine => medicine.Disease?.DiseaseType == DiseaseType.Brain);
        int GetPrice(MissingResources.DiagnosisState state) => new MissingResources(medicines: [(1, brainMedicine)], diagnosis: state).Price;
        var priceWithoutDiagnosis = GetPrice(MissingResources.DiagnosisState.NotNeeded);
        var priceAfterPaying = GetPrice(MissingResources.DiagnosisState.Paid);
        var priceBeforePaying = GetPrice(MissingResources.DiagnosisState.Unpaid);
        // 2 diamonds for 25 minutes, 8 diamonds for 4 units of energy
        Assert.Equal((brainMedicine.diamondPrice, 2, 8),
            (priceWithoutDiagnosis, priceAfterPaying - priceWithoutDiagnosis, priceBeforePaying - priceAfterPaying));
    }

    [Fact]
    public void The_popup_sells_missing_resources_and_then_continues_the_action()
    {
        using var game = new TestEngine(level: 10);
        UIController.CreateHospitalUI();
        var popup = UIController.get.Popup<BuyResourcesPopUp>();
        var log = new List<string>();
        var blueElixir = new MedicineRef(MedicineType.BaseElixir, 1);
        void OpenPopup() => popup.Open(new MissingResources(coins: 100, medicines: [(3, blueElixir.Entry)]), () => log.Add("bought"), () => log.Add("resigned"));

        game.Player.SetDiamondAmount(15);
        OpenPopup();
        game.Step(30);
        popup.BuyResources();
        Assert.True(popup.IsVisible);    // one diamond is missing, and the shop is closed in this test
        popup.Exit();
        game.Step(30);

        game.Player.SetDiamondAmount(20);
        OpenPopup();
        game.Step(30);
        popup.BuyResources();
        popup.BuyResources();
        Assert.Equal(["resigned", "bought"], log);
        Assert.Equal((4, 100, 3), (game.Player.Diamonds, game.Player.Coins, game.Player.GetCureCount(blueElixir)));
    }
}
