namespace Wendmoor.Platform.Storage;

/// <summary>
/// Where this run keeps what belongs to the player. A run that opens no folder, as a test, keeps it in memory.
/// </summary>
public static class PlayerData
{
    public const string FileName = "player.db";

    static readonly PerRun<Place> place = new(() => new Place(null));

    /// <summary>The folder, or none when nothing is to be left on the disk.</summary>
    public static string? Folder => place.Value.Folder;

    /// <summary>Waits until it is open.</summary>
    public static DataFile File => place.Value.Opening.GetAwaiter().GetResult();

    /// <summary>The same for those who work beside the game and can wait.</summary>
    public static Task<DataFile> Opening => place.Value.Opening;

    /// <summary>Comes first, for what was read before belongs to no folder. The file is opened beside the program's start.</summary>
    public static void Open(string folder)
    {
        Directory.CreateDirectory(folder);
        place.Set(new Place(folder));
    }

    /// <summary>
    /// Copies everything into a second file, beside the game, for the day when the first can't be read. Comes when a hospital was
    /// built from the data: what is damaged must not take the place of a good copy.
    /// </summary>
    public static void KeepCopy() => place.Value.KeepCopy();

    /// <summary>A preference as the second file has it, for when the first tells nonsense; null for none.</summary>
    public static string? InCopy(string preference) => Folder is { } home ? Salvage.InCopy(Path.Combine(home, FileName), preference) : null;

    /// <summary>For a player whose folder is gone, and who wants to keep what they have played.</summary>
    public static void PutBack()
    {
        try { File.PutBack(); }
        catch (Exception problem) when (problem is Microsoft.Data.Sqlite.SqliteException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The player's data can't be put back: {problem.Message}");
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
                    + "See that the disk has room and that you may write there, then start the game again.", problem);
            }
        }

        public void KeepCopy()
        {
            if (copying.IsCompleted) copying = Task.Run(() =>
            {
                try { Opening.Result.KeepCopy(); }
                catch (Exception exception) when (exception is Microsoft.Data.Sqlite.SqliteException or IOException or UnauthorizedAccessException)
                {
                    Log.Warning($"There is no second copy of the player's data: {exception.Message}");
                }
            });
        }

        public void Dispose()
        {
            copying.Wait();
            try { Opening.GetAwaiter().GetResult().Dispose(); }
            catch (ClosedDataException)
            {
                // Whoever wanted to use it was told.
            }
        }
    }
}
