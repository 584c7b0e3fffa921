using System.Diagnostics;
using Amazon.DynamoDBv2.DataModel;
using Microsoft.Data.Sqlite;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform.Tests;

public sealed class StorageTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;

    string FilePath => System.IO.Path.Combine(folder, "player.db");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Flushed_preferences_are_kept_with_their_types()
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
            Assert.Equal((5, "no"), (Preferences.GetInt("text", defaultValue: 5), Preferences.GetString("number", "no")));
            Assert.False(Preferences.Has("gone"));
            Assert.False(Preferences.Has("late"), "Only preferences that were not flushed are lost in a kill.");
        }
    }

    [Fact]
    public void The_last_writes_reach_even_a_slow_disk()
    {
        using (new Engine { IsDeterministic = false })
        {
            PlayerData.Open(folder);
            Preferences.SetInBackground("first", static () =>
            {
                Thread.Sleep(100);
                return "1";
            });
            Preferences.SetInBackground("last", static () => "2");
        }
        using (new Engine())
        {
            PlayerData.Open(folder);
            Assert.Equal(("1", "2"), (Preferences.GetString("first"), Preferences.GetString("last")));
        }
    }

    [Fact]
    public void The_game_goes_on_while_preferences_wait_for_a_busy_file()
    {
        using (new Engine { IsDeterministic = false })
        {
            PlayerData.Open(folder);
            Preferences.SetInt("number", 3);
            using var otherProgram = new SqliteConnection($"Data Source={FilePath};Pooling=False");
            otherProgram.Open();
            using var transaction = otherProgram.BeginTransaction();
            // If this call waited for the file, it would give up after a while, because the other program only releases the file later.
            Preferences.Flush();
        }
        using var file = new DataFile(FilePath);
        Assert.Equal(3, new PreferenceStore(file).GetInt("number", defaultValue: 0));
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
        using var file = new DataFile(FilePath);
        Assert.Equal(3, new PreferenceStore(file).GetInt("number", defaultValue: 0));
    }

    [Fact]
    public void A_damaged_file_is_set_aside_and_a_newer_one_left_alone()
    {
        File.WriteAllText(FilePath, new string('?', 9000));
        using (var file = new DataFile(FilePath))
        {
            Assert.Equal(new string('?', 9000), File.ReadAllText(file.DamagedFilePath!));
            file.Write(connection => ExecuteSql(connection, "PRAGMA user_version=99"));
        }
        var originalBytes = File.ReadAllBytes(FilePath);
        Assert.Throws<NewerDataException>(() => new DataFile(FilePath));
        Assert.Equal(originalBytes, File.ReadAllBytes(FilePath));
    }

    [Fact]
    public void The_program_doesnt_start_if_its_data_cannot_be_opened()
    {
        // A folder can't be opened as a file.
        Directory.CreateDirectory(FilePath);
        using var engine = new Engine();
        PlayerData.Open(folder);
        engine.MainThread.Post(static () => Preferences.GetInt("number"));
        Assert.Contains(FilePath, Assert.Throws<DataUnavailableException>(engine.Step).Message);
    }

    public enum Damage { Middle, LastPage, Half, FirstPage, Scattered }

    [Theory]
    [InlineData(Damage.Middle)]
    [InlineData(Damage.LastPage)]
    [InlineData(Damage.Half)]
    [InlineData(Damage.FirstPage)]
    [InlineData(Damage.Scattered)]
    public async Task Undamaged_rows_of_a_damaged_file_are_saved(Damage damage)
    {
        const int RowCount = 40, PageSize = 4096;
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            foreach (var i in Enumerable.Range(0, RowCount)) await tables.SaveAsync(new Row { Key = "row" + i, Number = i, Text = new string('x', 9000) });
        }
        var bytes = File.ReadAllBytes(FilePath);
        var pages = bytes.Length / PageSize;
        var (pagesLeft, lostPages) = damage switch
        {
            Damage.Half => (pages / 2, []),
            Damage.LastPage => (pages - 1, []),
            Damage.Middle => (pages, Enumerable.Range(pages / 2, 10)),
            Damage.Scattered => (pages, [pages / 4, pages / 2, pages * 3 / 4]),
            _ => (pages, (IEnumerable<int>)[0]),
        };
        foreach (var page in lostPages) bytes.AsSpan(page * PageSize, PageSize).Clear();
        File.WriteAllBytes(FilePath, bytes[..(pagesLeft * PageSize)]);
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            Assert.Equal(bytes[..(pagesLeft * PageSize)], File.ReadAllBytes(file.DamagedFilePath!));
            var readableRowCount = 0;
            foreach (var i in Enumerable.Range(0, RowCount))
                try { readableRowCount += (await tables.LoadAsync<Row>("row" + i))?.Number == i ? 1 : 0; }
                catch (UnreadableItemException) { }
            // Each row takes up more than two pages of the file.
            Assert.InRange(readableRowCount, damage is Damage.Half ? RowCount / 2 - 4 : damage is Damage.Middle ? RowCount - 6 : RowCount - 3, RowCount);
        }
    }

    [Theory]
    [InlineData(9000)]
    [InlineData(1)]
    [InlineData(0)]
    [InlineData(null)]
    public async Task A_file_that_is_lost_entirely_comes_back_from_its_copy(int? bytesLeft)
    {
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            await tables.SaveAsync(new Row { Key = "a", Number = 7 });
            file.BackUp();
            await tables.SaveAsync(new Row { Key = "a", Number = 8 });
        }
        if (bytesLeft is { } length) File.WriteAllBytes(FilePath, new byte[length]);
        else File.Delete(FilePath);
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            Assert.Equal(7, (await tables.LoadAsync<Row>("a"))?.Number);
        }
    }

    [Fact]
    public async Task Deleting_the_file_while_it_is_in_use_leaves_the_copy_intact()
    {
        // Windows doesn't delete files that are in use.
        if (OperatingSystem.IsWindows()) return;
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            await tables.SaveAsync(new Row { Key = "a", Number = 7 });
            file.BackUp();
            File.Delete(FilePath);
            file.BackUp();
        }
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            Assert.Equal(7, (await tables.LoadAsync<Row>("a"))?.Number);
        }
    }

    [Fact]
    public async Task A_copy_keeps_rows_that_are_damaged_in_the_file()
    {
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            foreach (var key in (string[])["a", "b"]) await tables.SaveAsync(new Row { Key = key, Number = 1 });
            file.BackUp();
            file.Write(static connection => ExecuteSql(connection, "UPDATE item SET body=CAST('{\"Key\":{\"S' AS BLOB) WHERE hash='a'"));
            await tables.SaveAsync(new Row { Key = "b", Number = 2 });
            file.BackUp();
        }
        File.Delete(FilePath);
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            Assert.Equal((1, 2), ((await tables.LoadAsync<Row>("a"))?.Number, (await tables.LoadAsync<Row>("b"))?.Number));
        }
    }

    [Fact]
    public void Other_users_of_the_machine_cannot_read_the_players_data()
    {
        if (OperatingSystem.IsWindows()) return;
        File.WriteAllText(FilePath + ".unreadable-1", "of an older version");
        for (var run = 0; run < 3; run++)
        {
            using (new Engine())
            {
                PlayerData.Open(folder);
                Preferences.SetInt("number", run);
                Preferences.Flush();
                PlayerData.BackUp();
                CheckPermissions();
            }
            CheckPermissions();
            // Damage the file, so that the next run has to repair it.
            if (run == 1) File.WriteAllText(FilePath, new string('?', 9000));
        }

        void CheckPermissions()
        {
            foreach (var file in Directory.GetFiles(folder))
                try
                {
                    if (!OperatingSystem.IsWindows()) Assert.Equal((file, UnixFileMode.UserRead | UnixFileMode.UserWrite), (file, File.GetUnixFileMode(file)));
                }
                catch (FileNotFoundException)
                {
                    // The copy is made on another thread, which may have renamed or deleted this file in the meantime.
                }
        }
    }

    [Fact]
    public async Task A_file_that_was_deleted_without_its_log_is_complete_after_it_has_been_put_back()
    {
        // Windows doesn't delete files that are in use.
        if (OperatingSystem.IsWindows()) return;
        const int RowCount = 600;
        using var file = new DataFile(FilePath);
        using var tables = CreateTables(file);
        var random = new Random(1);
        var randomBytes = new byte[2000];
        for (var i = 0; i < RowCount; i++)
        {
            random.NextBytes(randomBytes);
            await tables.SaveAsync(new Row { Key = $"{i * 37 % RowCount}", Number = i * 37 % RowCount, Text = Convert.ToHexString(randomBytes) });
        }
        File.Delete(FilePath);
        // The file can't be written as long as this folder is in its place.
        var obstacle = Directory.CreateDirectory(FilePath);
        Assert.Throws<IOException>(file.MakeFileWritableAgain);
        obstacle.Delete();
        file.MakeFileWritableAgain();
        await tables.SaveAsync(new Row { Key = "new", Number = RowCount });
        for (var i = 0; i < RowCount; i++) Assert.Equal(i, (await tables.LoadAsync<Row>($"{i}"))?.Number);
    }

    [Fact]
    public async Task Copying_or_replacing_the_file_while_it_is_in_use_loses_nothing()
    {
        // Windows doesn't replace files that are in use.
        if (OperatingSystem.IsWindows()) return;
        var backupPath = FilePath + ".backup";
        var otherPath = FilePath + ".elsewhere";
        using (var otherFile = new DataFile(otherPath)) await SaveNumber(otherFile, 2);
        using (var file = new DataFile(FilePath))
        {
            await SaveNumber(file, 1);
            File.Copy(FilePath, backupPath);
            Assert.Equal(1, await LoadNumber(backupPath));
            // A program that synchronises the folders of two devices replaces the file like this.
            File.Move(otherPath, FilePath, overwrite: true);
            // This save would be lost when the program ends, so it must fail.
            await Assert.ThrowsAnyAsync<Exception>(() => SaveNumber(file, 3));
            Assert.True(file.IsReplacedExternally);
            file.MakeFileWritableAgain();
            Assert.False(file.IsReplacedExternally);
            await SaveNumber(file, 3);
        }
        Assert.Equal((3, 2), (await LoadNumber(FilePath), await LoadNumber(Directory.GetFiles(folder, "player.db.replaced-*").Min()!)));

        static async Task SaveNumber(DataFile file, int number)
        {
            using var tables = CreateTables(file);
            await tables.SaveAsync(new Row { Key = "a", Number = number });
        }

        static async Task<int?> LoadNumber(string path)
        {
            using var file = new DataFile(path);
            using var tables = CreateTables(file);
            return (await tables.LoadAsync<Row>("a"))?.Number;
        }
    }

    [Fact]
    public void A_transaction_that_fails_is_not_carried_out_again()
    {
        using var file = new DataFile(FilePath);
        var runs = 0;
        // After an I/O error, nobody knows whether the changes have been stored.
        Assert.Throws<SqliteException>(() => file.Write<bool>(_ =>
        {
            runs++;
            throw new SqliteException("the disk was disconnected", SQLitePCL.raw.SQLITE_IOERR);
        }));
        Assert.Equal(1, runs);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(9000)]
    public async Task A_file_that_is_damaged_while_it_is_in_use_can_be_repaired_without_a_restart(int bytesLeft)
    {
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            foreach (var key in (string[])["a", "b"]) await tables.SaveAsync(new Row { Key = key, Number = 1 });
            file.BackUp();
            var intactBytes = File.ReadAllBytes(FilePath);
            OverwriteFile(new byte[bytesLeft]);
            await Assert.ThrowsAnyAsync<Exception>(() => tables.SaveAsync(new Row { Key = "a", Number = 2 }));
            // The file is intact again, as if a program that synchronises folders had overwritten it.
            OverwriteFile(intactBytes);
            await tables.SaveAsync(new Row { Key = "a", Number = 3 });
            OverwriteFile(new byte[bytesLeft]);
            await Assert.ThrowsAnyAsync<Exception>(() => tables.SaveAsync(new Row { Key = "a", Number = 4 }));
            // The repair fails as long as this folder is in the way.
            var obstacle = Directory.CreateDirectory(FilePath + ".copy.tried");
            Assert.ThrowsAny<SystemException>(file.MakeFileWritableAgain);
            Assert.False(file.IsReplacedExternally);
            obstacle.Delete();
            file.MakeFileWritableAgain();
            await tables.SaveAsync(new Row { Key = "a", Number = 5 });
        }
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            Assert.Equal((5, 1), ((await tables.LoadAsync<Row>("a"))?.Number, (await tables.LoadAsync<Row>("b"))?.Number));
        }

        void OverwriteFile(byte[] bytes)
        {
            using var file = new FileStream(FilePath, FileMode.Open, FileAccess.Write, FileShare.ReadWrite);
            file.SetLength(0);
            file.Write(bytes);
        }
    }

    [Fact]
    public async Task Being_killed_while_the_file_is_repaired_loses_nothing()
    {
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            await tables.SaveAsync(new Row { Key = "a", Number = 7 });
        }
        File.Move(FilePath, FilePath + ".mended");
        File.WriteAllText(FilePath + "-wal", "of the damaged file");
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            Assert.Equal(7, (await tables.LoadAsync<Row>("a"))?.Number);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_repair_that_fails_on_a_full_disk_leaves_the_copy_intact(bool isDeleted)
    {
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            await tables.SaveAsync(new Row { Key = "a", Number = 7 });
            file.BackUp();
        }
        if (isDeleted) File.Delete(FilePath); else File.WriteAllBytes(FilePath, new byte[9000]);
        var obstacle = Directory.CreateDirectory(FilePath + ".copy.tried");
        Assert.ThrowsAny<SystemException>(() => new DataFile(FilePath));
        obstacle.Delete();
        using (var file = new DataFile(FilePath))
        {
            using var tables = CreateTables(file);
            Assert.Equal(7, (await tables.LoadAsync<Row>("a"))?.Number);
        }
    }

    [Fact]
    public void A_file_that_can_only_be_read_is_noticed_when_it_is_opened()
    {
        if (OperatingSystem.IsWindows()) return;
        new DataFile(FilePath).Dispose();
        // A broken link in place of the journal keeps SQLite from writing it, as if the disk were full.
        File.Delete(FilePath + "-journal");
        File.CreateSymbolicLink(FilePath + "-journal", "nowhere");
        Assert.Throws<SqliteException>(() => new DataFile(FilePath));
    }

    [Fact]
    public void A_file_that_still_cannot_be_written_after_another_try_stays_open()
    {
        if (OperatingSystem.IsWindows()) return;
        using var file = new DataFile(FilePath);
        // A broken link in place of the journal keeps SQLite from writing it, as if the disk were full.
        File.Delete(FilePath + "-journal");
        File.CreateSymbolicLink(FilePath + "-journal", "nowhere");
        Assert.Throws<SqliteException>(file.MakeFileWritableAgain);
        Assert.Equal(0L, file.Read(static connection => ExecuteSql(connection, "SELECT COUNT(*) FROM item")));
        File.Delete(FilePath + "-journal");
        file.Write(static connection => ExecuteSql(connection, "DELETE FROM item"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_file_that_another_program_has_locked_is_not_opened_again(bool isSaving)
    {
        using var file = new DataFile(FilePath);
        file.Read(static connection => ExecuteSql(connection, "PRAGMA busy_timeout=0"));
        using var otherProgram = new SqliteConnection($"Data Source={FilePath};Pooling=False");
        otherProgram.Open();
        ExecuteSql(otherProgram, "BEGIN EXCLUSIVE");
        // In one case, the game is also trying to save in the background.
        var saving = isSaving ? Task.Run(() => file.Write(static connection => ExecuteSql(connection, "DELETE FROM item"))) : Task.CompletedTask;
        var waitingTime = Stopwatch.StartNew();
        Assert.False(file.IsReplacedExternally);
        file.MakeFileWritableAgain();
        // Trying to open the locked file again would take much longer and freeze the window.
        Assert.InRange(waitingTime.Elapsed.TotalSeconds, 0, 20);
        ExecuteSql(otherProgram, "COMMIT");
        await saving;
        file.Write(static connection => ExecuteSql(connection, "DELETE FROM item"));
    }

    static object? ExecuteSql(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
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

    static DynamoDBContext CreateTables(DataFile file) => new DynamoDBContextBuilder()
        .WithDynamoDBClient(() => new EmbeddedTables(file, [new TableInfo("Rows", "Key")]))
        .ConfigureContext(settings => settings.DisableFetchingTableMetadata = true).Build();

    [Fact]
    public async Task An_unreadable_item_is_neither_reported_as_missing_nor_lost()
    {
        using var file = new DataFile(FilePath);
        using var tables = CreateTables(file);
        await tables.SaveAsync(new Row { Key = "a", Number = 1 });
        file.Write(connection => ExecuteSql(connection, "UPDATE item SET body=CAST('{\"Key\":{\"S' AS BLOB)"));

        await Assert.ThrowsAnyAsync<Exception>(() => tables.LoadAsync<Row>("a"));
        await tables.SaveAsync(new Row { Key = "a", Number = 2 });

        Assert.Equal(2, (await tables.LoadAsync<Row>("a")).Number);
        Assert.Equal("{\"Key\":{\"S", file.Read(connection => ExecuteSql(connection, "SELECT CAST(body AS TEXT) FROM kept")));
    }

    [Fact]
    public void A_repair_stores_each_unreadable_item_only_once()
    {
        using (var file = new DataFile(FilePath))
        {
            file.Write(static connection => ExecuteSql(connection, "INSERT INTO kept(tab, hash, range, body) VALUES('Rows', 'a', '', x'7B')"));
            file.BackUp();
        }
        using (var damaged = File.OpenWrite(FilePath)) damaged.Write(new byte[16]);
        using var repaired = new DataFile(FilePath);
        Assert.NotNull(repaired.DamagedFilePath);
        Assert.Equal(1L, repaired.Read(static connection => ExecuteSql(connection, "SELECT COUNT(*) FROM kept")));
    }
}
