using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>
/// A card for one of the vitamins in the vitamin maker. Tapping its glass or the button below collects vitamins or, if the glass is empty, offers
/// to refill it. Holding the glass or the button collects more.
/// </summary>
public sealed class VitaminUI : Component
{
    public const float Width = 192, Height = 382;

    const float RepeatDelay = 0.5f, RepeatInterval = 0.15f, GlassWidth = 116, GlassHeight = 198, RefillSeconds = 0.9f;

    VitaminCollectorModel model = null!;
    Element UnlockedPanel = null!;
    VitaminGlass glass = null!;
    Label AmountText = null!, AmountOfVitaminInStorage = null!, TimeToFillUnit = null!;
    Button CollectButton = null!;
    Badge ExclamationMark = null!;
    bool collectDown, tankFullMessageSeen, isRefilling;
    float collectButtonDownTimer;
    double releasedAt = -1;

    internal static VitaminUI Make(Element row, VitaminCollectorModel model)
    {
        var tile = new Panel(model.med.ToString(), row, Theme.BlueTile).Sized(Width, Height);
        var card = new VitaminUI { model = model };
        card.Build(tile);
        tile.Add(card);
        tile.Add(new Refresher(card.ShowState));
        return card;
    }

    void Build(Panel tile)
    {
        new Label("Name", tile, Theme.Bold(16)).WithTextKey(model.med.Entry.Name).FillWidthAtTop(24, 9, 10);
        if (!model.IsUnlocked)
        {
            BuildLocked(tile);
            return;
        }
        UnlockedPanel = new Element("Unlocked", tile).Fill();
        glass = new VitaminGlass("Glass", UnlockedPanel) { PointerDown = _ => CollectButtonDown(), PointerUp = _ => CollectButtonUp() }
            .Centre(Anchor.Top, GlassWidth, GlassHeight, 0, 38 + GlassHeight / 2);
        glass.Show(model.med, model.maxCapacity);
        new Icon("Vitamin", glass, MedicineIcons.Of(model.med)) { HasWhiteRim = true }.Centre(Anchor.Middle, 58, 58, 0, -6);
        AmountText = new Label("Amount", glass, Theme.Outlined(26, Theme.TextColour)).FillWidthAtBottom(32, -10, 4);
        new Button("Info", UnlockedPanel, Theme.Blue) { IsRound = true, Icon = Symbols.Info, Clicked = OnInfoButtonClick }.Centre(Anchor.TopRight, 36, 36, -20, 56);
        var facts = new Element("Facts", UnlockedPanel).FillWidthAtTop(66, 38 + GlassHeight + 10, 14);
        TimeToFillUnit = AddFact("Time", Icons.Clock, 0);
        AmountOfVitaminInStorage = AddFact("Stock", Icons.Flask, 33);
        CollectButton = new Button("Collect", UnlockedPanel, Theme.Green)
        {
            TextSize = 19, PointerDown = _ => CollectButtonDown(), PointerUp = _ => CollectButtonUp(), Clicked = OnKeyboardClick,
        }.Pin(Anchor.Bottom, Width - 28, 56, 0, -12);
        ExclamationMark = new Badge("Badge", CollectButton) { Offset = new(-4, 2) };

        Label AddFact(string name, IconArt icon, float y)
        {
            new Icon(name + " icon", facts, icon).Pin(Anchor.TopLeft, 28, 28, 6, y);
            return new Label(name, facts, Theme.Bold(16)) { Align = Align.Left }.Pin(Anchor.TopLeft, Width - 72, 28, 42, y);
        }
    }

    void BuildLocked(Panel tile)
    {
        tile.Style = Theme.LockedTile;
        new Icon("Vitamin", tile, MedicineIcons.Of(model.med)) { Alpha = 0.45f }.Centre(Anchor.Middle, 92, 92, 0, -48);
        new Icon("Lock", tile, Icons.Lock).Centre(Anchor.Middle, 54, 54, 0, 32);
        new Label("Level", tile, Theme.BodyText) { Wraps = true }.WithTextKey("UNLOCKS_AT_LEVEL", model.GetVitaminCollectorUnlockLevel()).FillWidthAtBottom(64, -30, 14);
    }

    bool IsLocked => UnlockedPanel is null;

    /// <summary>Updates the card when it is shown.</summary>
    internal void PrepareContent()
    {
        ShowState();
        if (!IsLocked) glass.Show(model.GetNormalizedFill());
    }

    void ShowState()
    {
        // The player may have reached the level that unlocks this vitamin.
        if (IsLocked && model.IsUnlocked)
        {
            var tile = (Panel)Object;
            while (tile.Children.Count > 0) tile.Children[^1].Destroy();
            tile.Style = Theme.BlueTile;
            Build(tile);
            Subscribe();
            glass.Show(model.GetNormalizedFill());
        }
        if (IsLocked) return;
        SetupText();
        SetupCollectButton();
    }

    protected override void OnEnabled() => Subscribe();

    protected override void OnDisabled()
    {
        collectDown = false;
        isRefilling = false;
        model.capacityChanged -= OnCapacityChanged;
        model.vitaminCollected -= OnVitaminCollected;
    }

    void Subscribe()
    {
        OnDisabled();
        if (IsLocked) return;
        model.capacityChanged += OnCapacityChanged;
        model.vitaminCollected += OnVitaminCollected;
    }

    void SetupText()
    {
        AmountText.Text = $"{model.ReadyCount}/{model.maxCapacity}";
        AmountOfVitaminInStorage.Text = Texts.Get("VITAMINS/IN_TANK", model.GetCureCountInStorage());
        TimeToFillUnit.Text = model.GetSecondsToNextDrop() is >= 0 and var seconds ? UIController.GetFormattedShortTime(seconds) : Texts.Get("COLLECTOR_FULL");
    }

    void SetupCollectButton()
    {
        var isEmpty = model.ReadyCount == 0;
        CollectButton.SetCurrency(isEmpty ? ResourceType.Diamonds : null);
        CollectButton.Text = Texts.Get(isEmpty ? "VITAMINS/REFILL" : "VITAMINS/COLLECT");
        ExclamationMark.Text = model.IsRequiredToHealPatientInTreatmentRoom() ? "!" : "";
    }

    void OnCapacityChanged(float fill, float current, int max, int producedAmount, MedicineRef vitamin, int timeToDrop,
        VitaminCollectorModel.VitaminSource source)
    {
        if (source == VitaminCollectorModel.VitaminSource.FullRefill) AnimateRefill(from: (current - producedAmount) / max);
        else if (!isRefilling) glass.Show(fill);
        if (source == VitaminCollectorModel.VitaminSource.Upgrade) glass.Show(vitamin, max);
        SetupText();
        if (producedAmount <= 0) return;
        SetupCollectButton();
        SoundsController.Instance.PlayPanaceaBubble();
        glass.Animate(Durations.Appear, t => glass.Zoom = 1 + 0.05f * MathF.Sin(t * MathF.PI), channel: nameof(glass.Zoom));
    }

    void OnVitaminCollected(int amount, MedicineRef vitamin) => SetupCollectButton();

    void AnimateRefill(float from)
    {
        isRefilling = true;
        glass.Animate(RefillSeconds, t =>
        {
            glass.Show(from + (model.GetNormalizedFill() - from) * t);
            isRefilling &= t < 1;
        }, Ease.Out, channel: nameof(glass.Level));
    }

    // Press and hold ------------------------------------------------------------------------------------------------------

    void CollectButtonDown()
    {
        collectDown = true;
        tankFullMessageSeen = false;
        collectButtonDownTimer = 0;
        OnCollectClick(firstTry: true);
    }

    void CollectButtonUp()
    {
        collectDown = false;
        releasedAt = Engine.Current.Clock.Time;
    }

    /// <summary>Handles a click made with the keyboard. Mouse clicks are ignored here, because the press has already been handled.</summary>
    void OnKeyboardClick()
    {
        if (releasedAt == Engine.Current.Clock.Time) return;
        CollectButtonDown();
        collectDown = false;
    }

    protected override void OnFrame()
    {
        if (IsLocked) return;
        glass.UpdateAnimation(Engine.Current.Clock.Delta);
        PulseCollectButton();
        if (!collectDown) return;
        collectButtonDownTimer += Engine.Current.Clock.Delta;
        for (; collectButtonDownTimer >= RepeatDelay && collectDown; collectButtonDownTimer -= RepeatInterval) OnCollectClick(firstTry: false);
    }

    /// <summary>Makes the button of an empty glass pulse until the player has seen the popup for refilling it.</summary>
    void PulseCollectButton()
    {
        var isPulsing = model.ReadyCount == 0 && !CacheManager.HasRefillVitaminPopupSeen(model.med.ToString());
        CollectButton.Zoom = isPulsing ? 1 + 0.04f * MathF.Sin(Clock.GetPhase(Engine.Current.Clock.Time) * 5.7f) : 1;
    }

    void OnCollectClick(bool firstTry)
    {
        try
        {
            model.Collect(glass.Area.Centre);
            SoundsController.Instance.PlayCollectVitamin();
            glass.Animate(0.22f, t => glass.Angle = 5 * MathF.Sin(t * MathF.Tau) * (1 - t), channel: nameof(glass.Angle));
        }
        catch (VitaminCollectorModel.NothingToCollectException)
        {
            collectDown = false;
            if (firstTry) UIController.get.Popup<VitaminsMakerRefillmentPopup>().Open(model);
        }
        catch (VitaminCollectorModel.StorageFullException)
        {
            collectDown = false;
            if (tankFullMessageSeen) return;
            tankFullMessageSeen = true;
            // The elixir tank is in the hospital, so it can't be enlarged from the maternity ward.
            if (firstTry && UIController.getHospital is not null)
                BaseGameState.Display.OfferStorageUpgrade(isTank: true, keepsPanel: true);
            else if (UIController.getHospital is null) BaseGameState.Display.ShowMessage(Texts.Get("TANK_FULL_FLOAT_MATERNITY"));
            else BaseGameState.Display.ShowMessage(Toast.TankIsFull);
        }
    }

    void OnInfoButtonClick() => UIController.get.Popup<VitamineCollectorInfoPopup>().Open(model, ShowUpgradeStars);

    void ShowUpgradeStars()
    {
        if (!Object.IsAlive() || !Object.IsActive) return;
        const int SparkCount = 14;
        for (var i = 0; i < SparkCount; i++)
        {
            var angle = i * MathF.Tau / SparkCount;
            var distance = 90 + i % 3 * 26f;
            var spark = new Icon("Spark", glass, Icons.GoldStar).Centre(Anchor.Middle, 26, 26);
            spark.Animate(0.8f, t =>
            {
                spark.VisualOffset = new(MathF.Cos(angle) * distance * t, MathF.Sin(angle) * distance * t + 40 * t * t);
                spark.Alpha = 1 - t * t;
                spark.Zoom = 1.2f - 0.6f * t;
            }, Ease.Out);
            Routines.RunAfter(0.8f, spark.Destroy);
        }
        glass.Animate(0.5f, t => glass.Zoom = 1 + 0.14f * MathF.Sin(t * MathF.PI), channel: nameof(glass.Zoom));
    }
}
