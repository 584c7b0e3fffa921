using System.Numerics;

namespace Wendmoor.Map;

// Lets the player finish the construction at once, usually for diamonds.
public partial class RotatableObject
{
    public int GetSpeedUpCost() => DiamondCostCalculator.GetCostForBuilding(buildTimeLeft, BuildTime, Tag);

    public void OnClickSpeedUp(IDiamondTransactionMaker diamondTransactionMaker) => BuyWithDiamonds(diamondTransactionMaker);

    public virtual void BuyWithDiamonds(IDiamondTransactionMaker diamondTransactionMaker) =>
        new DiamondOffer(GetSpeedUpCost(), EconomySource.SpeedUpBuilding, Tag)
        {
            // Construction may have finished before the player confirms the price.
            IsValid = () => state == State.building,
            BeforeShopOpens = CloseConstructionHover,
            SpentAmountPosition = Object.WorldPosition + Vector3.UnitY,
            Deliver = () =>
            {
                CloseConstructionHover();
                buildTimeLeft = -1;
                ShowCelebrationParticles(PointAbove, map.Object, withDiamonds: true);
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
                NotificationCenter.Instance.FinishedBuilding.Invoke(new FinishedBuildingEventArgs(this));
            },
        }.Buy(diamondTransactionMaker);

    void CloseConstructionHover()
    {
        if (BuildingHover.activeHover is { IsOpen: true } hover) hover.Close();
        map.ResetOntouchAction();
    }
}
