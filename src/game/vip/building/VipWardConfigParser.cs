namespace Wendmoor.Vip;

/// <summary>
/// Parses the values of <see cref="VipWardConfig"/>. If any part of a value is invalid, the whole value is ignored and the default from the
/// content folder is used. If that is invalid too, a default from this class is used.
/// </summary>
static class VipWardConfigParser
{
    const char TopSeparator = '/', SubSeparator = '+';
    const int VipMasterableConfigLenght = 5, VipUpgradeCostConfigArrayLenght = 3;

    static readonly int[] defaultPatients = [5, 20, 50, 100, 250], defaultPrices = [100, 160, 320, 780, 1500];

    public static MasterableVIPRoomConfigData WardConfig =>
        new(ReadNumbers("vip_upgrade_room_patients_amount", defaultPatients, minimum: 1), ReadNumbers("vip_upgrade_room_inst", defaultPrices, minimum: 0),
        ReadCosts("vip_upgrade_room_cost"), ReadFactors("vip_upgrade_room_profit"));

    public static MasterableVIPHelipadConfigData HelipadConfig =>
        new(ReadNumbers("vip_upgrade_heli_patients_amount", defaultPatients, minimum: 1), ReadNumbers("vip_upgrade_heli_inst", defaultPrices, minimum: 0),
        ReadCosts("vip_upgrade_heli_cost"), ReadFactors("vip_upgrade_heli_profit"));

    // Example: "Coin/500"
    public static (ResourceType Currency, int Amount) GetVipUnlockCost() => Read("vip_unlock_cost", static text =>
        text.Split(TopSeparator) is [var currency, var amount, ..] && SaveText.TryParse(currency, out ResourceType resource)
            && resource is ResourceType.Coin or ResourceType.Diamonds
        && SaveText.TryParse(amount, out int price) && price >= 0 ? (resource, price) : null, defaultValue: (ResourceType.Coin, 500));

    public static int GetVipUnlockTime() =>
        Read("vip_unlock_time", static text => SaveText.TryParse(text, out int seconds) && seconds >= 0 ? seconds : (int?)null, defaultValue: 36000);

    static int[] ReadNumbers(string name, int[] defaultValue, int minimum) => [.. Read(name, text => ParseEach(text, VipMasterableConfigLenght,
        piece => SaveText.TryParse(piece, out int number) && number >= minimum ? number : (int?)null), defaultValue)];

    static float[] ReadFactors(string name) => [.. Read(name, static text => ParseEach(text, VipMasterableConfigLenght,
        static piece => SaveText.TryParse(piece, out float factor) && factor > 0 ? factor : (float?)null), defaultValue: [1, 1, 1, 1, 1])];

    static MedicineAmount[][] ReadCosts(string name) => [.. Enumerable.Range(1, VipMasterableConfigLenght).Select(level => Read($"{name}{level}",
        static text => ParseEach(text, VipUpgradeCostConfigArrayLenght, ReadTool),
        [.. Enumerable.Range(0, VipUpgradeCostConfigArrayLenght).Select(static i => new MedicineAmount(new(MedicineType.Special, i), 10))]))];

    // Example: "Special(2)+10"
    static MedicineAmount? ReadTool(string text) =>
        text.Split(SubSeparator) is [var tool, var amount, ..] && MedicineRef.Parse(tool) is { } reference && SaveText.TryParse(amount, out int number)
        && number > 0
        ? new MedicineAmount(reference, number) : null;

    static T[]? ParseEach<T>(string text, int count, Func<string, T?> read) where T : struct
    {
        var pieces = text.Split(TopSeparator);
        if (pieces.Length < count) return null;
        var values = new T[count];
        for (var i = 0; i < count; i++)
        {
            if (read(pieces[i]) is not { } value) return null;
            values[i] = value;
        }
        return values;
    }

    static T Read<T>(string name, Func<string, T?> parse, T defaultValue) where T : struct =>
        Read(name, text => parse(text) is { } value ? (object)value : null) is T parsed ? parsed : defaultValue;
    static T Read<T>(string name, Func<string, T?> parse, T defaultValue) where T : class => Read(name, text => (object?)parse(text)) as T ?? defaultValue;

    static object? Read(string name, Func<string, object?> parse)
    {
        if (VipWardConfig.GetVipWardConfigParameter(name, out var isFallback) is not { Length: > 0 } text) return null;
        if (parse(text) is { } value) return value;
        Log.Warning($"Problem with parsing value of {name} config");
        if (!isFallback && VipWardConfig.GetFallback(name) is { Length: > 0 } fallback && parse(fallback) is { } fallbackValue) return fallbackValue;
        Log.Warning($"Invalid falback for {name}");
        return null;
    }
}
