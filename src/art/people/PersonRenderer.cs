using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.World;
using static System.Numerics.Matrix4x4;

namespace Wendmoor.Art;

/// <summary>Puts a person together from body parts. Each part is turned about its joint and drawn in the person's own colours.</summary>
static class PersonRenderer
{
    // People who sit are moved forward a little, because their clothes would otherwise show through the back of the chair.
    const float SeatHeight = 0.41f, MattressHeight = 0.42f, SeatForwardShift = 0.07f;

    // On the map, most people look up a little, towards the camera. In pictures, they look straight ahead.
    static readonly Matrix4x4 lookUpTransform = CreateTranslation(0, -Faces.HeadCentre, 0) * CreateRotationX(0.44f) * CreateTranslation(0, Faces.HeadCentre, 0);

    public static void Draw(IMovingBatch batch, PersonParts parts, PersonLook look, in Pose pose, Mood face, Ailment ailment, Vector3 position, float angle, float size, bool looksUp = true)
    {
        var body = look.Body;
        var legs = look.Legs;
        var head = look.Head;
        var hips = CreateRotationX(-pose.Lean) * CreateRotationZ(pose.Sway) * CreateRotationY(pose.Twist)
            * GetTransform(pose, position, angle, size);

        if (!pose.HidesLegs)
        {
            var leg = parts.Legs[(int)legs.Wear * 2 + (legs.HasDarkShoes ? 1 : 0)];
            batch.Add(leg, GetJointTransform(pose.LeftLeg, -0.078f, 0) * hips, legs.Colour, look.Skin);
            batch.Add(leg, GetJointTransform(pose.RightLeg, 0.078f, 0) * hips, legs.Colour, look.Skin);
        }
        batch.Add(parts.Trunks[(int)body.Outfit], hips, body.MainColour, body.SecondColour);

        var sleeve = body.HasBareArms ? parts.ShortSleeve : parts.LongSleeve;
        var cloth = body.Outfit switch { Outfit.DoctorsCoat => Palette.White, Outfit.Dungarees => body.SecondColour, _ => body.MainColour };
        var leftArm = GetArmTransform(pose.LeftArm, pose.LeftSpread, side: -1) * hips;
        var rightArm = GetArmTransform(pose.RightArm, pose.RightSpread, side: 1) * hips;
        batch.Add(sleeve, leftArm, cloth, look.Skin);
        batch.Add(sleeve, rightArm, cloth, look.Skin);

        var neck = CreateScale(look.HeadScale) * CreateRotationY(pose.HeadTurn) * CreateRotationX(-pose.Nod) * CreateTranslation(0, BodyParts.NeckHeight, 0) * hips;
        if (looksUp && pose.Posture is not (Posture.Lying or Posture.Carried)) neck = lookUpTransform * neck;
        batch.Add(parts.Faces[(int)face], neck, look.Skin);
        batch.Add(parts.Hairs[(int)HairAndHats.GetVisibleHair(ailment, head.Hair)], neck, head.HairColour, head.SecondColour);
        if (head.Wear != FaceWear.None) batch.Add(parts.FaceWears[(int)head.Wear], neck, head.HairColour, head.SecondColour);
        if (ailment != Ailment.None) batch.Add(parts.Ailments[(int)ailment], neck, look.Skin);

        if (pose.Prop != Prop.None) DrawProp(batch, look, pose, hips, rightArm);
    }

    public static void DrawBlanket(IMovingBatch batch, in Pose pose, Colour blanket, Vector3 position, float angle) =>
        batch.Add(Props.Blanket, GetTransform(pose with { Bounce = 0 }, position, angle, 1), blanket, Colour.Mix(blanket, Palette.White, 0.55f));

    static void DrawProp(IMovingBatch batch, PersonLook look, in Pose pose, in Matrix4x4 hips, in Matrix4x4 rightArm)
    {
        if (pose.Prop == Prop.Ball)
        {
            batch.Add(Props.All[(int)Prop.Ball], CreateTranslation(0, -0.30f, 0.02f) * hips);
            return;
        }
        if (Props.IsHeldInOneHand(pose.Prop))
        {
            batch.Add(Props.All[(int)pose.Prop], CreateRotationX(-pose.RightArm) * CreateTranslation(0, -0.26f, 0) * rightArm);
            return;
        }
        if (pose.Prop == Prop.Baby && pose.Posture == Posture.Lying)
        {
            // The baby lies on its mother's chest, with its little hat under her chin.
            batch.Add(Props.All[(int)Prop.Baby], CreateRotationZ(0.75f) * CreateTranslation(0.01f, 0.125f, -0.27f) * hips, look.BabyClothesColour, look.Skin);
            return;
        }
        // Anything else that a person holds is between the hands, and keeps its angle when the arms move.
        var (sin, cos) = MathF.SinCos(pose.RightArm);
        batch.Add(Props.All[(int)pose.Prop], CreateRotationX(-0.35f) * CreateTranslation(0, BodyParts.ShoulderHeight - cos * 0.25f, -sin * 0.27f - 0.03f) * hips, look.BabyClothesColour, look.Skin);
    }

    static Matrix4x4 GetTransform(in Pose pose, Vector3 position, float angle, float size)
    {
        var rotation = CreateRotationY(angle);
        var bounce = pose.Bounce;
        Matrix4x4 LiftTo(float height) => CreateTranslation(0, height + bounce, 0) * CreateScale(size) * rotation * CreateTranslation(position);
        switch (pose.Posture)
        {
            case Posture.Seated: // the height of the hips doesn't shrink with the person because a child's chair is as high as any other
                return CreateScale(size) * CreateTranslation(0, SeatHeight + pose.Bounce, -SeatForwardShift) * rotation * CreateTranslation(position);
            case Posture.OnFloor:
                return LiftTo(0.08f);
            case Posture.Lying: // on the back. The person's direction points from the head to the feet
                return CreateTranslation(0, BodyParts.HipHeight, 0) * CreateScale(size) * CreateRotationX(MathF.PI / 2)
                    * CreateTranslation(0, MattressHeight, 0.15f - 0.70f * size) * rotation * CreateTranslation(position);
            case Posture.Carried:
                return CreateTranslation(0, BodyParts.HipHeight, 0) * CreateScale(size) * CreateRotationX(MathF.PI / 2) * CreateTranslation(0, 0, 0.15f - 0.70f * size) * rotation * CreateTranslation(position);
            case Posture.InArms:
                return CreateScale(size) * CreateRotationX(MathF.PI / 2.6f) * rotation * CreateTranslation(position);
            default:
                return LiftTo(BodyParts.HipHeight);
        }
    }

    // A positive rotation about x moves a hanging limb forwards (−z), but would move the head backwards.
    static Matrix4x4 GetJointTransform(float angle, float x, float y) => CreateRotationX(angle) * CreateTranslation(x, y, 0);

    static Matrix4x4 GetArmTransform(float angle, float spread, int side) =>
        CreateRotationZ(side * (0.28f + spread)) * GetJointTransform(angle, side * 0.145f, BodyParts.ShoulderHeight);
}
