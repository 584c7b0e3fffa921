using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Clinics;

/// <summary>
/// The desk where patients check in, with the queue in front of it and the chairs beside it. In a new hospital, the reception is closed. A tap
/// opens it, and from then on the doctors' rooms get patients. The reception's level rises with the number of achievement stages that the player
/// has claimed.
/// </summary>
public sealed partial class Reception : SuperObjectWithVisiting
{
    internal const int FirstLevelWithAchievements = 3;

    readonly ReceptionLayout layout = ReceptionLayout.Read();

    SceneObject? deskModel;
    Person? receptionist;

    GameState? player;

    public Vector2i position { get; private set; }

    public bool IsClickable { get; private set; } = true;

    /// <summary>Whether a patient is checking in or on the way to the desk.</summary>
    public bool isBusy { get; private set; }

    /// <summary>Whether the doctors' rooms can request patients and call them in.</summary>
    public bool canSpawnPatients { get; private set; }

    public int HighestLevel => layout.chairs.Length;

    public int LevelToSave => Checkers.CheckedAmount(actualLevel, -1, HighestLevel, "Reception level");

    public override bool IsOpened => actualLevel > 0;

    /// <summary>Raised when the player has opened the reception by tapping it.</summary>
    public event EventHandler? receptionClicked;

    public void Initialize(Vector2i position)
    {
        this.position = position;
        isBusy = false;
        Chairs.Clear();
        Queue.Clear();
        ApproachingPatients.Clear();
        Object.Position = new Vector3(position.x + 2, 0, position.y + 4.5f);
        Object.Add(new BoxCollider { Size = new Vector3(3, 1.4f, 2), Centre = new Vector3(0, 0.7f, 0) });
        Object.Add<SpecialObjectController>();
        Object.Add(new AchievementIndicatorController());
        player = GameState.Get();
        player.AchievementsChanged += HandleAchievementsChanged;
    }

    void HandleAchievementsChanged() => CheckLevel(player!.AchievementsDone);

    protected override void OnDestroyed()
    {
        if (player is not null) player.AchievementsChanged -= HandleAchievementsChanged;
    }

    public override void SetLevel(int lvl, bool showParticles)
    {
        lvl = Math.Clamp(lvl, -1, HighestLevel);
        base.SetLevel(lvl, showParticles: true);
        if (lvl < 0) throw new IsoException("Reception doesn't have such a lvl");
        actualLevel = lvl;
        canSpawnPatients = lvl > 0;
        if (lvl > 0) IsClickable = true;
        if (lvl > 0 && showParticles)
        {
            new SceneObject("opening", Object.Parent) { Position = Object.Position with { Y = 0.9f } }.Add(new Particles(OpeningParticles) { DestroysObject = true });
            SoundsController.Instance.PlayMagicPoof();
        }
        ShowDesk();
        MakeChairs();
        SetQueueSpots();
    }

    void ShowDesk()
    {
        deskModel?.Destroy();
        deskModel = new SceneObject("desk", Object);
        deskModel.Add(new StillModel(SiteModels.BuildReceptionDesk(actualLevel)));
        receptionist = null;
        if (actualLevel < 1) return;
        receptionist = new SceneObject("receptionist", deskModel) { Position = new Vector3(0, 0, 0.75f) }
            .Add(new Person { Look = Wardrobe.GetLook(PersonGroup.Nurse, race: 0, gender: 1, head: 1, body: 0, legs: 0) });
        receptionist.FaceScreenDirection(1, -1);
        SetReceptionistTalking(isBusy);
    }

    void SetReceptionistTalking(bool isTalking) => receptionist?.Play(isTalking ? AnimHash.Stand_Talk : AnimHash.Stand_Idle);

    /// <summary>Raises the reception's level by one if the player has claimed exactly as many achievement stages as the next level requires.</summary>
    public void CheckLevel(int achievementsDone)
    {
        if (actualLevel < 0 || actualLevel >= layout.unlockNumbers.Length || layout.unlockNumbers[actualLevel] != achievementsDone) return;
        actualLevel++;
        SetLevel(actualLevel, showParticles: true);
    }

    /// <summary>Raises the reception's level by one, up to the highest one. This opens a closed reception.</summary>
    public void Upgrade()
    {
        NotificationCenter.Instance.ReceptionBuilt.Invoke(new ReceptionBuiltEventArgs(this));
        if (actualLevel <= 3) SetLevel(actualLevel + 1, showParticles: true);
    }

    protected override void OnClick()
    {
        if (UIController.Current?.Drawers.Find(static drawer => drawer.IsVisible) is { } drawer)
        {
            drawer.ToggleVisible();
            return;
        }
        Log.Info($"ReceptionOnClick(). Is clickable {IsClickable}. actual Level = {actualLevel}");
        if (IsClickable && actualLevel == 0)
        {
            // Ignore the second click of a double click. It would count as a click on the open reception, which is how players open the achievements.
            Engine.Current.Input.IgnoreNextDoubleClick();
            Upgrade();
            NotificationCenter.Instance.ReceptionBuilt.Invoke(new ReceptionBuiltEventArgs(this));
            Listeners.Notify(receptionClicked, this);
            SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
        }
        else if (IsClickable) ShowAchievements();
    }

    void ShowAchievements()
    {
        if (Game.Instance.gameState().GetHospitalLevel() < FirstLevelWithAchievements)
        {
            Log.Info("Achievements Unlock on level 3");
            BaseGameState.Display.ShowMessage(Toast.AchievementsComeLater);
            return;
        }
        AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(new Vector3(position.x + 2, 0, position.y + 3), time: 1, BlockUser: false,
            tweakZoom: false, finalZoom: 7);
        AchievementBridge.Instance.OpenList?.Invoke();
    }

    public void SetClickable(bool isClickable) => IsClickable = isClickable;
    public bool AlreadyClicked() => actualLevel > 0;
    public void EnableSpawning() => canSpawnPatients = true;

    // The desk ------------------------------------------------------------------------------------------------------------

    /// <summary>Reserves the desk for a patient, and returns the tile on which the patient should stand.</summary>
    public Vector2i GetReceptionSpot()
    {
        if (layout.spots.Length == 0) throw new IsoException("Reception spots not initialized!");
        var spot = Math.Min(BaseGameState.RandomNumber((actualLevel - 1) / 2 + 1), layout.spots.Length - 1);
        isBusy = true;
        SetReceptionistTalking(isTalking: true);
        return position + layout.spots[spot];
    }

    public void FreeReceptionSpot()
    {
        if (!isBusy) return;
        isBusy = false;
        SetReceptionistTalking(isTalking: false);
    }

    public override void IsoDestroy()
    {
        actualLevel = -1;
        Chairs.Clear();
        Queue.Clear();
        if (Object.IsAlive()) Object.Destroy();
    }

    static readonly ParticleStyle OpeningParticles = new()
    {
        Shape = ParticleShape.Star, Burst = 46, SpawnRadius = 1.4f, Lifetime = new(0.5f, 1.3f), Speed = new(2, 4.5f), Spread = 0.7f, Gravity = 4,
        Size = new(0.12f, 0.28f),
        Colours = [Palette.Sun, Palette.White, Palette.Pink, Palette.Sea], IsInFront = true,
    };
}
