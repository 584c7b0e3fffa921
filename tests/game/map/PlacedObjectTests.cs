using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Tests;

public class PlacedObjectTests
{
    static TestHospital CreateHospital(int coins = 10_000, int diamonds = 0)
    {
        var hospital = new TestHospital();
        GameState.Get().LoadData(new Save { Level = 40, CoinAmount = coins, DiamondAmount = diamonds });
        hospital.Engine.Step();
        return hospital;
    }

    static RotatableObject CreateObject(TestHospital hospital, string tag, int x, int y) =>
        RotatableObject.GenerateRotatableObject(x, y, hospital.Map.GetPrefabInfo(tag)!, Rotation.East);

    [Theory]
    [InlineData("BlueDoc", 24, 38, 31)]
    [InlineData("SyrupLab", 54, 49, 61)]
    public void A_room_is_built_wrapped_and_unwrapped_on_the_same_ground(string tag, int x, int y, int seconds)
    {
        using var hospital = CreateHospital();
        var finishedCount = 0;
        var room = CreateObject(hospital, tag, x, y);
        NotificationCenter.Instance.FinishedBuilding.Notification += _ => finishedCount++;
        var roomOnMap = hospital.Map.GetIsoObject(new(x + 1, y + 1));
        Assert.NotNull(roomOnMap);
        room.StartBuilding();
        Assert.Equal(RotatableObject.State.building, room.state);
        Assert.NotSame(roomOnMap, hospital.Map.GetIsoObject(new(x + 1, y + 1)));
        hospital.PlaySeconds(seconds);
        Assert.Equal((RotatableObject.State.waitingForUser, 1), (room.state, finishedCount));
        var experience = GameState.Get().GetExperienceAmount();
        room.OnClickWaitForUser();
        hospital.PlaySeconds(1);
        Assert.Equal((RotatableObject.State.working, true, false), (room.state, room.Anchored, room.IsDummy));
        Assert.Equal(experience + room.GetRoomInfo().buildXPReward, GameState.Get().GetExperienceAmount());
        Assert.Equal(roomOnMap!.objectID, hospital.Map.GetObjectID(new(x + 1, y + 1)));
        room.IsoDestroy();
        Assert.Null(hospital.Map.GetIsoObject(new(x + 1, y + 1)));
        Assert.Equal(0, BaseGameState.BuildedObjects[tag]);
    }

    [Fact]
    public void An_object_is_paid_for_only_once_and_only_if_the_player_gets_it()
    {
        using var hospital = CreateHospital(coins: 150, diamonds: 20);
        var results = new List<bool>();
        CreateObject(hospital, "BlueDoc", 24, 38).Buy(results.Add, afterMissingResources: false);
        Assert.Equal([false], results);
        Assert.Equal(50, GameState.Get().GetCoinAmount());
        var secondRoom = CreateObject(hospital, "BlueDoc", 28, 38);
        secondRoom.Buy(results.Add, afterMissingResources: false);
        Assert.Equal((1, 50, true), (results.Count, GameState.Get().GetCoinAmount(), secondRoom.IsDestroyed));
        BaseGameState.StoredObjects["BlueDoc"] = 1;
        CreateObject(hospital, "BlueDoc", 28, 38).Buy(results.Add, afterMissingResources: false);
        Assert.Equal([false, true], results);
        Assert.Equal(50, GameState.Get().GetCoinAmount());
        Assert.False(BaseGameState.StoredObjects.ContainsKey("BlueDoc"));

        CreateObject(hospital, "carousel_horse", 26, 30).Buy(results.Add, afterMissingResources: false);
        var unaffordableHorse = CreateObject(hospital, "carousel_horse", 28, 30);
        unaffordableHorse.Buy(results.Add, afterMissingResources: false, () => results.Clear());
        Assert.Equal((0, 5, true), (results.Count, GameState.Get().GetDiamondAmount(), unaffordableHorse.IsDestroyed));
    }

    [Fact]
    public void Each_further_elixir_mixer_has_its_own_price_and_decorations_get_more_expensive()
    {
        using var hospital = CreateHospital();
        int BuyAndGetPrice(string tag, int x, int y)
        {
            var initialCoins = GameState.Get().GetCoinAmount();
            CreateObject(hospital, tag, x, y).Buy(static _ => { }, afterMissingResources: false);
            return initialCoins - GameState.Get().GetCoinAmount();
        }
        var mixerInfo = hospital.Map.GetPrefabInfo("ElixirLab")!.infos as ShopRoomInfo;
        Assert.Equal([mixerInfo!.cost, 3200, 3200], [BuyAndGetPrice("ElixirLab", 54, 49), BuyAndGetPrice("ElixirLab", 58, 49), BuyAndGetPrice("ElixirLab", 62, 49)]);
        var fernInfo = (DecorationInfo)hospital.Map.GetPrefabInfo("potted_fern")!.infos;
        Assert.Equal([fernInfo.cost, fernInfo.cost + fernInfo.goldIncreasePerOwnedItem], [BuyAndGetPrice("potted_fern", 26, 30), BuyAndGetPrice("potted_fern", 28, 30)]);

        const float CoinsForDiamond = 8.9f;
        int GetPriceInCoins(string tag) => CreateObject(hospital, tag, 30, 34).GetPriceInCoins(CoinsForDiamond);
        var horseInfo = (DecorationInfo)hospital.Map.GetPrefabInfo("carousel_horse")!.infos;
        Assert.Equal([fernInfo.cost + 2 * fernInfo.goldIncreasePerOwnedItem, (int)MathF.Ceiling(horseInfo.costInDiamonds * CoinsForDiamond), mixerInfo.cost],
            [GetPriceInCoins("potted_fern"), GetPriceInCoins("carousel_horse"), GetPriceInCoins("ElixirLab")]);
    }

    [Fact]
    public void A_tapped_volcano_smokes_then_erupts_and_has_to_rest()
    {
        using var hospital = CreateHospital();
        SampleHospital.PlaceObjects([new("model_volcano", 58, 50, Rotation.North)]);
        var volcano = hospital.Map.FindRotatableObject("model_volcano")!;
        var allParticles = volcano.isoObj!.GameObject.GetAllInChildren<Particles>(includeInactive: true).ToArray();
        string GetPlayingParticlesAfter(float seconds)
        {
            hospital.PlaySeconds(seconds);
            return string.Join(' ', allParticles.Where(particles => particles.Object.Active && particles.IsPlaying)
                .Select(particles => Array.IndexOf(allParticles, particles)));
        }
        Assert.Equal("2", GetPlayingParticlesAfter(1));
        volcano.OnClickWorking();
        Assert.Equal(["0", "1", ""], [GetPlayingParticlesAfter(0.3f), GetPlayingParticlesAfter(1), GetPlayingParticlesAfter(3)]);
        volcano.OnClickWorking();
        Assert.Equal(["", "2"], [GetPlayingParticlesAfter(1), GetPlayingParticlesAfter(6)]);
    }

    [Fact]
    public void Events_about_different_objects_are_not_equal()
    {
        using var hospital = CreateHospital();
        var firstRoom = CreateObject(hospital, "BlueDoc", 24, 38);
        var secondRoom = CreateObject(hospital, "BlueDoc", 28, 38);
        Assert.Equal(new ObjectEventArgs(firstRoom), new ObjectEventArgs(firstRoom));
        Assert.NotEqual(new ObjectEventArgs(firstRoom), new ObjectEventArgs(secondRoom));
        Assert.Equal(new ObjectBuiltEventArgs(firstRoom, wasStored: false), new ObjectBuiltEventArgs(firstRoom, wasStored: true));
        Assert.NotEqual(new ObjectBuiltEventArgs(firstRoom, wasStored: false), new ObjectBuiltEventArgs(secondRoom, wasStored: false));
    }

    [Fact]
    public void An_object_keeps_its_colour_after_a_restart_and_its_neighbour_has_another()
    {
        static float[] GetColours(int skippedRandomNumbers)
        {
            using var site = new TestHospital();
            for (var i = 0; i < skippedRandomNumbers; i++) site.Engine.VisualRandom.NextFloat();
            return [.. new Vector2i[] { new(45, 40), new(45, 44) }.Select(static tile =>
                RotatableObject.CreateRotatableObject("tulip_bed", tile, Rotation.North, RotatableObject.State.working)!.GetObj()!.GetAllInChildren<StillModel>().First().HueShift)];
        }
        var initialColours = GetColours(skippedRandomNumbers: 0);
        var coloursAfterRestart = GetColours(skippedRandomNumbers: 5);
        Assert.Equal(initialColours, coloursAfterRestart);
        Assert.NotEqual(initialColours[0], initialColours[1]);
    }

    [Fact]
    public void Tulips_are_never_green_or_turquoise()
    {
        using var site = new TestHospital();
        foreach (var y in (int[])[40, 44])
        {
            var bed = RotatableObject.CreateRotatableObject("tulip_bed", new Vector2i(45, y), Rotation.North, RotatableObject.State.working)!;
            bed.SetAnchored(false);
            for (var turn = 0; turn < 4; turn++, bed.RotateRight())
            {
                var hue = bed.GetObj()!.GetAllInChildren<StillModel>().First().HueShift;
                Assert.All([Palette.Red, Palette.Sun, Palette.Pink], petal =>
                {
                    var colour = petal.WithHueShift(hue);
                    Assert.True(colour.G < Math.Max(colour.R, colour.B) * 0.9f, $"With a shift of {hue}, {petal} becomes {colour}.");
                });
            }
            bed.SetAnchored(true);
        }
    }
}
