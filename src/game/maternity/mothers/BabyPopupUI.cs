using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>Introduces a newborn baby. The balloons show whether it is a girl or a boy.</summary>
public sealed class BabyPopupUI : UIElement
{
    const float Width = 480, Height = 512;

    Panel well = null!;
    MotherPortrait portrait = null!;
    Label name = null!, likes = null!;
    Element balloons = null!;
    Button helloButton = null!;

    public override Button? MainButton => helloButton;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, hasCloseButton: false);
        well = new Panel("Well", sheet, Theme.PictureWell with { Radius = 16 }) { BlocksPointer = false, ClipsChildren = true }.FillWidthAtTop(262, 16, 16);
        balloons = new Element("Balloons", well).Fill();
        portrait = new MotherPortrait("Portrait", well).FillWidthAtBottom(250);
        name = new Label("Name", sheet, Theme.NameText).FillWidthAtTop(32, 286, 16);
        likes = new Label("Likes", sheet, Theme.BodyText) { Wraps = true }.FillWidthAtTop(44, 318, 30);
        helloButton = new Button("Hello", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = () => Exit() }.WithTextKey("MATERNITY_CARD/HELLO")
            .Pin(Anchor.Bottom, 240, 56, y: -12);
    }

    public void Open(MaternityPatientAI mother)
    {
        if (mother.Baby is not { } baby) return;
        var isGirl = baby.Sex == (int)GenderTypes.Woman;
        Title = Texts.Get(isGirl ? "MATERNITY_ITS_A_GIRL" : "MATERNITY_ITS_A_BOY");
        var colour = WardColours.GetBlanketColour(baby);
        well.Style = well.Style with { Face = new Platform.Ui.Fill(Palette.Lighten(colour, 0.75f), Palette.Lighten(colour, 0.4f)) };
        portrait.Mother = mother;
        name.Text = baby.FullName;
        likes.Text = Texts.Get("MATERNITY_CARD/BABY_LIKES", baby.GetLikesString());
        while (balloons.Children.Count > 0) balloons.Children[^1].Destroy();
        var random = Engine.Current.VisualRandom;
        for (var i = 0; i < 8; i++)
        {
            var x = i % 2 == 0 ? -190f + i * 14 : 190f - i * 14;
            var size = random.Between(44f, 66);
            var duration = random.Between(2.2f, 3.6f);
            var balloon = new Icon("Balloon", balloons, MaternityIcons.GetBalloon(isGirl)).Centre(Anchor.Bottom, size, size, x, 0);
            balloon.Animate(duration, t => balloon.VisualOffset = new(MathF.Sin(t * 5 + i) * 8, 60 - 270 * t), delay: i * 0.12f);
        }
        Show(preservesHovers: true);
    }
}
