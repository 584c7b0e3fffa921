using Wendmoor.Platform;

namespace Wendmoor.Art;

public enum Hair { Short, Parted, Bun, Long, Bob, Ponytail, Pigtails, Curls, Spikes, Rim, Cap, Beanie, Scarf, NurseCap, SurgeonCap, Turban, TopHat, SunHat, Crest }
public enum FaceWear { None, Glasses, SunGlasses, Beard, Moustache, Mask }
public enum Outfit { Tee, Striped, ShirtAndTie, Hoodie, Dungarees, Dress, Cardigan, DoctorsCoat, NurseDress, Pyjamas, Suit, Furs, Vest, Belly, Romper, Number }
public enum LegWear { Long, Shorts, Bare }

public sealed record HeadLook(Hair Hair, Colour HairColour, FaceWear Wear = FaceWear.None, Colour Second = default);

/// <param name="Main">The garment.</param>
/// <param name="Second">Its trimming: stripes, tie, apron.</param>
public sealed record BodyLook(Outfit Outfit, Colour Main, Colour Second, bool BareArms = false);

public sealed record LegsLook(LegWear Wear, Colour Colour, bool DarkShoes = true);

/// <summary>How one person looks. <see cref="Wardrobe"/> has them by group and index; every field is free all the same.</summary>
/// <param name="Scale">Of the whole person.</param>
/// <param name="HeadScale">Of the head beside the body: the younger, the larger.</param>
public sealed record PersonLook(Colour Skin, HeadLook Head, BodyLook Body, LegsLook Legs, float Scale = 1, float HeadScale = 1);
