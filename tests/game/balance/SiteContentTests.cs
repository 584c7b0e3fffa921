namespace Wendmoor.Tests.Balance;

public sealed class SiteContentTests : IDisposable
{
    readonly TestEngine game = new(level: 52);
    readonly GameData data = GameData.Current;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Scenery_that_is_cleared_away_leaves_an_object_of_the_same_size()
    {
        var site = ClearableScenery.Read();
        Assert.Equal(Enumerable.Repeat("ProbTab", 6),
            CoverInfo.TryCreate(CoverController.ObjectTag, HospitalArea.Laboratory)!.SpawnedObjects.Select(placedObject => placedObject.tag));
        Assert.Contains(site.removableScenery, scenery => scenery.Tag == "pond");
        Assert.All(site.removableScenery, scenery =>
        {
            Assert.Null(data.ObjectInfos.Find(scenery.Tag));
            // When an old save is converted, some objects with "removable_" in their names are removed or renamed, so no current object may have
            // such a name.
            Assert.DoesNotContain("removable_", scenery.Tag);
            if (scenery.spawneObjectWhenRemoved is { } tag)
                Assert.Equal(scenery.footprintClass, Assert.IsType<DecorationInfo>(data.ObjectInfos.Find(tag), exactMatch: false).footprintClass);
        });
    }

    /// <summary>Rooms with the same footprint can have different styles of walls. If the footprint doesn't define a style, the room type has to.</summary>
    [Fact]
    public void A_room_type_without_walls_is_refused()
    {
        var footprints = Footprints.Read();
        Assert.All(footprints.CreateTemplates(new("TeaRoom", "doctorRoom", WallType.Bedroom), HospitalArea.Clinic),
            static side => Assert.Equal(WallType.Bedroom, side.prefabData.walls!.InnerWallType));
        Assert.Contains("\"TeaRoom\" needs a style of walls",
            Assert.Throws<InvalidDataException>(() => footprints.CreateTemplates(new("TeaRoom", "doctorRoom"), HospitalArea.Clinic)).Message, StringComparison.Ordinal);
    }

    // Other content, such as the tutorial, relies on these levels.
    [Theory]
    [InlineData(ExternalRoomType.BubbleBoy, 6)]
    [InlineData(ExternalRoomType.VIPRoom, 9)]
    [InlineData(ExternalRoomType.PlayRoom, 12)]
    [InlineData(ExternalRoomType.Epidemy, 17)]
    [InlineData(ExternalRoomType.MaternityWard, 23)]
    [InlineData(ExternalRoomType.NurseRoom, 1)]
    public void Buildings_outside_have_their_levels_and_valid_texts_and_prices(ExternalRoomType type, int level)
    {
        var info = ExternalRoomInfo.Of(type);
        Assert.Equal(level, info.UnlockLvl);
        Assert.True(info is { RenovationCost: >= 0, RenovatingTimeSeconds: >= 0, ExpRecived: >= 0 });
        Assert.True(Platform.Ui.Texts.Has(info.roomName) && Platform.Ui.Texts.Has(info.ShopDescription));
    }

    [Fact]
    public void Each_level_of_a_store_is_better_than_the_one_before()
    {
        var levels = data.LaboratoryStores.panaceaCollector.Levels;
        Assert.Equal(Enumerable.Range(0, levels.Length), levels.Select(row => row.Level));
        Assert.All(levels.Zip(levels.Skip(1)), step => Assert.True(
            step.First.Amount < step.Second.Amount && step.First.CollectionRate < step.Second.CollectionRate
            && step.First.UpgradeCost >= 1 && step.First.VisualLevel <= step.Second.VisualLevel, $"level {step.Second.Level}"));
    }

    /// <summary>An outbreak asks for less of an expensive medicine, but the amount must never be 0.</summary>
    [Fact]
    public void Outbreaks_ask_for_at_least_one_of_every_medicine()
    {
        for (var level = 17; level <= 52; level++)
            foreach (var medicine in data.Medicines.GetUnlocked(level))
                Assert.True(GetRequiredAmount(medicine.maxPrice, level) >= 1, $"{medicine.reference} at level {level}");

        static double GetRequiredAmount(int price, int level)
        {
            var levelTerm = Math.Log(level) * 1.1;
            var levelPerPrice = level / price;
            return price <= 140 ? (Math.Pow(price, -0.483) * 51.152 + levelTerm + Math.Pow(level, 0.45) * levelPerPrice) * 0.3
                : price < 300 ? (levelTerm + Math.Pow(level, 0.15) * levelPerPrice) * 0.4 + 1.1
                : (levelTerm + Math.Pow(level, 0.15) * levelPerPrice) * 0.3 + 0.005;
        }
    }

    [Fact]
    public void The_extra_gifts_of_levels_exist()
    {
        Assert.NotEmpty(data.LevelUpGifts.levelUpGiftsDefinitions);
        Assert.All(data.LevelUpGifts.levelUpGiftsDefinitions, text =>
            Assert.NotNull(BaseResourceParser.CreateGiftableFromString(text.Split('%')[^1], EconomySource.LevelUpGift)));
        Assert.All(data.LevelUpGifts.Gifts.SelectMany(gift => gift.decorations), gift => Assert.NotNull(data.ObjectInfos.Find(gift.decoration)));
    }
}
