using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Map;

// Finishing the construction now, for diamonds.
public partial class RotatableObject
{
    public int GetSpeedUpCost() => DiamondCostCalculator.GetCostForBuilding(buildTimeLeft, BuildTime, Tag);

    public void OnClickSpeedUp(IDiamondTransactionMaker diamondTransactionMaker) => BuyWithDiamonds(diamondTransactionMaker);

    public virtual void BuyWithDiamonds(IDiamondTransactionMaker diamondTransactionMaker)
    {
        var (cost, player) = (GetSpeedUpCost(), Game.Instance.gameState());
        if (player.GetDiamondAmount() < cost)
        {
            CloseConstructionHover();
            UIController.Current?.BuyDiamonds();
            return;
        }
        DiamondTransactionController.Instance.AddDiamondTransaction(cost, () =>
        {
            // The second tap may come when the building has just finished by itself.
            if (state != State.building || player.GetDiamondAmount() < cost) return;
            CloseConstructionHover();
            player.RemoveDiamonds(cost, EconomySource.SpeedUpBuilding, Tag);
            buildTimeLeft = -1;
            if (cost > 0) ReferenceHolder.Get().giftSystem?.CreateItemUsed(Object.WorldPosition + Vector3.UnitY, cost, 0, Icons.Diamond);
            Celebrate(Over, map.Object, withDiamonds: true);
            NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
            NotificationCenter.Instance.FinishedBuilding.Invoke(new FinishedBuildingEventArgs(this));
        }, diamondTransactionMaker);
    }

    void CloseConstructionHover()
    {
        if (BuildingHover.activeHover is { IsOpen: true } hover) hover.Close();
        map.ResetOntouchAction();
    }
}
