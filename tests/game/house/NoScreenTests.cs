using System.Reflection;
using System.Text.RegularExpressions;
using Mono.Cecil;
using Wendmoor.Vip;

namespace Wendmoor.Tests;

/// <summary>Tests that the game works without a screen, and that it isn't affected by a screen that fails.</summary>
public sealed class NoScreenTests
{
    public class BrokenScreen : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? method, object?[]? arguments) => throw new InvalidOperationException($"{method?.Name} fails on purpose");
    }

    [Fact]
    public void A_day_in_the_hospital_is_the_same_without_a_screen_or_with_a_broken_one()
    {
        var (recordWithoutScreen, errorsWithoutScreen) = PlayDay(screen: null);
        var (recordWithBrokenScreen, errors) = PlayDay(DispatchProxy.Create<IPlayerDisplay, BrokenScreen>());
        Assert.Equal(recordWithoutScreen, recordWithBrokenScreen);
        Assert.Equal(0, errorsWithoutScreen);
        Assert.True(errors > 10, $"Only {errors} calls to the screen were made.");
    }

    /// <summary>The base types of objects, people, maps and the player's state. All of them must work without a screen.</summary>
    static readonly string[] ScreenlessTypes =
        [nameof(SuperObject), nameof(RotatableObject), nameof(BasePersonController), nameof(BaseCharacterInfo),
            nameof(BaseMapController), nameof(BaseGameState)];

    [Fact]
    public void Objects_open_screens_only_through_the_display()
    {
        using var game = ModuleDefinition.ReadModule(typeof(BaseUIController).Assembly.Location);
        var faultyMethods = game.GetTypes().Where(IsScreenless).SelectMany(static type => type.Methods)
            .Where(static method => method.HasBody && OpensScreen(method))
            .Select(static method => $"{method.DeclaringType.FullName}.{method.Name}").Order(StringComparer.Ordinal).ToArray();
        Assert.True(faultyMethods.Length == 0, $"""
            These methods open a screen directly although they don't belong to one, so they fail if the screen does:
              {string.Join("\n  ", faultyMethods)}
            Write BaseGameState.Display.Show(hub => hub.Popup<...>().Open(...)), which does nothing if there is no screen.
            """);

        static bool IsScreenless(TypeDefinition type)
        {
            while (type.DeclaringType is { } outer) type = outer;
            for (var ancestor = type; ancestor is not null; ancestor = ancestor.BaseType?.Resolve())
                if (ScreenlessTypes.Contains(ancestor.Name)) return true;
            return false;
        }

        static bool OpensScreen(MethodDefinition method)
        {
            var calledMethods = method.Body.Instructions.Select(static line => line.Operand).OfType<MethodReference>().ToArray();
            return calledMethods.Any(static call => call.DeclaringType.Name == nameof(UIController))
                && calledMethods.Any(static call => call.Name is nameof(BaseUIController.Popup) or nameof(BaseUIController.Hover));
        }
    }

    /// <summary>
    /// Simulates a day on which the player loads a hospital, builds, renovates, buys land, can't pay for something, reaches a new level, is away
    /// for several hours and saves.
    /// </summary>
    static (string Record, int Errors) PlayDay(IPlayerDisplay? screen)
    {
        using var hospital = new TestHospital();
        HospitalPeople.AddTo(hospital.Root.Object);
        AllFeatures.EnterScene(hospital.Root.Object);
        BaseGameState.Display = screen!;
        var record = SaveLoadController.GenerateDefaultSave();
        record.Level = 9;
        record.CoinAmount = 1500;
        record.DiamondAmount = 100;
        hospital.Map.ReloadGame(record, visitingMode: false, reloadGameState: true);
        var map = hospital.Map;
        var player = GameState.Get();

        var room = CreateObject("BlueDoc", 24, 38);
        room.Buy(_ => room.StartBuilding(), afterMissingResources: false);
        hospital.PlaySeconds(40);
        room.OnClickWaitForUser();
        hospital.PlaySeconds(1);
        Assert.Equal(RotatableObject.State.working, room.state);
        Assert.Null(map.AddObject(25, 39, room.isoObj!.objectID));

        var vipRoom = map.GetBuilding<VipRoom>()!;
        vipRoom.confirmRenew();
        Assert.Equal(EExternalHouseState.renewing, vipRoom.ExternalHouseState);
        var plot = map.GetArea(HospitalArea.Clinic)!.GetAreaToBuy(id: 54)!.GetRectangles()[0].rect;
        map.OnTilePress(new Vector2i(plot.x, plot.y));
        Assert.True(map.ConfirmPurchase(onBought: null, onResigned: null));

        player.RemoveCoins(player.Coins, EconomySource.DrawerPurchase);
        var unaffordableRoom = CreateObject("BlueDoc", 28, 38);
        unaffordableRoom.Buy(static _ => Assert.Fail("Nothing was paid."), afterMissingResources: false);
        Assert.True(unaffordableRoom.IsDestroyed);

        player.AddExperience(player.GetExpForLevel(9), EconomySource.Tutorial);
        hospital.PlaySeconds(1);
        Assert.Empty(player.GiftsToShow);
        map.EmulateMapObjectTime(new HospitalTimePassedObject(hospital.Engine.Clock.Now.ToUnixTimeSeconds() - 40_000, maternitySaveTime: 0));
        hospital.PlaySeconds(1);
        Assert.Equal(EExternalHouseState.waitingForUser, vipRoom.ExternalHouseState);
        map.SaveGame(record);
        Assert.True(BaseGameState.saveFilePrepared);
        BaseGameState.Display = null!;
        // Leave out the ids of patients.
        return (Regex.Replace(string.Join('\n', [record.Level, record.CoinAmount, record.DiamondAmount, record.Experience, record.VipHouse,
            .. record.ClinicObjectsData!, .. record.LaboratoryObjectsData!]), "[0-9]{10,13}", ""), hospital.CountAndClearErrors());

        RotatableObject CreateObject(string tag, int x, int y) => RotatableObject.GenerateRotatableObject(x, y, map.GetPrefabInfo(tag)!, Rotation.East);
    }
}
