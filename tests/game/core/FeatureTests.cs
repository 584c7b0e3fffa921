namespace Wendmoor.Tests;

public sealed class FeatureTests
{
    sealed class FeatureWithEarlyField : Feature
    {
        public readonly int Offers = BundleManager.GetGlobalOffersMaxSlotsCount();
    }

    sealed class FeatureWithEarlyDrawerItems : Feature
    {
        public override IEnumerable<ShopRoomInfo> DrawerItems
        {
            get
            {
                if (GameData.Current.ObjectInfos.DrawerItems.Count > 0) yield break;
            }
        }
    }

    [Fact]
    public void Using_the_game_before_it_exists_fails_with_the_name_and_line_of_the_feature()
    {
        foreach (var (name, createFeatures) in new (string, Func<Feature[]>)[]
        {
            (nameof(FeatureWithEarlyField), static () => [new FeatureWithEarlyField()]),
            (nameof(FeatureWithEarlyDrawerItems), static () => [new FeatureWithEarlyDrawerItems()]),
        })
            Assert.Matches($@"^{name} fails .*FeatureTests\.cs line \d+: No engine",
                Assert.Throws<InvalidDataException>(() => AllFeatures.GetDrawerItems(createFeatures)).Message);
    }

    [Fact]
    public void A_feature_with_an_unreadable_text_keeps_it_and_stops_no_other()
    {
        using var hospital = new TestHospital();
        // The clinic can't load its patients, because this test doesn't call AllFeatures.EnterScene.
        var record = SaveLoadController.GenerateDefaultSave();
        record.OtherPatients = ["A(25,43)!WIRS!0^^0^False"];
        record.VipHouse = "renewing$30$0";
        hospital.Map.ReloadGame(record, visitingMode: false, reloadGameState: true);
        Assert.Equal(1, hospital.CountAndClearErrors());
        hospital.Map.GetBuilding<Vip.VipRoom>()!.EmulateTime(new HospitalTimePassedObject(hospital.Engine.Clock.Now.ToUnixTimeSeconds() - 5,
            maternitySaveTime: 0));

        hospital.Map.SaveGame(record);
        Assert.True(BaseGameState.saveFilePrepared);
        Assert.Equal(["A(25,43)!WIRS!0^^0^False"], record.OtherPatients);
        Assert.NotEqual("renewing$30$0", record.VipHouse);
    }

    [Fact]
    public void An_unreadable_text_is_kept_even_after_a_visit()
    {
        using var hospital = new TestHospital();
        var timePassed = new NullableTimePassedObject();
        var record = SaveLoadController.GenerateDefaultSave();
        AllFeatures.Read(new LoadContext(Save: null!, timePassed));
        record.LevelGoals = "of a later version";
        AllFeatures.Read(new LoadContext(SaveLoadController.GenerateDefaultSave(), timePassed, IsVisit: true));
        AllFeatures.WriteDataChangedByVisits(record);
        AllFeatures.Read(new LoadContext(record, timePassed, IsReturnFromVisit: true));
        AllFeatures.Write(record);
        Assert.NotEqual(0, hospital.CountAndClearErrors());
        Assert.Equal("of a later version", record.LevelGoals);
    }

    [Fact]
    public void Features_that_have_read_nothing_write_nothing()
    {
        using var hospital = new TestHospital();
        var record = SaveLoadController.GenerateDefaultSave();
        record.HospitalCustomizations = "paint";
        AllFeatures.Write(record);
        Assert.Equal("paint", record.HospitalCustomizations);
    }

    [Fact]
    public void A_late_answer_is_recognised_after_the_player_has_left()
    {
        using var hospital = new TestHospital();
        HospitalPeople.AddTo(hospital.Root.Object);
        AllFeatures.EnterScene(hospital.Root.Object);
        var record = SaveLoadController.GenerateDefaultSave();
        hospital.Map.ReloadGame(record, visitingMode: false, reloadGameState: true);
        var sceneSession = PlayerSession.ForCurrentScene;
        var hospitalSession = PlayerSession.ForCurrentHospital;
        Assert.Equal((false, false), (sceneSession.IsOver, hospitalSession.IsOver));
        hospital.Map.ReloadGame(record, visitingMode: true, reloadGameState: false);
        Assert.Equal((false, true), (sceneSession.IsOver, hospitalSession.IsOver));
        hospitalSession = PlayerSession.ForCurrentHospital;
        CognitoEntry.SaveID = "another hospital of the player's";
        Assert.Equal((true, true), (sceneSession.IsOver, hospitalSession.IsOver));
    }
}
