namespace Wendmoor.Core;

/// <summary>One step of loading the game. The next step starts when this one calls <see cref="IProgressable.GoNextOperation"/>.</summary>
public abstract class BasePartOperation(IProgressable handler)
{
    protected readonly IProgressable handler = handler;

    /// <summary>
    /// The progress of loading at the start and the end of the step, in percent. Both are the same if the step doesn't move the loading bar.
    /// </summary>
    public float StartProgress { get; protected set; }

    /// <inheritdoc cref="StartProgress"/>
    public float EndProgress { get; protected set; }

    /// <param name="start">The percentage at which the previous step ends.</param>
    public virtual void SetProgressRange(float start) => StartProgress = EndProgress = start;

    /// <summary>Whether the step has to download something that this device doesn't have yet.</summary>
    public virtual bool ToDownload() => false;

    public abstract void Execute();

    /// <summary>Runs the part of the step that needs an internet connection.</summary>
    public virtual void ExecuteIfConnection() { }

    /// <summary>Called in each step of the game while this loading step is running.</summary>
    public virtual void OnUpdate() { }

    protected void ProcessIfInternetConnection() => handler.ProcessIfInternetConnection(ExecuteIfConnection);

    /// <summary>Shows how much of this loading step is done, from 0 to 1.</summary>
    protected void ShowProgress(float fraction) => handler.SetProgressValue((StartProgress + (EndProgress - StartProgress) * fraction) / 100);

    protected void ShowChecking() => handler.SetProgressTitle(Texts.Get("CHECKING"));
    protected void ShowLoading() => handler.SetProgressTitle(Texts.Get("LOADING"));
}
