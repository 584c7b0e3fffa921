/*
 * Checks which of several map marks stay visible when they compete for the same space on the
 * screen. Hang places a mark and hands it to UIController's Marks only if it has a kind. Seen then
 * runs the engine and returns one character for each mark in the order of hanging, so the expected
 * strings line up with the calls before them.
 */
using Wendmoor.Platform.Ui;

namespace Wendmoor.Tests;

public sealed class MapMarksTests : IDisposable
{
    readonly PlayedEngine engine = new(level: 10);
    readonly List<Element> marks = [];

    public MapMarksTests() => UIController.MakeHospital();

    public void Dispose() => engine.Dispose();

    /// <summary>A mark as many units right of the middle of the screen; without a kind something to take.</summary>
    Element Hang(float x, MarkKind? kind = null, object? of = null)
    {
        var ui = Engine.Current.Ui;
        var ground = Engine.Current.World.ScreenToGround(ui.ToPixels(ui.CanvasSize / 2));
        var mark = new Element("Mark", ui.World) { Size = new(20), Offset = new(x, 0), Follows = () => ground };
        if (kind is { } known) UIController.Current!.Marks.Add(mark, known, of ?? mark);
        marks.Add(mark);
        return mark;
    }

    string Seen()
    {
        engine.Step(30);
        // A dot is a destroyed mark. A mark caught halfway through fading gives a question mark,
        // which no expected string contains.
        return string.Concat(marks.Select(static mark => !mark.IsAlive() ? '.' : mark.Alpha > 0.9f ? '1' : mark.Alpha < 0.1f ? '0' : '?'));
    }

    [Fact]
    public void What_can_be_taken_always_shows_and_the_rest_as_far_as_there_is_room()
    {
        for (var i = 0; i < 10; i++) Hang(i * 10);
        Hang(0, MarkKind.Hint);
        Hang(0, MarkKind.News);
        Hang(0, MarkKind.Dream);
        Hang(0, MarkKind.Call);
        Hang(5000, MarkKind.Hint);
        Assert.Equal("1111111111" + "00111", Seen());
        // The three new marks take the room that Dream had, while Call stays.
        for (var i = 0; i < 3; i++) Hang(i * 10);
        Assert.Equal("1111111111" + "00011" + "111", Seen());
        for (var i = 0; i < 5; i++) marks[i].Destroy();
        Assert.Equal(".....11111" + "11111" + "111", Seen());
    }

    [Fact]
    public void Of_equal_marks_side_by_side_one_shows_until_it_is_done()
    {
        for (var i = 0; i < 3; i++) Hang(i * 60, MarkKind.Call, "cure");
        Hang(60, MarkKind.Call, "diagnose");
        Assert.Equal("1001", Seen());
        marks[0].Destroy();
        Assert.Equal(".101", Seen());
        // At 400 it is far from the equal mark at 60, so both show.
        Hang(400, MarkKind.Call, "cure");
        Assert.Equal(".1011", Seen());
    }
}
