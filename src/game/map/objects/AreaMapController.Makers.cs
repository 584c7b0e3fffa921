namespace Wendmoor.Map;

// Shows the player where to get a missing medicine.
public abstract partial class AreaMapController
{
    public IProductables? FindMedicineProductionMachineWithTag(string tag) => FindRotatableObject(tag) as IProductables;

    /// <summary>Everything on the map that can tell when a medicine will be ready.</summary>
    public IEnumerable<IMedicineSource> MedicineSources =>
        AllObjects.OfType<IMedicineSource>().Concat(Ground.Object.GetAllInChildren<SuperObject>().OfType<IMedicineSource>());

    /// <summary>
    /// The hospital's machines whose products can also be collected in the maternity ward. The vitamin maker is the only one. The key is the
    /// machine's tag, and the action shows its products. Always empty in the hospital.
    /// </summary>
    public Dictionary<string, Action> MakersInOtherScene { get; } = [];

    /// <summary>Returns the name of the machine or building that makes a medicine; null if none is available to the player in this scene.</summary>
    public string? GetMakerName(MedicineRef medicine)
    {
        if (VisitingMode || medicine.Entry.ProducedInTag is not { } tag) return null;
        if (GameData.Current.ObjectInfos.Find(tag) is not { } maker) return FindBuilding(tag) is null ? null : Texts.Get("PLANTATION");
        return MakersInOtherScene.ContainsKey(tag) || FindRotatableObject(tag) is not null
            || areas.ContainsKey(maker.Area) && maker.unlockLVL <= Game.Instance.gameState().GetHospitalLevel()
            ? Texts.Get(maker.ShopTitle) : null;
    }

    /// <summary>
    /// Shows the player what makes a medicine, such as a machine on the map or in the drawer. Collects the medicine if a machine on the map has
    /// finished it and there is enough room.
    /// </summary>
    /// <param name="missingAmount">How much of the medicine the player still needs.</param>
    /// <returns>False if nothing can be shown, for example because the machine isn't available until a later level.</returns>
    public bool ShowMakerOf(MedicineRef medicine, int missingAmount)
    {
        if (VisitingMode || medicine.Entry.ProducedInTag is not { } tag) return false;
        if (MakersInOtherScene.TryGetValue(tag, out var showProducts))
        {
            showProducts();
            return true;
        }
        var makers = AllObjects.Where(rotatable => rotatable.Tag == tag).ToList();
        if (makers.Count == 0) return UIController.Current?.drawer?.ShowItem(tag) == true || OpenBuilding(tag);
        var player = Game.Instance.gameState();
        var readyMaker = makers.Find(rotatable => rotatable.HasReadyMedicine(medicine));
        var requiredAmount = player.GetCureCount(medicine) + missingAmount;
        // If the collected medicine isn't enough, the panel opens as well, so that the player can make the rest.
        if (readyMaker?.TryCollectAll(medicine) == true && player.GetCureCount(medicine) >= requiredAmount)
        {
            UIController.Current?.CloseActiveHover();
            readyMaker.MoveCameraToThisRoom();
            return true;
        }
        var maker = readyMaker ?? makers.Find(static rotatable => rotatable.state == RotatableObject.State.working && rotatable.CanQueueMore)
            ?? makers.Find(static rotatable => rotatable.state == RotatableObject.State.working) ?? makers[0];
        MoveCameraAndOpenPanel(maker);
        return true;
    }

    /// <summary>Moves the view to an object and opens its panel, if it has one.</summary>
    public static void MoveCameraAndOpenPanel(RotatableObject rotatable)
    {
        UIController.Current?.CloseActiveHover();
        rotatable.ShowPanel();
        // If a panel has opened, the view moves so that both the panel and the object can be seen.
        if (UIController.Current?.ActiveHover is { } panel) panel.MoveCameraToShow(rotatable.Object.WorldPosition); else rotatable.MoveCameraToThisRoom();
    }

    /// <param name="className">The name of the class, as in content/map/site.json.</param>
    internal SuperObject? FindBuilding(string className) =>
        Ground.Object.GetAllInChildren<SuperObject>(includeInactive: true).FirstOrDefault(building => building.GetType().Name == className);

    bool OpenBuilding(string className)
    {
        if (FindBuilding(className) is not { } found) return false;
        engineController.MainCamera?.SmoothMoveToPoint(found.Object.WorldPosition with { Y = 0 }, time: 1);
        found.Clicked();
        return true;
    }
}
