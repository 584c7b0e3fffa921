using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Tests;

public class FixedObjectTests
{
    [Theory]
    [InlineData(0, "hut", false)]
    [InlineData(1, "house", true)]
    [InlineData(2, "hut", false)]
    [InlineData(-1, "hut", false)]
    public void An_upgrade_chooses_the_look_of_its_level(int level, string look, bool hasTower)
    {
        using var engine = new Engine();
        var shapes = new Dictionary<string, StillShape> { ["hut"] = new(Shape.Empty), ["house"] = new(Shape.Empty), ["tower"] = new(Shape.Empty) };
        VisualController CreatePart(string name) =>
            new SceneObject(name).Add(new SpriteRendererVisualController { spriteRenderer = new SceneObject("model").Add<StillModel>() });
        var house = CreatePart("house");
        var tower = CreatePart("tower");
        var upgrade = new SceneObject("building").Add(new VisualsUpgradeController
        {
            visualsPerLevel = [new(new VisualControllerSpritePair(house, shapes["hut"])), new(new(house, shapes["house"]), new(tower, shapes["tower"]))],
        });
        upgrade.SetLevel(0);
        upgrade.SetLevel(level);
        StillModel GetModel(VisualController part) => ((SpriteRendererVisualController)part).spriteRenderer!;
        Assert.Equal((shapes[look], hasTower), (GetModel(house).Shape, GetModel(tower).Object.Active));
    }

    [Fact]
    public void The_fifth_tap_lights_the_campfire_and_panning_doesnt_count_as_a_tap()
    {
        using var hospital = new TestHospital();
        hospital.Engine.Step();
        var fire = hospital.Engine.Scenes.GetAll<Camping>().Single();
        hospital.Root.MainCamera!.LookingAt = fire.Object.WorldPosition;
        var firePixel = hospital.Engine.World.Camera.WorldToPixel(fire.Object.WorldPosition + new Vector3(0, 0.2f, 0));
        void Tap(float drift = 0)
        {
            hospital.Engine.Input.MovePointer(firePixel);
            hospital.Engine.Input.Press(MouseButton.Left);
            hospital.Engine.Step();
            hospital.Engine.Input.MovePointer(firePixel + new Vector2(drift, 0));
            hospital.Engine.Input.Release(MouseButton.Left);
            hospital.Engine.Step();
        }
        for (var i = 0; i < 4; i++) Tap();
        Tap(drift: 12);
        Assert.False(fire.IsLit);
        Tap();
        Assert.True(fire.IsLit);
        hospital.Engine.Step();
        Assert.Contains(hospital.Engine.Sounds.Playing, sound => sound.Name == "FireLoop");
        hospital.Map.IsoDestroy();
        hospital.Map.StartGame();
        hospital.Engine.Step();
        Assert.False(hospital.Engine.Scenes.GetAll<Camping>().Single().IsLit);
        Assert.DoesNotContain(hospital.Engine.Sounds.Playing, sound => sound.Name == "FireLoop");
    }

    [Fact]
    public void Everything_on_the_map_moves_and_makes_one_sound_when_it_is_tapped()
    {
        using var hospital = new TestHospital();
        GameState.Get().LoadData(new Save { Level = 40 });
        UIController.CreateHospitalUI();
        SampleHospital.PlaceObjects([new("BlueDoc", 24, 38, Rotation.East), new("ElixirLab", 54, 49, Rotation.North), new("ProbTabCover", 60, 49, Rotation.North),
            new("frog_fountain", 30, 30, Rotation.North)]);
        hospital.PlaySeconds(1);
        var engine = hospital.Engine;
        var world = hospital.Engine.World;
        var tappableObjects = engine.Scenes.GetAll<SpecialObjectController>().Select(target => (target.Object, Tap: (Action)(() => PressObject(target))))
            .Concat(engine.Scenes.GetAll<RotatableObject>().Select(target => (target.Object, Tap: (Action)(() => target.OnClick(forceClick: true))))).ToArray();
        Assert.True(tappableObjects.Length > 20);
        foreach (var (target, tap) in tappableObjects)
        {
            var name = target.Name;
            var soundsBefore = engine.Sounds.Playing.ToArray();
            var movingModelCount = world.MovingModels.Count;
            var particleCount = world.Particles.Count;
            tap();
            engine.Step();
            engine.Step();
            Assert.True(world.MovingModels.Count > movingModelCount || world.Particles.Count > particleCount, $"{name} stands still");
            var newSounds = engine.Sounds.Playing.Except(soundsBefore).Select(static sound => sound.Name).ToArray();
            Assert.True(newSounds.Length == 1, $"{name} makes these sounds: {string.Join(", ", newSounds)}");
            hospital.PlaySeconds(3);
            while (UIController.Current!.ActivePopUps is [.., var popup])
            {
                popup.Exit();
                hospital.PlaySeconds(1);
            }
            // Close any open drawer now. Otherwise, the next popup would close it, and the test would also count the sound of the closing drawer.
            UIController.Current.CloseDrawers();
            hospital.PlaySeconds(1);
        }

        void PressObject(IPointerTarget target)
        {
            var screenCentre = new Vector2(engine.Ui.PixelWidth, engine.Ui.PixelHeight) / 2;
            target.PointerPressed(screenCentre);
            target.PointerReleased(screenCentre);
        }
    }
}
