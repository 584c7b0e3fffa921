namespace Wendmoor.DevTools.Pacing;

/// <summary>
/// A made-up player who plays the economy's data with its real formulas, but without map and people: taps what is ready, cures whoever can
/// be cured, makes what patients lack and buys what is unlocked. Quests, guests, outbreaks, the market, boosters and mastery are left
/// out; all of them speed a real player up, so this is the slow end.
/// </summary>
public sealed partial class PacedPlayer
{
    public const double Day = 86400;
    const int LastLevel = 52, FirstCoins = 650, PatientTaps = 10, TutorialTaps = 4;
    const double TutorialSeconds = 2400;

    readonly GameData data = GameData.Current;
    readonly GameState state;

    // The level gained last gives its gifts at once, as the game does.
    int level = 1, experience, coins = FirstCoins, diamonds = 40, energy, earned = FirstCoins;
    double time, online, taps;

    public PacedPlayer(GameState state)
    {
        this.state = state;
        state.hospitalLevel = level;
        built["2xBedsRoom"] = 1;
        built["ProbTab"] = tables.Count;
        panacea = PanaceaLevels[0].Amount * 0.9;
        AddWard();
        Milestones.Add(new Milestone(1, 0, 0, FirstCoins));
    }

    public sealed record Milestone(int Level, double Time, double Online, int Earned);

    static Chance Chance => Engine.Current.Chance;

    public int Level => level;
    public List<Milestone> Milestones { get; } = [];
    public Dictionary<string, long> Income { get; } = [];
    public Dictionary<string, long> Spent { get; } = [];
    public Dictionary<string, int> Cures { get; } = [];

    /// <summary>Visits, by level, in which there was nothing to buy, build or cure.</summary>
    public Dictionary<int, int> DullVisits { get; } = [];

    /// <summary>By how many levels after its own each kind of room and machine was bought.</summary>
    public Dictionary<string, int> Lateness { get; } = [];

    /// <summary>How long each patient lay there who wanted vitamins.</summary>
    public List<double> VitaminHours { get; } = [];

    /// <param name="hours">When the player comes, each day.</param>
    /// <param name="minutes">How long each visit lasts, and the very first.</param>
    public void Play(int days, double[] hours, double minutes, double firstMinutes)
    {
        const double tick = 15;
        var lastCures = -1;
        for (var day = 0; day < days && level < LastLevel; day++)
            for (var visit = 0; visit < hours.Length; visit++)
            {
                var begins = day * Day + (hours[visit] - hours[0]) * 3600;
                if (day == 0 && visit > 0 && begins < firstMinutes * 60) continue;
                if (begins > time) Advance(begins - time);
                var ends = time + 60 * (day == 0 && visit == 0 ? firstMinutes : minutes);
                var isGood = false;
                for (var step = 0; time < ends; step++)
                {
                    if (step % 8 == 0) isGood |= Shop();
                    Tap();
                    Advance(tick);
                    online += tick;
                }
                var cures = Cures.GetValueOrDefault("ward");
                if (!isGood && cures == lastCures) Count(DullVisits, level);
                lastCures = cures;
            }
    }

    void Tap()
    {
        // While the tutorial is read there is little else.
        taps = online > TutorialSeconds ? PatientTaps : TutorialTaps;
        OpenBuildings();
        CollectCoins();
        CollectMedicines();
        CureBeds();
        Produce();
    }

    void Advance(double seconds)
    {
        time += seconds;
        AdvanceClinic(seconds);
        AdvanceLaboratory(seconds);
    }

    void Gain(int experience, int coins, string source)
    {
        this.coins += coins;
        earned += coins;
        Add(Income, $"coins {source}", coins);
        Add(Income, $"experience {source}", experience);
        this.experience += experience;
        while (level < LastLevel && this.experience >= state.GetExpForLevel(level))
        {
            this.experience -= state.GetExpForLevel(level);
            ReachLevel(level + 1);
        }
    }

    void ReachLevel(int next)
    {
        state.hospitalLevel = level = next;
        Milestones.Add(new Milestone(level, time, online, earned));
        if (level >= 3) panacea = PanaceaRow.Amount;
        if (level is 15) AddPatches(6);
        else if (level > 15 && level % 5 == 0) AddPatches(3);
        if (level >= data.LevelUpGifts.Gifts.Length) return;
        var gift = data.LevelUpGifts.For(level);
        foreach (var (medicine, amount) in gift.medicines)
            if (medicine.type == MedicineType.Special) tools[medicine.GetSpecialItemTarget() == SpecialItemTarget.Tank ? 1 : 0] += amount;
            else stock[medicine.Key] += amount;
        foreach (var (type, amount) in gift.resources)
            switch (type)
            {
                case ResourceType.Coin: Gain(0, amount, "gifts"); break;
                case ResourceType.Diamonds: diamonds += amount; break;
                case ResourceType.PositiveEnergy: energy += amount; break;
            }
    }

    void Pay(int amount, string why)
    {
        coins -= amount;
        Add(Spent, why, amount);
    }

    static void Add(Dictionary<string, long> to, string name, long amount)
    {
        if (amount != 0) to[name] = to.GetValueOrDefault(name) + amount;
    }


    static void Count<T>(Dictionary<T, int> in_, T name, int by = 1) where T : notnull => in_[name] = in_.GetValueOrDefault(name) + by;
}
