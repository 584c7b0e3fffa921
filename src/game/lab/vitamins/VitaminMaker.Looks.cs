using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

// What is seen of the maker, and the tap on it.
public sealed partial class VitaminMaker
{
    Works? works;

    /// <summary>Nobody wants to hear a whole night's vitamins drop at once.</summary>
    bool isCatchingUp;

    Vector3 Middle => new(position.x + 1, 1, position.y + 1);

    public override void AddToMap()
    {
        base.AddToMap();
        works = MovingParts;
        ShowJuice();
    }

    void ShowJuice()
    {
        if (works is not { IsDestroyed: false }) return;
        for (var i = 0; i < models.Count; i++) works.Fill(i, models[i].IsUnlocked ? Thirds(models[i]) / 3f : Tube.Locked);
        works.IsWorking = !IsCollectorFull();
    }

    /// <summary>From afar a glass is empty, has something in it, is nearly full, or full.</summary>
    public static int Thirds(VitaminCollectorModel glass) => glass.Ready == 0 ? 0 : glass.GetNormalizedFill() switch { >= 1 => 3, >= 0.66f => 2, _ => 1 };

    /// <summary>Over its glass. Whoever is elsewhere doesn't hear of it.</summary>
    void ShowDrop(MedicineRef vitamin, int amount)
    {
        if (isCatchingUp || works is not { IsDestroyed: false } || UIController.Current is null) return;
        var place = works.TopOf(models.FindIndex(model => model.med == vitamin));
        if (!Engine.Current.World.Camera.Screen.Sees(place, 1)) return;
        SoundsController.Instance.PlayPanaceaBubble();
        RisingSign.Show(place, $"+{amount}", MedicineIcons.Of(vitamin));
    }

    public override void OnClickWorking() => ShowGlasses();

    public override void ShowPanel()
    {
        if (state == State.working) ShowGlasses(); else base.ShowPanel();
    }

    public void ShowMachineHoover() => ShowPanel();

    void ShowGlasses()
    {
        if (UIController.Current is not { IsDrawerOpen: true }) InfoPopUp.ShowFor(this, InfoPopUp.OwnTab);
    }

    protected override void Jump(SceneObject shown)
    {
        base.Jump(shown);
        works?.Hop();
    }
}
