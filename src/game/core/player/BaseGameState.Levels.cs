using Wendmoor.ScriptableEventSystem;

namespace Wendmoor.Core;

// Experience only counts within the current level. When the player reaches the next level, the experience that was needed for it is subtracted.
public abstract partial class BaseGameState
{
    /// <summary>The highest level that is accepted from saved data. Without this limit, the experience needed for a level could overflow.</summary>
    protected const int HighestLevel = 100_000;

    /// <summary>Returns the level, limited to the valid range. Data from other players may contain any number.</summary>
    public static int ClampLevel(int level) => Math.Clamp(level, 1, HighestLevel);

    bool isLevellingUp;

    /// <summary>Raised by <see cref="AddExperience"/>, with <see cref="ExpAddedEventArgs"/>.</summary>
    public GameEvent expAdded { get; } = new();

    public int hospitalLevel { get; set; }
    public int maternityLevel { get; set; }
    public int ExperienceAmount { get; set; }

    public int GetHospitalLevel() => hospitalLevel;
    public int GetMaternityLevel() => maternityLevel;
    public int GetLevelSceneDependent() => Level;

    /// <summary>The level that rises with the player's experience in this scene.</summary>
    protected abstract int Level { get; set; }
    public int GetExperienceAmount() => ExperienceAmount;
    public virtual int GetExpForLevel(int level) => ExperienceTable.GetNeededExperience(level);

    public virtual void AddHospitalExperience(int amount, EconomySource source, string? buildingTag = null, System.Numerics.Vector2? from = null) =>
        Give(new Gift(ResourceType.Exp, amount) { CanvasPosition = from }, source, buildingTag);

    /// <summary>
    /// Adds experience, and raises the level if the player has enough. The level doesn't change during a visit or while the hospital is being loaded.
    /// </summary>
    public void AddExperience(int amount, EconomySource source, bool updateCounter = true, string? buildingTag = null)
    {
        if (amount < 1) return;
        ExperienceAmount = AddClamped(ExperienceAmount, amount);
        expAdded.Invoke(this, new ExpAddedEventArgs(ExperienceAmount, amount, source));
        if (updateCounter)
        {
            SoundsController.Instance.PlayXPIncrease();
            RefreshXPBar();
        }
        else amountsInFlight[(int)ResourceType.Exp] += amount;
        var center = NotificationCenter.Instance;
        center.ExpAmountChanged.Invoke(new ExpAmountChangedEventArgs(hospitalLevel, ExperienceAmount));
        // While the hospital is being loaded, its rooms aren't complete yet, but a new level depends on them. The level is checked afterwards.
        if (isLevellingUp || VisitingController.Visiting || AreaMapController.Map is { Reconstructed: false }) return;
        if (CheckIfLevelUP())
        {
            // Postpone this check until the celebration of the new level is over.
            center.LevelReachedAndClosedNonLinear.Notification -= CheckExpDependantTutorial;
            center.LevelReachedAndClosedNonLinear.Notification += CheckExpDependantTutorial;
        }
        else CheckExpDependantTutorial(new BaseNotificationEventArgs());
        ReportExperience();
    }

    /// <summary>
    /// Raises the level if there is enough experience, possibly by several levels at once, but not during a visit. Returns whether the level has
    /// changed.
    /// </summary>
    public virtual bool CheckIfLevelUP()
    {
        // The gifts of a level may include experience. The loop below already takes it into account, so a nested call does nothing.
        if (isLevellingUp || VisitingController.Visiting || ExperienceAmount < GetExpForLevel(Level)) return false;
        isLevellingUp = true;
        try
        {
            var hasLevelChanged = false;
            while (ExperienceAmount >= GetExpForLevel(Level))
            {
                ExperienceAmount -= GetExpForLevel(Level);
                LevelUp();
                hasLevelChanged = Level > 1;
                // If the level is only 1 now, it was 0 before, which should never happen.
                if (!hasLevelChanged) AnalyticsController.instance.ReportBug("level_zero");
            }
            RefreshXPBar();
            return hasLevelChanged;
        }
        finally { isLevellingUp = false; }
    }

    public virtual void RefreshXPBar() => Display.ShowExperience(GetShownAmount(ResourceType.Exp), GetExpForLevel(Level));

    /// <summary>If the player has enough experience, notifies the tutorial pages that wait for this, such as the newspaper for level 10.</summary>
    public void CheckExpDependantTutorial(BaseNotificationEventArgs? eventArgs)
    {
        var center = NotificationCenter.Instance;
        center.LevelReachedAndClosedNonLinear.Notification -= CheckExpDependantTutorial;
        if (hospitalLevel >= 10 || hospitalLevel == 9 && ExperienceAmount > 399)
            center.ExpAmountChangedNonLinear.Invoke(new ExpAmountChangedEventArgs(hospitalLevel, ExperienceAmount));
        if (hospitalLevel == 8 && ExperienceAmount >= 300 && LocalNotificationController.Instance.IsAllNotificationsOff())
            center.PushNotificationsDisabled.Invoke(new BaseNotificationEventArgs());
    }

    public static void SendOnLevelUpEvent() => Listeners.Notify(Shared.OnLevelUp, 0, static (listener, _) => listener());
}

/// <param name="newAmountOfExp">The experience towards the next level after this gain, but before any level-up that it causes.</param>
public sealed class ExpAddedEventArgs(int newAmountOfExp, int expDelta, EconomySource economySource) : EventArgs
{
    public int newAmountOfExp { get; } = newAmountOfExp;
    public int expDelta { get; } = expDelta;
    public EconomySource economySource { get; } = economySource;

    (int, int, EconomySource) Values => (newAmountOfExp, expDelta, economySource);

    public override bool Equals(object? other) => other is ExpAddedEventArgs args && args.Values == Values;
    public override int GetHashCode() => Values.GetHashCode();
}
