using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUpHair;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

/// <summary>
/// What a face in a portrait is doing. <c>Rests</c> shows the person's mood, and <c>Emotes</c> a brief expression, such as a sneeze or a laugh.
/// </summary>
public enum CloseUpFace { Rests, Blinks, Emotes }

public enum CloseUpArms { Hang, OnBlanket, HoldBaby }

/// <summary>
/// Detailed portraits of the people on the map. A portrait has the same <see cref="PersonLook"/> as the person on the map, so that players can
/// recognise people by their hair and clothes. A portrait can consist of several pictures, which move separately. The origin of the head and its
/// hair is the neck, and that of all other parts is on the floor.
/// </summary>
public static partial class CloseUps
{
    /// <param name="Variant">Varies details such as the colour of the eyes and the shape of the head.</param>
    /// <param name="Baby">The baby in the person's arms.</param>
    public sealed record Subject(PersonLook Look, bool IsWoman, int Variant = 0, Mood Mood = Mood.Well, Ailment Ailment = Ailment.None, CloseUpArms Arms = CloseUpArms.Hang, PersonLook? Baby = null)
    {
        public bool IsChild => Look.Scale < 0.9f;
        public bool IsBaby => Look.Scale < 0.6f;
        public Colour Skin => Look.Skin;
        public Colour EyeColour => Skin == PersonColours.Skins[0] ? fairEyes[Variant % fairEyes.Length] : darkEyes[Variant % darkEyes.Length];
    }

    static readonly Colour[] fairEyes = [Hex(0x4F7FB8), Hex(0x3F8E6C), Hex(0x8A5E3C), Hex(0x6C7F96)], darkEyes = [Hex(0x6D4630), Hex(0x5C4236), Hex(0x764A2A)];

    /// <summary>
    /// Whole portraits and their parts, in the units of <see cref="Speakers"/>. The face is a separate picture, because nothing else changes when
    /// a person blinks.
    /// </summary>
    public static readonly PortraitPart SmallPortrait = new("Whole", X: 0, Y: 0.950f, Size: 0.90f, SquaresPerSide: 1), LargePortrait = new("Large", X: 0, Y: 0.815f, Size: 1.00f, SquaresPerSide: 3),
        Trunk = new("Trunk", X: 0, Y: 0.44f, Size: 0.70f, SquaresPerSide: 2), Head = new("Head", X: 0, Y: 0.97f, Size: 0.86f, SquaresPerSide: 2), Face = new("Head", X: 0.012f, Y: 0.885f, Size: 0.34f, SquaresPerSide: 1),
        Baby = new("Large", X: -0.015f, Y: 0.500f, Size: 0.32f, SquaresPerSide: 1), HairBehind = new("Mane", X: 0, Y: 0.82f, Size: 0.80f, SquaresPerSide: 1), Pillow = new("Pillow", X: 0, Y: 0.84f, Size: 0.86f, SquaresPerSide: 1), Quilt = new("Quilt", X: 0, Y: 0.185f, Size: 0.94f, SquaresPerSide: 2);

    /// <summary>
    /// Returns the name of one of the pictures that show a person in bed. The race, the gender and the head are indices into the
    /// <see cref="Wardrobe"/>.
    /// </summary>
    public static string GetBedPictureName(int race, int gender, int head, bool isSilk, Mood mood, Ailment ailment, string part, CloseUpFace face, int square)
    {
        // Different patients can share these pictures, because they don't depend on the head, the mood or the ailment.
        if (part is "Pillow" or "Quilt" or "Trunk")
        {
            head = 0;
            mood = Mood.Well;
            ailment = Ailment.None;
        }
        if (part is "Pillow" or "Quilt")
        {
            gender = 0;
            isSilk = false;
        }
        if (part == "Pillow") race = 0;
        return FormattableString.Invariant($"InBed({race} {gender} {head} {isSilk} {mood} {ailment} {part} {face} {square})");
    }

    /// <summary>Returns whether the person's hair hangs down behind the shoulders. This part of the hair needs a picture of its own.</summary>
    public static bool HasLongHair(int race, int gender, int head, bool isSilk, Ailment ailment) => IsLong(GetVisibleHair(CreateSubjectInBed(race, gender, head, isSilk, Mood.Ill, ailment)));

    static Subject CreateSubjectInBed(int race, int gender, int head, bool isSilk, Mood mood, Ailment ailment) =>
        new(Wardrobe.DressInPyjamas(Wardrobe.GetLook(isSilk ? PersonGroup.Vip : PersonGroup.Patient, race, gender, head, body: 0, legs: 0), race, gender, isSilk), IsWoman: gender == 1, Variant: head, mood, ailment, CloseUpArms.OnBlanket);

    internal static PictureSource? Find(string pictureName)
    {
        if (pictureName.Split(' ') is not [var raceText, var genderText, var headText, var silkText, var moodText, var ailmentText, var partName, var faceText, var squareText]
            || !int.TryParse(raceText, out var race)
            || !int.TryParse(genderText, out var gender)
            || !int.TryParse(headText, out var head)
            || !bool.TryParse(silkText, out var isSilk)
            || !Enum.TryParse<Mood>(moodText, out var mood)
            || !Enum.TryParse<Ailment>(ailmentText, out var ailment)
            || !Enum.TryParse<CloseUpFace>(faceText, out var face)
            || !int.TryParse(squareText, out var square))
            return null;
        PortraitPart? part = partName switch { "Trunk" => Trunk, "Head" => Head, "Face" => Face, "Mane" => HairBehind, "Pillow" => Pillow, "Quilt" => Quilt, _ => null };
        if (part is not { } knownPart || (uint)square >= knownPart.SquaresPerSide * knownPart.SquaresPerSide) return null;
        return GetPicture(CreateSubjectInBed(race, gender, head, isSilk, mood, ailment), knownPart, face, square);
    }

    /// <summary>
    /// Returns how an ailment moves the head at the given time. <c>Nod</c> is how far the head is bent forwards, in radians. <c>ShowsSymptom</c>
    /// is whether the face shows an effect of the ailment, such as a sneeze.
    /// </summary>
    public static (float TurnDegrees, float Rise, float Nod, bool ShowsSymptom) GetHeadMotion(Ailment ailment, float seconds)
    {
        var pose = AilmentSigns.ApplyMotion(ailment, pose: default, seconds);
        return (float.RadiansToDegrees(pose.Sway) * 0.9f, pose.Bounce * 0.55f - pose.Nod * 0.08f, pose.Nod, pose.Face == Mood.Asleep || pose.Bounce > 0.05f);
    }

    public static PictureSource GetPicture(Subject subject, PortraitPart part, CloseUpFace face = CloseUpFace.Rests, int square = 0, bool hasRim = false)
    {
        var halfSize = part.Size / 2;
        return new PictureSource(() => models.Get((subject, part.Name, face)), Yaw, Pitch: 0, HasDarkRim: hasRim,
            Part: new Bounds(new Vector3((part.X - halfSize) / YawCosine, part.Y - halfSize, 0), new Vector3((part.X + halfSize) / YawCosine, part.Y + halfSize, 0)))
        {
            GridCell = (square % part.SquaresPerSide, square / part.SquaresPerSide, part.SquaresPerSide, part.SquaresPerSide),
        };
    }

    static readonly PortraitModelCache<(Subject Subject, string Part, CloseUpFace Face)> models = new(static key => BuildModel(key.Subject, key.Part, key.Face));

    internal static void PrepareModel(Subject subject, PortraitPart part, CloseUpFace face) => models.Prepare((subject, part.Name, face));

    /// <summary>
    /// The detail factors of the models. <c>SmallDetail</c> is for <see cref="SmallPortrait"/>, and <c>LargeDetail</c> for everything else.
    /// </summary>
    const float LargeDetail = 2.1f, SmallDetail = 1.5f;

    static Shape BuildModel(Subject subject, string part, CloseUpFace face)
    {
        var model = new Portraits.ShapeCollector();
        var detailFactor = part == "Whole" ? SmallDetail : LargeDetail;
        var isAll = part is "Whole" or "Large";
        var look = subject.Look;
        var head = subject.Look.Head;
        void Add(Action<ShapeBuilder> shape, in Matrix4x4 transform, Colour first, Colour second) => model.Add(ShapeBuilder.Build(shape, detailFactor), transform, first, second, White);

        if (part == "Pillow") Add(MakePillow, Matrix4x4.Identity, White, White);
        if (part == "Quilt") Add(m => MakeQuilt(m, look.Skin), Matrix4x4.Identity, White, White);
        if (part == "Mane" || isAll && IsLong(GetVisibleHair(subject))) Add(m => MakeHairBehindShoulders(m, head.HairColour), GetNeckTransform(subject), White, White);
        if (part == "Trunk" || isAll)
        {
            // Compared with adults, children have a smaller trunk, but not a smaller head.
            const float Top = HipHeight + NeckHeight;
            var hips = subject.IsChild ? Matrix4x4.CreateScale(new Vector3(0.84f, 0.90f, 0.90f), new Vector3(0, Top, 0)) : Matrix4x4.Identity;
            Add(m => MakeUpperBody(m, subject, isSmallPortrait: part == "Whole"), hips, White, White);
            if (subject.Baby is { } baby) AddBaby(model, baby, detailFactor);
        }
        if (part == "Head" || isAll)
        {
            var facelessHead = GetFacelessHead(subject, detailFactor);
            model.Add(facelessHead.Shape, GetNeckTransform(subject), White, White, White);
            Add(m => MakeFace(m, facelessHead.Surface, subject, face), GetNeckTransform(subject), White, White);
        }
        return model.Shape;
    }

    static Matrix4x4 GetNeckTransform(Subject subject)
    {
        var size = subject.IsChild ? 1.05f : 1;
        var headWidth = GetFeatures(subject).HeadWidth;
        // A mother turns her head towards her baby.
        var tilt = subject.Baby is null ? Matrix4x4.Identity : Matrix4x4.CreateRotationX(-0.15f) * Matrix4x4.CreateRotationZ(0.12f) * Matrix4x4.CreateRotationY(0.42f);
        return Matrix4x4.CreateScale(size * headWidth, size * (1.5f - headWidth * 0.5f), size) * tilt * Matrix4x4.CreateTranslation(0, HipHeight + NeckHeight, 0);
    }

    internal static void Capsule(ShapeBuilder m, Vector3 from, Vector3 to, float fromRadius, float toRadius, Colour colour)
    {
        var axis = to - from;
        var up = Vector3.Normalize(axis);
        var side = Vector3.Normalize(Vector3.Cross(up, MathF.Abs(up.Z) < 0.9f ? Vector3.UnitZ : Vector3.UnitX));
        var forward = Vector3.Cross(side, up);
        m.PlaceGroup(new Matrix4x4(side.X, side.Y, side.Z, 0, up.X, up.Y, up.Z, 0, forward.X, forward.Y, forward.Z, 0, from.X, from.Y, from.Z, 1),
            tube => tube.Lathe(0, 0, 0, [(fromRadius, 0), (toRadius, axis.Length())], colour, sides: 7));
        m.Ball(from.X, from.Y, from.Z, fromRadius, fromRadius, colour, sides: 7, rings: 5);
        m.Ball(to.X, to.Y, to.Z, toRadius, toRadius, colour, sides: 7, rings: 5);
    }
}
