namespace Wendmoor.Social;

/// <summary>Help that the player has just given to somebody who asked for it. It is kept in the player's record until the tables have answered.</summary>
/// <param name="Host">The save id of the player who asked.</param>
/// <param name="Place">The place that needs help, as named in the plea.</param>
/// <param name="Asked">The time of the plea, if known. It distinguishes the plea from later ones for the same place.</param>
public abstract record Favour(string Host, string Place, long? Asked)
{
    /// <summary>Pays the reward if the help has arrived. Otherwise, gives back whatever the player has spent on it.</summary>
    public abstract void End(bool isHelped);
}

/// <summary>
/// Keeps track of the help that the player gives to others until the tables confirm it. The player's record contains this help, so it isn't
/// forgotten if the program is killed. Once the tables have answered, the player gets the reward, or gets back whatever they have spent.
/// </summary>
public abstract class SentHelp<T> where T : Plea, new()
{
    readonly List<Favour> notes = [];
    // Help that is being sent to the tables at the moment, in its saved form. Sending can continue after the scene has ended, so the next scene
    // doesn't check this help until it has been sent.
    static readonly PerRun<HashSet<string>> underWay = new(static () => []);
    readonly Feature owner;
    readonly Lookout lookout;

    /// <param name="seconds">The number of seconds between two checks for unconfirmed help.</param>
    protected SentHelp(Feature owner, float seconds) => (this.owner, lookout) = (owner, new(seconds, Settle));

    /// <summary>What this kind of help is called in the log.</summary>
    protected abstract string Name { get; }

    /// <summary>Returns the favour described by a text from the record, or null if it can't be read.</summary>
    protected abstract Favour? Read(string text);

    /// <returns>False if nobody needs this help any more.</returns>
    protected virtual Task<bool> Give(T plea) => Pleas<T>.Help(plea);

    public List<string> SaveToStringList() => [.. notes.Select(static note => note.ToString())];

    /// <summary>Reads the unconfirmed help from the player's record and asks the tables whether it has arrived.</summary>
    public void LoadFromStringList(IEnumerable<string> saved)
    {
        notes.Clear();
        notes.AddRange(saved.Select(Read).OfType<Favour>());
        if (notes.Count > 0) Refresh();
    }

    public void End() => lookout.Close();

    /// <summary>Asks the tables at once whether the unconfirmed help has arrived.</summary>
    public void Refresh() => _ = Settle();

    public bool IsUnderWay(string host, string place) => notes.Exists(note => note.Host == host && note.Place == place);

    /// <summary>
    /// Adds the help to the player's record and sends it to the tables. In the same step, the caller must deduct whatever the help costs, such as
    /// medicines.
    /// </summary>
    protected void Send(Favour note)
    {
        notes.Add(note);
        _ = TryToSend(note);
    }

    async Task TryToSend(Favour note)
    {
        var (home, text) = (Stay.AtHome, note.ToString());
        underWay.Value.Add(text);
        try
        {
            var isSaved = await SaveSynchronizer.Instance.SaveFirst();
            var isHelped = isSaved && await Give(new() { UserID = note.Host, Place = note.Place, Asked = note.Asked });
            if (home.IsOver) return;
            End(note, isHelped);
            if (!isSaved) BaseGameState.Display.Say(Texts.Get("FRIENDS/NOT_SENT"));
            else if (!isHelped) BaseGameState.Display.Say(Toast.NoHelpNeeded);
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Could not save fulfilled {Name}: {failure.GetBaseException().Message}");
            if (home.IsOver) return;
            var isRefused = CloudTables.IsRefusal(failure);
            BaseGameState.Display.Say(Texts.Get(isRefused ? "FRIENDS/NOT_SENT" : "HELP/NO_ANSWER"));
            if (isRefused) End(note, isHelped: false); else Watch();
        }
        finally { underWay.Value.Remove(text); }
    }

    void End(Favour note, bool isHelped)
    {
        // The favour may be gone if the record has been loaded again in the meantime.
        if (notes.RemoveAll(other => other.ToString() == note.ToString()) == 0) return;
        SaveSynchronizer.Instance.InstantSave();
        note.End(isHelped);
    }

    void Watch()
    {
        if (notes.Count == 0) lookout.Close();
        else if (!lookout.IsOpen) lookout.Open(owner);
    }

    /// <summary>Asks the tables whether the unconfirmed help has arrived.</summary>
    async Task Settle()
    {
        var home = Stay.AtHome;
        foreach (var note in notes.Where(static note => !underWay.Value.Contains(note.ToString())).ToArray())
        {
            try
            {
                var row = await CloudTables.Load<T>(note.Host, note.Place);
                if (home.IsOver) return;
                // If the plea is gone or has been replaced by a newer one for the same place, assume that its owner has received the help.
                End(note, isHelped: row is not { helped: false } || note.Asked is { } asked && row.Asked != asked);
            }
            catch (Exception failure) when (!Content.Stops(failure))
            {
                Log.Warning($"It isn't known yet whether help has reached {CognitoEntry.Print(note.Host)}: {failure.GetBaseException().Message}");
            }
        }
        if (!home.IsOver) Watch();
    }
}
