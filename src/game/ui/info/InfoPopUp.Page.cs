using Wendmoor.Art;
using Wendmoor.Events;

namespace Wendmoor.Hospital;

// The page itself: picture and counter at the left, words and numbers at the right.
public sealed partial class InfoPopUp
{
    const int PositiveEnergyLevel = 12;

    Picture image = null!;
    Label counter = null!, who = null!, what = null!, heading = null!;
    Element facts = null!;
    Button back = null!, next = null!;

    protected override void Build()
    {
        var sheet = MakeFrame(860, 466);
        var well = new Panel("Picture well", sheet, Theme.PictureWell) { BlocksPointer = false }.Pin(At.TopLeft, 312, 312, 20, 20);
        image = new Picture("Picture", well).Fill(6);
        counter = new Label("Counter", sheet, Theme.Heading).Pin(At.TopLeft, 312, 30, 20, 342);
        who = new Label("Who", sheet, Theme.Body(18)) { Wraps = true, Align = Align.Left, AtTop = true }.Pin(At.TopLeft, 440, 74, 356, 24);
        what = new Label("What", sheet, Theme.Body(16, Theme.TextSoft)) { Wraps = true, Align = Align.Left, AtTop = true }.Pin(At.TopLeft, 440, 64, 356, 106);
        heading = new Label("Heading", sheet, Theme.Heading) { Align = Align.Left }.Pin(At.TopLeft, 440, 28, 356, 178);
        facts = new Element("Facts", sheet).Pin(At.TopLeft, 440, 190, 356, 214);
        back = Arrow("Back", At.Left, Signs.Left, ButtonBack);
        next = Arrow("Next", At.Right, Signs.Right, ButtonNext);

        Button Arrow(string name, System.Numerics.Vector2 place, IconArt sign, Action clicked) =>
            new Button(name, Frame, Theme.Green) { IsRound = true, Icon = sign, Clicked = clicked }.Centre(place, 56, 56, place.X == 0 ? -4 : 4, 20);
    }

    void Fill()
    {
        if (CurrentInfo is not { } info) return;
        (Title, image.Model) = (Texts.Get(info.ShopTitle), info.ShopImage);
        what.Text = Texts.Get(info.InfoDescription.Length > 0 ? info.InfoDescription : info.ShopDescription);
        back.Active = next.Active = built.Count > 1;
        foreach (var old in facts.Children.ToArray()) old.Destroy();
        switch (info)
        {
            case DoctorRoomInfo doctor: TellOfDoctor(doctor); break;
            case DiagnosticRoomInfo room: TellOfDiagnosis(room); break;
            case MedicineProductionMachineInfo machine: TellOfMachine(machine); break;
            case HospitalRoomInfo ward: TellOfWard(ward); break;
        }
        MarkRead();
    }

    void Tell(string whoKey, string headingKey, string counterKey, int? count)
    {
        (who.Text, heading.Text) = (Texts.Get(whoKey), Texts.Get(headingKey));
        counter.Text = count is { } done ? Texts.Get(counterKey, Texts.Number(done)) : "";
    }

    void TellOfDoctor(DoctorRoomInfo info)
    {
        Tell(info.DoctorDescription, "INFO/ONE_CURE", "INFO/CURED", (Current as IInfoSubject)?.WorkDone);
        facts.Layout = Layout.Row(10, across: Align.Left);
        var medicine = Fact(MedicineIcons.Of(info.cure), "1", "INFO/TAKES", StandardEventKeys.generalData);
        medicine.PointerDown = _ => TextTooltip.Open(info.cure, cures: false, producedIn: true, showProductionTime: true);
        // A room's own time is a second short: it ends with the second in which it is reached.
        var room = Current as DoctorRoom;
        Fact(Icons.Clock, UIController.GetFormattedShortTime(room?.CureTimeMastered + 1 ?? info.cureTime), "INFO/LASTS", StandardEventKeys.doctorsWorkingTime_FACTOR);
        Fact(Icons.Coin, $"{room?.CoinRewardMastered ?? info.cureCoinsReward}", "INFO/COINS", StandardEventKeys.coinsForDoctorRooms_FACTOR, IsBoosted(BoosterType.Coin));
        Fact(Icons.Star, $"{room?.ExpRewardMastered ?? info.cureXpReward}", "INFO/EXPERIENCE", StandardEventKeys.expForDoctors_FACTOR, IsBoosted(BoosterType.Exp));
        if (Game.Instance.gameState().GetHospitalLevel() < PositiveEnergyLevel) return;
        var energy = Fact(Icons.Energy, $"{room?.PositiveEnergyRewardMastered ?? info.curePositiveEnergyReward}", "INFO/ENERGY", StandardEventKeys.positiveEnergyFromKids_FACTOR);
        energy.PointerDown = _ => TextTooltip.Open(Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY"), Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY_TOOLTIP"));
    }

    void TellOfDiagnosis(DiagnosticRoomInfo info)
    {
        Tell(info.NurseDescription, "INFO/ONE_DIAGNOSIS", "INFO/DIAGNOSED", (Current as IInfoSubject)?.WorkDone);
        facts.Layout = Layout.Row(10, across: Align.Left);
        var cost = info.GetPositiveEnergyCost();
        Fact(Icons.Energy, cost < 1 ? Texts.Get("FREE") : $"{cost}", "INFO/TAKES", StandardEventKeys.costOfDiagnosis_FACTOR);
        Fact(Icons.Clock, UIController.GetFormattedShortTime(info.CureTime), "INFO/LASTS", StandardEventKeys.diagnosticStationsTime_FACTOR);
        Fact(Icons.Star, $"{info.CureXPReward}", "INFO/EXPERIENCE", StandardEventKeys.generalData);
    }

    static bool IsBoosted(BoosterType type) => BoosterManager.Instance is { boosterActive: true, currentBoosterID: var id }
        && GameData.Current.Boosters.boosters.ElementAtOrDefault(id) is { boosterTarget: BoosterTarget.DoctorPatient or BoosterTarget.AllPatients } booster
        && (booster.boosterType == type || booster.boosterType == BoosterType.CoinAndExp);

    void TellOfWard(HospitalRoomInfo info)
    {
        (who.Text, what.Text, heading.Text, counter.Text) = (what.Text, "", Texts.Get("INFO/WARD"), "");
        facts.Layout = Layout.Row(10, across: Align.Left);
        Fact(ReportIcons.Bed, $"{info.beds}", "INFO/BEDS", StandardEventKeys.generalData);
    }

    /// <summary>One number with its icon and what it means; golden while an event or a booster changes it.</summary>
    Panel Fact(IconArt icon, string value, string captionKey, StandardEventKeys raisedBy, bool isBoosted = false)
    {
        var isRaised = isBoosted || raisedBy != StandardEventKeys.generalData && StandardEventConfig.IsPartialDataIsActiveInEvent(raisedBy);
        var tile = new Panel(captionKey, facts, isRaised ? Theme.GiftTile : Theme.Tile).Sized(80, 112);
        new Icon("Icon", tile, icon).Pin(At.Top, 46, 46, y: 8);
        new Label("Value", tile, Theme.Bold(18, isRaised ? Theme.TextGift : Theme.Text)) { Text = value }.Strip(1, 26, -28, 4);
        new Label("Caption", tile, Theme.Body(12, Theme.TextSoft)).Says(captionKey).Strip(1, 20, -8, 4);
        return tile;
    }

    void TellOfMachine(MedicineProductionMachineInfo info)
    {
        // What all mixers have made together is what the player remembers.
        var counted = info.Tag == "ElixirLab" ? built.Where(thing => thing.Tag == info.Tag) : Current is { } one ? [one] : [];
        var subjects = counted.OfType<IInfoSubject>().ToList();
        Tell(info.MachineDescription, "INFO/MAKES", "INFO/PRODUCED", subjects.Count > 0 ? subjects.Sum(static machine => machine.WorkDone) : null);
        facts.Layout = Layout.Grid(6, 8);
        var (level, isFirstLocked) = (Game.Instance.gameState().GetHospitalLevel(), true);
        foreach (var medicine in GameData.Current.Medicines.KnownAt(int.MaxValue).Where(medicine => medicine.reference.type == info.productedMedicine).OrderBy(static medicine => medicine.minimumLevel))
        {
            var isKnown = level >= medicine.minimumLevel;
            var tile = new Panel(medicine.reference.ToString(), facts, isKnown ? Theme.Tile : Theme.LockedTile).Sized(66, 66);
            var icon = new Icon("Icon", tile, MedicineIcons.Of(medicine.reference)).Fill(8);
            if (isKnown) tile.PointerDown = _ => TextTooltip.Open(medicine.reference, cures: true, producedIn: false, showProductionTime: true);
            else if (isFirstLocked)
            {
                // The next one to come shows already, and says when.
                (icon.Alpha, isFirstLocked) = (0.5f, false);
                tile.PointerDown = _ => MedicineLockedTooltip.Open(medicine.reference);
            }
            else (icon.Art, icon.Alpha) = (Icons.Lock, 0.6f);
        }
    }
}
