using Wendmoor.Customising;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Tests;

public sealed class CustomisationTests : IDisposable
{
    const string DefaultState =
        "0^^^SeaGreenCan?LightBlueCan^CustomizableFloor!Laboratory!0,0,0,0!SeaGreenCan?CustomizableFloor!Clinic!15,-6,-5,0!LightBlueCan?CustomizableSign!Lvl1?CustomizableFlag!noflag";

    readonly TestHospital hospital = new();

    public void Dispose() => hospital.Dispose();

    static Customisation Feature => AllFeatures.Get<Customisation>();

    void LoadPlayer(int level, int coins = 0, int diamonds = 0)
    {
        GameState.Get().LoadData(new Save { Level = level, CoinAmount = coins, DiamondAmount = diamonds });
        Feature.EnterScene(hospital.Root.Object);
        hospital.Engine.Step();
    }

    static void ReachLevel(int level)
    {
        var player = GameState.Get();
        player.AddResource(ResourceType.Exp, player.GetExpForLevel(level - 1) - player.ExperienceAmount, EconomySource.TestModeIAP, updateCounter: false);
        Assert.Equal(level, player.GetHospitalLevel());
    }

    [Theory]
    [InlineData(null, DefaultState)]
    [InlineData(DefaultState, DefaultState)]
    [InlineData("2^Modern?Floral^duck^SeaGreenCan?LightBlueCan?PearlCan^CustomizableFloor!Laboratory!0,0,0,0!SeaGreenCan?CustomizableFloor!Clinic!4.5,-6,-5,0!PearlCan?CustomizableSign!Modern?CustomizableFlag!duck",
        "2^Modern?Floral^duck^SeaGreenCan?LightBlueCan?PearlCan^CustomizableFloor!Laboratory!0,0,0,0!SeaGreenCan?CustomizableFloor!Clinic!4.5,-6,-5,0!PearlCan?CustomizableSign!Modern?CustomizableFlag!duck")]
    // If the text is damaged, as much as possible is kept.
    [InlineData("x^?Modern^^PearlCan^System.IO.File!Clinic?CustomizableFloor!Attic!1,2,3,4!PearlCan?CustomizableFloor!Laboratory!0,NaN,0,0!PearlCan?CustomizableSign!Modern?CustomizableFlag",
        "0^Modern^^PearlCan?SeaGreenCan?LightBlueCan^CustomizableFloor!Laboratory!0,0,0,0!SeaGreenCan?CustomizableFloor!Clinic!15,-6,-5,0!LightBlueCan?CustomizableSign!Modern?CustomizableFlag!noflag")]
    [InlineData("3^Modern",
        "3^Modern^^SeaGreenCan?LightBlueCan^CustomizableFloor!Laboratory!0,0,0,0!SeaGreenCan?CustomizableFloor!Clinic!15,-6,-5,0!LightBlueCan?CustomizableSign!Lvl1?CustomizableFlag!noflag")]
    public void Every_saved_state_loads_and_saves_again(string? saved, string expected) => Assert.Equal(expected, Customisation.ReadData(saved).SaveToString());

    [Theory]
    [InlineData("Willow Hill", "Willow Hill")]
    [InlineData("  Willow", "Willow")]
    [InlineData("a<b>", "ab")]
    [InlineData("Käse & Brot", "Käse Brot")]
    [InlineData("Haus Übersee 7!", "Haus Übersee 7")]
    [InlineData("โรงพยาบาลที่ดี", "โรงพยาบาลที่ดี")]
    [InlineData("Fuck Hill", "**** Hill")]
    [InlineData("**** Hills", "**** Hills")]
    [InlineData("Hôpital de merde", "Hôpital ********")]
    // These names are harmless, although each of them contains a rude word.
    [InlineData("Rumah Merdeka", "Rumah Merdeka")]
    [InlineData("Анна Олеговна", "Анна Олеговна")]
    public void Hospital_names_may_contain_words_of_any_language_except_rude_ones(string typed, string name) =>
        Assert.Equal(name, HospitalNames.CleanTypedName(typed));

    [Fact]
    public void The_hospital_gets_the_players_name_for_it_or_the_default_one()
    {
        LoadPlayer(level: 12);
        var names = new List<string>();
        NotificationCenter.Instance.NamedHospital.Notification += args => names.Add(args.Name);
        var sign = Feature.Sign!.Get<Platform.World.StillModel>()!;
        var oldShape = sign.Shape;
        Feature.RenameHospital("Willow Hill");
        Assert.NotSame(oldShape, sign.Shape);
        Feature.RenameHospital("   ");
        Assert.Equal(["Willow Hill", "Wendmoor"], names);
        Assert.Equal("Wendmoor", GameState.Get().HospitalName);
    }

    /// <summary>Drops a can of paint. Returns the player's coins, diamonds and experience afterwards, and the colour of the clinic's floor.</summary>
    (int, int, int, string) PourPaint(string canTag, int x = 36, int y = 38)
    {
        RotatableObject.GenerateRotatableObject(x, y, hospital.Map.GetPrefabInfo(canTag)!, Rotation.North).StopDragging();
        hospital.Engine.Step();
        Assert.Empty(hospital.Engine.Scenes.GetAll<Can>());
        var player = GameState.Get();
        return (player.GetCoinAmount(), player.GetDiamondAmount(), player.ExperienceAmount, Feature.Data.GetCurrentFloorColorName(HospitalArea.Clinic));
    }

    [Fact]
    public void A_paint_can_is_always_visible_in_the_hand_and_red_outside_and_beside_walls()
    {
        LoadPlayer(level: 12);
        var can = RotatableObject.GenerateRotatableObject(36, 38, hospital.Map.GetPrefabInfo("PeachCan")!, Rotation.North);
        foreach (var (x, isRefused) in new[] { (36, false), (10, true), (37, false), (24, true) })
        {
            can.MoveTo(x, 38);
            Assert.Equal((isRefused, 1), (can.IsDummy, can.Object.GetAllInChildren<Platform.World.MovingShapeModel>().Count()));
        }
        can.IsoDestroy();
    }

    [Fact]
    public void Each_colour_costs_more_than_the_last_and_is_paid_for_only_once()
    {
        LoadPlayer(level: 12, coins: 550 + 950 + 100, diamonds: 25);
        Assert.Equal((1050, 25, 1, "PeachCan"), PourPaint("PeachCan"));
        Assert.Equal((1050, 25, 1, "PeachCan"), PourPaint("PeachCan"));
        Assert.Equal((1050, 5, 1, "PearlCan"), PourPaint("PearlCan"));
        Assert.Equal((100, 5, 6, "LilacCan"), PourPaint("LilacCan"));
        Assert.Equal((100, 5, 6, "PeachCan"), PourPaint("PeachCan"));
        Assert.Equal((100, 5, 6, "PeachCan"), PourPaint("MintCan"));
        Assert.Equal((100, 5, 6, "PeachCan"), PourPaint("SunsetCan"));
        Assert.Equal((100, 5, 6, "PeachCan"), PourPaint("LilacCan", x: 10, y: 10));
        Assert.Equal((1, "SeaGreenCan?LightBlueCan?PeachCan?PearlCan?LilacCan"),
            (Feature.Data.PremiumFloorColorCounter, string.Join('?', Feature.Data.ownedFloorColors)));
    }

    [Fact]
    public void A_free_sign_appears_at_its_level_unless_a_bought_one_hangs_there()
    {
        LoadPlayer(level: 10, diamonds: 20);
        ReachLevel(11);
        Assert.Equal("Lvl4", Feature.CurrentSign.Name);

        IAdornment floral = GameData.Current.SignsAndFlags.GetSignInfo("Floral")!, temple = GameData.Current.SignsAndFlags.GetSignInfo("Acient")!;
        foreach (var unavailable in (IAdornment[])[floral, GameData.Current.SignsAndFlags.GetSignInfo("Lvl5")!])
            Assert.False(Feature.DisplaySignOrFlag(unavailable));
        var popup = UIController.CreateHospitalUI().Popup<HospitalSignPopupController>();
        popup.InitializeID();
        var diamonds = GameState.Get().GetDiamondAmount();
        Feature.CreateOffer(floral, static () => { }).Buy(popup);
        Feature.CreateOffer(floral, static () => { }).Buy(popup);
        Feature.CreateOffer(temple, static () => { }).Buy(popup);
        Assert.Equal((diamonds - 20, "Floral"), (GameState.Get().GetDiamondAmount(), Feature.CurrentSign.Name));

        for (var level = 12; level <= 14; level++) ReachLevel(level);
        Assert.Equal("Floral", Feature.CurrentSign.Name);
        Assert.True(Feature.DisplaySignOrFlag(GameData.Current.SignsAndFlags.GetSignInfo("Lvl5")!) && Feature.DisplaySignOrFlag(floral));
    }

    [Fact]
    public void The_mark_beside_the_sign_leads_to_the_new_signs_and_flags()
    {
        LoadPlayer(level: 7);
        UIController.CreateHospitalUI();
        var sign = new SceneObject("Sign", hospital.Root.Object) { Position = hospital.Map.engineController.MainCamera!.LookingAt };
        sign.Add(new StillModel());
        sign.Add(new HospitalNameSign(Feature));
        ReachLevel(8);
        hospital.PlaySeconds(1);
        Assert.IsType<Button>(hospital.Engine.Ui.Find("New signs/Open")).Click();
        hospital.PlaySeconds(1);
        foreach (var (page, marks) in new[] { ("Name", ",!,!"), ("Sign", ",,!"), ("Flag", ",,") })
        {
            hospital.Click($"HospitalSignPopupController/Tabs/{page}");
            Assert.Equal(marks, string.Join(',', hospital.Engine.Ui.Find("HospitalSignPopupController/Tabs")!.Children
                .Select(static bookmark => ((PopupBookmark)bookmark).Badge.Text)));
        }
        Assert.False(Feature.HasUnseenSigns);
    }

    [Fact]
    public void A_tap_for_one_sign_never_buys_another_and_no_sign_is_paid_for_twice()
    {
        LoadPlayer(level: 10, diamonds: 100);
        DiamondTransactionController.Instance.ToggleSystem(true);
        var popup = UIController.CreateHospitalUI().Popup<HospitalSignPopupController>();
        popup.InitializeID();
        foreach (var (name, diamondsLeft) in new[] { ("Acient", 100), ("Floral", 100), ("Floral", 80), ("Floral", 80), ("Floral", 80) })
        {
            Feature.CreateOffer(GameData.Current.SignsAndFlags.GetSignInfo(name)!, static () => { }).Buy(popup);
            Assert.Equal(diamondsLeft, GameState.Get().GetDiamondAmount());
        }
    }

    [Fact]
    public void A_word_in_the_middle_of_the_name_can_be_replaced()
    {
        LoadPlayer(level: 10, diamonds: 0);
        GameState.Get().HospitalName = "My old hospital";
        UIController.CreateHospitalUI().Popup<HospitalSignPopupController>().Open();
        hospital.PlaySeconds(1);
        var ui = hospital.Engine.Ui;
        var input = hospital.Engine.Input;
        ui.Focus.SetElement(ui.Find("HospitalSignPopupController/Field"));
        foreach (var key in Enumerable.Repeat(Key.Left, " hospital".Length).Concat(Enumerable.Repeat(Key.Backspace, "old".Length)).Prepend(Key.End))
        {
            input.Press(key);
            input.Release(key);
        }
        input.Type("new");
        hospital.PlaySeconds(1);
        hospital.Click("HospitalSignPopupController/Confirm");
        Assert.Equal("My new hospital", GameState.Get().HospitalName);
    }

    [Fact]
    public void Buying_a_sign_keeps_the_name_that_has_just_been_typed()
    {
        LoadPlayer(level: 12, diamonds: 100);
        var popup = UIController.CreateHospitalUI().Popup<HospitalSignPopupController>();
        popup.Open(tabID: 0);
        hospital.PlaySeconds(1);
        hospital.Engine.Ui.Focus.SetElement(hospital.Engine.Ui.Find("HospitalSignPopupController/Field"));
        hospital.Engine.Input.Type("Willow Hill");
        hospital.PlaySeconds(1);
        hospital.Click("HospitalSignPopupController/Tabs/Sign");
        hospital.PlaySeconds(1);
        Assert.IsType<Button>(hospital.Engine.Ui.Find("HospitalSignPopupController/Floral/Choose")).Click();
        hospital.PlaySeconds(1);
        hospital.Click("HospitalSignPopupController/Buy");
        hospital.PlaySeconds(1);
        Assert.Equal(("Willow Hill", "Floral", 80, false),
            (GameState.Get().HospitalName, Feature.CurrentSign.Name, GameState.Get().GetDiamondAmount(), popup.IsVisible));
    }

    [Fact]
    public void Every_sign_and_flag_has_a_look_and_a_name()
    {
        var signsAndFlags = GameData.Current.SignsAndFlags;
        foreach (var adornment in signsAndFlags.signs.Concat<IAdornment>(signsAndFlags.flags))
        {
            Assert.True(adornment.Picture.Length == 0 || hospital.Engine.Pictures.Has(adornment.Picture) || Art.NameSigns.Has(adornment.Name)
                || Art.Flags.Has(adornment.Name), adornment.Name);
            Assert.True(Texts.Has(adornment.NameKey) && adornment.IsPremium == adornment.cost > 0, adornment.Name);
        }
        foreach (var sign in signsAndFlags.signs) Assert.InRange(Art.NameSigns.BuildForMap(sign.signName, "Wonderful Healthland", hasPole: true).UnculledShape.Vertices.Length, 1000, 30000);
    }

    [Theory]
    [InlineData("Wendmoor", 1)]
    [InlineData("Willow Hill", 1)]
    [InlineData("Wonderful Healthland", 2)]
    [InlineData("Krankenhausamwaldsee", 1)]
    public void Long_names_are_written_smaller_and_then_on_two_lines(string name, int lines)
    {
        var fittedText = ShapeBuilder.FitText(name, width: 2.66f, height: 0.61f);
        Assert.Equal((lines, name), (fittedText.Lines.Length, string.Join(' ', fittedText.Lines)));
        Assert.True(fittedText.Size > 0.2f, $"{fittedText.Size} of a tile is too small to be read");
    }
}
