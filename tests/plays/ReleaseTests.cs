using System.Diagnostics;
using System.Text.Json;
using Wendmoor.Desktop.Window;

namespace Wendmoor.Plays.Tests;

/// <summary>Tests the licences, the window and the menu entry of the finished program.</summary>
public class ReleaseTests
{
    [Fact]
    public void Everything_shipped_with_the_game_has_its_licence()
    {
        var overview = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "licences", "overview.txt"));
        using var parts = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Wendmoor.deps.json")));
        var packages = parts.RootElement.GetProperty("libraries").EnumerateObject()
            .Where(static part => part.Value.GetProperty("type").GetString() == "package").Select(static part => part.Name.Split('/')[0]).ToList();
        Assert.NotEmpty(packages);
        // The overview lists some packages by the first part of their names, such as "AWSSDK" for "AWSSDK.Core". Packages whose names begin with
        // "System" belong to .NET.
        Assert.DoesNotContain(packages, name => !name.StartsWith("System.") && !overview.Contains(name.Split('.')[0], StringComparison.OrdinalIgnoreCase));
    }

    [Theory]
    [InlineData(43, -19, 1323, 732, 43, 0, 1323, 728)] // the usual window on a laptop, with its title bar above the screen
    [InlineData(-300, 500, 700, 1140, 0, 88, 1000, 728)] // as it was on a larger screen
    [InlineData(100, 50, 1100, 650, 100, 50, 1100, 650)]
    public void The_whole_window_fits_beside_the_task_bar(int left, int top, int right, int bottom, int fitLeft, int fitTop, int fitRight, int fitBottom) =>
        Assert.Equal(new(fitLeft, fitTop, fitRight, fitBottom), new ScreenBox(left, top, right, bottom).FitInto(new(0, 0, 1366, 728)));

    [Theory]
    [InlineData("GLFW: Error: 65543 Description: GLX: Failed to create context: GLXBadFBConfig", true)]
    [InlineData("GLFW: Error: 65544 Description: WGL: Failed to set pixel format for window: The pixel format is invalid.", true)]
    [InlineData("GLFW: Error: 65544 Description: X11: Failed to read the list of displays", false)]
    [InlineData("GLFW: Failed to initialize GLFW", true)]
    public void The_program_gives_up_only_if_no_window_can_be_opened(string line, bool isFatal) => Assert.Equal(isFatal, WindowOpener.IsFatal(line));

    [Theory]
    [InlineData("Games")]
    [InlineData("it's%20100% $HOME & a=b \"c\" `d` \\e")]
    public void The_menu_entry_starts_the_program_wherever_its_folder_is(string name)
    {
        if (OperatingSystem.IsWindows()) return;
        var home = Directory.CreateTempSubdirectory("wendmoor-menu-");
        try
        {
            var folder = home.CreateSubdirectory(name).FullName;
            foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "linux")))
                File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
            File.WriteAllText(Path.Combine(folder, "Wendmoor"), "#!/bin/sh\necho started\n");
            File.SetUnixFileMode(Path.Combine(folder, "Wendmoor"), UnixFileMode.UserRead | UnixFileMode.UserExecute);
            RunShell(Path.Combine(folder, "add-to-menu"), home.FullName);
            var entry = File.ReadAllLines(Path.Combine(home.FullName, "applications", "wendmoor.desktop"));
            // Undo the escaping that only desktop environments need, so that a shell can run the command.
            var command = entry.Single(static line => line.StartsWith("Exec="))["Exec=".Length..].Replace(@"\\", @"\").Replace("%%", "%");
            Assert.Equal("started\n", RunShell("-c", home.FullName, command));
        }
        finally { home.Delete(recursive: true); }
    }

    static string RunShell(string script, string dataFolder, params string[] arguments)
    {
        using var shell = Process.Start(new ProcessStartInfo("/bin/sh", [script, .. arguments])
        {
            RedirectStandardOutput = true,
            Environment = { ["XDG_DATA_HOME"] = dataFolder },
        })!;
        var output = shell.StandardOutput.ReadToEnd();
        shell.WaitForExit();
        Assert.Equal(0, shell.ExitCode);
        return output;
    }
}
