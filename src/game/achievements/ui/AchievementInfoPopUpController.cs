using Wendmoor.Art;

namespace Wendmoor.Achievements;

/// <summary>Says for a moment that a stage was reached.</summary>
static class AchievementInfoPopUpController
{
    public static void Open(Achievement reached) =>
        NewsBanner.Show("Achievement news", Icons.Trophy, Texts.Get(reached.achievementInfo.titleString), Texts.Get("ACHIEVEMENTS/REACHED"));
}
