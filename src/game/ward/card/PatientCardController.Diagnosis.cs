namespace Wendmoor.Wards;

public sealed partial class PatientCardController
{
    /// <summary>
    /// Sends the patient to be examined, or tells the player what is missing: the room, a place in its queue or positive energy. If the patient
    /// has already been sent, shows the room.
    /// </summary>
    public void SendToDiagnosis()
    {
        if (bed.ExaminationQueue is not { } queue) return;
        if (queue.Room is null)
        {
            BaseGameState.Display.ShowMessage(queue.Kind.RoomMissingMessage);
            if (queue.UnfinishedRoom is { } unfinishedRoom)
            {
                Exit();
                AreaMapController.MoveCameraAndOpenPanel(unfinishedRoom);
            }
            else if (UIController.Current?.drawer?.ShowItem(queue.Kind.Tag) == true) Exit();
        }
        else if (bed.Patient is { queueID: >= 0 }) ShowDiagnosticRoom(queue.Room, newPatient: false);
        else if (queue.IsFull && queue.Capacity.CanGrow) UIController.getHospital!.Popup<QueuePopUpController>()
            .Open(queue, BindToCurrentPatient(SendToDiagnosis));
        else if (queue.IsFull) BaseGameState.Display.ShowMessage(Texts.Get("DIAGNOSIS/FULL"));
        else if (bed.MissingEnergy is > 0 and var missing)
            BaseGameState.Display.OfferMissingResources(new MissingResources(positiveEnergy: missing) { IsStillNeeded = CreateOfferCheck(bed.Info!) },
                onBought: BindToCurrentPatient(SendToDiagnosis), onResigned: static () => { });
        else if (bed.ExaminationCost is var cost && bed.SetPatientToDiagnose())
        {
            BaseGameState.Display.ShowMessage(Toast.OnTheWayToExamination);
            // The panel also shows what the examination has cost, unless it was free.
            ShowDiagnosticRoom(queue.Room, newPatient: cost > 0);
        }
    }

    /// <summary>Wraps an action, so that it only runs if the card still shows the same patient. Use this for actions that follow a purchase.</summary>
    Action BindToCurrentPatient(Action action)
    {
        var initialBed = bed;
        var patientId = bed.Info?.ID;
        return () => { if (bed == initialBed && bed.Info?.ID == patientId) action(); };
    }

    void ShowDiagnosticRoom(DiagnosticRoom room, bool newPatient)
    {
        Exit();
        room.MoveCameraToThisRoom();
        // The panel opens after the camera has arrived, because opening it also moves the camera.
        Routines.RunAfter(1.25f,
            () =>
            {
                if (room.IsAlive() && UIController.Current is { ActiveHover: null } hub && !hub.isAnyPopupActive())
                    room.ShowDiagnosisHoover(newPatient);
            });
    }
}
