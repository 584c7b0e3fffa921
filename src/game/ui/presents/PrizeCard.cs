using System.Numerics;
using Wendmoor.Art;
using static Wendmoor.Balance.BaseGiftableResourceFactory;

namespace Wendmoor.SimpleUI;

/// <summary>The card of a prize. It flies out with its back to the player, turns round as it arrives, and disappears when the player takes it.</summary>
sealed class PrizeCard : Element
{
    public const float Width = 168, Height = 224;

    readonly Element front, back;

    public PrizeCard(SceneObject parent, string name, Prize prize, Action onTaken) : base(name, parent)
    {
        Prize = prize;
        this.Centre(Anchor.TopLeft, Width, Height);
        var colours = GetColours(prize.Gift.rewardType);
        back = AddSide("Back", Theme.Violet);
        new Icon("Star", back, Icons.GoldStar) { HasWhiteRim = true }.Centre(Anchor.Middle, 96, 96);

        front = AddSide("Front", colours);
        new Panel("Paper", front, new PanelStyle(Fill.Gradient(0xFFFFFF, 0xFFF3D2), Radius: 17)) { BlocksPointer = false }.Fill(9, 9, 9, 58);
        new PaintedElement("Shine", front, static (painter, size) =>
        {
            var light = new Fill(Theme.HighlightedTile.BorderColour.MultiplyOpacity(0), Theme.HighlightedTile.BorderColour.MultiplyOpacity(0.55f));
            painter.Rays(new Vector2(size.X / 2, 88), count: 12, width: 14, innerRadius: 6, outerRadius: 72, new BoxStyle(light, Radius: 6, Softness: 4),
                startAngle: 15);
        }).Fill();
        var picture = PictureTile.CreatePicture(prize.Gift.GetMainImageForGift());
        picture.SetParent(front);
        picture.Centre(Anchor.Top, 118, 118, 0, 86);
        var amount = prize.Gift.GetGiftAmount();
        var textKey = prize.Gift.GetLocalizationKey();
        if (amount == 1 && Texts.Has($"{textKey}_ONE")) textKey += "_ONE";
        new Label("Amount", front, Theme.Outlined(31, colours.Outline)) { Text = $"x{Texts.FormatNumber(amount)}" }.FillWidthAtBottom(40, -41, 8);
        new Label("Name", front, Theme.Outlined(17, colours.Outline)) { Text = Texts.Get(textKey) }.FillWidthAtBottom(32, -9, 10);
        if (prize.GiverPicture.Length > 0)
        {
            var face = new Panel("Face", front, Theme.PictureWell with { Radius = 24, Border = 3, BorderColour = Colour.White }) { BlocksPointer = false }
                .Centre(Anchor.TopLeft, 48, 48, 22, 24);
            new Picture("Picture", face, prize.GiverPicture) { Radius = 21 }.Fill(3);
        }
        new Button("Press", this) { Colours = null, Clicked = onTaken }.Fill();
    }

    public Prize Prize { get; }
    public bool IsTaken { get; private set; }

    Element AddSide(string name, ButtonColours colours) => new Panel(name, this, new PanelStyle(colours.Face, Radius: 24)
    {
        Border = 4, BorderColour = Colour.White, LowerEdgeHeight = 6, LowerEdgeColour = colours.LowerEdge, ShadowBlur = 14, ShadowDrop = 9,
    })
    { BlocksPointer = false }.Fill();

    static ButtonColours GetColours(BaseResroucesType kind) => kind switch
    {
        BaseResroucesType.coin => Theme.Orange,
        BaseResroucesType.diamond => Theme.Blue,
        BaseResroucesType.booster or BaseResroucesType.exp => Theme.Violet,
        BaseResroucesType.decoration => Theme.Red,
        _ => Theme.Green,
    };

    /// <param name="turnProgress">0 shows the back, 0.5 the edge, and 1 the front of the card.</param>
    public void Show(Vector2 position, float zoom, float degrees, float turnProgress, bool isVisible)
    {
        if (IsTaken) return;
        Offset = position;
        Zoom = zoom;
        Angle = degrees;
        Alpha = isVisible ? 1 : 0;
        IsInteractive = isVisible;
        front.Active = turnProgress >= 0.5f;
        back.Active = turnProgress < 0.5f;
        // An element can't be turned round. Instead, the card becomes narrower, which looks the same.
        var widthFraction = MathF.Abs(MathF.Cos(turnProgress * MathF.PI));
        front.Size = back.Size = new Vector2(-Width * (1 - MathF.Max(0.08f, widthFraction)), 0);
    }

    /// <summary>Removes the card, and lets the icon of the prize fly to its counter or button.</summary>
    public void FlyToCounter()
    {
        if (IsTaken) return;
        IsTaken = true;
        IsInteractive = false;
        Prize.Gift.SpawnParticle(Area.Centre);
        var from = Zoom;
        this.Animate(Durations.Appear, t => (Zoom, Alpha) = (from * (1 - 0.25f * t), MathF.Min(Alpha, 1 - t)), channel: nameof(FlyToCounter))
            .Finished = Destroy;
    }
}
