using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>
/// Tells players in the hospital about news from the maternity ward, with a button and a sign over the ward's building. Also provides reminders
/// about the mothers.
/// </summary>
public sealed class MaternityStatusController : Feature
{
    const float refreshTime = 2;

    HudButton? button;
    WardForecast? forecast;

    /// <summary>The ward's building in the player's own hospital; null while the player is elsewhere.</summary>
    static MaternityWard? WardBuilding => VisitingController.Visiting ? null : AreaMapController.Map?.GetBuilding<MaternityWard>();

    /// <summary>The forecast for the mothers in the ward; null before the ward has been opened, and outside the player's own hospital.</summary>
    public WardForecast? Forecast => WardBuilding is { IsOpened: true } ? forecast : null;

    public override void EnterScene(SceneObject scene) => RunUntilSceneEnds(KeepChecking());

    public override void SetUpMainScreen(HospitalUIController hub) =>
        (button = hub.MainScreen.AddButton(HudPlace.BottomRight, "Maternity", Theme.Violet, MaternityIcons.Baby, "MATERNITY/BUTTON",
            OnOpenBUttonClick)).IsUnlocked = false;

    void OnOpenBUttonClick()
    {
        if (Forecast is { } forecast) UIController.get.Popup<MaternityStatusPopup>().Open(forecast, static () => WardBuilding?.OnClickFromButton());
    }

    IEnumerator<float> KeepChecking()
    {
        while (true)
        {
            yield return Routines.Seconds(refreshTime);
            CheckForNews();
        }
    }

    /// <summary>
    /// Shows the button if the ward is open. If there is news, also shows a badge on the button and a sign over the ward's building. Both stay
    /// until a hospital is loaded again, even if the news is out of date by then.
    /// </summary>
    internal void CheckForNews()
    {
        if (WardBuilding is not { } building) return;
        if (button is not null && button.IsUnlocked != building.IsOpened) button.IsUnlocked = building.IsOpened;
        if (building.HasNews || Forecast is not { HasNews: true }) return;
        building.HasNews = true;
        button?.Badge.Text = "!";
    }

    public override IEnumerable<Reminder> Reminders => Forecast?.Reminders ?? [];

    // The record ----------------------------------------------------------------------------------------------------------

    public override bool IsSeenByVisitors => true;

    public override void ReadAfterRooms(LoadContext context)
    {
        AreaMapController.Map?.GetBuilding<MaternityWard>()?.HasNews = false;
        button?.Badge.Text = "";
        if (context.IsVisit) return;
        forecast = WardForecast.FromSave(context.Save);
        CheckForNews();
    }

    // Screens to try out --------------------------------------------------------------------------------------------------

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("maternity-news", static hub => Show(hub, WFSTD, WFDR, WFDR, WFC, RFL, LF, WFCR, WFCR)),
        ("maternity-few-news", static hub => Show(hub, WFC, LF)),
        ("maternity-no-news", static hub => Show(hub)),
    ];

    static void Show(BaseUIController hub, params MaternityPatientStateTag[] mothers)
    {
        var savedMother = SavedMother.Read("1!(1,1)!-1!1@1@1@1@Vitamins(0)#3*Vitamins(1)#5*Vitamins(2)#2!WFC!^^");
        hub.Popup<MaternityStatusPopup>()
            .Open(new WardForecast(mothers.Select(state => new WardForecast.InitialBedState(state, Mother: savedMother)), startTime: 0), static () => { });
    }
}
