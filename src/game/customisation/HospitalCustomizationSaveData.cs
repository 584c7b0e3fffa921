using System.Numerics;

namespace Wendmoor.Customising;

/// <summary>
/// How a hospital has been customised, and which signs, flags and colours the player owns. The saved text has five fields: the number of colours
/// bought with diamonds, the owned signs, flags and colours, and what is currently in use:
/// <code>1^Modern^^SeaGreenCan?LightBlueCan?PearlCan^CustomizableFloor!Clinic!15,-6,-5,0!LightBlueCan?CustomizableSign!Modern?CustomizableFlag!noflag</code>
/// </summary>
public sealed class HospitalCustomizationSaveData
{
    const char FieldSeparator = '^', ItemSeparator = '?', PartSeparator = '!';
    const string FloorKind = "CustomizableFloor", SignKind = "CustomizableSign", FlagKind = "CustomizableFlag";

    public const string FirstSign = "Lvl1";

    /// <param name="Color">The paint's <see cref="CanInfo.canColor"/>. It is saved, but not used for drawing.</param>
    public sealed record CustomizableFloor(HospitalArea floorArea, Vector4 Color);

    readonly List<CustomizableFloor> floors = [];
    readonly Dictionary<HospitalArea, string> colours = [];

    public IReadOnlyList<CustomizableFloor> Floors => floors;

    public string currentSignName { get; set; } = FirstSign;
    public string currentFlagName { get; set; } = HospitalFlagInfo.None;

    /// <summary>The signs that the player has bought with diamonds, in the order of purchase.</summary>
    public List<string> ownedSigns { get; } = [];

    /// <summary>The flags that the player has bought with diamonds, in the order of purchase.</summary>
    public List<string> ownedFlags { get; } = [];

    /// <summary>All colours that the player can use, whether free or bought.</summary>
    public List<string> ownedFloorColors { get; } = [];

    public int PremiumFloorColorCounter { get; set; }

    // The clinic and the ward with the beds share a colour. The maternity ward has its own, and all other areas use the laboratory's.
    static HospitalArea GetColourArea(HospitalArea area) => area switch
    {
        HospitalArea.Clinic or HospitalArea.Hospital => HospitalArea.Clinic,
        HospitalArea.MaternityWardClinic => area,
        _ => HospitalArea.Laboratory,
    };

    /// <summary>Returns the tag of the can of paint that gives the floor of an area its colour.</summary>
    public string GetCurrentFloorColorName(HospitalArea area) => colours.GetValueOrDefault(GetColourArea(area), "");

    public void SetFloorColour(HospitalArea area, string can, Vector4 color)
    {
        colours[GetColourArea(area)] = can;
        var floor = new CustomizableFloor(area, color);
        if (floors.FindIndex(entry => entry.floorArea == area) is >= 0 and var index) floors[index] = floor; else floors.Add(floor);
    }

    public string SaveToString() => string.Join(FieldSeparator, SaveText.Join(ItemSeparator, PremiumFloorColorCounter),
        string.Join(ItemSeparator, ownedSigns), string.Join(ItemSeparator, ownedFlags), string.Join(ItemSeparator, ownedFloorColors),
        string.Join(ItemSeparator,
        [
            .. floors.Select(floor => SaveText.Join(PartSeparator, FloorKind, floor.floorArea,
                SaveText.Join(',', floor.Color.X, floor.Color.Y, floor.Color.Z, floor.Color.W), GetCurrentFloorColorName(floor.floorArea))),
            $"{SignKind}{PartSeparator}{currentSignName}", $"{FlagKind}{PartSeparator}{currentFlagName}",
        ]));

    /// <summary>Reads as much of the text as possible. Anything that can't be read is replaced by the values of a new hospital.</summary>
    public static HospitalCustomizationSaveData Read(string? text, IReadOnlyList<(HospitalArea Area, string Can, Vector4 Color)> initialColours)
    {
        var data = new HospitalCustomizationSaveData();
        var fields = (text ?? "").Split(FieldSeparator);
        string[] SplitField(int field) => field < fields.Length ? fields[field].Split(ItemSeparator, StringSplitOptions.RemoveEmptyEntries) : [];
        if (SplitField(0) is [var number, ..])
        {
            if (SaveText.TryParse(number, out int count)) data.PremiumFloorColorCounter = Math.Max(count, 0);
            else Log.Warning($"The hospital's looks: \"{number}\" isn't a number of colours.");
        }
        foreach (var (owned, field) in new[] { (data.ownedSigns, 1), (data.ownedFlags, 2), (data.ownedFloorColors, 3) })
            owned.AddRange(SplitField(field).Distinct());
        foreach (var item in SplitField(4))
            if (!data.ReadItem(item.Split(PartSeparator))) Log.Warning($"The hospital's looks: \"{item}\" can't be read and is left out.");
        foreach (var (area, can, color) in initialColours)
        {
            if (!data.ownedFloorColors.Contains(can)) data.ownedFloorColors.Add(can);
            if (!data.floors.Exists(floor => floor.floorArea == area)) data.SetFloorColour(area, can, color);
        }
        return data;
    }

    bool ReadItem(string[] item)
    {
        switch (item)
        {
            case [FloorKind, var area, var numbers, { Length: > 0 } can] when SaveText.TryParse<HospitalArea>(area, out var floorArea)
                && ParseColour(numbers) is { } color:
                SetFloorColour(floorArea, can, color);
                return true;
            case [SignKind, { Length: > 0 } sign]: currentSignName = sign; return true;
            case [FlagKind, { Length: > 0 } flag]: currentFlagName = flag; return true;
            default: return false;
        }
    }

    static Vector4? ParseColour(string numbers) => numbers.Split(',') is [var h, var s, var v, var a]
        && SaveText.TryParse(h, out float hue) && SaveText.TryParse(s, out float saturation) && SaveText.TryParse(v, out float value)
        && SaveText.TryParse(a, out float alpha)
        ? new Vector4(hue, saturation, value, alpha) : null;
}
