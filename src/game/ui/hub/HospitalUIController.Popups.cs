namespace Wendmoor.SimpleUI;

// The general popups, and the buttons of the main screen that open them.
public sealed partial class HospitalUIController
{
    /// <summary>Shows on the build drawer's button how many types are new; entered by the drawer.</summary>
    public Action<int>? ShowNewTypes { get; set; }

    void BuildPopups()
    {
        ButtonXPBar = () => Popup<NextLevelPopUp>().Toggle();
        Celebrate = news => Popup<LevelUpPopUpController>().Open(news.Medicines, news.Machines, Additional(news));
    }

    static List<Rotations> Additional(LevelNews news) =>
        AreaMapController.Map is null ? [] : [.. ResourcesHolder.Get().GetAdditionalMachines(news.Level).Except(news.Machines)];
}
