namespace Wendmoor.Core;

/// <summary>
/// One step of loading. It starts when its turn comes, and the next one starts when it calls
/// <see cref="IProgressable.GoNextOperation"/>.
/// </summary>
public abstract class BasePartOperation(IProgressable handler)
{
    protected readonly IProgressable handler = handler;

    /// <summary>The hundredths of the bar at which it starts and ends: the same for what takes no time worth showing.</summary>
    public float StartProgress { get; protected set; }

    /// <inheritdoc cref="StartProgress"/>
    public float EndProgress { get; protected set; }

    /// <param name="from">Where the step before it ends.</param>
    public virtual void TakeShare(float from) => StartProgress = EndProgress = from;

    /// <summary>It has to fetch something that this machine doesn't have yet.</summary>
    public virtual bool ToDownload() => false;

    public abstract void Execute();

    /// <summary>The part that needs a connection.</summary>
    public virtual void ExecuteIfConnection() { }

    /// <summary>Every frame while it is this step's turn.</summary>
    public virtual void OnUpdate() { }

    protected void ProcessIfInternetConnection() => handler.ProcessIfInternetConnection(ExecuteIfConnection);

    /// <summary>Its own progress, from 0 to 1.</summary>
    protected void ShowProgress(float share) => handler.SetProgressValue((StartProgress + (EndProgress - StartProgress) * share) / 100);

    protected void ShowChecking() => handler.SetProgressTitle(Texts.Get("CHECKING"));
    protected void ShowLoading() => handler.SetProgressTitle(Texts.Get("LOADING"));
}
