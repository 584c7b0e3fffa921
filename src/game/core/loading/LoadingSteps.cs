using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>Asks the player to start when there is much to fetch first.</summary>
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

/// <summary>The fonts that came with the game can show the player's language from here on.</summary>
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

/// <summary>Fetches the features' remote settings; without an answer each keeps its own.</summary>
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

/// <summary>Shows the story of the first day once, to players who have not seen it.</summary>
public sealed class ShowIntroOperation(IProgressable handler) : BasePartOperation(handler)
{
    public override void Execute()
    {
        ShowLoading();
        if (Preferences.GetInt(LoadingGame.IntroSeen) == 0 && MiscellaneousDeltaConfig.ShowIntro) handler.ShowIntro();
        else handler.GoNextOperation();
    }
}

/// <summary>Waits until it is known who plays.</summary>
public sealed class KnowPlayerOperation(LoadingGame game) : BasePartOperation(game)
{
    bool isWaitingForTap;

    public override void Execute()
    {
        // The first attempt may have been before there was a connection.
        if (game.IdentityFailure is not null) game.AskForIdentity();
        OnUpdate();
    }

    public override void OnUpdate()
    {
        if (CognitoEntry.UserID is not null) handler.GoNextOperation();
        else if (game.IdentityFailure is not null && !isWaitingForTap)
        {
            isWaitingForTap = true;
            handler.ShowAlert(LoadingAlert.Of(game.IdentityFailure), () =>
            {
                isWaitingForTap = false;
                game.AskForIdentity();
            });
        }
    }
}

/// <summary>Builds the hospital behind the loading screen.</summary>
public sealed class LoadMainSceneOperation(IProgressable handler) : BasePartOperation(handler)
{
    SceneLoad? load;

    public override void TakeShare(float from) => (StartProgress, EndProgress) = (from, handler.GetMaxProgress());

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
