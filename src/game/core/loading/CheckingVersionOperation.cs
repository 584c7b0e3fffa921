using System.Text.Json;
using Wendmoor.Platform.Services;

namespace Wendmoor.Core;

/// <summary>
/// Stops loading if the game is under maintenance, if its version is no longer supported, or if the cloud tables can't be read. If only the
/// version service can't be reached, loading continues.
/// </summary>
public sealed class CheckingVersionOperation(IProgressable handler) : BasePartOperation(handler)
{
    /// <summary>The response from the version service.</summary>
    public sealed class VersionData
    {
        public float TimeStamp { get; set; }
        public bool supported { get; set; }
    }

    public override void Execute()
    {
        ShowChecking();
        ProcessIfInternetConnection();
    }

    public override async void ExecuteIfConnection()
    {
        try
        {
            var config = await ConfigConnector.LoadAsync("version");
            if (config is null || config.MaintenanceAndroid)
            {
                handler.ShowAlert(LoadingAlert.MAINTENANCE, ProcessIfInternetConnection);
                return;
            }
            BundleManager.Instance.config = config;
            if (await IsSupported()) handler.GoNextOperation();
            else handler.ShowAlert(LoadingAlert.NEW_VERSION, OpenStore);
        }
        catch (Exception exception)
        {
            Log.Warning($"Getting version error: {exception.GetBaseException().Message}");
            handler.ShowAlert(LoadingAlert.CreateForException(exception), ProcessIfInternetConnection);
        }
    }

    static async Task<bool> IsSupported()
    {
        var root = RemoteSettingsManager.versionURL is { Length: > 0 } remoteAddress ? remoteAddress : DevelopGameParameters.Current.VersionAddress;
        var address = $"{root}prod/android/{Device.GameVersion}";
        Log.Info($"Checking version: {address}");
        WebResult response;
        try { response = await OutsideServices.Current.Version.Send(service => service.Get(address)); }
        catch (Exception exception) when (exception is HttpRequestException or ServiceException) { response = new WebResult(Status: 0, Body: "", exception.Message); }
        Log.Info($"Version answer: {response.Status} {response.Body.ReplaceLineEndings(" ").Trim()}");
        if (response.IsSuccess) return JsonSerializer.Deserialize<VersionData>(response.Body) is { supported: true };
        Log.Warning($"Getting version error: {response.Error}");
        return true;
    }

    // Shows the alert again after the store page has been opened, because this version can't be played any more.
    void OpenStore() => NewVersion.OpenStorePageOrQuit(() => handler.ShowAlert(LoadingAlert.NEW_VERSION, OpenStore));
}
