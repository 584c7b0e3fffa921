using System.Numerics;

namespace Wendmoor.Hospital;

/// <summary>Describes a room or machine. With arrows, the player can switch to others of the same kind, and the camera moves to them.</summary>
public sealed partial class InfoPopUp : UIElement
{
    readonly HashSet<RotatableObject> readObjects = [];
    List<RotatableObject> objects = [];
    int currentIndex = -1, currentTabID;

    /// <summary>The indices of the pages. If a room or machine doesn't have the chosen page, <see cref="InfoTab"/> is shown instead.</summary>
    public const int InfoTab = 0, MasteryTab = 1, CustomTab = 2;

    public override UIElementType uiElementType => UIElementType.info;

    /// <summary>The group of rooms or machines between which the arrows switch. Null for wards, for example.</summary>
    public InfoType? CurrentType { get; private set; }
    public ShopRoomInfo? CurrentInfo { get; private set; }

    /// <summary>Opens the popup for a room or machine. Does nothing during a visit, in the maternity ward, or if there is no page about its type.</summary>
    public static void ShowFor(RotatableObject tapped, int initialTabID = InfoTab)
    {
        if (UIController.getHospital is not { } hub || tapped.map.VisitingMode || tapped.info.infos.InfoPage is null) return;
        Routines.Run(hub.Popup<InfoPopUp>().Open(tapped.GetRoomInfo(), tapped.info.infos.InfoType, initialTabID), realTime: true);
    }

    public IEnumerator<float> Open(ShopRoomInfo info, InfoType? type, int tabID = InfoTab, Action? whenDone = null)
    {
        CurrentType = type;
        CurrentInfo = info;
        currentTabID = tabID;
        return base.Open(isFadeIn: true, preservesHovers: true, () =>
        {
            mastershipTab.ShowFronts();
            SetContent();
            whenDone?.Invoke();
        });
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        base.Exit(hidePopupWithShowMainUI);
        if (IsVisible) return;
        customTab?.SetTabSelected(false);
        customTab?.PopupClose();
    }

    public void RefreshPopup()
    {
        if (!IsVisible) return;
        if (Current is null) SetContent(); else Fill();
    }

    protected override void OnCreated()
    {
        // Rooms that the player has already read about count again towards new daily tasks.
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.DailyQuestUpdate += readObjects.Clear;
        // Boosters change the rewards that the popup shows.
        BoosterManager.Instance.Changed += RefreshPopup;
    }

    protected override void OnDestroyed()
    {
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.DailyQuestUpdate -= readObjects.Clear;
        BoosterManager.Instance.Changed -= RefreshPopup;
    }

    void SetContent()
    {
        objects = [.. FindObjects(CurrentType)];
        currentIndex = objects.FindIndex(placedObject => placedObject.info.infos == CurrentInfo);
        if (currentIndex < 0)
        {
            Log.Warning($"There is no finished \"{CurrentInfo?.Tag}\" to describe");
            currentIndex = 0;
        }
        Fill();
    }

    static IEnumerable<RotatableObject> FindObjects(InfoType? type) => AreaMapController.Map is not { } map ? [] :
        map.AllObjects.Where(placedObject => placedObject.state == RotatableObject.State.working
            && placedObject.info.infos.InfoPage is not null && placedObject.info.infos.InfoType == type);

    internal IReadOnlyList<RotatableObject> Objects => objects;

    /// <summary>The room or machine that is described; null if there is none.</summary>
    internal RotatableObject? Current => objects.ElementAtOrDefault(currentIndex) is { } room && room.IsAlive() ? room : null;

    public void ButtonNext() => SwitchObject(step: 1);
    public void ButtonBack() => SwitchObject(step: -1);
    public void ButtonExit() => Exit();

    void SwitchObject(int step)
    {
        SoundsController.Instance.PlayPopUp();
        if (objects.Count == 0) return;
        currentIndex = (currentIndex + step + objects.Count) % objects.Count;
        if (Current is not { } room) return;
        (room as IInfoSubject)?.ShowPanel();
        // When the popup closes, both the panel and the room should be visible.
        var target = new Vector3(room.position.x + 2, 0, room.position.y + 2);
        if (UIController.Current?.ActiveHover is { } panel) panel.MoveCameraToShow(target);
        else room.map.engineController.MainCamera?.SmoothMoveToPoint(target, time: 1);
        CurrentInfo = room.GetRoomInfo();
        Fill();
    }

    // Only doctors' rooms and diagnostic rooms count for the task of reading about doctors and nurses.
    void ReportReading()
    {
        if (CurrentType is InfoType.Doctor or InfoType.Diagnose && Current is { } room && readObjects.Add(room))
            DailyTask.ReportProgress(DailyTask.DailyTaskType.ReadAboutYourDoctorsAndNurses);
    }
}
