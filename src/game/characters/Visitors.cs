namespace Wendmoor.Characters;

/// <summary>Lets somebody come by now and then, so that the place is never deserted. They want nothing and are not saved.</summary>
public sealed class Visitors(CharacterCreator creator) : Component
{
    const int AtOnce = 7, OneInSoManyIsAKid = 6;

    int here;

    protected override void OnStarted() => Run(Come());

    IEnumerator<float> Come()
    {
        while (true)
        {
            yield return Routines.Seconds(BaseGameState.RandomFloat(2, 9));
            // With patients about there is life enough.
            if (here < AtOnce && BasePatientAI.patients.Count <= AtOnce && AreaMapController.Map is { Reconstructed: true }) Invite();
        }
    }

    void Invite()
    {
        var isKid = BaseGameState.RandomNumber(OneInSoManyIsAKid) == 0;
        var person = isKid ? creator.RandomKid() : creator.RandomPatient(male: BaseGameState.RandomNumber(2) == 0);
        here++;
        person.Add(new Visitor { isKid = isKid, Left = () => here-- })
            .Initialize(PeoplePlaces.Read().RandomStart(Game.Instance.gameState().GetHospitalLevel()));
    }
}

/// <summary>Comes in, has a look at a few places and goes home; some only pass by.</summary>
public sealed class Visitor : PersonWithStates
{
    const int OneInSoManyPassesBy = 4;

    public Action? Left { get; init; }

    public override void Initialize(Vector2i pos)
    {
        base.Initialize(pos);
        AI.State = BaseGameState.RandomNumber(OneInSoManyPassesBy) == 0 ? new GoingHome(this) : new GoingToLook(this, BaseGameState.RandomNumber(1, 4));
    }

    protected override void GeneralCharacterReset()
    {
        base.GeneralCharacterReset();
        Left?.Invoke();
    }

    sealed class GoingToLook(Visitor parent, int places) : BaseState<Visitor>(parent)
    {
        public override void OnEnter()
        {
            if (PlaceToSee() is { } place) parent.GoTo(place, PathType.GoHealingPath);
            else parent.AI.State = new GoingHome(parent);
        }

        // Rooms and decorations tell everybody what happens to them; a visitor only cares to have arrived.
        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.FinishedMoving) parent.AI.State = new Looking(parent, places - 1);
        }

        /// <summary>Somewhere in the halls, not in a room.</summary>
        static Vector2i? PlaceToSee()
        {
            if (AreaMapController.Map is not { } map || map.GetArea(HospitalArea.Clinic)?.avaiableAreas is not { Count: > 0 } land) return null;
            for (var attempt = 0; attempt < 20; attempt++)
            {
                var piece = land[BaseGameState.RandomNumber(land.Count)].rect;
                var tile = new Vector2i(piece.x + BaseGameState.RandomNumber(piece.xSize), piece.y + BaseGameState.RandomNumber(piece.ySize));
                if (map.Ground.CanBePassed(tile.x, tile.y, PathType.GoHealingPath)
                    && map.Ground.GetObject(tile.x, tile.y) is null && !map.isAnyPersonOnTile(tile)) return tile;
            }
            return null;
        }
    }

    sealed class Looking(Visitor parent, int placesLeft) : BaseState<Visitor>(parent)
    {
        float left = BaseGameState.RandomFloat(3, 9);

        public override void OnEnter()
        {
            parent.SetRandomStandAnimation();
            parent.SetCloud(CloudsManager.CloudState.notActive, CloudsManager.MessageType.wandering);
        }

        public override void OnExit() => parent.SetCloud(CloudsManager.CloudState.disabled);

        public override void OnUpdate()
        {
            left -= Engine.Current.Clock.Delta;
            if (left <= 0) parent.AI.State = placesLeft > 0 ? new GoingToLook(parent, placesLeft) : new GoingHome(parent);
        }
    }

    sealed class GoingHome(Visitor parent) : LeavingState<Visitor>(parent, rejoices: false, HomeOf(parent))
    {
        static Vector2i HomeOf(Visitor person)
        {
            var places = PeoplePlaces.Read().startingPoints;
            var home = places[BaseGameState.RandomNumber(places.Length)];
            // Whoever lives where it came from would vanish on the spot.
            return home != person.position ? home : places[(Array.IndexOf(places, home) + places.Length / 2) % places.Length];
        }
    }
}
