namespace Wendmoor.Core;

/// <summary>
/// The player: level and experience, currencies, medicines, stored objects and the small counters of other features.
/// Its behaviour stands beside this file, a file for each kind of belonging. Amounts change only through its operations,
/// which keep them within what a save may hold.
/// </summary>
public abstract partial class BaseGameState : Component
{
    /// <summary>Factors on what patients pay; 1 is no boost.</summary>
    public sealed class hospitalBoosters(float coinsPatientCard, float coinsDoctorPatient, float xpPatientCard, float xpDoctorPatient)
    {
        public float coinsPatientCard = coinsPatientCard, coinsDoctorPatient = coinsDoctorPatient;
        public float xpPatientCard = xpPatientCard, xpDoctorPatient = xpDoctorPatient;
    }

    /// <inheritdoc cref="hospitalBoosters"/>
    public sealed class MaternityBoosters(float coinsMaternity, float expMaternity)
    {
        public float coinsMaternity = coinsMaternity, expMaternity = expMaternity;
    }

    public delegate void onLvl();

    public hospitalBoosters HospitalBoosters { get; } = new(1, 1, 1, 1);

    /// <summary>Null until the player has given one.</summary>
    public string? HospitalName
    {
        get;
        set => field = value is not { Length: > 0 } ? null : Letters.First(value, Checkers.HospitalNameLimit);
    }

    /// <summary>Seconds of play.</summary>
    public double GameplayTimer { get; set; }

    /// <summary>The save format of the record that was loaded.</summary>
    public string? Version { get; set; }

    public LocalizationType LocalizationLang { get; set; }

    public string? GetHospitalName() => HospitalName;
    public float GetGameplayTimer() => (float)GameplayTimer;
    public hospitalBoosters GetHospitalBoosterSystem() => HospitalBoosters;
    public void ChangeLang(string lang) => LocalizationLang = Enum.Parse<LocalizationType>(lang);

    /// <summary>That of the scene that is being played.</summary>
    public static BaseGameState? Running => Shared.Running is { IsDestroyed: false } state ? state : null;

    protected override void OnCreated()
    {
        if (Running is null) { Shared.Running = this; return; }
        Log.Warning("Multiple instances of GameState were found!");
        Object.Destroy();
    }

    protected override void OnFrame() => GameplayTimer += Engine.Current.Clock.Delta;

    protected override void OnDestroyed()
    {
        Shared.OnLevelUp = null;
        // The scene may end before the celebration does, and the next one closes in another hospital.
        NotificationCenter.Instance.LevelReachedAndClosedNonLinear.Notification -= CheckExpDependantTutorial;
    }
}
