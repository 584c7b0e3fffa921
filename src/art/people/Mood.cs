namespace Wendmoor.Art;

public enum Mood : byte { Well, Happy, Ill, Bored, Angry, Asleep }

/// <summary>What is visibly wrong with a person.</summary>
public enum Ailment : byte { None, Headache, Hiccups, Dizziness, Toothache, Rash, Cold, Sleepless, Vertigo, Earworm, Fever }
