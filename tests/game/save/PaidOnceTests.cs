using Wendmoor.Achievements;
using Wendmoor.Bubbles;
using Wendmoor.Clinics;
using Wendmoor.Compensation;
using Wendmoor.Daily;
using Wendmoor.Friendship;
using Wendmoor.Goals;
using Wendmoor.Market;
using Wendmoor.Maternity;
using Wendmoor.Partners;
using Wendmoor.Platform.Services;
using Wendmoor.Seasons;
using Wendmoor.Tests.Accounts;
using Wendmoor.TownEvents;
using Wendmoor.TutorialSystem;
using Wendmoor.Vip;
using Wendmoor.Wards;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Saving;

/// <summary>
/// Tests that the player is never paid twice. In the first run, the test keeps every save that the game writes while the player is paid. In each
/// later run, the game starts from one of these saves, as if it had been killed at that point, and the player tries to collect the payment again.
/// Most tests use diamonds, because the game saves as soon as they are paid.
/// </summary>
public sealed class PaidOnceTests
{
    /// <param name="Prepare">Creates whatever the player will be paid for. Called in every run, because only the save is kept from the first one.</param>
    /// <param name="Claim">Tries to get the payment.</param>
    sealed record PaymentCase(Action Prepare, Action Claim)
    {
        /// <summary>Changes the save with which the first run starts. If null, the first run starts as a new game.</summary>
        public Action<Save>? ChangeSave { get; init; }

        public bool HasTutorial { get; init; }

        /// <summary>Returns how much the player has of whatever is paid. By default, it counts diamonds.</summary>
        public Func<int> GetBalance { get; init; } = static () => BaseGameState.Current!.Diamonds;
    }

    /// <summary>A store that reports the same payments again and again, as if they had never been confirmed.</summary>
    sealed class RepeatingStore : IStore
    {
        public Task<IReadOnlyList<StoreProduct>> GetProducts(IReadOnlyCollection<string> ids) => Task.FromResult<IReadOnlyList<StoreProduct>>([]);
        public Task<PurchasePrompt?> GetPurchasePrompt(string id) => Task.FromResult<PurchasePrompt?>(null);
        public Task<StorePayment> Buy(string id, string buyer) => throw new ServiceException("");
        public Task<IReadOnlyList<StorePayment>> GetUnconfirmedPayments(string buyer) =>
            Task.FromResult<IReadOnlyList<StorePayment>>([new("4711", "bundlepack_4"), new("4712", "diamonds1"), new("4713", "box_1")]);
        public Task ConfirmPayment(string payment) => Task.CompletedTask;
    }

    const long PatientId = 1772478024066;

    static readonly TestClock clock = new();
    static readonly MedicineRef BlueSyrup = new(MedicineType.Syrop, 1), Shovel = new(MedicineType.Special, 3);

    static readonly Dictionary<string, PaymentCase> Cases = new()
    {
        ["presents of friends"] = new(
            static () =>
            {
                BundleManager.Instance.config!.GiftRewardGeneratorData = "Diamond^100?AdvancedElixir(0)^100?0^0?a^15;b^1;c^1;d^1;e^1";
                WaitFor(GiftConnector.SaveAsync(
                    [.. new[] { 1, 2 }.Select(static i => GiftModel.Create($"friend {i}", CognitoEntry.SaveID!, i, isThankYouGift: false))], []));
            },
            static () =>
            {
                WaitFor(AllFeatures.Get<FriendsAndGifts>().GiftReceiver.FetchGifts());
                if (AllFeatures.Get<FriendsAndGifts>().Gifts.GetGifts().Count > 0) WaitFor(AllFeatures.Get<FriendsAndGifts>().GiftReceiver.CollectAll());
            }),
        ["presents of support"] = new(
            static () => WaitFor(CloudTables.SaveAll<RecompensationGiftModel>(
                [new() { UserID = CognitoEntry.SaveID!, TransactionID = "7", RewardType = "support",
                    Reward = "diamond;||15#dynamic!coin;||20#dynamic!diamond;||5#dynamic" }], [])),
            static () =>
            {
                WaitFor(AllFeatures.Get<Compensations>().FetchPresents());
                AllFeatures.Get<Compensations>().ClaimGifts();
            }),
        ["a pack for money"] = new(static () => OutsideServices.Current.Store.Implementation = new RepeatingStore(), static () => WaitFor(IAPController.instance.Initialize())),
        ["a box at the depot"] = new(
            static () =>
            {
                // The saved text begins with the number of small boxes used so far, which is 0 only in the first run.
                if (Boxes.Cases.SaveToString().StartsWith("0?", StringComparison.Ordinal)) Boxes.Cases.LoadFromString($"9?{clock.UnixSeconds}?0!0!0?2");
            },
            static () => Boxes.Cases.OpenDeliveredBoxes()),
        ["a treasure chest"] = new(
            static () =>
            {
                GameState.Get().IAPBoughtLately = true;
                Boxes.Treasure!.OnLoad(HospitalAreasMapController.HospitalMap!);
            },
            static () => Boxes.Treasure!.TreasureClick()),
        ["a season's chest"] = new(
            static () =>
            {
                clock.Now = new(2026, 2, 10, 9, 0, 0, TimeSpan.Zero);
                SeasonChests.Initialize(HospitalAreasMapController.HospitalMap!, BaseGameEventInfo.All.First(static season => season.IsActive()));
            },
            static () =>
            {
                foreach (var chest in SeasonChests.Chests.ToArray()) SeasonChests.OpenChest(chest);
            })
        {
            GetBalance = static () => GameState.Get().Coins,
        },
        ["the boxes of an outbreak"] = new(
            static () =>
            {
                GameState.Get().hospitalLevel = 19;
                if (!Centre.IsOpened)
                    Centre.LoadEpidemyDataFromString(["Enabled", "0", "True", "True", "50000", "0!2!12!19", "3", "0!0!2!57!60!False!True!!False"],
                        new NullableTimePassedObject());
            },
            static () => Centre.Epidemy.ForceEpidemyEnd()),
        ["a bubble that never came"] = new(
            static () =>
            {
                // In later runs, the save already contains this bubble game.
                if (BubbleBoyDataSynchronizer.Instance.data.totalEntries == 0) BubbleBoyDataSynchronizer.Instance.LoadFromString("0;1;0;1;True;1;9");
            },
            static () => new BubbleBoyFeature().RefundUnusedPayment()),
        ["the box of a famous guest"] = new(
            static () =>
            {
                // Normally, the box contains one or two diamonds. For this test, the number must always be the same.
                CasePrizeGenerator.Settings.casePrizesParams.diamondRanges[(int)CaseTier.Vip] = [2, 2.9f];
                var vipRoom = HospitalAreasMapController.HospitalMap!.GetBuilding<VipRoom>()!;
                if (!vipRoom.IsOpened)
                {
                    vipRoom.LoadFromString("enabled$0$0", new NullableTimePassedObject());
                    vipRoom.VIPSystem.LoadFromString(text: null, new NullableTimePassedObject());
                }
                if (vipRoom.VIPSystem.TotalVIPCured > 0) return;
                while (GuestBed is not { Patient.MoveWithRoom: true }) Step(1);
                GuestBed.Info!.RequiresDiagnosis = false;
                foreach (var (medicine, amount) in GuestBed.Info.requiredMedicines)
                    GameState.Get().AddResource(medicine.reference, amount, canExceedLimit: true, EconomySource.Tutorial);
            },
            static () => GuestBed?.Cure())
        {
            GetBalance = static () => GameState.Get().Diamonds + GameState.Get().Coins,
        },
        ["the present of a mother"] = new(
            static () =>
            {
                MaternityBoxRewardGenerator.Initialize(new Dictionary<string, object?>
                {
                    ["iapProduct"] = "none", ["lootBoxType"] = "", ["lootBoxStandardBooster"] = "", ["lootBoxPremiumBooster"] = "",
                    ["hardCurrency"] = 5, ["hardMaxCurrency"] = 5, ["lootBoxHardCurrencyChance"] = 100,
                });
                VisitingController.Instance.RedirectToMaternityMap(sourceFromButton: false);
                while (ReferenceHolder.GetMaternity() is null || !AreaMapController.HomeMapLoaded) Step(1);
                if (MaternityGameState.Get().SampleVariable == "She is here") return;
                new TestWardWithMothers(note: "She is here").PutMother(bed: 0, "WFCR!WaitingRoomBlueOrchid");
            },
            static () =>
            {
                foreach (var mother in Mothers.Current.All.Where(static mother => mother.Tag == MaternityPatientStateTag.WFCR).ToArray())
                    mother.CareStep.ButtonAction?.Invoke(null);
            }),
        ["a goal of the level"] = new(ReachGoal, static () =>
        {
            foreach (var goal in Goals.GoalList.Objectives.ToArray()) Goals.ClaimReward(goal);
        }),
        ["a new level, with the goals of the last"] = new(ReachGoal, static () =>
        {
            if (GameState.Get().hospitalLevel == 12) GameState.Get().LevelUp();
        }),
        ["a day of the calendar"] = new(
            static () =>
            {
                if (Calendar.Week?.Days[0].rewardType == BaseGiftableResourceFactory.BaseResroucesType.diamond) return;
                var today = DateOnly.FromDateTime(clock.Now.Date).ToString("o");
                Calendar.LoadFromString([today, "week1", "", string.Join('!', Enumerable.Repeat("diamond;||7#dynamic", 7)), "diamond;||7#dynamic", today]);
            },
            static () => Calendar.CollectRewardForDay(0, fromAdd: false)),
        ["a cure in bed"] = new(
            static () =>
            {
                if (PatientBed is null) return;
                // One more point of experience brings a new level, which makes the game save immediately.
                GameState.Get().ExperienceAmount = GameState.Get().GetExpForLevel(12) - 1;
                GameState.Get().AddResource(BlueSyrup, 1, canExceedLimit: true, EconomySource.Tutorial);
            },
            static () => PatientBed?.Cure())
        {
            ChangeSave = static record => record.ClinicObjectsData =
                ["2xBedsRoom$(35,29)/South/working/null;2?0.00%9000.00?OccupiedBed%WaitForPatientSpawn?(38,30)!0!None!False!-1!False*0.00*414*234*"
                    + $"False*False*False*False*{BlueSyrup}#1@False*0@1.05*0.3@{PatientId}@False!IB^1*0*1*False*0*24*NAME_MALE_1_5*SURNAME_1_18*2*4*2*5*14*2"],
            GetBalance = static () => GameState.Get().Coins,
        },
        ["achievements"] = new(
            static () =>
            {
                if (Achievements[0] is { stage: 0 } achievement) achievement.ChangeProgress(new(achievement.achievementInfo.requiredValues[0]));
            },
            static () =>
            {
                foreach (var achievement in Achievements) achievement.ClaimReward();
            }),
        ["a week of daily quests"] = new(
            static () =>
            {
                if (!Quests.IsFirstStart) return;
                Quests.FirstWeeklyStart();
                for (var day = 0; day < 7; day++)
                {
                    foreach (var task in Quests.GetCurrentDailyQuest.taskCollection)
                        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Invoke(new DailyQuestProgressEventArgs(task.TaskProgressGoal, task.taskType,
                            task.doctorRoomTag ?? ""));
                    clock.Now = clock.Now.AddDays(1);
                    Step(40);
                }
            },
            static () =>
            {
                if (Quests.isWeekPassed) Quests.ClaimRewardWeekly(RewardPackage.CreateUnclaimedRewards(Quests.GetAllDailyQuests));
            }),
        ["a goal of the town's event"] = new(
            static () =>
            {
                // In the week of this date, the town's event asks players for a medicine.
                clock.Now = new(2026, 3, 2, 9, 0, 0, TimeSpan.Zero);
                GlobalEventParser.Instance.SetCalendar(TestCalendar.Create());
                AllFeatures.Get<TownEventsFeature>().Events.StartEventIfDue();
                if (GlobalEventController.currentGlobalEvent!.personalProgress == 0 && GlobalEventController.GetAmountOfAvailableContributeResources() == 0)
                    GameState.Get().AddResource(MedicineRef.Get(GlobalEventParser.Instance.CurrentGlobalEventConfig!.OtherParameters!.Medicine!), 60,
                        canExceedLimit: true, EconomySource.Tutorial);
            },
            static () => AllFeatures.Get<TownEventsFeature>().Events.Contribute(60)),
        ["a place in the town's event"] = new(
            static () =>
            {
                // The game doesn't use the fourth field of the saved town events. The first run puts a 7 into it, so that later runs see that the
                // prizes have already been won.
                var synchronizer = GlobalEventSynchronizer.Instance;
                if (synchronizer.LastContributionMargin == 7) return;
                var parts = synchronizer.SaveToString().Split('!');
                parts[1] = "GE_1_0_X^diamond;||15#dynamic=False%GE_2_0_X^diamond;||5#dynamic=False";
                parts[3] = "7";
                synchronizer.LoadFromString(string.Join('!', parts));
                AllFeatures.Get<TownEventsFeature>().Events.SetCurrentEvent();
            },
            static () =>
            {
                foreach (var prize in GlobalEventSynchronizer.Instance.GetGlobalEventRewardForReloadSpawn().ToArray())
                    GlobalEventSynchronizer.Instance.ClaimPrize(prize);
            }),
        ["a visit to the community's page"] = new(
            static () => { },
            static () => ((Button)UIController.getHospital!.Popup<SettingsPopup>().Screen.Find("Frame/Sheet/Community/Pages/Fanpage")!).Clicked!()),
        ["a partner's game"] = new(
            static () =>
            {
                PartnerCampaign.Partner = new("Larkspur Lanes", "lanes", Page: "", DiamondReward: 10);
                PartnerCampaign.appCheck = static _ => false;
                GameState.Get().EverOpenedCrossPromotionPopup = true;
                CrossPromotionController.InitializeCampaign(new Dictionary<string, object?> { ["show_cross_promotion"] = true });
            },
            static () =>
            {
                PartnerCampaign.appCheck = static _ => true;
                PartnerCampaign.CheckCompletion();
            }),
        ["a linked account"] = new(
            static () => OutsideServices.Current.Social.Implementation = new AccountLinkTests.FakeSocialService(),
            static () =>
            {
                // If the account is already linked, any outstanding reward is paid automatically.
                if (!GameState.Get().IsFBConnectionRewardEnabled())
                    AccountManager.Instance.Connect(SocialServiceType.GooglePlayGames, SocialEntryPoint.Settings);
                Step(200);
            }),
        ["thanks for a new version"] = new(
            static () => { },
            static () =>
            {
                // In later runs, the player already has a higher level.
                if (GameState.Get().hospitalLevel > 12) return;
                var oldSave = SaveLoadController.GenerateDefaultSave();
                oldSave.Level = 13;
                oldSave.maxGameVersion = "0.0.1";
                GameState.Get().LoadData(oldSave);
            }),
        ["a newspaper"] = new(
            static () => { },
            static () =>
            {
                var guide = TutorialUIController.Instance!;
                for (var i = 0; i < 600 && TutorialController.Instance!.Completion.IsUnread(StepTag.NL_newspaper_lvl_11); i++)
                {
                    Step(1);
                    if (guide.FullscreenTutorialMode) guide.OnPointerClick();
                }
            })
        {
            HasTutorial = true,
            ChangeSave = static record =>
            {
                record.Level = 12;
                record.TutorialStepTag = "level_14";
                record.NonLinearCompletion = "NL_newspaper_lvl_10*True*NL_lvl_10_wise_2*True*NL_newspaper_lvl_11*Unread*";
            },
        },
        ["the deal of the day"] = new(
            static () =>
            {
                // In later runs, the save already contains this deal.
                var start = clock.UnixSeconds - 60;
                if (DailyDeals.DailyDealStartTime != start) DailyDeals.Load($"{Shovel}%3%0.5^{start}^7");
            },
            static () => DailyDeals.CreateOffer(static _ => { })?.Buy())
        {
            // Count the shovels and the diamonds, because the price must also be paid exactly once.
            GetBalance = static () => GameState.Get().Diamonds + 1000 * GameState.Get().GetCureCount(Shovel),
        },
        ["a cure at the doctor's"] = new(
            static () =>
            {
                // One more point of experience brings a new level, which makes the game save immediately.
                if (Doctor.Collectables.Count > 0) GameState.Get().ExperienceAmount = GameState.Get().GetExpForLevel(12) - 1;
            },
            static () =>
            {
                if (Doctor.Collectables.Count > 0) Doctor.OnClickWorking();
                Step(1);
            })
        {
            ChangeSave = static record => record.ClinicObjectsData = ["BlueDoc$(31,38)/East/working/null/0!null;3/0/-1.00/None/1;0/1"],
            GetBalance = static () => GameState.Get().Coins,
        },
    };

    static HospitalBed? PatientBed =>
        HospitalAreasMapController.HospitalMap!.hospitalBedController.Beds.FirstOrDefault(static bed => bed.Info?.ID == PatientId);

    static IReadOnlyList<Achievement> Achievements => AllFeatures.Get<AchievementFeature>().Achievements.AchievementList;

    public static TheoryData<string> CaseNames => [.. Cases.Keys];

    static Wendmoor.Epidemic.EpidemyObjectController Centre => AllFeatures.Get<Wendmoor.Epidemic.EpidemicCentre>().Building!;
    static Wendmoor.Boxes.BoxesAndChests Boxes => AllFeatures.Get<Wendmoor.Boxes.BoxesAndChests>();
    static CrossPromotionController PartnerCampaign => CrossPromotionController.instance;
    static DailyDealController DailyDeals => AllFeatures.Get<PharmacyMarket>().DailyDeals;
    static DoctorRoom Doctor => (DoctorRoom)HospitalAreasMapController.HospitalMap!.FindRotatableObject("BlueDoc")!;
    static GameEventsChestsManager SeasonChests => AllFeatures.Get<EventsAndSeasons>().Chests;
    static DailyQuestController Quests => AllFeatures.Get<DailyFeature>().Quests;
    static DailyRewardController Calendar => AllFeatures.Get<DailyFeature>().Calendar;
    static ObjectiveController Goals => AllFeatures.Get<LevelGoals>().Goals;

    static HospitalBed? GuestBed =>
        HospitalAreasMapController.HospitalMap!.hospitalBedController.Beds.FirstOrDefault(static bed => bed.Patient is VIPPersonController);

    static void ReachGoal()
    {
        // In later runs, the save already contains these goals, or the player has reached the next level, which has other goals.
        if (GameState.Get().hospitalLevel > 12 || Goals.GoalList.SaveToString().Contains("Diamonds^5^")) return;
        Goals.GoalList.LoadFromString("13#False#LevelUpObjective!1!1!1!Diamonds^5^False?LevelUpObjective!0!0!1!Diamonds^5^False##True");
    }

    static void Step(int steps)
    {
        for (var i = 0; i < steps; i++) Engine.Current.Step();
    }

    [Theory]
    [MemberData(nameof(CaseNames))]
    public void The_player_is_paid_once_even_if_the_game_is_killed_between_any_two_saves(string name)
    {
        var paymentCase = Cases[name];
        List<string> records = [];
        var expected = RunGame(record: null, paymentCase, () =>
        {
            GameState.Get().hospitalLevel = 12;
            paymentCase.Prepare();
            var initialBalance = paymentCase.GetBalance();
            Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
            SaveSynchronizer.Instance.RecordStoredOnDevice += record => records.Add(SaveLoadController.ToJson(record));
            paymentCase.Claim();
            SaveSynchronizer.Instance.SaveGameState();
            Step(60);
            Assert.True(paymentCase.GetBalance() > initialBalance, "Nothing was paid.");
            return paymentCase.GetBalance();
        });
        Assert.NotEmpty(records);
        foreach (var record in records.Distinct())
            Assert.Equal(expected, RunGame(record, paymentCase, () =>
            {
                paymentCase.Prepare();
                paymentCase.Claim();
                return paymentCase.GetBalance();
            }));
    }

    /// <summary>Runs the program once and ends it as if it had been killed.</summary>
    static T RunGame<T>(string? record, PaymentCase paymentCase, Func<T> action)
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        try
        {
            using var engine = new Engine(clock);
            if (record is null && paymentCase.ChangeSave is { } changeSave)
            {
                var firstSave = SaveLoadController.GenerateDefaultSave();
                changeSave(firstSave);
                record = SaveLoadController.ToJson(firstSave);
            }
            GameStart.StartGame(engine, new StartOptions { DataFolder = folder, Record = record, HasTutorial = paymentCase.HasTutorial });
            for (var i = 0; i < 600 && !AreaMapController.HomeMapLoaded; i++) Step(1);
            Step(30);
            return action();
        }
        finally { Directory.Delete(folder, recursive: true); }
    }
}
