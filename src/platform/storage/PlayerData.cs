namespace Wendmoor.Platform.Storage;

/// <summary>Gives access to the player's data. If no folder is opened, as in some tests, the data is only kept in memory.</summary>
public static class PlayerData
{
    public const string FileName = "player.db";

    static readonly PerRun<DataFolder> dataFolder = new(() => new DataFolder(folder: null));

    /// <summary>The player's folder, or null if the data is only kept in memory.</summary>
    public static string? Folder => dataFolder.Value.Folder;

    /// <summary>The data file. If it isn't open yet, reading this property blocks the caller until it is.</summary>
    public static DataFile File => dataFolder.Value.OpeningTask.GetAwaiter().GetResult();

    /// <summary>A task that returns the data file as soon as it is open, for code that must not block the main thread.</summary>
    public static Task<DataFile> OpeningTask => dataFolder.Value.OpeningTask;

    /// <summary>
    /// Opens the player's folder. Call this before anything reads the player's data, because until then the data is only kept in memory. The file
    /// itself is opened in the background while the program starts.
    /// </summary>
    public static void Open(string folder)
    {
        Directory.CreateDirectory(folder);
        dataFolder.Set(new DataFolder(folder));
    }

    /// <summary>
    /// Makes a backup copy of the data file in the background. Only call this after a hospital has been built from the data, so that damaged data
    /// never replaces a good copy.
    /// </summary>
    public static void BackUp() => dataFolder.Value.BackUp();

    /// <summary>
    /// Returns a text from the copy made by <see cref="BackUp"/>, for use if the original in the data file is damaged; null if there is no
    /// readable copy of it.
    /// </summary>
    public static string? ReadFromBackup(string preference) =>
        Folder is { } home ? DataRecovery.ReadFromBackup(Path.Combine(home, FileName), preference) : null;

    /// <summary>Tries to restore the data file if it can no longer be written to.</summary>
    public static void MakeFileWritableAgain()
    {
        try { File.MakeFileWritableAgain(); }
        catch (Exception exception) when (exception is Microsoft.Data.Sqlite.SqliteException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The file with the player's data can't be restored: {exception.Message}");
        }
    }

    sealed class DataFolder(string? folder) : IDisposable
    {
        public readonly Task<DataFile> OpeningTask = folder is { } home
            ? Task.Run(() => Open(Path.Combine(home, FileName)))
            : Task.FromResult(new DataFile());

        Task backupTask = Task.CompletedTask;

        public string? Folder => folder;

        static DataFile Open(string path)
        {
            try
            {
                FilePermissions.MakePrivate(path);
                if (DataRecovery.HasNoData(path)) FilePermissions.CreateEmpty(path, templatePath: path);
                return new DataFile(path);
            }
            catch (Exception exception) when (exception is Microsoft.Data.Sqlite.SqliteException or IOException or UnauthorizedAccessException)
            {
                throw new DataUnavailableException($"{path} can't be opened and stays as it is: {exception.Message}\n\n"
                    + "Make sure that the disk has free space and that you may write there, then start the game again.", exception);
            }
        }

        public void BackUp()
        {
            if (backupTask.IsCompleted) backupTask = Task.Run(() =>
            {
                try { OpeningTask.Result.BackUp(); }
                catch (Exception exception) when (exception is Microsoft.Data.Sqlite.SqliteException or IOException or UnauthorizedAccessException)
                {
                    Log.Warning($"The player's data couldn't be copied: {exception.Message}");
                }
            });
        }

        public void Dispose()
        {
            backupTask.Wait();
            // A closing window only waits for a limited time, so a slow disk may still be busy. The file must stay open until everything has been written.
            Preferences.FinishWriting();
            try { OpeningTask.GetAwaiter().GetResult().Dispose(); }
            catch (DataUnavailableException)
            {
                // This exception is also thrown to the code that uses the file, so it is ignored here.
            }
        }
    }
}
