using Wendmoor.Accounts;
using Wendmoor.Achievements;
using Wendmoor.Billboard;
using Wendmoor.Boosters;
using Wendmoor.Boxes;
using Wendmoor.Bubbles;
using Wendmoor.Clinics;
using Wendmoor.Compensation;
using Wendmoor.Customising;
using Wendmoor.Daily;
using Wendmoor.Donations;
using Wendmoor.Drawer;
using Wendmoor.Epidemic;
using Wendmoor.Friendship;
using Wendmoor.Garden;
using Wendmoor.Goals;
using Wendmoor.Kids;
using Wendmoor.Lab;
using Wendmoor.Life;
using Wendmoor.Market;
using Wendmoor.Maternity;
using Wendmoor.Neighbours;
using Wendmoor.Partners;
using Wendmoor.ReputationSystem;
using Wendmoor.Seasons;
using Wendmoor.TownEvents;
using Wendmoor.TutorialSystem;
using Wendmoor.Vip;
using Wendmoor.Wards;

namespace Wendmoor.Core;

/// <summary>
/// All features of the game, in the order in which they are called, so that a feature can use what an earlier one has added. A new feature needs
/// a line here.
/// </summary>
static class FeatureList
{
    public static Feature[] CreateAll() =>
    [
        new SaveTimeWriter(),
        new SettingsScreens(),
        new DailyReport(),
        new Receipts(),
        new Mastery(),
        new BuildDrawer(),
        new Customisation(),
        new Laboratory(),
        new MaternityStock(),
        new Clinic(),
        new Ward(),
        new VipWard(),
        new Mothers(),
        new KidsRoom(),
        new MaternityBuildingFeature(),
        new MaternityStatusController(),
        new MaternityWardFeature(),
        new MedicinalGarden(),
        new EpidemicCentre(),
        new MaternityLevelPopUps(),
        new Campfire(),
        new AmbientLife(),
        new BoosterFeature(),
        new BoxesAndChests(),
        new LootBoxFeature(),
        new BubbleBoyFeature(),
        new LevelGoals(),
        new AchievementFeature(),
        new RewardedAds(),
        new DailyFeature(),
        new Tutorial(),
        new MaternityTutorial(),
        new PharmacyMarket(),
        new Friends(),
        new FriendsAndGifts(),
        new TreatmentHelpFeature(),
        new Compensations(),
        new NeighbourSimulation(),
        new LinkedAccounts(),
        new PartnerPromotion(),
        new Storefront.Storefront(),
        new TownEventsFeature(),
        new DevTools.Workbench.Workbench(),
        new Reputation(),
        new EventsAndSeasons(),
    ];
}
