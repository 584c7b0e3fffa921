using Wendmoor.Desktop.Window;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Plays.Tests;

public sealed class FinalDialogTests
{
    /// <summary>If a player clicks twice to close the window, the question about the last save may already appear after the first click.</summary>
    [Fact]
    public void The_second_half_of_a_double_click_does_not_answer_a_question_that_has_just_appeared()
    {
        using var engine = new Engine();
        var leaveButton = FinalDialog.CreatePopup("Not saved yet", "Make some room and try again.", "Leave", "Try again", confirmed: static () => { });
        for (var step = 0; step < 15; step++)
        {
            KeyboardNavigation.Press(leaveButton);
            engine.Step();
        }
        Assert.False(engine.IsQuitting);
        for (var step = 0; step < 30; step++) engine.Step();
        KeyboardNavigation.Press(leaveButton);
        Assert.True(engine.IsQuitting);
    }
}
