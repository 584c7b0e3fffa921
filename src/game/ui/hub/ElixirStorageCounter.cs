using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>
/// The counter that appears while icons of new medicines fly to the player's storage. Callers announce the medicines, and call
/// <see cref="Remove"/> when the icons arrive. Medicines on their way aren't included in the number shown.
/// </summary>
public sealed class ElixirStorageCounter : Component, IGiftable
{
    const float FadeSeconds = 0.35f, Width = 236, Height = 62, Top = 152;

    readonly Panel frame;
    readonly Icon storageIcon;
    readonly Label nameLabel;
    readonly ProgressBar storageBar;
    int elixirStorageTempAmount, elixirTankTempAmount, incomingStorageAmount, incomingTankAmount;
    bool isShown, showsTank;
    Routine? hideRoutine;

    ElixirStorageCounter(Panel frame)
    {
        this.frame = frame;
        storageIcon = new Icon("Icon", frame).Pin(Anchor.Left, 42, 42, 10);
        nameLabel = new Label("Name", frame, Theme.Amount) { Align = Align.Left }.Pin(Anchor.TopLeft, Width - 70, 22, 60, 5);
        storageBar = new ProgressBar("Bar", frame).Pin(Anchor.BottomLeft, Width - 74, 24, 60, -7);
    }

    static IGameState Player => Game.Instance.gameState();

    /// <summary>The area of the screen that the counter covers; null if it isn't shown.</summary>
    public Rect? Area => frame.Active ? frame.Area : null;

    public Vector2 GetPosition() => storageIcon.Area.Centre;
    public void RunItemAddedAnimation() =>
        storageIcon.Animate(Durations.Press * 2, t => storageIcon.Zoom = 1 + 0.3f * MathF.Sin(t * MathF.PI), channel: nameof(storageIcon.Zoom));

    public static ElixirStorageCounter Make(Element layer)
    {
        var frame = new Panel("StorageCounter", layer, Theme.Counter) { Alpha = 0, Active = false, BlocksPointer = false };
        // The counter is at the edge of the screen, so that it doesn't cover the star in the level-up popup.
        return frame.Pin(Anchor.TopRight, Width, Height, -20, Top).Add(new ElixirStorageCounter(frame));
    }

    /// <summary>Announces medicines that are only added to the storage when their icons arrive.</summary>
    public void Add(int medicineAmount, bool isTankElixir, bool updateSprite = true) =>
        ShowIncoming(medicineAmount, isTankElixir, updateSprite, alreadyStored: 0);

    public void Add(bool isTankElixir, bool updateSprite = true) => Add(medicineAmount: 1, isTankElixir, updateSprite);

    /// <summary>Announces medicines that are already in the storage. The counter includes them when their icons arrive.</summary>
    public void AddLater(int medicineAmount, bool isTankElixir, bool updateSprite = true) =>
        ShowIncoming(medicineAmount, isTankElixir, updateSprite, alreadyStored: medicineAmount);

    /// <summary>
    /// Announces medicines as <see cref="AddLater"/> does, but the counter starts from the amounts that <see cref="SetCounterStartAmount"/> has
    /// stored.
    /// </summary>
    public void AddManyLater(int medicineAmount, bool isTankElixir, bool updateSprite = true) =>
        ShowIncoming(medicineAmount, isTankElixir, updateSprite, alreadyStored: null);

    /// <summary>Remembers how many medicines are in the storage, for <see cref="AddManyLater"/>.</summary>
    public void SetCounterStartAmount()
    {
        SetTempAmounts(isTankElixir: true, laterAddAmount: 0);
        SetTempAmounts(isTankElixir: false, laterAddAmount: 0);
    }

    public void SetTempAmounts(bool isTankElixir, int laterAddAmount) =>
        ShownAmount(isTankElixir) = Math.Max((GetStorage(isTankElixir)?.actualAmount ?? 0) - laterAddAmount, 0);

    /// <summary>Called when icons of medicines have reached the counter. Adds these medicines to the number shown.</summary>
    public void Remove(int medicineAmount, bool isTankElixir, bool updateSprite = true)
    {
        ShownAmount(isTankElixir) += medicineAmount;
        UpdateStorageInfo(isTankElixir, updateSprite);
        IncomingAmount(isTankElixir) = Math.Max(IncomingAmount(isTankElixir) - medicineAmount, 0);
        if (IncomingAmount(isTank: true) + IncomingAmount(isTank: false) > 0) return;
        isShown = false;
        hideRoutine?.Stop();
        hideRoutine = StartRoutine(Hide());
    }

    void ShowIncoming(int amount, bool isTank, bool updateSprite, int? alreadyStored)
    {
        // The storage may already include medicines whose icons are still on their way, or whose cards are still in a box. Subtract them, because
        // the counter only includes them when the icons arrive.
        if (alreadyStored is { } stored) SetTempAmounts(isTank, IncomingAmount(isTank) + CountWrapped(isTank) + stored);
        IncomingAmount(isTank) += amount;
        if (!isShown || showsTank == isTank) UpdateStorageInfo(isTank, updateSprite);
        if (isShown) return;
        isShown = true;
        hideRoutine?.Stop();
        frame.Active = true;
        frame.MoveAfterSiblings();
        AvoidCloseButton();
        FadeTo(alpha: 1);
    }

    /// <summary>Moves the counter below the close button of a popup if the two would otherwise overlap.</summary>
    void AvoidCloseButton()
    {
        const float Gap = 6;
        frame.Pin(Anchor.TopRight, Width, Height, -20, Top);
        var area = frame.Area;
        var closeButtons = UIController.Current?.ActivePopUps.Select(static popup => popup.Screen.Find("Frame/Close")) ?? [];
        if (closeButtons.OfType<Element>().FirstOrDefault(button => button.Area.Overlaps(area)) is { } overlappedButton)
            frame.Pin(Anchor.TopRight, Width, Height, -20, Top + overlappedButton.Area.Bottom + Gap - area.Y);
    }

    void UpdateStorageInfo(bool isTank, bool updateSprite)
    {
        if (!updateSprite) return;
        showsTank = isTank;
        var shownAmount = ShownAmount(isTank);
        var maximum = GetStorage(isTank)?.maximumAmount ?? 0;
        nameLabel.Text = Texts.Get(isTank ? "CREATE_OFFER_TITLE_TANK" : "CURE_STORAGE_U");
        storageIcon.Art = isTank ? Icons.Flask : Icons.Bottle(Fill.Gradient(0xFF9A8A, 0xE5544C));
        storageBar.Value = maximum > 0 ? (float)shownAmount / maximum : 0;
        storageBar.Text = $"{shownAmount}/{maximum}";
        storageBar.Colours = shownAmount >= maximum ? Theme.Red : Theme.Green;
    }

    // Hides the counter a moment after the last icon has reached it, but not while a new level is being celebrated. If any other popup opens in
    // the meantime, the counter disappears at once.
    IEnumerator<float> Hide()
    {
        var initialPopupCount = OpenPopupCount;
        for (var secondsLeft = 2f; secondsLeft > 0 && OpenPopupCount <= initialPopupCount; secondsLeft -= 0.1f)
        {
            yield return Routines.Seconds(0.1f);
            while (UIController.Current?.ActivePopUps.Exists(popup => popup.uiElementType == UIElementType.levelUp) == true)
                yield return Routines.Seconds(0.1f);
        }
        FadeTo(alpha: 0);
        yield return Routines.Seconds(FadeSeconds);
        frame.Active = false;
    }

    static int CountWrapped(bool isTank) =>
        UIController.Current?.ActivePopUps.OfType<UnboxingPoUpController>().Sum(box => box.CountWrappedMedicines(isTank)) ?? 0;

    static int OpenPopupCount => UIController.Current?.ActivePopUps.Count ?? 0;

    void FadeTo(float alpha)
    {
        var from = frame.Alpha;
        frame.Animate(FadeSeconds, t => frame.Alpha = from + (alpha - from) * t, channel: nameof(frame.Alpha));
    }

    ref int ShownAmount(bool isTank) => ref isTank ? ref elixirTankTempAmount : ref elixirStorageTempAmount;
    ref int IncomingAmount(bool isTank) => ref isTank ? ref incomingTankAmount : ref incomingStorageAmount;
    static IElixirStorage? GetStorage(bool isTank) => isTank ? Player.ElixirTank : Player.ElixirStore;
}
