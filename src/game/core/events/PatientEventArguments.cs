namespace Wendmoor.Core;

public class PatientCardIsOpenEventArgs(bool hasBacteria, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly bool hasBacteria = hasBacteria;
}

public class PatientCardOpenedEventArgs(HospitalCharacterInfo info, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly HospitalCharacterInfo info = info;
}

public class PatientCuredEventArgs(BasePatientAI patient, string where, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly BasePatientAI patient = patient;
    public readonly string where = where;
}

public class PatientCuredInPatientCardEventArgs(BasePatientAI patient, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly BasePatientAI patient = patient;
}

public class PatientReachedBedEventArgs(bool requiresDiagnosis, bool hasBacteria, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly bool requiresDiagnosis = requiresDiagnosis;
    public readonly bool hasBacteria = hasBacteria;
}

public class PatientZeroOpenEventArgs(ClinicCharacterInfo CharacterInfo, string? message = null) : BaseNotificationEventArgs(message)
{
    public ClinicCharacterInfo CharacterInfo { get; } = CharacterInfo;
}

public class FirstEmergencyPatientSpawnedEventArgs(SceneObject patientGO, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly SceneObject patientGO = patientGO;
}
