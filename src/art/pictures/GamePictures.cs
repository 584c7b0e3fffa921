using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>
/// Everything that the interface can show of the game's own models, by name: types by their tags ("BlueDoc", "garden_gnome"),
/// stock as "Syrop(2)", and a "coin", "Reward(coin3)", "Box(goodieBox)", "Case(5)", "Booster(0)", "Disease(Nose)", "Portrait(...)", "Speaker(...)", "Pyjamas(...)", "Animal(Deer)", "Ward(bed)"; the levels of "VipWard(3)" and "VipHelipad(3)"; a building of
/// the site, as it looks when it is open, as "Site(pharmacy)"; what players choose for theirs as "Sign(Floral)", or large in pieces as "Sign(Floral/0)", and "Flag(heart)".
/// </summary>
public static class GamePictures
{
    public static void Fill(PictureBook book) => book.AddShelf(Find);

    static PictureSource? Find(string name)
    {
        if (RewardPictures.Can(name) is { } can) return Close(can);
        if (Looks.Of(name) is { } look) return Type(name, look);
        if (name.IndexOf('(') is var open && (open < 1 || name[^1] != ')')) return Close(RewardPictures.Single(name));

        var (kind, which) = (name[..open], name[(open + 1)..^1]);
        var isNumbered = int.TryParse(which, out var id);
        return kind switch
        {
            "Portrait" => Portraits.Find(which),
            "Speaker" => Speakers.Find(which),
            "Pyjamas" => PyjamaPictures.Find(which),
            "Ward" => OfWard(which),
            "Animal" => which == nameof(AnimalKind.Deer) ? Close(Animal.StandingDeer, 38, 14) : null,
            "Site" => Site(which),
            "Sign" => NameSigns.Picture(which),
            "Flag" => Flags.Has(which) ? new PictureSource(() => Flags.InLists(which), 45, 8) : null,
            "VipWard" or "VipHelipad" when isNumbered && (uint)id < VipLooks.Levels => Vip(kind == "VipWard", id),
            "Reward" => Close(RewardPictures.Heap(which)),
            "Box" => Close(RewardPictures.Box(which), 35, 24),
            "Disease" or "DiseaseSmall" => Close(BodyPictures.Of(which)),
            _ when !isNumbered => null,
            "Island" => LoadingScene.Square(id),
            "Case" => Close(m => RewardPictures.Case(m, id), 35, 24),
            "Booster" => Close(RewardPictures.Booster(id)),
            _ => Close(MedicineModels.Of(kind, id)),
        };
    }

    static PictureSource? Site(string name)
    {
        var room = OuterRoom.Of(name);
        if ((room?.Furniture ?? SiteLooks.Of(name, 10, 8)) is not { } shape) return null;
        if (room is not { Inside: { } style }) return PictureSource.OnMap(() => shape.Whole);
        return PictureSource.OnMap(() => ShapeBuilder.Build(m =>
        {
            m.Placed((1 - room.Width) / 2f, 0, (1 - room.Depth) / 2f, 0, stage => Stage(stage, style, room.Width, room.Depth));
            m.Add(shape.Whole, Matrix4x4.Identity);
            room.Guests?.Invoke(m);
        }));
    }

    /// <summary>What guests find at a level.</summary>
    static PictureSource Vip(bool isWard, int level) => PictureSource.OnMap(() => ShapeBuilder.Build(m =>
    {
        if (isWard)
        {
            m.Placed(-3, 0, -2.5f, 0, static stage => Stage(stage, WallStyles.Of("HospitalCorridor")!, 7, 6));
            VipLooks.Bed(m);
        }
        m.Add((isWard ? VipLooks.Ward(level) : VipLooks.Helipad(level)).Whole, Matrix4x4.Identity);
    }));

    static PictureSource? OfWard(string what) => what switch
    {
        "bed" => new(() => ShapeBuilder.Build(static m => Furniture.Bed(m, Palette.Blue)), 38, 30),
        "silk" => new(() => ShapeBuilder.Build(static m => Furniture.Bed(m, VipLooks.Silk)), 38, 30),
        "helicopter" => new(() => VehicleBodies.Picture(VehicleKind.VipHelicopter), 52, 18),
        "ambulance" => new(() => ShapeBuilder.Build(Garden.Ambulance), 52, 18),
        _ => null,
    };

    static PictureSource? Close(Action<ShapeBuilder>? model, float yaw = 18, float pitch = 16) =>
        model is null ? null : new PictureSource(() => ShapeBuilder.Build(model), yaw, pitch);

    /// <summary>Gives a room's machine the back corner, where nothing hides it.</summary>
    const int RoomTurn = (int)Side.East;

    /// <summary>A whole room on its floor, its first tile at the origin.</summary>
    /// <param name="side">The height of the wall at its right; a low one shows what lies behind.</param>
    internal static Shape Room(string tag, float side = Walls.Tall) => Type(tag, Looks.Of(tag)!, side).Build();

    /// <summary>As it stands on the map, with its moving parts; rooms on their floor before two walls with windows.</summary>
    static PictureSource Type(string tag, Look look, float side = Walls.Tall) => PictureSource.OnMap(() => ShapeBuilder.Build(m =>
    {
        var rotation = 0;
        if (look.Style is { } style)
        {
            rotation = RoomTurn;
            Stage(m, style, look.TilesY, look.TilesX, side);
        }
        look.Furnish(m, rotation);
        foreach (var (x, y) in look.Beds)
        {
            var at = Plan.Turned(x, y, rotation, look.TilesX, look.TilesY);
            m.Placed(at.X, 0, at.Y, Look.BedTurn(rotation) * 90, bed => Furniture.Bed(bed, look.Style?.Accent ?? Palette.Mint));
        }
        if (Doctors.Of(tag) is { } doctor)
        {
            var chair = Plan.Turned(0.9f, 0.3f, rotation, look.TilesX, look.TilesY);
            var person = Portraits.Whole(Wardrobe.Of(PersonGroup.Doctor, doctor.Race, doctor.Gender, doctor.Head, doctor.Body, doctor.Legs), Animations.Find("SIT_DOCTOR")!(0));
            m.Placed(chair.X, 0, chair.Y, Plan.TurnOf(Side.North, rotation, towardsViewer: false) * 90, seat => seat.Add(person, Matrix4x4.Identity));
        }
        if (look.Machine is not { } machine) return;
        var stand = Plan.Turned(machine.X, machine.Y, rotation, look.TilesX, look.TilesY);
        var turned = Matrix4x4.CreateRotationY(Plan.TurnOf(machine.Faces, rotation, machine.TowardsViewer) * MathF.PI / 2) * Matrix4x4.CreateTranslation(stand.X, 0, stand.Y);
        foreach (var part in machine.Parts) m.Add(part.Shape, part.Motion(0.6f) * turned);
        foreach (var tube in machine.Tubes) tube.ShowFull(m, turned);
    }));

    /// <summary>A room's floor and its two back walls, from its first tile on.</summary>
    static void Stage(ShapeBuilder m, RoomStyle style, int wide, int deep, float side = Walls.Tall)
    {
        var (x, z) = ((wide - 1) / 2f, (deep - 1) / 2f);
        for (var i = 0; i < wide; i++)
            for (var j = 0; j < deep; j++) m.Ground(i - 0.5f, 0, j - 0.5f, 1, 1, style.Floor(i, j));
        m.Box(x, -0.20f, z, wide, 0.19f, deep, style.Accent, 0);
        m.Add(Walls.Straight(style, wide, Walls.Tall, windows: true).Whole, Matrix4x4.CreateTranslation(x, 0, deep - 0.5f));
        m.Add(Walls.Straight(style, deep, side, windows: true).Whole, Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(wide - 0.5f, 0, z));
    }
}
