namespace Wendmoor.Plays.Tests;

public class ContentTests
{
    [Fact]
    public void A_misspelt_setting_of_the_town_is_named_and_doesnt_look_like_a_lost_connection()
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        foreach (var file in Directory.EnumerateFiles(Content.Folder, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(folder, Path.GetRelativePath(Content.Folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        var settings = Path.Combine(folder, "services", "backend.json");
        File.WriteAllText(settings, File.ReadAllText(settings).Replace("\"SignIn\"", "\"SingIn\"", StringComparison.Ordinal));
        var play = Path.Combine(folder, "start.play");
        File.WriteAllText(play, "wait 1");
        var (code, _, errors) = PlayTests.RunProgram(["play", play, "--content", folder]);
        Assert.NotEqual(0, code);
        Assert.Contains("backend.json", errors);
        Assert.Contains("SingIn", errors);
        Directory.Delete(folder, recursive: true);
    }
}
