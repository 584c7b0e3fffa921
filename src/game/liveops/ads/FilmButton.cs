using Wendmoor.Art;

namespace Wendmoor.LiveOps;

/// <summary>Offers a film for a reward, and is there only while there is one to watch.</summary>
public sealed class FilmButton : Button
{
    /// <param name="watched">Asked at the click what hands the reward over: the panel may show something else, or nothing, when the film ends.</param>
    public FilmButton(string name, SceneObject parent, AdsController.AdType adType, Func<Action> watched) : base(name, parent, Theme.Green)
    {
        Icon = SettingsIcons.Film;
        // The film may have gone since the last look.
        Clicked = () => { if (AdsController.instance.IsAdAvailable(adType)) AdsController.instance.ShowAd(adType, watched()); };
        parent.Add(new Watch(this, adType));
    }

    /// <summary>Beside what it speeds up: nothing is offered while that stands still.</summary>
    public bool IsOffered { get; set { field = value; Active &= value; } } = true;

    // On the parent, since the button itself is switched off while it has nothing to offer.
    sealed class Watch(FilmButton button, AdsController.AdType adType) : Component
    {
        float lookedAt = float.NegativeInfinity;

        protected override void OnEnabled() => lookedAt = float.NegativeInfinity;

        protected override void OnFrame()
        {
            var now = Engine.Current.Clock.RealTime;
            if (now - lookedAt < 0.5f) return;
            lookedAt = now;
            button.Active = button.IsOffered && AdsController.instance.IsAdAvailable(adType);
        }
    }
}
