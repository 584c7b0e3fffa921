using Wendmoor.Wards;
using static Wendmoor.TutorialChain.Condition;

namespace Wendmoor.TutorialChain;

// Listeners for steps that can come at any time. They aren't removed when a step of the chain ends.
public sealed partial class NotificationListener
{
    const int TablesForNewspaper = 20, NewspaperDiamonds = 1, NewspaperExperience = 15;

    void ListenForNonLinear<T>(NotificationCenter.Notifier<T> notifier, StepTag tag, Func<T, bool>? filter = null,
        [System.Runtime.CompilerServices.CallerMemberName] string name = "")
        where T : BaseNotificationEventArgs => Listen(notifier, _ => CompleteAndShowNonLinearStep(tag), filter, endsWithStep: false, name: name);

    /// <param name="condition">The condition that the step waits for. It is used to find the step in the tutorial's script.</param>
    /// <param name="isAlreadyMet">Whether the condition has already been met. The step is then marked as done without being shown.</param>
    void ListenForNonLinear<T>(NotificationCenter.Notifier<T> notifier, Condition condition, Func<T, bool>? filter = null, bool isAlreadyMet = false,
        [System.Runtime.CompilerServices.CallerMemberName] string name = "")
        where T : BaseNotificationEventArgs
    {
        if (Chain.NonLinearStepsList.FirstOrDefault(step => step.NecessaryCondition == condition) is not { StepTag: var tag }) return;
        if (isAlreadyMet) Chain.MarkNonLinearStepAsCompleted(tag); else ListenForNonLinear(notifier, tag, filter, name);
    }

    // Levels --------------------------------------------------------------------------------------------------------------

    /// <summary>Shows the newspaper for this level when the player reaches the level.</summary>
    public void SubscribeLevelReachedAndClosedNonLinear(int level)
    {
        if (Chain.NonLinearStepsList.FirstOrDefault(step =>
            GetLevel(step.NecessaryCondition) == (level, IsNonLinear: true)) is not { StepTag: var tag }) return;
        var currentLevel = Game.Instance.gameState().GetHospitalLevel();
        // The player may have left the game during the level-up celebration, before the newspaper was shown.
        if (currentLevel == level) CompleteAndShowNonLinearStep(tag);
        else if (currentLevel > level) Chain.MarkNonLinearStepAsCompleted(tag);
        else ListenForNonLinear(Events.LevelReachedAndClosedNonLinear, tag, args => args.level == level, $"newspaper of level {level}");
    }

    [WaitsFor(ExpAmountChangedNonLinear)]
    public void SubscribeExpAmountChangedNonLinear() =>
        ListenForNonLinear(Events.ExpAmountChangedNonLinear, ExpAmountChangedNonLinear, static args => args.level > 8);

    // Events that happen for the first time -------------------------------------------------------------------------------

    [WaitsFor(BoostersPopUpOpen)] public void SubscribeBoostersPopUpOpen() => ListenForNonLinear(Events.BoostersPopUpOpen, BoostersPopUpOpen);
    /// <summary>
    /// Waits until the player opens the popup with the courier's boxes while a small or medium-sized one is ready, or buys any box there. The
    /// event is ignored while a character is speaking or the player is visiting somebody, because the page about the boxes would then appear too
    /// late.
    /// </summary>
    [WaitsFor(GiftReady)]
    public void SubscribeGiftReady() => ListenForNonLinear(Events.GiftReady, GiftReady, static _ => !VisitingController.Visiting && !Chain.IsSpeaking);
    [WaitsFor(EpidemyCompleted)] public void SubscribeEpidemyCompleted() => ListenForNonLinear(Events.EpidemyCompleted, EpidemyCompleted);
    [WaitsFor(TenPatioDecorations)] public void SubscribeTenPatioDecorations() => ListenForNonLinear(Events.TenPatioDecorations, TenPatioDecorations);
    [WaitsFor(TwentyProbeTables)]
    public void SubscribeTwentyProbeTables() =>
        ListenForNonLinear(Events.TwentyProbeTables, TwentyProbeTables, isAlreadyMet: AllTables.Count() > TablesForNewspaper);
    [WaitsFor(SecondDiagnosticMachineOpen)]
    public void SubscribeSecondDiagnosticMachineOpen() => ListenForNonLinear(Events.SecondDiagnosticMachineOpen, SecondDiagnosticMachineOpen,
        isAlreadyMet: Map.AllObjects.OfType<DiagnosticRoom>().Count() > 1);
    [WaitsFor(OnFirstVitaminesMakerPopupOpened)]
    public void SubscribeFirstVitaminesMakerPopupOpened() => ListenForNonLinear(Events.VitaminMakerPopupOpen, OnFirstVitaminesMakerPopupOpened);

    [WaitsFor(PushNotificationsDisabled)]
    public void SubscribePushNotificationsDisabled() => ListenForNonLinear(Events.PushNotificationsDisabled, PushNotificationsDisabled);

    // One page leads to the next ------------------------------------------------------------------------------------------

    [WaitsFor(Condition.VitaminesMakerEmma1Closed)]
    public void SubscribeVitaminesMakerEmma1ClosedCond() =>
        ListenForNonLinear(Events.VitaminesMakerEmma1ClosedCond, Condition.VitaminesMakerEmma1Closed);
    public void SubscribeVitaminesMakerEmma1ClosedNotif() => ForwardEvent(Events.VitaminesMakerEmma1ClosedNotif, Events.VitaminesMakerEmma1ClosedCond);
    public void SubscribeLevel10NewspaperClosedNotif() => ForwardEvent(Events.Level10NewspaperClosedNotif, Events.Level10NewspaperClosedCond);
    public void SubscribeLevel10WiseClosedNotif() => ForwardEvent(Events.Level10WiseClosedNotif, Events.Level10WiseClosedCond);
    [WaitsFor(Condition.Level10Wise1Closed)]
    public void SubscribeLevel10WiseClosedCond() =>
        ListenForNonLinear(Events.Level10WiseClosedCond, Condition.Level10Wise1Closed, isAlreadyMet: Game.Instance.gameState().GetHospitalLevel() > 10);

    void ForwardEvent(NotificationCenter.Notifier<BaseNotificationEventArgs> from, NotificationCenter.Notifier<BaseNotificationEventArgs> to,
        [System.Runtime.CompilerServices.CallerMemberName] string name = "") =>
        Listen(from, _ => to.Invoke(new BaseNotificationEventArgs()), endsWithStep: false, name: name);

    [WaitsFor(Condition.Level10NewspaperClosed)]
    public void SubscribeLevel10NewspaperClosedCond()
    {
        // Players may have reached the level without having read its newspaper, because pages don't appear while a character is speaking.
        var isRead = Chain.IsNonLinearStepCompleted(StepTag.NL_newspaper_lvl_10) && !Chain.Completion.IsUnread(StepTag.NL_newspaper_lvl_10);
        if (Game.Instance.gameState().GetHospitalLevel() >= 10 && isRead) Chain.MarkNonLinearStepAsCompleted(StepTag.NL_lvl_10_wise_2);
        else Listen(Events.Level10NewspaperClosedCond, static _ =>
        {
            Chain.MarkNonLinearStepAsCompleted(StepTag.NL_lvl_10_wise_2);
            // Skip this page if the one about boosters is already done or waiting to be read.
            if (!Chain.IsNonLinearStepCompleted(StepTag.NL_boosters)) Chain.SetNonLinearStep(StepTag.NL_lvl_10_wise_2);
        }, endsWithStep: false);
    }

    // Rewards for reading a newspaper -------------------------------------------------------------------------------------

    public void SubscribeNewspaperRewardDiamond() => Listen(Events.NewspaperRewardDiamond, static _ =>
        Game.Instance.gameState().Give(new Gift(ResourceType.Diamonds, NewspaperDiamonds), EconomySource.Tutorial), endsWithStep: false);

    public void SubscribeNewspaperRewardExp() => Listen(Events.NewspaperRewardExp, static _ =>
        Game.Instance.gameState().Give(new Gift(ResourceType.Exp, NewspaperExperience), EconomySource.Tutorial), endsWithStep: false);
}
