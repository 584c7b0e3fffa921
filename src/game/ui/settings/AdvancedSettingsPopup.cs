using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

public enum MiscType { DiamondSpendConfirmFloat = 0 }

/// <summary>An option in the list of notification settings that has nothing to do with notifications.</summary>
public sealed class MiscellaneousSetting(MiscType type) : IAdvancedInfoDataHolder
{
    bool isOn = IsOnInPreferences(type);

    static bool IsOnInPreferences(MiscType type) =>
        type == MiscType.DiamondSpendConfirmFloat && Preferences.GetInt(DiamondTransactionController.PLAYER_PREFS_ACTIVATION_BOOL_NAME) == 1;

    public void ToggleSettings() => isOn = !isOn;

    public void OnDataChange()
    {
        if (type != MiscType.DiamondSpendConfirmFloat) return;
        DiamondTransactionController.Instance.ToggleSystem(isOn);
        Preferences.Flush();
    }

    public bool IsAdvancedOptionActive() => isOn;
    public string GetDescription() => type == MiscType.DiamondSpendConfirmFloat ? Texts.Get("SETTINGS/CONIRMATION_PURCHASE_OPTION") : "";
}

/// <summary>
/// Contains switches for notifications that appear while the game is closed, for the confirmation before diamonds are spent, and for options that
/// features add.
/// </summary>
public sealed class AdvancedSettingsPopup : UIElement
{
    ScrollView list = null!;

    public override UIElementType uiElementType => UIElementType.notificationsSettings;

    protected override void Build()
    {
        var sheet = MakeFrame(620, 600, "SETTINGS/NOTIFICATIONS_TITLE");
        SettingsBackButton.Add(Frame, this);
        new Label("Info", sheet, Theme.Body(15, Theme.SoftTextColour)) { Wraps = true }.WithTextKey("SETTINGS/NOTIFICATIONS_INFO_ANDROID").FillWidthAtTop(44, 12, 30);
        list = new ScrollView("Options", sheet).Fill(14, 62, 10, 12);
        list.Content.Layout = Layout.Column(8, new Insets(6, 4, 14, 10));
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) => base.Open(isFadeIn, preservesHovers, () =>
    {
        HospitalUIPrefabController.Instance?.HideMainUI();
        foreach (var old in list.Content.Children.ToArray()) old.Destroy();
        foreach (var group in LocalNotificationController.Instance.notificationGroups.SwitchableGroups) AddRow(group.Group.ToString(), group);
        new Panel("Separator", list.Content, new PanelStyle(Theme.LineColour, Radius: 1.5f)) { BlocksPointer = false }.FillColumnWidth(3);
        foreach (var type in Enum.GetValues<MiscType>()) AddRow(type.ToString(), new MiscellaneousSetting(type));
        foreach (var option in AllFeatures.Settings) AddRow(option.Name, option);
        whenDone?.Invoke();
    });

    void AddRow(string name, IAdvancedInfoDataHolder option)
    {
        var row = new Panel(name, list.Content, Theme.Well) { BlocksPointer = false }.FillColumnWidth(50);
        new Label("Name", row, Theme.Body(17)) { Align = Align.Left, Text = option.GetDescription() }.Fill(18, 0, 150, 0);
        var state = new Label("State", row, Theme.Amount).Pin(Anchor.Right, 50, 30, -90);
        new Toggle("Switch", row)
        {
            IsOn = option.IsAdvancedOptionActive(),
            Changed = _ =>
            {
                option.ToggleSettings();
                option.OnDataChange();
                ShowState();
            },
        }.Pin(Anchor.Right, 64, 34, -16);
        ShowState();

        void ShowState() => state.WithTextKey(option.IsAdvancedOptionActive() ? "ON" : "OFF");
    }
}
