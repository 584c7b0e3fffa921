namespace Wendmoor.Core;

/// <summary>The room or machine that has been placed, and its tag.</summary>
public abstract class RoomAddedEventArgs(RotatableObject obj, string RoomName, string? message) : BaseNotificationEventArgs(message)
{
    public readonly RotatableObject obj = obj;
    public readonly string RoomName = RoomName;
}

public class BlueDoctorOfficeAddedEventArgs(RotatableObject obj, string RoomName, string? message = null) : RoomAddedEventArgs(obj, RoomName, message);
public class YellowDoctorOfficeAddedEventArgs(RotatableObject obj, string RoomName, string? message = null) : RoomAddedEventArgs(obj, RoomName, message);
public class GreenDoctorOfficeAddedEventArgs(RotatableObject obj, string RoomName, string? message = null) : RoomAddedEventArgs(obj, RoomName, message);
public class XRayAddedEventArgs(RotatableObject obj, string RoomName, string? message = null) : RoomAddedEventArgs(obj, RoomName, message);
public class ElixirMixerAddedEventArgs(RotatableObject obj, string RoomName, string? message = null) : RoomAddedEventArgs(obj, RoomName, message);
public class SyrupLabAddedEventArgs(RotatableObject obj, string RoomName, string? message = null) : RoomAddedEventArgs(obj, RoomName, message);

public class ObjectEventArgs(RotatableObject? obj, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly RotatableObject? obj = obj;
    public override object?[] ToObjectArray() => [message, obj];
    public override bool Equals(object? other) => other is ObjectEventArgs args && base.Equals(args) && args.obj == obj;
    public override int GetHashCode() => HashCode.Combine(base.GetHashCode(), obj);
}

/// <param name="wasStored">Whether the object came out of storage instead of being bought.</param>
public class ObjectBuiltEventArgs(RotatableObject obj, bool wasStored, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly RotatableObject obj = obj;
    public readonly bool wasStored = wasStored;
    public override object?[] ToObjectArray() => [message, obj, wasStored];
    public override bool Equals(object? other) => other is ObjectBuiltEventArgs args && base.Equals(args) && args.obj == obj;
    public override int GetHashCode() => HashCode.Combine(base.GetHashCode(), obj);
}

public class SetCurrentlyPointedMachineEventArgs(RotatableObject? obj, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly RotatableObject? obj = obj;
}

public class FinishedBuildingEventArgs(RotatableObject Obj, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly RotatableObject Obj = Obj;
}

public class MoveRotateRoomStartChangingEventArgs(string? message, RotatableObject rObj) : BaseNotificationEventArgs(message)
{
    public readonly RotatableObject rObj = rObj;
}

/// <summary>The room, machine or building that the player has unwrapped. Only one of the fields is set.</summary>
public class DummyRemovedEventArgs : BaseNotificationEventArgs
{
    public readonly RotatableObject? Obj;
    public readonly ExternalRoom? ExternalObject;

    public DummyRemovedEventArgs(RotatableObject obj, string? message = null) : base(message) => Obj = obj;
    public DummyRemovedEventArgs(ExternalRoom externalObject, string? message = null) : base(message) => ExternalObject = externalObject;
}

public class ReceptionBuiltEventArgs(SuperObject SuperObj, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly SuperObject SuperObj = SuperObj;
}

/// <summary>The target of the tutorial's arrow. At most one of the fields is set.</summary>
public class TutorialArrowSetEventArgs : BaseNotificationEventArgs
{
    public readonly RotatableObject? rObj;
    public readonly SceneObject? gObj;
    public readonly IState? patientState;

    public TutorialArrowSetEventArgs(RotatableObject? rObj, string? message) : base(message) => this.rObj = rObj;
    public TutorialArrowSetEventArgs(SceneObject? gObj, string? message) : base(message) => this.gObj = gObj;
    public TutorialArrowSetEventArgs(IState? patientState) => this.patientState = patientState;
}
