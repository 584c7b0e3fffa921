namespace Wendmoor.Progress;

public sealed class ObjectiveEventArgs(int amount, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly int amount = amount;
}

/// <param name="rotatableTag">The tag of the placed object or, for a renovation, the text key of the building's name.</param>
public sealed class ObjectiveRotatableEventArgs(
    int amount, string rotatableTag, ObjectiveRotatableEventArgs.EventType eventType, string? message = null) : BaseNotificationEventArgs(message)
{
    public enum EventType { StartBuilding = 0, Unwrap = 1 }

    public readonly int amount = amount;
    public readonly string rotatableTag = rotatableTag;
    public readonly EventType eventType = eventType;
}

public sealed class ObjectiveExpandAreaEventArgs(int amount, HospitalArea area, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly int amount = amount;
    public readonly HospitalArea area = area;
}

public sealed class ObjectiveDoctorPatientEventArgs(int amount, string rotatableTag, bool isKid, string? message = null)
    : BaseNotificationEventArgs(message)
{
    public readonly int amount = amount;
    public readonly string rotatableTag = rotatableTag;
    public readonly bool isKid = isKid;
}

public sealed class ObjectiveHospitalPatientWithDiseaseEventArgs(int amount, DiseaseType diseaseType, bool needPlantToCure, string? message = null)
    : BaseNotificationEventArgs(message)
{
    public readonly int amount = amount;
    public readonly DiseaseType diseaseType = diseaseType;
    public readonly bool needPlantToCure = needPlantToCure;
}

public sealed class ObjectiveHospitalPatientWithInfoEventArgs(int amount, BloodType bloodType, int sex, bool isVIP, string? message = null)
    : BaseNotificationEventArgs(message)
{
    public readonly int amount = amount;
    public readonly BloodType bloodType = bloodType;
    public readonly int sex = sex;
    public readonly bool isVip = isVIP;
}

public sealed class ObjectiveDiagnosePatientWithDiseaseEventArgs(int amount, DiseaseType diseaseType, string? message = null)
    : BaseNotificationEventArgs(message)
{
    public readonly int amount = amount;
    public readonly DiseaseType diseaseType = diseaseType;
}

public sealed class ObjectiveTreatmentHelpRequestEventArgs(int amount, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly int amount = amount;
}
