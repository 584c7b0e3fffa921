using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;
using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>Brings a player with a question to those who answer, together with what they will ask first.</summary>
public static class HelpDesk
{
    // Without a task to lose: what goes wrong unforeseen reaches the log.
    public static async void Ask()
    {
        var facts = new Dictionary<string, string>
        {
            ["Support code"] = AnalyticsGeneralParameters.supportCode ?? "",
            ["Version"] = Device.GameVersion,
            ["System"] = $"{Device.Platform}, {Device.OSVersion}",
            ["Time"] = Engine.Current.Clock.Now.ToString("u"),
        };
        var (folder, answer) = (PlayerData.Folder, (string?)null);
        try { answer = await OutsideServices.Current.Support.Ask(support => support.Open(facts, folder)); }
        catch (Exception exception) when (exception is ServiceException or HttpRequestException or IOException)
        {
            Log.Warning($"Nobody can be asked for help: {exception.Message}");
        }
        if (answer is not null && answer.StartsWith("http", StringComparison.Ordinal) && Links.Open(answer)) return;
        MessageController.instance?.ShowMessage(answer is null ? Texts.Get("HELP_UNREACHABLE") : Texts.Get("HELP_FACTS", answer));
    }
}
