namespace Wendmoor.Social;

/// <summary>Adds the hospital's information to the player's public save, which other players see, and updates it when the hospital is renamed.</summary>
public sealed class MainScene_PublicSaveManager : IPublicSaveManager
{
    public void Start() => NotificationCenter.Instance.NamedHospital.Notification += UpdateHospitalName;
    public void End() => NotificationCenter.Instance.NamedHospital.Notification -= UpdateHospitalName;

    public void Save(PublicSaveModel model, PublicSaveModel? cachedModel)
    {
        var player = GameState.Get();
        model.Name = player.HospitalName;
        model.TreatmentHelp = player.HasAnyTreatmentRoomHelpRequests;
        AllFeatures.WritePublicSave(model);
    }

    public bool CanSave() => !VisitingController.Visiting;
    public string? GetSaveID() => CognitoEntry.SaveID;

    static void UpdateHospitalName(HospitalNamedEventArgs args)
    {
        GameState.Get().HospitalName = args.Name;
        PublicSaveManager.Instance?.UpdatePublicSave();
    }
}
