using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>
/// Celebrates a new level by showing the gifts and what is new. The player already owns the gifts, but their icons only fly to the counters when
/// the popup closes.
/// </summary>
public class LevelUpPopUpController : UIElement
{
    protected LevelNewsList contentUnlocks { get; private set; } = null!;
    LevelUpFireworks levelUpFireworks = null!;
    Label levelLabel = null!;
    Icon star = null!;
    Button continueButton = null!;
    Routine? openingRoutine, listAnimation;
    int shownLevel;

    const float TitleHeight = 96, ButtonSpace = 46, StarSpace = 128, StarSeconds = 0.6f, TilesSeconds = 1.4f;

    public override UIElementType uiElementType => UIElementType.levelUp;
    public override bool AwaitsAnswer => lvlUPOpened;
    public override Button? MainButton => continueButton;

    /// <summary>Whether the popup is open and its opening animation has ended.</summary>
    public bool lvlUPOpened { get; private set; }

    public event EventHandler? levelUpPopupClosed;

    public bool PopupFinishedOpening() => openingRoutine is not { IsRunning: true };

    protected override void Build()
    {
        levelUpFireworks = new LevelUpFireworks(Screen, () => Frame.Area.Centre - new Vector2(0, Frame.Extent.Y / 2 + 12));
        var sheet = MakeFrame(620, 576, hasCloseButton: false, titleHeight: TitleHeight);
        Frame.Offset = new Vector2(0, 44);
        new Label("Level", Frame, Theme.CelebrationText) { Align = Align.Right }.WithTextKey("LEVEL_U").Pin(Anchor.TopLeft, 200, 64, 18, 18);
        new Label("Up", Frame, Theme.CelebrationText) { Align = Align.Left }.WithTextKey("LEVEL_UP_END").Pin(Anchor.TopRight, 200, 64, -18, 18);
        star = new Icon("Star", Frame, Icons.Star) { HasWhiteRim = true }.Centre(Anchor.Top, 190, 190, 0, -12);
        levelLabel = new Label("Number", star, Theme.Outlined(62, Theme.Violet.Outline)).Centre(Anchor.Middle, 130, 90, 0, 6);
        contentUnlocks = new LevelNewsList("List", sheet) { FadeHeight = 6 }.Fill(8, 4, 8, ButtonSpace);
        continueButton = new Button("Continue", Frame, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = ButtonContinue }
            .WithTextKey("CONTINUE").Pin(Anchor.Bottom, 260, 66, y: 14);
    }

    /// <param name="unlockedMachines">The types of objects that the level unlocks.</param>
    public void Open(IReadOnlyList<MedicineRef> unlockedMedicines, IReadOnlyList<Rotations> unlockedMachines)
    {
        lvlUPOpened = false;
        continueButton.IsInteractive = false;
        // The dark background only appears later. Until then, the popup itself blocks taps on the map, because they could open another popup over it.
        Screen.BlocksPointer = true;
        Frame.Alpha = 0;
        Show(isFadeIn: false, preservesHovers: true, () =>
        {
            openingRoutine?.Stop();
            listAnimation?.Stop();
            Fill(unlockedMedicines, unlockedMachines);
            var heightWithoutList = GetFrameHeight(4 + ButtonSpace);
            var maxListHeight = Engine.Current.Ui.CanvasSize.Y - StarSpace - heightWithoutList;
            Frame.Size = Frame.Size with { Y = heightWithoutList + contentUnlocks.GetHeightWithin(maxListHeight) };
            openingRoutine = StartRoutine(OpenSequence(), realTime: true);
        });
    }

    void Fill(IReadOnlyList<MedicineRef> medicines, IReadOnlyList<Rotations> machines)
    {
        var player = BaseGameState.Current!;
        shownLevel = player.GetLevelSceneDependent();
        levelLabel.Text = $"{shownLevel}";
        ShowNews(shownLevel, medicines, machines);
        // The player may have gained several levels at once. Show the gifts of all these levels, with one tile for each kind.
        foreach (var giftGroup in player.GiftsToShow.GroupBy(static gift => (gift.Type, gift.Medicine)))
            contentUnlocks.AddGift(giftGroup.First() with { Amount = giftGroup.Sum(static gift => gift.Amount) });
        foreach (var extra in player.ExtraGiftsToShow)
            contentUnlocks.AddGift("Extra", PictureTile.CreatePicture(extra.GetMainImageForGift()), Texts.Get(extra.GetLocalizationKey()));
    }

    protected virtual void ShowNews(int level, IReadOnlyList<MedicineRef> medicines, IReadOnlyList<Rotations> machines) =>
        contentUnlocks.Show(level, medicines, machines);

    IEnumerator<float> OpenSequence()
    {
        // Wait until rewards that the player has just earned have arrived. They would otherwise fly over the gifts.
        while (ReferenceHolder.Current?.giftSystem is { IsAnyFlying: true }) yield return Routines.NextFrame;
        AnimateOpening();
        yield return Routines.Seconds(1);
        HospitalUIPrefabController.Instance?.HideMainUI();
        yield return Routines.Seconds(1);
        UIController.Current?.AddPopupFade(this);
        Screen.BlocksPointer = false;
        SoundsController.Instance.PlayLvlUp();
        levelUpFireworks.DropConfetti();
        listAnimation?.Stop();
        listAnimation = StartRoutine(contentUnlocks.ScrollToEndAndBack(), realTime: true);
        lvlUPOpened = true;
    }

    void AnimateOpening()
    {
        Frame.Alpha = 1;
        continueButton.IsInteractive = true;
        Frame.Animate(Durations.PopupIn, t => Frame.Zoom = 0.6f + 0.4f * t, Ease.OutBack, channel: nameof(Frame.Zoom));
        levelUpFireworks.ShowRays();
        star.Animate(StarSeconds, t => (star.Zoom, star.Angle) = (t, 50 * (1 - t)), Ease.OutBack, channel: nameof(star.Zoom));
        listAnimation = StartRoutine(contentUnlocks.PopIn(StarSeconds / 2, TilesSeconds), realTime: true);
    }

    public void ButtonContinue()
    {
        continueButton.IsInteractive = false;
        Exit();
    }

    public override void OnBackKey()
    {
        if (lvlUPOpened) ButtonContinue();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        openingRoutine?.Stop();
        listAnimation?.Stop();
        lvlUPOpened = false;
        var level = Game.Instance.gameState().GetLevelSceneDependent();
        base.Exit(hidePopupWithShowMainUI);
        Game.Instance.gameState().GiveLevelUpGifts(contentUnlocks.GetPosition, shownLevel);
        Listeners.Notify(levelUpPopupClosed, this);
        NotificationCenter.Instance.LevelReachedAndClosed.Invoke(new LevelReachedAndClosedEventArgs(level));
        NotificationCenter.Instance.LevelReachedAndClosedNonLinear.Invoke(new LevelReachedAndClosedEventArgs(level));
    }

    /// <summary>Closes the popup without letting the gifts fly to their counters, and without telling listeners that the celebration is over.</summary>
    public void CallBaseExit(bool hidePopupWithShowMainUI) => base.Exit(hidePopupWithShowMainUI);

    public override void DisableOnEnd()
    {
        base.DisableOnEnd();
        if (IsVisible) return;
        levelUpFireworks.Stop();
        contentUnlocks.Clear();
    }
}
