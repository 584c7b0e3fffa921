using Wendmoor.Desktop;

namespace Wendmoor.Plays.Tests;

public sealed class CommandLineTests
{
    [Theory]
    [InlineData("--data test", "test", null)]
    [InlineData("--data=a=b --develop", "a=b", null)]
    [InlineData("--dta test", null, "There is no option \"--dta\"")]
    [InlineData("--develop=yes", null, "There is no option \"--develop=yes\"")]
    [InlineData("--develop --data", "", "--data needs a value")]
    [InlineData("--data=", "", "--data needs a value")]
    public void Options_take_effect_or_are_refused(string arguments, string? folder, string? error)
    {
        var commandLine = new CommandLine(arguments.Split(' '));
        Assert.Equal(folder, commandLine.GetValue("--data"));
        Assert.StartsWith(error ?? "none", commandLine.Error ?? "none");
    }

    [Fact]
    public void The_game_opens_although_macOS_adds_a_word_of_its_own() => Assert.Null(new CommandLine(["-psn_0_1234567"]).Command);
}
