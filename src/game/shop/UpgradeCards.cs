using Wendmoor.Art;

namespace Wendmoor.Shop;

/// <summary>An item that is needed for an upgrade, with the required amount and the amount that the player still lacks.</summary>
public abstract class CardModel(int requiredAmount)
{
    protected static IGameState Player => Game.Instance.gameState();

    public int RequiredAmount => requiredAmount;

    public int CurrentAmount => Math.Min(requiredAmount, OwnedAmount);
    public int MissingAmount => requiredAmount - CurrentAmount;
    public bool HaveEnought() => MissingAmount <= 0;
    public int GetPrice() => MissingAmount * DiamondPrice;

    /// <summary>The missing amount if this item is positive energy; 0 for all other items.</summary>
    public virtual int MissingEnergy => 0;

    protected abstract int OwnedAmount { get; }
    protected abstract int DiamondPrice { get; }
    public abstract IconArt GetSprite();
    public abstract string Name { get; }
    public abstract void Consume(EconomySource source);
    public abstract void Collect(EconomySource source, int amount);
}

public sealed class MedicineCardModel(int requiredAmount, MedicineRef medicine) : CardModel(requiredAmount)
{
    public MedicineRef med => medicine;
    protected override int OwnedAmount => Player.GetCureCount(medicine);
    protected override int DiamondPrice => medicine.Entry.diamondPrice;
    public override IconArt GetSprite() => MedicineIcons.Of(medicine);
    public override string Name => Texts.Get(medicine.Entry.Name);
    public override void Consume(EconomySource source) => Player.GetCure(medicine, RequiredAmount, EconomySource.StorageUpgrade);
    public override void Collect(EconomySource source, int amount) => Player.Give(new Gift(medicine, amount), source);
}

public sealed class PositiveEnergyCardModel(int requiredAmount) : CardModel(requiredAmount)
{
    static readonly MedicineRef Energy = new(MedicineType.Fake, 0);

    public override int MissingEnergy => MissingAmount;
    protected override int OwnedAmount => Player.GetPositiveEnergyAmount();
    protected override int DiamondPrice => Energy.Entry.diamondPrice;
    public override IconArt GetSprite() => Icons.Energy;
    public override string Name => Texts.Get("POSITIVE_ENERGY");
    public override void Consume(EconomySource source) => Player.RemovePositiveEnergy(RequiredAmount, source);
    public override void Collect(EconomySource source, int amount) => Player.Give(new Gift(ResourceType.PositiveEnergy, amount), source);
}

/// <summary>A card that shows an item, how much of it the player has and needs, and a button that buys the rest.</summary>
public sealed class UpgradeItemUI : Panel
{
    public const float Height = 196;

    readonly Label name, amountText;
    readonly Icon image, checkmark;
    readonly Button buyMissingButton;

    public UpgradeItemUI(string name, SceneObject parent) : base(name, parent, Theme.BlueTile)
    {
        this.Sized(160, Height);
        this.name = new Label("Name", this, Theme.Bold(15)).FillWidthAtTop(24, 8, 10);
        image = new Icon("Icon", this).Centre(Anchor.Top, 72, 72, y: 70);
        amountText = new Label("Amount", this).FillWidthAtTop(28, 108, 8);
        buyMissingButton = new Button("Buy", this) { Clicked = () => BuyClicked?.Invoke() }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.Bottom, 120, 46, y: -10);
        checkmark = new Icon("Got it", this, Symbols.Check) { Recolour = Theme.Green.Face }.Centre(Anchor.Bottom, 40, 40, y: -34);
    }

    public Action? BuyClicked { get; init; }

    public void Show(CardModel model) =>
        Show(model.Name, model.GetSprite(), $"{model.CurrentAmount}/{model.RequiredAmount}", model.HaveEnought(), model.GetPrice());

    /// <param name="price">The price of the missing amount, in diamonds.</param>
    public void Show(string itemName, IconArt picture, string amount, bool hasAll, int price)
    {
        name.Text = itemName;
        image.Art = picture;
        amountText.Text = amount;
        amountText.Style = Theme.Bold(20, hasAll ? Theme.TextColour : Theme.BadTextColour);
        buyMissingButton.Text = Texts.FormatNumber(price);
        buyMissingButton.Active = !hasAll;
        checkmark.Active = hasAll;
    }
}
