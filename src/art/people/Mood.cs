namespace Wendmoor.Art;

public enum Mood : byte { Well, Happy, Ill, Bored, Angry, Asleep }

/// <summary>What is wrong with a person, as far as it can be seen.</summary>
public enum Ailment : byte { None, Headache, Hiccups, Dizziness, Toothache, Rash, Cold, Sleepless, Vertigo, Earworm, Fever }
