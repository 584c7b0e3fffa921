namespace Wendmoor.Platform.Storage;

/// <summary>Where this run keeps the player's data. A run that doesn't open a folder, such as a test, keeps it in memory.</summary>
public static class PlayerData
{
    public const string FileName = "player.db";

    static readonly PerRun<Place> place = new(() => new Place(null));

    /// <summary>The folder, or null if nothing should be left on disk.</summary>
    public static string? Folder => place.Value.Folder;

    /// <summary>The data file. Waits until it is open.</summary>
    public static DataFile File => place.Value.Opening.GetAwaiter().GetResult();

    /// <summary>The data file, for code that runs in the background and can wait.</summary>
    public static Task<DataFile> Opening => place.Value.Opening;

    /// <summary>
    /// Opens the player's folder. Call this first, because anything read earlier doesn't come from the folder. The file is opened in the
    /// background while the program starts.
    /// </summary>
    public static void Open(string folder)
    {
        Directory.CreateDirectory(folder);
        place.Set(new Place(folder));
    }

    /// <summary>
    /// Copies everything into a second file in the background, in case the first can't be read some day. Call this when a hospital has been built
    /// from the data, so that damaged data never replaces a good copy.
    /// </summary>
    public static void KeepCopy() => place.Value.KeepCopy();

    /// <summary>
    /// Returns a preference from the copy made by <see cref="KeepCopy"/>, for use if the first file contains nonsense; null if there is none.
    /// </summary>
    public static string? InCopy(string preference) => Folder is { } home ? Salvage.InCopy(Path.Combine(home, FileName), preference) : null;

    /// <summary>Writes the data file again if it has been deleted during the game, for players who want to keep what they have played.</summary>
    public static void PutBack()
    {
        try { File.PutBack(); }
        catch (Exception problem) when (problem is Microsoft.Data.Sqlite.SqliteException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The file with the player's data can't be restored: {problem.Message}");
        }
    }

    sealed class Place(string? folder) : IDisposable
    {
        public readonly Task<DataFile> Opening = folder is { } home
            ? Task.Run(() => Open(Path.Combine(home, FileName)))
            : Task.FromResult(new DataFile());

        Task copying = Task.CompletedTask;

        public string? Folder => folder;

        static DataFile Open(string path)
        {
            try
            {
                FileRights.Keep(path);
                if (Salvage.IsNew(path)) FileRights.Make(path, like: path);
                return new DataFile(path);
            }
            catch (Exception problem) when (problem is Microsoft.Data.Sqlite.SqliteException or IOException or UnauthorizedAccessException)
            {
                throw new ClosedDataException($"{path} can't be opened and stays as it is: {problem.Message}\n\n"
                    + "Make sure that the disk has free space and that you may write there, then start the game again.", problem);
            }
        }

        public void KeepCopy()
        {
            if (copying.IsCompleted) copying = Task.Run(() =>
            {
                try { Opening.Result.KeepCopy(); }
                catch (Exception exception) when (exception is Microsoft.Data.Sqlite.SqliteException or IOException or UnauthorizedAccessException)
                {
                    Log.Warning($"The player's data couldn't be copied: {exception.Message}");
                }
            });
        }

        public void Dispose()
        {
            copying.Wait();
            // The program may have stopped waiting for a slow disk, but the file must stay open until everything passed on for writing has been stored.
            Preferences.FinishWriting();
            try { Opening.GetAwaiter().GetResult().Dispose(); }
            catch (ClosedDataException)
            {
                // The failure to open the file has already been reported to the code that wanted to use it.
            }
        }
    }
}
