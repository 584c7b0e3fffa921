namespace Wendmoor.Epidemic;

/// <summary>The settings of the epidemic centre, from <c>content/economy/epidemic-centre.json</c>. Times are in seconds.</summary>
/// <param name="EpidemyEndTime">How long an outbreak lasts.</param>
/// <param name="RefreshAwaitTime">The time between two checks of the cloud tables for help with boxes.</param>
/// <param name="places">How many different places can ask the player for help.</param>
public sealed record EpidemicSettings(int EpidemyEndTime, float RefreshAwaitTime, int HeliWaitingDurationInSeconds, int places)
{
    static readonly PerRun<EpidemicSettings> current = new(static () => Content.Read<EpidemicSettings>("economy/epidemic-centre.json"));

    public static EpidemicSettings Current => current.Value;
}
