namespace Wendmoor.Map;

// The object's line in the save, such as "ElixirLab$(8,22)/West/working/null/2!BaseElixir(1)&1!null;". After the tag come the tile, the rotation,
// the state, the construction time that is left (such as "1,234.50", or "null" if there is none) and the rewards. Subclasses add their text after
// a ";" and read it back from there.
public partial class RotatableObject
{
    const string Coins = "null", PositiveEnergy = "PEnergy", BloodResult = "BloodResult";

    /// <summary>The rewards that haven't been collected; null or empty if there are none.</summary>
    protected List<Collectable>? collectables { get; private set; }

    public IReadOnlyList<Collectable> Collectables => collectables ?? [];

    public virtual void CreateCollectable(MedicineRef? medicine, int amount, bool isPositiveEnergy, string? patientID = null)
    {
        collectables ??= [];
        if (map.VisitingMode) return;
        collectables.Add(new Collectable(medicine, amount, isPositiveEnergy, patientID));
        if (medicine is not null && !isPositiveEnergy) MedicineBadgeHintsController.Get().AddSingleMedInProduction(medicine, amount: 1, producedIn: null);
        UpdateCollectablesPosition();
    }

    /// <summary>The text after the tag, as it was last loaded or saved.</summary>
    string lastSavedText = "";

    /// <summary>
    /// Returns the object as a line of the save. After an unexpected error in a subclass, its previous text is used, because a single error would
    /// otherwise prevent all further saves.
    /// </summary>
    public string SaveObject()
    {
        try { lastSavedText = SaveToString(); }
        catch (Exception exception) when (exception is not (SaveErrorException or SaveImpossibleException) && !Content.MustEndProgram(exception))
        {
            Log.Error($"{Tag} could not write its own part of the save, so its last text is kept", exception);
            lastSavedText = WriteCommonPart() + LastSubclassPart;
        }
        return Tag + AreaMapController.PARSING_SPLIT + lastSavedText;
    }

    protected string LastSubclassPart => lastSavedText.IndexOf(';') is >= 0 and var own ? lastSavedText[own..] : "";

    // If a type has no class of its own yet, the rest of its saved text is kept for a later version that can read it.
    public virtual string SaveToString() => GetType() == typeof(RotatableObject) ? WriteCommonPart() + LastSubclassPart : WriteCommonPart();

    string WriteCommonPart()
    {
        var dragOrigin = Controller.DragOrigin;
        Checkers.CheckedIsNotDummy(IsDummy && dragOrigin is null, Tag);
        var savedTile = Checkers.CheckedPosition(dragOrigin?.Position ?? position, Tag);
        var side = Checkers.CheckedActualRotation(dragOrigin?.Rotation ?? actualRotation, Tag);
        var checkedState = Checkers.CheckedState(state, Tag);
        var time = checkedState == State.building
            ? WorkTimer.ToText(Checkers.CheckedAmount(buildTimeLeft, -1, float.MaxValue, Tag + " buildTimeLeft "))
            : "null";
        return SaveCollectables($"{savedTile}/{side}/{checkedState}/{time}");
    }

    protected virtual string SaveCollectables(string commonPart) => collectables is null ? commonPart : $"{commonPart}/{string.Join('&', collectables.Select(SaveCollectable))}";

    static string SaveCollectable(Collectable reward)
    {
        var kind = reward.medicine is { } medicine ? Checkers.CheckedMedicine(medicine, "").ToString() : reward.isPositiveEnergy ? PositiveEnergy
            : reward.patientID is { } patient ? $"{BloodResult}!{patient}" : Coins;
        return SaveText.Join('!', Checkers.CheckedAmount(reward.amount, 0, int.MaxValue, "Collectables amount"), kind);
    }
}
