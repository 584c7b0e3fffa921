namespace Wendmoor.Hospital;

/// <summary>The kinds of boxes in the texts of rewards, such as "bundle;||1@goodieBox".</summary>
public enum BundledRewardTypes { none, goodieBox, specialBox, premiumBox, awesomeBox, superAwesomeBox }
