using System.Numerics;

namespace Wendmoor.Maternity;

/// <summary>Shows a <see cref="MotherSign"/> over a room. A tap on the sign counts as a tap on the room.</summary>
/// <param name="place">Returns the position on the map over which the sign floats.</param>
sealed class RoomSign(RotatableObject room, Func<Vector3> place)
{
    const float Size = 52, InformationSize = 40, Height = 1.9f;

    Button? sign;
    MotherSign? shown;

    public static Vector3 PointAbove(Vector3 place) => place with { Y = Height };

    public void Show(MotherSign? motherSign)
    {
        if (motherSign == shown || UIController.Current is null) return;
        shown = motherSign;
        sign?.Destroy();
        sign = null;
        if (motherSign is null) return;
        var size = motherSign.IsOnlyInformation ? InformationSize : Size;
        var made = sign = new Button($"{room.Tag} sign", Engine.Current.Ui.World, motherSign.Look)
        {
            IsRound = true, Icon = motherSign.Icon, IconSize = size * 0.72f, Size = new Vector2(size), Pivot = Anchor.Bottom, Clicked = () =>
                room.OnClick(true),
            PointerDown = _ => TextTooltip.OpenSingleText(Texts.Get("MATERNITY_SIGN/" + motherSign.Text)),
            Follows = () => PointAbove(place()),
        };
        made.SiblingIndex = 0;
        made.Animate(Durations.Appear, t => made.Zoom = t, Ease.OutBack, channel: nameof(made.Zoom));
    }

    public void Destroy() => sign?.Destroy();
}
