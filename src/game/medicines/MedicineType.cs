namespace Wendmoor.Medicines;

/// <summary>The types of medicines. Saves contain them as numbers and by name, so neither their order nor their names may change.</summary>
public enum MedicineType
{
    BaseElixir, Syrop, NoseDrops, EyeDrops, Capsule, Pill, FizzyTab, InhaleMist, Shot, Extract,
    Drips, Jelly, Balm, AdvancedElixir, BasePlant, Special, Fake, Bacteria, Vitamins,
}

/// <summary>The storage that a tool upgrades, or the kind of tool to choose at random.</summary>
public enum SpecialItemTarget { None, Storage, Tank, All, GlobalEvent }

public enum DiseaseType
{
    Head, Brain, Nose, Lips, Throat, Skin, Hand, Heart, Tummy, Bone, Foot, Ear, Eye, Lungs, Kidneys,
    None, Empty, Bacteria, VitaminDeficiency,
}

/// <summary>Decides which achievement the harvest of a garden plant counts towards.</summary>
public enum LifeKingdom { Plant, Fungi }
