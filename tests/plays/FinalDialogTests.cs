using Wendmoor.Desktop.Window;

namespace Wendmoor.Plays.Tests;

public sealed class FinalDialogTests
{
    /// <summary>
    /// The question about the last save may appear between the two halves of a double click, or while the player is still holding Alt+F4.
    /// </summary>
    [Fact]
    public void Only_a_new_attempt_to_close_the_window_answers_a_question_that_has_just_appeared()
    {
        using var engine = new Engine();
        var closeWindow = FinalDialog.CreatePopup("Not saved yet", "Make some room and try again.", "Leave", "Try again", confirmed: static () => { });
        for (var step = 0; step < 60; step++)
        {
            closeWindow();
            engine.Step();
        }
        Assert.False(engine.IsQuitting);
        for (var step = 0; step < 30; step++) engine.Step();
        closeWindow();
        Assert.True(engine.IsQuitting);
    }
}
