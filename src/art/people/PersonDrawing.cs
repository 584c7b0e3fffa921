using System.Numerics;
using Wendmoor.Platform.World;
using static System.Numerics.Matrix4x4;

namespace Wendmoor.Art;

/// <summary>Puts a person together from body parts, each turned about its joint and dyed in the person's own colours.</summary>
static class PersonDrawing
{
    const float SeatHeight = 0.41f, MattressHeight = 0.42f;

    public static void Draw(IMovingBatch batch, PersonLook look, in Pose pose, Vector3 at, float angle, float size, bool fine = false)
    {
        var (body, legs, head) = (look.Body, look.Legs, look.Head);
        var hips = CreateRotationX(-pose.Lean) * CreateRotationZ(pose.Sway) * CreateRotationY(pose.Twist)
            * Place(pose, at, angle, size);

        if (!pose.HidesLegs)
        {
            var leg = BodyParts.Legs[(int)legs.Wear * 2 + (legs.DarkShoes ? 1 : 0)];
            batch.Add(leg, Joint(pose.LeftLeg, -0.078f, 0) * hips, legs.Colour, look.Skin);
            batch.Add(leg, Joint(pose.RightLeg, 0.078f, 0) * hips, legs.Colour, look.Skin);
        }
        batch.Add(BodyParts.Trunks[(int)body.Outfit], hips, body.Main, body.Second);

        var sleeve = body.BareArms ? BodyParts.ShortSleeve : BodyParts.LongSleeve;
        var cloth = body.Outfit switch { Outfit.DoctorsCoat => Palette.White, Outfit.Dungarees => body.Second, _ => body.Main };
        var left = Arm(pose.LeftArm, pose.LeftSpread, -1) * hips;
        var right = Arm(pose.RightArm, pose.RightSpread, 1) * hips;
        batch.Add(sleeve, left, cloth, look.Skin);
        batch.Add(sleeve, right, cloth, look.Skin);

        var neck = CreateRotationY(pose.Look) * CreateRotationX(-pose.Nod) * CreateTranslation(0, BodyParts.Neck, 0) * hips;
        batch.Add(fine ? Heads.FineFace : Heads.Face, neck, look.Skin);
        batch.Add(Heads.Hairs[(int)head.Hair], neck, head.HairColour, head.Second);
        if (head.Wear != FaceWear.None) batch.Add(Heads.Wears[(int)head.Wear], neck, head.HairColour, head.Second);

        if (pose.Prop != Prop.None) Hold(batch, pose, hips, right);
    }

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
            case Posture.Lying: // on the back, the head away from where the person faces
                at.Y = 0;
                return CreateTranslation(0, BodyParts.HipHeight, 0) * CreateScale(size) * CreateRotationX(MathF.PI / 2)
                    * CreateTranslation(0, MattressHeight, -0.55f) * turned * CreateTranslation(at);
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
