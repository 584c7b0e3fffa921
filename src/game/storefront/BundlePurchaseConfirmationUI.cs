namespace Wendmoor.Storefront;

public sealed class BundlePurchaseConfirmationUI : PurchaseConfirmation
{
    public override UIElementType uiElementType => UIElementType.bundlePurchaseConfirmation;

    public void Open(BundleOfferCard offer, Action sell)
    {
        ClearTiles();
        Title = Texts.Get(offer.PackageName);
        foreach (var reward in offer.multipleRewards)
            AddTile(PictureTile.CreatePicture(reward.GetSprite()), reward.GetAmount()).PointerDown = _ => TextTooltip.Open(reward.GetName(), desc: "");
        AskToConfirm(offer.costInDiamonds, sell);
    }
}
