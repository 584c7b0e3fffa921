using Wendmoor.Drawer;
using Wendmoor.Platform.Plays;

namespace Wendmoor.DevTools.Pacing;

/// <summary>Random actions for automated plays, such as building or lifting an object.</summary>
static class RandomActions
{
    static AreaMapController Map => AreaMapController.Map!;

    /// <summary>Runs an action until it has finished or failed, and then waits until the player is in a hospital or in the maternity ward again.</summary>
    /// <param name="failed">Called with the reason if the action has failed.</param>
    public static IEnumerable<int> TryRun(Func<IEnumerable<int>> action, Action<string>? failed = null)
    {
        IEnumerator<int>? steps = null;
        while (true)
        {
            try
            {
                steps ??= action().GetEnumerator();
                if (!steps.MoveNext()) break;
            }
            // Random taps can open another scene in the middle of an action, which may then fail in any way.
            catch (Exception exception) when (exception is PlayFailure || UIController.Current is null)
            {
                failed?.Invoke(exception.Message);
                break;
            }
            yield return steps.Current;
        }
        foreach (var pause in WaitForHospital()) yield return pause;
    }

    /// <summary>Waits until the player is in a hospital or in the maternity ward.</summary>
    public static IEnumerable<int> WaitForHospital() =>
        PlayVocabulary.Current.WaitUntil(static () => UIController.Current is not null && BaseGameState.Current is not null
            && AreaMapController.Map is { } map && (AreaMapController.HomeMapLoaded || map.VisitingMode) && Engine.Current.Scenes.IsLoaded, "a hospital");

    /// <summary>Buys something from the drawer, or takes it out of storage, and places it on the map.</summary>
    public static IEnumerable<int> BuildRandomObject(RandomGenerator random, List<string> actionLog)
    {
        if (VisitingController.Visiting || Map.DraggedObject is not null) yield break;
        var player = BaseGameState.Current!;
        var level = Game.Instance.gameState().GetHospitalLevel();
        var drawerPlan = DrawerPlan.Of(UIController.get);
        var buildableTypes =
            Map.rotationsIDs.Where(type => type.infos is ShopRoomInfo { dummyType: not BuildDummyType.Can } room && drawerPlan.GetSubTab(room).Tab >= 0
            && new BuildOffer(room, level) is { State: BuildOffer.ItemBuildState.CanBuild } offer
            && (offer.numberStored > 0 || offer.GetItemCost() <= (offer.costsDiamonds ? player.Diamonds : player.Coins))).ToList();
        var storedTypes = buildableTypes.FindAll(static type => BaseGameState.StoredObjects.GetValueOrDefault(type.infos.Tag) > 0);
        if (buildableTypes.Count == 0) yield break;
        var type = random.Pick(storedTypes.Count > 0 && random.NextBool(0.5f) ? storedTypes : buildableTypes);
        var rotation = (Rotation)random.Below(4);
        var freeTiles = Map.GetAreas().Values.SelectMany(static area => area.avaiableAreas).SelectMany(static piece => piece.rect.Tiles)
            .Where(tile => Map.CanAddObject(tile.x, tile.y, type[rotation], type.infos)).ToList();
        if (freeTiles.Count == 0) yield break;
        var tile = random.Pick(freeTiles);
        actionLog.Add($"{type.infos.Tag} to {tile}");
        var placedObject = RotatableObject.GenerateRotatableObject(tile.x, tile.y, type, rotation);
        placedObject.Controller.StartDragging(isFromShop: false);
        yield return 1;
        if (placedObject.IsAlive() && placedObject.Controller.IsDragging) placedObject.Controller.StopDragging();
        yield return 1;
    }

    /// <summary>Picks up an object, sometimes moves or turns it, and keeps holding it.</summary>
    public static IEnumerable<int> LiftRandomObject(RandomGenerator random, List<string> actionLog, string preferredTag = "")
    {
        var movableObjects = Map.AllObjects.Where(static placedObject => placedObject.IsAlive() && placedObject.Controller.draggingEnabled).ToList();
        if (movableObjects.Count == 0 || VisitingController.Visiting || Map.DraggedObject is not null) yield break;
        var preferredObjects = movableObjects.FindAll(placedObject => placedObject.Tag == preferredTag);
        var placedObject = random.Pick(preferredObjects.Count > 0 && random.NextBool(0.8f) ? preferredObjects : movableObjects);
        actionLog.Add($"{placedObject.Tag} lifted");
        UIController.get.ExitAllPopUps(ignoreUpdateRewardPopup: true);
        placedObject.Controller.Lift();
        yield return 2;
        if (!placedObject.IsAlive() || !placedObject.Controller.IsDragging) yield break;
        if (random.NextBool(0.5f)) placedObject.MoveBy(random.Between(-4, 5), random.Between(-4, 5));
        if (random.NextBool(0.3f)) placedObject.Controller.Turn();
        yield return 2;
    }

    /// <summary>Picks up an object, puts it down again, and then stores it if possible.</summary>
    public static IEnumerable<int> StoreRandomObject(RandomGenerator random, List<string> actionLog, string preferredTag = "")
    {
        foreach (var pause in LiftRandomObject(random, actionLog, preferredTag)) yield return pause;
        if (Map.DraggedObject is not { } carriedObject) yield break;
        carriedObject.ConfirmPlacement();
        if (carriedObject.IsDragging) carriedObject.CancelDrag();
        yield return 2;
        if (Engine.Current.Ui.Find("RotateHover/Store") is not Platform.Ui.Button { CanInteract: true } store) yield break;
        actionLog.Add("stored");
        store.Clicked?.Invoke();
        yield return 2;
    }
}
