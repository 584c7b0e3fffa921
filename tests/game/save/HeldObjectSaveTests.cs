namespace Wendmoor.Tests.Saving;

/// <summary>Checks that everything is saved as usual while the player is holding an object.</summary>
public sealed class HeldObjectSaveTests : FullGameTest
{
    static Save LoadRowanHouse() => SaveLoadController.LoadGameFromResourceJSON("shelf/rowan-house-259")!;

    static AreaMapController Map => AreaMapController.Map!;

    /// <summary>
    /// Returns the positions and states of all objects and the number of patients in each ward. Other things may change between two saves,
    /// because the game continues.
    /// </summary>
    static string[] GetSavedObjects()
    {
        var record = SaveSynchronizer.Instance.UpdateRecord()!;
        Assert.True(BaseGameState.saveFilePrepared);
        return [.. new[] { record.ClinicObjectsData!, record.LaboratoryObjectsData!, record.PatioObjectsData! }.SelectMany(static lines => lines)
            .Select(static line => $"{string.Join('/', line.Split('/', ';').Take(3))}, in bed: {line.Split('?').Skip(3).Count(static patient => patient.Length > 0)}")
            .Order(StringComparer.Ordinal)];
    }

    /// <summary>Tries to move objects to tiles where they can't be placed. Some of these tiles are outside the map.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(-9)]
    [InlineData(999)]
    public void Objects_in_the_players_hand_are_saved_where_they_stood(int coordinate) => RunGame(() =>
    {
        Step(300);
        var liftedTags = new HashSet<string>();
        var placedObjects = Map.AllObjects.DistinctBy(static placedObject => placedObject.Tag).ToArray();
        foreach (var placedObject in placedObjects)
        {
            UIController.get.ExitAllPopUps(ignoreUpdateRewardPopup: true);
            var before = GetSavedObjects();
            placedObject.Controller.Lift();
            if (!placedObject.Controller.IsDragging) continue;
            liftedTags.Add(placedObject.Tag);
            placedObject.Controller.Turn();
            placedObject.MoveTo(coordinate, coordinate);
            Assert.True(placedObject.IsDummy);
            Step(10);
            Assert.Equal(before, GetSavedObjects());
            Map.CancelDrag();
            Assert.Equal(before, GetSavedObjects());
        }
        Assert.True(liftedTags.Count > 10, string.Join(' ', liftedTags));
    }, createSave: LoadRowanHouse);

    [Theory]
    [InlineData(2)]
    [InlineData(-9)]
    [InlineData(999)]
    public void Objects_in_the_players_hand_are_saved_where_they_stood_in_the_maternity_ward(int coordinate)
    {
        using var ward = new TestWardWithMothers(hasAllRooms: true);
        ward.PlaySeconds(60);
        string[] GetSavedLines()
        {
            var record = ward.CreateSave();
            return [.. record.MaternityClinicObjectsData!.Select(static line => string.Join('/', line.Split('/', ';').Take(3))), $"{record.MaternityPatients.Count}"];
        }
        var before = GetSavedLines();
        var liftedCount = 0;
        foreach (var placedObject in Map.AllObjects.ToArray())
        {
            placedObject.Controller.Lift();
            if (!placedObject.Controller.IsDragging) continue;
            liftedCount++;
            placedObject.MoveTo(coordinate, coordinate);
            ward.PlaySeconds(0.3f);
            Assert.Equal(before, GetSavedLines());
            Map.CancelDrag();
        }
        Assert.True(liftedCount > 5);
        Assert.Equal(before, GetSavedLines());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void An_object_not_yet_paid_for_is_not_saved_and_doesnt_prevent_saving(int storedCount)
    {
        var coins = RunGame(() =>
        {
            if (storedCount > 0) BaseGameState.StoredObjects["BlueDoc"] = storedCount;
            RotatableObject.GenerateRotatableObject(28, 34, Map.GetPrefabInfo("BlueDoc")!, Rotation.East).Controller.StartDragging(isFromShop: true, isCarried: true);
            GameState.Get().AddCoins(500, EconomySource.DebugCheats);
            // This makes the game save by itself.
            SaveSynchronizer.Instance.MarkToSave(SavePriorities.SaveThreshold);
            Step(120);
            Assert.NotNull(Map.DraggedObject);
            return GameState.Get().Coins;
        });
        RunGame(() => Assert.Equal((coins, storedCount, false),
            (GameState.Get().Coins, BaseGameState.StoredObjects.GetValueOrDefault("BlueDoc"), Map.FindRotatableObjectExist("BlueDoc"))));
    }

    /// <summary>After half an hour without any input, the game stops, and the player can only continue from the last save.</summary>
    [Fact]
    public void Everything_is_still_there_after_a_long_period_without_activity()
    {
        var clock = new TestClock();
        RunGame(() =>
        {
            RotatableObject.GenerateRotatableObject(28, 34, Map.GetPrefabInfo("BlueDoc")!, Rotation.East).Controller.StartDragging(isFromShop: true, isCarried: true);
            GameState.Get().Coins = 4321;
            // The game leaves this component out of deterministic runs such as this one, so add it here.
            new SceneObject("Watch").Add<NoActivityController>();
            var alert = UIController.get.alertPopUp;
            WaitUntil(() =>
            {
                clock.Now += TimeSpan.FromSeconds(1);
                return alert is { IsVisible: true, Type: AlertType.NON_ACTIVE };
            });
            Assert.Null(Map.DraggedObject);
            Step(30);
            alert.OnConfirmButtonClick();
            Step(30);
            WaitUntil(static () => AreaMapController.HomeMapLoaded);
            Assert.Equal(4321, GameState.Get().Coins);
        }, clock);
    }
}
