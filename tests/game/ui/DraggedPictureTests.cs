using System.Numerics;
using Wendmoor.Lab;

namespace Wendmoor.Tests;

public class DraggedPictureTests
{
    static void Step(int times = 2)
    {
        for (var i = 0; i < times; i++) Engine.Current.Step();
    }

    static void PressKey(Key key)
    {
        Engine.Current.Input.Press(key);
        Engine.Current.Input.Release(key);
        Step();
    }

    /// <summary>
    /// Clicks an element ("click"), presses Enter on it ("Enter"), holds it to read its tooltip ("read"), or drags it to a point on the canvas
    /// ("drag"). In the cases "popup" and "window", a popup or another window interrupts the drag.
    /// </summary>
    static void UseElement(Element handle, string gesture, Vector2 to)
    {
        var ui = Engine.Current.Ui;
        var input = Engine.Current.Input;
        if (gesture == "Enter")
        {
            for (var i = 0; i < 3 && ui.Focus.Element != handle; i++) PressKey(Platform.Key.Tab);
            Assert.True(ui.Focus.Element == handle && ui.Focus.IsVisible);
            PressKey(Platform.Key.Enter);
            return;
        }
        input.MovePointer(ui.ToPixels(handle.Area.Centre));
        Step();
        input.Press(MouseButton.Left);
        Step(gesture == "read" ? 30 : 2);
        if (gesture == "popup")
        {
            UIController.get.ExitPopUp.Show();
            Step();
        }
        if (gesture is "drag" or "popup" or "window")
            for (var i = 1; i <= 10; i++)
            {
                input.MovePointer(ui.ToPixels(Vector2.Lerp(handle.Area.Centre, to, i / 10f)));
                Step();
            }
        if (gesture == "window") input.ReleaseAll(); else input.Release(MouseButton.Left);
        Step();
    }

    [Theory]
    [InlineData("click", 1)]
    [InlineData("Enter", 1)]
    [InlineData("drag", 1)]
    [InlineData("read", 0)]
    [InlineData("popup", 0)]
    [InlineData("window", 0)]
    public void An_elixir_can_be_dragged_or_clicked_into_the_room(string gesture, int elixirs)
    {
        using var hospital = new TestClinic("3/0/-1.00/None/0;0/0");
        UIController.CreateHospitalUI();
        var room = hospital.Room;
        GameState.Get().AddResource(room.Kind.cure, 5, canExceedLimit: true, EconomySource.Tutorial);
        hospital.Reception.SetLevel(0, showParticles: false);
        room.ShowQueuePopup();
        hospital.PlaySeconds(1);
        var ui = Engine.Current.Ui;
        UseElement(ui.Find("DoctorHover/Elixir/Hand")!, gesture, ui.Find("DoctorHover/Queue")!.Area.Centre);
        Assert.Equal((elixirs, 5 - elixirs), (room.cureAmount, GameState.Get().GetCureCount(room.Kind.cure)));
        Assert.Null(ui.Find("Dragged elixir"));
    }

    [Theory]
    [InlineData("BlueDoc", "DoctorHover/Elixir/Hand", 1)]
    [InlineData("SyrupLab", "MedicineProductionHover/Syrop(1)/Hand", 3)]
    public void What_a_panel_offers_can_be_dropped_onto_the_object_itself(string tag, string handle, int usedElixirs)
    {
        using var hospital = new TestClinic();
        UIController.CreateHospitalUI();
        var blueElixir = new MedicineRef(MedicineType.BaseElixir, 1);
        GameState.Get().AddResource(blueElixir, 5, canExceedLimit: true, EconomySource.Tutorial);
        var target = RotatableObject.CreateRotatableObject(tag, new Vector2i(28, 36), Rotation.East, RotatableObject.State.working)!;
        Engine.Current.World.Camera.Target = target.Object.WorldPosition;
        ((IInfoSubject)target).ShowPanel();
        hospital.PlaySeconds(1);
        var ui = Engine.Current.Ui;
        UseElement(ui.Find(handle)!, "drag", ui.WorldToCanvas(target.Object.WorldPosition + new Vector3(1, 0, 1)));
        Assert.Equal(5 - usedElixirs, GameState.Get().GetCureCount(blueElixir));
    }

    [Theory]
    [InlineData("click", true, false)]
    [InlineData("Enter", true, false)]
    [InlineData("drag", false, true)]
    [InlineData("popup", false, false)]
    public void An_elixir_can_be_dragged_or_clicked_onto_a_table(string gesture, bool isFirstTableUsed, bool isSecondTableUsed)
    {
        using var hospital = new TestHospital();
        UIController.CreateHospitalUI();
        GameState.Get().LoadData(new Save { Level = 3 });
        RotatableObject.CreateRotatableObject(PanaceaCollector.ObjectTag, new Vector2i(56, 54), Rotation.West, RotatableObject.State.working, "0/40");
        ProbeTable[] tables = [.. new[] { 58, 62 }.Select(static x =>
            (ProbeTable)RotatableObject.CreateRotatableObject(ProbeTable.ObjectTag, new Vector2i(x, 50), Rotation.North,
                RotatableObject.State.working, "empty/-")!)];
        hospital.Root.MainCamera!.LookingAt = new(60, 0, 50);
        tables[0].ShowHover();
        hospital.PlaySeconds(1);
        var ui = Engine.Current.Ui;
        UseElement(ui.Find("ProbeTableHover/BaseElixir(1)/Hand")!, gesture, ui.WorldToCanvas(new Vector3(tables[1].position.x, 0.4f, tables[1].position.y)));
        Assert.Equal((isFirstTableUsed, isSecondTableUsed), (tables[0].tableState == TableState.producing, tables[1].tableState == TableState.producing));
        Assert.False(UIController.get.isAnyToolActive());
    }
}
