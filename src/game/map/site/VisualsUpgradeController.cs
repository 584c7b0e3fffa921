using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>A part of a building. Its look depends on the building's upgrade level.</summary>
public abstract class VisualController : Component
{
    public abstract void HideObject();
    public abstract void ShowObject();
    public abstract void SetObject(StillShape look);
}

/// <summary>A part of a building that consists of a single model. By default, this is the model on the same scene object.</summary>
public sealed class SpriteRendererVisualController : VisualController
{
    public StillModel? spriteRenderer { get; set; }

    protected override void OnCreated() => spriteRenderer ??= Get<StillModel>();

    public override void HideObject() => SetModelVisible(false);
    public override void ShowObject() => SetModelVisible(true);

    void SetModelVisible(bool isShown)
    {
        if (spriteRenderer.IsAlive()) spriteRenderer.Object.Active = isShown;
    }

    public override void SetObject(StillShape look)
    {
        if (spriteRenderer.IsAlive()) spriteRenderer.Shape = look;
    }
}

public readonly record struct VisualControllerSpritePair(VisualController visualController, StillShape spriteToSet);

/// <param name="visuals">The parts that are visible at this level, and how they look.</param>
public sealed record LevelVisualsController(params VisualControllerSpritePair[] visuals);

/// <summary>Gives a building the look of its upgrade level.</summary>
public sealed class VisualsUpgradeController : Component
{
    /// <summary>The look at each level, starting with level 0.</summary>
    public LevelVisualsController[] visualsPerLevel { get; init; } = [];

    /// <summary>Shows the look for a level. Does nothing if no look is defined for the level.</summary>
    public void SetLevel(int level)
    {
        if ((uint)level >= (uint)visualsPerLevel.Length) return;
        foreach (var levelVisuals in visualsPerLevel)
            foreach (var (part, _) in levelVisuals.visuals) part.HideObject();
        foreach (var (part, look) in visualsPerLevel[level].visuals)
        {
            part.SetObject(look);
            part.ShowObject();
        }
    }
}
