using System.Reflection;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Tests;

/// <summary>
/// Checks that the game's objects, people, medicines and ailments have suitable models and pictures. To see the models, use the program's "sheet"
/// command.
/// </summary>
public class ModelTests
{
    [Fact]
    public void Every_type_that_can_be_built_fits_its_ground_in_all_rotations()
    {
        const float Overhang = 0.9f; // in tiles; parts of an object may extend beyond the ground that it occupies
        using var engine = new Engine();
        var types = BuildableTypes.Read();
        foreach (var type in types.DrawerItems.Concat(types.AdditionalObjects).Where(type => type.dummyType != BuildDummyType.Can))
        {
            var model = BuildableModels.Find(type.Tag);
            Assert.True(model is not null, $"{type.Tag} has no model");
            for (var side = 0; side < 4; side++)
            {
                var ground = type.Prefabs[side].prefabData;
                var bounds = model.GetShape(side).UnculledShape.Bounds;
                var (x, z) = side % 2 == 0 ? (model.TilesX, model.TilesY) : (model.TilesY, model.TilesX);
                Assert.True((x, z) == (ground.tilesX, ground.tilesY),
                    $"{type.Tag} looks like {x} x {z} tiles facing {(Side)side}, but takes {ground.tilesX} x {ground.tilesY}");
                Assert.True(bounds.Min.X > -0.5f - Overhang && bounds.Min.Z > -0.5f - Overhang && bounds.Max.X < x - 0.5f + Overhang
                    && bounds.Max.Z < z - 0.5f + Overhang,
                    $"{type.Tag} stands beside its ground facing {(Side)side}: {bounds}");
            }
        }
    }

    [Fact]
    public void People_have_every_animation_that_the_game_uses()
    {
        string[] nonPersonPrefixes = ["Machine", "Lungtesting", "Laser", "MSI", "Ultrasound", "Xray", "Elixir", "Door", "Ambulance", "PlantPatch", "Ready", "HelpSign",
            "ToggleBadge", "Blood", "Stork"];
        foreach (var field in typeof(AnimHash).GetFields(BindingFlags.Public | BindingFlags.Static))
            if (field.GetRawConstantValue() is string state && state.StartsWith("Base Layer.", StringComparison.Ordinal) && !nonPersonPrefixes.Any(field.Name.StartsWith))
                Assert.True(PersonAnimations.Find(state) is not null, $"{field.Name}: people don't know \"{state}\"");
    }

    [Fact]
    public void The_wardrobe_has_all_looks_that_saves_refer_to()
    {
        // The very first patient of a hospital always has head 7 and body 7.
        var patientLooks = Wardrobe.GetTable(PersonGroup.Patient, race: 0, gender: 0);
        Assert.True(patientLooks.Heads.Count > 7 && patientLooks.Bodies.Count > 7);
        for (var race = 0; race < Wardrobe.RaceCount; race++)
            for (var gender = 0; gender < Wardrobe.GenderCount; gender++)
            {
                Assert.True(Wardrobe.GetTable(PersonGroup.Doctor, race, gender) is { Heads.Count: > 3, Bodies.Count: > 3, Legs.Count: > 3 });
                Assert.True(Wardrobe.GetTable(PersonGroup.Nurse, race, gender).Heads.Count > 2);
                Assert.True(Wardrobe.GetTable(PersonGroup.Patient, race, gender).Legs.Count > 3);
                Assert.True(Wardrobe.GetTable(PersonGroup.WardClothes, race, gender) is { Bodies.Count: > 1, Legs.Count: > 1 });
            }
        Assert.Equal(Wardrobe.GetLook(PersonGroup.Kid, race: 0, gender: 0, head: 1, body: 0, legs: 0),
            Wardrobe.GetLook(PersonGroup.Kid, race: 0, gender: -5, head: 1 + Wardrobe.GetTable(PersonGroup.Kid, race: 0, gender: 0).Heads.Count, body: 0,
            legs: 0));
    }

    [Fact]
    public void No_elixir_looks_like_an_empty_test_tube()
    {
        const int MinContrast = 100;
        var glass = Palette.Lighten(Palette.Glass, 0.4f);
        foreach (var elixir in MedicineDatabase.Read().cures.Single(cure => cure.type == MedicineType.BaseElixir).medicines)
            Assert.Contains(StorageModels.ElixirInTubes(MedicineIcons.GetColour("BaseElixir", elixir.reference.id), progress: 0).Vertices, vertex =>
                Math.Abs(vertex.Colour.R - glass.R) + Math.Abs(vertex.Colour.G - glass.G) + Math.Abs(vertex.Colour.B - glass.B) > MinContrast);
    }

    [Fact]
    public void Every_medicine_ailment_and_booster_has_a_picture_of_its_own()
    {
        var pictures = new PictureRegistry();
        var data = MedicineDatabase.Read();
        GamePictures.Register(pictures);
        var medicines = data.cures.SelectMany(cure => cure.medicines).ToArray();
        var hiddenDiseases = medicines.Where(medicine => medicine.IsDiagnosisMedicine()).Select(medicine => medicine.Disease!.DiseaseType).Distinct();
        string[] names = [.. medicines.Select(medicine => medicine.image), .. medicines.Select(medicine => medicine.Disease?.DiseasePic).OfType<string>(),
            .. data.ClinicDiseases.Select(disease => disease.DiseasePic), .. hiddenDiseases.Select(DiseaseDatabaseEntry.GetUndiagnosedPicture),
            .. Content.Read<BoosterDatabase>("economy/boosters.json").boosters.Select(booster => booster.icon)];
        Assert.Equal(names.Length, names.Distinct().Count());
        foreach (var room in data.ClinicDiseases.Select(disease => disease.Doctor))
            Assert.True(Doctors.FindLook(room) is not null && AilmentSigns.GetAilmentForRoom(room) != Ailment.None,
                $"{room}: there is no doctor in Doctors, or no sign of the disease in AilmentSigns");
        foreach (var medicine in medicines) Assert.True(MedicineIcons.FindByName($"{medicine.reference}") is not null, $"there is no icon of {medicine.reference}");
        foreach (var name in names)
        {
            Assert.True(pictures.Has(name), $"there is no picture of {name}");
            Assert.NotEmpty(pictures.Find(name).Build().Indices);
        }
    }

    [Theory]
    [InlineData(0, 0, 3, false, Ailment.Cold)]
    [InlineData(1, 1, 1, false, Ailment.None)] // long hair, with a picture of its own
    [InlineData(2, 1, 0, true, Ailment.Vertigo)] // the sun hat is taken off in bed
    public void People_in_bed_have_all_parts_of_their_picture(int race, int gender, int head, bool isSilk, Ailment ailment)
    {
        var pictures = new PictureRegistry();
        GamePictures.Register(pictures);
        string[] parts = ["Pillow", "Trunk", "Head", "Quilt", .. CloseUps.HasLongHair(race, gender, head, isSilk, ailment) ? new[] { "Mane" } : []];
        Assert.Equal(gender == 1, parts.Contains("Mane"));
        foreach (var (part, face) in parts.Select(part => (part, CloseUpFace.Rests)).Append(("Face", CloseUpFace.Blinks)).Append(("Face", CloseUpFace.Emotes)))
        {
            var name = CloseUps.GetBedPictureName(race, gender, head, isSilk, Mood.Ill, ailment, part, face, square: 0);
            Assert.True(pictures.Has(name), $"there is no {part}");
            Assert.NotEmpty(pictures.Find(name).Build().Indices);
        }
    }

    [Fact]
    public void No_child_has_grey_hair()
    {
        var greyHairColour = PersonColours.GetHairColour(race: 0, index: 4);
        Assert.Contains(Wardrobe.GetTable(PersonGroup.Patient, race: 0, gender: 0).Heads, head => head.HairColour == greyHairColour);
        foreach (var group in (ReadOnlySpan<PersonGroup>)[PersonGroup.Kid, PersonGroup.Baby])
            Assert.DoesNotContain(Wardrobe.GetTable(group, race: 0, gender: 0).Heads.Concat(Wardrobe.GetTable(group, race: 1, gender: 1).Heads),
                head => head.HairColour == greyHairColour);
    }
}
