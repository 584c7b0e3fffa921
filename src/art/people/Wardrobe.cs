using Wendmoor.Platform;
using static Wendmoor.Art.FaceWear;
using static Wendmoor.Art.Hair;
using static Wendmoor.Art.Outfit;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

public enum PersonGroup { Doctor, Patient, Kid, Nurse, WardClothes, Mother, Baby, Vip, Courier, Scientist }

/// <summary>
/// The heads, clothes and legwear of people of one group, race and gender. Saves hold indices into these lists, so only add entries at the end
/// and never remove any.
/// </summary>
public sealed record LooksTable(IReadOnlyList<HeadLook> Heads, IReadOnlyList<BodyLook> Bodies, IReadOnlyList<LegsLook> Legs);

/// <summary>The looks of people by group, race (0 to 2), gender (0 for men, 1 for women) and index.</summary>
public static class Wardrobe
{
    public const int RaceCount = 3, GenderCount = 2;

    static readonly Colour Denim = Hex(0x6488BA), Khaki = Hex(0xC2A57C), Slate = Hex(0x5C6780), Plum = Hex(0x8A5E93), Teal = Hex(0x3F8E8C), Wine = Hex(0xB3485F);

    static readonly (Hair Hair, FaceWear Wear, Colour SecondColour)[] menHeads =
    [
        (Short, None, Ink), (Parted, Glasses, Ink), (BaldOnTop, Moustache, Ink), (Spikes, None, Ink), (Hair.Cap, None, Red),
        (Curls, Beard, Ink), (Beanie, Beard, Sea), (Parted, None, Ink), (Crest, SunGlasses, Mint),
    ];
    static readonly (Hair Hair, FaceWear Wear, Colour SecondColour)[] womenHeads =
    [
        (Bun, None, Ink), (Long, None, Ink), (Bob, Glasses, Red), (Ponytail, None, Ink), (Curls, None, Ink),
        (SunHat, None, Sun), (Scarf, None, Violet), (Pigtails, Glasses, Coral), (Bob, SunGlasses, Pink),
    ];
    static readonly (Hair Hair, FaceWear Wear, Colour SecondColour)[] boyHeads =
    [
        (Spikes, None, Ink), (Short, None, Ink), (Hair.Cap, None, Blue), (Curls, None, Ink),
        (Parted, Glasses, Red), (Beanie, None, Coral), (Crest, None, Red), (Parted, None, Ink),
    ];
    static readonly (Hair Hair, FaceWear Wear, Colour SecondColour)[] girlHeads =
    [
        (Pigtails, None, Coral), (Ponytail, None, Ink), (Bob, None, Ink), (Bun, Glasses, Violet),
        (Long, None, Ink), (Curls, None, Ink), (SunHat, None, Pink), (Pigtails, Glasses, Blue),
    ];
    static readonly (Hair Hair, FaceWear Wear, Colour SecondColour)[] maleDoctorHeads =
    [
        (Parted, None, Ink), (BaldOnTop, Glasses, Ink), (Short, Beard, Ink), (Spikes, Glasses, Red),
        (SurgeonCap, Mask, Mint), (Curls, Moustache, Ink), (Parted, Beard, Ink), (BaldOnTop, Moustache, Ink),
    ];
    static readonly (Hair Hair, FaceWear Wear, Colour SecondColour)[] femaleDoctorHeads =
    [
        (Bun, Glasses, Ink), (Ponytail, None, Ink), (Bob, None, Ink), (Long, Glasses, Red),
        (SurgeonCap, Mask, Mint), (Curls, None, Ink), (Scarf, None, Sea), (Bun, None, Ink),
    ];
    static readonly (Hair Hair, FaceWear Wear, Colour SecondColour)[] femaleNurseHeads =
    [
        (NurseCap, None, Red), (NurseCap, Glasses, Sea), (NurseCap, Mask, Mint), (SurgeonCap, None, Pink),
        (Bob, None, Ink), (Ponytail, Glasses, Ink), (Scarf, None, Sea), (Bun, None, Ink),
    ];
    static readonly (Hair Hair, FaceWear Wear, Colour SecondColour)[] vipMenHeads =
    [
        (TopHat, Moustache, Ink), (Parted, None, Sun), (Crest, SunGlasses, Sun), (Parted, SunGlasses, Sun),
        (TopHat, Beard, Navy), (BaldOnTop, Glasses, Sun), (Hair.Cap, SunGlasses, White), (Curls, SunGlasses, Sun),
    ];
    static readonly (Hair Hair, FaceWear Wear, Colour SecondColour)[] vipWomenHeads =
    [
        (SunHat, SunGlasses, Red), (Long, SunGlasses, Sun), (Turban, None, Sea), (Bob, SunGlasses, Pink),
        (SunHat, None, Violet), (Bun, Glasses, Sun), (Scarf, SunGlasses, Coral), (Curls, SunGlasses, Sun),
    ];
    static readonly (Hair Hair, FaceWear Wear, Colour SecondColour)[] courierHeads =
    [
        (Hair.Cap, None, Orange), (Hair.Cap, Beard, Orange), (Hair.Cap, Glasses, Sea), (Beanie, None, Orange),
        (Hair.Cap, Moustache, Sea), (Hair.Cap, SunGlasses, Orange), (Beanie, Glasses, Sea), (Hair.Cap, None, Sea),
    ];
    static readonly (Hair Hair, FaceWear Wear, Colour SecondColour)[] babyHeads =
    [
        (BaldOnTop, None, Ink), (Short, None, Ink), (Beanie, None, Sun), (Beanie, None, Pink),
        (Beanie, None, Blue), (Crest, None, Orange), (Hair.Cap, None, Mint), (Spikes, None, Ink),
    ];

    static readonly BodyLook[] menClothes =
    [
        new(ShirtAndTie, Blue, Red), new(Hoodie, Coral, Cream), new(Striped, White, Navy), new(Tee, Sun, Coral, HasBareArms: true),
        new(Dungarees, Denim, Red), new(Cardigan, Green, Cream), new(Number, Violet, White, HasBareArms: true), new(ShirtAndTie, Sun, Red, HasBareArms: true), new(ShirtAndTie, White, Violet),
        new(Hoodie, Navy, Mint), new(Striped, White, Green, HasBareArms: true), new(Tee, Pink, White, HasBareArms: true), new(Cardigan, Wine, Cream), new(Dungarees, Teal, White),
    ];
    static readonly BodyLook[] womenClothes =
    [
        new(Dress, Coral, White, HasBareArms: true), new(Cardigan, Violet, Cream), new(Striped, White, Red, HasBareArms: true), new(Dress, Sea, Sun, HasBareArms: true),
        new(Tee, Pink, White, HasBareArms: true), new(Dungarees, Denim, Sun), new(Hoodie, Mint, White), new(Dress, Sun, Coral, HasBareArms: true), new(Cardigan, Red, White),
        new(Dress, Violet, White, HasBareArms: true), new(Striped, White, Sea, HasBareArms: true), new(Dress, Navy, Pink, HasBareArms: true), new(Cardigan, Orange, Cream), new(Tee, Green, White, HasBareArms: true),
    ];
    static readonly BodyLook[] boysClothes =
    [
        new(Number, Red, White, HasBareArms: true), new(Striped, Sun, Sea, HasBareArms: true), new(Dungarees, Denim, White), new(Hoodie, Green, Sun),
        new(Tee, Blue, Sun, HasBareArms: true), new(Striped, White, Coral, HasBareArms: true), new(Number, Violet, Sun, HasBareArms: true), new(Hoodie, Orange, White),
    ];
    static readonly BodyLook[] girlsClothes =
    [
        new(Dress, Pink, White, HasBareArms: true), new(Dungarees, Violet, White), new(Striped, White, Coral, HasBareArms: true), new(Dress, Sun, Mint, HasBareArms: true),
        new(Hoodie, Sea, Pink), new(Tee, Coral, Sun, HasBareArms: true), new(Dress, Blue, White, HasBareArms: true), new(Dungarees, Pink, Sun),
    ];

    static readonly Colour[] roomColours = [Blue, Sun, Coral, Mint, Violet, Pink, Orange, Sea];

    /// <summary>
    /// Returns the colours for the trimmings of doctors' white coats. They match the rooms in which doctors of this race and gender work.
    /// </summary>
    static Colour[] GetDoctorColours(int race, bool isMan) => (race, isMan) switch
    {
        (0, true) => [Blue, Violet, RoomStyle.Sky.Accent, Red],
        (0, false) => [Orange],
        (1, true) => [Green, Pink],
        (1, false) => [Sun],
        _ => [Sea],
    };

    static readonly LegsLook[] trousers = [new(LegWear.Long, Slate), new(LegWear.Long, Denim), new(LegWear.Long, Khaki, HasDarkShoes: false), new(LegWear.Shorts, Teal, HasDarkShoes: false), new(LegWear.Long, Plum)];
    static readonly LegsLook[] skirts = [new(LegWear.Bare, White, HasDarkShoes: false), new(LegWear.Long, Denim, HasDarkShoes: false), new(LegWear.Long, Wine), new(LegWear.Shorts, Slate, HasDarkShoes: false), new(LegWear.Bare, White)];
    static readonly LegsLook[] shorts = [new(LegWear.Shorts, Denim, HasDarkShoes: false), new(LegWear.Long, Slate, HasDarkShoes: false), new(LegWear.Shorts, Khaki), new(LegWear.Shorts, Wine, HasDarkShoes: false)];
    static readonly LegsLook[] uniformTrousers = [new(LegWear.Long, Slate), new(LegWear.Long, Denim), new(LegWear.Long, Khaki), new(LegWear.Long, Teal)];
    static readonly LegsLook[] whiteLegs = [new(LegWear.Bare, White, HasDarkShoes: false), new(LegWear.Long, White, HasDarkShoes: false), new(LegWear.Long, Lighten(Sea), HasDarkShoes: false)];

    /// <summary>
    /// The head of the very first patient, as he looks when he speaks to the player. It is the last head in the list for white men, and is never
    /// picked at random for a patient.
    /// </summary>
    static readonly HeadLook bobsHead = new(Curls, PersonColours.GetHairColour(0, 2));
    const int BobsHeadIndex = 7;

    static readonly LooksTable[] tables =
        [.. from @group in Enum.GetValues<PersonGroup>() from race in Enumerable.Range(0, RaceCount) from gender in Enumerable.Range(0, GenderCount) select CreateTable(@group, race, gender)];

    /// <summary>Returns the looks of a group. An unknown race or gender is replaced by the nearest known one.</summary>
    public static LooksTable GetTable(PersonGroup group, int race, int gender) =>
        tables[((int)group * RaceCount + Math.Clamp(race, 0, RaceCount - 1)) * GenderCount + Math.Clamp(gender, 0, GenderCount - 1)];

    /// <summary>Returns a person's look. Indices beyond the end of a list start again at its front, so that people from any save have clothes.</summary>
    public static PersonLook GetLook(PersonGroup group, int race, int gender, int head, int body, int legs)
    {
        var table = GetTable(group, race, gender);
        var (scale, headScale) = GetScale(group);
        return new PersonLook(PersonColours.Skins[Math.Clamp(race, 0, RaceCount - 1)], GetWrapped(table.Heads, head), GetWrapped(table.Bodies, body), GetWrapped(table.Legs, legs), scale, headScale);
    }

    static T GetWrapped<T>(IReadOnlyList<T> list, int index) => list[(int)((uint)index % (uint)list.Count)];

    static (float Scale, float Head) GetScale(PersonGroup group) => group switch { PersonGroup.Kid => (0.72f, 1.22f), PersonGroup.Baby => (0.45f, 1.40f), _ => (1, 1) };

    public static PersonLook DressInPyjamas(PersonLook look, int race, int gender, bool isSilk = false)
    {
        var clothes = GetTable(PersonGroup.WardClothes, race, gender);
        var clothesIndex = isSilk ? 1 : 0;
        // Hats and sunglasses come off in bed, but scarves and turbans stay on.
        var hair = look.Head.Hair switch { Hair.Cap => Short, Beanie => Spikes, SunHat => Long, TopHat => Parted, NurseCap or SurgeonCap => Bun, var own => own };
        return look with { Head = look.Head with { Hair = hair, Wear = look.Head.Wear == SunGlasses ? None : look.Head.Wear }, Body = clothes.Bodies[clothesIndex], Legs = clothes.Legs[clothesIndex] };
    }

    static LooksTable CreateTable(PersonGroup group, int race, int gender)
    {
        var isMan = gender == 0;
        BodyLook[] CreateInRoomColours(Outfit outfit, Func<Colour, Colour> second) => [.. roomColours.Select(c => new BodyLook(outfit, c, second(c)))];

        var (heads, bodies, legs) = group switch
        {
            PersonGroup.Doctor => (isMan ? maleDoctorHeads : femaleDoctorHeads, [.. GetDoctorColours(race, isMan).Concat(roomColours).Select(c => new BodyLook(DoctorsCoat, c, c))], uniformTrousers),
            PersonGroup.Kid => isMan ? (boyHeads, boysClothes, shorts) : (girlHeads, girlsClothes, shorts),
            PersonGroup.Nurse => (isMan ? maleDoctorHeads : femaleNurseHeads, isMan
                ? [.. roomColours.Select(c => new BodyLook(Tee, Lighten(c, 0.3f), White, HasBareArms: true))]
                : [.. roomColours.Select(c => new BodyLook(NurseDress, Lighten(c, 0.3f), Red, HasBareArms: true))], whiteLegs),
            // The pyjamas at index 0 are the ordinary ones, and those at index 1 are the silk ones for VIPs.
            PersonGroup.WardClothes => (isMan ? menHeads : womenHeads,
                [new(Pyjamas, Lighten(isMan ? Blue : Pink), White), new(Pyjamas, Violet, Sun), .. roomColours.Select(c => new BodyLook(Pyjamas, Lighten(c), White))],
                [new LegsLook(LegWear.Long, Lighten(isMan ? Blue : Pink), HasDarkShoes: false), new LegsLook(LegWear.Long, Violet, HasDarkShoes: false), new LegsLook(LegWear.Long, Lighten(Mint), HasDarkShoes: false)]),
            PersonGroup.Mother => (womenHeads, CreateInRoomColours(MaternityDress, _ => White), skirts),
            PersonGroup.Baby => (babyHeads, CreateInRoomColours(Romper, c => Lighten(c, 0.7f)), [new(LegWear.Long, Lighten(Sun), HasDarkShoes: false), new(LegWear.Long, Lighten(Mint), HasDarkShoes: false), new(LegWear.Long, Lighten(Pink), HasDarkShoes: false)]),
            PersonGroup.Vip => isMan
                ? (vipMenHeads, CreateInRoomColours(Suit, c => c == Sun ? Red : Sun), uniformTrousers)
                : (vipWomenHeads, CreateInRoomColours(Furs, _ => Cream), skirts),
            PersonGroup.Courier => (courierHeads, CreateInRoomColours(Vest, _ => Sun), uniformTrousers),
            PersonGroup.Scientist => (isMan ? maleDoctorHeads : femaleDoctorHeads, CreateInRoomColours(DoctorsCoat, _ => Sun), uniformTrousers),
            _ => isMan ? (menHeads, menClothes, trousers) : (womenHeads, womenClothes, skirts),
        };
        var looks = heads.Select((h, i) => new HeadLook(h.Hair, PersonColours.GetHairColour(race, i + gender * 2, isYoung: group is PersonGroup.Kid or PersonGroup.Baby or PersonGroup.Mother), h.Wear, h.SecondColour));
        return new LooksTable([.. (group, race, isMan) == (PersonGroup.Patient, 0, true) ? looks.Take(BobsHeadIndex).Append(bobsHead) : looks], bodies, legs);
    }
}
