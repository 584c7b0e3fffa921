[assembly: TestCollectionOrderer("Wendmoor.Tests.LongestFirst", "Wendmoor.Game.Tests")]

namespace Wendmoor.Tests;

public sealed partial class LongestFirst
{
    // The tests of a class wait for each other. One that takes over ten seconds belongs here.
    static readonly string[] longest =
    [
        "TwoHospitalsTests", "PaidOnceTests", "TwentyDaysTests", "MotherDaysTests", "GuestTests", "StallTests", "DiagnosisTests", "TwoDevicesTests",
        "ComingBackTests", "HospitalRecordTests", "TownTests", "ReminderTests", "OutbreakTests", "DonationTests", "WrongClockTests",
    ];
}
