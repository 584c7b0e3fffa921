using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Boxes;

/// <summary>The depot where the courier leaves the boxes. From time to time, a box hops.</summary>
sealed class Depot(Action onBoxClicked) : Component
{
    readonly Vector2i[] slots = SitePlaces.Read<Vector2i[]>("casesDepotSlots");

    /// <summary>The place that the camera shows when boxes are on their way.</summary>
    public Vector3 CameraTarget => new(slots[0].x + 0.5f, 0, slots[0].y + 1);

    public void ShowBoxes(IReadOnlyList<int> tiers)
    {
        while (Object.Children.Count > 0) Object.Children[^1].Destroy();
        for (var i = 0; i < Math.Min(tiers.Count, slots.Length); i++)
        {
            var box = new SceneObject($"Box {i + 1}", Object) { Position = new Vector3(slots[i].x, 0, slots[i].y) };
            box.Add(new StillModel(PrizeBoxModels.Get(tiers[i])));
            box.Add(new BoxCollider { Size = new Vector3(0.9f, 0.8f, 0.9f), Centre = new Vector3(0, 0.4f, 0) });
            box.Add(new CaseClicker(onBoxClicked) { HasSign = i == 0 });
            box.Add<SpecialObjectController>();
            box.Add(new DepotCaseController());
        }
    }

    sealed class CaseClicker(Action onBoxClicked) : SuperObjectWithVisiting
    {
        Button? sign;

        /// <summary>Whether an icon is shown above the box in the player's own hospital.</summary>
        public bool HasSign { get; init; }

        protected override void OnStarted()
        {
            if (HasSign && !visitingMode) sign = CreateSignButton("Box sign", Theme.Orange, Icons.Gift, new Vector3(0, 1.1f, 0), 38);
        }

        protected override void OnDestroyed() => sign?.Destroy();

        protected override void OnClick() => onBoxClicked();
    }

    sealed class DepotCaseController : Component
    {
        protected override void OnStarted() => StartRoutine(HopRepeatedly());

        IEnumerator<float> HopRepeatedly()
        {
            while (true)
            {
                yield return Routines.Seconds(Engine.Current.VisualRandom.Between(1.5f, 6));
                Bounce.Play(Object, isScale: false);
            }
        }
    }
}
