namespace Wendmoor.Vip;

// Before the player has opened the VIP ward, the tutorial lets a VIP called Leo visit the hospital. He says hello at the ward's door, leaves a
// present and flies home. The visit isn't saved. If the game is closed during the visit, the tutorial decides whether Leo comes again.
public sealed partial class VIPSystemManager
{
    const string LeoDefinition = "0/0/0";

    /// <summary>Whether Leo should come but hasn't arrived yet.</summary>
    bool isLeoExpected;

    /// <summary>Whether the helicopter is here although the player hasn't opened the VIP ward yet. It can be in the air or on its pad.</summary>
    public bool IsHelicopterVisiting => Bed is null && heli.VehicleBusy;

    /// <summary>Whether Leo is standing at the ward's door and has said hello.</summary>
    public bool HasLeoGreeted => currentVip is { HasGreeted: true };

    /// <summary>Makes Leo come as soon as possible, unless he is already here, the ward is open, or the player is visiting another hospital.</summary>
    public void SpawnVipTease() => isLeoExpected = Bed is null && currentVip is null && !VisitingController.Visiting;

    /// <summary>Sends Leo back to the helicopter.</summary>
    public void MoveVipToHeliTease()
    {
        if (Bed is null) currentVip?.SetTutorialGoToHeliState();
    }

    VIPPersonController CreateLeo()
    {
        VIPDefinition = LeoDefinition;
        return currentVip = VIPPersonController.Create(this, VIPDatabase.Read().IndexOf(LeoDefinition));
    }

    void SpawnLeo()
    {
        if (!isLeoExpected) return;
        isLeoExpected = false;
        CreateLeo().SetTutorialTeaseGreetingsState();
        NotificationCenter.Instance.VIPSpawned.Invoke(new BaseNotificationEventArgs());
    }

    void UpdateLeoVisit()
    {
        // Leo leaves when the tutorial has moved on or the player has switched it off.
        var isOver = !TutorialStatus.ShowTutorials || TutorialStatus.Progress.CurrentStepTag is not (StepTag.vip_tease_leo1 or StepTag.treasure_from_Leo);
        isLeoExpected &= !isOver;
        if (isOver) MoveVipToHeliTease();
        if (isLeoExpected && !heli.VehicleBusy) heli.EngineOn();
        if (heli.IsOnPad && currentVip is null) heli.DepartVIP();
    }

    /// <summary>Removes Leo when he gets into the helicopter, which then takes off.</summary>
    internal void FlyLeoHome()
    {
        currentVip?.IsoDestroy();
        currentVip = null;
    }
}
