namespace Wendmoor.Characters;

/// <summary>Who comes to a doctor of the clinic, and with what.</summary>
public partial class ClinicCharacterInfo : BaseCharacterInfo;

/// <summary>Who lies in a bed, and what they need.</summary>
public partial class HospitalCharacterInfo : BaseCharacterInfo;

/// <summary>Doctors and nurses: a name and a face.</summary>
public sealed class StaffCharacterInfo : BaseCharacterInfo;
