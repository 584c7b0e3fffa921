using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

// This part of the class defines what the player can do for a mother. Her card only displays it and passes on the player's taps.
public sealed partial class MaternityPatientAI
{
    /// <summary>Called when the player sees the mother's card.</summary>
    public void HandleCardShown()
    {
        if (Tag != GTWR) Info.PatientShown = true;
    }

    /// <summary>What the mother's card currently shows, including the action that its button offers.</summary>
    public CareStep Care
    {
        get
        {
            var isFree = Mothers.IsFirstLoop;
            return Tag switch
            {
                GTWR => new(0, "NEXT_COMES") { Picture = MaternityIcons.Bed },
                WFSTD => new(1, "BLOOD_TEST")
                {
                    Seconds = MaternityCoreLoopParametersHolder.BloodTestTime, Button = "SEND", IsFree = isFree,
                    Coins = isFree ? 0 : MaternityCoreLoopParametersHolder.GetBloodTestCostInCoins(), Do = _ => SendToBloodTest(),
                    HasToWait = !HasPlace, LeadsAway = !HasPlace,
                },
                IDQ => new(1, "IN_QUEUE") { Button = "LOOK", LeadsAway = true, Do = static _ => Mothers.BloodTest?.ShowPanel() },
                MaternityPatientStateTag.ID => new(1, "BUBBLES")
                {
                    Seconds = TimeLeft, All = MaternityCoreLoopParametersHolder.BloodTestTime, Button = "LOOK", LeadsAway = true,
                    Do = static _ => Mothers.BloodTest?.ShowPanel(),
                },
                WFDR => new(1, "RESULTS") { Button = "LOOK", LeadsAway = true, Do = static _ => Mothers.BloodTest?.ShowResults() },
                WFC => new(2, "WISHES")
                {
                    Vitamins = Info.RequiredCures, Button = Info.HasAllVitamins ? "GIVE" : "FETCH", IsFree = isFree, Do = _ => GiveVitamins(),
                    Story = isFree || Info.HasAllVitamins || HasVitaminMaker ? "" : "MATERNITY_CARD/WHERE",
                },
                WFL => WithSpeedUp(new(3, "GETTING_READY"), Info.MaxPreLabourTime, EconomySource.SpeedUpWaitingForLabor,
                    () => Notify(StateNotifications.SpeedUpWaitingForLabour, null)),
                // The labour room may have been put into storage.
                RFL when !waitingRoom.HasWorkingLabourRoom() => waitingRoom.bed.RoomMissing,
                RFL => new(3, "KNOCKS") { Button = "SEND", Do = _ => Notify(StateNotifications.SendToLabor, null) },
                GTLR or IL => WithSpeedUp(new(4, "ON_THE_WAY"), Info.MaxLabourTime, EconomySource.SpeedUpLabor,
                    () => Notify(StateNotifications.SpeedUpLabor, null)),
                LF => new(4, "HERE") { Button = "GREET", Do = _ => Notify(StateNotifications.OnChildCollect, null) },
                RTWR or B => WithSpeedUp(new(5, "BONDING"), Info.MaxHealingAndBondingTime, EconomySource.SpeedUpBondingAndHealing, GivePresent),
                WFCR => new(5, "BONDING") { Picture = Present, Button = "OPEN", Do = _ => GivePresent() },
                GO =>
                    Mothers.NextMother(this, TimeLeft, ((GoingOut)AI.State!).BaseSpawnTime, () => this.IsAlive() && Tag == GO,
                        () => Notify(StateNotifications.SpeedUpMotherSpawn, null)),
                _ => new(0, "WAITS"),
            };
        }
    }

    /// <summary>
    /// The step that the nurses' card shows while a mother is bonding with her baby; null at all other times. Its button skips the remaining
    /// time, and the mother then waits to give her present.
    /// </summary>
    public CareStep? NursesCare => Tag is RTWR or B
        ? WithSpeedUp(new(5, "BONDING"), Info.MaxHealingAndBondingTime, EconomySource.SpeedUpBondingAndHealing,
            () => Notify(StateNotifications.SpeedUpRewardForLabor, null)) : null;

    /// <summary>The icon of the mother's present, whose colour shows whether her baby is a girl or a boy.</summary>
    public IconArt Present => MaternityIcons.Present(Baby?.Sex == (int)GenderTypes.Woman);

    /// <summary>The experience points that the player gets for the mother's current stage.</summary>
    public int Points => Care.Stage is > 0 and var stage ? Info.GetExpForStage((MaternityCharacterInfo.Stage)stage) : 0;

    /// <summary>
    /// Returns a copy of the step with a button for skipping the remaining time. The player only pays if the mother is still at the same stage.
    /// </summary>
    CareStep WithSpeedUp(CareStep step, int all, EconomySource source, Action finish)
    {
        var price = Mothers.IsFirstLoop ? 0 : DiamondCostCalculator.GetCostForAction((float)Math.Ceiling(TimeLeft), all);
        return step with
        {
            Seconds = TimeLeft,
            All = all,
            IsFree = Mothers.IsFirstLoop,
            Diamonds = price,
            Do = asker => new DiamondOffer(price, source, GetCurrentOccupiedRoom().Tag)
            {
                What = this,
                Stands = () => this.IsAlive() && TimeLeft > 0 && Care.Stage == step.Stage,
                Deliver = finish,
            }.Take(asker),
        };
    }

    /// <summary>Whether the hospital has a working vitamin maker, where the player can collect the missing vitamins.</summary>
    bool HasVitaminMaker => Info.RequiredCures.Keys.Any(static vitamin => AreaMapController.Map?.NameOfMaker(vitamin.reference) is not null);

    static bool HasPlace => Mothers.BloodTest is { Queue.CanAddPatient: true };

    void SendToBloodTest()
    {
        if (Mothers.BloodTest is not { } room) return;
        if (!HasPlace)
        {
            BaseGameState.Display.Say(Texts.Get("MATERNITY_QUEUE_FULL"));
            room.ShowPanel();
            return;
        }
        new CoinOffer(Mothers.IsFirstLoop ? 0 : MaternityCoreLoopParametersHolder.GetBloodTestCostInCoins(), EconomySource.SendToBloodTest)
        {
            Stands = () => this.IsAlive() && Tag == WFSTD && HasPlace,
            Deliver = () =>
            {
                Notify(StateNotifications.SendToDiagnose, null);
                // Close all popups. If the player had to buy missing coins first, the mother's card may still be open.
                BaseGameState.Display.Show(static hub => hub.ExitAllPopUps());
                room.ShowPanel();
            },
        }.Take();
    }

    /// <summary>
    /// Gives the mother all the vitamins that she needs. If some are missing, offers to sell them to the player instead. The first mother gets
    /// hers free of charge.
    /// </summary>
    void GiveVitamins()
    {
        if (!WaitsForVitamins()) return;
        var (player, isFree) = (Game.Instance.gameState(), Mothers.IsFirstLoop);
        var missing = Info.RequiredCures.Select(need => (Amount: need.Value - player.GetCureCount(need.Key.reference), need.Key))
            .Where(static need => need.Amount > 0).ToArray();
        if (!isFree && missing.Length > 0)
        {
            BaseGameState.Display.OfferMissing(new MissingResources(medicines: missing) { IsWanted = WaitsForVitamins },
                onBought: GiveVitamins, onResigned: static () => { });
            return;
        }
        var points = Info.GetExpForStage(MaternityCharacterInfo.Stage.Vitamines);
        if (!isFree)
            foreach (var (vitamin, amount) in Info.RequiredCures) player.GetCure(vitamin.reference, amount, EconomySource.CureMaternityPatient);
        Notify(StateNotifications.CuresDelivered, null);
        GiveExperience(points, EconomySource.MaternityMotherVitaminized);
        SoundsController.Instance.PlayCureInSlot();

        bool WaitsForVitamins() => this.IsAlive() && Tag == WFC;
    }

    /// <summary>
    /// Gives the player the mother's present and the experience points, and sends the mother home. All of this happens at once, so that the
    /// player can't receive the present twice.
    /// </summary>
    void GivePresent()
    {
        if (!this.IsAlive() || Tag is not (RTWR or B or WFCR)) return;
        var (isGirl, source) =
            (Baby!.Sex == (int)GenderTypes.Woman, Tag == WFCR ? EconomySource.MaternityHealingAndBonding : EconomySource.MaternityHealingRewardBox);
        var won = MaternityBoxRewardGenerator.Get();
        var points = Info.GetExpForStage(MaternityCharacterInfo.Stage.HealingAndBounding);
        Notify(StateNotifications.CollectRewardForLabor, null);
        foreach (var gift in won) gift.Collect(updateCounter: false);
        GiveExperience(points, source);
        SoundsController.Instance.PlaySound("GiftClaim");
        new PrizeBox(Texts.Get(isGirl ? "MATERNITY_GIRL_BOX_TITLE" : "MATERNITY_BOY_BOX_TITLE"), isGirl ? "Box(maternityGirlBox)" : "Box(maternityBoyBox)", won)
        { Counts = false }.Unwrap();
    }
}
