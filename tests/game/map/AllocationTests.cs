namespace Wendmoor.Tests;

public class AllocationTests
{
    const int StepCount = 150;

    /// <summary>A large hospital has many rooms, so memory that each of them allocates in every step adds up.</summary>
    [Fact]
    public void A_late_hospital_allocates_hardly_any_memory()
    {
        using var engine = new Engine();
        SampleHospital.CreateLateGameMap();
        MeasureAllocations(2 * StepCount);
        // Background work that ends during a measurement adds to the result, so only the smallest of the four results counts.
        Assert.InRange(Enumerable.Range(0, 4).Min(_ => MeasureAllocations(StepCount)), 0, 200);

        long MeasureAllocations(int steps)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < steps; i++) engine.Step();
            return (GC.GetAllocatedBytesForCurrentThread() - before) / steps;
        }
    }
}
