using System.Globalization;
using static Wendmoor.LiveOps.LocalNotificationController;

namespace Wendmoor.LiveOps;

/// <summary>A group of notifications that can be switched on and off.</summary>
public sealed class NotificationGroup(Group group, bool isOn = true) : IAdvancedInfoDataHolder
{
    public Group Group => group;
    public bool AllowNotificationSend { get; private set; } = isOn;

    public void SetAllowNotificationSend() => AllowNotificationSend = true;
    public void ToggleSettings() => AllowNotificationSend = !AllowNotificationSend;

    public void OnDataChange()
    {
        SaveSynchronizer.Instance.InstantSave();
        if (group is Group.Social) PublicSaveManager.Instance?.UpdatePublicSave();
    }

    public bool IsAdvancedOptionActive() => AllowNotificationSend;
    public string GetDescription() => GetTitle();

    public string GetTitle() => group switch
    {
        Group.Custom => "",
        Group.GameEvent => Texts.Get("SETTINGS/NOTIF_GROUP_11"),
        Group.Social => Texts.Get("SETTINGS/NOTIF_GROUP_10"),
        Group.Maternity => Texts.Get("SETTINGS/NOTIF_GROUP_12"),
        _ => Texts.Get($"SETTINGS/NOTIF_GROUP_{(int)group + 1}"),
    };

    // "Garden,0" means that the player has switched off notifications about the garden.
    public string SaveToString() => $"{group},{(AllowNotificationSend ? 1 : 0)}";

    public static NotificationGroup? LoadFromString(string text) =>
        text.Split(',') is [var name, var state] && Enum.TryParse<Group>(name, out var group) && Enum.IsDefined(group) && !char.IsAsciiDigit(name[0])
            ? new NotificationGroup(group, int.TryParse(state, CultureInfo.InvariantCulture, out var number) && number == 1) : null;
}

/// <summary>
/// The groups of notifications that the player can switch on and off. The choice for the social group is stored on the device, and the others in
/// the save.
/// </summary>
public sealed class NotificationGroups
{
    readonly List<NotificationGroup> groups = [];

    public NotificationGroups() => LoadFromString(null);

    public IReadOnlyList<NotificationGroup> list => groups;

    public IEnumerable<NotificationGroup> SwitchableGroups => groups.Where(static group => group.Group is not Group.Custom);

    public void LoadFromString(IReadOnlyList<string>? unparsedList)
    {
        groups.Clear();
        foreach (var text in unparsedList ?? [])
            if (NotificationGroup.LoadFromString(text) is not { } group) Log.Warning($"Notifications: cannot read \"{text}\"; its group is on.");
            else if (GetGroupByType(group.Group) is null && group.Group != Group.Social) groups.Add(group);
        if (unparsedList is { Count: > 0 }) groups.Add(new(Group.Social, CacheManager.IsSocialNotificationsOn()));
        // Apart from the custom and the social group, groups that are missing from the save are switched on.
        foreach (var kind in Enum.GetValues<Group>())
            if (kind is not (Group.Custom or Group.Social) && GetGroupByType(kind) is null) groups.Add(new(kind));
    }

    public List<string> SaveToString()
    {
        // In a new game, there is no social group yet. It counts as switched on, unless all other groups are off.
        var social = GetGroupByType(Group.Social)?.AllowNotificationSend ?? SwitchableGroups.Any(static group => group.AllowNotificationSend);
        if (social != CacheManager.IsSocialNotificationsOn()) CacheManager.SetSocialNotifications(social);
        return [.. groups.Where(static group => group.Group != Group.Social).Select(static group => group.SaveToString())];
    }

    public NotificationGroup? GetGroupByType(Group kind) => groups.Find(group => group.Group == kind);
    public bool IsSocialNotificationsEnabled() => GetGroupByType(Group.Social) is not { AllowNotificationSend: false };

    public void TurnOn()
    {
        foreach (var group in groups) group.SetAllowNotificationSend();
    }
}
