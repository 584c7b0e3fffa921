namespace Wendmoor.Vip;

// Before there is a ward, Leo comes to look at the hospital. He lands, says hello at the door, leaves a present and is flown home. The tutorial
// decides when. None of this is saved. If the game is interrupted, it continues with the tutorial's current step.
public sealed partial class VIPSystemManager
{
    const string Leo = "0/0/0";

    /// <summary>Whether Leo should come as soon as the helicopter is free.</summary>
    bool isLeoWanted;

    /// <summary>Whether the helicopter is in use although there is no ward yet.</summary>
    public bool IsHelicopterVisiting => Bed is null && heli.VehicleBusy;

    /// <summary>Whether Leo has said hello, in which case nothing has to wait for him any more.</summary>
    public bool HasLeoGreeted => currentVip is { HasGreeted: true };

    /// <summary>Lets Leo come to say hello, unless he is here or on the way.</summary>
    public void SpawnVipTease() => isLeoWanted = Bed is null && currentVip is null && !VisitingController.Visiting;

    /// <summary>Sends Leo back to the helicopter.</summary>
    public void MoveVipToHeliTease()
    {
        if (Bed is null) currentVip?.SetTutorialGoToHeliState();
    }

    VIPPersonController MakeLeo()
    {
        VIPDefinition = Leo;
        return currentVip = VIPPersonController.Make(this, VIPDatabase.Read().NumberOf(Leo));
    }

    void SetLeoDown()
    {
        if (!isLeoWanted) return;
        isLeoWanted = false;
        MakeLeo().SetTutorialTeaseGreetingsState();
        NotificationCenter.Instance.VIPSpawned.Invoke(new BaseNotificationEventArgs());
    }

    void LookAfterLeo()
    {
        // Leo doesn't keep waiting if the tutorial has moved on without him or the player no longer wants a guide.
        var isOver = !Guides.ShowTutorials || Guides.Chain.CurrentStepTag is not (StepTag.vip_tease_leo1 or StepTag.treasure_from_Leo);
        isLeoWanted &= !isOver;
        if (isOver) MoveVipToHeliTease();
        if (isLeoWanted && !heli.VehicleBusy) heli.EngineOn();
        if (heli.IsOnPad && currentVip is null) heli.DepartVIP();
    }

    /// <summary>Called when Leo has reached the helicopter.</summary>
    internal void FlyLeoHome()
    {
        currentVip?.IsoDestroy();
        currentVip = null;
    }
}
