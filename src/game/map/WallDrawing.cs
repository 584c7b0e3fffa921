using Wendmoor.IsoEngine;

namespace Wendmoor.Map;

/// <summary>Shows the walls of a level.</summary>
public sealed class WallDrawing(HospitalAreasLevelController level) : Component
{
    public HospitalAreasLevelController Level => level;
}
