namespace Wendmoor.Maternity;

/// <summary>
/// Babies who have just been born are greeted one after the other, each with balloons and a popup of its own. A level that one has brought
/// is celebrated when all of them have been seen.
/// </summary>
sealed class Newborns
{
    const float BalloonsAfter = 0.8f;

    readonly Queue<(MaternityPatientAI Mother, MaternityLabourRoom Room)> waiting = [];
    Routine? greeting;

    /// <summary>Somebody still waits to be seen.</summary>
    public bool AreWaiting() => waiting.Count > 0;

    public void Greet(MaternityPatientAI mother, MaternityLabourRoom room)
    {
        waiting.Enqueue((mother, room));
        if (greeting is not { IsRunning: true }) greeting = Routines.Run(GreetAll());
    }

    /// <summary>The player leaves the ward.</summary>
    public void Forget()
    {
        greeting?.Stop();
        waiting.Clear();
    }

    IEnumerator<float> GreetAll()
    {
        while (waiting.TryPeek(out var next))
        {
            if (next.Room.IsAlive()) next.Room.MoveCameraToThisRoom();
            yield return Routines.Seconds(BalloonsAfter);
            if (next.Room.IsAlive()) next.Room.Celebrate(next.Mother);
            BabyPopupUI? popup = null;
            if (next.Mother.IsAlive()) BaseGameState.Display.Show(hub => (popup = hub.Popup<BabyPopupUI>()).Open(next.Mother));
            // It opens in the next frame.
            yield return Routines.NextFrame;
            do yield return Routines.NextFrame; while (popup is { IsVisible: true });
            waiting.Dequeue();
        }
    }
}
