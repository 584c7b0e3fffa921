using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Events;
using Wendmoor.Platform.World;

namespace Wendmoor.Hospital;

/// <summary>
/// Shows small rising particles, such as coins and hearts, at rooms and machines where a booster or an economy event makes work more rewarding,
/// quicker or cheaper. It also ends the booster when its time is up.
/// </summary>
sealed class BoosterEffectManager : Component
{
    const float effectUpdateRate = 1;
    const int FirstLevelOfEvents = 9;

    sealed record Effect(string Name, Func<RotatableObject, bool> AppliesTo, ParticleStyle Style, Func<bool> IsActive);

    readonly Dictionary<(RotatableObject, string), Particles> activeParticles = [];
    float effectTimeElapsed;

    static readonly ParticleStyle Coins = CreateRisingStyle(ParticleShape.Coin, Palette.Gold, Palette.GoldLight),
        Stars = CreateRisingStyle(ParticleShape.Star, Palette.Violet, Palette.White),
        CoinsAndStars = CreateRisingStyle(ParticleShape.Star, Palette.Gold, Palette.Violet, Palette.White),
        Hearts = CreateRisingStyle(ParticleShape.Heart, Palette.Red, Palette.Pink), Wind = CreateRisingStyle(ParticleShape.Bubble, Palette.White, Palette.Sea);

    static ParticleStyle CreateRisingStyle(ParticleShape shape, params Colour[] colours) => new()
    {
        Shape = shape, ParticlesPerSecond = 1.3f, Lifetime = new(1.2f, 2), Speed = new(0.35f, 0.6f), Spread = 0.25f,
        SpawnRadius = 0.7f, Size = new(0.11f, 0.17f), EndSizeFactor = 0.6f, Colours = colours,
    };

    static readonly Effect[] effects =
    [
        new("Booster_DoubleCoins", IsBusyDoctorRoom, Coins,
            static () => IsBoosterActive(BoosterType.Coin, BoosterTarget.DoctorPatient) || IsEventActive(StandardEventKeys.coinsForDoctorRooms_FACTOR)),
        new("Booster_DoubleXP", IsBusyDoctorRoom, Stars,
            static () => IsBoosterActive(BoosterType.Exp, BoosterTarget.DoctorPatient) || IsEventActive(StandardEventKeys.expForDoctors_FACTOR)),
        new("Booster_Premium_Coins_XP", IsBusyDoctorRoom, CoinsAndStars, static () => IsBoosterActive(BoosterType.CoinAndExp, BoosterTarget.DoctorPatient)),
        new("Booster_SpeedUp_Doctor", IsBusyDoctorRoom, Wind, static () => IsEventActive(StandardEventKeys.doctorsWorkingTime_FACTOR)),
        new("Booster_DoubleCoins", IsOpenWard, Coins,
            static () => IsBoosterActive(BoosterType.Coin, BoosterTarget.PatientCard) || IsEventActive(StandardEventKeys.coinsForTreatmentRooms_FACTOR)),
        new("Booster_DoubleXP", IsOpenWard, Stars,
            static () => IsBoosterActive(BoosterType.Exp, BoosterTarget.PatientCard) || IsEventActive(StandardEventKeys.expForTreatmentRooms_FACTOR)),
        new("Booster_Premium_Coins_XP", IsOpenWard, CoinsAndStars, static () => IsBoosterActive(BoosterType.CoinAndExp, BoosterTarget.PatientCard)),
        new("Booster_Happy_Hour_Minute", IsBusyMachine, Hearts, static () => BoosterManager.Instance.NeedsNoIngredients),
        new("Booster_SpeedUp_Wind", IsBusyMachine, Wind, static () => IsEventActive(StandardEventKeys.medicineProductionTime_FACTOR)),
        new("Booster_SpeedUp", IsBusyDiagnosticRoom, Wind, static () => IsEventActive(StandardEventKeys.diagnosticStationsTime_FACTOR)),
        new("Booster_Positive", IsBusyDiagnosticRoom, Hearts, static () => IsEventActive(StandardEventKeys.costOfDiagnosis_FACTOR) && !IsDiagnosisFree),
        new("Booster_Free", IsBusyDiagnosticRoom, CoinsAndStars, static () => IsEventActive(StandardEventKeys.costOfDiagnosis_FACTOR) && IsDiagnosisFree),
    ];

    static bool IsBusyDoctorRoom(RotatableObject placedObject) => placedObject.info.infos.dummyType == BuildDummyType.DoctorRoom && IsAtWork(placedObject);
    static bool IsBusyMachine(RotatableObject placedObject) => placedObject.info.infos.dummyType == BuildDummyType.ProductionDevice && IsAtWork(placedObject);
    static bool IsBusyDiagnosticRoom(RotatableObject placedObject) =>
        placedObject.info.infos.dummyType == BuildDummyType.DiagnosticRoom && IsAtWork(placedObject);
    static bool IsOpenWard(RotatableObject placedObject) =>
        placedObject.info.infos.dummyType == BuildDummyType.Hospital2xRoom && placedObject.state == RotatableObject.State.working;
    static bool IsAtWork(RotatableObject placedObject) =>
        placedObject.state == RotatableObject.State.working && placedObject.MovingParts is { IsWorking: true };

    static bool IsBoosterActive(BoosterType type, BoosterTarget target) => BoosterManager.Instance.ActiveBooster is { } booster
        && booster.boosterType == type && (booster.boosterTarget == target || booster.boosterTarget == BoosterTarget.AllPatients);
    static bool IsEventActive(StandardEventKeys key) =>
        Game.Instance.gameState().GetHospitalLevel() >= FirstLevelOfEvents && StandardEventConfig.IsPartialDataIsActiveInEvent(key);
    static bool IsDiagnosisFree => StandardEventConfig.GetValueFromPartialEvent(StandardEventKeys.costOfDiagnosis_FACTOR, defaultValue: 1000) < 0.001f;

    protected override void OnEnabled() => BoosterManager.Instance.Changed += CheckEffects;
    protected override void OnDisabled() => BoosterManager.Instance.Changed -= CheckEffects;

    protected override void OnFrame()
    {
        effectTimeElapsed += Engine.Current.Clock.Delta;
        if (effectTimeElapsed < effectUpdateRate) return;
        effectTimeElapsed = 0;
        BoosterManager.Instance.EndExpiredBooster();
        CheckEffects();
    }

    void CheckEffects()
    {
        // The player's boosters and events have no effect on other players' hospitals.
        if (AreaMapController.Map is not { VisitingMode: false } map) return;
        var isAnyActive = false;
        foreach (var effect in effects)
        {
            if (!effect.IsActive()) continue;
            isAnyActive = true;
            foreach (var area in map.GetAreas().Values)
                foreach (var placedObject in area.rotatableObjects)
                    if (effect.AppliesTo(placedObject)) EnsureParticles(placedObject, effect);
        }
        if (!isAnyActive && activeParticles.Count == 0) return;
        foreach (var ((placedObject, name), particles) in activeParticles.ToArray())
        {
            if (placedObject.IsAlive() && particles.IsAlive()
                && Array.Exists(effects, effect => effect.Name == name && effect.IsActive() && effect.AppliesTo(placedObject)))
                continue;
            if (particles.IsAlive())
            {
                particles.DestroysObject = true;
                particles.Stop();
            }
            activeParticles.Remove((placedObject, name));
        }
    }

    void EnsureParticles(RotatableObject placedObject, Effect effect)
    {
        if (activeParticles.TryGetValue((placedObject, effect.Name), out var particles) && particles.IsAlive()) return;
        var middle = new Vector3(placedObject.HalfSize.x, 0.7f, placedObject.HalfSize.y);
        activeParticles[(placedObject, effect.Name)] = new SceneObject(effect.Name, placedObject.Object) { Position = middle }.Add(new Particles(effect.Style));
    }
}
