namespace Wendmoor.Plays.Tests;

/// <summary>Runs two checks with few repetitions. For thorough checks, run the program with <c>kills 1000</c> or <c>damage 100000</c>.</summary>
public class DataSafetyTests
{
    [SideBySide]
    [InlineData("kills", "20")]
    [InlineData("damage", "1000")]
    public void No_hospital_is_lost(string command, string count)
    {
        var (code, _, errors) = PlayTests.RunProgram([command, count]);
        Assert.True(code == 0, errors);
    }
}
