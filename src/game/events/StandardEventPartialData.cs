using System.Globalization;
using static Wendmoor.Balance.StandardEventKeys;

namespace Wendmoor.Events;

/// <summary>
/// The factor by which an event changes a balance number for players who have reached a certain level. Without an event, this factor is 1.
/// </summary>
public sealed record StandardEventPartialData(StandardEventKeys key, float eventValue, int minLevel)
{
    const char PARSER_SEPARATOR = '#';

    // Example: "1.5#10" is a factor of 1.5 for players who have reached level 10.
    public static StandardEventPartialData? Parse(StandardEventKeys key, string text)
    {
        if (text.Split(PARSER_SEPARATOR) is [var value, var level, ..] && ReadFactor(value) is { } factor
            && int.TryParse(level, CultureInfo.InvariantCulture, out var minLevel))
            return new StandardEventPartialData(key, factor, minLevel);
        Log.Error($"Cant unparse standard event partial data for {key} with error: \"{text}\"");
        return null;
    }

    /// <summary>Returns the factor of an effect, or null if the effect has an unknown type or an invalid factor.</summary>
    public static StandardEventPartialData? FromEffect(EventEffectModel effect) =>
        Enum.TryParse(effect.Type, out StandardEventKeys key) && Enum.GetName(key) == effect.Type && ReadFactor(effect.Parameter) is { } factor
            ? new(key, factor, effect.MinLevel) : null;

    /// <summary>The highest factor that is accepted. A higher one is probably a typing mistake.</summary>
    const float MaxFactor = 100;

    // Thousands separators aren't allowed, because "1,5" would be read as 15.
    static float? ReadFactor(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var factor) && factor is >= 0 and <= MaxFactor ? factor : null;

    /// <summary>
    /// The factor that belongs to the text. If the event shortens a time, the text says "faster", "sooner" or "more often" instead, so half the time is
    /// a factor of 2. Null if nothing is left of the time.
    /// </summary>
    public float? DescribedFactor => !ChangesTime ? eventValue : eventValue > 0 ? 1 / eventValue : null;

    bool ChangesTime => key is nextVIPArriveCooldown_FACTOR or nextEpidemyCooldown_FACTOR or nextFreeBubbleBoy_FACTOR
        or treasureChestInterval_FACTOR or doctorsWorkingTime_FACTOR or medicineProductionTime_FACTOR or diagnosticStationsTime_FACTOR;

    /// <summary>Returns the key of the text that tells players what the event changes, or "-" if there is none.</summary>
    public string GetDetailInfoTerm() => key switch
    {
        shovelDrawChance_FACTOR => CreateTextKey(1),
        positiveEnergyFromKids_FACTOR => CreateTextKey(2),
        nextVIPArriveCooldown_FACTOR => CreateTextKey(3),
        nextEpidemyCooldown_FACTOR => CreateTextKey(4),
        nextFreeBubbleBoy_FACTOR => CreateTextKey(5),
        treasureChestInterval_FACTOR => CreateTextKey(6),
        bacteriaSpreadDuration0_FACTOR or bacteriaSpreadDuration1_FACTOR or bacteriaSpreadDuration2_FACTOR => CreateTextKey(7),
        expForGardenHelp_FACTOR => CreateTextKey(8),
        panaceaCollectorFillRate_FACTOR => CreateTextKey(9),
        spawnKidChance_FACTOR => CreateTextKey(10),
        patientToDiagnoseChance_FACTOR => CreateTextKey(11),
        patientWithBacteriaChance_FACTOR => CreateTextKey(12),
        shovelDrawChanceForHelpInGarden_FACTOR => CreateTextKey(13),
        bacteriaReward0_FACTOR or bacteriaReward1_FACTOR or bacteriaReward2_FACTOR => CreateTextKey(14),
        maxGiftsPerDay_FACTOR or rewardForTODOSCoins_FACTOR or rewardForTODOSDiamonds_FACTOR => CreateTextKey(17),
        positiveEnergyRewardForHelpInTreatment_MIN_FACTOR or positiveEnergyRewardForHelpInTreatment_MAX_FACTOR or expForHelpingInTreatmentRoom_FACTOR =>
            CreateTextKey(20),
        >= doctorsWorkingTime_FACTOR and <= costOfDiagnosis_FACTOR => CreateTextKey(21 + (key - doctorsWorkingTime_FACTOR)),
        coinsForAds_FACTOR => CreateTextKey(30),
        diamondsForAds_FACTOR => CreateTextKey(31),
        _ => "-",
    };

    static string CreateTextKey(int number) => string.Create(CultureInfo.InvariantCulture, $"EVENTS/EVENT_INFO_{number}");
}
