namespace Wendmoor.Social;

public enum AvatarFrame { Basic, InGameFriend, Facebook }

/// <summary>A player, as shown in lists such as rankings and the list of friends. Players are identified by their save id.</summary>
public interface IFollower : CacheManager.IGetPublicSave
{
    string? SaveID { get; set; }
    string? FacebookID { get; set; }

    /// <summary>The player's name on Facebook if it is known, otherwise usually the name of the hospital.</summary>
    string Name { get; set; }

    int Level { get; set; }

    /// <summary>When the player was last active, in seconds since 1970, or -1 if unknown.</summary>
    long LastActivity { get; set; }

    bool HasAnyHelpRequest { get; }
    bool HasPlantationHelpRequest { get; set; }
    bool HasEpidemyHelpRequest { get; set; }
    bool HasTreatmentHelpRequest { get; set; }

    /// <summary>The player's best recent prize, as described at <see cref="PublicSaveModel.BestWonItem"/>.</summary>
    string? Reward { get; set; }

    /// <summary>The name of the player's portrait.</summary>
    string Avatar { get; set; }

    bool IsFacebookConnected();

    /// <summary>Sets the player's public save, which provides most of their details from now on.</summary>
    void SetSave(PublicSaveModel save);

    PublicSaveModel? GetSave();

    AvatarFrame GetFrame();
}
