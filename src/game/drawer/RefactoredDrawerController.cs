using Wendmoor.Art;

namespace Wendmoor.Drawer;

/// <summary>The build menu, which slides in from the left. It lists types of objects, grouped by area, and the player can drag them onto the map.</summary>
public sealed partial class RefactoredDrawerController : UIElement, IDrawer
{
    const float Width = 430, RowGap = 12, SubTabHeight = 40;
    const int MaxSubTabs = 3;

    static readonly PanelStyle Board = Theme.Frame with { LowerEdgeHeight = 0 },
        Sheet = new(Fill.Gradient(0xFFFFFF, 0xE6F1FE), 18) { Corners = new(0, 18, 0, 0) };

    PopupBookmark[] tabs = [];
    readonly Button[] subTabs = new Button[MaxSubTabs];
    Element subTabRow = null!;
    RowList<Rotations> list = null!;
    BaseUIController hub = null!;
    DrawerPlan plan = null!;
    HudButton button = null!;
    bool isBlocked;

    public RefactoredDrawerController()
    {
        disableOnEnd = false;
        isFadeClickable = false;
    }

    public override UIElementType uiElementType => UIElementType.shopDrawer;
    public SceneObject SceneObject => Object;
    internal float DragThreshold => plan.DragThreshold;

    internal static RefactoredDrawerController Make(BaseUIController hub)
    {
        var screen = new Element("BuildDrawer", Engine.Current.Ui.Hud)
        {
            Active = false, AnchorMax = Anchor.BottomLeft, Pivot = Anchor.Left, Size = new(Width, 0), VisualOffset = new(-Width - 40, 0),
        };
        var drawer = screen.Add(new RefactoredDrawerController { hub = hub, plan = DrawerPlan.Of(hub) });
        drawer.Build();
        drawer.Initialize(setVisible: false);
        drawer.button = hub.MainScreen.AddButton(HudPlace.BottomLeft, "Build", Theme.Orange, Icons.Hammer, "BUILD", drawer.ToggleVisible);
        ReferenceHolder.Current?.giftSystem?.RegisterTarget(GiftType.Drawer, drawer.button);
        return drawer;
    }

    protected override void Build()
    {
        // The frame extends beyond the screen, so that only its right side has rounded corners.
        new Panel("Frame", Screen, Board).Fill(-30, -10, 0, -10);
        new Label("Title", Screen, Theme.Outlined(28, Theme.Blue.Outline)) { Align = Align.Left }.WithTextKey("BUILD").Pin(Anchor.TopLeft, 250, 48, 22, 8);
        new Button("Close", Screen, Theme.Red) { IsRound = true, Icon = Symbols.Cross, Clicked = ((ISlidingDrawer)this).CloseByButton }
            .Centre(Anchor.TopRight, 44, 44, -34, 33);
        tabs = [.. plan.Tabs.Select((tab, i) => new PopupBookmark($"Tab {i + 1}", Screen, tab.Icon, tab.Name) { Clicked = () => SwitchToTab(i) }
            .Pin(Anchor.TopLeft, 131, 70, 12 + 135 * i, 62))];
        var sheet = new Panel("Sheet", Screen, Sheet).Fill(10, 130, 10, 0);
        subTabRow = new Element("SubTabs", sheet) { Layout = Layout.Row(8) }.FillWidthAtTop(SubTabHeight, 12, 12);
        for (var i = 0; i < subTabs.Length; i++)
        {
            var subTab = i;
            subTabs[i] = new Button($"SubTab {i + 1}", subTabRow) { TextSize = 17, Clicked = () => SwitchToSubtab(subTab) }.Sized(0, SubTabHeight, growFactor: 1);
            new Badge("Badge", subTabs[i]) { Offset = new(-10, 4) };
        }
        list = new RowList<Rotations>("List", sheet, plan.GetRowHeight(tab: 0, subTab: 0), parent => new RefactoredDrawerItem(this, parent),
            (row, type, _) =>
            {
                row.Size = row.Size with { Y = list.RowSize };
                ((RefactoredDrawerItem)row).Initialize(type, ((ShopRoomInfo)type.infos).CurrentLevel, IsNew(type)
                    || InTutorialMode && type.infos.Tag == currentTutorialMachine);
            }, gap: RowGap)
        { EndPadding = 12 };
    }

    /// <summary>Raised when an object from the drawer has been placed on the map.</summary>
    public event EventHandler<ObjectBuiltArgs>? objectBuilt;

    protected override void OnCreated() => NotificationCenter.Instance.ObjectAdded.Notification += HandleObjectAdded;
    protected override void OnDestroyed() => NotificationCenter.Instance.ObjectAdded.Notification -= HandleObjectAdded;

    void HandleObjectAdded(ObjectBuiltEventArgs built) =>
        Listeners.Notify(objectBuilt, (Drawer: this, Built: new ObjectBuiltArgs(built.obj.Tag)), static (listener, args) => listener(args.Drawer, args.Built));

    public void UpdatePrices(UpdateType updateType)
    {
        if (IsVisible) list.RefillVisibleRows();
        ShowBadges();
    }

    // Opening and closing -----------------------------------------------------------------------------------------------------

    public void BlockDrawer(bool block)
    {
        isBlocked = block;
        if (block && IsVisible) ToggleVisible();
    }

    public override void ToggleVisible()
    {
        if (!IsVisible && isBlocked || hub.FindPopup<BuyResourcesPopUp>() is { IsVisible: true }) return;
        if (!IsVisible && AreaMapController.Map?.DraggedObject is { } draggedObject)
        {
            // A player who opens the drawer while carrying an object has changed their mind, so the object is put back first. If it came from the
            // drawer, putting it back usually reopens the drawer.
            draggedObject.CancelDrag();
            if (IsVisible) return;
        }
        hub.SlideObjectivesOut();
        ClickSound.Play();
        SetVisible(!IsVisible);
        hub.CloseActiveHover();
        if (IsVisible)
        {
            foreach (var other in hub.Drawers)
                if (other != this && other.IsVisible) other.ToggleVisible();
            ShowAreaTab();
            Engine.Current.Ui.Focus.MapPanel = Screen;
            NotificationCenter.Instance.DrawerOpened.Invoke(new DrawerOpenedEventArgs());
        }
        else
        {
            RemoveSeenBadges();
            hub.RestoreObjectives();
            NotificationCenter.Instance.DrawerClosed.Invoke(new DrawerClosedEventArgs());
        }
    }

    public override void SetVisible(bool visible)
    {
        if (IsVisible == visible) return;
        IsVisible = visible;
        Object.Active = true;
        var (from, to) = (Screen.VisualOffset.X, visible ? 0 : -Width - 40);
        Screen.Animate(Durations.Slide, t =>
        {
            Screen.VisualOffset = new(from + (to - from) * t, 0);
            // The drawer slides in under the pointer, so it ignores clicks until it has stopped. Otherwise the second half of a double click
            // could take something out.
            Screen.IsInteractive = IsVisible && t >= 1;
            if (t >= 1 && !IsVisible) Object.Active = false;
        }, Ease.Out, channel: nameof(Screen.VisualOffset));
        if (visible)
        {
            InitializeID();
            InvokeOnUIElementOpen(uiElementType);
            UIElementOpenedInvoke(this, EventArgs.Empty);
        }
        else
        {
            EraseID();
            InvokeOnUIElementExit(uiElementType);
            UIElementClosedInvoke(this, EventArgs.Empty);
        }
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (IsVisible) ToggleVisible();
    }
}
