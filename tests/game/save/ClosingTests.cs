using Wendmoor.DevTools.Shelf;
using Wendmoor.Wards;

namespace Wendmoor.Tests.Saving;

public sealed class ClosingTests : FullGameTest
{
    /// <summary>The player hides the window and closes it an hour later, without having looked at the hospital again.</summary>
    [Fact]
    public void An_examination_that_ends_while_the_window_is_hidden_is_finished_at_the_next_start()
    {
        static DiagnosticRoom GetMachine() => (DiagnosticRoom)AreaMapController.Map!.FindRotatableObject("Laser")!;
        var clock = new TestClock();
        int examinedBefore;
        using (var engine = StartGame(clock, createSave: static () => new DevelopSaveHolder("", "mount-evergreen-55").LoadInitialSave()!))
        {
            Step(600);
            Assert.NotEmpty(GetMachine().Queue.Patients);
            examinedBefore = GetMachine().DiagnosedPatients;
            engine.Pause();
            clock.UnixSeconds += 3600;
            engine.Quit();
            WaitUntil(() => engine.CanExit);
        }
        using (StartGame(clock))
        {
            Step(10);
            Assert.Equal(examinedBefore + 1, GetMachine().DiagnosedPatients);
        }
    }
}
