using System.Globalization;

namespace Wendmoor.Maternity;

/// <summary>
/// A mother's details, such as the durations of her stages, the vitamins that she needs, and the experience points that the player gets for her.
/// </summary>
public sealed class MaternityCharacterInfo : BaseCharacterInfo
{
    public enum Stage { Diagnose = 1, Vitamines = 2, WaitingForLabor = 3, InLabor = 4, HealingAndBounding = 5 }

    const int MinExpForSendToDiagnose = 3, MinExpForVitamines = 1, MinExpForLabor = 15, MinExpForHealingAndBonding = 83, DefaultExp = 10;

    // How long the mother prepares for the birth, gives birth, and bonds with her baby, in seconds.
    public int MaxPreLabourTime, MaxLabourTime, MaxHealingAndBondingTime;

    /// <summary>Whether the player has seen the mother's card since she reached her bed.</summary>
    public bool PatientShown;

    /// <summary>The vitamins that the mother needs, with their amounts. Empty until the player has collected the result of her blood test.</summary>
    public OrderedDictionary<MedicineDatabaseEntry, int> RequiredCures { get; } = [];

    public override string GetLikesString() => Texts.Get("MOTHERS_LIKES/LIKES_" + Likes);
    public override string GetDislikesString() => "";

    /// <summary>Picks random durations for a new mother.</summary>
    public void Randomize()
    {
        MaxHealingAndBondingTime = MaternityCoreLoopParametersHolder.GetBondingTime();
        var labourStageTime = MaternityCoreLoopParametersHolder.GetLaborStageTime();
        MaxPreLabourTime = MaternityCoreLoopParametersHolder.RandomBetween((int)(labourStageTime * 0.25f), (int)(labourStageTime * 0.75f));
        MaxLabourTime = labourStageTime - MaxPreLabourTime;
    }

    public int GetExpForStage(Stage stage)
    {
        var isFirst = !Game.Instance.gameState().IsMaternityFirstLoopCompleted;
        var labourStageTime = MaxPreLabourTime + MaxLabourTime;
        return stage switch
        {
            Stage.Diagnose => Math.Max(MinExpForSendToDiagnose, MaternityCoreLoopParametersHolder.GetBloodTestExpReward()),
            Stage.Vitamines or Stage.WaitingForLabor or Stage.InLabor or Stage.HealingAndBounding when isFirst =>
                MaternityCoreLoopParametersHolder.GetExpInFirstLoopForStage(stage, labourStageTime == 0
                    ? 0 : (stage == Stage.InLabor ? MaxLabourTime : MaxPreLabourTime) / (float)labourStageTime),
            Stage.Vitamines => RequiredCures.Sum(static need =>
                Math.Max(MinExpForVitamines, MaternityCoreLoopParametersHolder.GetMaternityExpForVitamin(need.Key, 1)) * need.Value),
            Stage.WaitingForLabor => Math.Max(MinExpForLabor, MaternityCoreLoopParametersHolder.GetExperienceForStage(MaxPreLabourTime)),
            Stage.InLabor => Math.Max(MinExpForLabor, MaternityCoreLoopParametersHolder.GetExperienceForStage(MaxLabourTime)),
            Stage.HealingAndBounding => Math.Max(MinExpForHealingAndBonding, MaternityCoreLoopParametersHolder.GetExperienceForStage(MaxHealingAndBondingTime)),
            _ => DefaultExp,
        };
    }

    /// <summary>Whether all the vitamins that the mother needs are in stock.</summary>
    public bool HasAllVitamins => RequiredCures.All(static need => Game.Instance.gameState().GetCureCount(need.Key.reference) >= need.Value);

    // In "5400@7200@14400@1@Vitamins(0)#3*Vitamins(1)#2", for example, the first three numbers are the durations of the exercises, the birth and
    // the bonding, in seconds. The 1 means that the player has seen the mother's card. After that come the vitamins that she needs, with their
    // amounts.

    const char FieldSeparator = '@', VitaminSeparator = '*', AmountSeparator = '#';

    public string SaveToString() => string.Create(CultureInfo.InvariantCulture,
        $"{MaxPreLabourTime}{FieldSeparator}{MaxLabourTime}{FieldSeparator}{MaxHealingAndBondingTime}{FieldSeparator}{(PatientShown ? 1 : 0)}{FieldSeparator}")
        + string.Join(VitaminSeparator, RequiredCures.Select(static need => string.Create(CultureInfo.InvariantCulture, $"{need.Key.reference}{AmountSeparator}{need.Value}")));

    /// <summary>Restores the details from a saved text. Parts that can't be read are set to zero or left out.</summary>
    public void FromString(string save)
    {
        var fields = save.Split(FieldSeparator);
        MaxPreLabourTime = ReadSeconds(0);
        MaxLabourTime = ReadSeconds(1);
        MaxHealingAndBondingTime = ReadSeconds(2);
        PatientShown = fields.ElementAtOrDefault(3) == "1";
        RequiredCures.Clear();
        foreach (var (vitamin, amount) in ReadVitamins(save)) RequiredCures[vitamin] = amount;

        int ReadSeconds(int field) => SaveText.TryParse(fields.ElementAtOrDefault(field), out int seconds) ? Math.Max(seconds, 0) : 0;
    }

    /// <summary>
    /// Returns only the vitamins from a mother's saved details. This also works in the hospital, where the mothers of the ward aren't loaded.
    /// </summary>
    public static OrderedDictionary<MedicineDatabaseEntry, int> ReadVitamins(string save)
    {
        var vitamins = new OrderedDictionary<MedicineDatabaseEntry, int>();
        foreach (var need in save.Split(FieldSeparator).ElementAtOrDefault(4)?.Split(VitaminSeparator, StringSplitOptions.RemoveEmptyEntries) ?? [])
            if (need.Split(AmountSeparator) is [var name, var number, ..] && MedicineRef.Parse(name) is { type: MedicineType.Vitamins } vitamin
                && SaveText.TryParse(number, out int amount) && amount > 0)
                vitamins[vitamin.Entry] = amount;
            else Log.Warning($"\"{need}\" isn't a vitamin that a mother could need; it is left out.");
        return vitamins;
    }
}
