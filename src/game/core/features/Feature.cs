using Wendmoor.Platform.Plays;

namespace Wendmoor.Core;

/// <summary>
/// Everything that the rest of the game needs to know about a feature. Each feature is a subclass with a line in <see cref="FeatureList"/>, and
/// overrides only what it needs. An instance lives from loading until the end of the scene, so it may hold whatever belongs to the feature:
/// <code>AllFeatures.Get&lt;Ward&gt;().Beds</code>
/// The constructor must not read content or the player's data, because instances are also created before the game has started, just to find out
/// what they sell. Read such data in <see cref="EnterScene"/> or later.
/// </summary>
public abstract class Feature
{
    /// <summary>The scenes in which the feature is active. In other scenes, its part of the save record stays as it is.</summary>
    public virtual Scenes Scenes => Scenes.Hospital;

    /// <summary>
    /// Whether the open scene is the hospital rather than the maternity ward. This is also true during visits. A feature that is active in both
    /// scenes must check this before it does something that only makes sense in the hospital, such as choosing new tasks.
    /// </summary>
    protected static bool IsInHospital => BaseGameState.Current is GameState;

    // Things on the map ---------------------------------------------------------------------------------------------------

    /// <summary>The buildings that the feature adds to the site, each with its class in content/map/site.json and the function that creates it.</summary>
    public virtual IEnumerable<(string Class, Func<SuperObject> Make)> Buildings => [];

    /// <summary>
    /// The types of objects that the feature sells in the build drawer, read from files in content/economy. The tags of these types must also be
    /// listed in drawer.json. This property is read on a background thread, where <c>Engine.Current</c> can't be used.
    /// </summary>
    public virtual IEnumerable<ShopRoomInfo> DrawerItems => [];

    /// <summary>Types of placeable objects that the drawer doesn't sell, each with a tag from content/map/footprints.json.</summary>
    public virtual IEnumerable<BaseRoomInfo> ObjectTypesOutsideDrawer => [];

    /// <summary>
    /// The feature's remote settings and the methods that read them, such as <c>[(DecisionPoint.vip_ward_config, VipWardConfig.Initialize)]</c>.
    /// The settings are requested while the game loads, before the hospital's scene exists. If there is no answer, the feature keeps its current
    /// settings.
    /// </summary>
    public virtual IEnumerable<(DecisionPoint Point, DecisionHandler Read)> RemoteSettings => [];

    // The life of a scene -------------------------------------------------------------------------------------------------

    /// <summary>Called while the scene is being built, before the main screen and the hospital exist.</summary>
    public virtual void EnterScene(SceneObject scene) { }

    /// <summary>Called when the main screen exists. This is the place to add a button or a counter.</summary>
    public virtual void SetUpMainScreen(BaseUIController hub)
    {
        if (hub is HospitalUIController hospital) SetUpMainScreen(hospital);
    }

    /// <summary>Called when the hospital's main screen exists. Use this for elements that only the hospital's screen has.</summary>
    public virtual void SetUpMainScreen(HospitalUIController hub) { }

    /// <summary>
    /// The feature's switches in the settings, such as <c>new Setting("Whistle", "TEA/WHISTLE", () => Whistles, on => Whistles = on)</c>.
    /// </summary>
    public virtual IEnumerable<Setting> Settings => [];

    /// <summary>
    /// The feature's screens with sample content, for the developers' gallery and for the tests that every screen must pass. They are opened for
    /// a player at level 14.
    /// </summary>
    public virtual IEnumerable<(string Name, Action<BaseUIController> Open)> Screens => [];

    /// <summary>Anything that the feature shows apart from popups, such as speech bubbles, with sample content for the developers' gallery.</summary>
    public virtual IEnumerable<(string Name, Action<BaseUIController> Show)> GallerySamples => [];

    /// <summary>Adds the feature's commands to the vocabulary of automated plays.</summary>
    public virtual void AddPlayCommands(PlayVocabulary plays) { }

    /// <summary>
    /// What the computer-controlled neighbours do with this feature, such as trading. The activities are simulated once a minute, in this order.
    /// </summary>
    public virtual IEnumerable<NeighbourActivity> NeighbourActivities => [];

    /// <summary>
    /// Returns how many of an item the player could use for this feature right now, such as shovels for the garden. The daily deal prefers items
    /// that the player needs.
    /// </summary>
    public virtual int GetNeededAmount(MedicineRef goods) => 0;

    /// <summary>
    /// The daily tasks that this feature makes possible. Tasks that aren't listed by any feature are never given to the player. A feature that
    /// hasn't been unlocked yet can leave its tasks out.
    /// </summary>
    public virtual IEnumerable<DailyTask.DailyTaskType> DailyTasks => [];

    /// <summary>
    /// Called when the scene ends. Anything that is attached to an object of the scene or was started with <see cref="RunUntilSceneEnds"/> ends by itself. Use
    /// this method to end everything else.
    /// </summary>
    public virtual void LeaveScene() { }

    /// <param name="realTime">Whether the routine waits in real time, which passes even while game time is stopped.</param>
    protected Routine RunUntilSceneEnds(IEnumerator<float> steps, bool realTime = false) => Routines.Run(steps, tag: this, realTime: realTime);

    // The life of a hospital ----------------------------------------------------------------------------------------------

    /// <summary>
    /// Called when the land and the walls exist but nothing has been placed yet. Use this for anything that every hospital has from its first
    /// day.
    /// </summary>
    /// <param name="save">The save record that is being loaded; null for an empty site.</param>
    public virtual void SetUpSite(AreaMapController map, Save? save)
    {
        if (map is HospitalAreasMapController hospital) SetUpSite(hospital, save);
    }

    /// <summary>Called when the hospital's land and walls exist but nothing has been placed yet. Not called for the maternity ward.</summary>
    public virtual void SetUpSite(HospitalAreasMapController map, Save? save) { }

    /// <summary>
    /// Whether visitors can see the feature. If so, <see cref="Read"/> and <see cref="ReadAfterRooms"/> are also called for a hospital that the player
    /// visits, and again for the player's own hospital after the visit. If not, the feature keeps its state during visits.
    /// </summary>
    public virtual bool IsSeenByVisitors => false;

    /// <summary>Reads the feature's saved state from the save record, before the rooms and machines exist.</summary>
    public virtual void Read(LoadContext context) { }

    /// <summary>Reads the feature's saved state from the save record, after the rooms, the machines and the people in them have been restored.</summary>
    public virtual void ReadAfterRooms(LoadContext context) { }

    /// <summary>
    /// Writes what other players can see without visiting the hospital, for example whether the player needs help. Call
    /// <see cref="PublicSaveManager.UpdatePublicSave"/> after a change.
    /// </summary>
    /// <param name="publicSave">The player's new public save. The feature's part still contains the previous values, if there are any.</param>
    public virtual void WritePublicSave(PublicSaveModel publicSave) { }

    /// <summary>
    /// Reminders that may bring the player back, each with the time when it is due. They are requested when the player leaves. Only a few of them
    /// are used, depending on the settings, the time of day and <see cref="ReminderPriority"/>.
    /// </summary>
    public virtual IEnumerable<Reminder> Reminders => [];

    /// <summary>
    /// Called when the program continues after a pause without reloading the hospital, so that the feature can catch up. When a hospital is
    /// loaded, use <see cref="LoadContext.TimeAway"/> instead.
    /// </summary>
    public virtual void EmulateTime(TimePassedObject timePassed) { }

    /// <summary>
    /// Called when the hospital is removed from the scene, for example before a visit or on the way home, and also before the first hospital is
    /// loaded.
    /// </summary>
    public virtual void LeaveHospital() { }

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// What the feature writes to the save record, such as <c>[(RecordPart.VipHouse, save => save.VipHouse = house.SaveToString())]</c>. If the
    /// feature couldn't read its saved state, or fails to write it, the record keeps the old value.
    /// </summary>
    public virtual IEnumerable<(RecordPart Part, Action<Save> Write)> RecordWriters => [];

    /// <summary>Called to save the player's own hospital while the player visits another one. Write only what can change during a visit.</summary>
    public virtual void WriteDataChangedByVisits(Save save) { }
}

/// <summary>The scenes that can be played, each with its own map and screen.</summary>
[Flags]
public enum Scenes
{
    Hospital = 1,
    Maternity = 2,
    /// <summary>Includes scenes that may be added later.</summary>
    All = ~0,
}

/// <summary>A hospital that is being built from its save record.</summary>
/// <param name="TimeAway">The time since the record was saved.</param>
/// <param name="IsVisit">Whether the hospital belongs to another player.</param>
/// <param name="IsReturnFromVisit">Whether the player is coming home from a visit and their own data is still in memory.</param>
public sealed record LoadContext(Save Save, TimePassedObject TimeAway, bool IsVisit = false, bool IsReturnFromVisit = false)
{
    /// <summary>
    /// Whether all of the player's data is read from the record. This isn't done for visits, and usually not on the way home either, because the
    /// data is still in memory.
    /// </summary>
    public bool IsFullLoad => !IsVisit && !IsReturnFromVisit;
}

/// <summary>The parts of the save record that features write, in the order in which they are written.</summary>
public enum RecordPart
{
    Reception, PlaygroundLevel, Clock, Pharmacy, Garden, VipHouse, Playground, BubbleBoy, Tutorial, Achievements, Boosters, Cases, Vips, OtherPatients,
    EpidemicCentre, MaternityWard, Mothers, DailyQuests, GlobalEvent, TreatmentHelp, DailyDeal, LevelGoals, Treasure, Purchases, EventChests, Customisation,
    EmergencyIndicator, SignIndicator, PaintBadges, DailyRewards, Reputation, Gifts, Others,
}
