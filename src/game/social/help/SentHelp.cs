namespace Wendmoor.Social;

/// <summary>What the player has just done for somebody who asks. Its text stands in the record until the tables have answered.</summary>
/// <param name="Host">Who asks.</param>
/// <param name="Place">As their plea names it.</param>
/// <param name="Asked">Tells the plea from later ones for the same place, if that is known.</param>
public abstract record Favour(string Host, string Place, long? Asked)
{
    /// <summary>It is paid, or undone, in the same step that takes its note out of the record.</summary>
    public abstract void End(bool isHelped);
}

/// <summary>
/// Help on its way to others. From the click until the tables have answered there is a note of it, also during visits; then it turns into the
/// reward, or is undone. One without an answer stays until a later look tells, even if the program was killed meanwhile.
/// </summary>
public abstract class SentHelp<T> where T : Plea, new()
{
    readonly List<Favour> notes = [];
    // Requests outlive a scene: the next one must not settle what is still on its way.
    static readonly PerRun<HashSet<string>> underWay = new(static () => []);
    readonly Feature owner;
    readonly Lookout lookout;

    /// <param name="seconds">Between two looks at what has no answer.</param>
    protected SentHelp(Feature owner, float seconds) => (this.owner, lookout) = (owner, new(seconds, Settle));

    /// <summary>What the log calls its pleas.</summary>
    protected abstract string Name { get; }

    /// <summary>The favour of a text in the record; null for one that can't be read.</summary>
    protected abstract Favour? Read(string text);

    /// <returns>False when nobody asks for that any more, and the help is undone.</returns>
    protected virtual Task<bool> Give(T plea) => Pleas<T>.Help(plea);

    public List<string> SaveToStringList() => [.. notes.Select(static note => note.ToString())];

    /// <summary>The player begins here.</summary>
    public void LoadFromStringList(IEnumerable<string> saved)
    {
        notes.Clear();
        notes.AddRange(saved.Select(Read).OfType<Favour>());
        if (notes.Count > 0) Refresh();
    }

    public void End() => lookout.Close();

    /// <summary>Looks at once what has become of help without an answer.</summary>
    public void Refresh() => _ = Settle();

    public bool IsUnderWay(string host, string place) => notes.Exists(note => note.Host == host && note.Place == place);

    /// <summary>Notes it and tells the tables. Whatever it costs has been taken in the same step.</summary>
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
        // The record may have been read anew meanwhile.
        if (notes.RemoveAll(other => other.ToString() == note.ToString()) == 0) return;
        SaveSynchronizer.Instance.InstantSave();
        note.End(isHelped);
    }

    void Watch()
    {
        if (notes.Count == 0) lookout.Close();
        else if (!lookout.IsOpen) lookout.Open(owner);
    }

    /// <summary>Asks the tables what has become of help without an answer.</summary>
    async Task Settle()
    {
        var home = Stay.AtHome;
        foreach (var note in notes.Where(static note => !underWay.Value.Contains(note.ToString())).ToArray())
        {
            try
            {
                var row = await CloudTables.Load<T>(note.Host, note.Place);
                if (home.IsOver) return;
                // One that is gone has been brought home by its owner, who may have asked for that place again since.
                End(note, isHelped: row is not { helped: false } || note.Asked is { } asked && row.Asked != asked);
            }
            catch (Exception failure) when (!Content.Stops(failure))
            {
                Log.Warning($"Nobody knows yet whether help has reached {note.Host}: {failure.GetBaseException().Message}");
            }
        }
        if (!home.IsOver) Watch();
    }
}
