[assembly: TestCollectionOrderer("Wendmoor.Tests.LongestFirst", "Wendmoor.Game.Tests")]

namespace Wendmoor.Tests;

public sealed partial class LongestFirst
{
    // The tests of a class run one after the other, so classes that take long should start first. Add a class here if its tests take more than
    // ten seconds in total.
    static readonly string[] slowTests =
    [
        "AccountLinkTests", "PaidOnceTests", "TwentyDaysTests", "FullMaternityWardTests", "VipTests", "StallTests", "DiagnosisTests", "TwoDevicesTests",
        "SaveAndLoadTests", "NeighbourHospitalTests", "NeighbourTradeTests", "ReminderTests", "OutbreakTests", "DonationTests", "WrongClockTests",
    ];
}
