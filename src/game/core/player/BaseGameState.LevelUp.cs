namespace Wendmoor.Core;

public abstract partial class BaseGameState
{
    Routine? celebration;

    public bool IsCelebrationDue => celebration is { IsRunning: true };

    /// <summary>
    /// Raises the level by one. Everything that the level brings is given to the player before the save, so that no gift can be lost or given
    /// twice.
    /// </summary>
    public void LevelUp()
    {
        celebration?.Stop();
        Log.Info("LVL UP!");
        Level++;
        OnLevelGained();
        Display.ShowLevel(Level);
        var levelUp = new LevelUpInfo(Level, GetUnlockedMedicines(),
            AreaMapController.Map is null ? [] : ResourcesHolder.Get().GetMachinesForLevel(Level), GetLevelGifts(Level));
        BadgedMachines = AreaMapController.Map is null ? [] : [.. levelUp.Machines.Union(ResourcesHolder.Get().GetAdditionalMachines(Level))];
        GrantLevelGifts();
        celebration = StartRoutine(Celebrate(levelUp));
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
        ReportLevel();
        SendOnLevelUpEvent();
        SaveSynchronizer.Instance.InstantSave();
    }

    protected virtual void OnLevelGained() { }

    protected virtual List<MedicineRef> GetUnlockedMedicines() => [];

    /// <summary>Returns the fixed gifts of a level, without any decorations.</summary>
    public abstract IReadOnlyList<Gift> GetLevelGifts(int level);

    public virtual IReadOnlyList<LevelUpGifts.GiftedDecoration> GetLevelDecorations(int level) => [];

    protected abstract void ReportLevel();
    protected abstract void ReportExperience();

    // If several levels are gained at once, only the last one is celebrated. The gifts of the others are shown with it.
    IEnumerator<float> Celebrate(LevelUpInfo levelUp)
    {
        do yield return Routines.NextFrame;
        while (IsCelebrationBlocked);
        celebration = null;
        Display.CelebrateLevel(levelUp);
        NotificationCenter.Instance.LevelUp.Invoke(new LevelUpEventArgs(levelUp.Level));
    }
}
