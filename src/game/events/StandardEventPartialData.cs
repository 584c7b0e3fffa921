using System.Globalization;
using static Wendmoor.Balance.StandardEventKeys;

namespace Wendmoor.Events;

/// <summary>One number that an event changes, for players from a level on. Its value takes the place of the usual factor 1.</summary>
public sealed record StandardEventPartialData(StandardEventKeys key, float eventValue, int minLevel)
{
    const char PARSER_SEPARATOR = '#';

    // "1.5#10": the factor, then the level.
    public static StandardEventPartialData? Parse(StandardEventKeys key, string text)
    {
        if (text.Split(PARSER_SEPARATOR) is [var value, var level, ..] && ReadFactor(value) is { } factor
            && int.TryParse(level, CultureInfo.InvariantCulture, out var from))
            return new StandardEventPartialData(key, factor, from);
        Log.Error($"Cant unparse standard event partial data for {key} with error: \"{text}\"");
        return null;
    }

    /// <summary>Null for what can't be read: an unknown number, or a factor that would take from the player what they have.</summary>
    public static StandardEventPartialData? Of(EventEffectModel effect) =>
        Enum.TryParse(effect.Type, out StandardEventKeys key) && Enum.GetName(key) == effect.Type && ReadFactor(effect.Parameter) is { } factor
            ? new(key, factor, effect.MinLevel) : null;

    /// <summary>Work that was begun on a special day goes on after it: with a larger slip of the pen it would last for years.</summary>
    const float Most = 100;

    // Without a sign between thousands: "1,5" would be 15.
    static float? ReadFactor(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var factor) && factor is >= 0 and <= Most ? factor : null;

    /// <summary>The text that tells players of it; "-" for what nobody notices.</summary>
    public string GetDetailInfoTerm() => key switch
    {
        shovelDrawChance_FACTOR => Term(1),
        positiveEnergyFromKids_FACTOR => Term(2),
        nextVIPArriveCooldown_FACTOR => Term(3),
        nextEpidemyCooldown_FACTOR => Term(4),
        nextFreeBubbleBoy_FACTOR => Term(5),
        treasureChestInterval_FACTOR => Term(6),
        bacteriaSpreadDuration0_FACTOR or bacteriaSpreadDuration1_FACTOR or bacteriaSpreadDuration2_FACTOR => Term(7),
        expForGardenHelp_FACTOR => Term(8),
        panaceaCollectorFillRate_FACTOR => Term(9),
        spawnKidChance_FACTOR => Term(10),
        patientToDiagnoseChance_FACTOR => Term(11),
        patientWithBacteriaChance_FACTOR => Term(12),
        shovelDrawChanceForHelpInGarden_FACTOR => Term(13),
        bacteriaReward0_FACTOR or bacteriaReward1_FACTOR or bacteriaReward2_FACTOR => Term(14),
        maxGiftsPerDay_FACTOR or rewardForTODOSCoins_FACTOR or rewardForTODOSDiamonds_FACTOR => Term(17),
        positiveEnergyRewardForHelpInTreatment_MIN_FACTOR or positiveEnergyRewardForHelpInTreatment_MAX_FACTOR or expForHelpingInTreatmentRoom_FACTOR =>
            Term(20),
        >= doctorsWorkingTime_FACTOR and <= costOfDiagnosis_FACTOR => Term(21 + (key - doctorsWorkingTime_FACTOR)),
        coinsForAds_FACTOR => Term(30),
        diamondsForAds_FACTOR => Term(31),
        _ => "-",
    };

    static string Term(int number) => string.Create(CultureInfo.InvariantCulture, $"EVENTS/EVENT_INFO_{number}");
}
