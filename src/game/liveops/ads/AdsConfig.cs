using Wendmoor.Platform.Storage;

namespace Wendmoor.LiveOps;

public sealed partial class AdsController
{
    /// <summary>How often one type of film may be shown. The device remembers when it last was, and how often on that day.</summary>
    sealed class AdsConfig(AdType type, long cooldown = 0, long rewardAmount = 0)
    {
        const int NoLimit = -1;

        readonly string lastShowDate = $"{type}_lastShowDate", adsToday = $"{type}_adsToday";

        public AdType Type => type;

        /// <summary>Seconds after a showing.</summary>
        public long Cooldown { get => configured ?? Tuned?.Invoke() ?? cooldown; set => configured = value; }
        long? configured;

        /// <summary>A number of the game's own, which holds until the type is configured.</summary>
        public Func<long>? Tuned { get; init; }

        public long RewardAmount { get; set; } = rewardAmount;
        public long DailyLimit { get; set; } = NoLimit;

        static long Now => (long)ServerTime.getTime();
        long LastShown => Preferences.GetInt(lastShowDate);

        // A showing that lies ahead was counted by a clock that has been set back since; it must not lock the films for years.
        public bool IsOnCooldown => Now - LastShown is >= 0 and var passed && passed <= Cooldown;

        public long SecondsLeft => IsOnCooldown ? Cooldown - (Now - LastShown) : 0;

        public bool IsOnDailyLimit => DailyLimit != NoLimit && ShownToday >= DailyLimit;

        /// <summary>By the days of UTC.</summary>
        int ShownToday => Day(LastShown) == Day(Now) ? Preferences.GetInt(adsToday) : 0;

        static long Day(long seconds) => seconds / 86_400;

        public void Increment()
        {
            Preferences.SetInt(adsToday, ShownToday + 1);
            Preferences.SetInt(lastShowDate, (int)Now);
        }
    }
}
