using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>The germ beside a patient's face. It pulses if the patient doesn't have it yet but may catch it from the patient in the other bed.</summary>
sealed class GermIcon(SceneObject parent) : Icon("Germ", parent)
{
    const float PulseInterval = 1;

    double nextPulseAt;

    public void Show(HospitalCharacterInfo? patient)
    {
        HospitalCharacterInfo? spreader = null;
        if (patient?.CanGetInfection() == true && patient.GetTimeTillInfection(out spreader) < 1) spreader = null;
        var germ = patient?.GetBacteria() ?? spreader?.GetBacteria();
        Active = germ is not null;
        if (germ is null) return;
        Art = MedicineIcons.Of(germ);
        if (spreader is null || Engine.Current.Clock.RealTime < nextPulseAt) return;
        nextPulseAt = Engine.Current.Clock.RealTime + PulseInterval;
        this.Animate(PulseInterval, t => Zoom = 1 + 0.16f * MathF.Sin(t * MathF.PI), channel: nameof(Zoom));
    }
}
