using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>Shows on the main screen what the player has, and lets what is won fly there.</summary>
sealed class PlayerDisplay(BaseUIController hub) : IPlayerDisplay
{
    const float FlightSeconds = 0.7f;

    public void Show(ResourceType type, int amount) => Counter(type)?.SetValue(amount);

    public void Count(ResourceType type, int change, int before)
    {
        if (change >= 0) Counter(type)?.AddToCounter(change, before);
        else Counter(type)?.SubstractFromCounter(-change, before);
    }

    public void ShowExperience(int amount, int neededForLevel) => hub.MainScreen.LevelBar.ShowExperience(amount, neededForLevel);
    public void ShowLevel(int level) => hub.MainScreen.LevelBar.ShowLevel(level);

    public void Fly(Gift gift, Action whenThere)
    {
        var ui = Engine.Current.Ui;
        var counter = Counter(gift.Type);
        var (from, to) = (ui.CanvasSize / 2, counter?.IconPlace ?? hub.MainScreen.LevelBar.IconPlace);
        var token = new Element("Gift", ui.Toasts) { Alpha = 0 }.Centre(At.TopLeft, 56, 56);
        new Icon("Icon", token, IconOf(gift.Type)) { Stands = true }.Fill();
        token.Animate(FlightSeconds, t =>
        {
            // It rises a little before it is drawn to where it is counted.
            var place = Vector2.Lerp(from, to, t * t) + new Vector2(0, -70 * MathF.Sin(t * MathF.PI));
            (token.Offset, token.Alpha, token.Zoom) = (place, MathF.Min(1, t * 6), 1.2f - 0.5f * t);
        }, Ease.InOut, gift.Delay);
        // What the player gets must not wait for a picture: the arrival is a matter of game time.
        Routines.After(gift.Delay + FlightSeconds, () =>
        {
            token.Destroy();
            if (counter.IsAlive()) counter.Bump();
            whenThere();
        });
    }

    public void CelebrateLevel(LevelNews news)
    {
        hub.ExitAllPopUps();
        if (hub.Celebrate is { } celebrate) celebrate(news);
        else Game.Instance.gameState().GiveLevelUpGifts();
    }

    UICounterScript? Counter(ResourceType type) => type switch
    {
        ResourceType.Coin => hub.coinCounter,
        ResourceType.Diamonds => hub.diamondCounter,
        ResourceType.PositiveEnergy => hub.energyCounter,
        _ => null,
    };

    static IconArt IconOf(ResourceType type) => type switch
    {
        ResourceType.Coin => Icons.Coin,
        ResourceType.Diamonds => Icons.Diamond,
        ResourceType.PositiveEnergy => Icons.Energy,
        ResourceType.Exp => Icons.Star,
        _ => Icons.Bottle(Fill.Of(0xA6EC62, 0x4FBF3B)),
    };
}
