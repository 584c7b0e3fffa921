namespace Wendmoor.Hospital;

/// <summary>The kinds of boxes, each with its own contents.</summary>
public enum BundledRewardTypes { none, goodieBox, specialBox, premiumBox, awesomeBox, superAwesomeBox }
