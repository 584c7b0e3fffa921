using Wendmoor.Art;
using static Wendmoor.LiveOps.AdsController.AdType;

namespace Wendmoor.Bubbles;

/// <summary>
/// The board of the game, where the player mixes and pops soap bubbles to win prizes. This class only displays the game; the rules are in
/// <see cref="BubbleGame"/>.
/// </summary>
sealed class BubbleBoyMinigameUI : Element
{
    const float ButtonDelay = 1, ExitDelay = 1.15f, NextPickDelay = 0.1f;

    readonly GlassHouseScene scene;
    readonly BubbleBoyEntryOverlayUI popup;
    readonly HiddenPrizeList prizeList;
    readonly Button nextButton;
    BubbleGame? game;
    Routine? delayedAction;

    /// <summary>The index of the bubble whose prize is waiting to be caught, or -1.</summary>
    int openBubbleIndex = -1;

    bool isOfferingFilm;

    /// <summary>Whether the last prize makes it possible to cure a patient in bed.</summary>
    bool isNewCure;

    public BubbleBoyMinigameUI(SceneObject parent, GlassHouseScene scene, BubbleBoyEntryOverlayUI popup) : base("Board", parent)
    {
        this.scene = scene;
        this.popup = popup;
        this.Fill();
        prizeList = new HiddenPrizeList(this);
        nextButton = new Button("More", this, Theme.Green) { TextSize = 26, IconSize = 38, Clicked = ButtonPlayMiniGame }.Pin(Anchor.BottomRight, 252, 68, -14, -20);
    }

    static BubbleBoyFeature BubbleBoy => AllFeatures.Get<BubbleBoyFeature>();
    static bool CanPayWithFilm(BubbleOpenFee fee) => fee is { AcceptsFilm: true, amount: > 0 } && AdsController.instance.IsAdAvailable(rewarded_ad_bubbleboy);

    /// <summary>The bubble whose prize is waiting to be caught, or null. Enter and Space press it.</summary>
    public Button? OpenBubbleButton => Active && openBubbleIndex >= 0 ? scene.Bubbles.GetButton(openBubbleIndex) : null;

    public void ShowGame(BubbleGame game)
    {
        this.game = game;
        openBubbleIndex = -1;
        Active = true;
        nextButton.Active = false;
        prizeList.SetPrizes(game.Prizes);
        prizeList.Active = false;
        scene.Bubbles.BlowBubbles(game.Prizes);
        scene.IsBenBlowing = true;
        scene.Say("BUBBLE_BOY_MINIGAME_CHECK_PRIZES");
        SoundsController.Instance.PlayShortBubble();
        RunAfter(ButtonDelay, ShowNextOffer);
    }

    void RunAfter(float seconds, Action action)
    {
        delayedAction?.Stop();
        delayedAction = popup.StartRoutine(Wait(), realTime: true);

        IEnumerator<float> Wait()
        {
            yield return Routines.Seconds(seconds);
            action();
        }
    }

    void ShowNextOffer()
    {
        if (game is null) return;
        var fee = game.Fee;
        isOfferingFilm = CanPayWithFilm(fee);
        nextButton.SetCurrency(fee.amount == 0 || isOfferingFilm ? null : fee.currencyType);
        if (fee.amount > 0 && isOfferingFilm) nextButton.Icon = SettingsIcons.Film;
        nextButton.Text = fee.amount == 0 ? Texts.Get("BUBBLE_BOY_MIX") : isOfferingFilm ? Texts.Get("BUBBLE_BOY_FILM") : Texts.Get("BUBBLE_BOY_MORE", fee.amount);
        nextButton.SetPulsing(fee.amount == 0);
        nextButton.Active = true;
        if (!game.IsMixed) return;
        popup.SetExitButtonVisible(true);
        scene.Say("BUBBLE_BOY_MINIGAME_TRY_AGAIN");
    }

    public void ButtonPlayMiniGame()
    {
        if (game is not { CanPop: false } currentGame) return;
        if (!isOfferingFilm)
        {
            currentGame.BuyBubble(popup, () => game == currentGame, StartPicking);
            return;
        }
        if (!CanPayWithFilm(currentGame.Fee))
        {
            // No film is available any longer, so the bubble now costs diamonds. Show this price before charging it.
            ShowNextOffer();
            return;
        }
        nextButton.Active = false;
        AdsController.instance.ShowAd(rewarded_ad_bubbleboy, () =>
        {
            currentGame.PayWithFilm();
            if (game == currentGame) StartPicking();
        }, popup.ButtonExit);
    }

    void StartPicking()
    {
        nextButton.Active = false;
        popup.SetExitButtonVisible(false);
        var isFirst = scene.Bubbles.IsUnmixed;
        if (isFirst)
        {
            scene.Bubbles.MixBubbles();
            ShowPrizeList();
            SoundsController.Instance.PlayBubbleLottery();
        }
        RunAfter(isFirst ? BubbleField.MixSeconds : NextPickDelay, () =>
        {
            scene.IsBenBlowing = false;
            scene.Bubbles.SetChoosable(true);
            scene.Say("BUBBLE_BOY_MINIGAME_PICK_BUBBLE");
        });
    }

    /// <summary>Shows the list of hidden prizes. The player needs it as soon as the bubbles have been mixed and no longer show what is in them.</summary>
    void ShowPrizeList()
    {
        prizeList.Active = true;
        prizeList.SetOpen(isOpen: true);
        prizeList.Animate(Durations.ValueChange, t => prizeList.VisualOffset = new(0, -700 * (1 - t)), Ease.OutBack, channel: nameof(prizeList.VisualOffset));
    }

    /// <summary>Pops a bubble, or catches the prize that was in it.</summary>
    public void PressBubble(int bubbleIndex)
    {
        if (game is null) return;
        if (bubbleIndex == openBubbleIndex) CollectPrize();
        else if (game.PopBubble(bubbleIndex) is { } prize)
        {
            delayedAction?.Stop();
            openBubbleIndex = bubbleIndex;
            if (prize is BubbleBoyRewardMedicine) RotatableObject.FireOnMedicineCollected();
            (isNewCure, RotatableObject.isNewCureAvailable) = (RotatableObject.isNewCureAvailable, false);
            scene.Bubbles.Pop(bubbleIndex, prize);
            scene.IsBenBlowing = false;
            scene.Say($"BUBBLE_BOY_WON_{prize.rewardType.ToString().ToUpperInvariant()}");
            SoundsController.Instance.PlaySound($"SoapPops{game.Prizes.Count(static other => other.collected) - 1}");
        }
    }

    void CollectPrize()
    {
        var position = scene.Bubbles.GetPosition(openBubbleIndex);
        FlyPrizeToCounter();
        SoundsController.Instance.PlayPrizeCollect();
        if (isNewCure)
        {
            SoundsController.Instance.PlayAlert();
            RisingHearts.Show(popup.Screen, position);
        }
        if (game!.IsOver) RunAfter(ExitDelay, popup.ButtonExit); else RunAfter(ButtonDelay, ShowNextOffer);
    }

    void FlyPrizeToCounter()
    {
        if (game is null || openBubbleIndex < 0) return;
        game.Prizes[openBubbleIndex].SpawnParticle(scene.Bubbles.GetPosition(openBubbleIndex), delay: 0);
        scene.Bubbles.HideCollectedPrize(openBubbleIndex);
        prizeList.SetOpen(isOpen: true);
        openBubbleIndex = -1;
    }

    public void CloseMinigame()
    {
        delayedAction?.Stop();
        if (game is null) return;
        // If the last prize hasn't been caught yet, its icon has to fly to the counter now.
        FlyPrizeToCounter();
        BubbleBoy.EndGame(game);
        game = null;
    }

    /// <summary>Pays for a bubble, pops it and catches its prize, without the usual delays. Used by automated plays.</summary>
    /// <returns>False if there is no game with a bubble left, or if the bubble can't be paid for.</returns>
    internal bool PopNextBubble()
    {
        if (game is not { IsOver: false }) return false;
        if (openBubbleIndex >= 0) CollectPrize();
        if (!game.CanPop) game.BuyBubble(popup, isValid: static () => true, onPaid: StartPicking);
        if (!game.CanPop) return false;
        PressBubble(game.Prizes.Index().First(static bubble => !bubble.Item.collected).Index);
        CollectPrize();
        return true;
    }

    internal void ShowSample(int poppedCount)
    {
        scene.Bubbles.Advance(seconds: 4);
        if (poppedCount > 0)
        {
            scene.Bubbles.MixBubbles();
            ShowPrizeList();
            scene.Bubbles.Advance(seconds: 5);
            game!.PayWithFilm();
            PressBubble(bubbleIndex: 2);
            scene.Bubbles.Advance(seconds: 0.3f);
        }
        else ShowNextOffer();
        scene.Bubbles.StopAnimation();
    }
}
