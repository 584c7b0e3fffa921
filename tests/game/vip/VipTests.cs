using Wendmoor.Events;
using Wendmoor.Vip;
using Wendmoor.Wards;

namespace Wendmoor.Tests;

public sealed class VipTests : IDisposable
{
    const string Leo = "0/0/0";

    readonly TestHospital hospital = new();

    public VipTests()
    {
        HospitalPeople.AddTo(hospital.Root.Object);
        AllFeatures.EnterScene(hospital.Root.Object);
        GameState.Get().LoadData(new Save { Level = 12, CoinAmount = 100, DiamondAmount = 100 });
        AllFeatures.SetUpSite(hospital.Map, save: null);
        Ward.LoadFromString("enabled$0$0", new NullableTimePassedObject());
    }

    public void Dispose() => hospital.Dispose();

    VipRoom Ward => hospital.Map.GetBuilding<VipRoom>()!;
    HospitalBed Bed => Assert.Single(hospital.Map.hospitalBedController.Beds);
    VIPSystemManager VipSystem => Ward.VIPSystem;

    void LoadVipSystem(string? text, long secondsAway = 0)
    {
        VipSystem.currentVip?.IsoDestroy();
        VipSystem.LoadFromString(text, GetTimePassed(secondsAway));
    }

    HospitalTimePassedObject GetTimePassed(long secondsAway) => new(hospital.Engine.Clock.Now.ToUnixTimeSeconds() - secondsAway, maternitySaveTime: 0);

    [Fact]
    public void A_villa_that_was_opened_before_there_were_guests_gets_one_at_once()
    {
        LoadVipSystem(text: null);
        hospital.PlaySeconds(60);
        Assert.Equal((true, "InBed"), (VipSystem.VIPinside, VipSystem.currentVip!.CurrentActivity));
    }

    /// <summary>
    /// In the four cases, the game is closed during the countdown, or while the guest is in the helicopter, on the way to the bed, or in bed.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    [InlineData(16)]
    [InlineData(50)]
    public void The_guest_is_soon_in_bed_again_whenever_the_game_was_closed(float seconds)
    {
        LoadVipSystem(text: null);
        hospital.PlaySeconds(seconds);
        var announcedGuest = VipSystem.VIPDefinition;
        LoadVipSystem(VipSystem.SaveToString());
        hospital.PlaySeconds(60);
        Assert.Equal((true, "InBed"), (VipSystem.VIPinside, VipSystem.currentVip!.CurrentActivity));
        Assert.Equal(announcedGuest ?? VipSystem.VIPDefinition, VipSystem.VIPDefinition);
    }

    [Fact]
    public void No_guest_returns_before_all_the_others_have_come()
    {
        LoadVipSystem(text: null);
        var guests = new List<string>();
        for (var i = 0; i < 18; i++)
        {
            hospital.PlaySeconds(60);
            Assert.True(VipSystem.VIPinside);
            guests.Add(VipSystem.VIPDefinition!);
            // The guest gives up during the first absence, and the countdown to the next guest ends during the second.
            LoadVipSystem(VipSystem.SaveToString(), secondsAway: 5 * 3600);
            hospital.PlaySeconds(60);
            Assert.True(VipSystem.secondsLeft > 0);
            LoadVipSystem(VipSystem.SaveToString(), secondsAway: 7 * 3600);
        }
        Assert.Equal(18, guests.Distinct().Count());
    }

    /// <summary>
    /// Simulates ten days in which the player plays now and then, cures some guests and sends others home. Sometimes the game is restarted.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Within_ten_days_there_is_always_a_guest_or_a_countdown(int seed)
    {
        LoadVipSystem(text: null);
        var random = new Random(seed);
        var curedCount = 0;
        for (var secondsLeft = 10 * 86400; secondsLeft > 0;)
        {
            var secondsPlayed = random.Next(1, 90);
            var secondsAway = random.Next(0, 5 * 3600);
            hospital.PlaySeconds(secondsPlayed);
            Assert.True(VipSystem.VIPinside || VipSystem.secondsLeft > 0 || VipSystem.VIPInHeli || VipSystem.currentVip is { goHome: true });
            if (Bed is { Patient.MoveWithRoom: true } bed && random.Next(3) is var choice and < 2)
            {
                foreach (var (medicine, amount) in bed.Info!.requiredMedicines)
                    GameState.Get().AddResource(medicine.reference, amount, canExceedLimit: true, EconomySource.Tutorial);
                bed.Info.RequiresDiagnosis = false;
                if (choice == 0 ? bed.Cure() : !bed.Discharge()) curedCount++;
                Assert.True(VipSystem.secondsLeft > 0);
                hospital.PlaySeconds(random.Next(60));
            }
            if (random.Next(2) == 0) LoadVipSystem(VipSystem.SaveToString(), secondsAway);
            else Ward.EmulateTime(GetTimePassed(secondsAway));
            secondsLeft -= secondsPlayed + secondsAway;
        }
        Assert.Equal(curedCount, VipSystem.TotalVIPCured);
        Assert.InRange(curedCount, 4, 40);
    }

    /// <summary>The previous guest is still flying home when the next one is called.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_guest_who_is_called_early_is_announced_at_once_and_comes(bool isKilled)
    {
        LoadVipSystem(text: null);
        hospital.PlaySeconds(60);
        Assert.Equal(Leo, VipSystem.VIPDefinition);
        Bed.Discharge();
        while (VipSystem.currentVip is not null) hospital.PlaySeconds(1);
        ((IVipSystem)VipSystem).CallNextVip();
        var calledGuest = VipSystem.VIPDefinition;
        Assert.NotEqual(Leo, calledGuest);
        if (isKilled) LoadVipSystem(VipSystem.SaveToString());
        hospital.PlaySeconds(60);
        Assert.Equal((true, calledGuest), (VipSystem.VIPinside, VipSystem.currentVip!.definition));
    }

    [Fact]
    public void The_last_guest_doesnt_return_at_once_even_if_the_game_ends_in_the_last_second()
    {
        LoadVipSystem("2?False?0/0/0?noVIP?True?3;5;11?1");
        hospital.PlaySeconds(2.5f);
        Assert.Equal((0, true), (VipSystem.secondsLeft, VipSystem.CanCallNextVip));
        LoadVipSystem(VipSystem.SaveToString());
        hospital.PlaySeconds(60);
        Assert.True(VipSystem.VIPinside);
        Assert.NotEqual(Leo, VipSystem.VIPDefinition);
    }

    [Fact]
    public void An_event_also_shortens_the_wait_that_has_already_begun()
    {
        LoadVipSystem("20000?False?noVIP?noVIP?True");
        hospital.PlaySeconds(1);
        StandardEventConfig.SetCurrentEvent(new StandardEventGeneralData("sooner", hospital.Engine.Clock.Now.AddDays(-1), hospital.Engine.Clock.Now.AddDays(1)),
            new StandardEventPartialData(StandardEventKeys.nextVIPArriveCooldown_FACTOR, eventValue: 0.5f, minLevel: 1));
        StandardEventConfig.OnActivate();
        Assert.InRange(VipSystem.secondsLeft, 10700, 10800);
    }

    HospitalBed SendGuestToMachine()
    {
        LoadVipSystem(text: null);
        hospital.PlaySeconds(60);
        RotatableObject.CreateRotatableObject("Xray", new Vector2i(33, 37), Rotation.South, RotatableObject.State.working);
        var bed = Bed;
        var hiddenMedicine = GameData.Current.Medicines.GetUnlocked(level: 20).First(static medicine => medicine.DiagnosedInTag == "Xray");
        bed.Info!.SetRequiredMedicines([KeyValuePair.Create(hiddenMedicine, 1)]);
        GameState.Get().PositiveEnergyAmount = 10;
        Assert.True(bed.SetPatientToDiagnose());
        return bed;
    }

    // An examination takes ten minutes.
    [Theory]
    [InlineData(0, "GoToElevator")]
    [InlineData(2, "GoToElevator")]
    [InlineData(7, "InLift")]
    [InlineData(9, "GoToDiagRoom")]
    [InlineData(300, "Healing")]
    [InlineData(601, "ReturnToBed")]
    public void A_guest_on_the_way_to_the_machine_is_examined_even_if_the_game_is_killed(int seconds, string expected)
    {
        SendGuestToMachine();
        hospital.PlaySeconds(seconds + 0.1f);
        Assert.Equal(expected, VipSystem.currentVip!.CurrentActivity);
        // A reminder is planned for the end of the examination, even while the guest is still on the way to the machine.
        Assert.Equal(seconds > 600 ? [] : [600 - seconds], AllFeatures.Reminders.Where(static reminder => reminder.Priority is ReminderPriority.VipExamined)
            .Select(reminder => (int)Math.Round((reminder.Notification.FireDate - hospital.Engine.Clock.LocalNow).TotalSeconds)));
        var machine = hospital.Map.FindRotatableObject("Xray")!;
        var savedMachine = machine.SaveObject();
        var savedVipSystem = VipSystem.SaveToString();
        VipSystem.currentVip.IsoDestroy();
        machine.IsoDestroy();
        hospital.Map.AddRotatableObject(RotatableObject.GenerateSingleFromSave(savedMachine, GetTimePassed(0))!);
        LoadVipSystem(savedVipSystem);
        hospital.PlaySeconds(700);
        Assert.Equal(("InBed", false), (VipSystem.currentVip!.CurrentActivity, VipSystem.currentVip.Info.RequiresDiagnosis));
    }

    [Fact]
    public void A_guest_is_examined_cured_and_flown_home()
    {
        var bed = SendGuestToMachine();
        var hiddenMedicine = bed.Info!.requiredMedicines[0].Key;
        hospital.PlaySeconds(60);
        Assert.Equal("Healing", VipSystem.currentVip!.CurrentActivity);
        hospital.PlaySeconds(900);
        Assert.Equal(("InBed", false), (VipSystem.currentVip!.CurrentActivity, bed.Info!.RequiresDiagnosis));
        GameState.Get().AddResource(hiddenMedicine.reference, 1, canExceedLimit: true, EconomySource.Tutorial);
        Assert.True(bed.Cure());
        Assert.Equal((1, 1, 1, true),
            (VipSystem.TotalVIPCured, VipSystem.vipMastership.MasteryProgress, VipSystem.heliMastership.MasteryProgress, VipSystem.LastVIPHealed));
        Assert.Equal((1, 0), (GameState.Get().PatientsCount.PatientsCuredCountVIP, GameState.Get().PatientsCount.PatientsCuredCountBed));
        hospital.PlaySeconds(90);
        Assert.Null(VipSystem.currentVip);
        Assert.True(GameState.Get().GetDiamondAmount() > 100);
    }

    [Fact]
    public void A_guests_card_tells_how_long_the_guest_stays_but_cant_send_them_home()
    {
        LoadVipSystem(text: null);
        hospital.PlaySeconds(60);
        UIController.CreateHospitalUI().PatientCard.Open(Bed);
        hospital.PlaySeconds(1);
        Assert.NotNull(hospital.Engine.Ui.Find("PatientCardController/Stay/Time left"));
        Assert.Null(hospital.Engine.Ui.Find("PatientCardController/Discharge"));
    }

    [Fact]
    public void An_examined_guest_can_already_be_cured_in_the_lift()
    {
        var bed = SendGuestToMachine();
        GameState.Get().AddResource(bed.Info!.requiredMedicines[0].Key.reference, 1, canExceedLimit: true, EconomySource.Tutorial);
        hospital.PlaySeconds(602);
        for (var i = 0; i < 300 && bed.Patient!.CurrentActivity != "InLift"; i++) hospital.PlaySeconds(0.1f);
        Assert.Equal("InLift", bed.Patient!.CurrentActivity);
        Assert.True(bed.Cure());
        hospital.PlaySeconds(90);
        Assert.Equal((1, null), (VipSystem.TotalVIPCured, VipSystem.currentVip));
    }

    [Fact]
    public void Finer_rooms_cost_tools_or_diamonds_and_keep_their_promises()
    {
        UIController.CreateHospitalUI();
        var player = GameState.Get();
        var tools = Enumerable.Range(0, 3).Select(static id => new MedicineRef(MedicineType.Special, id)).ToArray();
        foreach (var tool in tools) player.AddResource(tool, 5, canExceedLimit: true, EconomySource.DebugCheats);
        player.SetDiamondAmount(200);
        // Enough guests have been cured for a finer ward, but not for a finer helipad.
        LoadVipSystem("500?False?noVIP?noVIP?True?3?5?0/5?0/2?");
        hospital.PlaySeconds(2);
        ClickButton("Upgrade sign");
        ClickButton("UpgradeVIPPopupUI/Upgrade");
        Assert.Equal([1, 1, 1], tools.Select(player.GetCureCount));
        hospital.Map.GetBuilding<VipHelipad>()!.Clicked();
        hospital.PlaySeconds(1);
        // The popup is still open when the player comes back from the shop, where some packs contain tools.
        player.AddResource(new MedicineRef(MedicineType.Special, 4), 3, canExceedLimit: true, EconomySource.IAP);
        hospital.PlaySeconds(1);
        Assert.Equal("3/4", ((Label)hospital.Engine.Ui.Find("UpgradeVIPPopupUI/Tool 1/Amount")!).Text);
        ClickButton("UpgradeVIPPopupUI/Speed up");
        Assert.Equal((1, 1, 100), (VipSystem.vipMastership.MasteryLevel, VipSystem.heliMastership.MasteryLevel, player.Diamonds));

        // Now the first of the medicines that the next guest needs is known in advance.
        Ward.Clicked();
        hospital.PlaySeconds(1);
        Assert.NotNull(hospital.Engine.Ui.Find("VIPPopUp/Medicine 1/Medicine"));
        ClickButton("VIPPopUp/Speed up");
        hospital.PlaySeconds(60);
        Assert.InRange(Bed.Info!.VIPTime, VipSystem.vipCureTImeSecondsBase, VipSystem.vipCureTImeSecondsBase * 1.1);

        void ClickButton(string path)
        {
            ((Button)hospital.Engine.Ui.Find(path)!).Clicked!();
            hospital.PlaySeconds(1);
        }
    }

    [Fact]
    public void A_saved_wait_for_a_guest_is_limited_to_the_usual_one()
    {
        LoadVipSystem("2000000000?False?noVIP?noVIP?True?3?0?0/0?0/0?");
        Assert.Equal(VipSystem.arriveIntervalSecondsBase - 1, VipSystem.secondsLeft);
    }

    /// <summary>In the damaged save, the guest needs so much medicine that the reward for a cure would be too large to save.</summary>
    [Fact]
    public void A_guest_with_damaged_needs_doesnt_prevent_saving()
    {
        var medicine = GameData.Current.Medicines.GetUnlocked(level: 12).First(static medicine => medicine.maxPrice > 0);
        foreach (var amount in (int[])[200_000_000, 700_000_000, int.MaxValue])
        {
            LoadVipSystem($"0?True?noVIP?noVIP?True?3?0?0/0?0/0?{medicine.reference}!{amount}");
            hospital.PlaySeconds(60);
            Assert.Contains("!IB", VipSystem.SaveToString());
        }
    }
}
