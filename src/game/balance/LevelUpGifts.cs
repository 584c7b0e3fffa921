using System.Globalization;
using System.Text;

namespace Wendmoor.Balance;

/// <summary>
/// The gifts that players get on reaching a new level. The hospital and the maternity ward each have a file with such gifts in content/economy.
/// </summary>
public sealed class LevelUpGifts
{
    public readonly record struct GiftedResources(ResourceType type, int amount);

    public readonly record struct GiftedMedicines(MedicineRef medRef, int amount);

    /// <param name="decoration">The tag of the decoration's type.</param>
    public readonly record struct GiftedDecoration(string decoration, int amount);

    public sealed record LevelUpGift(int level, GiftedResources[]? resources = null, GiftedMedicines[]? medicines = null,
        GiftedDecoration[]? decorations = null)
    {
        public GiftedResources[] resources { get; } = resources ?? [];
        public GiftedMedicines[] medicines { get; } = medicines ?? [];
        public GiftedDecoration[] decorations { get; } = decorations ?? [];

        /// <summary>The currencies and medicines among the gifts, without the decorations.</summary>
        internal IReadOnlyList<Gift> Gifts =>
        [
            .. resources.Where(static gift => gift.amount > 0).Select(static gift => new Gift(gift.type, gift.amount)),
            .. medicines.Where(static gift => gift.amount > 0).Select(static gift => new Gift(ResourceType.Medicine, gift.amount, gift.medRef)),
        ];
    }

    /// <summary>The gifts of the first levels, starting with level 0.</summary>
    public required LevelUpGift[] Gifts { get; init; }

    /// <summary>
    /// The rules for additional gifts at certain levels. For example, "10%P5%booster;||1#RSB#dynamic" gives a random booster at levels 10, 15, 20
    /// and so on.
    /// </summary>
    public string[] levelUpGiftsDefinitions { get; init; } = [];

    public LevelUpGift GetGift(int level) => Gifts[Math.Clamp(level, 0, Gifts.Length - 1)];

    public void LogGiftsToString()
    {
        var text = new StringBuilder("Gifts per all level string:");
        foreach (var gift in Gifts)
        {
            text.Append(CultureInfo.InvariantCulture, $"\nLEVEL {gift.level}: ");
            foreach (var (type, amount) in gift.resources) text.Append(CultureInfo.InvariantCulture, $" - Resource {type} x{amount}");
            foreach (var (medicine, amount) in gift.medicines)
                text.Append(CultureInfo.InvariantCulture, $" - Medicine {Texts.Get(medicine.Entry.Name)} x{amount}");
            foreach (var (tag, amount) in gift.decorations)
                text.Append(CultureInfo.InvariantCulture, $" - Decoration {Texts.Get(GameData.Current.ObjectInfos.Find(tag)?.ShopTitle ?? tag)} x{amount}");
        }
        Log.Info(text.ToString());
    }
}
