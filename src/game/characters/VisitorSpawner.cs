namespace Wendmoor.Characters;

/// <summary>Brings in a visitor now and then, so that the building doesn't look deserted. Visitors don't see a doctor, and they aren't saved.</summary>
public sealed class VisitorSpawner(CharacterCreator creator) : Component
{
    const int MaxVisitors = 7, VisitorsPerKid = 6;

    int visitorCount;

    protected override void OnStarted() => StartRoutine(SpawnVisitors());

    IEnumerator<float> SpawnVisitors()
    {
        while (true)
        {
            yield return Routines.Seconds(BaseGameState.RandomFloat(2, 9));
            // Patients count as well, because visitors are only there to make the hospital look busy.
            if (visitorCount < MaxVisitors && BasePatientAI.patients.Count <= MaxVisitors && AreaMapController.Map is { Reconstructed: true }) SpawnVisitor();
        }
    }

    void SpawnVisitor()
    {
        var isKid = BaseGameState.RandomNumber(VisitorsPerKid) == 0;
        var person = isKid ? creator.RandomKid() : creator.RandomPatient(male: BaseGameState.RandomNumber(2) == 0);
        visitorCount++;
        person.Add(new Visitor { isKid = isKid, Departed = () => visitorCount-- })
            .Initialize(PeoplePlaces.Read().GetRandomStartingPoint(Game.Instance.gameState().GetHospitalLevel()));
    }
}

/// <summary>A visitor who comes in, looks around and goes home, or only passes by.</summary>
public sealed class Visitor : PersonWithStates
{
    const int VisitorsPerPasserBy = 4;

    public Action? Departed { get; init; }

    public override void Initialize(Vector2i pos)
    {
        base.Initialize(pos);
        AI.State = BaseGameState.RandomNumber(VisitorsPerPasserBy) == 0 ? new GoingHome(this) : new GoingToLook(this, BaseGameState.RandomNumber(1, 4));
    }

    protected override void GeneralCharacterReset()
    {
        base.GeneralCharacterReset();
        Departed?.Invoke();
    }

    sealed class GoingToLook(Visitor parent, int placesLeft) : BaseState<Visitor>(parent)
    {
        public override void OnEnter()
        {
            if (FindTileToVisit() is { } tile) parent.GoTo(tile, PathType.GoHealingPath);
            else parent.AI.State = new GoingHome(parent);
        }

        // Everybody is notified of changes to rooms and decorations, but a visitor who is walking only reacts to the end of the walk.
        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.FinishedMoving) parent.AI.State = new Looking(parent, placesLeft - 1);
        }

        /// <summary>Returns a free tile of the clinic, outside its rooms; null if none was found.</summary>
        static Vector2i? FindTileToVisit()
        {
            if (AreaMapController.Map is not { } map || map.GetArea(HospitalArea.Clinic)?.avaiableAreas is not { Count: > 0 } land) return null;
            for (var attempt = 0; attempt < 20; attempt++)
            {
                var piece = land[BaseGameState.RandomNumber(land.Count)].rect;
                var tile = new Vector2i(piece.x + BaseGameState.RandomNumber(piece.xSize), piece.y + BaseGameState.RandomNumber(piece.ySize));
                if (map.Ground.CanStandOn(tile, PathType.GoHealingPath) && !map.isAnyPersonOnTile(tile)) return tile;
            }
            return null;
        }
    }

    sealed class Looking(Visitor parent, int placesLeft) : BaseState<Visitor>(parent)
    {
        float timeLeft = BaseGameState.RandomFloat(3, 9);

        public override void OnEnter()
        {
            // Something may have been put down here since the visitor set out.
            parent.LeaveBlockedTile(PathType.GoHealingPath);
            parent.SetRandomStandAnimation();
            parent.SetSpeechBubble(CloudsManager.CloudState.notActive, CloudsManager.MessageType.wandering);
        }

        public override void OnExit() => parent.SetSpeechBubble(CloudsManager.CloudState.disabled);

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.OfficeAnchored) parent.LeaveBlockedTile(PathType.GoHealingPath);
        }

        public override void OnUpdate()
        {
            timeLeft -= Engine.Current.Clock.Delta;
            if (timeLeft <= 0) parent.AI.State = placesLeft > 0 ? new GoingToLook(parent, placesLeft) : new GoingHome(parent);
        }
    }

    sealed class GoingHome(Visitor parent) : LeavingState<Visitor>(parent, shouldCheer: false, ChooseExit(parent))
    {
        static Vector2i ChooseExit(Visitor person)
        {
            var places = PeoplePlaces.Read().startingPoints;
            var exit = places[BaseGameState.RandomNumber(places.Length)];
            // A visitor who is already standing at the chosen exit would vanish on the spot, so another exit is chosen.
            return exit != person.position ? exit : places[(Array.IndexOf(places, exit) + places.Length / 2) % places.Length];
        }
    }
}
