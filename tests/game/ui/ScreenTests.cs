using Wendmoor.Lab;

namespace Wendmoor.Tests.Ui;

/// <summary>Tests rules that apply to all screens, for example that they can be used without a mouse.</summary>
public sealed class ScreenTests : IDisposable
{
    static readonly Dictionary<string, Action<BaseUIController>> screens = new()
    {
        ["leave"] = static hub => hub.ExitPopUp.Show(),
        ["settings"] = static hub => hub.ButtonSettings!(),
        ["languages"] = static hub => hub.Popup<LanguageSettingsPopUp>().Show(),
        ["notifications"] = static hub => hub.Popup<AdvancedSettingsPopup>().Show(),
        ["support"] = static hub => hub.Popup<SupportPopup>().Show(),
        ["credits"] = static hub => hub.Popup<CreditsPopup>().Show(),
        ["next level"] = static hub => hub.ButtonXPBar!(),
        ["locked feature"] = static hub => hub.Popup<LockedFeatureArtPopUpController>().Open(LockedFeature.Pharmacy, canUnlock: false),
        ["missing coins"] = static hub => hub.Popup<BuyResourcesPopUp>().Open(missingAmount: 100, onBought: null, onResigned: null, BuyResourcesPopUp.missingResourceType.coin),
        ["storage"] = static hub => hub.Popup<StoragePopup>().Open(isElixirTank: false),
        ["account warning"] = static hub => hub.WarningNoFBPopup.Show(),
    };

    readonly TestEngine game = new(level: 14);
    readonly HospitalUIController hub;

    public ScreenTests()
    {
        var services = new SceneObject("Services");
        services.Add(new HospitalReferenceHolder { giftSystem = services.Add<GiftSystem>() });
        services.Add<ReferenceHolder>();
        game.Player.ElixirStore = new SceneObject("Storage").Add<ElixirStorage>();
        game.Player.ElixirTank = new SceneObject("Tank").Add<ElixirTank>();
        hub = UIController.CreateHospitalUI();
        game.Step(20);
    }

    public void Dispose() => game.Dispose();

    public static TheoryData<string> ScreenNames => [.. screens.Keys];

    [Theory]
    [MemberData(nameof(ScreenNames))]
    public void Texts_of_every_screen_are_legible_in_the_smallest_window(string name)
    {
        screens[name](hub);
        game.Step(40);
        Assert.All(GetDescendants(Assert.Single(hub.ActivePopUps).Screen), static element =>
            Assert.True((element switch
            {
                Label label => label.Style.Size,
                Button { Text.Length: > 0 } button => button.TextSize,
                _ => Theme.MinTextSize
            }) >= Theme.MinTextSize, element.Name));

        static IEnumerable<Element> GetDescendants(Element element) =>
            element.Children.OfType<Element>().SelectMany(static child => GetDescendants(child).Prepend(child));
    }

    /// <summary>If players want to confirm payments of diamonds, they have to confirm each purchase separately, even on the same screen.</summary>
    [Fact]
    public void On_no_screen_does_a_tap_for_one_thing_buy_another()
    {
        DiamondTransactionController.Instance.ToggleSystem(true);
        for (var syrup = 1; syrup < 3; syrup++)
            MedicineBadgeHintsController.Get().AddOnlyNeededMedicine(new(MedicineType.Syrop, syrup), amount: 3, producedIn: null, machineExist: true);
        var checkedScreens = 0;
        foreach (var (name, openScreen) in AllFeatures.Screens)
        {
            openScreen(hub);
            game.Step(40);
            var popup = hub.TopPopUp!;
            game.Player.Diamonds = 1000;
            // The choice between two hospitals and the use of a booster are protected like purchases, but cost no diamonds.
            if (name != "choose-account"
                && ScreenCheck.GetControls(popup.Screen).OfType<Button>().Where(static button => button is { HasMisclickProtection: true, Name: not "Use" })
                .ToArray() is { Length: > 1 } expensiveButtons)
            {
                checkedScreens++;
                foreach (var button in expensiveButtons)
                {
                    button.Click();
                    game.Step(15);
                }
                Assert.Equal((name, 1000, true), (name, game.Player.Diamonds, popup.IsVisible));
            }
            foreach (var openedPopup in hub.ActivePopUps.ToArray()) openedPopup.Exit();
            game.Step(15);
        }
        Assert.InRange(checkedScreens, 8, 100);
    }

    /// <summary>Each screen is only built once, so it must be updated when the language changes.</summary>
    [Fact]
    public void No_screen_keeps_texts_of_the_previous_language()
    {
        var englishTexts = LoadTexts("en").Except(LoadTexts("de")).ToHashSet();
        foreach (var language in new[] { "English", "German" })
        {
            LanguageManager.ApplyLanguage(language, updateTranslation: true);
            foreach (var (name, openScreen) in AllFeatures.Screens)
            {
                openScreen(hub);
                game.Step(40);
                var remainingTexts = language == "German" ? string.Join(", ", GetTexts(hub.TopPopUp!.Screen).Where(englishTexts.Contains)) : "";
                Assert.Equal((name, ""), (name, remainingTexts));
                foreach (var openedPopup in hub.ActivePopUps.ToArray()) openedPopup.Exit();
                game.Step(15);
            }
        }

        static IEnumerable<string> LoadTexts(string language) => TextBook.GetFiles(Path.Combine(Content.Folder, "texts"), language)
            .SelectMany(static file => Content.Read<Dictionary<string, string>>(file).Values);

        static IEnumerable<string> GetTexts(Element element) => !element.Active ? []
            : element.Children.OfType<Element>().SelectMany(GetTexts)
            .Concat(element is Label label ? [label.Text] : element is Button button ? [button.Text] : []);
    }

    [Theory]
    [MemberData(nameof(ScreenNames))]
    public void Every_screen_is_cheap_to_draw_and_can_be_used_by_keys_alone(string name) => AssertUsable(screens[name]);

    [Fact]
    public void The_screens_of_all_features_are_cheap_to_draw_and_can_be_used_by_keys_alone()
    {
        foreach (var (_, openScreen) in AllFeatures.Screens) AssertUsable(openScreen);
    }

    [Theory]
    [InlineData("pharmacy-board", 960, 600)]
    [InlineData("pharmacy", 1280, 720)]
    public void The_storage_counter_never_covers_the_close_button(string name, int width, int height)
    {
        Engine.Current.Ui.Resize(width, height);
        AllFeatures.Screens.First(screen => screen.Name == name).Open(hub);
        game.Step(40);
        hub.storageCounter.AddLater(medicineAmount: 1, isTankElixir: false);
        game.Step(20);
        Assert.False(((Element)hub.TopPopUp!.Screen.Find("Frame/Close")!).Area.Overlaps(((Element)hub.storageCounter.Object).Area));
    }

    void AssertUsable(Action<BaseUIController> openScreen) => ScreenCheck.AssertUsable(hub, game.Step, openScreen);
}
