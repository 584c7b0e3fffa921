using Wendmoor.Desktop.Window;

namespace Wendmoor.Plays.Tests;

public class LogFileTests
{
    sealed class ClosedTerminal : StringWriter
    {
        public override void WriteLine(string? text) => throw new IOException("Input/output error");
    }

    [Fact]
    public void The_log_outlives_its_terminal_and_does_not_repeat_itself()
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        var terminal = Console.Error;
        Console.SetError(new ClosedTerminal());
        using (new LogFile(folder))
            for (var frame = 0; frame < 2000; frame++)
            {
                Log.Error("The door failed in its frame", new InvalidOperationException("it is stuck"));
                if (frame == 1000) Log.Error("The window failed too");
            }
        Console.SetError(terminal);
        var lines = File.ReadAllLines(Path.Combine(folder, "log.txt"));
        Assert.InRange(lines.Count(static line => line.Contains("it is stuck")), 10, 15);
        Assert.Contains(lines, static line => line.Contains("1000 times"));
        Assert.Contains(lines, static line => line.Contains("The window failed too"));
        Directory.Delete(folder, recursive: true);
    }
}
