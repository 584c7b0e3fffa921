namespace Wendmoor.Core;

/// <summary>Downloads fonts for characters that the game's main fonts don't contain.</summary>
public sealed class DownloadFontsOperation(IProgressable handler) : BaseDownloadAssetBundleOperation(handler)
{
    public override string GetAssetBundleName() => LoadingGame.FontsABName;
    public override int GetAssetBundleVersion() => DevelopGameParameters.Current.FontsAssetBundleVersion;
    protected override AssetBundle? LoadedBundle => BundleManager.Instance.fontsBundle;
    public override void SetProgressRange(float from) => (StartProgress, EndProgress) = (1, ToDownload() ? 5 : 1);

    protected override void OnSuccess(AssetBundle assetBundle)
    {
        if (LoadedBundle is null) ForeignFonts.AddFrom(assetBundle);
        BundleManager.Instance.fontsBundle = assetBundle;
        LoadingGame.AreFontsChecked = true;
        handler.AplyUserLanguage();
        handler.GoNextOperation();
    }
}

/// <summary>Tells the player how much will be downloaded. The game doesn't use this step at the moment.</summary>
public sealed class CheckAssetBundleToDownloadSizeOperation(IProgressable handler) : BasePartOperation(handler)
{
    public override void Execute()
    {
        var size = handler.GetOperations().OfType<BaseDownloadAssetBundleOperation>()
            .Where(static step => step.ToDownload()).Sum(static step => step.GetAssetBundleSize());
        if (size == 0) handler.GoNextOperation();
        else NativeAlerts.ShowNativeAlert(Texts.Get("DOWNLOAD_PROMPT", size), Texts.Get("OK"), Texts.Get("INFO_TITLE"), handler.GoNextOperation);
    }
}

/// <summary>Downloads the asset bundle of the maternity ward, unless this device already has it.</summary>
public sealed class DownloadMaternitySceneOperation(IProgressable handler) : BaseDownloadAssetBundleOperation(handler)
{
    public override string GetAssetBundleName() => LoadingGame.MaternitySceneABName;
    public override int GetAssetBundleVersion() => DevelopGameParameters.Current.MaternitySceneAssetBundleVersion;
    protected override AssetBundle? LoadedBundle => LoadingGame.maternityBundle;
    public override void SetProgressRange(float from) => (StartProgress, EndProgress) = (from, ToDownload() ? 80 : from);
    protected override float FinalShownPercentage => 100;

    public override void Execute()
    {
        if (ToDownload())
        {
            ProcessIfInternetConnection();
            return;
        }
        ShowLoading();
        handler.GoNextOperation();
    }

    protected override void OnSuccess(AssetBundle assetBundle)
    {
        LoadingGame.maternityBundle = assetBundle;
        handler.GoNextOperation();
    }
}
