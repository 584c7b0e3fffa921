using Wendmoor.Platform.Services;

namespace Wendmoor.LiveOps;

/// <summary>Reports events of the game to the analytics service, with the exact names and keys that the service knows.</summary>
public sealed partial class AnalyticsController
{
    const int ExceptionTextLimit = 70;

    static readonly PerRun<AnalyticsController> current = new(() => new());

    public static AnalyticsController instance => current.Value;

    /// <summary>How the player got to the shop, for reports about purchases.</summary>
    public static CurrentIAPFunnel currentIAPFunnel { get => instance.funnel; set => instance.funnel = value; }

    /// <summary>Whether the player's hospital has already been loaded in this run.</summary>
    public static bool GameLoadedShown { get => instance.gameLoadedShown; set => instance.gameLoadedShown = value; }

    /// <summary>The number of times that the shop has been opened in this run.</summary>
    public static int IapPopUpCounter { get => instance.iapPopUpCounter; set => instance.iapPopUpCounter = value; }

    CurrentIAPFunnel funnel;
    bool gameLoadedShown;
    int iapPopUpCounter;

    AnalyticsController()
    {
        Engine.Current.Paused += () => ReportPauseOrResume(AnalyticsLoadingStep.GamePaused);
        Engine.Current.Resumed += () => ReportPauseOrResume(AnalyticsLoadingStep.GameResumed);
        // Closing the window doesn't pause the game first, but is reported as a pause.
        Engine.Current.Quitting += () => ReportPauseOrResume(AnalyticsLoadingStep.GamePaused);
    }

    void ReportPauseOrResume(AnalyticsLoadingStep step)
    {
        ReportLoadingProcess(step, (int)Engine.Current.Clock.RealTime);
        DeltaDNAController.instance.ReportPendingItems(fromPause: true);
        AnalyticsGeneralParameters.SaveGeneralParameters();
        // This may be the last chance to send anything.
        OutsideServices.Current.Analytics.Implementation.Flush();
    }

    public void ReportEvent(string eventName, EventParameters? par = null)
    {
        DeltaDNAController.instance.ReportEvent(eventName, par);
        AppsFlyerController.ReportEvent(eventName, par);
    }

    /// <param name="gamestateLevel">The hospital's level. Reports without it contain -2.</param>
    public void ReportBug(string bugName, int gamestateLevel = -2, bool isVisiting = false) => ReportEvent("bug", new()
    {
        ["bugName"] = bugName,
        ["gamestateLevel"] = gamestateLevel,
        ["isVisiting"] = isVisiting,
    });

    public void ReportException(string bugName, Exception e)
    {
        var parameters = new EventParameters { ["bugName"] = bugName };
        AddText("message", e.Message);
        AddText("source", e.Source);
        AddText("stackTrace", e.StackTrace);
        ReportEvent("exception", parameters);
        Log.Error("Reported exception: " + bugName, e);

        void AddText(string key, string? text)
        {
            if (!string.IsNullOrEmpty(text)) parameters[key] = text.Length > ExceptionTextLimit ? text[..ExceptionTextLimit] : text;
        }
    }

    /// <summary>
    /// Notes the current time as the time of the last save, which later events include. Does nothing unless <paramref name="isCloud"/> is true.
    /// </summary>
    public void ReportSave(bool isCloud)
    {
        if (isCloud) AnalyticsGeneralParameters.lastSaveDate = (int)ServerTime.getTime();
    }

    /// <summary>Tells the decision service that the player has reached a decision point. The delay is in seconds of game time.</summary>
    public void ReportDecisionPoint(DecisionPoint decisionPoint, float delay, DecisionHandler? hendleRespons = null,
        Action<Exception>? handleException = null, EventParameters? additionalParams = null) =>
        ReportDecisionPoint(decisionPoint.ToString(), delay, hendleRespons, handleException, additionalParams);

    public void ReportDecisionPoint(string sdecisionPoint, float delay, DecisionHandler? hendleRespons = null,
        Action<Exception>? handleException = null, EventParameters? additionalParams = null) =>
        Routines.RunAfter(delay, () => DecisionPointCalss.Report(sdecisionPoint, hendleRespons, handleException, additionalParams));

    public void RegisterForPushNotifications() => DeltaDNAController.instance.RegisterForPushNotifications();
}

public sealed class EventParameters : OrderedDictionary<string, object?>;

public abstract class BaseAnalyticParams
{
    protected readonly EventParameters parameters = [];

    public EventParameters GetParams() => parameters;

    public virtual void Initialize() { }
}

/// <summary>The names of rewards for reports to the analytics service. The game doesn't use them at the moment.</summary>
public static class AnalyticsStrings
{
    public const string RewardCoin = "coin";
    public const string RewardDiamond = "diamond";
    public const string RewardAdBillboard = "reward_ad_billboard";
    public const string RewardAdBillboardDiamond = "reward_ad_billboard_diamond";
    public const string RewardAdBubbleBoy = "reward_ad_bubbleboy";
    public const string RewardAdDailyQuest = "reward_ad_dailyquest";
    public const string RewardAdCoins = "reward_ad_coins";
}
