using Wendmoor.Art;

namespace Wendmoor.LiveOps;

/// <summary>A button that offers a film for a reward. It's visible only while a film is available.</summary>
public sealed class FilmButton : Button
{
    /// <param name="watched">Called when the button is clicked. Returns another callback, which gives the player the reward after the film.</param>
    public FilmButton(string name, SceneObject parent, AdsController.AdType adType, Func<Action> watched) : base(name, parent, Theme.Green)
    {
        Icon = SettingsIcons.Film;
        // The film may have become unavailable since the last check.
        Clicked = () => { if (AdsController.instance.IsAdAvailable(adType)) AdsController.instance.ShowAd(adType, watched()); };
        parent.Add(new Watch(this, adType));
    }

    /// <summary>Whether the button may appear.</summary>
    public bool IsOffered { get; set { field = value; Active &= value; } } = true;

    // This component is on the parent, because the button itself is inactive while no film is available, and inactive elements aren't updated.
    sealed class Watch(FilmButton button, AdsController.AdType adType) : Component
    {
        double lookedAt = double.NegativeInfinity;

        protected override void OnEnabled() => lookedAt = double.NegativeInfinity;

        protected override void OnFrame()
        {
            var now = Engine.Current.Clock.RealTime;
            if (now - lookedAt < 0.5f) return;
            lookedAt = now;
            button.Active = button.IsOffered && AdsController.instance.IsAdAvailable(adType);
        }
    }
}
