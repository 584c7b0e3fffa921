using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>Shows what the next level will bring, and the hospital's report on a second page. A tap on the level bar opens and closes the popup.</summary>
public sealed class NextLevelPopUp : UIElement
{
    const float MaxHeight = 610;

    LevelNewsList nextLevelContent = null!;
    ReportPopupController reportContent = null!;
    PopupBookmark[] tabs = [];

    public override UIElementType uiElementType => UIElementType.nextLevel;

    static int NextLevel => Game.Instance.gameState().GetHospitalLevel() + 1;

    protected override void Build()
    {
        var sheet = MakeFrame(640, MaxHeight, titleHeight: 132);
        // The popup only grows downwards, so that the tabs stay in the same place.
        Frame.Pivot = Anchor.Top;
        Frame.Offset = new(0, -MaxHeight / 2);
        var row = new Element("Tabs", Frame) { Layout = Layout.Row(4) }.Pin(Anchor.TopLeft, 400, 70, 40, 62);
        tabs = [new PopupBookmark("Next level", row, Icons.Star, "NEXT_LEVEL", width: 160),
            new PopupBookmark("Report", row, Icons.Quests, "DAILY_REPORTS/TAB", width: 160)];
        nextLevelContent = new LevelNewsList("News", sheet).Fill(8, 4, 8, 4);
        reportContent = new ReportPopupController("Daily report", sheet, this).Fill(8, 4, 8, 4);
        tabs[0].Clicked = () => ShowTab(0);
        tabs[1].Clicked = () => ShowTab(1);
    }

    /// <summary>Called when the player taps the level bar.</summary>
    public void Toggle()
    {
        if (!IsVisible) Show();
        // Ignore the second tap of a double click, which arrives while the popup is still opening.
        else if (!IsAnimating) ButtonExit();
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) =>
        base.Open(isFadeIn: true, preservesHovers: false, () =>
    {
        ShowTab(0);
        UIController.get.MainScreen.ExpBarToFront();
        CreateContent();
        DailyTask.ReportProgress(DailyTask.DailyTaskType.WhatsNext);
        whenDone?.Invoke();
    });

    void CreateContent()
    {
        var level = NextLevel;
        var medicines = GameData.Current.Medicines.cures.Where(static type => type.type != MedicineType.Fake).SelectMany(static type => type.medicines)
            .Where(medicine => medicine.minimumLevel == level).Select(static medicine => medicine.reference);
        nextLevelContent.Show(level, [.. medicines], AreaMapController.Map is null ? [] : ResourcesHolder.Get().GetMachinesForLevel(level));
        foreach (var gift in BaseGameState.GetHospitalLevelGifts(level)) nextLevelContent.AddGift(gift);
        // This gift is only chosen when the player reaches the level, so it can't be shown yet.
        if (LevelUpGiftsConfig.HasLevelUpGift(level)) nextLevelContent.AddGift("Surprise", new Icon("Picture", parent: null, Icons.Gift), Texts.Get("SURPRISE"));
        UpdateHeight();
        nextLevelContent.ScrollUpEffect();
    }

    /// <param name="tabID">0 for the next level, 1 for the report.</param>
    public void ShowTab(int tabID)
    {
        if (tabID is not (0 or 1)) return;
        for (var i = 0; i < tabs.Length; i++) tabs[i].SetBookmarkSelected(i == tabID);
        nextLevelContent.Active = tabID == 0;
        reportContent.Active = tabID == 1;
        Title = tabID == 0 ? Texts.Get("NEXT_LEVEL_INFO", NextLevel) : Texts.Get("DAILY_REPORTS/TITLE");
        if (tabID == 1) reportContent.SetData();
        UpdateHeight();
    }

    void UpdateHeight()
    {
        var content = nextLevelContent.Active ? nextLevelContent : (ScrollView)reportContent;
        Frame.Size = Frame.Size with { Y = MathF.Min(MaxHeight, GetFrameHeight(content.ContentHeight + 8)) };
    }

    public void SetTabVisible(int tabID) => ShowTab(tabID);

    public void ButtonExit() => Exit();

    public override void DisableOnEnd()
    {
        base.DisableOnEnd();
        if (IsVisible) return;
        UIController.Current?.MainScreen.ExpBarToBack();
        nextLevelContent.Clear();
    }
}
