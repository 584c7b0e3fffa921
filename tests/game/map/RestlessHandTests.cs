using System.Numerics;
using Wendmoor.Clinics;
using Wendmoor.Platform.World;

namespace Wendmoor.Tests;

/// <summary>
/// Simulates a player who clicks, drags and presses keys at random. Whenever the player isn't holding anything, every object must be in a valid
/// place.
/// </summary>
public class RestlessHandTests
{
    static readonly Key[] Keys = [Key.R, Key.Enter, Key.Escape, Key.Left, Key.Right, Key.Up, Key.Down];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Random_dragging_never_damages_the_hospital_or_prevents_saving(int seed)
    {
        using var hospital = new TestHospital();
        var errors = new List<string>();
        Log.ListenHere(line => { if (line.Level == LogLevel.Error) errors.Add(line.Text); });
        HospitalPeople.AddTo(hospital.Root.Object);
        AllFeatures.Enter(hospital.Root.Object);
        GameState.Get().LoadData(new Save { Level = 30, CoinAmount = 3_000_000, DiamondAmount = 100_000 });
        // Objects that aren't for sale yet can still be placed if the player owns them.
        foreach (var type in hospital.Map.rotationsIDs)
            if (type.infos is ShopRoomInfo { WaitsFor: not null } info) BaseGameState.StoredObjects[info.Tag] = 5;
        UIController.MakeHospital();
        hospital.Map.reception.SetLevel(1, false);
        var player = new Player(hospital, seed);
        for (var i = 0; i < 500; i++)
        {
            var did = player.DoSomething();
            Assert.True(errors.Count == 0, $"Action {i}, {did}: {string.Join('\n', errors)}");
            if (hospital.Map.Dragged is not null || UIController.get.ActivePopUps.Count > 0) continue;
            var isTurning = RotateHover.Active is { IsOpen: true };
            foreach (var thing in hospital.Map.Placed)
                Assert.True(thing is { IsDummy: false, isoObj: not null }
                    && (thing.Anchored || isTurning), $"Action {i}, {did}: {thing.Tag} at {thing.position} hangs loose");
            Assert.True(hospital.Root.MainCamera!.Settings.MoveEnabled, $"Action {i}, {did}: the map can't be moved");
            if (i % 20 != 0) continue;
            hospital.Map.SaveGame(new Save());
            Assert.True(BaseGameState.saveFilePrepared, $"Action {i}, {did}: can't be saved");
        }
        Assert.True(player.Placed > 10, $"only {player.Placed} things were placed");
    }

    sealed class Player(TestHospital hospital, int seed)
    {
        readonly Chance chance = new(seed);

        public int Placed { get; private set; }

        Input Hand => hospital.Engine.Input;
        IsoCamera View => hospital.Engine.World.Camera;
        RotatableObject[] Things => [.. hospital.Map.Placed];

        public string DoSomething()
        {
            switch (chance.Below(10))
            {
                case 0: Reach(Somewhere()); Click(); return "click";
                case 1 or 2: Reach(Somewhere()); Hand.Press(MouseButton.Left); Wait(0.7f); return "hold";
                case 3: Reach(Somewhere()); return "move";
                case 4: Hand.Release(MouseButton.Left); Wait(0.1f); return "release";
                case 5: return Type(chance.Of(Keys));
                case 6: UIController.get.drawer!.ToggleVisible(); Wait(0.3f); return "build menu";
                case 7: Wait(chance.Below(20)); return "wait";
                case 8: foreach (var popup in UIController.get.ActivePopUps.ToArray()) popup.Exit(); Wait(0.5f); return "close popups";
                default: return Build();
            }
        }

        string Build()
        {
            var drawer = UIController.get.drawer!;
            if (!drawer.IsVisible) drawer.ToggleVisible();
            var tab = chance.Below(3);
            drawer.SwitchToTab(tab);
            Wait(1.3f);
            var ground = tab == 1 ? new Vector3(59, 0, 53) : new Vector3(31, 0, 34);
            hospital.Root.MainCamera!.LookingAt = ground;
            Reach(new Vector2(60 + chance.Below(120), 200 + chance.Below(450)));
            var before = Things.Length;
            // Objects are either dragged out of the drawer or picked up with a click.
            Hand.Press(MouseButton.Left);
            if (chance.Happens(0.5f)) Hand.Release(MouseButton.Left);
            Wait(0.1f);
            for (var i = 0; i < 12; i++)
            {
                Reach(View.PixelOf(ground + new Vector3(chance.Between(-5, 6), 0, chance.Between(-5, 6))));
                if (hospital.Map.Dragged?.Get<RotatableObject>() is { IsDummy: false }) break;
            }
            if (Hand.IsHeld(MouseButton.Left)) Hand.Release(MouseButton.Left); else Click();
            Wait(0.2f);
            if (Things.Length > before) Placed++;
            return "build";
        }

        Vector2 Somewhere()
        {
            if (chance.Happens(0.5f) || Things is not { Length: > 0 } all) return new Vector2(chance.Below(1280), chance.Below(720));
            var thing = chance.Of(all);
            var middle = new Vector3(thing.position.x + thing.HalfSize.x, 0, thing.position.y + thing.HalfSize.y);
            if (hospital.Map.Dragged is null) hospital.Root.MainCamera!.LookingAt = middle;
            return View.PixelOf(middle);
        }

        void Reach(Vector2 to)
        {
            var from = Hand.Pointer;
            for (var i = 1; i <= 4; i++)
            {
                Hand.MovePointer(Vector2.Lerp(from, to, i / 4f));
                Wait(0.03f);
            }
        }

        void Click()
        {
            Hand.Press(MouseButton.Left);
            Hand.Release(MouseButton.Left);
            Wait(0.1f);
        }

        string Type(Key key)
        {
            Hand.Press(key);
            Hand.Release(key);
            Wait(0.1f);
            return $"{key}";
        }

        void Wait(float seconds)
        {
            for (var time = 0f; time <= seconds; time += Engine.StepSeconds)
            {
                hospital.Engine.Step();
                hospital.Engine.BeginPicture(Engine.StepSeconds);
            }
        }
    }
}
