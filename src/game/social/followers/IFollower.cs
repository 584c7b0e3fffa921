namespace Wendmoor.Social;

/// <summary>The kind of frame around the picture of another player.</summary>
public enum AvatarFrame { Basic, InGameFriend, Facebook }

/// <summary>Another player, in any list. Players are identified by their save id.</summary>
public interface IFollower : CacheManager.IGetPublicSave
{
    string? SaveID { get; set; }
    string? FacebookID { get; set; }

    /// <summary>The player's name on Facebook, or else the name of the hospital.</summary>
    string Name { get; set; }

    int Level { get; set; }

    /// <summary>When the player was last active, in seconds since 1970, or -1 if unknown.</summary>
    long LastActivity { get; set; }

    bool HasAnyHelpRequest { get; }
    bool HasPlantationHelpRequest { get; set; }
    bool HasEpidemyHelpRequest { get; set; }
    bool HasTreatmentHelpRequest { get; set; }

    /// <summary>The best recent prize, as shown on the card.</summary>
    string? Reward { get; set; }

    /// <summary>The name of the player's picture. Every player has one.</summary>
    string Avatar { get; set; }

    bool IsFacebookConnected();

    /// <summary>Binds the card that this player shows to others. From now on, their details come from it.</summary>
    void SetSave(PublicSaveModel save);

    PublicSaveModel? GetSave();

    AvatarFrame GetFrame();
}
