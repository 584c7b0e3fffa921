namespace Wendmoor.Epidemic;

/// <summary>How the epidemic centre works: <c>content/economy/epidemic-centre.json</c>. Times are seconds.</summary>
/// <param name="EpidemyEndTime">So long an outbreak lasts.</param>
/// <param name="RefreshAwaitTime">Between two looks at the player's own pleas.</param>
/// <param name="places">So many places have a name and a story.</param>
public sealed record EpidemicNumbers(int EpidemyEndTime, float RefreshAwaitTime, int HeliWaitingDurationInSeconds, int places)
{
    static readonly PerRun<EpidemicNumbers> current = new(static () => Content.Read<EpidemicNumbers>("economy/epidemic-centre.json"));

    public static EpidemicNumbers Current => current.Value;
}
