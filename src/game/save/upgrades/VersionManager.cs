using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>Converts a record from one version of the format to the next.</summary>
public interface IUpgradeUseCase
{
    /// <param name="visitingPurpose">Whether the record belongs to another player and is loaded for a visit.</param>
    Save Upgrade(Save save, bool visitingPurpose);
}

/// <summary>Converts an old record, version by version, to the current format. Newer records are left unchanged.</summary>
public static class VersionManager
{
    // The steps, by the version to which they upgrade. Most versions have none, because they didn't change the format. A new object is created
    // for each record.
    static readonly Dictionary<int, Func<IUpgradeUseCase>> Steps = new()
    {
        [20] = static () => new UpgradeUseCase_20(),
        [69] = static () => new UpgradeUseCase_69(),
        [70] = static () => new UpgradeUseCase_70(),
        [85] = static () => new UpgradeUseCase_85(),
        [95] = static () => new UpgradeUseCase_95(),
        [105] = static () => new UpgradeUseCase_105(),
        [110] = static () => new UpgradeUseCase_110(),
        [120] = static () => new UpgradeUseCase_120(),
        [150] = static () => new UpgradeUseCase_150(),
        [205] = static () => new UpgradeUseCase_205(),
        [210] = static () => new UpgradeUseCase_210(),
        [215] = static () => new UpgradeUseCase_215(),
        [220] = static () => new UpgradeUseCase_220(),
        [225] = static () => new UpgradeUseCase_225(),
        [255] = static () => new UpgradeUseCase_255(),
        [260] = static () => new UpgradeUseCase_260(),
    };

    /// <summary>The versions that changed the format, in ascending order.</summary>
    public static IEnumerable<int> Versions => Steps.Keys.Order();

    public static IUpgradeUseCase? GetUpgradeUseCaseToVersion(int version) => Steps.GetValueOrDefault(version)?.Invoke();

    /// <returns>The given record.</returns>
    /// <exception cref="UnreadableRecordException">The record's version is invalid, or a step failed. The record is unchanged.</exception>
    public static Save UpgradeSave(Save save, bool visitingPurpose)
    {
        var currentVersion = int.Parse(LoadingGame.version, CultureInfo.InvariantCulture);
        if (!int.TryParse(save.version, CultureInfo.InvariantCulture, out var version) || version < 0)
            throw new UnreadableRecordException($"its version is \"{save.version}\"");
        if (version >= currentVersion) return save;
        var upgraded = Snapshot.Of(save);
        while (version++ < currentVersion)
        {
            if (GetUpgradeUseCaseToVersion(version) is { } step)
            {
                Log.Info($"Upgrading save to version: {version}");
                try { upgraded = step.Upgrade(upgraded, visitingPurpose); }
                catch (Exception exception) when (!Content.MustEndProgram(exception))
                {
                    throw new UnreadableRecordException($"the step to version {version} failed: {exception.Message}", exception);
                }
            }
            upgraded.version = version.ToString(CultureInfo.InvariantCulture);
        }
        save.CopyFrom(upgraded);
        return save;
    }
}
