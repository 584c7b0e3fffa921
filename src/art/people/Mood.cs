namespace Wendmoor.Art;

/// <summary>How somebody feels, as face and bearing show it.</summary>
public enum Mood : byte { Well, Happy, Ill, Bored, Angry, Asleep }

/// <summary>What is wrong with somebody, as one sees it from afar.</summary>
public enum Ailment : byte { None, Headache, Hiccups, Dizziness, Toothache, Rash, Cold, Sleepless, Vertigo, Earworm, Fever }
