namespace Wendmoor.Hospital;

/// <summary>A box with contents of its own.</summary>
public enum BundledRewardTypes { none, goodieBox, specialBox, premiumBox, awesomeBox, superAwesomeBox }
