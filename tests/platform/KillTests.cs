using System.Diagnostics;
using System.Globalization;
using Amazon.DynamoDBv2.Model;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform.Tests;

public class KillTests
{
    const int KillCount = 20;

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
        for (var kill = 0; kill < KillCount; kill++)
        {
            var reportedNumber = 0;
            using (var savingProcess = Process.Start(new ProcessStartInfo("dotnet", [typeof(KillTests).Assembly.Location, path]) { RedirectStandardOutput = true })!)
            {
                // Wait for the first save. After that, the process is killed at a random moment.
                reportedNumber = ParseNumber(await savingProcess.StandardOutput.ReadLineAsync());
                var killTask = Task.Delay(random.Next(60)).ContinueWith(_ => savingProcess.Kill());
                while (await savingProcess.StandardOutput.ReadLineAsync() is { } line) reportedNumber = ParseNumber(line);
                await killTask;
                await savingProcess.WaitForExitAsync();
            }
            using var file = new DataFile(path);
            using var tables = CreateTables(file);
            var level = ParseNumber((await tables.GetItemAsync(new GetItemRequest { TableName = "Saves", Key = Key })).Item["Level"].N);
            Assert.Null(file.DamagedFilePath);
            Assert.InRange(level, reportedNumber, reportedNumber + 1);
            Assert.InRange(new PreferenceStore(file).GetInt("number", defaultValue: 0), reportedNumber, level);
        }
        Directory.Delete(folder, recursive: true);
    }

    static int ParseNumber(string? text) =>
        int.Parse(text ?? throw new InvalidOperationException("The saving process ended by itself."), CultureInfo.InvariantCulture);
}
