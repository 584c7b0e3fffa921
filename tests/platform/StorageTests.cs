using Amazon.DynamoDBv2.DataModel;
using Microsoft.Data.Sqlite;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform.Tests;

public sealed class StorageTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;

    string Path => System.IO.Path.Combine(folder, "player.db");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Preferences_last_when_flushed_and_keep_to_their_kind()
    {
        using (new Engine())
        {
            PlayerData.Open(folder);
            Preferences.SetInt("number", -7);
            Preferences.SetFloat("share", 0.25f);
            Preferences.SetString("text", "é\n\"x\"");
            Preferences.SetString("gone", "x");
            Preferences.Flush();
            Preferences.Delete("gone");
            Preferences.Flush();
            Preferences.SetInt("late", 1);
        }
        using (new Engine())
        {
            PlayerData.Open(folder);
            Assert.Equal((-7, 0.25f, "é\n\"x\""), (Preferences.GetInt("number"), Preferences.GetFloat("share"), Preferences.GetString("text")));
            Assert.Equal((5, "no"), (Preferences.GetInt("text", 5), Preferences.GetString("number", "no")));
            Assert.False(Preferences.Has("gone"));
            Assert.False(Preferences.Has("late"), "a kill takes what was not flushed, and nothing else");
        }
    }

    [Fact]
    public void A_pause_flushes_the_preferences()
    {
        using (var engine = new Engine())
        {
            PlayerData.Open(folder);
            Preferences.SetInt("number", 3);
            engine.Pause();
        }
        using var file = new DataFile(Path);
        Assert.Equal(3, new PreferenceStore(file).GetInt("number", 0));
    }

    [Fact]
    public void A_damaged_file_is_set_aside_and_a_newer_one_left_alone()
    {
        File.WriteAllText(Path, new string('?', 9000));
        using (var file = new DataFile(Path))
        {
            Assert.Equal(new string('?', 9000), File.ReadAllText(file.SetAside!));
            file.Write(rows => Run(rows, "PRAGMA user_version=99"));
        }
        var before = File.ReadAllBytes(Path);
        Assert.Throws<NewerDataException>(() => new DataFile(Path));
        Assert.Equal(before, File.ReadAllBytes(Path));
    }

    [Fact]
    public void Data_that_cannot_be_opened_end_the_start()
    {
        // Nothing opens a folder as a file, nor as one that lacks the right or the room.
        Directory.CreateDirectory(Path);
        using var engine = new Engine();
        PlayerData.Open(folder);
        engine.MainThread.Post(static () => Preferences.GetInt("number"));
        Assert.Contains(Path, Assert.Throws<ClosedDataException>(engine.Step).Message);
    }

    [Fact]
    public async Task What_lies_beside_the_damage_is_saved()
    {
        using (var file = new DataFile(Path))
        {
            using var tables = Tables(file);
            foreach (var i in Enumerable.Range(0, 40)) await tables.SaveAsync(new Row { Key = "row" + i, Number = i, Text = new string('x', 9000) });
        }
        using (var bytes = File.OpenWrite(Path))
        {
            bytes.Position = bytes.Length / 2;
            bytes.Write(new byte[40_000]);
        }
        using (var file = new DataFile(Path))
        {
            using var tables = Tables(file);
            Assert.NotNull(file.SetAside);
            Assert.Equal((0, 39), ((await tables.LoadAsync<Row>("row0"))?.Number, (await tables.LoadAsync<Row>("row39"))?.Number));
        }
    }

    [Theory]
    [InlineData(9000)]
    [InlineData(0)]
    [InlineData(null)]
    public async Task A_file_that_is_lost_entirely_comes_back_from_its_copy(int? bytesLeft)
    {
        using (var file = new DataFile(Path))
        {
            using var tables = Tables(file);
            await tables.SaveAsync(new Row { Key = "a", Number = 7 });
            file.KeepCopy();
            await tables.SaveAsync(new Row { Key = "a", Number = 8 });
        }
        if (bytesLeft is { } left) File.WriteAllBytes(Path, new byte[left]);
        else File.Delete(Path);
        using (var file = new DataFile(Path))
        {
            using var tables = Tables(file);
            Assert.Equal(7, (await tables.LoadAsync<Row>("a"))?.Number);
        }
    }

    [Fact]
    public async Task A_kill_while_the_file_was_mended_loses_nothing()
    {
        using (var file = new DataFile(Path))
        {
            using var tables = Tables(file);
            await tables.SaveAsync(new Row { Key = "a", Number = 7 });
        }
        File.Move(Path, Path + ".mended");
        File.WriteAllText(Path + "-wal", "of the damaged file");
        using (var file = new DataFile(Path))
        {
            using var tables = Tables(file);
            Assert.Equal(7, (await tables.LoadAsync<Row>("a"))?.Number);
        }
    }

    static object? Run(SqliteConnection rows, string sql)
    {
        using var command = rows.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }

    [DynamoDBTable("Rows")]
    public sealed class Row
    {
        [DynamoDBHashKey] public string Key = null!;
        public int Number;
        public string? Text;
    }

    static DynamoDBContext Tables(DataFile file) => new DynamoDBContextBuilder()
        .WithDynamoDBClient(() => new EmbeddedTables(file, [new TableInfo("Rows", "Key")]))
        .ConfigureContext(settings => settings.DisableFetchingTableMetadata = true).Build();

    [Fact]
    public async Task An_item_that_cannot_be_read_is_never_absent_and_never_lost()
    {
        using var file = new DataFile(Path);
        using var tables = Tables(file);
        await tables.SaveAsync(new Row { Key = "a", Number = 1 });
        file.Write(rows => Run(rows, "UPDATE item SET body=CAST('{\"Key\":{\"S' AS BLOB)"));

        await Assert.ThrowsAnyAsync<Exception>(() => tables.LoadAsync<Row>("a"));
        await tables.SaveAsync(new Row { Key = "a", Number = 2 });

        Assert.Equal(2, (await tables.LoadAsync<Row>("a")).Number);
        Assert.Equal("{\"Key\":{\"S", file.Read(rows => Run(rows, "SELECT CAST(body AS TEXT) FROM kept")));
    }
}
