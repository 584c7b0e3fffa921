using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// A close-up of a mother, cut off at the lower edge of the element. She moves slightly as she breathes. If she has a baby in her arms, she looks
/// down at it and glances up now and then. Otherwise she blinks.
/// </summary>
sealed class MotherPortrait : Picture
{
    const float BlinkInterval = 3.7f, BlinkSeconds = 0.13f, LookUpInterval = 7, LookUpSeconds = 1.6f, BreathSeconds = 3.6f;

    readonly string[] bodyPictures = new string[Portraits.LargeMotherPortrait.SquaresPerSide * Portraits.LargeMotherPortrait.SquaresPerSide];
    string alternateFace = "";
    bool hasBaby, showsAlternateFace;
    float breath;

    public MotherPortrait(string name, SceneObject? parent) : base(name, parent)
    {
        FadesAsOne = true;
        Add(new AnimationUpdater());
    }

    public MaternityPatientAI? Mother
    {
        set
        {
            if (value is null) return;
            var looks = value.Info.Looks;
            var baby = value.Baby?.Looks;
            hasBaby = baby is not null;
            for (var i = 0; i < bodyPictures.Length; i++) bodyPictures[i] = GetPictureName(Portraits.LargeMotherPortrait.Name, CloseUpFace.Rests, i);
            alternateFace = GetPictureName("Face", hasBaby ? CloseUpFace.Emotes : CloseUpFace.Blinks, square: 0);
            Repaint();

            string GetPictureName(string part, CloseUpFace face, int square) =>
                Portraits.GetMotherPicture((looks.Race, looks.Head, looks.Body), baby is { } babyLooks
                ? (babyLooks.Race, babyLooks.Gender, babyLooks.Head, babyLooks.Body)
                : null, part, face, square);
        }
    }

    protected override void Paint(Painter painter)
    {
        var pictureCache = Engine.Current.Ui.Pictures;
        // Draw nothing until all parts of the picture are ready, because an incomplete person would look odd.
        foreach (var name in bodyPictures) if (name is null || pictureCache.FindOrRequest(name) is null) return;
        using var clip = painter.Clip(new Rect(0, 0, Extent.X, Extent.Y));
        var part = Portraits.LargeMotherPortrait;
        var unit = Extent.Y / Portraits.LargeMotherPortrait.Size;
        using var breathing = painter.ScaleAndRotate(new(Extent.X / 2, Extent.Y), scale: 1 + breath * 0.006f);
        DrawPart(part, bodyPictures);
        if (showsAlternateFace) DrawPart(CloseUps.Face, [alternateFace]);

        void DrawPart(Speakers.PortraitPart piece, IReadOnlyList<string> pictures) =>
            piece.Draw(painter, Extent / 2 + new Vector2(piece.X - part.X, part.Y - piece.Y) * unit, unit, pictures);
    }

    void UpdateAnimation(float seconds)
    {
        var previousBreath = breath;
        var showedAlternateFace = showsAlternateFace;
        breath = MathF.Sin(seconds * MathF.Tau / BreathSeconds);
        showsAlternateFace = hasBaby ? seconds % LookUpInterval > LookUpInterval - LookUpSeconds : seconds % BlinkInterval > BlinkInterval - BlinkSeconds;
        if (previousBreath != breath || showedAlternateFace != showsAlternateFace) Repaint();
    }

    sealed class AnimationUpdater : Component
    {
        protected override void OnFrame() => ((MotherPortrait)Object).UpdateAnimation(Engine.Current.Clock.RealPhase);
    }
}
