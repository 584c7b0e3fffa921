using System.Diagnostics;
using System.Globalization;
using Amazon.DynamoDBv2.Model;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform.Tests;

public class KillTests
{
    const int Kills = 20;

    static readonly Dictionary<string, AttributeValue> Key = new() { ["ID"] = new() { S = "me" } };

    static EmbeddedTables CreateTables(DataFile file) => new(file, [new TableInfo("Saves", "ID")]);

    /// <summary>Saves a growing number and reports each save, until the process is killed.</summary>
    internal static async Task SaveForever(string path)
    {
        using var file = new DataFile(path);
        using var tables = CreateTables(file);
        var preferences = new PreferenceStore(file);
        for (var number = preferences.GetInt("number", defaultValue: 0) + 1; ; number++)
        {
            await tables.UpdateItemAsync(new UpdateItemRequest
            {
                TableName = "Saves",
                Key = Key,
                UpdateExpression = "SET Level = :l, Hospital = :h",
                ExpressionAttributeValues = new()
                {
                    [":l"] = new() { N = number.ToString(CultureInfo.InvariantCulture) },
                    [":h"] = new() { S = new string('x', 100_000) },
                },
            });
            preferences.Set("number", (long)number);
            preferences.Flush();
            Console.WriteLine(number);
        }
    }

    [Fact]
    public async Task Data_reported_as_saved_survives_a_kill()
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        var path = Path.Combine(folder, "player.db");
        var random = new Random(1);
        for (var kill = 0; kill < Kills; kill++)
        {
            var reported = 0;
            using (var saver = Process.Start(new ProcessStartInfo("dotnet", [typeof(KillTests).Assembly.Location, path]) { RedirectStandardOutput = true })!)
            {
                // Wait for the first save. After that, the process may be killed at any moment.
                reported = ParseNumber(await saver.StandardOutput.ReadLineAsync());
                var end = Task.Delay(random.Next(60)).ContinueWith(_ => saver.Kill());
                while (await saver.StandardOutput.ReadLineAsync() is { } line) reported = ParseNumber(line);
                await end;
                await saver.WaitForExitAsync();
            }
            using var file = new DataFile(path);
            using var tables = CreateTables(file);
            var level = ParseNumber((await tables.GetItemAsync(new GetItemRequest { TableName = "Saves", Key = Key })).Item["Level"].N);
            Assert.Null(file.DamagedFilePath);
            Assert.InRange(level, reported, reported + 1);
            Assert.InRange(new PreferenceStore(file).GetInt("number", defaultValue: 0), reported, level);
        }
        Directory.Delete(folder, recursive: true);
    }

    static int ParseNumber(string? text) =>
        int.Parse(text ?? throw new InvalidOperationException("The saving process ended by itself."), CultureInfo.InvariantCulture);
}
