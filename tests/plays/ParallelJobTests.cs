using Wendmoor.Desktop.Drawing;

namespace Wendmoor.Plays.Tests;

public class ParallelJobTests
{
    [Fact]
    public void Background_work_is_done_exactly_once_however_early_it_is_needed()
    {
        var runs = 0;
        using var job = new ParallelJob(() => runs++);
        for (var frame = 1; frame <= 2000; frame++)
        {
            job.Start();
            if (frame % 3 == 0) Thread.SpinWait(frame);
            job.Complete();
            Assert.Equal(frame, runs);
        }
    }

    [Fact]
    public void A_failure_of_background_work_reaches_the_code_that_needs_it()
    {
        using var hasBegun = new ManualResetEventSlim();
        using var job = new ParallelJob(() =>
        {
            hasBegun.Set();
            throw new InvalidOperationException("no paint");
        });
        job.Start();
        hasBegun.Wait();
        Assert.Equal("no paint", Assert.Throws<InvalidOperationException>(job.Complete).Message);
    }
}
