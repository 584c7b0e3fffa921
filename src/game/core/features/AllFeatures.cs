using System.Diagnostics;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Core;

/// <summary>
/// Gives access to the features, and passes calls on to those of the current scene. Most exceptions in a feature are only logged, so that the
/// others are still called.
/// </summary>
public static class AllFeatures
{
    sealed class State
    {
        public Feature[] All = Features.Make();

        public Scenes Here = Scenes.Hospital;

        /// <summary>
        /// The features that have read their part of the save record. Only these may write to it. The others would overwrite data that they never
        /// read or couldn't read.
        /// </summary>
        public readonly HashSet<Feature> HaveRead = [];

        /// <summary>The features whose <c>Settle</c> method has failed, so that they aren't ready for the current site.</summary>
        public readonly HashSet<Feature> Unsettled = [];

        public bool HasLeft;
    }

    static readonly PerRun<State> state = new(static () => new());

    static Feature[] All => state.Value.All;

    static bool MayWrite(Feature feature) => state.Value.HaveRead.Contains(feature) && !state.Value.Unsettled.Contains(feature);

    /// <summary>Returns the feature of this type. Many callers use this in every step, so it doesn't allocate.</summary>
    public static T Of<T>() where T : Feature
    {
        foreach (var feature in All)
            if (feature is T wanted) return wanted;
        throw new InvalidOperationException($"{typeof(T).Name} has no line in {nameof(Features)}.");
    }

    /// <summary>Returns the function that creates a building of this class; null if no feature has such a building.</summary>
    public static Func<SuperObject>? Building(string className) =>
        Gather("could not list its buildings", static feature => feature.Buildings).Find(building => building.Class == className).Make;

    /// <summary>Returns everything that the features sell. This is read in the background, before the game has started.</summary>
    /// <param name="make">Creates separate instances of the features, because the game's own instances must not be used on a background thread.</param>
    /// <exception cref="InvalidDataException">Thrown if a feature fails to list what it sells. The game can't start without this list.</exception>
    public static List<ShopRoomInfo> ForSale(Func<Feature[]> make)
    {
        try { return [.. make().SelectMany(static feature => feature.ForSale)]; }
        catch (Exception problem) when (problem is not InvalidDataException)
        {
            var cause = problem.GetBaseException();
            var place = new StackTrace(cause, fNeedFileInfo: true).GetFrames()
                .FirstOrDefault(static frame => FeatureAround(frame.GetMethod()?.DeclaringType) is not null);
            throw new InvalidDataException($"""
                {FeatureAround(place?.GetMethod()?.DeclaringType)?.Name ?? "A feature"} fails while it is created or lists what it sells, {Path.GetFileName(place?.GetFileName())} line {place?.GetFileLineNumber()}: {cause.Message}
                At this point, neither the game nor its content has been loaded. Read numbers in {nameof(Feature.Enter)} or where they are used, not in a field: "int Cups => ..." instead of "int cups = ...".
                """, problem);
        }
    }

    // Returns the feature that a class belongs to. Lambdas and iterators are compiled into nested classes, so the outer classes are checked as well.
    static Type? FeatureAround(Type? type) => type is null || type.IsSubclassOf(typeof(Feature)) ? type : FeatureAround(type.DeclaringType);

    public static BaseRoomInfo? TypeOf(string tag) => All.SelectMany(static feature => feature.Types).FirstOrDefault(type => type.Tag == tag);

    public static HashSet<DailyTask.DailyTaskType> DailyTasks => [.. Gather("could not list its daily tasks", static feature => feature.DailyTasks)];

    public static int WantedOf(MedicineRef goods) => Gather<int>("could not say how many items it needs", feature => [feature.WantedOf(goods)]).Sum();

    public static IEnumerable<(string Name, Action<BaseUIController> Open)> Screens => All.SelectMany(static feature => feature.Screens);
    public static IEnumerable<(string Name, Action<BaseUIController> Show)> Sights => All.SelectMany(static feature => feature.Sights);

    public static IEnumerable<Setting> Settings => Gather("could not list its settings", static feature => feature.Settings);

    public static IEnumerable<Habit> Habits => Gather("could not list its habits", static feature => feature.Habits);

    /// <summary>Called while the game is loading. Prepares new features if a scene has ended, and returns their remote settings.</summary>
    public static List<(DecisionPoint Point, DecisionHandler Read)> GatherRemoteSettings()
    {
        Renew();
        // No playable scene is open yet, so ask the features of all scenes.
        state.Value.Here = Scenes.All;
        return Gather("could not list its remote settings", static feature => feature.RemoteSettings);
    }

    // The old features are kept until the next scene begins, because objects of the old scene may still use them while they are being destroyed.
    static void Renew()
    {
        if (state.Value.HasLeft) (state.Value.All, state.Value.HasLeft) = (Features.Make(), false);
    }

    public static void Enter(SceneObject scene)
    {
        Renew();
        state.Value.Here = scene.Get<Base_ReferenceHolder>()?.Scene ?? Scenes.Hospital;
        scene.Add<Departure>();
        Each("could not enter the scene", feature => feature.Enter(scene));
    }

    public static void Show(BaseUIController hub)
    {
        Each("could not be shown", feature => feature.Show(hub));
        Each("could not add its commands for plays", static feature => feature.Teach(PlayVocabulary.Current));
    }

    public static void Settle(AreaMapController map, Save? save)
    {
        state.Value.Unsettled.Clear();
        Each("could not be set up on the site", feature =>
        {
            state.Value.Unsettled.Add(feature);
            feature.Settle(map, save);
            state.Value.Unsettled.Remove(feature);
        });
    }

    public static void Read(Arrival arrival)
    {
        // A visit doesn't clear this set, because most of the player's own data isn't read again when they come home.
        if (arrival.IsMoveIn) state.Value.HaveRead.Clear();
        Read(arrival, feature =>
        {
            feature.Read(arrival);
            if (arrival.IsMoveIn) state.Value.HaveRead.Add(feature);
        });
    }

    public static void ReadLast(Arrival arrival) => Read(arrival, feature => feature.ReadLast(arrival));

    static void Read(Arrival arrival, Action<Feature> read) => Each("could not read its part of the record, which stays as it is", feature =>
    {
        if (!feature.IsSeenByVisitors && !arrival.IsMoveIn) return;
        try { read(feature); }
        catch
        {
            if (!arrival.IsVisit) state.Value.HaveRead.Remove(feature);
            throw;
        }
    });

    public static List<Reminder> Reminders => Gather("could not list its reminders", static feature => feature.Reminders);

    public static void WriteCard(PublicSaveModel card) => Each("could not write its part of the player's card", feature => feature.WriteCard(card));

    public static void EmulateTime(TimePassedObject away) => Each("could not catch up", feature => feature.EmulateTime(away));
    public static void Clear()
    {
        Stay.EndHospital();
        Each("could not leave the hospital", static feature => feature.Clear());
    }

    public static void WriteOnVisit(Save save) => Each("could not write its part of the record, which stays as it was", feature =>
    {
        if (state.Value.HaveRead.Contains(feature)) feature.WriteOnVisit(save);
    });

    public static void Write(Save save)
    {
        var texts = Gather("could not write its part of the record, which stays as it was", static feature => MayWrite(feature) ? feature.Writes : [])
            .OrderBy(static text => text.Part);
        foreach (var (part, write) in texts)
        {
            try { write(save); }
            catch (Exception problem) when (problem is not (SaveErrorException or SaveImpossibleException) && !Content.Stops(problem))
            {
                Log.Error($"{part}: this part of the record could not be written, so it stays as it was", problem);
                AnalyticsController.instance.ReportException("save_catch", problem);
            }
        }
    }

    static List<T> Gather<T>(string failure, Func<Feature, IEnumerable<T>> of)
    {
        var all = new List<T>();
        Each(failure, feature => all.AddRange(of(feature)));
        return all;
    }

    static void Each(string failure, Action<Feature> tell)
    {
        foreach (var feature in All)
        {
            if ((feature.Scenes & state.Value.Here) == 0) continue;
            try { tell(feature); }
            catch (Exception problem) when (problem is not (SaveErrorException or SaveImpossibleException or UnreadableRecordException)
                && !Content.Stops(problem))
            {
                Log.Error($"{feature.GetType().Name} {failure}", problem);
            }
        }
    }

    sealed class Departure : Component
    {
        protected override void OnDestroyed()
        {
            Stay.EndScene();
            foreach (var feature in All) Routines.StopTagged(feature);
            Each("could not leave the scene", static feature => feature.Leave());
            state.Value.HasLeft = true;
        }
    }
}
