using System.Numerics;

namespace Wendmoor.Maternity;

/// <summary>Shows a <see cref="MotherSign"/> over a room. A tap on the sign counts as a tap on the room.</summary>
/// <param name="getPosition">Returns the position on the map over which the sign floats.</param>
sealed class RoomSign(RotatableObject room, Func<Vector3> getPosition)
{
    const float Size = 52, InformationSize = 40, Height = 1.9f;

    Button? sign;
    MotherSign? shownSign;

    public static Vector3 GetSignPosition(Vector3 position) => position with { Y = Height };

    public void Show(MotherSign? motherSign)
    {
        if (motherSign == shownSign || UIController.Current is null) return;
        shownSign = motherSign;
        sign?.Destroy();
        sign = null;
        if (motherSign is null) return;
        var size = motherSign.IsOnlyInformation ? InformationSize : Size;
        var newButton = sign = new Button($"{room.Tag} sign", Engine.Current.Ui.WorldLayer, motherSign.Colours)
        {
            IsRound = true, Icon = motherSign.Icon, IconSize = size * 0.72f, Size = new Vector2(size), Pivot = Anchor.Bottom, Clicked = () =>
                room.OnClick(forceClick: true),
            PointerDown = _ => TextTooltip.OpenSingleText(Texts.Get("MATERNITY_SIGN/" + motherSign.TextKey)),
            FollowedPoint = () => GetSignPosition(getPosition()),
        };
        newButton.SiblingIndex = 0;
        newButton.Animate(Durations.Appear, t => newButton.Zoom = t, Ease.OutBack, channel: nameof(newButton.Zoom));
    }

    public void Destroy() => sign?.Destroy();
}
