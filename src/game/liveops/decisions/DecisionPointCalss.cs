using Wendmoor.Platform.Services;

namespace Wendmoor.LiveOps;

/// <summary>Called with the parameters that the decision service has returned for a decision point.</summary>
public delegate void DecisionHandler(IReadOnlyDictionary<string, object?> parameters);

/// <summary>
/// A request to the decision service. It fetches remote settings or a message, or reports that the player has reached a decision point. Only
/// <c>RequestConfig</c> tries again if a request fails.
/// </summary>
public sealed class DecisionPointCalss
{
    const int maxRetries = 3;

    static readonly PerRun<List<DecisionPointCalss>> pendingRequests = new(() => []);

    readonly string sdecisionPointName;
    readonly DecisionHandler? handleRespons;
    readonly Action<Exception>? handleException;
    bool failed;

    DecisionPointCalss(string point, DecisionHandler? handleRespons, Action<Exception>? handleException)
    {
        sdecisionPointName = point;
        this.handleRespons = handleRespons;
        this.handleException = handleException;
    }

    /// <summary>The requests for settings that are still waiting for an answer, and those that have failed.</summary>
    public static IReadOnlyList<DecisionPointCalss> configList => pendingRequests.Value;

    public static bool atLestOnefailed => pendingRequests.Value.Exists(request => request.failed);

    internal static void RemoveFailed() => pendingRequests.Value.RemoveAll(request => request.failed);

    /// <summary>
    /// Requests the settings of a feature, and tries again a few times if this fails. If no answer arrives, the feature keeps its current
    /// settings.
    /// </summary>
    public static DecisionPointCalss RequestConfig(DecisionPoint _decisionPoint, DecisionHandler _handleRespons,
        Action<Exception>? _handleException = null)
    {
        var request = new DecisionPointCalss(_decisionPoint.ToString(), _handleRespons, _handleException);
        pendingRequests.Value.Add(request);
        request.RequestConfig(DeveloperMocks.GetMockedAnswer(_decisionPoint));
        return request;
    }

    /// <summary>Tells the service that the player has reached a decision point. If this fails, it isn't tried again.</summary>
    public static DecisionPointCalss Report(string _sdecisionPoint, DecisionHandler? _handleRespons = null,
        Action<Exception>? handleException = null, EventParameters? additionalParams = null)
    {
        var request = new DecisionPointCalss(_sdecisionPoint, _handleRespons, handleException);
        _ = request.Report(additionalParams);
        return request;
    }

    /// <param name="onResponse">Called with the message, or with null if there is none or the request failed.</param>
    public static void RequestImageMessage(string point, Action<ImageMessage?> onResponse, EventParameters? additionalParams = null) =>
        _ = FetchImageMessage(point, onResponse, additionalParams);

    static async Task FetchImageMessage(string point, Action<ImageMessage?> onResponse, EventParameters? additionalParams)
    {
        ImageMessage? message = null;
        try
        {
            message = ImageMessage.Parse(await new DecisionPointCalss(point, handleRespons: null, handleException: null)
                .Fetch(MergeWithGeneralParameters(additionalParams)));
            Log.Info(message is null ? "Engage didn't return an image message." : "Engage returned a valid image message.");
        }
        catch (Exception exception) { Log.Info($"Engagement failed: {point}: with: {exception.Message}"); }
        try { onResponse(message); }
        catch (Exception exception) { Log.Error($"The picture of the decision point {point} could not be used", exception); }
    }

    /// <param name="mockedResponse">An answer to use instead of asking the service; null to ask the service.</param>
    async void RequestConfig(IReadOnlyDictionary<string, object?>? mockedResponse)
    {
        for (var trys = 0; ; trys++)
            try
            {
                var parameters = mockedResponse ?? await Fetch([]);
                PassToHandler(parameters);
                pendingRequests.Value.Remove(this);
                return;
            }
            catch (Exception exception)
            {
                Log.Info($"Engage reported an error: {exception.Message} default (hardcoded) config for {sdecisionPointName} will be used");
                if (trys < maxRetries) continue;
                failed = true;
                handleException?.Invoke(exception);
                return;
            }
    }

    // Returns a task instead of void, because a test runner would otherwise wait forever if the engine stops before the answer arrives.
    async Task Report(EventParameters? additionalParams)
    {
        try
        {
            PassToHandler(await Fetch(MergeWithGeneralParameters(additionalParams)));
        }
        catch (Exception exception)
        {
            Log.Info("Engage reported an error: " + exception.Message);
            handleException?.Invoke(exception);
        }
    }

    static EventParameters MergeWithGeneralParameters(EventParameters? additionalParams)
    {
        var parameters = AnalyticsGeneralParameters.GetGeneralParams();
        foreach (var (key, value) in additionalParams ?? []) parameters[key] = value;
        return parameters;
    }

    Task<IReadOnlyDictionary<string, object?>> Fetch(EventParameters parameters) =>
        OutsideServices.Current.Decisions.Send(decisions => decisions.Fetch(sdecisionPointName, parameters));

    // Passes the answer to the feature. An error there is only logged, because asking again wouldn't help.
    void PassToHandler(IReadOnlyDictionary<string, object?> parameters)
    {
        // If the answer is empty, the feature keeps its current settings. Some handlers would otherwise clear them, and others would report an error.
        if (parameters.Count == 0) return;
        try { handleRespons?.Invoke(parameters); }
        catch (Exception exception) { Log.Error($"The answer of the decision point {sdecisionPointName} could not be used", exception); }
    }
}
