namespace Wendmoor.SimpleUI;

/// <summary>The way to the interface of the current scene.</summary>
public sealed partial class UIController : Component
{
    sealed class Slot { public UIController? Controller; }
    static readonly PerRun<Slot> slot = new(() => new());

    HospitalUIController? hospitalUIController;
    MaternityUIController? maternityUIController;

    static UIController? uiController => slot.Value.Controller is { IsDestroyed: false } controller ? controller : null;

    /// <summary>The hub of the current scene; null while a scene without one is shown, as the loading scene.</summary>
    public static BaseUIController? Current => (BaseUIController?)getHospital ?? getMaternity;

    /// <summary>The hub of the current scene, for whoever lives only in scenes that have one.</summary>
    public static BaseUIController get => Current ?? throw new InvalidOperationException("The current scene has no interface.");

    /// <summary>Null outside the hospital.</summary>
    public static HospitalUIController? getHospital => uiController?.hospitalUIController;

    /// <summary>Null outside the maternity ward.</summary>
    public static MaternityUIController? getMaternity => uiController?.maternityUIController;

    /// <summary>Puts the hospital's interface into the current scene.</summary>
    public static HospitalUIController MakeHospital() => Make(new HospitalUIController());

    /// <summary>Puts the maternity ward's interface into the current scene.</summary>
    public static MaternityUIController MakeMaternity() => Make(new MaternityUIController());

    static T Make<T>(T hub) where T : BaseUIController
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
