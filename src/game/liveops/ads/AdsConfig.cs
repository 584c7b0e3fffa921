using Wendmoor.Platform.Storage;

namespace Wendmoor.LiveOps;

public sealed partial class AdsController
{
    /// <summary>How often one type of film may be shown. The device remembers when it was last shown, and how often on each of the last few days.</summary>
    sealed class AdsConfig(AdType type, long cooldown = 0, long rewardAmount = 0)
    {
        const int NoLimit = -1, DaysKept = 8, MostADay = 100;

        readonly string lastShowDate = $"{type}_lastShowDate";

        public AdType Type => type;

        /// <summary>The minimum number of seconds between two films.</summary>
        public long Cooldown { get => configured ?? Tuned?.Invoke() ?? cooldown; set => configured = value; }
        long? configured;

        /// <summary>The game's own cooldown, which is used until another one is configured.</summary>
        public Func<long>? Tuned { get; init; }

        public long RewardAmount { get; set; } = rewardAmount;
        public long DailyLimit { get; set; } = NoLimit;

        static int Now => (int)ServerTime.getTime();
        long SinceLastShown => Now - StoredTime.Since(lastShowDate, Now);

        public bool IsOnCooldown => SinceLastShown <= Cooldown;
        public long SecondsLeft => Math.Max(0, Cooldown - SinceLastShown);

        public bool IsOnDailyLimit => DailyLimit != NoLimit && ShownToday >= DailyLimit;

        /// <summary>The current day in UTC, counted from 1970.</summary>
        static int Today => Now / 86_400;

        // 2051402 means two films on day 20514. If a player sets the clock back and forth, the same day still has the same count.
        string Number => $"{type}_ads{Today % DaysKept}";
        int ShownToday => Preferences.GetInt(Number) is var kept && kept / MostADay == Today ? kept % MostADay : 0;

        public void Increment()
        {
            Preferences.SetInt(Number, Today * MostADay + Math.Min(ShownToday + 1, MostADay - 1));
            Preferences.SetInt(lastShowDate, Now);
        }
    }
}
