namespace Wendmoor.SimpleUI;

/// <summary>Gives access to the interface of the current scene, and contains helpers for texts and elements.</summary>
public sealed partial class UIController : Component
{
    sealed class Slot { public UIController? Controller; }
    static readonly PerRun<Slot> slot = new(() => new());

    HospitalUIController? hospitalUIController;
    MaternityUIController? maternityUIController;

    static UIController? uiController => slot.Value.Controller is { IsDestroyed: false } controller ? controller : null;

    /// <summary>The interface of the current scene; null in a scene without one, such as the loading scene.</summary>
    public static BaseUIController? Current => (BaseUIController?)getHospital ?? getMaternity;

    /// <summary>The interface of the current scene, for code that only runs in scenes that have one.</summary>
    public static BaseUIController get => Current ?? throw new InvalidOperationException("The current scene has no interface.");

    /// <summary>The interface of the hospital; null in other scenes.</summary>
    public static HospitalUIController? getHospital => uiController?.hospitalUIController;

    /// <summary>The interface of the maternity ward; null in other scenes.</summary>
    public static MaternityUIController? getMaternity => uiController?.maternityUIController;

    public static HospitalUIController CreateHospitalUI() => CreateUI(new HospitalUIController());

    public static MaternityUIController CreateMaternityUI() => CreateUI(new MaternityUIController());

    static T CreateUI<T>(T hub) where T : BaseUIController
    {
        var holder = new Element("MainUI", Engine.Current.Ui.Hud).Fill();
        holder.Add(hub);
        holder.Add(new UIController());
        hub.Build(holder);
        return hub;
    }

    protected override void OnCreated()
    {
        slot.Value.Controller = this;
        hospitalUIController = Get<HospitalUIController>();
        maternityUIController = Get<MaternityUIController>();
    }
}
