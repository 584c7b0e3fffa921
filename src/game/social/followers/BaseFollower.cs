namespace Wendmoor.Social;

/// <summary>A player in a list. Once their public save has been loaded, it provides most of their details.</summary>
public class BaseFollower : IFollower
{
    PublicSaveModel? save;
    string? saveID, facebookID, hospitalName, avatar, reward;
    int level;
    long lastActivity = -1;
    bool hasPlantationHelpRequest, hasEpidemyHelpRequest, hasTreatmentHelpRequest;

    public BaseFollower() { }
    public BaseFollower(string? saveID) => this.saveID = saveID;

    /// <summary>Raised when <see cref="SetSave"/> has replaced the player's public save. Some subclasses don't raise it.</summary>
    public event Action? OnDataChanged;

    public string? SaveID
    {
        get => save is null ? saveID : save.SaveID;
        set
        {
            saveID = value;
            if (save is not null) save.SaveID = value!;
        }
    }

    public string? FacebookID
    {
        get => save is null ? facebookID : save.FacebookID;
        set
        {
            facebookID = value;
            if (save is not null) save.FacebookID = value;
        }
    }

    public int Level
    {
        get => save?.Level ?? level;
        set
        {
            level = value;
            if (save is not null) save.Level = value;
        }
    }

    public long LastActivity
    {
        get => save?.lastActivity ?? lastActivity;
        set
        {
            lastActivity = value;
            if (save is not null) save.lastActivity = value;
        }
    }

    public bool HasPlantationHelpRequest
    {
        get => save?.PlantationHelp ?? hasPlantationHelpRequest;
        set
        {
            hasPlantationHelpRequest = value;
            if (save is not null) save.PlantationHelp = value;
        }
    }

    public bool HasEpidemyHelpRequest
    {
        get => save?.EpidemyHelp ?? hasEpidemyHelpRequest;
        set
        {
            hasEpidemyHelpRequest = value;
            if (save is not null) save.EpidemyHelp = value;
        }
    }

    public bool HasTreatmentHelpRequest
    {
        get => save?.TreatmentHelp ?? hasTreatmentHelpRequest;
        set
        {
            hasTreatmentHelpRequest = value;
            if (save is not null) save.TreatmentHelp = value;
        }
    }

    public string? Reward
    {
        get => save is null ? reward : save.BestWonItem;
        set
        {
            reward = value;
            if (save is not null) save.BestWonItem = value;
        }
    }

    public bool HasAnyHelpRequest => HasPlantationHelpRequest || HasTreatmentHelpRequest || HasEpidemyHelpRequest;

    /// <summary>The player's name on Facebook. If it is known, it is shown instead of the hospital's name.</summary>
    public string? FacebookLogin { get; set; }

    public virtual string Name
    {
        get => !string.IsNullOrEmpty(FacebookLogin) ? FacebookLogin : HospitalNames.GetDisplayName(save is null ? hospitalName : save.Name);
        set => FacebookLogin = value;
    }

    /// <summary>The hospital's name to use until the player's public save has been loaded.</summary>
    protected string? HospitalName { set => hospitalName = value; }

    public string Avatar { get => avatar ?? PlayerPortraits.GetPictureName(GetSaveID() ?? ""); set => avatar = value; }

    public bool IsFacebookConnected() => !string.IsNullOrEmpty(FacebookID);

    public virtual string? GetSaveID() => SaveID;
    public virtual PublicSaveModel? GetSave() => save;

    public virtual void SetSave(PublicSaveModel save)
    {
        SetSaveSilently(save);
        Listeners.Notify(OnDataChanged);
    }

    /// <summary>Sets the player's public save without raising <see cref="OnDataChanged"/>.</summary>
    protected void SetSaveSilently(PublicSaveModel save) => this.save = save;

    /// <summary>Returns the frame around the player's picture. By default, friends have the same frame as in the list of friends.</summary>
    public virtual AvatarFrame GetFrame() =>
        GetSaveID() is { } id && FriendsDataZipper.CheckIfPresent(id) && FriendsDataZipper.GetFriend(id) is var friend && friend != this ? friend.GetFrame()
            : AvatarFrame.Basic;
}

/// <summary>A player who is only known by their save id until their public save has been loaded.</summary>
public sealed class BaseUserModel(string saveID) : BaseFollower(saveID)
{
    public override string ToString() => GetSaveID() ?? "";
}

/// <summary>The old doctor, who is everybody's first friend and isn't a real player.</summary>
public sealed class DrWiseFriend : BaseFollower
{
    public const string WISE_SAVE = VisitingController.WiseSaveID;
    public const int WISE_LEVEL = 100;

    public DrWiseFriend() : base(WISE_SAVE) => Level = WISE_LEVEL;

    public override string Name { get => Texts.Get("FRIENDS_DR_WISE"); set { } }

    public override void SetSave(PublicSaveModel save) { }
}
