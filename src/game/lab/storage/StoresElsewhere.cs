namespace Wendmoor.Lab;

/// <summary>Storage and tank in a house where they don't stand: the stock is the same, and so is the room for it.</summary>
sealed class StoresElsewhere : Feature
{
    public override Scenes Scenes => Scenes.Maternity;

    ElixirContainerModel? store, tank;

    public override void Read(Arrival arrival)
    {
        var player = Game.Instance.gameState();
        (player.ElixirStore, player.ElixirTank) =
            (store = ElixirContainerModel.InitFromSave(ElixirStorage.ObjectTag, arrival.Save), tank = ElixirContainerModel.InitFromSave(ElixirTank.ObjectTag, arrival.Save));
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
    [
        (RecordPart.Others, save =>
        {
            store?.Save(save);
            tank?.Save(save);
        }),
    ];
}
