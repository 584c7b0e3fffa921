namespace Wendmoor.Drawer;

/// <summary>Types that can be built and have nothing to do yet. Whoever brings one to life takes it out of here.</summary>
public static class NotYet
{
    /// <summary>The key of what it still waits for; null for what works.</summary>
    public static string? WaitsFor(BaseRoomInfo info) => info switch
    {
        DoctorRoomInfo { cure.type: not MedicineType.BaseElixir } => "WAITS_FOR/MIXER",
        HospitalRoomInfo => "WAITS_FOR/AMBULANCE",
        DiagnosticRoomInfo => "WAITS_FOR/NURSE",
        MedicineProductionMachineInfo => "WAITS_FOR/RECIPES",
        _ => null,
    };
}
