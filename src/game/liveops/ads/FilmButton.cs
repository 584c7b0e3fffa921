using Wendmoor.Art;

namespace Wendmoor.LiveOps;

/// <summary>A button that offers a reward for watching a film. It's visible only while a film is available.</summary>
public sealed class FilmButton : Button
{
    /// <param name="createReward">Called just before the film. Returns another callback, which gives the player the reward after the film.</param>
    public FilmButton(string name, SceneObject parent, AdsController.AdType adType, Func<Action> createReward) : base(name, parent, Theme.Green)
    {
        Icon = SettingsIcons.Film;
        // The film may have become unavailable since the last check.
        Clicked = () => { if (AdsController.instance.IsAdAvailable(adType)) AdsController.instance.ShowAd(adType, createReward()); };
        parent.Add(new AvailabilityUpdater(this, adType));
    }

    /// <summary>Whether the button may appear.</summary>
    public bool IsOffered { get; set { field = value; Active &= value; } } = true;

    // This component is on the parent, because the button itself is inactive while no film is available, and inactive elements aren't updated.
    sealed class AvailabilityUpdater(FilmButton button, AdsController.AdType adType) : Component
    {
        double lastCheckTime = double.NegativeInfinity;

        protected override void OnEnabled() => lastCheckTime = double.NegativeInfinity;

        protected override void OnFrame()
        {
            var now = Engine.Current.Clock.RealTime;
            if (now - lastCheckTime < 0.5f) return;
            lastCheckTime = now;
            button.Active = button.IsOffered && AdsController.instance.IsAdAvailable(adType);
        }
    }
}
