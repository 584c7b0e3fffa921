using System.Numerics;

namespace Wendmoor.Lab;

/// <summary>An icon with a short text that rises from a place on the map and fades.</summary>
static class FloatingText
{
    const float RiseSeconds = 1.4f, RiseHeight = 60;

    public static void Show(Vector3 position, string text, IconArt icon)
    {
        var ui = Engine.Current.Ui;
        var element = new Element("Sign", ui.WorldLayer) { Alpha = 0, SiblingIndex = 0 }.Centre(Anchor.TopLeft, 110, 40);
        new Icon("Icon", element, icon) { HasWhiteRim = true }.Pin(Anchor.Right, 40, 40);
        new Label("Text", element, Theme.Outlined(26, Theme.Violet.Outline)) { Text = text, Align = Align.Right }.Fill(0, 0, 46, 0);
        element.Animate(RiseSeconds, t =>
        {
            element.Offset = ui.WorldToCanvas(position) - new Vector2(0, RiseHeight * Ease.Out(t));
            element.Alpha = MathF.Min(MathF.Min(1, t * 6), (1 - t) * 3);
        });
        element.DestroyAfter(RiseSeconds);
    }
}
