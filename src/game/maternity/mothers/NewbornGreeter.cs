namespace Wendmoor.Maternity;

/// <summary>
/// Greets newborn babies one after the other, each with balloons and a popup. If the player reaches a new level in the meantime, the celebration
/// is postponed until all babies have been greeted.
/// </summary>
sealed class NewbornGreeter
{
    const float BalloonDelay = 0.8f;

    readonly Queue<(MaternityPatientAI Mother, MaternityLabourRoom Room)> ungreetedBabies = [];
    Routine? greetingRoutine;

    public bool HasWaitingBabies() => ungreetedBabies.Count > 0;

    public void Enqueue(MaternityPatientAI mother, MaternityLabourRoom room)
    {
        ungreetedBabies.Enqueue((mother, room));
        if (greetingRoutine is not { IsRunning: true }) greetingRoutine = Routines.Run(GreetAll());
    }

    public void Clear()
    {
        greetingRoutine?.Stop();
        ungreetedBabies.Clear();
    }

    IEnumerator<float> GreetAll()
    {
        while (ungreetedBabies.TryPeek(out var next))
        {
            if (next.Room.IsAlive()) next.Room.MoveCameraToThisRoom();
            yield return Routines.Seconds(BalloonDelay);
            if (next.Room.IsAlive()) next.Room.Celebrate(next.Mother);
            BabyPopupUI? popup = null;
            if (next.Mother.IsAlive()) BaseGameState.Display.Show(hub => (popup = hub.Popup<BabyPopupUI>()).Open(next.Mother));
            // The popup only opens in the next frame, so don't check earlier whether it is visible.
            yield return Routines.NextFrame;
            do yield return Routines.NextFrame; while (popup is { IsVisible: true });
            ungreetedBabies.Dequeue();
        }
    }
}
