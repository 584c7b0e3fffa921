using System.Runtime.CompilerServices;
using Wendmoor.Desktop.Window;

namespace Wendmoor.Plays.Tests;

public class LogFileTests
{
    sealed class ClosedTerminal : StringWriter
    {
        public override void WriteLine(string? text) => throw new IOException("Input/output error");
    }

    [Fact]
    public void The_log_survives_a_closed_terminal_and_doesnt_repeat_itself()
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

    [Fact]
    public void The_log_names_the_failure_of_a_task_that_nobody_awaits()
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        using (new LogFile(folder))
        {
            StartFailingTask();
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.Contains("the list is stuck", File.ReadAllText(Path.Combine(folder, "log.txt")));
        Directory.Delete(folder, recursive: true);

        // The task is created in a method of its own, so that no variable still refers to it when the garbage collector runs.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void StartFailingTask() => _ = Task.FromException(new InvalidOperationException("the list is stuck"));
    }

    [Fact]
    public void Texts_of_other_players_cannot_forge_log_lines_or_control_the_terminal()
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        const string ForgedText = "x\n2026-03-02 09:00:00.000 Error   All is lost\u001b[2J";
        using (new LogFile(folder)) Log.Info($"\"{ForgedText}\" is no present of eu-west-1:402b1639-10fc-be67-4559-907b714244b5.");
        var lines = File.ReadAllLines(Path.Combine(folder, "log.txt"));
        Assert.Contains("    2026-03-02 09:00:00.000 Error   All is lost[2J\" is no present of F485F7C1B67F.", lines);
        Directory.Delete(folder, recursive: true);
    }
}
