using System.Collections;
using System.Net;
using System.Text;
using System.Text.Json;
using Amazon.DynamoDBv2;
using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;
using Wendmoor.Events;
using Wendmoor.Market;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;
using Wendmoor.TownEvents;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests;

/// <summary>Tests the tables on the player's device and an emulator of the cloud's tables, mostly with the same cases.</summary>
public sealed class TableTests(Emulator emulator) : IClassFixture<Emulator>
{
    [DynamoDBTable("Configs")]
    public sealed class OlderRow
    {
        [DynamoDBHashKey] public string Key = null!;
        public string? Value;
    }

    [DynamoDBTable("Configs")]
    public sealed class OddRow
    {
        [DynamoDBHashKey] public string Key = null!;
        public List<string>? Names;
        public double Exact;
        public long Big;
        public float Share;
    }

    [DynamoDBTable("PharmacyOrdersStandard")]
    public sealed class Order
    {
        [DynamoDBHashKey] public string UserID = null!;
        [DynamoDBRangeKey] public string ID = null!;
        public int requiredLevel;
        public bool bought;
    }

    [DynamoDBTable("Reputation")]
    public sealed class Score
    {
        [DynamoDBHashKey] public string CategoryID = null!;
        [DynamoDBRangeKey] public string SaveID = null!;
        public int Amount;
    }

    static readonly (string Name, string Expected, Func<DynamoDBContext, Task<string>> Request)[] Cases =
    [
        ("a missing item is null", "null", async tables => await tables.LoadAsync<ConfigModel>("none") is null ? "null" : "?"),

        ("an older game keeps what it doesn't know, and a missing attribute its default", "x 7 48", async tables =>
        {
            await tables.SaveAsync(new ConfigModel { Key = "old", GiftsMax = 7 });
            await tables.SaveAsync(new OlderRow { Key = "old", Value = "x" });
            await tables.SaveAsync(new OlderRow { Key = "short" });
            var row = await tables.LoadAsync<ConfigModel>("old");
            var other = await tables.LoadAsync<ConfigModel>("short");
            return $"{row.Value} {row.GiftsMax} {other.AddWiseGiftIntervalInHours}";
        }),

        ("null clears", "True True", async tables =>
        {
            await tables.SaveAsync(new ConfigModel { Key = "clear", Value = "v", bacteriaRewards = [1] });
            await tables.SaveAsync(new ConfigModel { Key = "clear" });
            var row = await tables.LoadAsync<ConfigModel>("clear");
            return $"{row.Value is null} {row.bacteriaRewards is null}";
        }),

        ("lists keep order, doubles and empty texts; numbers every digit", "b,a,,b 0.3333333333333333 9223372036854775807 0.33333334", async tables =>
        {
            await tables.SaveAsync(new OddRow { Key = "odd", Names = ["b", "a", "", "b"], Exact = 1.0 / 3, Big = long.MaxValue, Share = 1f / 3 });
            var row = await tables.LoadAsync<OddRow>("odd");
            return FormattableString.Invariant($"{string.Join(',', row.Names!)} {row.Exact} {row.Big} {row.Share}");
        }),

        ("a batch of many finds those that exist", "120 7140", async tables =>
        {
            var batchWrite = tables.CreateBatchWrite<PublicSaveModel>();
            batchWrite.AddPutItems(Enumerable.Range(0, 120).Select(i => new PublicSaveModel { SaveID = "b" + i, Level = i }));
            await batchWrite.ExecuteAsync();
            var batchGet = tables.CreateBatchGet<PublicSaveModel>();
            for (var i = 0; i < 130; i++) batchGet.AddKey("b" + i);
            await batchGet.ExecuteAsync();
            return $"{batchGet.Results.Count} {batchGet.Results.Sum(card => card.Level)}";
        }),

        ("a page is counted before its filter", "o10 o11|o13||", async tables =>
        {
            var batchWrite = tables.CreateBatchWrite<Order>();
            batchWrite.AddPutItems(Enumerable.Range(10, 5).Select(i => new Order { UserID = "seller", ID = "o" + i, requiredLevel = 20, bought = i is 12 or 14 }));
            await batchWrite.ExecuteAsync();
            var search = tables.FromQueryAsync<Order>(new QueryOperationConfig
            {
                Limit = 2,
                KeyExpression = CreateExpression("#K = :k", ("#K", "UserID"), (":k", "seller")),
                FilterExpression = new Expression
                {
                    ExpressionStatement = "#L <= :l AND #B = :b",
                    ExpressionAttributeNames = { ["#L"] = "requiredLevel", ["#B"] = "bought" },
                    ExpressionAttributeValues = { [":l"] = 20, [":b"] = new DynamoDBBool(false) },
                },
            });
            var pages = "";
            while (!search.IsDone) pages += string.Join(' ', (await search.GetNextSetAsync()).Select(order => order.ID)) + "|";
            return pages;
        }),

        ("an index orders by another key, highest first", "300 200", async tables =>
        {
            var batchWrite = tables.CreateBatchWrite<Score>();
            batchWrite.AddPutItems(Enumerable.Range(1, 3).Select(i => new Score { CategoryID = "cat", SaveID = "s" + (9 - i), Amount = i * 100 }));
            await batchWrite.ExecuteAsync();
            var highestScores = await tables.FromQueryAsync<Score>(new QueryOperationConfig
            {
                IndexName = "CategoryID-Amount-index",
                BackwardSearch = true,
                Limit = 2,
                KeyExpression = CreateExpression("#K = :k", ("#K", "CategoryID"), (":k", "cat")),
            }).GetNextSetAsync();
            return string.Join(' ', highestScores.Select(score => score.Amount));
        }),

        ("a hospital's whole record comes back", "same", async tables =>
        {
            var record = CreateFullSave();
            await tables.SaveAsync(record);
            var savedJson = SaveLoadController.ToJson(record);
            var loadedJson = SaveLoadController.ToJson(await tables.LoadAsync<Save>(record.ID));
            return loadedJson == savedJson ? "same" : loadedJson;
        }),

        ("a deleted item is gone", "null", async tables =>
        {
            await tables.SaveAsync(new Order { UserID = "u", ID = "1" });
            await tables.DeleteAsync<Order>("u", "1");
            return await tables.LoadAsync<Order>("u", "1") is null ? "null" : "?";
        }),
    ];

    /// <summary>The cloud refuses requests with empty or overlong keys, but some emulators accept them.</summary>
    static readonly (string Name, string Expected, Func<DynamoDBContext, Task<string>> Request) ImpossibleKeysCase =
        ("one key that no row can have spoils a whole request", "refused refused found", async tables =>
        {
            await tables.SaveAsync(new PublicSaveModel { SaveID = "good" });
            async Task<string> FetchCards(params string[] saveIds)
            {
                var batchGet = tables.CreateBatchGet<PublicSaveModel>();
                foreach (var key in saveIds) batchGet.AddKey(key);
                try { await batchGet.ExecuteAsync(); }
                catch (AmazonDynamoDBException) { return "refused"; }
                return batchGet.Results.Count == 1 ? "found" : "?";
            }
            return $"{await FetchCards("good", "")} {await FetchCards("good", new('x', 2049))} {await FetchCards("good", new('x', 2048))}";
        }
    );

    /// <summary>Checks that an offer can't be deleted after it has been bought, or bought after it has been deleted.</summary>
    static void CheckConditionalWrites(BackendSettings? settings)
    {
        using var engine = new Engine();
        if (settings is not null) BackendSettings.Current = settings;
        CognitoEntry.AuthCognito();
        engine.Step();
        Assert.Equal((false, true), (TryBuyOffer("none"), TryDeleteOffer("none")));
        WaitFor(CloudTables.SaveAll<Order>([new() { UserID = "u", ID = "kept", requiredLevel = 5 }, new() { UserID = "u", ID = "thrown" }]));
        Assert.Equal((true, false, false), (TryBuyOffer("kept"), TryBuyOffer("kept"), TryDeleteOffer("kept")));
        Assert.Equal((true, false), (TryDeleteOffer("thrown"), TryBuyOffer("thrown")));
        var remainingOffer = Assert.Single(WaitFor(CloudTables.Query<Order>("u")));
        Assert.Equal(("kept", 5, true), (remainingOffer.ID, remainingOffer.requiredLevel, remainingOffer.bought));

        static bool TryBuyOffer(string id) =>
            WaitFor(CloudTables.UpdateUnlessEqual<Order>("u", id, new() { [nameof(Order.bought)] = DynamoDBBool.True }, nameof(Order.bought), DynamoDBBool.True));
        static bool TryDeleteOffer(string id) => WaitFor(CloudTables.DeleteUnlessEqual<Order>("u", id, nameof(Order.bought), DynamoDBBool.True));
    }

    /// <summary>Rows that were written by older versions lack some numbers. In conditions, these are treated as 0.</summary>
    static void CheckMissingNumbers(BackendSettings? settings)
    {
        using var engine = new Engine();
        if (settings is not null) BackendSettings.Current = settings;
        CognitoEntry.AuthCognito();
        engine.Step();
        WaitFor(CloudTables.Save(new OlderRow { Key = "no number", Value = "x" }));
        WaitFor(CloudTables.Save(new ConfigModel { Key = "a number", GiftsMax = 7 }));
        WaitFor(CloudTables.Save(new ConfigModel { Key = "a zero", GiftsMax = 0 }));
        static bool ChangeIfGiftsMaxIs(string key, int expectedGiftsMax) => WaitFor(CloudTables.UpdateIfUnchanged<ConfigModel>(key, new() { [nameof(ConfigModel.Value)] = "y" },
            new Dictionary<string, DynamoDBEntry?> { [nameof(ConfigModel.GiftsMax)] = expectedGiftsMax, [nameof(ConfigModel.Key)] = key }));
        Assert.Equal((true, false, true, false, true), (ChangeIfGiftsMaxIs("no number", 0), ChangeIfGiftsMaxIs("no number", 7), ChangeIfGiftsMaxIs("a zero", 0), ChangeIfGiftsMaxIs("a number", 0), ChangeIfGiftsMaxIs("a number", 7)));
    }

    [Theory]
    [InlineData("")]
    [InlineData("server:8000")]
    [InlineData("file:///town.db")]
    public Task Only_tables_on_a_server_can_be_prepared(string address) => Assert.ThrowsAsync<InvalidOperationException>(
        () => TableSetup.Prepare(new BackendSettings { IdentityPoolID = "eu:1", DevIdentityPoolID = "eu:1", TablesAddress = address }));

    [Fact]
    public void The_local_tables_index_a_missing_number_as_zero() => CheckMissingNumbers(settings: null);

    [EmulatorFact]
    public void The_clouds_tables_index_a_missing_number_as_zero() => CheckMissingNumbers(CloudSettings);

    [Fact]
    public void The_local_tables_dont_delete_an_offer_that_was_just_sold() => CheckConditionalWrites(settings: null);

    [EmulatorFact]
    public void The_clouds_tables_dont_delete_an_offer_that_was_just_sold() => CheckConditionalWrites(CloudSettings);

    static void CheckSearchFromNumber(BackendSettings? settings)
    {
        using var engine = new Engine();
        if (settings is not null) BackendSettings.Current = settings;
        CognitoEntry.AuthCognito();
        engine.Step();
        WaitFor(CloudTables.SaveAll(
            [.. new[] { 9, 20, 100 }.Select(static level => new Order { UserID = "by level", ID = $"{level}", requiredLevel = level })]));
        // A comparison of texts would leave out 100 and return 9.
        Assert.Equal(["100", "20"], WaitFor(CloudTables.Query<Order>("by level", nameof(Order.requiredLevel), 20)).Select(static order => order.ID));
    }

    [Fact]
    public void The_local_tables_find_all_rows_from_a_number_on() => CheckSearchFromNumber(settings: null);

    [EmulatorFact]
    public void The_clouds_tables_find_all_rows_from_a_number_on() => CheckSearchFromNumber(CloudSettings);

    /// <summary>Other players may have stored rows with invalid keys. The game must still find the valid rows beside them.</summary>
    static void CheckHostileRows(BackendSettings? settings)
    {
        using var engine = new Engine();
        if (settings is not null) BackendSettings.Current = settings;
        CognitoEntry.AuthCognito();
        engine.Step();
        var me = $"me {settings is null}";
        new SceneObject("Player").Add<GameState>().hospitalLevel = 12;
        CognitoEntry.SaveID = me;
        var medicine = new MedicineRef(MedicineType.Syrop, 1);
        PharmacyOrderAdvertised CreateOffer(string seller, int slot, string? buyer = null) => new()
        {
            UserID = seller, ID = $"{slot}", sortOrder = slot, UUID = $"{seller} {slot}", medicine = medicine, amount = 1, pricePerUnit = 1,
            expirationDate = long.MaxValue, bought = buyer is not null, buyerSaveID = buyer
        };
        string?[] impossibleKeys = ["", null, new('x', 3000)];

        WaitFor(CloudTables.Save(new PublicSaveModel { SaveID = "anna", Name = "Anna", Level = int.MaxValue }));
        WaitFor(PharmacyOrderConnector.SaveAdvertisedAsync(CreateOffer("anna", 1)));
        foreach (var (key, i) in impossibleKeys.Select(static (key, i) => (key, i)))
            WaitFor(CloudTables.Save(new PromotionData { UUID = $"{i}", UserID = key!, OrderID = "1" }));
        WaitFor(CloudTables.Save(new PromotionData { UUID = "9", UserID = "bert", OrderID = new('x', 1500) }));
        Assert.Contains(WaitFor(GlobalOffersUseCase.GetOffers()), static offer => offer.UserID == "anna");

        foreach (var (buyer, i) in impossibleKeys.Append("anna").Select(static (key, i) => (key, i)))
        {
            WaitFor(PharmacyOrderConnector.SaveAdvertisedAsync(CreateOffer(me, i, buyer ?? "")));
            WaitFor(CloudTables.Save(new Wendmoor.Garden.HelpRequest { UserID = me, PlaceID = $"({i},0)", ByWhom = buyer, helped = true }));
            WaitFor(CloudTables.Save(new Friendship.GiftModel { TargetSaveID = me, ID = $"{i}", SaveID = buyer }));
        }
        var soldOffers = WaitFor(PharmacyManager.RefreshUserOrders(me)).All.ToList();
        Assert.Equal((4, "Anna"), (soldOffers.Count, soldOffers.Single(static offer => offer.buyerSaveID == "anna").buyerUser?.Name));
        var helpRequests = WaitFor(Social.HelpRequestConnector<Wendmoor.Garden.HelpRequest>.GetRequests(me));
        Assert.Equal((4, "Anna"), (helpRequests.Count, helpRequests.Single(static request => request.ByWhom == "anna").user?.Name));
        var givers = WaitFor(Friendship.GiftsAPI.GetGivers(WaitFor(Friendship.GiftConnector.GetOldestAsync(me))));
        Assert.Equal(("Anna", 100_000), (givers[^1].Name, givers[^1].Level));
    }

    [Fact]
    public void Impossible_keys_dont_affect_other_rows_in_the_local_tables() => CheckHostileRows(settings: null);

    [EmulatorFact]
    public void Impossible_keys_dont_affect_other_rows_in_the_clouds_tables() => CheckHostileRows(CloudSettings);

    [Theory]
    [InlineData(2, "c b")]
    [InlineData(9, "c b a")]
    [InlineData(0, "")]
    [InlineData(-3, "")]
    public void The_best_rows_of_a_table_come_first_up_to_the_requested_number(int count, string expected)
    {
        using var engine = new Engine();
        WaitFor(CloudTables.SaveAll<Score>([new() { CategoryID = "tea", SaveID = "b", Amount = 90 }, new() { CategoryID = "tea", SaveID = "c", Amount = 100 },
            new() { CategoryID = "tea", SaveID = "a", Amount = 8 }, new() { CategoryID = "cake", SaveID = "d", Amount = 500 }]));
        Assert.Equal(expected, string.Join(' ', WaitFor(CloudTables.GetHighest<Score>("tea", "CategoryID-Amount-index", count)).Select(static score => score.SaveID)));
    }

    /// <summary>An offer as it might be written by a modified program, or by somebody who wants to harm others.</summary>
    [DynamoDBTable("PharmacyOrdersStandard")]
    public sealed class MalformedOrder
    {
        [DynamoDBHashKey] public string UserID = null!;
        [DynamoDBRangeKey] public string ID = null!;
        public string amount = "many";
        public int requiredLevel;
        public bool bought, bougthBuyWise;
    }

    [DynamoDBTable("Reputation")]
    public sealed class MalformedScore
    {
        [DynamoDBHashKey] public string CategoryID = null!;
        [DynamoDBRangeKey] public string SaveID = null!;
        public double Amount;
    }

    [Fact]
    public void An_unreadable_row_doesnt_affect_the_others()
    {
        using var engine = new Engine();
        WaitFor(CloudTables.Save(new MalformedOrder { UserID = "seller", ID = "1" }));
        WaitFor(CloudTables.Save(new PharmacyOrderStandard { UserID = "seller", ID = "2", amount = 1 }));
        WaitFor(CloudTables.Save(new MalformedScore { CategoryID = "tea", SaveID = "a", Amount = 1e30 }));
        WaitFor(CloudTables.Save(new Score { CategoryID = "tea", SaveID = "b", Amount = 90 }));
        Assert.Equal("2", Assert.Single(WaitFor(CloudTables.QueryAll<PharmacyOrderStandard>(["seller"]))).ID);
        Assert.Equal("2", Assert.Single(WaitFor(PharmacyOrderConnector.FromQueryAndGetNextSetStandardAsync("seller", 9))).ID);
        Assert.Equal("b", Assert.Single(WaitFor(CloudTables.GetHighest<Score>("tea", "CategoryID-Amount-index", 9))).SaveID);
    }

    static Save CreateFullSave()
    {
        var record = new Save();
        foreach (var field in typeof(Save).GetFields())
            if (field.FieldType == typeof(string)) field.SetValue(record, field.Name);
            else if (field.FieldType.IsGenericType)
            {
                var list = (IList)Activator.CreateInstance(field.FieldType)!;
                list.Add(Convert.ChangeType("7", field.FieldType.GenericTypeArguments[0]));
                field.SetValue(record, list);
            }
        return record;
    }

    static Expression CreateExpression(string statement, (string, string) name, (string, string) value) => new()
    {
        ExpressionStatement = statement,
        ExpressionAttributeNames = { [name.Item1] = name.Item2 },
        ExpressionAttributeValues = { [value.Item1] = value.Item2 },
    };

    [Fact]
    public void The_local_tables_give_the_expected_answers() => CheckCases(settings: null, [.. Cases, ImpossibleKeysCase]);

    [EmulatorFact]
    public void The_clouds_tables_give_the_same_answers() => CheckCases(CloudSettings, Emulator.IsDynalite ? [.. Cases, ImpossibleKeysCase] : Cases);

    [EmulatorFact]
    public void A_shared_town_starts_with_the_games_settings_and_keeps_changed_ones()
    {
        string[] LoadSettings(BackendSettings? settings)
        {
            using var engine = new Engine();
            if (settings is not null) BackendSettings.Current = settings;
            CognitoEntry.AuthCognito();
            engine.Step();
            object?[] rows = [WaitFor(ConfigConnector.LoadAsync("version")), WaitFor(ConfigConnector.LoadAsync<GlobalEventsConfigModel>("townEvents",
                "services/town-events.json")), WaitFor(ConfigConnector.LoadAsync<StandardEventsConfigModel>("specialDays", "services/special-days.json"))];
            return [.. rows.Select(static row => JsonSerializer.Serialize(row, Content.JsonOptions))];
        }
        var localSettings = LoadSettings(settings: null);
        localSettings[0] = localSettings[0].Replace("\"SocialFriendsPoolinSeconds\":10,", "\"SocialFriendsPoolinSeconds\":60,", StringComparison.Ordinal);
        CheckCases(CloudSettings, ("only the newest game knows all settings", "", async tables =>
        {
            foreach (var key in (string[])["version", "townEvents", "specialDays"]) await tables.DeleteAsync<OlderRow>(key);
            await tables.SaveAsync(new OlderRow { Key = "version", Value = "7" });
            return "";
        }
        ));
        localSettings[0] = localSettings[0].Replace("\"Value\":null", "\"Value\":\"7\"", StringComparison.Ordinal);
        Assert.Equal(localSettings[1..], LoadSettings(CloudSettings)[1..]);
        var report = emulator.CreateTown().GetAwaiter().GetResult();
        Assert.Equal("Made: the settings \"version\", the settings \"townEvents\", the settings \"specialDays\".", report);
        Assert.Equal(localSettings, LoadSettings(CloudSettings));
        Assert.Equal("Nothing was missing.", emulator.CreateTown().GetAwaiter().GetResult());
    }

    [EmulatorFact]
    public void The_cloud_refuses_a_player_without_identity_until_there_is_one()
    {
        using var engine = new Engine();
        BackendSettings.Current = CloudSettings;
        OutsideServices.Current.Identity.State = ServiceState.Failing;
        CognitoEntry.AuthCognito();
        var requestWithoutIdentity = UserConnector.LoadAsync("me");
        engine.Step();
        Assert.True(requestWithoutIdentity.IsFaulted);
        OutsideServices.Current.Identity.State = ServiceState.Online;
        CognitoEntry.AuthCognito();
        var requestWithIdentity = UserConnector.LoadAsync("me");
        engine.Step();
        Assert.True(requestWithIdentity.IsCompletedSuccessfully);
    }

    [EmulatorFact]
    public void A_hospital_comes_back_from_the_cloud_to_a_device_that_lost_it()
    {
        CheckCases(CloudSettings, ("the game may be played", "True", async tables =>
        {
            await tables.SaveAsync(new ConfigModel { Key = "version" });
            return "True";
        }
        ));
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        T RunGame<T>(Func<T> action)
        {
            using var engine = new Engine();
            BackendSettings.Current = CloudSettings;
            GameStart.StartGame(engine, new StartOptions { DataFolder = folder });
            for (var i = 0; i < 150; i++) engine.Step();
            return action();
        }
        var saveId = RunGame(() =>
        {
            GameState.Get().Coins = 777;
            SaveSynchronizer.Instance.InstantSave();
            for (var i = 0; i < 30; i++) Engine.Current.Step();
            Preferences.Delete(CognitoEntry.SaveID!);
            Preferences.Flush();
            return CognitoEntry.SaveID;
        });
        Assert.Equal((saveId, 777), RunGame(() => (CognitoEntry.SaveID, GameState.Get().Coins)));
        Directory.Delete(folder, recursive: true);
    }

    BackendSettings CloudSettings => new()
    {
        IdentityPoolID = emulator.IdentityPoolId,
        DevIdentityPoolID = emulator.IdentityPoolId,
        IdentityAddress = emulator.IdentityAddress,
        TablesAddress = emulator.Address,
    };

    [Fact]
    public void The_cloud_accepts_a_save_with_many_more_fields_than_today()
    {
        const int MaxUpdateLength = 4096;
        var update = CaptureRequest(static () => SaveConnector.SaveAsync(CreateFullSave()));
        Assert.InRange(update.GetProperty("UpdateExpression").GetString()!.Length, 500, MaxUpdateLength / 2);
    }

    /// <summary>
    /// By default, the cloud may answer with rows as they were before the player's last change. A batch of medicine could then seem not to have
    /// been put up for sale, and would be returned although it can still be bought.
    /// </summary>
    [Fact]
    public void The_cloud_is_asked_for_the_latest_rows()
    {
        Assert.True(IsConsistent(static () => CloudTables.Load<Save>("player")));
        Assert.True(IsConsistent(static () => CloudTables.Query<PharmacyOrderStandard>("player")));
        Assert.True(IsConsistent(static () => CloudTables.LoadAll<PublicSaveModel>(["player"])));
        // The cloud refuses such a request for an index.
        Assert.False(IsConsistent(static () => CloudTables.GetHighest<Score>("tea", "CategoryID-Amount-index", 9)));

        static bool IsConsistent(Func<Task> sendRequest) =>
            CaptureRequest(sendRequest).GetRawText().Contains("\"ConsistentRead\":true", StringComparison.Ordinal);
    }

    /// <summary>
    /// Returns the first request that is sent to the database. Emulators are less strict than the cloud, so tests have to check some requests
    /// themselves.
    /// </summary>
    static JsonElement CaptureRequest(Func<Task> sendRequest)
    {
        using var database = new HttpListener();
        var address = $"http://127.0.0.1:{Emulator.FindFreePort()}/";
        database.Prefixes.Add(address);
        database.Start();
        var capturedRequest = Task.Run(async () =>
        {
            var context = await database.GetContextAsync();
            using var request = await JsonDocument.ParseAsync(context.Request.InputStream);
            context.Response.Close("""{"Items":[],"Responses":{},"UnprocessedKeys":{}}"""u8.ToArray(), willBlock: true);
            return request.RootElement.Clone();
        });
        using var engine = new Engine();
        BackendSettings.Current = BackendSettings.Current with { TablesAddress = address };
        var response = sendRequest();
        engine.Step();
        response.GetAwaiter().GetResult();
        return capturedRequest.GetAwaiter().GetResult();
    }

    [Theory]
    [InlineData("ValidationException", "No.\\n\\nkey:secret", null)]
    [InlineData("InvalidSignatureException", "Signature expired: 20260302T090000Z is now earlier than 20270302T090000Z", "WRONG_TIME_POPUP_TITLE")]
    [InlineData(null, "", "TITLE_SERVER_CONNECTION_PROBLEM")]
    public void A_lost_connection_or_a_wrong_clock_stops_the_game_but_a_refusal_doesnt(string? errorType, string errorMessage, string? alertTitleKey)
    {
        var address = $"http://127.0.0.1:{Emulator.FindFreePort()}/";
        using var database = errorType is null ? null : RefuseAllRequests(address, errorType, errorMessage);
        using var engine = new Engine();
        var hub = UIController.CreateHospitalUI();
        BackendSettings.Current = BackendSettings.Current with { TablesAddress = address };
        var saving = SaveConnector.SaveAsync(new Save { ID = "player" });
        engine.Step();
        var exception = Assert.ThrowsAny<Exception>(saving.GetAwaiter().GetResult);
        // Only the first line of the database's message is kept, because the others may contain keys that mustn't be logged.
        if (alertTitleKey is null) Assert.Equal("No.", exception.GetBaseException().Message);
        hub.ShowServerOrInternetConnectionProblem(exception);
        for (var i = 0; i < 30; i++) engine.Step();
        Assert.Equal(alertTitleKey is null ? null : Platform.Ui.Texts.Get(alertTitleKey), (engine.Ui.Find("AlertPopupController/Title") as Platform.Ui.Label)?.Text);
    }

    /// <summary>Busy tables may have carried out a request before they refuse its repetitions. Whatever it moved must not be given back then.</summary>
    [Theory]
    [InlineData("ValidationException", true)]
    [InlineData("ProvisionedThroughputExceededException", false)]
    [InlineData("ThrottlingException", false)]
    public void Only_a_refusal_by_tables_that_arent_busy_means_that_nothing_has_changed(string errorType, bool isDefiniteFailure)
    {
        var address = $"http://127.0.0.1:{Emulator.FindFreePort()}/";
        using var database = RefuseAllRequests(address, errorType, "");
        using var engine = new Engine();
        BackendSettings.Current = BackendSettings.Current with { TablesAddress = address };
        var saving = SaveConnector.SaveAsync(new Save { ID = "player" });
        engine.Step();
        Assert.Equal(isDefiniteFailure, CloudTables.IsDefiniteFailure(Assert.ThrowsAny<Exception>(saving.GetAwaiter().GetResult)));
    }

    static HttpListener RefuseAllRequests(string address, string errorType, string errorMessage)
    {
        var database = new HttpListener();
        database.Prefixes.Add(address);
        database.Start();
        Task.Run(async () =>
        {
            while (database.IsListening)
            {
                var context = await database.GetContextAsync();
                context.Response.StatusCode = 400;
                context.Response.Close(
                    Encoding.UTF8.GetBytes($$"""{"__type":"com.amazonaws.dynamodb.v20120810#{{errorType}}","message":"{{errorMessage}}"}"""), willBlock: true);
            }
        });
        return database;
    }

    static void CheckCases(BackendSettings? settings, params (string Name, string Expected, Func<DynamoDBContext, Task<string>> Request)[] cases)
    {
        using var engine = new Engine();
        if (settings is not null) BackendSettings.Current = settings;
        CognitoEntry.AuthCognito();
        engine.Step();
        Assert.NotNull(CognitoEntry.UserID);
        Assert.Equal(cases.Select(testCase => $"{testCase.Name}: {testCase.Expected}"), cases.Select(testCase => $"{testCase.Name}: {GetResponse(engine, testCase.Request)}"));
    }

    static string GetResponse(Engine engine, Func<DynamoDBContext, Task<string>> request)
    {
        var response = CloudTables.Execute(request);
        engine.Step();
        return response.IsCompletedSuccessfully ? response.GetAwaiter().GetResult() : response.Exception!.GetBaseException().Message;
    }
}
