namespace Wendmoor.Characters;

/// <summary>Who a person is: name, age, looks.</summary>
public class BaseCharacterInfo : Component;

/// <summary>Who comes to a doctor of the clinic, and with what.</summary>
public class ClinicCharacterInfo : Component;

/// <summary>Who lies in a bed, and what they need.</summary>
public class HospitalCharacterInfo : Component;
