namespace Wendmoor.Map;

public abstract partial class AreaMapController
{
    /// <summary>
    /// Writes the state of the scene and of the player into the record. If this fails, <see cref="BaseGameState.saveFilePrepared"/> is false
    /// afterwards, and the log contains the reason.
    /// </summary>
    /// <param name="record">The record, which isn't changed if writing fails.</param>
    public void SaveGame(Save record) => WriteSafely(() =>
    {
        var save = Snapshot.Of(record);
        if (areas.Count == 0)
        {
            AnalyticsController.instance.ReportBug("savebeforeload", Game.Instance.gameState().GetHospitalLevel(), VisitingController.Visiting);
            throw new IsoException("Game want to save before it's loaded!");
        }
        foreach (var area in areas.Values)
        {
            for (var i = area.rotatableObjects.Count - 1; i >= 0; i--)
                if (area.rotatableObjects[i] is var rotatable && rotatable.Controller != DraggedObject) rotatable.MoveOrStoreIfDummy();
            area.SaveObjects(save);
            area.SaveBoughtAreas(save);
        }
        Game.Instance.gameState().SaveData(save, isVisiting: false);
        AllFeatures.Write(save);
        var merger = CreateMerger();
        merger.Initialize(record);
        record.CopyFrom(merger.MergeSave(save));
    }, reportsToAnalytics: true);

    protected abstract IOmniSceneSaveMerger CreateMerger();

    /// <summary>Writes into the player's own record everything that may change during a visit to another hospital.</summary>
    public void SaveGameInVisigingMode(Save save) => WriteSafely(() =>
    {
        Game.Instance.gameState().SaveData(save, isVisiting: true);
        AllFeatures.WriteDataChangedByVisits(save);
    }, reportsToAnalytics: false);

    static void WriteSafely(Action write, bool reportsToAnalytics)
    {
        BaseGameState.saveFilePrepared = false;
        try
        {
            write();
            BaseGameState.saveFilePrepared = true;
        }
        catch (Exception exception) when (exception is SaveErrorException or SaveImpossibleException)
        {
            // These exceptions are logged when they are created.
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Error("The hospital could not be written", exception);
            if (reportsToAnalytics) AnalyticsController.instance.ReportException("save_catch", exception);
        }
    }
}
