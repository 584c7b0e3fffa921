namespace Wendmoor.Hospital;

public enum DiagRoomType { LungTesting, XRay, MRI, UltraSound, Laser }

/// <summary>A kind of diagnostic room.</summary>
public class DiagnosticRoomInfo : ShopRoomInfo, IExaminesPatients
{
    BalanceableInt? energyCost;

    public DiagnosticRoomInfo() => (dummyType, Area, DrawerArea) = (BuildDummyType.DiagnosticRoom, HospitalArea.Clinic, HospitalAreaInDrawer.Clinic);

    public override string? WaitsFor => "WAITS_FOR/NURSE";
    public override InfoType? InfoType => Hospital.InfoType.Diagnose;
    public override Action<InfoPopUp> InfoPage => page => WardInfoPages.Fill(page, this);

    public string NurseDescription { get; init; } = "";
    public DiagRoomType TypeOfDiagRoom { get; init; }

    /// <summary>Seconds, before mastery and events.</summary>
    public int CureTime { get; init; }

    public int PositiveEnergyCost { get; init; } = 1;
    public int CureXPReward { get; init; } = 1;

    /// <summary>The positive energy that one diagnosis costs now.</summary>
    public int GetPositiveEnergyCost() => (energyCost ??= BalanceableFactory.CreateDiagnosisCostBalanceable(PositiveEnergyCost)).GetBalancedValue();
}
