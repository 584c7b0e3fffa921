using System.Globalization;
using static Wendmoor.Balance.BaseGiftableResourceFactory;
using static Wendmoor.Balance.BaseResourceSpriteData;
using static Wendmoor.Balance.SingleBoxSpriteData;

namespace Wendmoor.Balance;

/// <summary>
/// Reads and writes rewards as text. This format is used in settings, saves and the game's own data:
/// <code>
/// coin;||250#coin3                    250 coins, with the third picture for coins
/// medicine;1|3||0.5#Syrop(4)#dynamic  one to three syrups, with a chance of 50%
/// bundle;||1@goodieBox                a box, whose contents are defined elsewhere
/// </code>
/// </summary>
public static class BaseResourceParser
{
    const int MaxBoxes = 100;

    static RandomGenerator Random => Engine.Current.Random;

    /// <param name="isSaved">Whether errors in the text are only logged as warnings. Use this for saved texts.</param>
    public static BaseGiftableResource? CreateGiftableFromString(string? giftableString, EconomySource economySource, bool isSaved = false)
    {
        var parts = (giftableString ?? "").Split(';');
        if (!TryParseEnum(parts[0], out BaseResroucesType kind, acceptsNumber: true))
            return Reject("Cannot parse type of giftable resource", giftableString, isSaved);
        if (parts.Length < 2) return Reject("A reward needs an amount", giftableString, isSaved);
        if (kind == BaseResroucesType.bundle) return ReadBundle(giftableString!, economySource, isSaved);

        var pieces = parts[1].Split('#');
        var item = pieces.ElementAtOrDefault(1);
        var needsItem = kind is BaseResroucesType.booster or BaseResroucesType.medicine or BaseResroucesType.decoration;
        if (needsItem && string.IsNullOrEmpty(item)) return Reject("The reward does not say what it is", giftableString, isSaved);
        // Report a missing picture before choosing the random amount. Otherwise, the mistake would go unnoticed if the amount happened to be 0,
        // because the method then returns early.
        if (kind is BaseResroucesType.booster or BaseResroucesType.medicine && pieces.Length < 3)
            return Reject("The reward's picture is missing", giftableString, isSaved);
        var amount = GetRandomAmountOfGift(pieces[0].Split('|'), isSaved);
        if (amount <= 0) return null;

        SpriteType GetPicture(int pieceIndex) => pieceIndex < pieces.Length ? ReadPicture(pieces[pieceIndex], giftableString!, isSaved) : SpriteType.dynamic;
        return kind switch
        {
            BaseResroucesType.coin => CreateCoinGiftableResource(amount, GetPicture(pieceIndex: 1), economySource),
            BaseResroucesType.diamond => CreateDiamondGiftableResource(amount, GetPicture(pieceIndex: 1), economySource),
            BaseResroucesType.positiveEnergy => CreatePositiveEnergyGiftableResource(amount, GetPicture(pieceIndex: 1), economySource),
            BaseResroucesType.exp => CreateExpGiftableResource(amount, GetPicture(pieceIndex: 1), economySource),
            BaseResroucesType.booster => PickBooster(item!) is { } id
                ? CreateBoosterGiftableResource(id, amount, GetPicture(pieceIndex: 2), economySource) : Reject("There is no such booster", giftableString, isSaved),
            BaseResroucesType.medicine => PickMedicine(item!) is { } medicine
                ? CreateMedicineGiftableResource(medicine, amount, GetPicture(pieceIndex: 2), economySource) : Reject("There is no such medicine", giftableString, isSaved),
            _ => PickDecoration(item!) is { } decoration
                ? CreateDecorationGiftableResource(decoration, amount, ReadPicture(pieces.ElementAtOrDefault(2) ?? "", giftableString!, isSaved), economySource)
                : Reject("There is no such decoration", giftableString, isSaved),
        };
    }

    /// <summary>Writes a reward as text, with a fixed amount. For a box, the text contains its type but not its contents.</summary>
    public static string GiftableToString(BaseGiftableResource gift)
    {
        var start = string.Create(CultureInfo.InvariantCulture, $"{gift.rewardType};||{gift.GetGiftAmount()}");
        return gift switch
        {
            BundleGiftableResource bundle => $"{start}@{bundle.GetGiftBoxType()}",
            BoosterResource booster => $"{start}#{booster.GetBoosterID()}#{gift.GetSpriteType()}",
            MedicineResourceGiftableResource medicine => $"{start}#{medicine.GetMedicine()}#{gift.GetSpriteType()}",
            DecorationGiftableResource decoration => $"{start}#{decoration.GetDecoInfo().Tag}#{gift.GetSpriteType()}",
            _ => $"{start}#{gift.GetSpriteType()}",
        };
    }

    /// <summary>
    /// Chooses the amount of a reward. The array contains the minimum, the maximum, the fixed amount and the chance, in this order. The fixed
    /// amount is returned if there is one. Otherwise, the chance decides between a random amount in the range and 0.
    /// </summary>
    public static int GetRandomAmountOfGift(string[] randomAmountData, bool isSaved = false)
    {
        if (randomAmountData.Length < 3)
        {
            LogProblem("Not enought data about randomness for given gift. No gift is craeted", isSaved);
            return 0;
        }
        if (int.TryParse(randomAmountData[2], CultureInfo.InvariantCulture, out var amount)) return amount;
        if (randomAmountData.Length < 4)
        {
            LogProblem($"A reward without a fixed amount needs a chance: \"{string.Join('|', randomAmountData)}\". No gift is craeted", isSaved);
            return 0;
        }
        _ = int.TryParse(randomAmountData[0], CultureInfo.InvariantCulture, out var min);
        _ = int.TryParse(randomAmountData[1], CultureInfo.InvariantCulture, out var max);
        _ = float.TryParse(randomAmountData[3], CultureInfo.InvariantCulture, out var chance);
        return Random.NextBool(chance) ? Random.Between(min, (int)Math.Min(max + 1L, int.MaxValue)) : 0;
    }

    // Reads a text such as "bundle;||1@goodieBox", in which "goodieBox" is the type of the box. The type's definition lists the contents, for
    // example "NAME@picture@coin;||100#dynamic@...".
    static BundleGiftableResource? ReadBundle(string text, EconomySource source, bool isSaved)
    {
        if (text.Split('@') is not [var head, var typeName, ..] || !TryParseEnum(typeName, out BundledRewardTypes type))
            return Reject("Type of box not found", text, isSaved);
        if (type == BundledRewardTypes.none) return null;
        if (BundledRewardDefinitionConfig.RecoverRemainingBundleDefinition(type) is not { } definition) return Reject("The box has no contents", text);
        // The number of boxes is limited because the contents are given one by one, and a mistake in the settings must not block the game for hours.
        var amount = Math.Min(GetRandomAmountOfGift(head.Split(';')[1].Split('|'), isSaved), MaxBoxes);
        if (amount <= 0) return null;

        var pieces = definition.Split('@');
        if (pieces.Length < 2) return Reject("The box has no picture", definition);
        if (!TryParseEnum(pieces[1], out BundledResourceSprite picture))
        {
            Log.Error($"Wrong box type. \"{pieces[1]}\"");
            picture = BundledResourceSprite.dailyRewardBoxWeek1;
        }
        if (picture == BundledResourceSprite.none) return null;

        var gifts = new List<BaseGiftableResource>();
        foreach (var rewardText in pieces.Skip(2))
            if (CreateGiftableFromString(rewardText, source) is { } gift)
            {
                if (gifts.Find(gift.IsSameAs) is { } existing) existing.SetGiftAmount(existing.GetGiftAmount() + gift.GetGiftAmount());
                else gifts.Add(gift);
            }
        return new BundleGiftableResource(gifts, amount, source, pieces[0], type, picture);
    }

    static int? PickBooster(string item)
    {
        var boosters = GameData.Current.Boosters;
        if (EqualsIgnoringCase(item, "RSB")) return Random.Pick(boosters.StandardIDs);
        if (EqualsIgnoringCase(item, "RPB")) return Random.Pick(boosters.PremiumIDs);
        _ = int.TryParse(item, CultureInfo.InvariantCulture, out var id);
        return id >= 0 && id < boosters.boosters.Length ? id : null;
    }

    static MedicineRef? PickMedicine(string item)
    {
        if (EqualsIgnoringCase(item, "RST")) return PickTool(SpecialItemTarget.Storage);
        if (EqualsIgnoringCase(item, "RTT")) return PickTool(SpecialItemTarget.Tank);
        if (EqualsIgnoringCase(item, "RS")) return PickTool(SpecialItemTarget.All);
        if (!EqualsIgnoringCase(item, "R")) return MedicineRef.Parse(item);
        var unlocked = GameData.Current.Medicines.GetUnlocked(Game.Instance.gameState().GetHospitalLevel())
            .Where(medicine => medicine.reference.type != MedicineType.Special).ToList();
        return unlocked.Count > 0 ? Random.Pick(unlocked).reference : null;
    }

    // Chooses a random tool. The probabilities depend on how many of each tool the player has.
    static MedicineRef? PickTool(SpecialItemTarget target) => (Game.Instance.gameState() as BaseGameState)?.GetRandomSpecial(target);

    static ShopRoomInfo? PickDecoration(string item)
    {
        var objectInfos = GameData.Current.ObjectInfos;
        return EqualsIgnoringCase(item, "R") ? Random.Pick(objectInfos.RandomRewardDecorations) : objectInfos.Find(item);
    }

    static SpriteType ReadPicture(string name, string text, bool isSaved)
    {
        if (TryParseEnum(name, out SpriteType picture)) return picture;
        LogProblem($"Cannot parse sprite type. System will use dynamic. \"{text}\"", isSaved);
        return SpriteType.dynamic;
    }

    static bool EqualsIgnoringCase(string item, string word) => item.Equals(word, StringComparison.OrdinalIgnoreCase);

    static bool TryParseEnum<T>(string text, out T value, bool acceptsNumber = false) where T : struct, Enum =>
        Enum.TryParse(text, out value) && Enum.IsDefined(value) && (acceptsNumber || char.IsAsciiLetter(text[0]));

    static BundleGiftableResource? Reject(string reason, string? text, bool isSaved = false)
    {
        LogProblem($"{reason}: \"{text}\". No gift is given.", isSaved);
        return null;
    }

    static void LogProblem(string message, bool isSaved)
    {
        if (isSaved) Log.Warning(message); else Log.Error(message);
    }
}
