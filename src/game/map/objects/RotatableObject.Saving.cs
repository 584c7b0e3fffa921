namespace Wendmoor.Map;

// Its line in the save: "ElixirLab$(8,22)/West/working/null/2!BaseElixir(1)&1!null;" and then what belongs to its kind. The time
// is the rest of the construction, "1,234.50"; "null" without one. Kinds add their text behind a ";" and read it back from there.
public partial class RotatableObject
{
    const string Coins = "null", PositiveEnergy = "PEnergy", BloodResult = "BloodResult";

    /// <summary>In the order in which they appeared; none before the first.</summary>
    protected List<Collectable>? collectables { get; private set; }

    public IReadOnlyList<Collectable> Collectables => collectables ?? [];

    public virtual void CreateCollectable(MedicineRef? medicine, int amount, bool isPositiveEnergy, string? patientID = null)
    {
        collectables ??= [];
        if (map.VisitingMode) return;
        collectables.Add(new Collectable(medicine, amount, isPositiveEnergy, patientID));
        if (medicine is not null && !isPositiveEnergy) MedicineBadgeHintsController.Get().AddSingleMedInProduction(medicine, 1, null);
        UpdateCollectablesPosition();
    }

    /// <summary>The text behind the tag as it was last loaded or saved.</summary>
    string lastText = "";

    /// <summary>The whole line. When its kind fails to tell what it adds, that stays as it was: one fault must not stop all saving for good.</summary>
    public string SaveObject()
    {
        try { lastText = SaveToString(); }
        catch (Exception problem) when (problem is not (SaveErrorException or SaveImpossibleException) && !Content.Stops(problem))
        {
            Log.Error($"{Tag} is saved without news of what is in it", problem);
            lastText = CommonPart() + LastOwnPart;
        }
        return Tag + AreaMapController.PARSING_SPLIT + lastText;
    }

    protected string LastOwnPart => lastText.IndexOf(';') is >= 0 and var own ? lastText[own..] : "";

    // What is only a thing on the map keeps what a kind of its own would have to say.
    public virtual string SaveToString() => GetType() == typeof(RotatableObject) ? CommonPart() + LastOwnPart : CommonPart();

    string CommonPart()
    {
        // In the player's hand it may hang anywhere.
        var home = Controller.LiftedFrom;
        Checkers.CheckedIsNotDummy(IsDummy && home is null, Tag);
        var (place, side, now) = (Checkers.CheckedPosition(home?.Place ?? position, Tag),
            Checkers.CheckedActualRotation(home?.Side ?? actualRotation, Tag), Checkers.CheckedState(state, Tag));
        var time = now == State.building
            ? WorkClock.ToText(Checkers.CheckedAmount(buildTimeLeft, -1, float.MaxValue, Tag + " buildTimeLeft "))
            : "null";
        return SaveCollectables($"{place}/{side}/{now}/{time}");
    }

    protected virtual string SaveCollectables(string p) => collectables is null ? p : $"{p}/{string.Join('&', collectables.Select(SaveCollectable))}";

    static string SaveCollectable(Collectable reward)
    {
        var kind = reward.medicine is { } medicine ? Checkers.CheckedMedicine(medicine, "").ToString() : reward.isPositiveEnergy ? PositiveEnergy
            : reward.patientID is { } patient ? $"{BloodResult}!{patient}" : Coins;
        return SaveText.Join('!', Checkers.CheckedAmount(reward.amount, 0, int.MaxValue, "Collectables amount"), kind);
    }
}
