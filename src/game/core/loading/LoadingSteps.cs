using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>
/// Waits until the player presses the play button, if something has to be downloaded or
/// <see cref="DevelopGameParameters.ForceToShowStartingPanel"/> is set.
/// </summary>
public sealed class ShowStartPanelOperation(IProgressable handler) : BasePartOperation(handler)
{
    public override void Execute()
    {
        if (!DevelopGameParameters.Current.ForceToShowStartingPanel && !handler.GetOperations().Any(static step => step.ToDownload()))
        {
            handler.GoNextOperation();
            return;
        }
        handler.SetPlayButtonAction(() =>
        {
            handler.SetStartingPanelActive(false);
            handler.GoNextOperation();
        });
        handler.SetStartingPanelActive(true);
    }
}

/// <summary>Marks the fonts as ready and switches to the player's language. There is nothing to load, because the fonts come with the game.</summary>
public sealed class LoadFontsFromResourcesOperation(IProgressable handler) : BasePartOperation(handler)
{
    public override void Execute()
    {
        ShowLoading();
        LoadingGame.AreFontsChecked = true;
        handler.AplyUserLanguage();
        handler.GoNextOperation();
    }
}

/// <summary>Fetches the remote settings. If a request isn't answered, the game keeps its current settings.</summary>
public sealed class LoadDeltaConfigsOperation(IProgressable handler) : BasePartOperation(handler)
{
    public override void Execute()
    {
        ShowChecking();
        ProcessIfInternetConnection();
    }

    public override void ExecuteIfConnection() => DeltaDNAController.instance.RequestConfigs(
        () =>
        {
            Log.Info("Delta configs loaded successfully");
            handler.GoNextOperation();
        },
        exception =>
        {
            Log.Warning($"Failed to load delta configs. Exception: {exception}");
            handler.GoNextOperation();
        });
}

/// <summary>
/// Shows the intro to new players who haven't seen it yet, unless the remote settings switch it off. A test hospital opens without it.
/// </summary>
public sealed class ShowIntroOperation(IProgressable handler) : BasePartOperation(handler)
{
    public override void Execute()
    {
        ShowLoading();
        if (StartOptions.Current is { IsWelcomePending: true, TestHospital: null } && Preferences.GetInt(LoadingGame.IntroSeenKey) == 0
            && MiscellaneousDeltaConfig.ShowIntro)
            handler.ShowIntro();
        else handler.GoNextOperation();
    }
}

public sealed class WaitForIdentityOperation(LoadingGame game) : BasePartOperation(game)
{
    bool isWaitingForTap;

    public override void Execute()
    {
        // The last request for the identity may have failed because there was no connection yet.
        if (game.IdentityFailure is not null) game.RequestIdentity();
        OnUpdate();
    }

    public override void OnUpdate()
    {
        if (CognitoEntry.UserID is not null) handler.GoNextOperation();
        else if (game.IdentityFailure is not null && !isWaitingForTap)
        {
            isWaitingForTap = true;
            handler.ShowAlert(LoadingAlert.CreateForException(game.IdentityFailure), () =>
            {
                isWaitingForTap = false;
                game.RequestIdentity();
            });
        }
    }
}

/// <summary>Builds the hospital behind the loading screen.</summary>
public sealed class LoadMainSceneOperation(IProgressable handler) : BasePartOperation(handler)
{
    SceneLoad? load;

    public override void SetProgressRange(float from) => (StartProgress, EndProgress) = (from, handler.GetMaxProgress());

    public override void Execute()
    {
        ShowLoading();
        handler.StopIntoAnimationCoroutine();
        load = Engine.Current.Scenes.Load("MainScene");
    }

    public override void OnUpdate()
    {
        if (load is null) return;
        ShowProgress(load.Progress);
        if (!load.IsDone) return;
        load = null;
        handler.GoNextOperation();
    }
}
