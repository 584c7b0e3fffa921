using System.Globalization;
using System.Text;

namespace Wendmoor.DevTools.Pacing;

/// <summary>Plays the economy with a diligent and a casual player, and tells how fast they come on.</summary>
public static class PacingReport
{
    static readonly (string Name, double[] Hours, double Minutes, double First)[] players =
    [
        ("diligent", [8, 10.5, 13, 16, 19, 21.5], 15, 75),
        ("casual", [12.5, 20], 12, 40),
    ];

    public static string Write(int days)
    {
        var played = players.Select(plan => Play(plan.Hours, plan.Minutes, plan.First, days)).ToList();
        var text = new StringBuilder("level");
        foreach (var (name, _, _, _) in players) text.Append(Line($"{name + " day",16}{"hours",8}{"coins",10}"));
        text.AppendLine();
        foreach (var level in Enumerable.Range(2, 11).Concat([15, 17, 20, 23, 26, 30, 35, 40, 45, 50, 52]))
        {
            text.Append(Line($"{level,5}"));
            foreach (var player in played)
                text.Append(player.Milestones.Find(milestone => milestone.Level == level) is { } reached
                    ? Line($"{reached.Time / PacedPlayer.Day,16:0.00}{reached.Online / 3600,8:0.0}{reached.Earned,10}") : new string(' ', 34));
            text.AppendLine();
        }
        foreach (var (plan, player) in players.Zip(played))
        {
            text.AppendLine(Line($"{plan.Name}: level {player.Level} after {days} days at most; cures: {List(player.Cures)}"));
            text.AppendLine(Line($"  visits with nothing to do, by level: {List(player.DullVisits)}"));
            text.AppendLine(Line($"  of {player.Lateness.Count} kinds of rooms and machines {player.Lateness.Count(kind => kind.Value == 0)} were bought at their own level; later: {List(player.Lateness.Where(kind => kind.Value > 0))}"));
            if (player.VitaminHours.Order().ToList() is { Count: > 0 } hours)
                text.AppendLine(Line($"  {hours.Count} patients wanted vitamins; half of them were well after {hours[hours.Count / 2]:0.0} hours, nine of ten after {hours[hours.Count * 9 / 10]:0.0}"));
            text.AppendLine(Line($"  income: {List(player.Income.OrderByDescending(source => source.Value))}"));
            text.AppendLine(Line($"  spent: {List(player.Spent.OrderByDescending(use => use.Value))}"));
        }
        return text.ToString();
    }

    static PacedPlayer Play(double[] hours, double minutes, double first, int days)
    {
        using var engine = new Engine();
        BundleManager.Instance.config = Content.Read<List<ConfigModel>>("services/configs.json").Find(static row => row.Key == "version");
        var player = new PacedPlayer(new SceneObject("Player").Add<GameState>());
        player.Play(days, hours, minutes, first);
        return player;
    }

    static string Line(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
    static string List<TName, TValue>(IEnumerable<KeyValuePair<TName, TValue>> entries) =>
        string.Join(", ", entries.Select(entry => $"{entry.Key} {entry.Value}")) is { Length: > 0 } list ? list : "none";
}
