using System.Numerics;
using Wendmoor.Clinics;
using Wendmoor.Platform.World;

namespace Wendmoor.Tests;

/// <summary>
/// Simulates a player who clicks, drags and presses keys at random. Whenever nothing is being held and no popup is open, every object must be in
/// a valid place.
/// </summary>
public class RandomDraggingTests
{
    static readonly Key[] Keys = [Key.R, Key.Enter, Key.Escape, Key.Left, Key.Right, Key.Up, Key.Down];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Random_dragging_never_damages_the_hospital_or_prevents_saving(int seed)
    {
        using var hospital = new TestHospital();
        var errors = new List<string>();
        Log.SetAsyncContextListener(line => { if (line.Level == LogLevel.Error) errors.Add(line.Text); });
        HospitalPeople.AddTo(hospital.Root.Object);
        AllFeatures.EnterScene(hospital.Root.Object);
        GameState.Get().LoadData(new Save { Level = 30, CoinAmount = 3_000_000, DiamondAmount = 100_000 });
        UIController.CreateHospitalUI();
        hospital.Map.reception.SetLevel(1, showParticles: false);
        var player = new Player(hospital, seed);
        for (var i = 0; i < 500; i++)
        {
            var action = player.DoRandomAction();
            Assert.True(errors.Count == 0, $"Action {i}, {action}: {string.Join('\n', errors)}");
            if (hospital.Map.DraggedObject is not null || UIController.get.ActivePopUps.Count > 0) continue;
            var isTurning = RotateHover.Active is { IsOpen: true };
            foreach (var placedObject in hospital.Map.AllObjects)
                Assert.True(placedObject is { IsDummy: false, isoObj: not null }
                    && (placedObject.Anchored || isTurning), $"Action {i}, {action}: {placedObject.Tag} at {placedObject.position} hangs loose");
            Assert.True(hospital.Root.MainCamera!.Settings.MoveEnabled, $"Action {i}, {action}: the map can't be moved");
            if (i % 20 != 0) continue;
            hospital.Map.SaveGame(new Save());
            Assert.True(BaseGameState.saveFilePrepared, $"Action {i}, {action}: can't be saved");
        }
        Assert.True(player.PlacedObjectCount > 10, $"only {player.PlacedObjectCount} things were placed");
    }

    sealed class Player(TestHospital hospital, int seed)
    {
        readonly RandomGenerator random = new(seed);

        public int PlacedObjectCount { get; private set; }

        Input Input => hospital.Engine.Input;
        IsoCamera Camera => hospital.Engine.World.Camera;
        RotatableObject[] PlacedObjects => [.. hospital.Map.AllObjects];

        public string DoRandomAction()
        {
            switch (random.Below(10))
            {
                case 0: MovePointer(GetRandomPoint()); ClickButton(); return "click";
                case 1 or 2: MovePointer(GetRandomPoint()); Input.Press(MouseButton.Left); WaitSeconds(0.7f); return "hold";
                case 3: MovePointer(GetRandomPoint()); return "move";
                case 4: Input.Release(MouseButton.Left); WaitSeconds(0.1f); return "release";
                case 5: return PressKey(random.Pick(Keys));
                case 6: UIController.get.drawer!.ToggleVisible(); WaitSeconds(0.3f); return "build menu";
                case 7: WaitSeconds(random.Below(20)); return "wait";
                case 8: foreach (var popup in UIController.get.ActivePopUps.ToArray()) popup.Exit(); WaitSeconds(0.5f); return "close popups";
                default: return BuildRandomObject();
            }
        }

        string BuildRandomObject()
        {
            var drawer = UIController.get.drawer!;
            if (!drawer.IsVisible) drawer.ToggleVisible();
            var tab = random.Below(3);
            drawer.SwitchToTab(tab);
            WaitSeconds(1.3f);
            var ground = tab == 1 ? new Vector3(59, 0, 53) : new Vector3(31, 0, 34);
            hospital.Root.MainCamera!.LookingAt = ground;
            MovePointer(new Vector2(60 + random.Below(120), 200 + random.Below(450)));
            var initialObjectCount = PlacedObjects.Length;
            // Objects are either dragged out of the drawer or picked up with a click.
            Input.Press(MouseButton.Left);
            if (random.NextBool(0.5f)) Input.Release(MouseButton.Left);
            WaitSeconds(0.1f);
            for (var i = 0; i < 12; i++)
            {
                MovePointer(Camera.WorldToPixel(ground + new Vector3(random.Between(-5, 6), 0, random.Between(-5, 6))));
                if (hospital.Map.DraggedObject?.Get<RotatableObject>() is { IsDummy: false }) break;
            }
            if (Input.IsHeld(MouseButton.Left)) Input.Release(MouseButton.Left); else ClickButton();
            WaitSeconds(0.2f);
            if (PlacedObjects.Length > initialObjectCount) PlacedObjectCount++;
            return "build";
        }

        Vector2 GetRandomPoint()
        {
            if (random.NextBool(0.5f) || PlacedObjects is not { Length: > 0 } all) return new Vector2(random.Below(1280), random.Below(720));
            var placedObject = random.Pick(all);
            var objectCentre = new Vector3(placedObject.position.x + placedObject.HalfSize.x, 0, placedObject.position.y + placedObject.HalfSize.y);
            if (hospital.Map.DraggedObject is null) hospital.Root.MainCamera!.LookingAt = objectCentre;
            return Camera.WorldToPixel(objectCentre);
        }

        void MovePointer(Vector2 to)
        {
            var from = Input.PointerPosition;
            for (var i = 1; i <= 4; i++)
            {
                Input.MovePointer(Vector2.Lerp(from, to, i / 4f));
                WaitSeconds(0.03f);
            }
        }

        void ClickButton()
        {
            Input.Press(MouseButton.Left);
            Input.Release(MouseButton.Left);
            WaitSeconds(0.1f);
        }

        string PressKey(Key key)
        {
            Input.Press(key);
            Input.Release(key);
            WaitSeconds(0.1f);
            return $"{key}";
        }

        void WaitSeconds(float seconds)
        {
            for (var time = 0f; time <= seconds; time += Engine.StepSeconds)
            {
                hospital.Engine.Step();
                hospital.Engine.BeginDraw(Engine.StepSeconds);
            }
        }
    }
}
