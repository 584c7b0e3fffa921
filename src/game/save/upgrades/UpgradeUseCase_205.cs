using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>Converts saved rewards to a new format. For example, "Coin?100?False" becomes "coin;||100#coin1=False".</summary>
public sealed class UpgradeUseCase_205 : BaseUpgradeUseCase
{
    const string DailyRewardBigRewardNewString = "bundle;1|1||1@awesomeBox";
    const int DailyRewardBigRewardIndex = 4;

    // The possible contents of the two kinds of gift box at the time of this upgrade. They are written into the record, because later versions
    // may fill the boxes differently.
    const string
        GoodieBox = "@GIFT_BOXES_NAME_1@goodieBox@coin;10|50||1#coin1@medicine;1|1||1#RS#dynamic@booster;1|1||0.05#RSB#dynamic",
        SpecialBox =
            "@GIFT_BOXES_NAME_2@specialBox@coin;150|300||1#coin1@medicine;1|1||1#RS#dynamic@medicine;1|1||1#RS#dynamic@booster;1|1||0.2#RSB#dynamic@decoration;1|1||1#R#dynamic";

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        RewriteTownEvent(save, TranslateGlobalEventString);
        if (save.dailyRewardSave.Count > DailyRewardBigRewardIndex) save.dailyRewardSave[DailyRewardBigRewardIndex] = DailyRewardBigRewardNewString;
        return save;
    }

    // Converts the two lists of rewards in an event such as "type;id;level;Coin?100?False%...;Booster?1?True?3%...;rest". The first list is put
    // into curly brackets and the second into square brackets.
    static string TranslateGlobalEventString(string text)
    {
        if (text.AsSpan().ContainsAny('!', '{')) return text;
        text = text.Replace('#', '!');
        if (text.Split(';') is not { Length: > 1 } fields) return text;
        fields[3] = $"{{{TranslateToBaseGiftable(fields[3])}}}";
        fields[4] = $"[{TranslateToBaseGiftable(fields[4])}]";
        return string.Join(';', fields);
    }

    static string TranslateToBaseGiftable(string rewards) => string.Join('%', rewards.Split('%').Select(TranslateGift));

    static string TranslateGift(string reward)
    {
        var parts = reward.Split('?');
        var amount = ParseInt(parts[1]);
        var isClaimed = bool.Parse(parts[2]);
        var gift = parts[0] switch
        {
            "Coin" => FormatGift("coin", "coin1"),
            "Diamond" => FormatGift("diamond", "diamond1"),
            "Medicine" => FormatGift("medicine", $"{MedicineRef.Parse(parts[3]) ?? throw CreateException()}#dynamic"),
            "Decoration" => FormatGift("decoration", $"{(GameData.Current.ObjectInfos.Find(parts[3]) ?? throw CreateException()).Tag}#dynamic"),
            "Booster" => FormatGift("booster", SaveText.Join('#', ParseInt(parts[3]), "dynamic")),
            "Luring" => FormatGift("medicine", "RS#dynamic"),
            "GoodieBox" => $"bundle;||{FormatAmount(amount)}{GoodieBox}",
            "SpecialBox" => $"bundle;||{FormatAmount(amount)}{SpecialBox}",
            "LootBox" or "Exp" => "",
            _ => throw CreateException(),
        };
        return gift.Length == 0 ? "" : $"{gift}={isClaimed}";

        string FormatGift(string kind, string details) => $"{kind};||{FormatAmount(amount)}#{details}";
        FormatException CreateException() => new($"there is no reward \"{reward}\"");
    }

    static string FormatAmount(int amount) => amount.ToString(CultureInfo.InvariantCulture);
}
