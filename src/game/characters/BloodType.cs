namespace Wendmoor.Characters;

/// <summary>Positive and negative of 0, A, B and AB.</summary>
public enum BloodType { Op, Om, Ap, Am, Bp, Bm, ABp, ABm }
