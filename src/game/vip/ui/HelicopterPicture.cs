using System.Numerics;

namespace Wendmoor.Vip;

/// <summary>A picture of the VIPs' helicopter over the sea, either close or far away.</summary>
sealed class HelicopterPicture : Panel
{
    const float FlightSeconds = 1.4f, FarZoom = 0.22f, PictureSize = 290;

    readonly LargePicture helicopter;
    (bool IsNear, bool IsLeaving) shownState;

    public HelicopterPicture(SceneObject parent, float width) : base("Way over the sea", parent, Sky.DayStyle)
    {
        BlocksPointer = false;
        var view = new Element("View", this) { ClipsChildren = true }.Fill();
        new PaintedElement("Sky", view, static (painter, size) =>
        {
            Sky.PaintSun(painter, size * new Vector2(0.24f, 0.42f), 92);
            Sky.PaintClouds(painter, size, (0.10f, 0.17f, 120), (0.47f, 0.12f, 84), (0.88f, 0.21f, 150), (0.68f, 0.50f, 70));
        }).Fill();
        helicopter = new LargePicture("Helicopter", view, PictureSize).Centre(Anchor.Middle, PictureSize, PictureSize);
        new LargePicture("Sea", view, width, columns: 3, rows: 1) { Model = "Arrival(sea)" }.Pin(Anchor.Bottom, width, width / 3);
        LargePicture.RoundCorners(this);
    }

    /// <param name="isNear">Whether to show the helicopter close up and moving. Otherwise, it is small and far away.</param>
    /// <param name="isNew">Whether the popup has just been opened, in which case the animation always starts again.</param>
    public void Show(bool isNear, bool isLeaving, bool isNew)
    {
        if (!isNew && shownState == (isNear, isLeaving)) return;
        shownState = (isNear, isLeaving);
        helicopter.Model = isLeaving ? "Arrival(leaves)" : "Arrival(comes)";
        helicopter.Zoom = isNear ? 1 : FarZoom;
        var (from, to) = !isNear ? (new Vector2(206, -8), new Vector2(206, -8))
            : isLeaving ? (new(20, -20), new(150, -54))
            : (new(330, -120), new(110, -54));
        helicopter.Animate(FlightSeconds, t => helicopter.VisualOffset = Vector2.Lerp(from, to, t), Ease.Out, channel: nameof(VisualOffset));
    }
}
