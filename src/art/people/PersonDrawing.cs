using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.World;
using static System.Numerics.Matrix4x4;

namespace Wendmoor.Art;

/// <summary>Puts a person together from body parts, each turned about its joint and dyed in the person's own colours.</summary>
static class PersonDrawing
{
    const float SeatHeight = 0.41f, MattressHeight = 0.42f;

    // People look up a little, to where the map is seen from. In pictures, which are taken from before them, they don't.
    static readonly Matrix4x4 upturned = CreateTranslation(0, -Faces.Middle, 0) * CreateRotationX(0.44f) * CreateTranslation(0, Faces.Middle, 0);

    public static void Draw(IMovingBatch batch, PersonParts parts, PersonLook look, in Pose pose, Mood face, Ailment ailment, Vector3 at, float angle, float size, bool looksUp = true)
    {
        var (body, legs, head) = (look.Body, look.Legs, look.Head);
        var hips = CreateRotationX(-pose.Lean) * CreateRotationZ(pose.Sway) * CreateRotationY(pose.Twist)
            * Place(pose, at, angle, size);

        if (!pose.HidesLegs)
        {
            var leg = parts.Legs[(int)legs.Wear * 2 + (legs.DarkShoes ? 1 : 0)];
            batch.Add(leg, Joint(pose.LeftLeg, -0.078f, 0) * hips, legs.Colour, look.Skin);
            batch.Add(leg, Joint(pose.RightLeg, 0.078f, 0) * hips, legs.Colour, look.Skin);
        }
        batch.Add(parts.Trunks[(int)body.Outfit], hips, body.Main, body.Second);

        var sleeve = body.BareArms ? parts.ShortSleeve : parts.LongSleeve;
        var cloth = body.Outfit switch { Outfit.DoctorsCoat => Palette.White, Outfit.Dungarees => body.Second, _ => body.Main };
        var left = Arm(pose.LeftArm, pose.LeftSpread, -1) * hips;
        var right = Arm(pose.RightArm, pose.RightSpread, 1) * hips;
        batch.Add(sleeve, left, cloth, look.Skin);
        batch.Add(sleeve, right, cloth, look.Skin);

        var neck = CreateScale(look.HeadScale) * CreateRotationY(pose.Look) * CreateRotationX(-pose.Nod) * CreateTranslation(0, BodyParts.Neck, 0) * hips;
        if (looksUp && pose.Posture is not (Posture.Lying or Posture.Carried)) neck = upturned * neck;
        batch.Add(parts.Faces[(int)face], neck, look.Skin);
        batch.Add(parts.Hairs[(int)head.Hair], neck, head.HairColour, head.Second);
        if (head.Wear != FaceWear.None) batch.Add(parts.Wears[(int)head.Wear], neck, head.HairColour, head.Second);
        if (ailment != Ailment.None) batch.Add(parts.Ailments[(int)ailment], pose.Whirl == 0 ? neck : CreateRotationY(pose.Whirl) * neck, look.Skin);

        if (pose.Prop != Prop.None) Hold(batch, pose, hips, right);
    }

    public static void Cover(IMovingBatch batch, in Pose pose, Colour blanket, Vector3 at, float angle) =>
        batch.Add(Props.Blanket, Place(pose with { Bounce = 0 }, at, angle, 1), blanket, Colour.Mix(blanket, Palette.White, 0.55f));

    static void Hold(IMovingBatch batch, in Pose pose, in Matrix4x4 hips, in Matrix4x4 right)
    {
        if (pose.Prop == Prop.Ball)
        {
            batch.Add(Props.All[(int)Prop.Ball], CreateTranslation(0, -0.30f, 0.02f) * hips);
            return;
        }
        if (Props.InOneHand(pose.Prop))
        {
            batch.Add(Props.All[(int)pose.Prop], CreateRotationX(-pose.RightArm) * CreateTranslation(0, -0.26f, 0) * right);
            return;
        }
        // Between the hands, upright whatever the arms do.
        var (sin, cos) = MathF.SinCos(pose.RightArm);
        batch.Add(Props.All[(int)pose.Prop], CreateRotationX(-0.35f) * CreateTranslation(0, BodyParts.Shoulder - cos * 0.25f, -sin * 0.27f - 0.03f) * hips);
    }

    static Matrix4x4 Place(in Pose pose, Vector3 at, float angle, float size)
    {
        var turned = CreateRotationY(angle);
        var bounce = pose.Bounce;
        Matrix4x4 Lifted(float height) => CreateTranslation(0, height + bounce, 0) * CreateScale(size) * turned * CreateTranslation(at);
        switch (pose.Posture)
        {
            case Posture.Seated: // the hips' height doesn't shrink with the person: a child's chair is as high as any
                at.Y = 0;
                return CreateScale(size) * CreateTranslation(0, SeatHeight + pose.Bounce, 0) * turned * CreateTranslation(at);
            case Posture.OnFloor:
                return Lifted(0.08f);
            case Posture.Lying: // on the back, the head on the pillow, away from where the person faces
                at.Y = 0;
                return CreateTranslation(0, BodyParts.HipHeight, 0) * CreateScale(size) * CreateRotationX(MathF.PI / 2)
                    * CreateTranslation(0, MattressHeight, 0.15f - 0.70f * size) * turned * CreateTranslation(at);
            case Posture.Carried:
                return CreateTranslation(0, BodyParts.HipHeight, 0) * CreateScale(size) * CreateRotationX(MathF.PI / 2) * CreateTranslation(0, 0, 0.15f - 0.70f * size) * turned * CreateTranslation(at);
            case Posture.Held:
                return CreateScale(size) * CreateRotationX(MathF.PI / 2.6f) * turned * CreateTranslation(at);
            default:
                return Lifted(BodyParts.HipHeight);
        }
    }

    // A positive turn about x brings a hanging limb forward (−z) and would bring the head backward.
    static Matrix4x4 Joint(float angle, float x, float y) => CreateRotationX(angle) * CreateTranslation(x, y, 0);

    static Matrix4x4 Arm(float angle, float spread, int side) =>
        CreateRotationZ(side * (0.28f + spread)) * Joint(angle, side * 0.145f, BodyParts.Shoulder);
}
