namespace Wendmoor.ReputationSystem;

/// <summary>
/// Sets the reputation of neighbours who have reached the minimum level for it. It grows with their level and over time, and also depends on
/// their temperament.
/// </summary>
sealed class NeighbourReputation : NeighbourActivity
{
    const long UpdateInterval = 6 * 3600;
    const double SecondsPerDay = 86400;

    sealed record Settings(Row[] amounts, double growsEachDay, TemperamentFactors[] favours);

    sealed record Row(int level, double Care, double Beauty, double Kindness)
    {
        public double GetValue(string category) => category switch { nameof(Care) => Care, nameof(Beauty) => Beauty, _ => Kindness };
    }

    sealed record TemperamentFactors(Temperament temperament, double Care, double Beauty, double Kindness)
    {
        public double GetValue(string category) => category switch { nameof(Care) => Care, nameof(Beauty) => Beauty, _ => Kindness };
    }

    static readonly Lazy<Settings> settings = new(static () => Content.Read<Settings>("neighbours/reputation.json"));

    static string[] Categories => [.. ReputationSettings.Current.categories.Select(static category => category.name)];

    public override async Task Simulate(SimulatedPeriod period)
    {
        if (period.Now < period.From) return;
        // The current time is rounded down to a quarter of a day, so that the cloud tables are written less often.
        var days = Math.Max(0, period.Now / UpdateInterval * UpdateInterval - period.FirstPlayedAt) / SecondsPerDay;
        List<ReputationModel> changedRows = [];
        foreach (var neighbour in period.Neighbours.Where(static neighbour => neighbour.Level >= settings.Value.amounts[0].level))
        {
            var amounts = Categories.Select(category => GetAmount(neighbour, category, days)).ToArray();
            var scores = string.Join(';', amounts);
            if (neighbour.PublicSave.ReputationScores == scores) continue;
            changedRows.AddRange(amounts.Select((amount, i) => new ReputationModel { CategoryID = Categories[i], SaveID = neighbour.ID, Amount = amount }));
            neighbour.PublicSave.ReputationScores = scores;
        }
        await CloudTables.SaveAll(changedRows);
    }

    static int GetAmount(Neighbour neighbour, string category, double days)
    {
        Row[] rows = settings.Value.amounts;
        var next = Array.FindIndex(rows, row => row.level > neighbour.Level);
        var (lowerRow, upperRow) = next < 0 ? (rows[^1], rows[^1]) : (rows[next - 1], rows[next]);
        var progress = lowerRow == upperRow ? 0 : (neighbour.Level + neighbour.LevelProgress - lowerRow.level) / (upperRow.level - lowerRow.level);
        var amount = lowerRow.GetValue(category) + (upperRow.GetValue(category) - lowerRow.GetValue(category)) * progress;
        var factor = Array.Find(settings.Value.favours, factor => factor.temperament == neighbour.Temperament)?.GetValue(category) ?? 1;
        return (int)(amount * factor * (1 + settings.Value.growsEachDay * days));
    }
}
