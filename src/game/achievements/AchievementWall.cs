namespace Wendmoor.Achievements;

/// <summary>Manages the achievements. The reception shows a trophy when a stage has been completed, and opens the list of achievements.</summary>
public sealed class AchievementWall : Feature
{
    const int FirstLevel = 3;

    public AchievementController Achievements => field ??= new();

    /// <summary>The player can make progress in achievements in every scene.</summary>
    public override Scenes Scenes => Scenes.All;

    public override void Enter(SceneObject scene) => Achievements.Listen();

    public override void Leave()
    {
        Achievements.StopListening();
        AchievementBoard.Instance.Open = null;
    }

    public override void Show(HospitalUIController hub) => AchievementBoard.Instance.Open = () =>
    {
        hub.Popup<AchievementPopUpController>().Open(Achievements);
        Achievements.Report();
    };

    public override void Show(BaseUIController hub)
    {
        base.Show(hub);
        foreach (var known in Achievements.AchievementList)
            known.StageReached += static reached =>
            {
                if (Game.Instance.gameState().GetHospitalLevel() >= FirstLevel) AchievementInfoPopUpController.Open(reached);
            };
    }

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("achievements", static hub =>
        {
            var sample = new AchievementController();
            foreach (var (id, stage, done, waiting) in ((string, int, int, int)[])[("in_n_out", 1, 2300, 0),
                ("hospital_tycoon", 2, 6, 1), ("whats_up_doc", 3, 2500, 0), ("lab_works", 1, 90, 1), ("turbo_doc", 0, 1, 0)])
                sample[id].LoadFromString($"{id};{stage};False;{done};;;False;{waiting}");
            hub.Popup<AchievementPopUpController>().Open(sample);
        }),
    ];

    public override void Read(Arrival arrival)
    {
        Achievements.LoadFromStringList(arrival.Save.Achievements);
        if (IsInHospital) Achievements.Estimate(arrival.Save);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Achievements, save => save.Achievements = Achievements.SaveToStringList())];
}
