namespace Wendmoor.Core;

/// <summary>
/// The player's state: level and experience, currencies, medicines, stored objects and the small counters of other features. Each kind of data
/// has its own file beside this one. Use the methods to change amounts, because they prevent values that can't be saved.
/// </summary>
public abstract partial class BaseGameState : Component
{
    /// <summary>A copy of the active booster's factors for coins and experience. Changing the copy doesn't change any rewards.</summary>
    public sealed class hospitalBoosters(float coinsPatientCard, float coinsDoctorPatient, float xpPatientCard, float xpDoctorPatient)
    {
        public float coinsPatientCard = coinsPatientCard, coinsDoctorPatient = coinsDoctorPatient;
        public float xpPatientCard = xpPatientCard, xpDoctorPatient = xpDoctorPatient;
    }

    public sealed class MaternityBoosters(float coinsMaternity, float expMaternity)
    {
        public float coinsMaternity = coinsMaternity, expMaternity = expMaternity;
    }

    public delegate void onLvl();

    public hospitalBoosters HospitalBoosters { get; } = new(coinsPatientCard: 1, coinsDoctorPatient: 1, xpPatientCard: 1, xpDoctorPatient: 1);

    /// <summary>The hospital's name; null or <see cref="HospitalNames.Default"/> if it has no name of its own.</summary>
    public string? HospitalName
    {
        get;
        set => field = value is not { Length: > 0 } ? null : Graphemes.TakeFirst(value, Checkers.HospitalNameLimit);
    }

    /// <summary>The playing time, in seconds.</summary>
    public double GameplayTimer { get; set; }

    /// <summary>The loaded record's save format version.</summary>
    public string? Version { get; set; }

    public LocalizationType LocalizationLang { get; set; }

    public string? GetHospitalName() => HospitalName;
    public float GetGameplayTimer() => (float)GameplayTimer;
    public hospitalBoosters GetHospitalBoosterSystem() => HospitalBoosters;
    public void ChangeLang(string lang) => LocalizationLang = Enum.Parse<LocalizationType>(lang);

    /// <summary>The player's state in the current scene; null if there is none.</summary>
    public static BaseGameState? Current => Shared.CurrentGameState is { IsDestroyed: false } state ? state : null;

    protected override void OnCreated()
    {
        if (Current is null) { Shared.CurrentGameState = this; return; }
        Log.Warning("Multiple instances of GameState were found!");
        Object.Destroy();
    }

    protected override void OnFrame() => GameplayTimer += Engine.Current.Clock.Delta;

    protected override void OnDestroyed()
    {
        Shared.OnLevelUp = null;
        // This handler may still be waiting for a celebration, but it must not react to one in the next scene.
        NotificationCenter.Instance.LevelReachedAndClosedNonLinear.Notification -= CheckExpDependantTutorial;
    }
}
