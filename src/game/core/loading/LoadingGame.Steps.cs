using System.Diagnostics;

namespace Wendmoor.Core;

// The queue of steps and what the steps ask for.
public sealed partial class LoadingGame
{
    void SetUpOperations()
    {
        operations.Clear();
        operation = null;
        float at = GetMinProgress();
        foreach (var step in Steps())
        {
            operations.Enqueue(step);
            step.TakeShare(at);
            at = step.EndProgress;
        }
    }

    IEnumerable<BasePartOperation> Steps()
    {
        var start = new ShowStartPanelOperation(this);
        var version = new CheckingVersionOperation(this);
        BasePartOperation[] settings = [new LoadDeltaConfigsOperation(this), new LoadGameBundlesOperation(this)];
        BasePartOperation[] last = [new ShowIntroOperation(this), new KnowPlayerOperation(this), new LoadMainSceneOperation(this)];
        // Nobody should fetch much for a version that can't be played any more.
        return DevelopGameParameters.Current.UseAssetBundles
            ? [version, start, .. settings, new DownloadFontsOperation(this), new DownloadMaternitySceneOperation(this), .. last]
            : [start, new LoadFontsFromResourcesOperation(this), version, .. settings, .. last];
    }

    public void GoNextOperation()
    {
        if (operation is not null) bar.Reach(operation.EndProgress / 100);
        if (!operations.TryDequeue(out operation))
        {
            Log.Info("Completed!");
            if (!Engine.Current.RepeatsExactly)
#pragma warning disable RS0030 // Measures the real start.
                Log.Info($"The hospital opens {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds:0} ms after the program's start.");
#pragma warning restore RS0030
            AnalyticsManager.Instance.OnLaunched();
            isComplete = true;
            // Before the hospital is seen.
            Listeners.Tell(Run_.Value.Completed, "the end of loading");
            screen.FadeAway();
            Object.Destroy();
            return;
        }
        bar.Begin(operation.EndProgress / 100);
        operation.Execute();
    }

    public void ProcessIfInternetConnection(Action callback) => Engine.Current.MainThread.Post(() =>
    {
        if (IsDestroyed) return;
        if (AccountManager.HasInternetConnection())
        {
            // Tables in the cloud open only to somebody who is known.
            if (IdentityFailure is not null) AskForIdentity();
            callback();
            return;
        }
        if (AreFontsChecked) AplyUserLanguage();
        ShowAlert(LoadingAlert.NO_INTERNET_CONNECTION, () => ProcessIfInternetConnection(callback));
    });
}
