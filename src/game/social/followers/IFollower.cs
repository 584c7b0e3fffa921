namespace Wendmoor.Social;

/// <summary>What stands around the picture of another player.</summary>
public enum AvatarFrame { Basic, InGameFriend, Facebook }

/// <summary>Another player, in whatever list they stand. Everybody is known by their save id.</summary>
public interface IFollower : CacheManager.IGetPublicSave
{
    string? SaveID { get; set; }
    string? FacebookID { get; set; }

    /// <summary>The player's name at Facebook, or else the hospital's.</summary>
    string Name { get; set; }

    int Level { get; set; }

    /// <summary>Seconds since 1970; -1 while nothing is known of it.</summary>
    long LastActivity { get; set; }

    bool HasAnyHelpRequest { get; }
    bool HasPlantationHelpRequest { get; set; }
    bool HasEpidemyHelpRequest { get; set; }
    bool HasTreatmentHelpRequest { get; set; }

    /// <summary>The best prize won lately, as the card tells it.</summary>
    string? Reward { get; set; }

    /// <summary>The name of a picture; there always is one.</summary>
    string Avatar { get; set; }

    bool IsFacebookConnected();

    /// <summary>Binds the card that this player shows to others: from now on it tells who they are.</summary>
    void SetSave(PublicSaveModel save);

    PublicSaveModel? GetSave();

    AvatarFrame GetFrame();
}
