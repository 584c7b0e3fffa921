namespace Wendmoor.Vip;

// Before there is a ward, Leo comes to look: he is set down, greets at the door, leaves a present and is flown home. The tutorial says when. None
// of it is saved; whoever was cut off goes on at the tutorial's step.
public sealed partial class VIPSystemManager
{
    const string Leo = "0/0/0";

    /// <summary>Leo is wanted, and the helicopter not yet free to bring him.</summary>
    bool isLeoWanted;

    /// <summary>There is no ward yet, and all the same a helicopter.</summary>
    public bool IsLookedAt => Bed is null && heli.VehicleBusy;

    /// <summary>He has greeted, and nobody need wait for him.</summary>
    public bool HasLeoGreeted => currentVip is { HasGreeted: true };

    /// <summary>Lets Leo come and greet, unless he is here or on the way.</summary>
    public void SpawnVipTease() => isLeoWanted = Bed is null && currentVip is null && !VisitingController.Visiting;

    /// <summary>He has said all that there was to say.</summary>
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
        // Whoever is led on without him, or wants no guide any more, needn't see him wait.
        var isOver = !Guides.ShowTutorials || Guides.Chain.CurrentStepTag is not (StepTag.vip_tease_leo1 or StepTag.treasure_from_Leo);
        isLeoWanted &= !isOver;
        if (isOver) MoveVipToHeliTease();
        if (isLeoWanted && !heli.VehicleBusy) heli.EngineOn();
        if (heli.IsOnPad && currentVip is null) heli.DepartVIP();
    }

    /// <summary>He is at the helicopter.</summary>
    internal void FlyLeoHome()
    {
        currentVip?.IsoDestroy();
        currentVip = null;
    }
}
