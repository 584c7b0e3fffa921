using Wendmoor.Lab;

namespace Wendmoor.Tests.Lab;

public sealed class StorageScreenTests
{
    static MedicineRef GetTool(int id) => new(MedicineType.Special, id);

    [Fact]
    public void The_storage_is_enlarged_with_tools_and_missing_ones_can_be_bought()
    {
        using var hospital = new TestHospital();
        UIController.CreateHospitalUI();
        var player = GameState.Get();
        player.hospitalLevel = 5;
        var storage = (ElixirStorage)RotatableObject.CreateRotatableObject(ElixirStorage.ObjectTag, new Vector2i(62, 54), Rotation.South,
            RotatableObject.State.working)!;
        storage.SetLevel(3);
        foreach (var (id, amount) in new[] { (0, 1), (1, 3), (2, 5) }) player.AddResource(GetTool(id), amount, canExceedLimit: true,
            EconomySource.DailyRewards);
        player.AddDiamonds(500, EconomySource.DailyRewards);
        var diamonds = player.GetDiamondAmount();

        var popup = UIController.get.Popup<StorageUpgradePopUp>();
        popup.Open(onUpgrade: null, isElixirTank: false);
        hospital.PlaySeconds(2);
        string GetAmount(int item) => ((Label)popup.Screen.Find($"Frame/Sheet/Tools/Tool {item}/Amount")!).Text;
        Assert.Equal(("1/3", "3/3", "5/3"), (GetAmount(1), GetAmount(2), GetAmount(3)));

        popup.Upgrade();
        hospital.PlaySeconds(2);
        Assert.Equal(3, storage.actualLvl);
        Assert.True(UIController.get.Popup<BuyResourcesPopUp>().IsOpen());
        UIController.get.Popup<BuyResourcesPopUp>().Exit();

        // The player now has to confirm payments in diamonds with a second tap. A tap for a different tool doesn't confirm them.
        player.GetCure(GetTool(1), 1, EconomySource.DebugCheats);
        hospital.PlaySeconds(1);
        Assert.Equal("2/3", GetAmount(2));
        DiamondTransactionController.Instance.ToggleSystem(true);
        popup.BuyMissing(itemID: 0);
        popup.BuyMissing(itemID: 1);
        Assert.Equal(diamonds, player.GetDiamondAmount());
        DiamondTransactionController.Instance.ToggleSystem(false);
        player.AddResource(GetTool(1), 1, canExceedLimit: true, EconomySource.DailyRewards);

        popup.BuyMissing(itemID: 0);
        Assert.Equal(diamonds - 2 * GetTool(0).Entry.diamondPrice, player.GetDiamondAmount());
        popup.Upgrade();
        Assert.Equal((4, 0, 0, 2), (storage.actualLvl, player.GetCureCount(GetTool(0)), player.GetCureCount(GetTool(1)), player.GetCureCount(GetTool(2))));
        hospital.PlaySeconds(2);
    }
}
