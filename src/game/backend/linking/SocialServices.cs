using Wendmoor.Platform.Services;

namespace Wendmoor.Backend;

/// <summary>Gives access to the providers of social accounts.</summary>
public static class SocialServices
{
    static Service<ISocial> Service => OutsideServices.Current.Social;

    /// <summary>Returns the value that represents this service in the user's row. All services except Facebook share one.</summary>
    public static UserModel.Providers GetProvider(this SocialServiceType service) =>
        service is SocialServiceType.Facebook ? UserModel.Providers.FACEBOOK : UserModel.Providers.GAMECENTER;

    /// <summary>Returns the service's name for the log.</summary>
    public static string GetName(this SocialServiceType service) => service is SocialServiceType.GooglePlayGames ? "Google Play Games" : service.ToString();

    /// <summary>Whether players can sign in with the service. If not, there is no button for it.</summary>
    public static bool IsAvailable(this SocialServiceType service) => Service.Implementation.IsAvailable(service.ToString());

    public static bool IsSignedIn(this SocialServiceType service) => Service.Implementation.GetAccount(service.ToString()) is not null;

    /// <inheritdoc cref="ISocial.SignIn"/>
    public static async Task<SocialAccount> SignIn(this SocialServiceType service, bool isInteractive = true)
    {
        var account = await Service.Send(social => social.SignIn(service.ToString(), isInteractive));
        if (service is SocialServiceType.Facebook) AnalyticsGeneralParameters.facebookId = account.Id;
        else AnalyticsGeneralParameters.gamecenterId = account.Id;
        return account;
    }

    /// <inheritdoc cref="ISocial.ReopenSignInPage"/>
    public static void ReopenSignInPage(this SocialServiceType service) => Service.Implementation.ReopenSignInPage(service.ToString());

    /// <inheritdoc cref="ISocial.ReportAchievement"/>
    public static async void ReportAchievement(this SocialServiceType service, string achievement, double percent)
    {
        var social = Service.Implementation;
        try { await Service.Send(() => social.ReportAchievement(service.ToString(), achievement, Math.Clamp(percent, 0, 100))); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Info($"Failed to report achievement {achievement}: {exception.Message}"); }
    }

    public static void SignOut(this SocialServiceType service) => Service.Implementation.SignOut(service.ToString());
}
