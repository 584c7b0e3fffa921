[assembly: TestCollectionOrderer("Wendmoor.Tests.LongestFirst", "Wendmoor.Game.Tests")]

namespace Wendmoor.Tests;

public sealed partial class LongestFirst
{
    // The tests of a class run one after the other. Add a class here if they take more than ten seconds.
    static readonly string[] longest =
    [
        "TwoHospitalsTests", "PaidOnceTests", "TwentyDaysTests", "MotherDaysTests", "GuestTests", "StallTests", "DiagnosisTests", "TwoDevicesTests",
        "ComingBackTests", "HospitalRecordTests", "TownTests", "ReminderTests", "OutbreakTests", "DonationTests", "WrongClockTests",
    ];
}
