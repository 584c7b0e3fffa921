using Wendmoor.Platform.Services;

namespace Wendmoor.Tests;

/// <summary>Tests of messages from the developers, which may contain a present.</summary>
public sealed class ImageMessageTests : IDisposable
{
    readonly TestEngine game = new(level: 14);
    readonly FakeDecisions decisions = new();

    public ImageMessageTests()
    {
        OutsideServices.Current.Decisions.Implementation = decisions;
        UIController.CreateHospitalUI();
        CognitoEntry.SaveID = "me";
    }

    public void Dispose() => game.Dispose();

    sealed class FakeDecisions : IDecisions
    {
        public Dictionary<string, object?> Answer { get; set; } = [];

        public Task<IReadOnlyDictionary<string, object?>> Fetch(string point, IReadOnlyDictionary<string, object?> parameters) =>
            Task.FromResult<IReadOnlyDictionary<string, object?>>(Answer);
    }

    static Dictionary<string, object?> CreateMessage(string action, params (string Key, object Value)[] parameters)
    {
        static Dictionary<string, object?> CreateDictionary(string key, object value) => new() { [key] = value };
        var response = parameters.ToDictionary(static pair => pair.Key, static pair => (object?)pair.Value);
        response["image"] = new Dictionary<string, object?>
        {
            ["url"] = "tea_trolley", ["title"] = "TITLE_REWARD",
            ["layout"] = CreateDictionary("portrait", CreateDictionary("buttons", new object?[] { CreateDictionary("action", CreateDictionary("value", action)) })),
        };
        return response;
    }

    static string FormatRewards(ImageMessage message) =>
        string.Join(' ', CampaignReward.GetUsableRewards(message).Select(static reward => BaseResourceParser.GiftableToString(reward).Split("||")[1].Replace("#dynamic", "")));

    [Theory]
    [InlineData("5", "softCurrency", "20", "5 20")]
    [InlineData("0", "softCurrency", "20", "20")]
    [InlineData("many", "positiveReward", "5", "")] // not before level 15
    [InlineData("1", "boosterReward", "x,2", "1")]
    [InlineData("1", "boosterReward", "0,2", "1 2#0")]
    [InlineData("1", "decorationReward", "DoctorYellow,1", "1")] // isn't a decoration
    [InlineData("1", "medicinesReward", "Syrop(0),3#Tea(1),2#Syrop(1),0#Balm(0),2", "1 3#Syrop(0) 2#Balm(0)")]
    public void A_message_gives_only_readable_rewards_that_this_player_can_use(string diamonds, string key, string value, string rewards) =>
        Assert.Equal(rewards, FormatRewards(ImageMessage.Parse(CreateMessage("reward", ("hardCurrency", diamonds), (key, value)))!));

    [Fact]
    public void A_present_comes_back_until_it_is_taken_and_is_paid_once()
    {
        decisions.Answer = CreateMessage("reward", ("rewardCampaign", "spring"), ("hardCurrency", 5L));
        var initialDiamonds = game.Player.GetDiamondAmount();
        var popup = UIController.get.Popup<AlertPopupController>();
        bool DoesMessageAppear()
        {
            popup.Show();
            game.Step(30);
            ImageMessagePopUp.RequestAndShow(DecisionPoint.iap_shop_open, popupBelow: popup);
            game.Step(60);
            return UIController.get.FindPopup<ImageMessagePopUp>() is { IsVisible: true };
        }

        Assert.True(DoesMessageAppear());
        UIController.get.Popup<ImageMessagePopUp>().Exit();
        game.Step(30);
        Assert.True(DoesMessageAppear());
        var takeButton = (Platform.Ui.Button)Engine.Current.Ui.Find("ImageMessagePopUp/reward")!;
        takeButton.Click();
        takeButton.Click();
        game.Step(90);
        Assert.Equal(initialDiamonds + 5, game.Player.GetDiamondAmount());

        var record = new Save { ID = "me" };
        AllFeatures.Get<Receipts>().WriteDataChangedByVisits(record);
        Assert.Equal(["Message;spring"], record.Receipts);
        Assert.False(DoesMessageAppear());
    }

    [Fact]
    public void A_message_closed_by_a_new_level_returns_even_after_another_one()
    {
        var popup = UIController.get.Popup<ImageMessagePopUp>();
        foreach (var campaign in (string[])["spring", "summer"])
        {
            var reopenAction = popup.ReopenAction;
            popup.Open(ImageMessage.Parse(CreateMessage(campaign, ("rewardCampaign", campaign)))!);
            game.Step(30);
            popup.Exit();
            game.Step(30);
            reopenAction?.Invoke();
        }
        game.Step(30);
        Assert.NotNull(Engine.Current.Ui.Find("ImageMessagePopUp/spring"));
    }

    [Fact]
    public void All_buttons_fit_into_a_message_that_offers_two_products_and_lead_to_the_till()
    {
        _ = IAPController.instance.Initialize();
        game.Step(5);
        UIController.get.Popup<ImageMessagePopUp>().Open(new("tea_trolley", "TITLE_REWARD", "", ["vgp", "vgp2", "later"],
            new Dictionary<string, object?> { ["iapProduct"] = "coins2", ["iapProduct2"] = "diamonds1" }));
        game.Step(30);
        var sheet = Engine.Current.Ui.Find("ImageMessagePopUp/Sheet")!.Area;
        Assert.All((string[])["coins2", "diamonds1", "later"], name =>
        {
            var button = Engine.Current.Ui.Find($"ImageMessagePopUp/{name}")!.Area;
            Assert.True(button.X >= sheet.X && button.Right <= sheet.Right, name);
        });
        ((Platform.Ui.Button)Engine.Current.Ui.Find("ImageMessagePopUp/diamonds1")!).Click();
        game.Step(30);
        Assert.NotNull(Engine.Current.Ui.Find("TillPopUp"));
    }
}
