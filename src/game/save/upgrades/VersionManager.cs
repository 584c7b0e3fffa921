using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>Brings the part of a record whose form has changed with one version to that version.</summary>
public interface IUpgradeUseCase
{
    /// <param name="visitingPurpose">The record is another player's, to be visited.</param>
    Save Upgrade(Save save, bool visitingPurpose);
}

public sealed class VersionManagerException(string message) : Exception(message);

/// <summary>Leads an old record through all versions up to the present one. Newer records pass untouched.</summary>
public static class VersionManager
{
    // By the version that a step leads to; most versions changed nothing. A step is made anew for each record.
    static readonly Dictionary<int, Func<IUpgradeUseCase>> Steps = [];

    public static IUpgradeUseCase? GetUpgradeUseCaseToVersion(int version) => Steps.GetValueOrDefault(version)?.Invoke();

    public static Save UpgradeSave(Save save, bool visitingPurpose)
    {
        var current = int.Parse(LoadingGame.version, CultureInfo.InvariantCulture);
        if (!int.TryParse(save.version, CultureInfo.InvariantCulture, out var version) || version < 0)
            throw new UnreadableRecordException($"its version is \"{save.version}\"");
        while (version++ < current)
        {
            if (GetUpgradeUseCaseToVersion(version) is { } step)
            {
                Log.Info($"Upgrading save to version: {version}");
                save = step.Upgrade(save, visitingPurpose);
            }
            save.version = version.ToString(CultureInfo.InvariantCulture);
        }
        return save;
    }
}
