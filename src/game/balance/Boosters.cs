namespace Wendmoor.Balance;

/// <summary>The player's stock of boosters.</summary>
sealed class Boosters : Feature
{
    public override void Read(Arrival arrival) => BoosterManager.Instance.LoadFromString(arrival.Save.Booster, arrival.IsVisit);
    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Boosters, static save => save.Booster = BoosterManager.Instance.SaveToString())];
}
