using System.Diagnostics;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Core;

/// <summary>
/// Gives access to the features and calls their methods. Usually, only the features of the current scene are called. If one of them fails, the
/// exception is usually only logged, so that the others are still called.
/// </summary>
public static class AllFeatures
{
    sealed class State
    {
        public Feature[] All = FeatureList.CreateAll();

        public Scenes CurrentScene = Scenes.Hospital;

        /// <summary>
        /// The features that have read their part of the save record. Only these may write to it. The others would overwrite data that they never
        /// read or couldn't read.
        /// </summary>
        public readonly HashSet<Feature> Loaded = [];

        /// <summary>The features whose <c>SetUpSite</c> method has failed, so that they aren't ready for the current site.</summary>
        public readonly HashSet<Feature> FailedSetup = [];

        public bool HasSceneEnded;
    }

    static readonly PerRun<State> state = new(static () => new());

    static Feature[] All => state.Value.All;

    static bool CanWrite(Feature feature) => state.Value.Loaded.Contains(feature) && !state.Value.FailedSetup.Contains(feature);

    /// <summary>Returns the feature of this type. Many callers use this in every step, so it doesn't allocate.</summary>
    public static T Get<T>() where T : Feature
    {
        foreach (var feature in All)
            if (feature is T match) return match;
        throw new InvalidOperationException($"{typeof(T).Name} has no line in {nameof(FeatureList)}.");
    }

    /// <summary>Returns the function that creates a building of this class; null if no feature has such a building.</summary>
    public static Func<SuperObject>? GetBuildingFactory(string className) =>
        Collect("could not list its buildings", static feature => feature.Buildings).Find(building => building.Class == className).Make;

    /// <summary>Returns everything that the features sell in the build drawer. This is read in the background, before the game has started.</summary>
    /// <param name="createFeatures">Creates separate instances of the features, because the game's own instances must not be used on a background
    /// thread.</param>
    /// <exception cref="InvalidDataException">Thrown if a feature fails to list what it sells. The game can't start without this list.</exception>
    public static List<ShopRoomInfo> GetDrawerItems(Func<Feature[]> createFeatures)
    {
        try { return [.. createFeatures().SelectMany(static feature => feature.DrawerItems)]; }
        catch (Exception exception) when (exception is not InvalidDataException)
        {
            var cause = exception.GetBaseException();
            var failingFrame = new StackTrace(cause, fNeedFileInfo: true).GetFrames()
                .FirstOrDefault(static frame => FindEnclosingFeature(frame.GetMethod()?.DeclaringType) is not null);
            throw new InvalidDataException($"""
                {FindEnclosingFeature(failingFrame?.GetMethod()?.DeclaringType)?.Name ?? "A feature"} fails while it is created or lists what it sells, {Path.GetFileName(failingFrame?.GetFileName())} line {failingFrame?.GetFileLineNumber()}: {cause.Message}
                At this point, neither the game nor its content has been loaded. Read numbers in {nameof(Feature.EnterScene)} or where they are used, not in a field: "int Cups => ..." instead of "int cups = ...".
                """, exception);
        }
    }

    // Returns the feature that a class belongs to. Lambdas and iterators are compiled into nested classes, so the outer classes are checked as well.
    static Type? FindEnclosingFeature(Type? type) => type is null || type.IsSubclassOf(typeof(Feature)) ? type : FindEnclosingFeature(type.DeclaringType);

    public static BaseRoomInfo? FindObjectTypeOutsideDrawer(string tag) =>
        All.SelectMany(static feature => feature.ObjectTypesOutsideDrawer).FirstOrDefault(type => type.Tag == tag);

    public static HashSet<DailyTask.DailyTaskType> DailyTasks => [.. Collect("could not list its daily tasks", static feature => feature.DailyTasks)];

    public static int GetNeededAmount(MedicineRef goods) => Collect<int>("could not say how many items it needs", feature => [feature.GetNeededAmount(goods)]).Sum();

    public static IEnumerable<(string Name, Action<BaseUIController> Open)> Screens => All.SelectMany(static feature => feature.Screens);
    public static IEnumerable<(string Name, Action<BaseUIController> Show)> GallerySamples => All.SelectMany(static feature => feature.GallerySamples);

    public static IEnumerable<Setting> Settings => Collect("could not list its settings", static feature => feature.Settings);

    public static IEnumerable<NeighbourActivity> NeighbourActivities => Collect("could not list what neighbours do", static feature => feature.NeighbourActivities);

    /// <summary>
    /// Called while the game is loading. Returns the remote settings of all features. If a scene has ended, new features are created first.
    /// </summary>
    public static List<(DecisionPoint Point, DecisionHandler Read)> GatherRemoteSettings()
    {
        RecreateAfterScene();
        // No playable scene is open yet, so ask the features of all scenes.
        state.Value.CurrentScene = Scenes.All;
        return Collect("could not list its remote settings", static feature => feature.RemoteSettings);
    }

    // The old features aren't replaced as soon as their scene ends, because that scene's objects may still use them while being destroyed.
    static void RecreateAfterScene()
    {
        if (!state.Value.HasSceneEnded) return;
        state.Value.All = FeatureList.CreateAll();
        state.Value.HasSceneEnded = false;
    }

    public static void EnterScene(SceneObject scene)
    {
        RecreateAfterScene();
        state.Value.CurrentScene = scene.Get<Base_ReferenceHolder>()?.Scene ?? Scenes.Hospital;
        scene.Add<SceneEndListener>();
        CallEach("could not enter the scene", feature => feature.EnterScene(scene));
    }

    public static void SetUpMainScreen(BaseUIController hub)
    {
        CallEach("could not be shown", feature => feature.SetUpMainScreen(hub));
        CallEach("could not add its commands for plays", static feature => feature.AddPlayCommands(PlayVocabulary.Current));
    }

    public static void SetUpSite(AreaMapController map, Save? save)
    {
        state.Value.FailedSetup.Clear();
        CallEach("could not be set up on the site", feature =>
        {
            state.Value.FailedSetup.Add(feature);
            feature.SetUpSite(map, save);
            state.Value.FailedSetup.Remove(feature);
        });
    }

    public static void Read(LoadContext context)
    {
        // A visit doesn't clear this set, because most of the player's own data isn't read again when they come home.
        if (context.IsFullLoad) state.Value.Loaded.Clear();
        Read(context, feature =>
        {
            feature.Read(context);
            if (context.IsFullLoad) state.Value.Loaded.Add(feature);
        });
    }

    public static void ReadAfterRooms(LoadContext context) => Read(context, feature => feature.ReadAfterRooms(context));

    static void Read(LoadContext context, Action<Feature> read) => CallEach("could not read its part of the record, which stays as it is", feature =>
    {
        if (!feature.IsSeenByVisitors && !context.IsFullLoad) return;
        try { read(feature); }
        catch
        {
            if (!context.IsVisit) state.Value.Loaded.Remove(feature);
            throw;
        }
    });

    public static List<Reminder> Reminders => Collect("could not list its reminders", static feature => feature.Reminders);

    public static void WritePublicSave(PublicSaveModel publicSave) => CallEach("could not write its part of the player's public save", feature => feature.WritePublicSave(publicSave));

    public static void EmulateTime(TimePassedObject timePassed) => CallEach("could not catch up", feature => feature.EmulateTime(timePassed));
    public static void LeaveHospital()
    {
        PlayerSession.EndHospitalSessions();
        CallEach("could not leave the hospital", static feature => feature.LeaveHospital());
    }

    public static void WriteDataChangedByVisits(Save save) => CallEach("could not write its part of the record, which stays as it was", feature =>
    {
        if (state.Value.Loaded.Contains(feature)) feature.WriteDataChangedByVisits(save);
    });

    public static void Write(Save save)
    {
        var writers = Collect("could not write its part of the record, which stays as it was", static feature => CanWrite(feature) ? feature.RecordWriters : [])
            .OrderBy(static writer => writer.Part);
        foreach (var (part, write) in writers)
        {
            try { write(save); }
            catch (Exception exception) when (exception is not (SaveErrorException or SaveImpossibleException) && !Content.MustEndProgram(exception))
            {
                Log.Error($"{part}: this part of the record could not be written, so it stays as it was", exception);
                AnalyticsController.instance.ReportException("save_catch", exception);
            }
        }
    }

    static List<T> Collect<T>(string failureMessage, Func<Feature, IEnumerable<T>> select)
    {
        var all = new List<T>();
        CallEach(failureMessage, feature => all.AddRange(select(feature)));
        return all;
    }

    static void CallEach(string failureMessage, Action<Feature> call)
    {
        foreach (var feature in All)
        {
            if ((feature.Scenes & state.Value.CurrentScene) == 0) continue;
            try { call(feature); }
            catch (Exception exception) when (exception is not (SaveErrorException or SaveImpossibleException or UnreadableRecordException)
                && !Content.MustEndProgram(exception))
            {
                Log.Error($"{feature.GetType().Name} {failureMessage}", exception);
            }
        }
    }

    sealed class SceneEndListener : Component
    {
        protected override void OnDestroyed()
        {
            PlayerSession.EndSceneSessions();
            foreach (var feature in All) Routines.StopTagged(feature);
            CallEach("could not leave the scene", static feature => feature.LeaveScene());
            state.Value.HasSceneEnded = true;
        }
    }
}
