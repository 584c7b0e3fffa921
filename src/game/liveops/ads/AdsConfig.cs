using Wendmoor.Platform.Storage;

namespace Wendmoor.LiveOps;

public sealed partial class AdsController
{
    /// <summary>
    /// The limits and the reward for one type of film. The device remembers when such a film was last shown, and how many were shown on recent
    /// days.
    /// </summary>
    sealed class AdsConfig(AdType type, long cooldown = 0, long rewardAmount = 0)
    {
        const int NoLimit = -1, StoredDays = 8, MaxFilmsPerDay = 100;

        readonly string lastShowDate = $"{type}_lastShowDate";

        public AdType Type => type;

        /// <summary>The minimum number of seconds between two films of this type.</summary>
        public long Cooldown { get => remoteCooldown ?? BalancedCooldown?.Invoke() ?? cooldown; set => remoteCooldown = value; }
        long? remoteCooldown;

        /// <summary>
        /// Returns the cooldown from the balance data, which remote settings can override. Null if the balance data has none for this type of
        /// film.
        /// </summary>
        public Func<long>? BalancedCooldown { get; init; }

        public long RewardAmount { get; set; } = rewardAmount;
        public long DailyLimit { get; set; } = NoLimit;

        static int Now => (int)ServerTime.getTime();
        long SecondsSinceLastShown => Now - StoredTime.GetValidPastTime(lastShowDate, Now);

        public bool IsOnCooldown => SecondsSinceLastShown <= Cooldown;
        public long SecondsLeft => Math.Max(0, Cooldown - SecondsSinceLastShown);

        public bool IsOnDailyLimit => DailyLimit != NoLimit && FilmsShownToday >= DailyLimit;

        /// <summary>The current day in UTC, as the number of days since 1970.</summary>
        static int Today => Now / 86_400;

        // The stored number 2051402 means that two films were shown on day 20514. The counts of the last few days are kept, so that players can't
        // reset today's count by setting the clock forward by a day and back again.
        string CountKey => $"{type}_ads{Today % StoredDays}";
        int FilmsShownToday => Preferences.GetInt(CountKey) is var storedCount && storedCount / MaxFilmsPerDay == Today ? storedCount % MaxFilmsPerDay : 0;

        public void Increment()
        {
            Preferences.SetInt(CountKey, Today * MaxFilmsPerDay + Math.Min(FilmsShownToday + 1, MaxFilmsPerDay - 1));
            Preferences.SetInt(lastShowDate, Now);
        }
    }
}
