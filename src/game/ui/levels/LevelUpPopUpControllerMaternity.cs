namespace Wendmoor.SimpleUI;

/// <summary>Celebrates a new level of the maternity ward by showing the new rooms and the gifts.</summary>
sealed class LevelUpPopUpControllerMaternity : LevelUpPopUpController
{
    protected override void ShowNews(int level, IReadOnlyList<MedicineRef> medicines, IReadOnlyList<Rotations> machines) =>
        MaternityLevelPopUps.FillNewsList(contentUnlocks, level, machines);
}

/// <summary>Shows what the next level of the maternity ward will bring.</summary>
sealed class WardLevelPopUp : UIElement
{
    const float MaxHeight = 560;

    LevelNewsList content = null!;

    public override UIElementType uiElementType => UIElementType.nextLevel;

    protected override void Build() => content = new LevelNewsList("News", MakeFrame(620, MaxHeight)).Fill(8, 4, 8, 4);

    public void Show()
    {
        var level = Game.Instance.gameState().GetMaternityLevel() + 1;
        Title = Texts.Get("NEXT_LEVEL_INFO", level);
        MaternityLevelPopUps.FillNewsList(content, level, ResourcesHolder.Get().GetMachinesForLevel(level));
        foreach (var gift in BaseGameState.Current!.GetLevelGifts(level)) content.AddGift(gift);
        base.Show();
        Frame.Size = Frame.Size with { Y = MathF.Min(MaxHeight, GetFrameHeight(content.ContentHeight + 8)) };
    }
}

/// <summary>Provides the popups for new levels in the maternity ward.</summary>
sealed class MaternityLevelPopUps : Feature
{
    public override Scenes Scenes => Scenes.Maternity;

    public override void SetUpMainScreen(BaseUIController hub)
    {
        hub.ButtonXPBar = () => hub.Popup<WardLevelPopUp>().Show();
        hub.CelebrateLevel = levelUp => hub.Popup<LevelUpPopUpControllerMaternity>().Open(levelUp.Medicines, levelUp.Machines);
    }

    /// <summary>Lists the new rooms and the decorations that the player receives.</summary>
    public static void FillNewsList(LevelNewsList list, int level, IReadOnlyList<Rotations> rooms)
    {
        var textKey = $"MATERNITY_LEVEL_UP/{level}";
        list.Show(rooms, Texts.Has(textKey) ? textKey : "MATERNITY_LEVEL_UP/LATER");
        foreach (var (tag, amount) in BaseGameState.Current!.GetLevelDecorations(level))
            if (GameData.Current.ObjectInfos.Find(tag) is { } info
                && amount > 0) list.AddGift(tag, PictureTile.CreatePicture(info.ShopImage), Texts.Get(info.ShopTitle));
    }
}
