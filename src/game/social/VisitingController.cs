namespace Wendmoor.Hospital;

/// <summary>What is known of a visit to another player's hospital.</summary>
public sealed class VisitingController
{
    static readonly PerRun<VisitingController> current = new(() => new());

    public static VisitingController Instance => current.Value;

    /// <summary>Another player's hospital is shown.</summary>
    public static bool Visiting => AreaMapController.Map is { VisitingMode: true };

    /// <summary>The player's own record, kept while another hospital is shown.</summary>
    public Save? LocalSave { get; set; }

    /// <summary>The way back into the own hospital has begun.</summary>
    public bool RestoringScheduled { get; set; }
}
