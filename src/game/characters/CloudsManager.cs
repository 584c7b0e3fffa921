namespace Wendmoor.Characters;

/// <summary>What the people on the map have to say. Their states tell it through <see cref="BasePatientAI.SetCloud"/>.</summary>
public static class CloudsManager
{
    public enum CloudState
    {
        /// <summary>Says it now.</summary>
        active = 0,
        /// <summary>Would say something if asked.</summary>
        notActive = 1,
        /// <summary>Is busy.</summary>
        disabled = 2,
    }

    public enum MessageType { aDocQueue = 0, cDocQueue, wandering, decoration, inBed, cured, newRoomWait, patio, diagnosis, doctor, nurse, vipbed, vipcured }
}
