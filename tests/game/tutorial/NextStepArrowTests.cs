using Wendmoor.Lab;
using Wendmoor.TutorialSystem;
using Wendmoor.Wards;

namespace Wendmoor.Tests.Tutorials;

public class NextStepArrowTests
{
    [Theory]
    [InlineData("empty/-", 0, 0, "ProbTab")]
    [InlineData("producing/BaseElixir(1)/45.00", 0, 0, null)]
    [InlineData("waitingForUser/BaseElixir(1)/0.00", 0, 0, "ProbTab")]
    [InlineData("empty/-", 1, 0, "BlueDoc")]
    [InlineData("empty/-", 0, 1, null)]   // the doctor already has the elixir
    public void Newcomers_are_pointed_to_the_next_step_towards_a_cure(string table, int elixirs, int loadedElixirs, string? expected)
    {
        using var hospital = new TestClinic($"3/{loadedElixirs}/-1.00/{TestClinic.SavedPatient}/0;0/0");
        RotatableObject.CreateRotatableObject(ProbeTable.ObjectTag, new Vector2i(58, 53), Rotation.North, RotatableObject.State.working, table);
        var player = GameState.Get();
        player.AddResource(hospital.Room.Kind.cure, elixirs, canExceedLimit: true, EconomySource.Tutorial);
        Assert.Equal(expected, NextStepArrow.FindNextObjectForCures(hospital.Map)?.Tag);
    }

    [Fact]
    public void Newcomers_are_pointed_to_the_reward_of_a_cure_before_the_next_one()
    {
        using var hospital = new TestClinic($"3/2/10.00/{TestClinic.SavedPatient}/0", secondsAway: 79);
        RotatableObject.CreateRotatableObject(ProbeTable.ObjectTag, new Vector2i(58, 53), Rotation.North, RotatableObject.State.working,
            "waitingForUser/BaseElixir(1)/0.00");
        Assert.Same(hospital.Room, NextStepArrow.FindNextObjectForCures(hospital.Map));
        hospital.Room.OnClickWorking();
        Assert.NotSame(hospital.Room, NextStepArrow.FindNextObjectForCures(hospital.Map));
    }

    [Fact]
    public void Players_who_know_their_way_are_left_alone()
    {
        using var hospital = new TestClinic($"3/0/-1.00/{TestClinic.SavedPatient}/0;0/0", level: 5);
        RotatableObject.CreateRotatableObject(ProbeTable.ObjectTag, new Vector2i(58, 53), Rotation.North, RotatableObject.State.working,
            "waitingForUser/BaseElixir(1)/0.00");
        Assert.Null(NextStepArrow.FindNextObjectForCures(hospital.Map));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Newcomers_are_pointed_to_the_bed_that_needs_them(int bed)
    {
        using var ward = new TestWard();
        ward.WaitForPatients();
        ward.Beds[1 - bed].Info!.WasPatientCardSeen = true;
        var target = NextStepArrow.FindNextObjectForCures(ward.Map);
        Assert.Same(ward.Room, target);
        Assert.Same(ward.Beds[bed], ward.Map.hospitalBedController.GetClosestBed(ward.Room, NextStepArrow.GetPointAbove(target!)));
    }

    [Theory]
    [InlineData(4, 1, false)]   // no second ward can be built yet
    [InlineData(5, 1, true)]
    [InlineData(5, 2, false)]
    [InlineData(6, 1, false)]
    public void Newcomers_are_pointed_to_a_second_ward(int level, int wards, bool isShown)
    {
        using var hospital = new TestClinic(level: level);
        for (var ward = hospital.Map.GetRotatableObjectCounter("2xBedsRoom"); ward < wards; ward++)
            RotatableObject.CreateRotatableObject("2xBedsRoom", new Vector2i(25 + 10 * ward, 37 - 8 * ward), Rotation.South, RotatableObject.State.working);
        Assert.Equal(isShown, NextStepArrow.FindSecondWardType(hospital.Map) is not null);
    }
}
