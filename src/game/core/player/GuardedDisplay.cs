using System.Numerics;
using System.Runtime.CompilerServices;

namespace Wendmoor.Core;

/// <summary>Passes all calls on to the screen. If the screen fails, the failure is logged, and the caller continues as if there were no screen.</summary>
sealed class GuardedDisplay(IPlayerDisplay screen) : IPlayerDisplay
{
    public void Show(ResourceType type, int amount) => Guard((type, amount), static (screen, it) => screen.Show(it.type, it.amount));
    public void Count(ResourceType type, int amount) => Guard((type, amount), static (screen, it) => screen.Count(it.type, it.amount));
    public void ShowExperience(int amount, int neededForLevel) =>
        Guard((amount, neededForLevel), static (screen, it) => screen.ShowExperience(it.amount, it.neededForLevel));
    public void ShowLevel(int level) => Guard(level, static (screen, level) => screen.ShowLevel(level));

    public void Fly(Gift gift, Action whenThere)
    {
        var isThere = false;
        if (!Guard((gift, Arrive: (Action)Arrive), static (screen, it) => screen.Fly(it.gift, it.Arrive))) Arrive();

        void Arrive()
        {
            if (isThere) return;
            isThere = true;
            whenThere();
        }
    }

    public void ShowSpent(Vector3 place, int amount, IconArt icon, float delay) =>
        Guard((place, amount, icon, delay), static (screen, it) => screen.ShowSpent(it.place, it.amount, it.icon, it.delay));

    public void Sparkle(Vector3 place, bool isCure) => Guard((place, isCure), static (screen, it) => screen.Sparkle(it.place, it.isCure));

    public void CelebrateLevel(LevelNews news)
    {
        if (!Guard(news, static (screen, news) => screen.CelebrateLevel(news))) NoDisplay.Instance.CelebrateLevel(news);
    }

    public void Say(Toast toast) => Guard(toast, static (screen, toast) => screen.Say(toast));
    public void Say(string text) => Guard(text, static (screen, text) => screen.Say(text));
    public void Tell(string news) => Guard(news, static (screen, news) => screen.Tell(news));
    public void Refuse(Toast? why) => Guard(why, static (screen, why) => screen.Refuse(why));

    public void OfferMissing(MissingResources missing, Action onBought, Action onResigned)
    {
        if (!Guard((missing, onBought, onResigned), static (screen, it) => screen.OfferMissing(it.missing, it.onBought, it.onResigned))) onResigned();
    }

    public void OfferRoom(bool isTank, bool keepsPanel) => Guard((isTank, keepsPanel), static (screen, it) => screen.OfferRoom(it.isTank, it.keepsPanel));
    public void OfferLand(IMapArea land) => Guard(land, static (screen, land) => screen.OfferLand(land));
    public void Show(Action<BaseUIController> show) => Guard(show, static (screen, show) => screen.Show(show));
    public void OpenShop(Action? makeWay) => Guard(makeWay, static (screen, makeWay) => screen.OpenShop(makeWay));
    public void Alert(AlertType type, string? message) => Guard((type, message), static (screen, it) => screen.Alert(it.type, it.message));
    public void AlertOf(Exception failure) => Guard(failure, static (screen, failure) => screen.AlertOf(failure));

    bool Guard<T>(T question, Action<IPlayerDisplay, T> ask, [CallerMemberName] string what = "")
    {
        try { ask(screen, question); }
        catch (Exception exception) when (!Content.Stops(exception))
        {
            Log.Error($"The screen failed in {what}", exception);
            return false;
        }
        return true;
    }
}
