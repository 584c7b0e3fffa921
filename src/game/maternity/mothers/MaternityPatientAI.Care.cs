using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

// This part of the class defines what the player can do for a mother. Her card only displays it and passes on the player's taps.
public sealed partial class MaternityPatientAI
{
    public void HandleCardShown()
    {
        if (Tag != GTWR) Info.PatientShown = true;
    }

    /// <summary>What the mother's card currently shows, including the action that its button offers.</summary>
    public CareStep CareStep
    {
        get
        {
            var isFree = Mothers.IsBeforeFirstDeparture;
            return Tag switch
            {
                GTWR => new(Stage: 0, "NEXT_COMES") { Picture = MaternityIcons.Bed },
                WFSTD => new(Stage: 1, "BLOOD_TEST")
                {
                    SecondsLeft = MaternityCoreLoopParametersHolder.BloodTestTime, ButtonKey = "SEND", IsFree = isFree,
                    CoinPrice = isFree ? 0 : MaternityCoreLoopParametersHolder.GetBloodTestCostInCoins(), ButtonAction = _ => SendToBloodTest(),
                    IsTestQueueFull = !HasFreeTestPlace, ClosesCard = !HasFreeTestPlace,
                },
                IDQ => new(Stage: 1, "IN_QUEUE") { ButtonKey = "LOOK", ClosesCard = true, ButtonAction = static _ => Mothers.CurrentBloodTestRoom?.ShowPanel() },
                MaternityPatientStateTag.ID => new(Stage: 1, "BUBBLES")
                {
                    SecondsLeft = TimeLeft, TotalSeconds = MaternityCoreLoopParametersHolder.BloodTestTime, ButtonKey = "LOOK", ClosesCard = true,
                    ButtonAction = static _ => Mothers.CurrentBloodTestRoom?.ShowPanel(),
                },
                WFDR => new(Stage: 1, "RESULTS") { ButtonKey = "LOOK", ClosesCard = true, ButtonAction = static _ => Mothers.CurrentBloodTestRoom?.CollectResults() },
                WFC => new(Stage: 2, "WISHES")
                {
                    Vitamins = Info.RequiredCures, ButtonKey = Info.HasAllVitamins ? "GIVE" : "FETCH", IsFree = isFree, ButtonAction = _ => GiveVitamins(),
                    StoryKey = isFree || Info.HasAllVitamins || HasVitaminMaker ? "" : "MATERNITY_CARD/WHERE",
                },
                WFL => WithSpeedUp(new(Stage: 3, "GETTING_READY"), Info.MaxPreLabourTime, EconomySource.SpeedUpWaitingForLabor,
                    () => Notify(StateNotifications.SpeedUpWaitingForLabour)),
                // The labour room may have been put into storage.
                RFL or GO when !waitingRoom.HasWorkingLabourRoom() => waitingRoom.bed.RoomUnavailableStep,
                RFL => new(Stage: 3, "KNOCKS") { ButtonKey = "SEND", ButtonAction = _ => Notify(StateNotifications.SendToLabor) },
                GTLR or IL => WithSpeedUp(new(Stage: 4, "ON_THE_WAY"), Info.MaxLabourTime, EconomySource.SpeedUpLabor,
                    () => Notify(StateNotifications.SpeedUpLabor)),
                LF => new(Stage: 4, "HERE") { ButtonKey = "GREET", ButtonAction = _ => Notify(StateNotifications.OnChildCollect) },
                RTWR or B => WithSpeedUp(new(Stage: 5, "BONDING"), Info.MaxHealingAndBondingTime, EconomySource.SpeedUpBondingAndHealing, GivePresent),
                WFCR => new(Stage: 5, "BONDING") { Picture = PresentIcon, ButtonKey = "OPEN", ButtonAction = _ => GivePresent() },
                GO =>
                    Mothers.CreateNextMotherStep(this, TimeLeft, ((GoingOut)AI.State!).BaseSpawnTime, () => this.IsAlive() && Tag == GO,
                        () => Notify(StateNotifications.SpeedUpMotherSpawn)),
                _ => new(Stage: 0, "WAITS"),
            };
        }
    }

    /// <summary>
    /// The step that the nurses' card shows while a mother is carrying her baby to her bed or bonding with it there; null at all other times. Its
    /// button skips the remaining time, and the mother then waits to give her present.
    /// </summary>
    public CareStep? NurseRoomCareStep => Tag is RTWR or B
        ? WithSpeedUp(new(Stage: 5, "BONDING"), Info.MaxHealingAndBondingTime, EconomySource.SpeedUpBondingAndHealing,
            () => Notify(StateNotifications.SpeedUpRewardForLabor)) : null;

    /// <summary>The icon of the mother's present. Its colour depends on whether her baby is a girl or a boy.</summary>
    public IconArt PresentIcon => MaternityIcons.GetPresent(Baby?.Sex == (int)GenderTypes.Woman);

    public int StageExperience => CareStep.Stage is > 0 and var stage ? Info.GetExpForStage((MaternityCharacterInfo.Stage)stage) : 0;

    /// <summary>
    /// Returns a copy of the step with a button for skipping the remaining time. The player only pays if the mother is still at the same stage.
    /// </summary>
    CareStep WithSpeedUp(CareStep step, int totalSeconds, EconomySource source, Action finish)
    {
        var price = Mothers.IsBeforeFirstDeparture ? 0 : DiamondCostCalculator.GetCostForAction((float)Math.Ceiling(TimeLeft), totalSeconds);
        return step with
        {
            SecondsLeft = TimeLeft,
            TotalSeconds = totalSeconds,
            IsFree = Mothers.IsBeforeFirstDeparture,
            DiamondPrice = price,
            ButtonAction = screen => new DiamondOffer(price, source, GetCurrentOccupiedRoom().Tag)
            {
                Item = this,
                IsValid = () => this.IsAlive() && TimeLeft > 0 && CareStep.Stage == step.Stage,
                Deliver = finish,
            }.Buy(screen),
        };
    }

    /// <summary>Whether the hospital has a working vitamin maker, where the player can collect the missing vitamins.</summary>
    bool HasVitaminMaker => Info.RequiredCures.Keys.Any(static vitamin => AreaMapController.Map?.GetMakerName(vitamin.reference) is not null);

    static bool HasFreeTestPlace => Mothers.CurrentBloodTestRoom is { Queue.CanAddPatient: true };

    void SendToBloodTest()
    {
        if (Mothers.CurrentBloodTestRoom is not { } room) return;
        if (!HasFreeTestPlace)
        {
            BaseGameState.Display.ShowMessage(Texts.Get("MATERNITY_QUEUE_FULL"));
            room.ShowPanel();
            return;
        }
        new CoinOffer(Mothers.IsBeforeFirstDeparture ? 0 : MaternityCoreLoopParametersHolder.GetBloodTestCostInCoins(), EconomySource.SendToBloodTest)
        {
            IsValid = () => this.IsAlive() && Tag == WFSTD && HasFreeTestPlace,
            Deliver = () =>
            {
                Notify(StateNotifications.SendToDiagnose);
                // Close all popups. If the player had to buy missing coins first, the mother's card may still be open.
                BaseGameState.Display.Show(static hub => hub.ExitAllPopUps());
                room.ShowPanel();
            },
        }.Buy();
    }

    /// <summary>
    /// Gives the mother all the vitamins that she needs. If some are missing, offers to sell them to the player instead. Until the first mother
    /// leaves, vitamins are free of charge.
    /// </summary>
    void GiveVitamins()
    {
        if (!WaitsForVitamins()) return;
        var player = Game.Instance.gameState();
        var isFree = Mothers.IsBeforeFirstDeparture;
        var missing = Info.RequiredCures.Select(need => (Amount: need.Value - player.GetCureCount(need.Key.reference), need.Key))
            .Where(static need => need.Amount > 0).ToArray();
        if (!isFree && missing.Length > 0)
        {
            BaseGameState.Display.OfferMissingResources(new MissingResources(medicines: missing) { IsStillNeeded = WaitsForVitamins },
                onBought: GiveVitamins, onResigned: static () => { });
            return;
        }
        var points = Info.GetExpForStage(MaternityCharacterInfo.Stage.Vitamines);
        if (!isFree)
            foreach (var (vitamin, amount) in Info.RequiredCures) player.GetCure(vitamin.reference, amount, EconomySource.CureMaternityPatient);
        Notify(StateNotifications.CuresDelivered);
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
        var isGirl = Baby!.Sex == (int)GenderTypes.Woman;
        var source = Tag == WFCR ? EconomySource.MaternityHealingAndBonding : EconomySource.MaternityHealingRewardBox;
        var gifts = MaternityBoxRewardGenerator.Get();
        var points = Info.GetExpForStage(MaternityCharacterInfo.Stage.HealingAndBounding);
        Notify(StateNotifications.CollectRewardForLabor);
        foreach (var gift in gifts) gift.Collect(updateCounter: false);
        GiveExperience(points, source);
        SoundsController.Instance.PlaySound("GiftClaim");
        new PrizeBox(Texts.Get(isGirl ? "MATERNITY_GIRL_BOX_TITLE" : "MATERNITY_BOY_BOX_TITLE"), isGirl ? "Box(maternityGirlBox)" : "Box(maternityBoyBox)", gifts)
        { CountsForDailyTask = false }.Show();
    }
}
