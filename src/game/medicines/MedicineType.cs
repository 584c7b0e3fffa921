namespace Wendmoor.Medicines;

/// <summary>The types of medicines. Saves contain them as numbers and by name, so neither their order nor their names may change.</summary>
public enum MedicineType
{
    BaseElixir, Syrop, NoseDrops, EyeDrops, Capsule, Pill, FizzyTab, InhaleMist, Shot, Extract,
    Drips, Jelly, Balm, AdvancedElixir, BasePlant, Special, Fake, Bacteria, Vitamins,
}

/// <summary>The building that a tool upgrades, if any. All and GlobalEvent are only used when a random tool is chosen.</summary>
public enum SpecialItemTarget { None, Storage, Tank, All, GlobalEvent }

public enum DiseaseType
{
    Head, Brain, Nose, Lips, Throat, Skin, Hand, Heart, Tummy, Bone, Foot, Ear, Eye, Lungs, Kidneys,
    None, Empty, Bacteria, VitaminDeficiency,
}

/// <summary>Decides which achievement the harvest of a garden plant counts towards.</summary>
public enum LifeKingdom { Plant, Fungi }
