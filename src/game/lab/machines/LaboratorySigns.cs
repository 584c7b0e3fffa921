using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>
/// Clouds over the laboratory: what patients still lack hangs with a badge over whoever can make it now, a machine without work dreams of
/// its craft, and a site tells what will be made there.
/// </summary>
public sealed class LaboratorySigns : Component
{
    const float LooksEvery = 0.5f, DreamsAfter = 12, OverTable = 0.9f, AboveLook = 0.5f;

    sealed record Sign(DreamCloud Cloud, MedicineRef Medicine, bool IsWanted);

    readonly Dictionary<RotatableObject, Sign> signs = [];

    /// <summary>When each machine was last seen at work.</summary>
    readonly Dictionary<RotatableObject, float> busy = [];

    protected override void OnStarted() => Run(Look());

    IEnumerator<float> Look()
    {
        while (true)
        {
            yield return Routines.Seconds(LooksEvery);
            ForgetWhatIsGone();
            if (AreaMapController.Map is { VisitingMode: false } map && map.GetArea(HospitalArea.Laboratory) is { } laboratory)
                Show(laboratory.rotatableObjects, map.Dragged is not null);
        }
    }

    void ForgetWhatIsGone()
    {
        foreach (var (thing, sign) in signs)
        {
            if (thing.IsAlive()) continue;
            if (sign.Cloud.IsAlive()) sign.Cloud.Destroy();
            signs.Remove(thing);
        }
        foreach (var thing in busy.Keys)
            if (!thing.IsAlive()) busy.Remove(thing);
    }

    void Show(List<RotatableObject> things, bool isInTheWay)
    {
        isInTheWay |= UIController.Current is not { IsDrawerOpen: false, ActiveHover: null };
        var hasTable = false;
        foreach (var thing in things)
        {
            if (thing is MedicineProductionMachine machine) Show(machine, isInTheWay);
            else if (thing is VitaminMaker vitamins) Show(vitamins, isInTheWay);
            else if (thing is ProbeTable table)
            {
                // One for all tables: the same drag fills the others.
                var wanted = !hasTable && !isInTheWay && table.ReadyToFill() ? Wanted(MedicineType.BaseElixir) : null;
                Hang(thing, wanted, isWanted: true);
                hasTable |= wanted is not null;
            }
        }
    }

    void Show(MedicineProductionMachine machine, bool isInTheWay)
    {
        var now = Engine.Current.Clock.Time;
        if (machine.actualMedicine is not null || machine.Collectables.Count > 0 || !busy.ContainsKey(machine)) busy[machine] = now;
        if (isInTheWay || machine.state == RotatableObject.State.waitingForUser || machine.Collectables.Count > 0) Hang(machine, null, false);
        else if (machine.state == RotatableObject.State.working && machine.HasFreeSlotsForProduction()
            && Wanted(machine.productedMedicines) is { } wanted)
            Hang(machine, wanted, isWanted: true);
        else
            Hang(machine, machine.state == RotatableObject.State.building
                || now - busy[machine] > DreamsAfter ? First(machine.productedMedicines) : null, false);
    }

    void Show(VitaminMaker maker, bool isInTheWay)
    {
        var isSite = maker.state == RotatableObject.State.building;
        Hang(maker, isInTheWay ? null : isSite ? First(MedicineType.Vitamins) : maker.state == RotatableObject.State.working ? maker.WantedNow() : null,
            isWanted: !isSite);
    }

    static MedicineRef First(MedicineType type) =>
        GameData.Current.Medicines.cures[(int)type].medicines.Where(static medicine => medicine.minimumLevel != -2)
            .MinBy(static medicine => medicine.minimumLevel)!.reference;

    /// <summary>What patients still lack of a type, directly or as a part of something.</summary>
    static MedicineRef? Wanted(MedicineType type)
    {
        var (badges, level) = (MedicineBadgeHintsController.Get(), Game.Instance.gameState().GetHospitalLevel());
        var medicines = GameData.Current.Medicines.cures[(int)type].medicines;
        // Without an enumerator: it is asked for every machine all the time.
        for (var i = 0; i < medicines.Count; i++)
            if (medicines[i] is var medicine && medicine.minimumLevel != -2 && medicine.minimumLevel <= level
                && badges.GetMedicineNeededToHealCount(medicine.reference) > 0)
                return medicine.reference;
        return null;
    }

    void Hang(RotatableObject thing, MedicineRef? medicine, bool isWanted)
    {
        if (signs.TryGetValue(thing, out var known))
        {
            if (known.Medicine == medicine && known.IsWanted == isWanted && known.Cloud.IsAlive()) return;
            if (known.Cloud.IsAlive()) known.Cloud.Destroy();
            signs.Remove(thing);
        }
        if (medicine is null) return;
        var height = thing is ProbeTable ? OverTable : (Looks.Of(thing.Tag)?.Height ?? 2.4f) - AboveLook;
        var cloud = new DreamCloud(isWanted ? "Wanted" : "Hungry", MedicineIcons.Of(medicine), () =>
            new Vector3(thing.position.x + (thing.actualData.tilesX - 1) / 2f, height, thing.position.y + (thing.actualData.tilesY - 1) / 2f))
        { BlocksPointer = false };
        if (isWanted) new Badge("Badge", cloud) { Offset = new(-14, 12), Text = "!" };
        cloud.Animate(Pace.Appear, t => cloud.Zoom = DreamCloud.Small * t, Ease.Pop, channel: nameof(cloud.Zoom));
        UIController.Current?.Marks.Add(cloud, isWanted ? MarkKind.Dream : MarkKind.Hint, medicine);
        signs[thing] = new Sign(cloud, medicine, isWanted);
    }
}
