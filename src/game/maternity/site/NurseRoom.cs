using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Maternity;

/// <summary>The building where the nurses take their breaks. A tap on it opens a card with a list of all beds.</summary>
sealed class NurseRoom() : ExternalRoom(ExternalRoomType.NurseRoom, LockedFeature.NurseRoom)
{
    /// <summary>The text that is saved for this room. It never changes, because the room is open from the start.</summary>
    public const string SavedText = "enabled$0$1";

    protected override void OnClickEnabled()
    {
        if (TutorialStatus.Progress.CurrentStepTag != StepTag.maternity_labor_room_completed)
            BaseGameState.Display.Show(static hub => hub.Popup<MaternityNurseRoomCardController>().Open());
    }

    sealed record Nurse(NurseAnimations kind, SitePoint position, Rotation rotation);
    sealed record SitePoint(float x, float y);

    protected override void onInitEnabled()
    {
        if (Object.Parent is not { } site || site.Find("Nurses") is not null) return;
        var terrace = new SceneObject("Nurses", site);
        var nurses = SitePlaces.Read<Nurse[]>("nurses", SitePlaces.MaternityFile);
        for (var i = 0; i < nurses.Length; i++)
        {
            var nurseObject = new SceneObject("Nurse", terrace) { Position = new(nurses[i].position.x, 0, nurses[i].position.y) };
            new SceneObject("Seat", nurseObject).Add(new StillModel(MaternityGarden.GetNurseSeat(i)));
            nurseObject.Add(new NurseRoomNurse(nurses[i].kind, nurses[i].rotation, i)).StartAnimation();
        }
    }
}

enum NurseAnimations { Coffe = 0, NewsPaper = 1, Solitaire = 2, SitTalkBackLeft = 3 }

sealed class NurseRoomNurse(NurseAnimations animationType, Rotation rotation, int number) : Component
{
    const int ANIMATION_CHANGE_DELAY_MIN = 60, ANIMATION_CHANGE_DELAY_MAX = 240;

    Person animator = null!;
    Routine? animationRoutine;

    protected override void OnCreated()
    {
        var step = rotation.ToTileOffset();
        animator = Object.Add(new Person
        {
            Look = Wardrobe.GetLook(PersonGroup.Nurse, race: number % 3, gender: 1, head: number % 2, body: number + 1, legs: 0),
            Facing = new(step.x, step.y)
        });
    }

    public void StartAnimation()
    {
        animator.Play(animationType switch
        {
            NurseAnimations.Solitaire => AnimHash.Nurse_Solitaire,
            NurseAnimations.SitTalkBackLeft => AnimHash.Nurse_Sit_Talk_Back,
            _ => AnimHash.Nurse_Idle_Coach,
        });
        animationRoutine?.Stop();
        if (animationType is NurseAnimations.Coffe or NurseAnimations.NewsPaper) animationRoutine = StartRoutine(PlayAnimation());
    }

    IEnumerator<float> PlayAnimation()
    {
        while (true)
        {
            yield return Routines.Seconds(Engine.Current.VisualRandom.Between(ANIMATION_CHANGE_DELAY_MIN, ANIMATION_CHANGE_DELAY_MAX + 1));
            animator.Play(animationType == NurseAnimations.Coffe ? AnimHash.Nurse_Dring_Coffe : AnimHash.Nurse_Read_Magazine);
        }
    }
}
