using System.Numerics;

namespace Wendmoor.Wards;

/// <summary>A picture of an empty bed. If the next patient is on the way, their vehicle can be seen through the window.</summary>
sealed class EmptyBedPicture : Panel
{
    const float ArrivalSeconds = 0.9f, VehicleSize = 150;

    readonly Picture vehiclePicture;
    readonly LargePicture roomPicture;

    public EmptyBedPicture(SceneObject parent, float width) : base("Bed", parent, Sky.DayStyle)
    {
        BlocksPointer = false;
        ClipsChildren = true;
        new PaintedElement("Outside", this, static (painter, size) =>
        {
            Sky.PaintClouds(painter, size, (0.40f, 0.20f, 58));
            painter.Box(new Rect(size.X * 0.12f, size.Y * 0.28f, size.X * 0.24f, 100), new BoxStyle(Fill.Gradient(0xB4E183, 0x9CD272), Radius: 50));
            painter.Box(new Rect(size.X * 0.26f, size.Y * 0.33f, size.X * 0.24f, 80), new BoxStyle(Fill.Gradient(0xA9DC7C, 0x8CC768), Radius: 40));
            painter.Box(new Rect(size.X * 0.12f, size.Y * 0.38f, size.X * 0.38f, 30), new BoxStyle(Colour.Hex(0xB9C0CC)));
        }).Fill();
        vehiclePicture = new Picture("Vehicle", this).Centre(Anchor.TopLeft, VehicleSize, VehicleSize, width * 0.285f, width * 0.090f);
        roomPicture = new LargePicture("Room", this, width, columns: 3, rows: 1).Fill();
        LargePicture.RoundCorners(this);
    }

    public void Show(HospitalBed bed, bool isPatientComing)
    {
        var isForVip = bed.VipSystem is not null;
        roomPicture.Model = isForVip ? "Arrival(silk)" : "Arrival(linen)";
        vehiclePicture.Active = isPatientComing;
        if (!isPatientComing) return;
        vehiclePicture.Model = isForVip ? "Arrival(leaves)" : "Arrival(ambulance)";
        vehiclePicture.Animate(ArrivalSeconds, t => vehiclePicture.VisualOffset = new Vector2((t - 1) * 260, 0), Ease.Out,
            channel: nameof(vehiclePicture.VisualOffset));
    }
}
