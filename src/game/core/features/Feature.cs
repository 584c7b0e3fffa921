using Wendmoor.Platform.Plays;

namespace Wendmoor.Core;

/// <summary>
/// All that the house must know of a feature. Each one has a class of this kind in its own folder and a line in <see cref="Features"/>;
/// it overrides only what it needs. An object of it lives from loading to the end of the scene, so it may hold what belongs to the feature:
/// <code>AllFeatures.Of&lt;Ward&gt;().Beds</code>
/// What fails in here is logged, and stops neither the game nor another feature. Making one must read nothing, neither content nor the player:
/// it is also made before there is a game, only to be asked what it sells. <see cref="Enter"/> is the first place for that.
/// </summary>
public abstract class Feature
{
    /// <summary>Where it lives. Elsewhere it is told of nothing, and its part of the record stays as it is.</summary>
    public virtual Scenes Scenes => Scenes.Hospital;

    /// <summary>
    /// The player is there, or has set out from there on a visit. A feature that counts in every house leaves until then what it draws from the
    /// hospital, or reminds of.
    /// </summary>
    protected static bool IsInHospital => BaseGameState.Running is GameState;

    // What stands on the map ----------------------------------------------------------------------------------------------

    /// <summary>What answers taps on the site's buildings, by the class that content/map/site.json names.</summary>
    public virtual IEnumerable<(string Class, Func<SuperObject> Make)> Buildings => [];

    /// <summary>
    /// The types that the drawer sells, read from the feature's file in content/economy. Each has a place in drawer.json, a ground in
    /// content/map/footprints.json, a look, and in its class the behaviour of what then stands on the map. Read once, on a thread
    /// without an engine.
    /// </summary>
    public virtual IEnumerable<ShopRoomInfo> ForSale => [];

    /// <summary>Types of placeable objects that the drawer doesn't sell, each with a tag from content/map/footprints.json.</summary>
    public virtual IEnumerable<BaseRoomInfo> Types => [];

    /// <summary>
    /// What is set from outside, and who reads it: <c>[(DecisionPoint.vip_ward_config, VipWardConfig.Initialize)]</c>. Asked for while the game
    /// loads, before there is a scene. A feature that gets no answer keeps its own defaults.
    /// </summary>
    public virtual IEnumerable<(DecisionPoint Point, DecisionHandler Read)> RemoteSettings => [];

    // The scene, in this order --------------------------------------------------------------------------------------------

    /// <summary>The scene is being made: its services and people are there, neither the main screen nor a hospital.</summary>
    public virtual void Enter(SceneObject scene) { }

    /// <summary>The main screen is there: the place to add a button, or a counter.</summary>
    public virtual void Show(BaseUIController hub)
    {
        if (hub is HospitalUIController hospital) Show(hospital);
    }

    /// <summary>The same for what only the hospital's screen has.</summary>
    public virtual void Show(HospitalUIController hub) { }

    /// <summary>Its switches among the settings, as <c>new Setting("Whistle", "TEA/WHISTLE", () => Whistles, on => Whistles = on)</c>.</summary>
    public virtual IEnumerable<Setting> Settings => [];

    /// <summary>
    /// Its screens with made-up content, for the gallery and for the tests that every screen must pass. The player has reached level 14.
    /// </summary>
    public virtual IEnumerable<(string Name, Action<BaseUIController> Open)> Screens => [];

    /// <summary>What it shows beside popups, as speech or a hand, with made-up content: for the gallery.</summary>
    public virtual IEnumerable<(string Name, Action<BaseUIController> Show)> Sights => [];

    /// <summary>Adds what plays can say of the feature.</summary>
    public virtual void Teach(PlayVocabulary plays) { }

    /// <summary>What neighbours do with the feature, where the game plays them. Told of the time in this order, once a minute.</summary>
    public virtual IEnumerable<Habit> Habits => [];

    /// <summary>How many of a thing the player could use here right now, as shovels for tired patches. Asked by whoever sells what is wanted.</summary>
    public virtual int WantedOf(MedicineRef goods) => 0;

    /// <summary>
    /// The daily tasks that a player can do since this feature is there; the others are never drawn. Asked each time, so a feature that is
    /// still closed to the player may leave its own out.
    /// </summary>
    public virtual IEnumerable<DailyTask.DailyTaskType> DailyTasks => [];

    /// <summary>The scene ends. Whatever hangs on one of its objects ends by itself, and what <see cref="Run"/> began; this is for what doesn't.</summary>
    public virtual void Leave() { }

    /// <summary>Does something beside the game until the scene ends, as looking once a minute whether there is news.</summary>
    /// <param name="realTime">Goes on while the game stands still.</param>
    protected Routine Run(IEnumerator<float> steps, bool realTime = false) => Routines.Run(steps, tag: this, realTime: realTime);

    // A hospital, in this order -------------------------------------------------------------------------------------------

    /// <summary>
    /// Land and walls stand, and nothing on them yet: the place for what every hospital has from its first day.
    /// </summary>
    /// <param name="save">Null for a site that nobody has moved into.</param>
    public virtual void Settle(AreaMapController map, Save? save)
    {
        if (map is HospitalAreasMapController hospital) Settle(hospital, save);
    }

    /// <summary>The same for what only the hospital's site has.</summary>
    public virtual void Settle(HospitalAreasMapController map, Save? save) { }

    /// <summary>
    /// Visitors see it: <see cref="Read"/> and <see cref="ReadLast"/> run for another player's hospital too, and once more on the way
    /// home. What belongs to the player instead, as goals and stocks, is read only with the player, and goes on during a visit.
    /// </summary>
    public virtual bool IsSeenByVisitors => false;

    /// <summary>Takes its texts out of the record, before rooms and machines are there.</summary>
    public virtual void Read(Arrival arrival) { }

    /// <summary>The same when rooms, machines and whoever is in them are back.</summary>
    public virtual void ReadLast(Arrival arrival) { }

    /// <summary>
    /// Writes what other players see of it without a visit, as that help is wanted. After a change call
    /// <see cref="PublicSaveManager.UpdatePublicSave"/>.
    /// </summary>
    /// <param name="card">The player's, as it was last written.</param>
    public virtual void WriteCard(PublicSaveModel card) { }

    /// <summary>
    /// What may call back a player who leaves now, and in how many seconds; asked at each parting. A few of all proposals come, the settings, the
    /// night and <see cref="ReminderPlace"/> decide which.
    /// </summary>
    public virtual IEnumerable<Reminder> Reminders => [];

    /// <summary>The program was paused, and the hospital catches up. Time away before a start comes with <see cref="Arrival.Away"/>.</summary>
    public virtual void EmulateTime(TimePassedObject away) { }

    /// <summary>The hospital is taken down, before a visit, on the way home, or for another record.</summary>
    public virtual void Clear() { }

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// What it writes: <c>[(RecordPart.VipHouse, save => save.VipHouse = house.SaveToString())]</c>. A feature that couldn't read its
    /// texts, or fails while writing, keeps what the record had.
    /// </summary>
    public virtual IEnumerable<(RecordPart Part, Action<Save> Write)> Writes => [];

    /// <summary>Writes what may change while another hospital is shown; the record is the player's own.</summary>
    public virtual void WriteOnVisit(Save save) { }
}

/// <summary>The places that are played in, each with a map and a screen of its own.</summary>
[Flags]
public enum Scenes
{
    Hospital = 1,
    Maternity = 2,
    /// <summary>Also those to come.</summary>
    All = ~0,
}

/// <summary>A hospital that is being built from its record.</summary>
/// <param name="Away">Since it was saved.</param>
/// <param name="IsVisit">It is another player's.</param>
/// <param name="IsReturn">The player comes home from a visit.</param>
public sealed record Arrival(Save Save, TimePassedObject Away, bool IsVisit = false, bool IsReturn = false)
{
    /// <summary>
    /// The player begins here, or moves in from another hospital of theirs: what belongs to the player is read anew, and whatever is known of the
    /// other one forgotten. On a visit and after it that goes on instead.
    /// </summary>
    public bool IsMoveIn => !IsVisit && !IsReturn;
}

/// <summary>The pieces of the record that features write, in this order.</summary>
public enum RecordPart
{
    Reception, PlaygroundLevel, Clock, Pharmacy, Garden, VipHouse, Playground, BubbleBoy, Tutorial, Achievements, Boosters, Cases, Vips, OtherPatients,
    EpidemicCentre, MaternityWard, Mothers, DailyQuests, GlobalEvent, TreatmentHelp, DailyDeal, LevelGoals, Treasure, Purchases, EventChests, Customisation,
    EmergencyIndicator, SignIndicator, PaintBadges, DailyRewards, Reputation, Gifts, Others,
}
