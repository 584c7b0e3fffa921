namespace Wendmoor.Map;

// From a medicine that is missing to whatever makes it.
public abstract partial class AreaMapController
{
    /// <summary>The machine of a type that works, if there is one.</summary>
    public IProductables? FindMedicineProductionMachineWithTag(string tag) => FindRotatableObject(tag) as IProductables;

    /// <summary>Machines, and buildings of the site from which medicines come.</summary>
    public IEnumerable<IMedicineSource> MedicineSources =>
        Placed.OfType<IMedicineSource>().Concat(Ground.Object.AllInChildren<SuperObject>().OfType<IMedicineSource>());

    /// <summary>Machines of another house that work for this one too, by their tags, and what shows each.</summary>
    public Dictionary<string, Action> MakersElsewhere { get; } = [];

    /// <summary>The name of what makes a medicine; null when <see cref="ShowMakerOf"/> has nowhere to lead.</summary>
    public string? NameOfMaker(MedicineRef medicine)
    {
        if (VisitingMode || medicine.Entry.ProducedInTag is not { } tag) return null;
        if (GameData.Current.Shop.Find(tag) is not { } maker) return FindBuilding(tag) is null ? null : Texts.Get("PLANTATION");
        return MakersElsewhere.ContainsKey(tag) || FindRotatableObject(tag) is not null
            || areas.ContainsKey(maker.Area) && maker.unlockLVL <= Game.Instance.gameState().GetHospitalLevel()
            ? Texts.Get(maker.ShopTitle) : null;
    }

    /// <summary>
    /// Leads the player to whoever makes a medicine, and opens its panel. Of several the one that is free is chosen; one that isn't built
    /// yet is shown in the drawer. A building of the site, as the garden, is tapped.
    /// </summary>
    /// <returns>False when there is nowhere to go, as for what a later level brings.</returns>
    public bool ShowMakerOf(MedicineRef medicine)
    {
        if (VisitingMode || medicine.Entry.ProducedInTag is not { } tag) return false;
        if (MakersElsewhere.TryGetValue(tag, out var show))
        {
            show();
            return true;
        }
        var makers = Placed.Where(thing => thing.Tag == tag).ToList();
        if (makers.Count == 0) return UIController.Current?.drawer?.ShowItem(tag) == true || ShowBuilding(tag);
        var maker = makers.Find(static thing => thing.state == RotatableObject.State.working && thing.HasTimeForMore)
            ?? makers.Find(static thing => thing.state == RotatableObject.State.working) ?? makers[0];
        ShowWithPanel(maker);
        return true;
    }

    /// <summary>Leads the player to something, and opens what tells of it.</summary>
    public static void ShowWithPanel(RotatableObject thing)
    {
        UIController.Current?.CloseActiveHover();
        thing.ShowPanel();
        // One glide, after which both can be seen.
        if (UIController.Current?.ActiveHover is { } panel) panel.MoveCameraToShow(thing.Object.WorldPosition); else thing.MoveCameraToThisRoom();
    }

    /// <param name="className">As content/map/site.json names it.</param>
    internal SuperObject? FindBuilding(string className) =>
        Ground.Object.AllInChildren<SuperObject>(inactiveToo: true).FirstOrDefault(building => building.GetType().Name == className);

    bool ShowBuilding(string className)
    {
        if (FindBuilding(className) is not { } found) return false;
        engineController.MainCamera?.SmoothMoveToPoint(found.Object.WorldPosition with { Y = 0 }, 1, false, false, 7);
        found.Clicked();
        return true;
    }
}
