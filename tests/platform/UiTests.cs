using System.Numerics;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Platform.Tests;

public sealed class UiTests : IDisposable
{
    readonly Engine engine = new();
    Ui.Ui Screen => engine.Ui;

    public void Dispose() => engine.Dispose();

    void Step(int count)
    {
        for (var i = 0; i < count; i++) engine.Step();
    }

    void Tap(Element element) => Tap(element.Area.Centre);

    void Tap(Vector2 point)
    {
        engine.Input.MovePointer(Screen.ToPixels(point));
        engine.Input.Press(MouseButton.Left);
        engine.Input.Release(MouseButton.Left);
        Step(2);
    }

    void Drag(Vector2 from, Vector2 to)
    {
        engine.Input.MovePointer(Screen.ToPixels(from));
        engine.Input.Press(MouseButton.Left);
        Step(1);
        for (var i = 1; i <= 8; i++)
        {
            engine.Input.MovePointer(Screen.ToPixels(Vector2.Lerp(from, to, i / 8f)));
            Step(1);
        }
        engine.Input.Release(MouseButton.Left);
        Step(1);
    }

    [Theory]
    [InlineData(1280, 720, 1280, 720)]
    [InlineData(2560, 1080, 1706.67, 720)]
    [InlineData(960, 720, 1280, 960)]
    public void The_canvas_is_never_smaller_than_the_reference_size_and_anchors_hold(int width, int height, float canvasWidth, float canvasHeight)
    {
        Screen.Resize(width, height);
        var corner = new Panel("Corner").Pin(Anchor.BottomRight, 100, 50, -20, -10);
        var filling = new Panel("Filling").Fill(10, 20, 30, 40);
        Assert.Equal(canvasWidth - 120, corner.Area.X, 0.01f);
        Assert.Equal(canvasHeight - 60, corner.Area.Y, 0.01f);
        Assert.Equal(10, filling.Area.X, 0.01f);
        Assert.Equal(canvasWidth - 30, filling.Area.Right, 0.01f);
        Assert.Equal(canvasHeight - 40, filling.Area.Bottom, 0.01f);
    }

    [Fact]
    public void A_picture_that_arrived_while_it_was_hidden_is_drawn_afterwards()
    {
        var picture = new Picture("Room", model: "room").Pin(Anchor.TopLeft, 100, 100);
        var emptyQuadCount = Screen.PrepareQuads().QuadCount;
        picture.Active = false;
        Screen.Pictures.Allocate("room");
        Screen.PrepareQuads();
        picture.Active = true;
        Assert.True(Screen.PrepareQuads().QuadCount > emptyQuadCount);
    }

    [Fact]
    public void A_picture_that_is_still_drawn_keeps_its_place_however_many_others_follow()
    {
        Screen.Pictures.Allocate("room");
        for (var i = 0; i < 200; i++)
        {
            Assert.NotNull(Screen.Pictures.FindOrRequest("room"));
            Screen.Pictures.FindOrRequest($"{i}");
            Screen.Pictures.Allocate($"{i}");
        }
    }

    [Fact]
    public void An_element_that_fails_is_named_in_the_log_and_the_rest_goes_on()
    {
        var log = new List<string>();
        Log.SetAsyncContextListener(line => log.Add(line.Text));
        var clicks = 0;
        var brokenButton = new Button("Broken") { Clicked = () => throw new InvalidOperationException("click") }.Pin(Anchor.TopLeft, 100, 50);
        var soundButton = new Button("Sound") { Clicked = () => clicks++ }.Pin(Anchor.TopLeft, 100, 50, 200);
        _ = new Unpaintable("Picture");
        Tap(brokenButton);
        Tap(soundButton);
        Assert.True(Screen.PrepareQuads().QuadCount > 0);
        Assert.Equal(1, clicks);
        Assert.Collection(log, line => Assert.Contains("click", line), line => Assert.Contains("Unpaintable \"Picture\"", line));
    }

    sealed class Unpaintable(string name) : Element(name)
    {
        protected override void Paint(Painter painter) => throw new InvalidOperationException("paint");
    }

    [Fact]
    public void Rows_share_the_remaining_space_and_columns_follow_the_length_of_their_texts()
    {
        var row = new Element("Row") { Layout = Layout.Row(gap: 10, padding: 5) }.Pin(Anchor.TopLeft, 300, 50);
        var fixedElement = new Element("Fixed", row).Sized(80, 20);
        var growingElement = new Element("Growing", row).Sized(10, 20, growFactor: 1);
        Assert.Equal(new Rect(5, 15, 80, 20), fixedElement.Area);
        Assert.Equal(new Rect(95, 15, 200, 20), growingElement.Area);

        var column = new Element("Column") { Layout = Layout.Column(gap: 4), AutoSize = AutoSize.Height }.Pin(Anchor.TopLeft, 200, 0);
        var text = new Label("Text", column) { Wraps = true, Text = "short" }.FillColumnWidth();
        var elementBelow = new Element("Below", column).Sized(20, 20);
        var initialTop = elementBelow.Area.Y;
        text.Text = "A text that is long enough to take several lines within two hundred units of width.";
        Assert.True(elementBelow.Area.Y > initialTop + 20);
        Assert.Equal(elementBelow.Area.Bottom, column.Area.Bottom, 0.01f);
    }

    [Fact]
    public void A_tap_reaches_only_the_topmost_element_that_reacts()
    {
        var taps = new List<string>();
        var lowerButton = new Button("Lower") { Clicked = () => taps.Add("lower") }.Pin(Anchor.TopLeft, 200, 100);
        lowerButton.Clicked = () => taps.Add("lower again");
        var cover = new Panel("Cover").Pin(Anchor.TopLeft, 100, 100);
        Tap(new Vector2(50, 50));
        Tap(new Vector2(150, 50));
        cover.Destroy();
        lowerButton.IsDisabled = true;
        lowerButton.ClickedWhileDisabled = () => taps.Add("why");
        Tap(new Vector2(50, 50));
        lowerButton.IsInteractive = false;
        Tap(new Vector2(50, 50));
        Assert.Equal(["lower again", "why"], taps);
        Assert.True(Screen.IsOverInterface(new Vector2(50, 50)));
        Assert.False(Screen.IsOverInterface(new Vector2(500, 500)));
    }

    [Fact]
    public void Pressable_elements_react_up_to_their_edges_and_change_the_pointer()
    {
        var taps = 0;
        var tile = new Panel("Tile").Pin(Anchor.TopLeft, 100, 100);
        var button = new Button("Choose", tile) { Colours = null, Clicked = () => taps++ }.Fill();
        (PointerShape, bool) HoverAt(float x)
        {
            engine.Input.MovePointer(new Vector2(x, 50));
            Step(10);
            return (Screen.Pointer.Shape, tile.PointerScale > 1);
        }
        Assert.Equal((PointerShape.Hand, true), HoverAt(99));
        engine.Input.Press(MouseButton.Left);
        Step(5);
        Assert.True(tile.PointerScale < 1);
        engine.Input.Release(MouseButton.Left);
        Step(1);
        Assert.Equal(1, taps);
        Assert.Equal((PointerShape.Arrow, false), HoverAt(150));
        button.IsDisabled = true;
        Assert.Equal((PointerShape.Arrow, false), HoverAt(50));
    }

    [Fact]
    public void A_press_that_leaves_the_button_is_not_a_tap()
    {
        var taps = 0;
        new Button("Button") { Clicked = () => taps++ }.Pin(Anchor.TopLeft, 100, 100);
        Drag(new Vector2(50, 50), new Vector2(400, 50));
        Assert.Equal(0, taps);

        // A press that ends because the window loses the focus isn't a tap either.
        engine.Input.MovePointer(new Vector2(50, 50));
        engine.Input.Press(MouseButton.Left);
        Step(1);
        engine.Input.ReleaseAll();
        Step(1);
        Assert.Equal(0, taps);
    }

    [Theory]
    [InlineData("Finish 2", null, null, 1)]
    [InlineData("Finish 5", null, null, 0)]
    [InlineData("Finish 2", "work", "the next in the queue", 0)]
    [InlineData("Finish 1", "work", "work", 1)]
    public void A_press_buys_only_what_was_offered_when_it_began(string text, string? offerBefore, string? offer, int expected)
    {
        var taps = 0;
        var button = new Button("Finish") { Text = "Finish 2", Offer = offerBefore, HasMisclickProtection = true, Clicked = () => taps++ }.Pin(Anchor.TopLeft, 100, 100);
        Step(15);
        engine.Input.MovePointer(new Vector2(50, 50));
        engine.Input.Press(MouseButton.Left);
        Step(1);
        button.Text = text;
        button.Offer = offer;
        engine.Input.Release(MouseButton.Left);
        Step(1);
        Assert.Equal(expected, taps);
        Step(15);
        // A key takes effect when it is pressed, not when it is released, so the offer can't change in between.
        KeyboardNavigation.Press(button);
        Assert.Equal(expected + 1, taps);
    }

    [Theory]
    [InlineData(0, 5, 0)]
    [InlineData(0, 15, 1)]
    [InlineData(0.6f, 1, 0)]
    [InlineData(0.6f, 2, 1)]
    public void A_press_buys_only_what_the_player_has_had_time_to_notice(float secondsPerFrame, int steps, int expected)
    {
        var purchaseCount = 0;
        var closeCount = 0;
        var panel = new Panel("Panel") { Active = false }.Fill();
        new Button("Finish", panel) { HasMisclickProtection = true, Clicked = () => purchaseCount++ }.Pin(Anchor.TopLeft, 100, 100);
        new Button("Close", panel) { Clicked = () => closeCount++ }.Pin(Anchor.TopRight, 100, 100);
        engine.Input.IgnoreNextDoubleClick();
        panel.Active = true;
        for (var i = 0; i < steps; i++)
        {
            if (secondsPerFrame > 0)
            {
                engine.Input.AddSkippedTime(secondsPerFrame);
                engine.BeginDraw(secondsPerFrame);
            }
            Step(1);
        }
        Tap(new Vector2(50, 50));
        Assert.Equal(expected, purchaseCount);
        Tap(new Vector2(1230, 50));
        Assert.Equal(1, closeCount);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(true, 20)]  // an unsteady hand holds the second press
    [InlineData(false, 20)]
    public void A_double_click_buys_nothing_that_the_first_click_has_made_appear(bool costsDiamonds, int stepsHeld)
    {
        var purchaseCount = 0;
        var nextButton = new Button("Next for 4") { HasMisclickProtection = costsDiamonds, Active = false, Clicked = () => purchaseCount++ }.Pin(Anchor.TopLeft, 100, 100);
        var collectButton = new Button("Collect").Pin(Anchor.TopLeft, 100, 100);
        collectButton.Clicked = () =>
        {
            engine.Input.IgnoreNextDoubleClick();
            collectButton.Active = false;
            nextButton.Active = true;
        };
        Tap(new Vector2(50, 50));
        engine.Input.Press(MouseButton.Left);
        Step(stepsHeld);
        engine.Input.Release(MouseButton.Left);
        Step(2);
        Assert.Equal(0, purchaseCount);
        Step(15);
        Tap(new Vector2(50, 50));
        Assert.Equal(1, purchaseCount);
    }

    [Fact]
    public void A_double_click_that_disables_a_button_doesnt_ask_why_it_is_disabled()
    {
        var questionCount = 0;
        var button = new Button("Take") { ClickedWhileDisabled = () => questionCount++ }.Pin(Anchor.TopLeft, 100, 100);
        button.Clicked = () => button.IsDisabled = true;
        Tap(new Vector2(50, 50));
        Tap(new Vector2(50, 50));
        Assert.Equal((true, 0), (button.IsDisabled, questionCount));
        Step(15);
        Tap(new Vector2(50, 50));
        Assert.Equal(1, questionCount);
    }

    [Fact]
    public void Enter_also_buys_only_what_the_player_has_had_time_to_notice()
    {
        var purchaseCount = 0;
        new Button("Finish") { HasMisclickProtection = true, Clicked = () => purchaseCount++ }.Pin(Anchor.TopLeft, 100, 100);
        PressKeys(Key.Tab);
        Step(30);
        engine.Input.BeginReactionTime();
        PressKeys(Key.Enter);
        Assert.Equal(0, purchaseCount);
        Step(15);
        PressKeys(Key.Enter);
        Assert.Equal(1, purchaseCount);
    }

    [Fact]
    public void The_click_that_brings_the_window_to_the_front_buys_nothing()
    {
        var purchaseCount = 0;
        new Button("Finish") { HasMisclickProtection = true, Clicked = () => purchaseCount++ }.Pin(Anchor.TopLeft, 100, 100);
        engine.IsInForeground = false;
        Step(15);
        engine.IsInForeground = true;
        Tap(new Vector2(50, 50));
        Step(7);
        // This is the second half of a slow double click.
        Tap(new Vector2(50, 50));
        Assert.Equal(0, purchaseCount);
        Step(15);
        Tap(new Vector2(50, 50));
        Assert.Equal(1, purchaseCount);
    }

    [Fact]
    public void A_long_list_creates_only_visible_rows_and_can_be_scrolled_and_tapped()
    {
        var createdRows = 0;
        var tappedRow = -1;
        var list = new RowList<int>("List", parent: null, rowSize: 50,
            parent => { createdRows++; return new Button("Row", parent).FillWidthAtTop(50); },
            (row, item, _) => { row.Name = $"Row {item}"; ((Button)row).Clicked = () => tappedRow = item; }).Pin(Anchor.TopLeft, 200, 300);
        list.Items = [.. Enumerable.Range(0, 1000)];
        Step(1);
        Tap(Screen.Find("Row 2")!);
        Assert.Equal(2, tappedRow);

        tappedRow = -1;
        Drag(new Vector2(100, 250), new Vector2(100, 50));
        Assert.Equal(-1, tappedRow);
        Assert.InRange(list.ScrollPosition, 150, 260);
        // The list is still moving after the drag. Setting its position stops it.
        list.ScrollPosition = 40;
        Step(10);
        Assert.Equal(40, list.ScrollPosition);
        // A part of this row can be seen at the bottom.
        Assert.NotNull(Screen.Find("Row 5"));
        list.NormalisedPosition = 1;
        Assert.NotNull(Screen.Find("Row 999"));
        Assert.Null(Screen.Find("Row 2"));
        Assert.InRange(createdRows, 5, 9);
        Assert.True(list.ScrollUntil(() => Screen.Find("Row 500") is not null));
        var lastScroll = list.ScrollPosition;
        Assert.False(list.ScrollUntil(() => Screen.Find("Row 1000") is not null));
        Assert.Equal(lastScroll, list.ScrollPosition);
        list.NormalisedPosition = 1;

        list.Items = [.. Enumerable.Range(0, 20)];
        Step(30);
        Assert.NotNull(Screen.Find("Row 19"));
        Assert.Equal(list.ScrollRange, list.ScrollPosition, 0.6f);
        list.Size = new(200, 500);
        Step(30);
        Assert.Equal(list.ScrollRange, list.ScrollPosition, 0.6f);
    }

    [Fact]
    public void Tab_goes_through_a_list_from_top_to_bottom_after_it_was_refilled_or_scrolled()
    {
        var list = new RowList<int>("List", parent: null, rowSize: 50, parent => new Button("Row", parent).FillWidthAtTop(50), (row, item, _) => row.Name = $"Row {item}")
            .Pin(Anchor.TopLeft, 200, 300);
        list.Items = [.. Enumerable.Range(0, 20)];
        Step(1);
        PressKeys(Key.Tab, Key.Tab);
        Assert.Equal("Row 1", FocusedName);
        // If the list changes now, Enter must not choose another row.
        list.Items = [.. Enumerable.Range(-1, 30)];
        Step(1);
        Assert.Equal("Row 1", FocusedName);
        PressKeys(Key.Tab);
        Assert.Equal("Row 2", FocusedName);
        list.Items = [.. list.Items.Where(static item => item != 2)];
        Step(1);
        Assert.Equal("Row 3", FocusedName);
        Screen.Focus.HideRing();
        foreach (var scroll in (float[])[1000, 900])
        {
            list.ScrollPosition = scroll;
            Step(1);
        }
        PressKeys(Key.Tab);
        var firstRow = int.Parse(FocusedName![4..]);
        PressKeys(Key.Tab, Key.Tab);
        Assert.Equal($"Row {firstRow + 2}", FocusedName);
    }

    [Theory]
    [InlineData(0, "Row 2")]
    [InlineData(100, null)]
    public void A_click_counts_only_for_the_item_that_was_pressed(int firstItemAfterChange, string? clickedRow)
    {
        string? clicked = null;
        var list = new RowList<int>("List", parent: null, rowSize: 50, parent => new Button("Row", parent).FillWidthAtTop(50),
            (row, item, _) => ((Button)row).Clicked = () => clicked = $"Row {item}").Pin(Anchor.TopLeft, 200, 300);
        list.Items = [.. Enumerable.Range(0, 5)];
        engine.Input.MovePointer(Screen.ToPixels(new Vector2(100, 150)));
        engine.Input.Press(MouseButton.Left);
        Step(1);
        list.Items = [.. Enumerable.Range(firstItemAfterChange, 5)];
        Step(1);
        engine.Input.Release(MouseButton.Left);
        Step(1);
        Assert.Equal(clickedRow, clicked);
    }

    [Fact]
    public void Tab_finds_a_list_that_shows_more_rows_since_the_window_was_resized()
    {
        new RowList<int>("List", parent: null, rowSize: 50, parent => new Button("Row", parent).FillWidthAtTop(50), static (_, _, _) => { }).Fill().Items =
            [.. Enumerable.Range(0, 100)];
        Step(1);
        Screen.Resize(900, 1000);
        PressKeys(Key.Tab);
        Assert.Equal("Row", FocusedName);
    }

    // On a slow machine, the player may drag the list and let go of it between two frames.
    [Theory]
    [InlineData(15, 0, 1)]
    [InlineData(120, 0, 0)]
    [InlineData(120, 94, 0)]    // ends over the scroll bar, but still drags the content
    public void A_quick_swipe_moves_a_list_and_clicks_nothing_in_it(float distance, float shift, int clicks)
    {
        var clickCount = 0;
        var list = new ScrollView("List").Pin(Anchor.TopLeft, 200, 300);
        list.Content.Size = new(200, 3000);
        new Button("Card", list.Content) { Clicked = () => clickCount++ }.FillWidthAtTop(280);
        engine.Input.MovePointer(new Vector2(100, 200));
        engine.Input.Press(MouseButton.Left);
        Step(1);
        engine.Input.MovePointer(new Vector2(100 + shift, 200 - distance));
        engine.Input.Release(MouseButton.Left);
        Step(1);
        Assert.Equal((clicks, clicks == 0), (clickCount, list.ScrollPosition >= distance));
    }

    // The list scrolls down when the scroll bar is dragged down, or when the content is dragged up.
    [Theory]
    [InlineData(194, 250, true)]
    [InlineData(194, 60, false)]
    [InlineData(100, 60, true)]
    public void A_list_follows_its_scroll_bar_and_its_content(float x, float to, bool isScrolled)
    {
        var list = new ScrollView("List").Pin(Anchor.TopLeft, 200, 300);
        list.Content.Size = new(200, 3000);
        Drag(new Vector2(x, 150), new Vector2(x, to));
        Assert.Equal(isScrolled, list.ScrollPosition > 0);
        if (x < 190) return;
        // Dragging the bar as far as it goes scrolls the list to its end.
        Drag(new Vector2(x, 20), new Vector2(x, 299));
        Assert.Equal(list.ScrollRange, list.ScrollPosition, 0.1f);
    }

    [Fact]
    public void A_list_that_is_locked_while_it_is_dragged_stays_where_the_program_sets_it()
    {
        var list = new ScrollView("List").Pin(Anchor.TopLeft, 200, 300);
        list.Content.Size = new(200, 3000);
        engine.Input.MovePointer(new Vector2(100, 250));
        engine.Input.Press(MouseButton.Left);
        for (var y = 230; y > 50; y -= 20)
        {
            engine.Input.MovePointer(new Vector2(100, y));
            Step(1);
            if (y == 150)
            {
                list.IsLocked = true;
                list.ScrollPosition = 700;
            }
        }
        engine.Input.Release(MouseButton.Left);
        Step(30);
        Assert.Equal(700, list.ScrollPosition);
    }

    [Fact]
    public void Arrow_keys_prefer_the_next_button_of_a_column_to_the_map_behind_it()
    {
        var column = new Element("Column", Screen.Hud) { Layout = Layout.Column(gap: 200) }.Pin(Anchor.TopLeft, 100, 400);
        new Button("Goals", column).Sized(100, 50);
        new Button("Boosters", column).Sized(100, 50);
        new Button("Event stand", Screen.WorldLayer).Pin(Anchor.TopLeft, 100, 50, 0, 100);
        PressKeys(Key.Tab, Key.Down);
        Assert.Equal("Boosters", FocusedName);
    }

    [Fact]
    public void Keys_reach_every_element_and_type_into_fields()
    {
        var taps = new List<string>();
        new Button("One") { Clicked = () => taps.Add("one") }.Pin(Anchor.TopLeft, 100, 50);
        new Button("Two") { Clicked = () => taps.Add("two") }.Pin(Anchor.TopLeft, 100, 50, 0, 200);
        var field = new TextField("Name").Pin(Anchor.TopLeft, 200, 48, 300, 0);
        PressKeys(Key.Tab, Key.Down, Key.Enter);
        Assert.Equal(["two"], taps);

        PressKeys(Key.Tab);
        engine.Input.Type("Wéndmoor🙂");
        PressKeys(Key.Backspace, Key.Backspace, Key.Home, Key.Delete);
        Assert.Equal("éndmoo", field.Text);
        Assert.True(Screen.Focus.HandleEscape());
        Assert.False(Screen.Focus.HandleEscape());

        // When a popup opens, the keyboard focus moves into it, but never to an expensive button.
        taps.Clear();
        PressKeys(Key.Tab);
        var popup = new Panel("Popup", Screen.Popups).Pin(Anchor.Middle, 300, 200);
        new Button("Dear", popup) { HasMisclickProtection = true, Clicked = () => taps.Add("dear") }.Pin(Anchor.Top, 100, 50);
        new Button("Three", popup) { Clicked = () => taps.Add("three") }.Pin(Anchor.Middle, 100, 50);
        Screen.Focus.AddScope(popup);
        PressKeys(Key.Enter);
        Assert.Equal(["three"], taps);

        // When another popup replaces the first one, the focus moves to the main button of the new popup, not to the button in the same place.
        popup.Destroy();
        popup = new Panel("Next", Screen.Popups).Pin(Anchor.Middle, 300, 200);
        new Button("Send home", popup).Pin(Anchor.Middle, 100, 50);
        var mainButton = new Button("Main", popup) { IsDefaultFocus = true }.Pin(Anchor.Top, 100, 50);
        Screen.Focus.AddScope(popup);
        Step(1);
        Assert.Equal(mainButton, Screen.Focus.Element);
        popup.Destroy();
        Assert.Null(Screen.Focus.Scope);

        // The focus returns to where it was before the popups opened. Once a menu has slid in, the focus moves into the menu, and when the menu
        // closes, the focus returns again.
        Step(1);
        var previousElement = Screen.Focus.Element;
        Assert.NotNull(previousElement);
        var menu = new Panel("Menu", Screen.Hud) { IsInteractive = false }.Pin(Anchor.Left, 300, 200);
        new Button("Paid", menu) { HasMisclickProtection = true }.Pin(Anchor.Top, 100, 50);
        var fourthButton = new Button("Four", menu).Pin(Anchor.Middle, 100, 50);
        Screen.Focus.MapPanel = menu;
        PressKeys(Key.Enter, Key.Tab);
        Assert.Equal(previousElement, Screen.Focus.Element);
        menu.IsInteractive = true;
        Step(1);
        Assert.Equal(fourthButton, Screen.Focus.Element);
        menu.FadeOut();
        Step(1);
        Assert.Equal(previousElement, Screen.Focus.Element);

        // While the focused button is covered, it receives no keys, so that they are free for whatever covers it.
        var sheet = new Panel("Sheet", Screen.Toasts).Fill();
        Step(1);
        Assert.False(Screen.Focus.TakesKeys);
        sheet.Destroy();
        Step(1);
        Assert.True(Screen.Focus.TakesKeys);

        // If the player clicks a text field afterwards, the field receives the keys, not the button that was covered.
        sheet = new Panel("Another sheet", Screen.Toasts).Fill();
        Step(1);
        Screen.Focus.HideRing();
        sheet.Destroy();
        Tap(field);
        engine.Input.Type("s");
        PressKeys(Key.Backspace, Key.Backspace);
        Assert.Equal("éndmo", field.Text);
    }

    [Theory]
    [InlineData("", "12345678901", "12345678")]
    [InlineData("Käse", " & Brot", "Käse & B")]
    [InlineData("Hotel 1", "🙂", "Hotel 1")]
    [InlineData("Hotel ", "🙂", "Hotel 🙂")]
    [InlineData("Hotel C", "e\u0301", "Hotel C")]
    public void A_text_field_accepts_whole_letters_up_to_its_limit(string before, string typed, string after)
    {
        var field = new TextField("Name") { MaxLength = 8, Text = before }.Pin(Anchor.TopLeft, 300, 48);
        PressKeys(Key.Tab, Key.End);
        engine.Input.Type(typed);
        Step(1);
        Assert.Equal(after, field.Text);
        Assert.Equal(after, new TextField("Copy") { MaxLength = 8, Text = before + typed }.Text);
    }

    [Fact]
    public void Selected_text_in_a_field_can_be_replaced_copied_and_pasted()
    {
        var field = new TextField("Name") { MaxLength = 8, Text = "Wendmoor" }.Pin(Anchor.TopLeft, 300, 48);
        PressKeys(Key.Tab, Key.End);
        HoldAndPress(Key.Shift, Key.Left, Key.Left);
        HoldAndPress(Key.Control, Key.C);
        engine.Input.Type("st");
        Step(1);
        Assert.Equal("Wendmost", field.Text);
        HoldAndPress(Key.Control, Key.A, Key.X);
        Assert.Equal("", field.Text);
        HoldAndPress(Key.Control, Key.V, Key.V);
        Assert.Equal("Wendmost", field.Text);
        engine.Input.ReportKeyRepeat(Key.Backspace);
        Step(2);
        Assert.Equal("Wendmos", field.Text);

        void HoldAndPress(Key heldKey, params Key[] keys)
        {
            engine.Input.Press(heldKey);
            PressKeys(keys);
            engine.Input.Release(heldKey);
            Step(1);
        }
    }

    [Fact]
    public void Escape_first_ends_typing_and_then_closes_the_popup()
    {
        var popup = new Panel("Popup", Screen.Popups).Pin(Anchor.Middle, 300, 200);
        new TextField("Code", popup) { Text = "A1B2" }.Pin(Anchor.Middle, 200, 48);
        Screen.Focus.AddScope(popup);
        PressKeys(Key.Down);
        Assert.IsType<TextField>(Screen.Focus.Element);
        Assert.True(Screen.Focus.HandleEscape());
        Step(2);
        Assert.False(Screen.Focus.HandleEscape());
    }

    [Fact]
    public void Letters_dont_overtake_the_keys_before_them()
    {
        var field = new TextField("Name") { MaxLength = 8, Text = "Wendmoor" }.Pin(Anchor.TopLeft, 300, 48);
        PressKeys(Key.Tab, Key.End);
        foreach (var typed in (string[])["", "", "", "s", "t", "", "y"])
        {
            if (typed.Length == 0)
            {
                engine.Input.Press(Key.Backspace);
                engine.Input.Release(Key.Backspace);
            }
            engine.Input.Type(typed);
        }
        Step(12);
        Assert.Equal("Wendmsy", field.Text);
        Assert.False(engine.Input.IsPlayerActive);
    }

    [Fact]
    public void A_click_puts_the_caret_between_whole_letters()
    {
        var field = new TextField("Name") { Text = "e\u0301\u0323ndmoor" }.Pin(Anchor.TopLeft, 300, 48);
        var width = new TextBlock("e\u0301\u0323", Theme.Body(18)).Width;
        Tap(field.Area.TopLeft + new Vector2(14 + width, 24));
        engine.Input.Type("x");
        Step(1);
        Assert.Equal("e\u0301\u0323xndmoor", field.Text);
    }

    [Fact]
    public void A_drag_selects_the_same_letters_in_a_scrolled_field()
    {
        var field = new TextField("Line") { Text = new string('n', 90) }.Pin(Anchor.TopLeft, 300, 48);
        PressKeys(Key.Tab, Key.End);
        Drag(new Vector2(200, 24), new Vector2(150, 24));
        engine.Input.Type("x");
        Step(1);
        Assert.InRange(field.Text.Length, 80, 89);
    }

    [Fact]
    public void The_caret_stays_in_place_if_a_typed_letter_is_refused()
    {
        var field = new TextField("Name") { Text = "StMary" }.Pin(Anchor.TopLeft, 300, 48);
        field.Changed = text => field.Text = text.Replace(".", "");
        PressKeys(Key.Tab, Key.Home, Key.Right, Key.Right);
        engine.Input.Type(".");
        Step(1);
        engine.Input.Type(" ");
        Step(1);
        Assert.Equal("St Mary", field.Text);
    }

    [Fact]
    public void Holding_Enter_finishes_no_field_that_it_has_opened()
    {
        var enterCount = 0;
        var field = new TextField("Code") { EnterPressed = () => enterCount++ }.Pin(Anchor.TopLeft, 300, 48);
        engine.Input.Press(Key.Enter);
        Step(1);
        Screen.Focus.SetElement(field);
        engine.Input.ReportKeyRepeat(Key.Enter);
        Step(2);
        Assert.Equal((0, field), (enterCount, Screen.Focus.Element));
    }

    // On a slow machine, all keys of a shortcut may be released before the next frame.
    [Fact]
    public void A_shortcut_works_even_if_its_keys_are_released_at_once()
    {
        var field = new TextField("Name") { Text = "Wendmoor" }.Pin(Anchor.TopLeft, 300, 48);
        PressKeys(Key.Tab);
        engine.Input.Press(Key.Control);
        Step(1);
        engine.Input.Press(Key.A);
        engine.Input.Release(Key.A);
        engine.Input.Release(Key.Control);
        Step(2);
        Assert.False(engine.Input.IsHeld(Key.Control));
        engine.Input.Type("Home");
        Step(1);
        Assert.Equal("Home", field.Text);
    }

    [Fact]
    public void The_focus_ring_waits_for_the_main_button_of_a_panel()
    {
        var mapButton = new Button("Room", Screen.WorldLayer).Pin(Anchor.TopLeft, 80, 80, 300, 300);
        var closingPopup = new Panel("Closing", Screen.Popups).Pin(Anchor.Middle, 300, 200);
        PressKeys(Key.Tab);
        var panel = new Panel("Panel").Pin(Anchor.Middle, 400, 400);
        new Button("Info", panel).Pin(Anchor.TopRight, 44, 44);
        new Button("Medicine", panel) { IsDefaultFocus = true }.Pin(Anchor.Middle, 100, 50);
        Screen.Focus.MapPanel = panel;
        Step(3);
        Assert.Equal(mapButton, Screen.Focus.Element);
        closingPopup.Destroy();
        Step(1);
        Assert.Equal("Medicine", FocusedName);
    }

    [Fact]
    public void The_focus_ring_returns_to_its_place_on_the_map_and_after_a_panel()
    {
        new Button("Build").Pin(Anchor.TopLeft, 100, 50);
        new Button("Friends").Pin(Anchor.TopLeft, 100, 50, 200, 0);
        var ward = AddButtonToMap("Ward", 600);
        var parcel = AddButtonToMap("Parcel", 300);

        // The M key switches between the map and the buttons. In both places, the focus returns to the element that had it last.
        PressKeys(Key.M);
        Assert.Equal("Ward", FocusedName);
        PressKeys(Key.Left, Key.M, Key.Tab, Key.M);
        Assert.Equal("Parcel", FocusedName);
        PressKeys(Key.M);
        Assert.Equal("Friends", FocusedName);
        PressKeys(Key.M);

        // If the focused element disappears from the map, a new element in its place gets the focus. If there is none, Tab chooses the element on
        // the map that is nearest to the middle of the screen.
        var (popup, answer) = OpenQuestion();
        parcel.Destroy();
        var room = AddButtonToMap("Room", 310);
        popup.Destroy();
        Step(1);
        Assert.Equal("Room", FocusedName);
        room.Destroy();
        Step(1);
        Assert.Null(FocusedName);
        PressKeys(Key.Tab);
        Assert.Equal("Ward", FocusedName);
        var garden = AddButtonToMap("Garden", 500);
        ward.Offset = new Vector2(-500, 300);
        Step(1);
        Assert.Null(FocusedName);
        PressKeys(Key.Tab);
        Assert.Equal("Garden", FocusedName);

        // If the rows of a list are replaced, the focus moves to the new row in the same place. When the popup closes, the focus returns to the
        // list, and when the panel with the list closes, the focus returns to the map.
        var drawer = new Panel("Drawer").Pin(Anchor.Right, 300, 400);
        var rows = CreateRows();
        Screen.Focus.MapPanel = drawer;
        Step(1);
        PressKeys(Key.Down);
        Assert.Equal("Row 1", FocusedName);
        rows.ForEach(static row => row.Destroy());
        rows = CreateRows();
        Step(1);
        Assert.Equal(rows[1], Screen.Focus.Element);
        (popup, answer) = OpenQuestion();
        answer.Destroy();
        Step(1);
        Assert.Null(FocusedName);
        popup.Destroy();
        Step(1);
        Assert.Contains(Screen.Focus.Element, rows);
        drawer.Destroy();
        Step(1);
        Assert.Equal("Garden", FocusedName);

        // After a click on the empty map, no element has the focus. Tab then chooses the first element, wherever the focus was before.
        garden.Destroy();
        Tap(new Vector2(900, 600));
        AddButtonToMap("Land", 500);
        popup = new Panel("Popup", Screen.Popups).Pin(Anchor.Middle, 300, 200);
        new Button("Answer", popup).Pin(Anchor.Middle, 100, 50);
        Screen.Focus.AddScope(popup);
        Step(1);
        Assert.Null(FocusedName);
        PressKeys(Key.Right);
        Assert.Equal("Answer", FocusedName);
        popup.Destroy();
        Step(1);
        Assert.Null(FocusedName);
        PressKeys(Key.Tab);
        Assert.Equal("Build", FocusedName);

        Button AddButtonToMap(string name, float x) => new Button(name, Screen.WorldLayer).Pin(Anchor.TopLeft, 80, 80, x, 300);
        (Panel, Button) OpenQuestion()
        {
            var popup = new Panel("Popup", Screen.Popups).Pin(Anchor.Middle, 300, 200);
            var answer = new Button("Answer", popup).Pin(Anchor.Middle, 100, 50);
            Screen.Focus.AddScope(popup);
            Step(1);
            Assert.Equal("Answer", FocusedName);
            return (popup, answer);
        }

        List<Button> CreateRows() => [.. Enumerable.Range(0, 3).Select(i => new Button($"Row {i}", drawer).Pin(Anchor.Top, 100, 50, 0, 60 * i))];
    }

    [Fact]
    public void After_a_second_popup_the_focus_returns_to_its_place_in_the_first_one()
    {
        new Button("Quests").Pin(Anchor.TopLeft, 100, 50);
        PressKeys(Key.Tab);
        var quests = new Panel("Popup", Screen.Popups).Pin(Anchor.Middle, 500, 400);
        new Button("Close", quests).Pin(Anchor.TopRight, 44, 44);
        var list = new ScrollView("List", quests).Pin(Anchor.Bottom, 400, 300);
        list.Content.Size = new(400, 400);
        var tasks = CreateTasks();
        Screen.Focus.AddScope(quests);
        Step(1);
        PressKeys(Key.Tab, Key.Tab);
        foreach (var (isRefilledBefore, isRefilledAfterwards) in ((bool, bool)[])[(false, false), (true, false), (false, true)])
        {
            Assert.Equal(tasks[1], Screen.Focus.Element);
            // The list is still scrolling while the second popup opens.
            list.ScrollTo(60 - list.ScrollPosition);
            var question = new Panel("Question", Screen.Popups) { IsInteractive = false }.Pin(Anchor.Middle, 400, 300);
            new Button("No", question).Pin(Anchor.Middle, 100, 50);
            Screen.Focus.AddScope(question);
            Step(30);
            question.IsInteractive = true;
            Step(1);
            Assert.Equal("No", FocusedName);
            if (isRefilledBefore) RefillTasks();
            // While the second popup fades out, it still covers the list.
            Screen.Focus.RemoveScope(question);
            Step(1);
            if (isRefilledAfterwards) RefillTasks();
            Step(1);
            question.Destroy();
            Step(1);
        }
        Assert.Equal(tasks[1], Screen.Focus.Element);

        void RefillTasks()
        {
            tasks.ForEach(static task => task.Destroy());
            tasks = CreateTasks();
        }

        List<Button> CreateTasks() => [.. Enumerable.Range(0, 3).Select(i => new Button($"Task {i}", list.Content).Pin(Anchor.Top, 100, 50, 0, 80 * i))];
    }

    [Theory, InlineData(false), InlineData(true)]
    public void After_a_second_popup_the_focus_does_not_move_from_an_expensive_button_to_its_neighbour(bool isGone)
    {
        var patient = new Panel("Patient", Screen.Popups).Pin(Anchor.Middle, 500, 400);
        new Button("Make", patient).Pin(Anchor.TopRight, 100, 50);
        new Button("Send home", patient).Pin(Anchor.BottomRight, 100, 50, -110);
        var cure = new Button("Cure", patient) { HasMisclickProtection = true }.Pin(Anchor.BottomRight, 100, 50);
        Screen.Focus.AddScope(patient);
        PressKeys(Key.Tab, Key.Down);
        Assert.Equal(cure, Screen.Focus.Element);
        var offer = new Panel("Offer", Screen.Popups).Pin(Anchor.Middle, 400, 300);
        new Button("Ask friends", offer).Pin(Anchor.Middle, 100, 50);
        Screen.Focus.AddScope(offer);
        Step(1);
        Assert.Equal("Ask friends", FocusedName);
        cure.Active = !isGone;
        Screen.Focus.RemoveScope(offer);
        offer.Destroy();
        Step(1);
        Assert.Equal("Make", FocusedName);
    }

    [Fact]
    public void The_focus_begins_at_the_first_button_when_a_popup_opens_again()
    {
        var shop = new Panel("Shop", Screen.Popups).Pin(Anchor.Middle, 500, 400);
        new Button("Diamonds", shop).Pin(Anchor.Top, 100, 50, 0, 80);
        Screen.Focus.AddScope(shop);
        var till = new Panel("Till", Screen.Popups).Pin(Anchor.Middle, 400, 300);
        new Button("Leave", till).Pin(Anchor.Left, 100, 50);
        new Button("Pay", till).Pin(Anchor.Right, 100, 50);
        Screen.Focus.AddScope(till);
        PressKeys(Key.Right, Key.Right);
        Assert.Equal("Pay", FocusedName);
        // The popup fades out before it is gone.
        Screen.Focus.RemoveScope(till);
        Step(1);
        till.Active = false;
        Step(1);
        Assert.Equal("Diamonds", FocusedName);
        till.Active = true;
        Screen.Focus.AddScope(till);
        Step(1);
        // Otherwise, pressing Enter once too often would pay again.
        Assert.Equal("Leave", FocusedName);
    }

    [Fact]
    public void A_popup_that_opens_at_a_certain_row_stays_there_for_keyboard_players()
    {
        new Button("Buy coins").Pin(Anchor.TopLeft, 100, 50);
        PressKeys(Key.Tab);
        var shop = new Panel("Shop", Screen.Popups).Pin(Anchor.Middle, 300, 300);
        var shelves = new ScrollView("Shelves", shop).Fill();
        shelves.Content.Size = new(300, 1000);
        for (var i = 0; i < 10; i++) new Button($"Shelf {i}", shelves.Content).Pin(Anchor.TopLeft, 100, 50, 0, i * 100 + 25);
        shelves.ScrollPosition = 500;
        Screen.Focus.AddScope(shop);
        Step(30);
        Assert.Equal(("Shelf 5", 500), (FocusedName, shelves.ScrollPosition));
    }

    [Fact]
    public void Arrow_keys_scroll_a_list_without_buttons()
    {
        var popup = new Panel("Popup", Screen.Popups).Pin(Anchor.Middle, 300, 300);
        var medals = new ScrollView("Medals", popup).Fill();
        medals.Content.Size = new(300, 400);
        new Button("Close", popup).Pin(Anchor.TopRight, 44, 44);
        Screen.Focus.AddScope(popup);
        PressKeys(Key.Tab, Key.Down);
        Step(30);
        Assert.Equal(("Close", 100), (FocusedName, medals.ScrollPosition));
        PressKeys(Key.Up);
        Step(30);
        Assert.Equal(0, medals.ScrollPosition);

        // Enter only presses what the player can see.
        var clickCount = 0;
        new Button("Collect", medals.Content) { Clicked = () => clickCount++ }.Pin(Anchor.TopLeft, 100, 50);
        PressKeys(Key.Left, Key.Down);
        Step(30);
        PressKeys(Key.Enter);
        Step(30);
        Assert.Equal((0, 0), (clickCount, medals.ScrollPosition));
        PressKeys(Key.Enter);
        Assert.Equal(1, clickCount);
    }

    [Fact]
    public void Taking_a_reward_moves_the_focus_to_the_next_one()
    {
        new Button("Build").Pin(Anchor.BottomLeft, 100, 50);
        var goals = new ScrollView("Goals").Pin(Anchor.TopLeft, 200, 300);
        for (var i = 0; i < 2; i++)
        {
            var reward = new Button($"Reward {i}", goals.Content).Pin(Anchor.TopLeft, 100, 50, 0, 60 * i);
            reward.Clicked = () => reward.Active = false;
        }
        PressKeys(Key.Tab, Key.Tab, Key.Enter);
        Step(1);
        Assert.Equal("Reward 1", FocusedName);
        Step(30);
        PressKeys(Key.Enter);
        Step(1);
        Assert.Null(FocusedName);
    }

    [Fact]
    public void After_a_panel_about_something_on_the_map_the_focus_continues_there()
    {
        new Button("Level").Pin(Anchor.TopLeft, 100, 50);
        var panel = new Panel("Panel", Screen.WorldLayer).Pin(Anchor.Middle, 200, 100);
        var finishButton = new Button("Finish", panel) { HasMisclickProtection = true }.Pin(Anchor.Middle, 100, 50);
        Screen.Focus.MapPanel = panel;
        Step(1);
        PressKeys(Key.Tab);
        Assert.Equal(finishButton, Screen.Focus.Element);
        panel.Destroy();
        new Button("Gift", Screen.WorldLayer).Pin(Anchor.Middle, 80, 80);
        Step(1);
        Assert.True(Screen.Focus.ShowRing());
        Assert.Equal("Gift", FocusedName);
    }

    string? FocusedName => Screen.Focus.Element?.Name;

    void PressKeys(params Key[] keys)
    {
        foreach (var key in keys)
        {
            engine.Input.Press(key);
            engine.Input.Release(key);
            Step(2);
        }
    }

    [Fact]
    public void Controls_follow_the_pointer_and_report_what_the_player_chose()
    {
        var changes = new List<string>();
        var toggle = new Toggle("Sound") { Changed = on => changes.Add($"sound {on}") }.Pin(Anchor.TopLeft, 64, 34);
        var slider = new Slider("Volume") { Changed = value => changes.Add($"volume {value:0.0}") }.Pin(Anchor.TopLeft, 230, 34, 0, 100);
        var languageList = new DropDown("Language") { Options = ["English", "Deutsch"], Changed = index => changes.Add($"language {index}") }
            .Pin(Anchor.TopLeft, 200, 44, 0, 200);
        toggle.IsOn = true;
        slider.Value = 0.1f;
        languageList.SelectedIndex = 0;
        Tap(toggle);
        Tap(slider);
        Tap(languageList);
        Tap(Screen.Find("Options/Deutsch")!);
        Assert.Equal(["sound False", "volume 0.5", "language 1"], changes);
        Assert.False(languageList.IsOpen);
        Tap(languageList);
        Tap(new Vector2(900, 600));
        Assert.Equal((false, 3), (languageList.IsOpen, changes.Count));
    }

    [Fact]
    public void Items_can_be_dragged_sideways_out_of_a_list_that_scrolls_vertically()
    {
        var dropPoint = default(Vector2);
        var list = new ScrollView("List").Pin(Anchor.TopLeft, 200, 300);
        list.Content.Layout = Layout.Column(gap: 0);
        for (var i = 0; i < 20; i++)
            new Panel($"Thing {i}", list.Content) { DragAxis = Vector2.UnitX, Dragged = _ => { }, DragEnded = at => dropPoint = at }.FillColumnWidth(height: 50);
        Drag(new Vector2(100, 200), new Vector2(100, 60));
        Assert.Equal((default, true), (dropPoint, list.ScrollPosition > 100));
        for (var i = 0; i < 120; i++) engine.Step();
        var scrollPosition = list.ScrollPosition;
        Drag(new Vector2(100, 200), new Vector2(600, 210));
        Assert.Equal((new Vector2(600, 210), scrollPosition), (dropPoint, list.ScrollPosition));

        // Scrolling by hand stops the list's automatic movement.
        var hasArrived = false;
        list.ScrollTo(list.ScrollRange, seconds: 2).Finished = () => hasArrived = true;
        Step(3);
        engine.Input.MovePointer(new Vector2(100, 100));
        engine.Input.TurnWheel(100);
        Step(60);
        Assert.Equal(0, list.ScrollPosition, 0.6f);
        Assert.False(hasArrived);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_click_counts_even_if_the_list_is_scrolling_by_itself(bool isPressedBefore)
    {
        var clickCount = 0;
        var list = new ScrollView("List").Pin(Anchor.TopLeft, 200, 300);
        list.Content.Layout = Layout.Column(gap: 0);
        for (var i = 0; i < 20; i++) new Button($"Thing {i}", list.Content) { Clicked = () => clickCount++ }.FillColumnWidth(height: 50);
        engine.Input.MovePointer(Screen.ToPixels(new Vector2(100, 175)));
        if (isPressedBefore) engine.Input.Press(MouseButton.Left);
        Step(1);
        list.ScrollTo(list.ScrollRange);
        Step(2);
        if (!isPressedBefore) engine.Input.Press(MouseButton.Left);
        // The list must still arrive after a long press.
        Step(30);
        engine.Input.Release(MouseButton.Left);
        Step(30);
        Assert.Equal((1, list.ScrollRange), (clickCount, list.ScrollPosition));
    }

    [Fact]
    public void The_scroll_bar_disappears_with_the_contents_of_its_list()
    {
        var list = new ScrollView("List").Pin(Anchor.TopLeft, 200, 300);
        list.Content.Layout = Layout.Column(gap: 0);
        var emptyQuadCount = Screen.PrepareQuads().QuadCount;
        for (var i = 0; i < 20; i++) new Element($"Thing {i}", list.Content).FillColumnWidth(height: 50);
        Assert.True(Screen.PrepareQuads().QuadCount > emptyQuadCount);
        foreach (var thing in list.Content.Children.ToArray()) thing.Destroy();
        Assert.Equal(emptyQuadCount, Screen.PrepareQuads().QuadCount);
    }

    [Fact]
    public void A_text_with_line_breaks_of_its_own_also_stays_in_its_rectangle()
    {
        var sign = new Label("Sign", style: Theme.Bold(40)) { Text = "Saint Elsewhere\nGeneral" }.Pin(Anchor.TopLeft, 400, 50);
        Screen.PrepareQuads();
        Assert.InRange(sign.Measure(400).Y * sign.TextScale, 30, 52);
    }

    [Fact]
    public void An_unchanged_screen_is_not_recorded_again()
    {
        var label = new Label("Label") { Text = "Hello" }.Pin(Anchor.TopLeft, 100, 30);
        Assert.Equal(5, Screen.PrepareQuads().QuadCount);
        var version = Screen.DrawingVersion;
        Step(3);
        Screen.PrepareQuads();
        Assert.Equal(version, Screen.DrawingVersion);
        label.Text = "Hi";
        Assert.Equal(2, Screen.PrepareQuads().QuadCount);
        label.Alpha = 0;
        Assert.Equal(0, Screen.PrepareQuads().QuadCount);
    }

    [Fact]
    public void A_sign_over_the_map_moves_only_when_the_view_moves()
    {
        var sign = new Panel("Sign", Screen.WorldLayer) { FollowedPoint = () => new Vector3(3, 0, 3), Size = new Vector2(40, 40) };
        int GetVersion()
        {
            Step(1);
            Screen.PrepareQuads();
            return Screen.DrawingVersion;
        }
        engine.World.Camera.Target = new Vector3(3, 0, 3);
        Assert.Equal(Screen.WorldToCanvas(new Vector3(3, 0, 3)), sign.Area.TopLeft);
        var restingVersion = GetVersion();
        Assert.Equal(restingVersion, GetVersion());
        engine.World.Camera.Target = new Vector3(4, 0, 3);
        Assert.Equal(Screen.WorldToCanvas(new Vector3(3, 0, 3)), sign.Area.TopLeft);
        Assert.NotEqual(restingVersion, restingVersion = GetVersion());
        sign.Destroy();
        Assert.NotEqual(restingVersion, restingVersion = GetVersion());
        Assert.Equal(restingVersion, GetVersion());
    }

    [Fact]
    public void A_sign_out_of_view_is_not_drawn_and_causes_no_drawing()
    {
        var position = new Vector3(60, 0, 3);
        _ = new Panel("Sign", Screen.WorldLayer) { FollowedPoint = () => position, Size = new Vector2(40, 40) };
        engine.World.Camera.Target = new Vector3(3, 0, 3);
        int CountDrawnQuads()
        {
            Step(1);
            return Screen.PrepareQuads().QuadCount;
        }
        Assert.Equal(0, CountDrawnQuads());
        var restingVersion = Screen.DrawingVersion;
        position.X = 61;
        Assert.Equal((0, restingVersion), (CountDrawnQuads(), Screen.DrawingVersion));
        position.X = 3;
        Assert.NotEqual(0, CountDrawnQuads());
        position.X = 61;
        Assert.Equal(0, CountDrawnQuads());
    }

    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("a <size=30>b</size> c", "a |b| c")]
    [InlineData("<color=#FF0000>x</color>", "x")]
    [InlineData("1 < 2 and <unknown> </b>", "1 < 2 and <unknown> </b>")]
    [InlineData("<size=NaN>x", "<size=NaN>x")]
    public void Rich_text_reads_known_tags_and_shows_the_rest(string text, string runs) =>
        Assert.Equal(runs, string.Join("|", RichText.Parse(text, Theme.BodyText).Select(run => run.Text)));

    [Fact]
    public void Names_typed_by_players_keep_their_brackets()
    {
        var runs = RichText.Parse("Dr. " + RichText.Escape("<size=200>Who"), Theme.BodyText);
        Assert.All(runs, run => Assert.Equal(Theme.BodyText.Size, run.Style.Size));
    }
}
