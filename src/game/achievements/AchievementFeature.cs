namespace Wendmoor.Achievements;

/// <summary>Manages the achievements, which the player can view at the reception.</summary>
public sealed class AchievementFeature : Feature
{
    const int FirstLevelWithNews = 3;

    public AchievementController Achievements => field ??= new();

    /// <summary>In the maternity ward, buying land or decorations also counts towards achievements.</summary>
    public override Scenes Scenes => Scenes.All;

    public override void EnterScene(SceneObject scene) => Achievements.StartListening();

    public override void LeaveScene()
    {
        Achievements.StopListening();
        AchievementBridge.Instance.OpenList = null;
    }

    public override void SetUpMainScreen(HospitalUIController hub) => AchievementBridge.Instance.OpenList = () =>
    {
        hub.Popup<AchievementPopUpController>().Open(Achievements);
        Achievements.ReportToGameServices();
    };

    public override void SetUpMainScreen(BaseUIController hub)
    {
        base.SetUpMainScreen(hub);
        foreach (var achievement in Achievements.AchievementList)
            achievement.StageReached += static reached =>
            {
                if (Game.Instance.gameState().GetHospitalLevel() >= FirstLevelWithNews) AchievementInfoPopUpController.Open(reached);
            };
    }

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("achievements", static hub =>
        {
            var sample = new AchievementController();
            foreach (var (id, stage, progress, unclaimedCount) in ((string, int, int, int)[])[("in_n_out", 1, 2300, 0),
                ("hospital_tycoon", 2, 6, 1), ("whats_up_doc", 3, 2500, 0), ("lab_works", 1, 90, 1), ("turbo_doc", 0, 1, 0)])
                sample[id].LoadFromString($"{id};{stage};False;{progress};;;False;{unclaimedCount}");
            hub.Popup<AchievementPopUpController>().Open(sample);
        }),
    ];

    public override void Read(LoadContext context)
    {
        Achievements.LoadFromStringList(context.Save.Achievements);
        if (IsInHospital) Achievements.EstimateMissingCounts(context.Save);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
        [(RecordPart.Achievements, save => save.Achievements = Achievements.SaveToStringList())];
}
