namespace Wendmoor.ReputationSystem;

/// <summary>Gives the neighbours a reputation that matches their level. Depending on their temperament, they are better in one of the categories.</summary>
sealed class GrowingReputation : NeighbourActivity
{
    const long UpdateInterval = 6 * 3600;
    const double SecondsPerDay = 86400;

    /// <summary>The contents of content/neighbours/reputation.json.</summary>
    sealed record Numbers(Row[] amounts, double growsEachDay, TemperamentFactors[] favours);

    sealed record Row(int level, double Care, double Beauty, double Kindness)
    {
        public double Of(string category) => category switch { nameof(Care) => Care, nameof(Beauty) => Beauty, _ => Kindness };
    }

    sealed record TemperamentFactors(Temperament temperament, double Care, double Beauty, double Kindness)
    {
        public double Of(string category) => category switch { nameof(Care) => Care, nameof(Beauty) => Beauty, _ => Kindness };
    }

    static readonly Lazy<Numbers> numbers = new(static () => Content.Read<Numbers>("neighbours/reputation.json"));

    static string[] Categories => [.. ReputationSettings.Current.categories.Select(static category => category.name)];

    public override async Task Simulate(SimulatedPeriod period)
    {
        if (period.Now < period.From) return;
        // Rounded down to a quarter of a day, so that the cloud tables are written less often.
        var days = Math.Max(0, period.Now / UpdateInterval * UpdateInterval - period.FirstPlayedAt) / SecondsPerDay;
        List<ReputationModel> news = [];
        foreach (var who in period.Neighbours.Where(static who => who.Level >= numbers.Value.amounts[0].level))
        {
            var amounts = Categories.Select(category => AmountOf(who, category, days)).ToArray();
            var scores = string.Join(';', amounts);
            if (who.Card.ReputationScores == scores) continue;
            news.AddRange(amounts.Select((amount, i) => new ReputationModel { CategoryID = Categories[i], SaveID = who.ID, Amount = amount }));
            who.Card.ReputationScores = scores;
        }
        await CloudTables.SaveAll(news);
    }

    static int AmountOf(Neighbour who, string category, double days)
    {
        Row[] rows = numbers.Value.amounts;
        var next = Array.FindIndex(rows, row => row.level > who.Level);
        var (below, above) = next < 0 ? (rows[^1], rows[^1]) : (rows[next - 1], rows[next]);
        var progress = below == above ? 0 : (who.Level + who.Progress - below.level) / (above.level - below.level);
        var amount = below.Of(category) + (above.Of(category) - below.Of(category)) * progress;
        var favour = Array.Find(numbers.Value.favours, favour => favour.temperament == who.Temperament)?.Of(category) ?? 1;
        return (int)(amount * favour * (1 + numbers.Value.growsEachDay * days));
    }
}
