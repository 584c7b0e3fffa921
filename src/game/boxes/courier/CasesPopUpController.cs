namespace Wendmoor.Boxes;

/// <summary>
/// Shows which small, medium and large boxes are ready or on the shelf, how long the next small one will take, and what can be done with them.
/// </summary>
sealed class CasesPopUpController : UIElement
{
    const float ColumnWidth = 304, ColumnHeight = 432, Gap = 12, FlightSeconds = 0.9f;

    readonly Column[] columns = new Column[HospitalCasesManager.TierCount];
    HospitalCasesManager? cases;

    public override UIElementType uiElementType => UIElementType.casesMenu;

    // Delay level-up celebrations until this popup is closed, because a box that is saved up brings experience. Otherwise, the box would fly to a
    // shelf that is no longer there.
    public override bool BlocksCelebration => true;

    sealed record Column(Picture BoxPicture, Icon ReadyIcon, ProgressBar WaitBar, Icon[] ShelfSlots, Label CountLabel, Button CollectButton,
        Button DeliverButton, Button BuyNowButton);

    protected override void Build()
    {
        var sheet = MakeFrame(3 * ColumnWidth + 4 * Gap + 24, ColumnHeight + 2 * Gap + 74, "CASES/TITLE");
        for (var i = 0; i < columns.Length; i++) columns[i] = AddColumn(sheet, i);
    }

    Column AddColumn(Panel sheet, int tier)
    {
        var tile = new Panel($"Tier {tier + 1}", sheet, tier == 2 ? Theme.HighlightedTile : Theme.BlueTile)
            .Pin(Anchor.TopLeft, ColumnWidth, ColumnHeight, Gap + tier * (ColumnWidth + Gap), Gap);
        new Label("Name", tile, Theme.Heading).WithTextKey($"GIFT_BOXES_NAME_{tier + 1}").FillWidthAtTop(32, 8, 10);
        var box = new Picture("Box", tile, $"Case({tier})").Centre(Anchor.Top, 138, 138, 0, 110);
        new Label("Info", tile, Theme.SmallText) { Wraps = true }.WithTextKey($"CASES/INFO_{tier + 1}").FillWidthAtTop(66, 182, 14);
        var wait = new ProgressBar("Wait", tile) { Active = tier == 0 }.FillWidthAtTop(34, 268, 24);
        var shelf = new Icon[tier == 0 ? 0 : HospitalCasesManager.ShelfSize];
        if (tier > 0) new Panel("Shelf", tile, Theme.Well) { BlocksPointer = false }.FillWidthAtTop(62, 254, 24);
        for (var i = 0; i < shelf.Length; i++)
        {
            shelf[i] = new Icon($"Place {i + 1}", tile).Centre(Anchor.Top, 52, 52, (i - 1.5f) * 58, 284);
            new Picture("Box", shelf[i], $"Case({tier - 1})").Fill();
        }
        var count = new Label("Count", tile, Theme.Bold(Theme.MinTextSize)) { Active = tier > 0 }.FillWidthAtTop(20, 318, 10);
        return new(box, new Icon("Ready", tile, Symbols.Check) { Recolour = Theme.Green.Face, HasWhiteRim = true }.Centre(Anchor.Top, 44, 44, 66, 62), wait, shelf, count,
            new Button("Collect", tile, Theme.Blue)
            { Clicked = () => PutOnShelf(tier), ClickedWhileDisabled = () => BaseGameState.Display.ShowMessage(Texts.Get("CASES/SHELF_FULL")) }
                .Pin(Anchor.Bottom, 252, 42, 0, -58),
            new Button("Deliver", tile, Theme.Green) { Clicked = () => Deliver(tier) }.WithTextKey("CASES/DELIVER").Pin(Anchor.Bottom, 252, 42, 0, -10),
            new Button("Now", tile) { Clicked = () => BuyNow(tier), Offer = tier }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.Bottom, 252, 48, 0, -22));
    }

    public void Open(HospitalCasesManager cases)
    {
        if (this.cases is null) cases.Changed += () => { if (IsVisible) Refresh(); };
        this.cases = cases;
        Refresh();
        Show(whenDone: () =>
        {
            if (cases.CanDeliver(0) || cases.CanDeliver(1)) NotificationCenter.Instance.GiftReady.Invoke(new BaseNotificationEventArgs());
            StartRoutine(UpdateEverySecond(), realTime: true);
        });
    }

    IEnumerator<float> UpdateEverySecond()
    {
        while (IsVisible)
        {
            yield return Routines.Seconds(1);
            Refresh();
        }
    }

    void Refresh()
    {
        if (cases is null) return;
        for (var tier = 0; tier < columns.Length; tier++)
        {
            var column = columns[tier];
            var isReady = cases.CanDeliver(tier);
            column.ReadyIcon.Active = isReady;
            column.DeliverButton.Active = isReady;
            column.BuyNowButton.Active = !isReady;
            column.CollectButton.Active = isReady && tier < HospitalCasesManager.TierCount - 1;
            column.CollectButton.IsDisabled = !cases.CanPutOnShelf(tier);
            // The button shows how many boxes will be on the shelf after a click, so that players understand that this box goes there too.
            if (column.CollectButton.Active)
                column.CollectButton.Text = Texts.Get("CASES/COLLECT", Math.Min(cases.CountOnShelf(tier) + 1, HospitalCasesManager.ShelfSize),
                    HospitalCasesManager.ShelfSize);
            column.BuyNowButton.Text = Texts.Get("CASES/NOW", cases.GetPrice(tier));
            if (tier == 0)
            {
                var secondsLeft = cases.SecondsLeft;
                column.WaitBar.Value = 1 - (float)secondsLeft / Math.Max(cases.deliveryIntervalSeconds, 1);
                column.WaitBar.Text = SecToTime(secondsLeft);
                column.WaitBar.Active = !isReady;
            }
            else
            {
                var countOnShelf = cases.CountOnShelf(tier - 1);
                for (var i = 0; i < column.ShelfSlots.Length; i++)
                {
                    column.ShelfSlots[i].IsGrey = i >= countOnShelf;
                    column.ShelfSlots[i].Alpha = i < countOnShelf ? 1 : 0.35f;
                }
                column.CountLabel.Active = !column.CollectButton.Active;
                column.CountLabel.Text = $"{countOnShelf}/{HospitalCasesManager.ShelfSize}";
            }
        }
    }

    /// <summary>Returns a duration as text, such as "1h 2m 5s". Even long durations include the seconds.</summary>
    static string SecToTime(int sec)
    {
        var hours = sec / 3600;
        var minutes = sec / 60 % 60;
        return (hours > 0 ? Texts.Get("TIME_SHORT/HOURS", hours) : "") + (hours > 0 || minutes > 0 ? Texts.Get("TIME_SHORT/MINUTES", minutes) : "")
            + (sec > 0 ? Texts.Get("TIME_SHORT/SECONDS", sec % 60) : "");
    }

    void PutOnShelf(int tier)
    {
        var from = columns[tier].BoxPicture.Area.Centre;
        if (cases!.PutOnShelf(tier) is not (> 0 and var experience) || ReferenceHolder.GetHospital()?.giftSystem is not { } gifts) return;
        gifts.CreateGiftParticleUI(GiftType.Exp, from, experience, delay: 0, duration: 1.75f, new(1.2f), System.Numerics.Vector3.One,
            end: () => Game.Instance.gameState().UpdateCounter(ResourceType.Exp, experience));
        FlyToShelf(tier, from);
    }

    void FlyToShelf(int tier, System.Numerics.Vector2 from)
    {
        var shelfSlot = columns[tier + 1].ShelfSlots[cases!.CountOnShelf(tier) - 1];
        var flyingBox = new Picture("Flying box", Engine.Current.Ui.Toasts, $"Case({tier})").Centre(Anchor.TopLeft, 138, 138);
        var to = shelfSlot.Area.Centre;
        flyingBox.Animate(FlightSeconds, t =>
        {
            flyingBox.Offset = System.Numerics.Vector2.Lerp(from, to, t) - new System.Numerics.Vector2(0, 90 * MathF.Sin(t * MathF.PI));
            flyingBox.Zoom = 1 - 0.62f * t;
            // The player may close the popup before the box reaches the shelf.
            flyingBox.Alpha = IsVisible ? 1 : 0;
        }, Ease.InOut).Finished = () =>
        {
            flyingBox.Destroy();
            if (shelfSlot.IsAlive()) shelfSlot.Animate(Durations.Appear, t => shelfSlot.Zoom = 1 + 0.25f * MathF.Sin(t * MathF.PI),
                channel: nameof(shelfSlot.Zoom));
        };
    }

    void Deliver(int tier)
    {
        if (cases!.OrderDelivery(tier)) Exit();
    }

    void BuyNow(int tier) => cases!.CreateOffer(tier).Buy(this);

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI);
        NotificationCenter.Instance.BoxPopupClosed.Invoke(new BaseNotificationEventArgs());
    }
}
