using Wendmoor.Art;
using static Wendmoor.LiveOps.AdsController.AdType;

namespace Wendmoor.Bubbles;

/// <summary>
/// The board of the game, where the player mixes and pops soap bubbles to win prizes. This class only displays the game; the rules are in
/// <see cref="BubbleGame"/>.
/// </summary>
sealed class BubbleBoyMinigameUI : Element
{
    const float BeforeButton = 1, BeforeEnd = 1.15f, BeforeNextPick = 0.1f;

    readonly SoapStage stage;
    readonly BubbleBoyEntryOverlayUI popup;
    readonly PrizeSlate slate;
    readonly Button more;
    BubbleGame? game;
    Routine? next;

    /// <summary>The bubble whose prize is waiting to be caught, or -1.</summary>
    int open = -1;

    /// <summary>Whether the button offers a film as payment for the next bubble.</summary>
    bool isForFilm;

    /// <summary>Whether the last prize makes it possible to cure a patient in bed.</summary>
    bool isNewCure;

    public BubbleBoyMinigameUI(SceneObject parent, SoapStage stage, BubbleBoyEntryOverlayUI popup) : base("Board", parent)
    {
        (this.stage, this.popup) = (stage, popup);
        this.Fill();
        slate = new PrizeSlate(this);
        more = new Button("More", this, Theme.Green) { TextSize = 26, IconSize = 38, Clicked = ButtonPlayMiniGame }.Pin(At.BottomRight, 252, 68, -14, -20);
    }

    static BubbleHouse House => AllFeatures.Of<BubbleHouse>();
    static bool HasFilm(BubbleOpenFee fee) => fee is { TakesFilm: true, amount: > 0 } && AdsController.instance.IsAdAvailable(rewarded_ad_bubbleboy);

    /// <summary>The bubble whose prize is waiting to be caught, or null. Enter and Space press it.</summary>
    public Button? OnlyWay => Active && open >= 0 ? stage.Bubbles.ButtonOf(open) : null;

    public void Begin(BubbleGame game)
    {
        (this.game, open, Active, more.Active) = (game, -1, true, false);
        slate.Show(game.Prizes);
        slate.Active = false;
        stage.Bubbles.Blow(game.Prizes);
        stage.IsBenBlowing = true;
        stage.Say("BUBBLE_BOY_MINIGAME_CHECK_PRIZES");
        SoundsController.Instance.PlayShortBubble();
        After(BeforeButton, Offer);
    }

    void After(float seconds, Action then)
    {
        next?.Stop();
        next = popup.Run(Wait(), realTime: true);

        IEnumerator<float> Wait()
        {
            yield return Routines.RealSeconds(seconds);
            then();
        }
    }

    void Offer()
    {
        if (game is null) return;
        var fee = game.Fee;
        isForFilm = HasFilm(fee);
        more.Takes(fee.amount == 0 || isForFilm ? null : fee.currencyType);
        if (fee.amount > 0 && isForFilm) more.Icon = SettingsIcons.Film;
        more.Text = fee.amount == 0 ? Texts.Get("BUBBLE_BOY_MIX") : isForFilm ? Texts.Get("BUBBLE_BOY_FILM") : Texts.Get("BUBBLE_BOY_MORE", fee.amount);
        more.Beckon(fee.amount == 0);
        more.Active = true;
        if (!game.IsMixed) return;
        popup.ShowExit(true);
        stage.Say("BUBBLE_BOY_MINIGAME_TRY_AGAIN");
    }

    public void ButtonPlayMiniGame()
    {
        if (game is not { MayPop: false } asked) return;
        if (!isForFilm)
        {
            asked.Buy(popup, () => game == asked, LetPick);
            return;
        }
        if (!HasFilm(asked.Fee))
        {
            // No film is available any longer, so the bubble now costs diamonds. Show this price before charging it.
            Offer();
            return;
        }
        more.Active = false;
        AdsController.instance.ShowAd(rewarded_ad_bubbleboy, () =>
        {
            asked.TakeFilm();
            if (game == asked) LetPick();
        }, popup.ButtonExit);
    }

    void LetPick()
    {
        more.Active = false;
        popup.ShowExit(false);
        var isFirst = stage.Bubbles.IsClear;
        if (isFirst)
        {
            stage.Bubbles.Mix();
            HangUpSlate();
            SoundsController.Instance.PlayBubbleLottery();
        }
        After(isFirst ? SoapField.MixSeconds : BeforeNextPick, () =>
        {
            stage.IsBenBlowing = false;
            stage.Bubbles.LetPress(true);
            stage.Say("BUBBLE_BOY_MINIGAME_PICK_BUBBLE");
        });
    }

    /// <summary>Shows the list of hidden prizes. The player needs it as soon as the bubbles have been mixed and no longer show what is in them.</summary>
    void HangUpSlate()
    {
        slate.Active = true;
        slate.Roll(isOpen: true);
        slate.Animate(Pace.Roll, t => slate.Shift = new(0, -700 * (1 - t)), Ease.Pop, channel: nameof(slate.Shift));
    }

    /// <summary>Pops a bubble, or catches the prize that was in it.</summary>
    public void Press(int bubble)
    {
        if (game is null) return;
        if (bubble == open) Catch();
        else if (game.Pop(bubble) is { } prize)
        {
            next?.Stop();
            open = bubble;
            if (prize is BubbleBoyRewardMedicine) RotatableObject.FireOnMedicineCollected();
            (isNewCure, RotatableObject.isNewCureAvailable) = (RotatableObject.isNewCureAvailable, false);
            stage.Bubbles.Pop(bubble, prize);
            stage.IsBenBlowing = false;
            stage.Say($"BUBBLE_BOY_WON_{prize.rewardType.ToString().ToUpperInvariant()}");
            SoundsController.Instance.PlaySound($"SoapPops{game.Prizes.Count(static one => one.collected) - 1}");
        }
    }

    void Catch()
    {
        var place = stage.Bubbles.PlaceOf(open);
        FlyPrize();
        SoundsController.Instance.PlayPrizeCollect();
        if (isNewCure)
        {
            SoundsController.Instance.PlayAlert();
            RisingHearts.Show(popup.Screen, place);
        }
        if (game!.IsOver) After(BeforeEnd, popup.ButtonExit); else After(BeforeButton, Offer);
    }

    void FlyPrize()
    {
        if (game is null || open < 0) return;
        game.Prizes[open].SpawnParticle(stage.Bubbles.PlaceOf(open), 0);
        stage.Bubbles.Collect(open);
        slate.Roll(isOpen: true);
        open = -1;
    }

    public void CloseMinigame()
    {
        next?.Stop();
        if (game is null) return;
        // If the last prize hasn't been caught yet, its icon has to fly to the counter now.
        FlyPrize();
        House.Leave(game);
        game = null;
    }

    /// <summary>Pays for a bubble, pops it and catches its prize, without the usual delays. Used by automated plays.</summary>
    /// <returns>False if no game is being played, or if the bubble can't be paid for.</returns>
    internal bool PopNow()
    {
        if (game is not { IsOver: false }) return false;
        if (open >= 0) Catch();
        if (!game.MayPop) game.Buy(popup, () => true, LetPick);
        if (!game.MayPop) return false;
        Press(game.Prizes.Index().First(static bubble => !bubble.Item.collected).Index);
        Catch();
        return true;
    }

    internal void ShowSample(int popped)
    {
        stage.Bubbles.Skip(4);
        if (popped > 0)
        {
            stage.Bubbles.Mix();
            HangUpSlate();
            stage.Bubbles.Skip(5);
            game!.TakeFilm();
            Press(2);
            stage.Bubbles.Skip(0.3f);
        }
        else Offer();
        stage.Bubbles.Stop();
    }
}
