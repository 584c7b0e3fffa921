using System.Diagnostics;

namespace Wendmoor.Core;

public sealed partial class LoadingGame
{
    void SetUpOperations()
    {
        operations.Clear();
        operation = null;
        float progress = GetMinProgress();
        foreach (var step in CreateSteps())
        {
            operations.Enqueue(step);
            step.SetProgressRange(progress);
            progress = step.EndProgress;
        }
    }

    IEnumerable<BasePartOperation> CreateSteps()
    {
        var start = new ShowStartPanelOperation(this);
        var version = new CheckingVersionOperation(this);
        BasePartOperation[] settings = [new LoadDeltaConfigsOperation(this), new LoadGameBundlesOperation(this)];
        BasePartOperation[] last = [new ShowIntroOperation(this), new WaitForIdentityOperation(this), new LoadMainSceneOperation(this)];
        // Check the game's version before any large download, because the download would be useless if this version is no longer supported.
        return DevelopGameParameters.Current.UseAssetBundles
            ? [version, start, .. settings, new DownloadFontsOperation(this), new DownloadMaternitySceneOperation(this), .. last]
            : [start, new LoadFontsFromResourcesOperation(this), version, .. settings, .. last];
    }

    public void GoNextOperation()
    {
        if (operation is not null) bar.SetFinishedFraction(operation.EndProgress / 100);
        if (!operations.TryDequeue(out operation))
        {
            Log.Info("Completed!");
            if (!Engine.Current.IsDeterministic)
#pragma warning disable RS0030 // The start of the program can only be measured with the system's own clock.
                Log.Info($"The hospital opens {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds:0} ms after the program's start.");
#pragma warning restore RS0030
            AnalyticsManager.Instance.OnLaunched();
            isComplete = true;
            // Notify the listeners before the loading screen fades away, so that they can act before the player sees the scene.
            Listeners.Notify(runState.Value.Completed, "the end of loading");
            screen.FadeAway();
            Object.Destroy();
            return;
        }
        bar.BeginStep(operation.EndProgress / 100);
        operation.Execute();
    }

    public void ProcessIfInternetConnection(Action callback) => Engine.Current.MainThread.Post(() =>
    {
        if (IsDestroyed) return;
        if (AccountManager.HasInternetConnection())
        {
            // The tables in the cloud can only be read once the player's identity is known.
            if (IdentityFailure is not null) RequestIdentity();
            callback();
            return;
        }
        if (AreFontsChecked) AplyUserLanguage();
        ShowAlert(LoadingAlert.NO_INTERNET_CONNECTION, () => ProcessIfInternetConnection(callback));
    });
}
