namespace Wendmoor.Social;

/// <summary>
/// The drawer with the cards of other players, at the bottom of the screen. Each tab has a list of its own. Features can add tabs with
/// <c>AllFeatures.Get&lt;Friends&gt;().Drawer.AddTab(...)</c> when the main screen is built, and buttons beside the tabs with
/// <see cref="AddButton"/>.
/// </summary>
public sealed partial class FriendsDrawerController : UIElement, ISlidingDrawer
{
    /// <summary>The tabs, from left to right.</summary>
    public enum CurrentTab { LastHelpers = 0, Friends = 1, Liked = 2, HelpRequests = 3 }

    const float TabWidth = 148, TabsHeight = 66, Height = TabsHeight + FriendCardUI.Height + 34, HiddenShift = Height + 40;

    static readonly PanelStyle SheetStyle = new(Fill.Gradient(0xFFFFFF, 0xE6F1FE), 18) { Corners = new(0, 18, 0, 0) };

    HospitalUIController hub = null!;
    Element tabRow = null!, buttonRow = null!;
    Panel sheet = null!;

    public FriendsDrawerController()
    {
        disableOnEnd = false;
        isFadeClickable = false;
    }

    public override UIElementType uiElementType => UIElementType.friendsDrawer;

    internal static FriendsDrawerController Make(HospitalUIController hub)
    {
        var screen = new Element("FriendsDrawer", Engine.Current.Ui.Hud) { Active = false, VisualOffset = new(0, HiddenShift) }.FillWidthAtBottom(Height, 0, Theme.Margin);
        var drawer = screen.Add(new FriendsDrawerController { hub = hub });
        drawer.Build();
        drawer.Initialize(setVisible: false);
        return drawer;
    }

    protected override void Build()
    {
        // The frame extends beyond the bottom of the screen, so that its round lower corners can't be seen.
        new Panel("Frame", Screen, Theme.Frame with { LowerEdgeHeight = 0 }).Fill(0, 0, 0, -40);
        tabRow = new Element("Tabs", Screen) { Layout = Layout.Row(4, across: Align.Right) }.Pin(Anchor.TopLeft, 4 * (TabWidth + 4), TabsHeight, 12, 2);
        buttonRow = new Element("Buttons", Screen) { Layout = Layout.Row(12, along: Align.Right) }.Pin(Anchor.TopRight, 500, 52, -62, 8);
        new Button("Close", Screen, Theme.Red) { IsRound = true, Icon = Symbols.Cross, Clicked = ((ISlidingDrawer)this).CloseByButton }
            .Centre(Anchor.TopRight, 44, 44, -32, 33);
        sheet = new Panel("Sheet", Screen, SheetStyle).Fill(12, TabsHeight, 12, 0);
    }

    /// <summary>Adds a button beside the tabs, such as the one for the mailbox.</summary>
    public Button AddButton(string name, ButtonColours colours, IconArt icon, Action onClicked) =>
        new Button(name, buttonRow, colours)
        {
            IsRound = true, Icon = icon, Clicked = () =>
            {
                onClicked();
                // If the button has opened a popup, hide the drawer at once instead of letting it slide away.
                Routines.RunAfter(0, () => { if (hub.isAnyPopupActive()) Slide(isIn: false, seconds: 0); }, realTime: true);
            },
        }.Sized(50, 50);

    // Opening and closing -------------------------------------------------------------------------------------------------

    /// <summary>Called when a visit begins or ends. Closes the drawer, but the player can open it again during the visit.</summary>
    public void BlockDrawer(bool block)
    {
        if (IsVisible) SetVisible(false);
    }

    public override void ToggleVisible()
    {
        if (hub.isAnyPopupActive() && !IsVisible) return;
        ClickSound.Play();
        SetVisible(!IsVisible);
    }

    public override void SetVisible(bool visible)
    {
        if (IsVisible == visible) return;
        if (visible)
        {
            hub.CloseActiveHover();
            // Put back the object that the player is carrying. This may open another drawer, so the other drawers are closed afterwards.
            AreaMapController.Map?.CancelDrag();
            foreach (var other in hub.Drawers)
                if (other != this && other.IsVisible) other.ToggleVisible();
            hub.SlideObjectivesOut();
            AreaMapController.Map?.ChangeOnPressType(_ => SetVisible(false));
        }
        else if (AreaMapController.Map is { LevelCount: > 0 } map) map.ResetOnPressAction();
        IsVisible = visible;
        Slide(visible);
        if (visible)
        {
            Engine.Current.Ui.Focus.MapPanel = Screen;
            InitializeID();
            ShowTab(CurrentTab.Friends);
            InvokeOnUIElementOpen(uiElementType);
            UIElementOpenedInvoke(this, EventArgs.Empty);
            NotificationCenter.Instance.FriendsDrawerOpened.Invoke(new BaseNotificationEventArgs());
        }
        else
        {
            EraseID();
            hub.RestoreObjectives();
            InvokeOnUIElementExit(uiElementType);
            UIElementClosedInvoke(this, EventArgs.Empty);
            NotificationCenter.Instance.FriendsDrawerClosed.Invoke(new BaseNotificationEventArgs());
        }
    }

    void Slide(bool isIn, float seconds = Durations.Slide)
    {
        Object.Active = true;
        var (from, to) = (Screen.VisualOffset.Y, isIn ? 0 : HiddenShift);
        Screen.Animate(seconds, t =>
        {
            Screen.VisualOffset = new(0, from + (to - from) * t);
            // Clicks are ignored while the drawer is moving. Otherwise, the second half of a double click could hit a card that has slid under
            // the pointer, and start a visit.
            Screen.IsInteractive = IsVisible && t >= 1;
            if (t >= 1 && !IsVisible) Object.Active = false;
        }, Ease.Out, channel: nameof(Screen.VisualOffset));
    }

    public override void Exit(bool hidePopupWithShowMainUI = true) => SetVisible(false);
}
