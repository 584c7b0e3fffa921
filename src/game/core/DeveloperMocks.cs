namespace Wendmoor.Core;

/// <param name="shouldBeLoaded">Off keeps an entry in the file without using it.</param>
public sealed record MockedParameter(string key, string value, bool shouldBeLoaded = true);

/// <summary>Puts values from <c>build.json</c> in the place of what the decision points have answered, for trying them out.</summary>
static class DeveloperMocks
{
    /// <summary>Each time a hospital is built.</summary>
    public static void TryToInitializeMocks()
    {
        var build = DevelopGameParameters.Current;
        Replace(build.UseMockedBalancables, build.mockedBalanceData, BalancableConfig.InitializeBalancable);
        Replace(build.UseMockedBundledRewardDefinitions, build.mockedBundledDefinitions, BundledRewardDefinitionConfig.InstantiateConfig);
        Replace(build.UseMockedGiftsPerLevel, build.mockedGiftsPerLevel, LevelUpGiftsConfig.InstantiateConfig);
    }

    /// <summary>Features whose settings may be replaced, too, call it when they are read.</summary>
    internal static void Replace(bool isOn, MockedParameter[] parameters, Action<Dictionary<string, object?>> receiver)
    {
        if (!isOn) return;
        Log.Info($"{receiver.Method.DeclaringType!.Name} takes {parameters.Length} values from build.json.");
        receiver(parameters.Where(static parameter => parameter.shouldBeLoaded)
            .ToDictionary(static parameter => parameter.key, static parameter => (object?)parameter.value));
    }
}
