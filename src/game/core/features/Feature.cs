using Wendmoor.Platform.Plays;

namespace Wendmoor.Core;

/// <summary>
/// Everything that the rest of the game needs to know about a feature. Each feature has its own subclass in its own folder and a line in
/// <see cref="Features"/>, and overrides only what it needs. An instance lives from loading until the end of the scene, so it may hold whatever
/// belongs to the feature:
/// <code>AllFeatures.Of&lt;Ward&gt;().Beds</code>
/// Anything that fails in here is logged, and stops neither the game nor another feature. The constructor must not read content or the player,
/// because instances are also created before there is a game, just to ask what they sell. <see cref="Enter"/> is the first place where this is
/// possible.
/// </summary>
public abstract class Feature
{
    /// <summary>The scenes in which the feature is active. In other scenes it isn't called, and its part of the record stays as it is.</summary>
    public virtual Scenes Scenes => Scenes.Hospital;

    /// <summary>
    /// Whether the player is in the hospital, or on a visit that began there. A feature that is active in every scene must not draw anything from
    /// the hospital, or remind the player of it, unless this is true.
    /// </summary>
    protected static bool IsInHospital => BaseGameState.Running is GameState;

    // Things on the map ---------------------------------------------------------------------------------------------------

    /// <summary>The objects that respond to taps on the site's buildings, by the class that content/map/site.json names.</summary>
    public virtual IEnumerable<(string Class, Func<SuperObject> Make)> Buildings => [];

    /// <summary>
    /// The types that are sold in the build drawer, read from the feature's file in content/economy. Each needs a place in drawer.json, a
    /// footprint in content/map/footprints.json, a look, and a class with the behaviour of the placed object. This is read once, on a thread
    /// without an engine.
    /// </summary>
    public virtual IEnumerable<ShopRoomInfo> ForSale => [];

    /// <summary>Types of placeable objects that the drawer doesn't sell, each with a tag from content/map/footprints.json.</summary>
    public virtual IEnumerable<BaseRoomInfo> Types => [];

    /// <summary>
    /// The feature's remote settings and the methods that read them: <c>[(DecisionPoint.vip_ward_config, VipWardConfig.Initialize)]</c>. They are
    /// requested while the game loads, before there is a scene. If there is no answer, the feature keeps its own defaults.
    /// </summary>
    public virtual IEnumerable<(DecisionPoint Point, DecisionHandler Read)> RemoteSettings => [];

    // The life of a scene, in this order ----------------------------------------------------------------------------------

    /// <summary>Called while the scene is being built. Its services and people exist, but neither the main screen nor a hospital.</summary>
    public virtual void Enter(SceneObject scene) { }

    /// <summary>Called when the main screen exists. This is the place to add a button or a counter.</summary>
    public virtual void Show(BaseUIController hub)
    {
        if (hub is HospitalUIController hospital) Show(hospital);
    }

    /// <summary>Called when the hospital's main screen exists. Use this for anything that other main screens don't have.</summary>
    public virtual void Show(HospitalUIController hub) { }

    /// <summary>
    /// The feature's switches in the settings, such as <c>new Setting("Whistle", "TEA/WHISTLE", () => Whistles, on => Whistles = on)</c>.
    /// </summary>
    public virtual IEnumerable<Setting> Settings => [];

    /// <summary>
    /// The feature's screens with made-up content, for the developers' gallery and for the tests that every screen must pass. The player is at
    /// level 14.
    /// </summary>
    public virtual IEnumerable<(string Name, Action<BaseUIController> Open)> Screens => [];

    /// <summary>Whatever the feature shows apart from popups, such as speech or a hand, with made-up content for the developers' gallery.</summary>
    public virtual IEnumerable<(string Name, Action<BaseUIController> Show)> Sights => [];

    /// <summary>Adds the feature's commands to the vocabulary of automated plays.</summary>
    public virtual void Teach(PlayVocabulary plays) { }

    /// <summary>What simulated neighbours do with the feature. The habits run in this order, once a minute.</summary>
    public virtual IEnumerable<Habit> Habits => [];

    /// <summary>
    /// Returns how many of an item the player could use for this feature right now, such as shovels for tired patches. Called by whatever sells
    /// such items.
    /// </summary>
    public virtual int WantedOf(MedicineRef goods) => 0;

    /// <summary>
    /// The daily tasks that this feature makes possible. Tasks that no feature lists are never drawn. This is read each time, so a feature that
    /// the player hasn't unlocked yet may leave its tasks out.
    /// </summary>
    public virtual IEnumerable<DailyTask.DailyTaskType> DailyTasks => [];

    /// <summary>
    /// Called when the scene ends. Anything attached to one of its objects ends by itself, as does anything started with <see cref="Run"/>; this
    /// is for the rest.
    /// </summary>
    public virtual void Leave() { }

    /// <summary>Runs something alongside the game until the scene ends, such as checking for news once a minute.</summary>
    /// <param name="realTime">Whether it continues while the game is paused.</param>
    protected Routine Run(IEnumerator<float> steps, bool realTime = false) => Routines.Run(steps, tag: this, realTime: realTime);

    // The life of a hospital, in this order -------------------------------------------------------------------------------

    /// <summary>
    /// Called when the land and the walls exist but nothing has been placed yet. This is the place for what every hospital has from its first
    /// day.
    /// </summary>
    /// <param name="save">The record that is being loaded; null for a site that nobody has moved into.</param>
    public virtual void Settle(AreaMapController map, Save? save)
    {
        if (map is HospitalAreasMapController hospital) Settle(hospital, save);
    }

    /// <summary>Called when the hospital's land and walls exist but nothing has been placed yet, for anything that only the hospital's site has.</summary>
    public virtual void Settle(HospitalAreasMapController map, Save? save) { }

    /// <summary>
    /// Whether the feature can be seen on a visit to another player's hospital. If so, <see cref="Read"/> and <see cref="ReadLast"/> are also
    /// called for that hospital, and again on the way home. Anything that belongs to the player instead, such as goals and stocks, is read only
    /// with the player and continues during a visit.
    /// </summary>
    public virtual bool IsSeenByVisitors => false;

    /// <summary>Reads the feature's saved state from the record, before the rooms and machines exist.</summary>
    public virtual void Read(Arrival arrival) { }

    /// <summary>Reads the feature's saved state from the record, after the rooms, the machines and the people in them have been restored.</summary>
    public virtual void ReadLast(Arrival arrival) { }

    /// <summary>
    /// Writes what other players can see without a visit, for example that help is wanted. Call <see cref="PublicSaveManager.UpdatePublicSave"/>
    /// after a change.
    /// </summary>
    /// <param name="card">The player's card, as it was last written.</param>
    public virtual void WriteCard(PublicSaveModel card) { }

    /// <summary>
    /// Reminders that may bring the player back, and in how many seconds. They are requested each time the player leaves. Only a few of them are
    /// used, depending on the settings, the night and <see cref="ReminderPlace"/>.
    /// </summary>
    public virtual IEnumerable<Reminder> Reminders => [];

    /// <summary>
    /// Called after the program was paused, so that the hospital can catch up. For the time before a start, see <see cref="Arrival.Away"/>.
    /// </summary>
    public virtual void EmulateTime(TimePassedObject away) { }

    /// <summary>Called when the hospital is removed from the scene: before a visit, on the way home, or before another record is loaded.</summary>
    public virtual void Clear() { }

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// What the feature writes to the record: <c>[(RecordPart.VipHouse, save => save.VipHouse = house.SaveToString())]</c>. If a feature couldn't
    /// read its saved state, or fails while writing, the record keeps what it had.
    /// </summary>
    public virtual IEnumerable<(RecordPart Part, Action<Save> Write)> Writes => [];

    /// <summary>Writes whatever may change while another hospital is shown. The record is always the player's own.</summary>
    public virtual void WriteOnVisit(Save save) { }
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

/// <summary>A hospital that is being built from its record.</summary>
/// <param name="Away">The time since the record was saved.</param>
/// <param name="IsVisit">Whether the hospital belongs to another player.</param>
/// <param name="IsReturn">Whether the player is coming home from a visit.</param>
public sealed record Arrival(Save Save, TimePassedObject Away, bool IsVisit = false, bool IsReturn = false)
{
    /// <summary>
    /// Whether the player starts here, or moves in from another of their hospitals. Everything that belongs to the player is then read again, and
    /// whatever is known about the other hospital is forgotten. During and after a visit, it is kept instead.
    /// </summary>
    public bool IsMoveIn => !IsVisit && !IsReturn;
}

/// <summary>The parts of the record that features write, in this order.</summary>
public enum RecordPart
{
    Reception, PlaygroundLevel, Clock, Pharmacy, Garden, VipHouse, Playground, BubbleBoy, Tutorial, Achievements, Boosters, Cases, Vips, OtherPatients,
    EpidemicCentre, MaternityWard, Mothers, DailyQuests, GlobalEvent, TreatmentHelp, DailyDeal, LevelGoals, Treasure, Purchases, EventChests, Customisation,
    EmergencyIndicator, SignIndicator, PaintBadges, DailyRewards, Reputation, Gifts, Others,
}
