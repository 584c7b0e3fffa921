namespace Wendmoor.Social;

/// <summary>Help that the player has just given to somebody who asked for it. It is kept in the player's record until the tables have answered.</summary>
/// <param name="HostID">The save id of the player who asked.</param>
/// <param name="Place">The place that needs help, as named in the request.</param>
/// <param name="RequestTime">The time of the request, if known. It distinguishes the request from later ones for the same place.</param>
public abstract record PendingHelp(string HostID, string Place, long? RequestTime)
{
    /// <summary>Pays the reward if the help has arrived. Otherwise, gives back whatever the player has spent on it.</summary>
    public abstract void Complete(bool isHelped);
}

/// <summary>
/// Keeps track of the help that the player gives to others until the tables confirm it. The player's record contains this help, so it isn't
/// forgotten if the program is killed. Once the tables have answered, the player gets the reward, or gets back whatever they have spent.
/// </summary>
public abstract class PendingHelpTracker<T> where T : BaseHelpRequest, new()
{
    readonly List<PendingHelp> pendingHelp = [];
    // Help that is being sent to the tables at the moment, in its saved form. Sending can continue after the scene has ended, so the next scene
    // doesn't check this help until it has been sent.
    static readonly PerRun<HashSet<string>> helpBeingSent = new(static () => []);
    readonly Feature owner;
    readonly PeriodicCheck periodicCheck;

    protected PendingHelpTracker(Feature owner, float checkInterval)
    {
        this.owner = owner;
        periodicCheck = new(checkInterval, CheckPendingHelp);
    }

    /// <summary>What this kind of help is called in the log.</summary>
    protected abstract string LogName { get; }

    /// <summary>Returns the help described by a text from the record, or null if it can't be read.</summary>
    protected abstract PendingHelp? Parse(string text);

    /// <returns>Whether the help counts, so that the player gets the reward.</returns>
    protected virtual Task<bool> SendHelp(T request) => HelpRequestConnector<T>.MarkAsHelped(request);

    public List<string> SaveToStringList() => [.. pendingHelp.Select(static help => help.ToString())];

    /// <summary>Reads the unconfirmed help from the player's record and asks the tables whether it has arrived.</summary>
    public void LoadFromStringList(IEnumerable<string> saved)
    {
        pendingHelp.Clear();
        pendingHelp.AddRange(saved.Select(Parse).OfType<PendingHelp>());
        if (pendingHelp.Count > 0) CheckNow();
    }

    public void StopChecks() => periodicCheck.Stop();

    public void CheckNow() => _ = CheckPendingHelp();

    public bool IsPending(string hostID, string place) => pendingHelp.Exists(help => help.HostID == hostID && help.Place == place);

    /// <summary>
    /// Adds the help to the player's record, saves the game and sends the help to the tables. Immediately before this call, the caller must
    /// deduct whatever the help costs, such as medicines.
    /// </summary>
    protected void AddAndSendHelp(PendingHelp help)
    {
        pendingHelp.Add(help);
        _ = TryToSendHelp(help);
    }

    async Task TryToSendHelp(PendingHelp help)
    {
        var session = PlayerSession.ForCurrentScene;
        var savedHelp = help.ToString();
        helpBeingSent.Value.Add(savedHelp);
        try
        {
            var isSaved = await SaveSynchronizer.Instance.SaveBeforeRequest();
            var isHelped = isSaved && await SendHelp(new() { UserID = help.HostID, Place = help.Place, Asked = help.RequestTime });
            if (session.IsOver) return;
            CompleteHelp(help, isHelped);
            if (!isSaved) BaseGameState.Display.ShowMessage(Texts.Get("FRIENDS/NOT_SENT"));
            else if (!isHelped) BaseGameState.Display.ShowMessage(Toast.NoHelpNeeded);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Could not save fulfilled {LogName}: {exception.GetBaseException().Message}");
            if (session.IsOver) return;
            var isRefused = CloudTables.IsDefiniteFailure(exception);
            BaseGameState.Display.ShowMessage(Texts.Get(isRefused ? "FRIENDS/NOT_SENT" : "HELP/NO_ANSWER"));
            if (isRefused) CompleteHelp(help, isHelped: false); else UpdatePeriodicCheck();
        }
        finally { helpBeingSent.Value.Remove(savedHelp); }
    }

    void CompleteHelp(PendingHelp help, bool isHelped)
    {
        // The help may be gone if another check has already completed it, or if the record has been loaded again in the meantime.
        if (pendingHelp.RemoveAll(other => other.ToString() == help.ToString()) == 0) return;
        SaveSynchronizer.Instance.InstantSave();
        help.Complete(isHelped);
    }

    void UpdatePeriodicCheck()
    {
        if (pendingHelp.Count == 0) periodicCheck.Stop();
        else if (!periodicCheck.IsRunning) periodicCheck.Start(owner);
    }

    /// <summary>Asks the tables whether the unconfirmed help has arrived.</summary>
    async Task CheckPendingHelp()
    {
        var session = PlayerSession.ForCurrentScene;
        foreach (var help in pendingHelp.Where(static help => !helpBeingSent.Value.Contains(help.ToString())).ToArray())
        {
            try
            {
                // After an absence, simulated neighbours may delete the request, which would then no longer show whether the help has arrived.
                var row = await OtherPlayersSync.ReadAtOnce(() => CloudTables.Load<T>(help.HostID, help.Place));
                if (session.IsOver) return;
                // If the request is gone or has been replaced by a newer one for the same place, assume that its owner has received the help.
                CompleteHelp(help, isHelped: row is not { helped: false } || help.RequestTime is { } asked && row.Asked != asked);
            }
            catch (Exception exception) when (!Content.MustEndProgram(exception))
            {
                Log.Warning($"It isn't known yet whether help has reached {CognitoEntry.GetHash(help.HostID)}: {exception.GetBaseException().Message}");
            }
        }
        if (!session.IsOver) UpdatePeriodicCheck();
    }
}
