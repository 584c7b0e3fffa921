namespace Wendmoor.Map;

// The whole hospital into the one record.
public sealed partial class HospitalAreasMapController
{
    public override void SaveGame(Save save) => Write(() =>
    {
        if (areas.Count == 0)
        {
            AnalyticsController.instance.ReportBug("savebeforeload", Game.Instance.gameState().GetHospitalLevel(), VisitingController.Visiting);
            throw new IsoException("Game want to save before it's loaded!");
        }
        foreach (var area in areas.Values)
        {
            for (var i = area.rotatableObjects.Count - 1; Dragged is null && i >= 0; i--) area.rotatableObjects[i].LeaveIfDummy();
            area.SaveObjects(save);
            area.SaveBoughtAreas(save);
        }
        Game.Instance.gameState().SaveData(save, isVisiting: false);
        AllFeatures.Write(save);
    }, reportsOthers: true);

    public override void SaveGameInVisigingMode(Save save) => Write(() =>
    {
        Game.Instance.gameState().SaveData(save, isVisiting: true);
        AllFeatures.WriteOnVisit(save);
    }, reportsOthers: false);

    static void Write(Action write, bool reportsOthers)
    {
        BaseGameState.saveFilePrepared = false;
        try
        {
            write();
            BaseGameState.saveFilePrepared = true;
        }
        catch (Exception problem) when (problem is SaveErrorException or SaveImpossibleException)
        {
            // It has told the log and the player already.
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            Log.Error("The hospital could not be written", problem);
            if (reportsOthers) AnalyticsController.instance.ReportException("save_catch", problem);
        }
    }
}
