using System.Numerics;

namespace Wendmoor.Tests.Friends;

public sealed class VisitorTapTests : FullGameTest
{
    [Fact]
    public void Nothing_changes_in_a_hospital_whatever_a_visitor_taps()
    {
        using var engine = StartGame();
        Step(200);
        GameState.Get().hospitalLevel = 30;
        VisitingController.Instance.TryVisit(VisitingController.WiseSaveID, VisitingEntryPoint.Friends);
        while (VisitingController.Instance.VisitingScheduled) Step(1);
        Step(60);
        // Visitors are allowed to open treasure chests, so the one in this hospital is removed.
        AllFeatures.Get<Wendmoor.Boxes.BoxesAndChests>().Treasure!.HideTreasure();
        var ownSave = GetOwnSave();
        var hostObjects = DescribeHostObjects();
        var size = engine.Ui.CanvasSize;
        var openedScreens = new HashSet<string>();
        for (var z = 15; z < 75; z += 20)
            for (var x = 15; x < 75; x += 20)
            {
                engine.World.Camera.Target = new Vector3(x, 0, z);
                engine.World.Camera.Update();
                for (var point = new Vector2(40, 110); point.Y < size.Y - 150; point = point.X + 45 < size.X - 40 ? point with { X = point.X + 45 }
                    : new Vector2(40, point.Y + 45))
                {
                    if (engine.Ui.FindElementAt(point) is { } element)
                    {
                        openedScreens.Add(element.Name);
                        continue;
                    }
                    engine.Input.MovePointer(engine.Ui.ToPixels(point));
                    engine.Input.Press(Platform.MouseButton.Left);
                    Step(1);
                    engine.Input.Release(Platform.MouseButton.Left);
                    Step(1);
                    var hub = UIController.get;
                    if (hub.ActiveHover is { } hover && hover.IsAlive())
                    {
                        openedScreens.Add(hover.GetType().Name);
                        hub.CloseActiveHover();
                    }
                    if (hub.ActivePopUps.Count == 0) continue;
                    foreach (var popup in hub.ActivePopUps.ToArray())
                    {
                        openedScreens.Add(popup.GetType().Name);
                        popup.Exit();
                    }
                    Step(30);
                }
            }
        // The taps open nothing except the pharmacy, in which visitors can buy something.
        Assert.True(openedScreens.IsSubsetOf(["PharmacyPopUpController", "Pharmacy sign"]), string.Join(", ", openedScreens));
        Assert.Equal(ownSave, GetOwnSave());
        Assert.Equal(hostObjects, DescribeHostObjects());
    }

    static string GetOwnSave()
    {
        var record = SaveSynchronizer.Instance.UpdateRecord()!;
        record.GameplayTimer = 0;
        return SaveLoadController.ToJson(record).Replace(",\"", "\n\"");
    }

    static string DescribeHostObjects() =>
        string.Join('\n', AreaMapController.Map!.AllObjects.Select(static placedObject => $"{placedObject.Tag} {placedObject.position} {placedObject.state}"));
}
