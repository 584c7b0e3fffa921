namespace Wendmoor.Core;

/// <summary>Fetches the fonts of those languages that the game's own can't write.</summary>
public sealed class DownloadFontsOperation(IProgressable handler) : BaseDownloadAssetBundleOperation(handler)
{
    public override string GetAssetBundleName() => LoadingGame.FontsABName;
    public override int GetAssetBundleVersion() => DevelopGameParameters.Current.FontsAssetBundleVersion;
    protected override AssetBundle? Opened => BundleManager.Instance.fontsBundle;

    protected override void OnSuccess(AssetBundle assetBundle)
    {
        if (Opened is null) ForeignFonts.AddFrom(assetBundle);
        BundleManager.Instance.fontsBundle = assetBundle;
        LoadingGame.AreFontsChecked = true;
        handler.AplyUserLanguage();
        handler.GoNextOperation();
    }
}

/// <summary>Fetches the maternity ward; the player's first way there opens it.</summary>
public sealed class DownloadMaternitySceneOperation(IProgressable handler) : BaseDownloadAssetBundleOperation(handler)
{
    public override string GetAssetBundleName() => LoadingGame.MaternitySceneABName;
    public override int GetAssetBundleVersion() => DevelopGameParameters.Current.MaternitySceneAssetBundleVersion;
    protected override AssetBundle? Opened => LoadingGame.maternityBundle;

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
