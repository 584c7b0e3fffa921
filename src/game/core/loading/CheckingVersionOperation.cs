using System.Text.Json;
using Wendmoor.Platform.Services;

namespace Wendmoor.Core;

/// <summary>
/// Stops a game under maintenance, and one whose version is too old. Only a clear "not supported" counts: a version service
/// that can't be reached stops nobody.
/// </summary>
public sealed class CheckingVersionOperation(IProgressable handler) : BasePartOperation(handler)
{
    /// <summary>What the service says of this version.</summary>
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
            handler.ShowAlert(LoadingAlert.Of(exception), ProcessIfInternetConnection);
        }
    }

    static async Task<bool> IsSupported()
    {
        var root = RemoteSettingsManager.versionURL is { Length: > 0 } known ? known : DevelopGameParameters.Current.VersionAddress;
        var address = $"{root}prod/android/{Device.GameVersion}";
        Log.Info($"Checking version: {address}");
        WebAnswer answer;
        try { answer = await OutsideServices.Current.Version.Ask(service => service.Get(address)); }
        catch (Exception exception) when (exception is HttpRequestException or ServiceException) { answer = new WebAnswer(false, 0, "", exception.Message); }
        Log.Info($"Version answer: {answer.Status} {answer.Body.ReplaceLineEndings(" ").Trim()}");
        if (answer.IsSuccess) return JsonSerializer.Deserialize<VersionData>(answer.Body) is { supported: true };
        Log.Warning($"Getting version error: {answer.Error}");
        return true;
    }

    // There is no way into the game with this version: the alert comes back.
    void OpenStore() => NewVersion.Get(() => handler.ShowAlert(LoadingAlert.NEW_VERSION, OpenStore));
}
