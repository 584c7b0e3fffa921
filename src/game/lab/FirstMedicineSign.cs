using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>A sign on the building site of a machine. It shows the first medicine that the machine will make, because all sites look the same.</summary>
sealed class FirstMedicineSign(RotatableObject machine, MedicineType medicines) : Component
{
    const float Size = 46, Height = 0.9f;

    Panel? sign;

    protected override void OnFrame()
    {
        if (machine.state > RotatableObject.State.building) Destroy();
        else if (machine is not { state: RotatableObject.State.building, Anchored: true }) RemoveSign();
        else if (sign is null) CreateSign();
    }

    void CreateSign()
    {
        var middle = new Vector3(machine.position.x + machine.HalfSize.x, Height, machine.position.y + machine.HalfSize.y);
        sign = new Panel("First medicine", Engine.Current.Ui.WorldLayer, Theme.Tile)
        {
            FollowedPoint = () => middle, Pivot = Anchor.Middle, Size = new Vector2(Size), BlocksPointer = false, SiblingIndex = 0,
        };
        var first = GameData.Current.Medicines.cures[(int)medicines].medicines.Where(static medicine => medicine.minimumLevel >= 0)
            .MinBy(static medicine => medicine.minimumLevel)!;
        new Icon("Icon", sign, MedicineIcons.Of(first.reference)).Fill(5);
    }

    void RemoveSign()
    {
        sign?.Destroy();
        sign = null;
    }

    protected override void OnDisabled() => RemoveSign();
}
