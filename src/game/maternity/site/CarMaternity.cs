using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Maternity;

/// <summary>The nurses' car, which sounds its alarm if it is tapped too often.</summary>
sealed class CarMaternity : SuperObject
{
    const int TapsBeforeAlarm = 5, CarAlarmSoundID = 107;
    const float CoolDown = 5;

    static readonly ParticleStyle AlarmParticles = ParticleEffects.Bubbles with { IsInFront = true };

    int tapCount;
    SceneObject? alarm;
    SceneObject lights = null!;

    protected override void OnStarted()
    {
        // The model of the car has been turned, so its lights have to be turned as well.
        lights = new SceneObject("Lights", Object) { Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2) };
        lights.Add(new MovingShapeModel(MaternityEffects.NursesCarHeadlights));
    }

    protected override void OnDestroyed() => SoundsController.Instance.StopAnySound(CarAlarmSoundID);

    protected override void OnClick()
    {
        SoundsController.Instance.PlayCarChirp();
        tapCount++;
        if (tapCount < TapsBeforeAlarm) return;
        if (tapCount > TapsBeforeAlarm) lights.Active = false;
        if (!alarm.IsAlive())
        {
            alarm = new SceneObject("Alarm", Object) { Position = new(0, 0.9f, 0) };
            alarm.Add(new Particles(AlarmParticles));
            BaseGameState.Display.ShowMessage(Texts.Get("MATERNITY/DUCK"));
        }
        SoundsController.Instance.PlayCarAlarm();
        StartRoutine(ResetAfterCooldown());
    }

    IEnumerator<float> ResetAfterCooldown()
    {
        yield return Routines.Seconds(CoolDown);
        tapCount = 0;
        lights.Active = true;
        if (alarm.IsAlive()) alarm.Destroy();
        SoundsController.Instance.StopAnySound(CarAlarmSoundID);
    }
}
