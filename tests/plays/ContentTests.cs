using System.Net;
using System.Net.Sockets;

namespace Wendmoor.Plays.Tests;

public sealed class ContentTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Copies everything to the test's own folder, and replaces one text of the town's settings.</summary>
    void CopyWithSetting(string source, string settingsFile, string oldText, string newText)
    {
        foreach (var file in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(folder, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        var settings = Path.Combine(folder, settingsFile);
        var originalText = File.ReadAllText(settings);
        Assert.Contains(oldText, originalText);
        File.WriteAllText(settings, originalText.Replace(oldText, newText, StringComparison.Ordinal));
    }

    string WritePlay(string lines)
    {
        var play = Path.Combine(folder, "start.play");
        File.WriteAllText(play, lines);
        return play;
    }

    [Fact]
    public void A_misspelt_setting_of_the_town_is_named_and_doesnt_look_like_a_lost_connection()
    {
        CopyWithSetting(Content.Folder, "services/backend.json", "\"SignIn\"", "\"SingIn\"");
        var (code, _, errors) = PlayTests.RunProgram(["play", WritePlay("wait 1"), "--content", folder]);
        Assert.NotEqual(0, code);
        Assert.Contains("backend.json", errors);
        Assert.Contains("SingIn", errors);
    }

    /// <summary>Otherwise, developers who have entered their own town in the program's settings would fill it with players who don't exist.</summary>
    [Fact]
    public void Plays_stay_out_of_the_town_in_the_programs_own_settings()
    {
        using var town = new TcpListener(IPAddress.Loopback, port: 0);
        town.Start();
        CopyWithSetting(AppContext.BaseDirectory, "content/services/backend.json", "\"TablesAddress\": \"\"",
            $"\"TablesAddress\": \"http://{town.LocalEndpoint}\"");
        var start = PlayTests.CreateStartInfo("play", WritePlay("wait 5\nprint record Level"));
        start.ArgumentList[0] = Path.Combine(folder, "Wendmoor.dll");
        var (code, output, errors) = PlayTests.RunProgram(start);
        Assert.Equal((0, "1", ""), (code, output.Trim(), errors));
        Assert.False(town.Pending());
    }
}
