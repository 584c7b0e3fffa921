namespace Wendmoor.Map;

/// <summary>
/// The parts of the record that the hospital's systems write, in this order, after its objects, its land and the player. A system
/// that the hospital doesn't have keeps what was loaded, or what a new one begins with.
/// </summary>
static class HospitalSystems
{
    static readonly (string System, Action<Save> Write)[] All =
    [
        ("reception", static save => (save.ReceptionLevel, save.ReceptionIsBusy) = (HospitalAreasMapController.HospitalMap!.reception.LevelToSave, false)),
        ("playground's level", Keep),
        ("clock", static save => save.saveDateTime = (long)ServerTime.getTime()),
        ("pharmacy", Keep),
        ("garden", Keep),
        ("VIP house", static save => save.VipHouse = Text<VipRoom>() ?? save.VipHouse),
        ("playground", static save => save.PlayHouse = Text<Playground>() ?? save.PlayHouse),
        ("bubble boy", Keep),
        ("tutorial", static save => (save.TutorialStepTag, save.NonLinearCompletion) = (save.TutorialStepTag ?? "zero", save.NonLinearCompletion ?? "")),
        ("achievements", Keep),
        ("boosters", static save => save.Booster = BoosterManager.Instance.SaveToString()),
        ("cases", Keep),
        ("VIPs", Keep),
        ("patients outside of rooms", static save => save.OtherPatients = ClinicAISpawner.SaveToStringList()),
        ("epidemic centre", Keep),
        ("maternity ward", Keep),
        ("daily quests", Keep),
        ("global event", Keep),
        ("treatment help", Keep),
        ("daily deal", Keep),
        ("level goals", Keep),
        ("treasure", Keep),
        ("purchases", Keep),
        ("event chests", Keep),
        ("colours", Keep),
        ("indicators and badges", Keep),
        ("daily reward", Keep),
        ("reputation", Keep),
    ];

    static void Keep(Save save) { }

    static string? Text<T>() where T : ExternalRoom => HospitalAreasMapController.HospitalMap?.Building<T>()?.SaveToString();

    /// <summary>A system that fails keeps its last text: one fault in it must not stop all saving for good.</summary>
    public static void Write(Save save)
    {
        foreach (var (system, write) in All)
        {
            try { write(save); }
            catch (Exception problem) when (problem is not (SaveErrorException or SaveImpossibleException) && !Content.Stops(problem))
            {
                Log.Error($"The hospital is saved without news of its {system}", problem);
                AnalyticsController.instance.ReportException("save_catch", problem);
            }
        }
    }
}
