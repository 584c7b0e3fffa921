namespace Wendmoor.Progress;

/// <summary>Tells the achievements about events that count towards them, such as cures. Events during a visit to another hospital are ignored.</summary>
public sealed class AchievementNotificationCenter
{
    static readonly PerRun<AchievementNotificationCenter> current = new(() => new());

    public static AchievementNotificationCenter Instance => current.Value;

    public readonly Notifier<AchievementProgressEventArgs> CureProduced = new();
    public readonly Notifier<AchievementProgressEventArgs> PatientInClinicCured = new();
    public readonly Notifier<AchievementProgressEventArgs> CoinsMadeOutOfPharmacySales = new();
    public readonly Notifier<AchievementProgressEventArgs> CoinsMadeByCuringClinicPatients = new();
    public readonly Notifier<AchievementProgressEventArgs> PatientDiagnosed = new();
    public readonly Notifier<AchievementProgressEventArgs> KidCured = new();
    public readonly Notifier<AchievementVIPInfoEventArgs> VIPArrived = new();
    public readonly Notifier<AchievementVIPInfoEventArgs> VIPCured = new();
    public readonly Notifier<AchievementProgressEventArgs> CureLabBuilt = new();
    public readonly Notifier<AchievementProgressEventArgs> TrailerWatched = new();
    public readonly Notifier<TimedAchievementProgressEventArgs> ElixirCollected = new();
    public readonly Notifier<TimedAchievementProgressEventArgs> TreatmentCenterPatientCured = new();
    public readonly Notifier<AchievementProgressEventArgs> PanaceaCollectorUpgraded = new();
    public readonly Notifier<AchievementProgressEventArgs> AdPlaced = new();
    public readonly Notifier<AchievementProgressEventArgs> ClinicRoomBuilt = new();
    public readonly Notifier<AchievementProgressEventArgs> CoinsInvestedInDecorating = new();
    public readonly Notifier<AchievementProgressEventArgs> MedicalPlantsPicked = new();
    public readonly Notifier<AchievementProgressEventArgs> MedicalFungiPicked = new();
    public readonly Notifier<AchievementProgressEventArgs> HospitalExpanded = new();
    public readonly Notifier<TimedAchievementProgressEventArgs> BubblePopped = new();
    public readonly Notifier<AchievementProgressEventArgs> NoYouDont = new();

    internal void Handle(ProgressEvent progressEvent)
    {
        switch (progressEvent)
        {
            case PatientCuredInBed { Patient: var patient }:
                TreatmentCenterPatientCured.Invoke(TimedAchievementProgressEventArgs.CreateForNow(amount: 1));
                if (patient.HasBacteria) NoYouDont.Invoke(new(amount: 1));
                break;
            case PatientRewardCollected { Coins: var coins }:
                CoinsMadeByCuringClinicPatients.Invoke(new(coins));
                PatientInClinicCured.Invoke(new(amount: 1));
                break;
            case ChildRewardCollected: KidCured.Invoke(new(amount: 1)); break;
            case PatientDiagnosed { IsPaid: true }: PatientDiagnosed.Invoke(new(amount: 1)); break;
            case ProductCollected { Product.type: MedicineType.BaseElixir }:
                ElixirCollected.Invoke(TimedAchievementProgressEventArgs.CreateForNow(amount: 1)); break;
            case ProductCollected { Amount: var amount }: CureProduced.Invoke(new(amount)); break;
            case GoodsSold { Coins: var coins }: CoinsMadeOutOfPharmacySales.Invoke(new(coins)); break;
            case AreaExpanded: HospitalExpanded.Invoke(new(amount: 1)); break;
        }
    }

    public static void UnsuscribeAllNotification() => current.Set(new());

    public sealed class Notifier<T>() : ProgressNotifier<T>(countsWhileVisiting: false) where T : BaseNotificationEventArgs
    {
        public event Action? AchieveUpdate;

        public void InvokeUpdate()
        {
            if (!VisitingController.Visiting) Listeners.Notify(AchieveUpdate);
        }
    }
}

public sealed class AchievementProgressEventArgs(int amount, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly int amount = amount;
}

/// <param name="occurred">Seconds since 1970 in local time.</param>
public sealed class TimedAchievementProgressEventArgs(int amount, int occurred, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly int amount = amount;
    public readonly int occurred = occurred;

    public static TimedAchievementProgressEventArgs CreateForNow(int amount) =>
        new(amount, (int)Math.Round((ServerTime.time.GetServerTime() - DateTime.UnixEpoch).TotalSeconds));
}

public sealed class AchievementVIPInfoEventArgs(BaseCharacterInfo info, int occurred, string? message = null) : BaseNotificationEventArgs(message)
{
    public readonly BaseCharacterInfo info = info;
    public readonly int occurred = occurred;
}
