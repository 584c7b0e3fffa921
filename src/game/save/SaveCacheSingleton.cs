namespace Wendmoor.Hospital;

/// <summary>The live record: every save of the scene writes into this one object.</summary>
public sealed class SaveCacheSingleton
{
    static readonly PerRun<SaveCacheSingleton> Current = new(() => new());

    Save? cachedSave;

    public static Save? GetCachedSave() => Current.Value.cachedSave;

    public static void CacheSave(Save saveToCache)
    {
        Current.Value.cachedSave = saveToCache;
        BaseGameState.OnLevelUp -= MarkNewPaints;
        BaseGameState.OnLevelUp += MarkNewPaints;
    }

    public static void UnlinkFromBaseGameStateEvent() => BaseGameState.OnLevelUp -= MarkNewPaints;

    // New things to paint and to hang up are pointed out at the level that brings them.
    static void MarkNewPaints()
    {
        if (GetCachedSave() is not { } save) return;
        var level = Game.Instance.gameState().GetHospitalLevel();
        save.ShowSignIndicator |= level == 8;
        save.ShowPaintBadgeClinic |= level == 9;
        save.ShowPaintBadgeLab |= level == 9;
    }
}
