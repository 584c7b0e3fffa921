using System.Numerics;
using System.Runtime.CompilerServices;

namespace Wendmoor.Core;

/// <summary>Passes all calls on to the screen. If the screen fails, the failure is logged, and the caller continues as if there were no screen.</summary>
sealed class GuardedDisplay(IPlayerDisplay screen) : IPlayerDisplay
{
    public void Show(ResourceType type, int amount) => CallSafely((type, amount), static (screen, arguments) => screen.Show(arguments.type, arguments.amount));
    public void AnimateCounter(ResourceType type, int amount) =>
        CallSafely((type, amount), static (screen, arguments) => screen.AnimateCounter(arguments.type, arguments.amount));
    public void ShowExperience(int amount, int neededForLevel) =>
        CallSafely((amount, neededForLevel), static (screen, arguments) => screen.ShowExperience(arguments.amount, arguments.neededForLevel));
    public void ShowLevel(int level) => CallSafely(level, static (screen, level) => screen.ShowLevel(level));

    public void FlyToCounter(Gift gift, Action onArrival)
    {
        var hasArrived = false;
        if (!CallSafely((gift, Arrive: (Action)Arrive), static (screen, arguments) => screen.FlyToCounter(arguments.gift, arguments.Arrive))) Arrive();

        void Arrive()
        {
            if (hasArrived) return;
            hasArrived = true;
            onArrival();
        }
    }

    public void ShowSpentAmount(Vector3 mapPosition, int amount, IconArt icon, float delay) =>
        CallSafely((mapPosition, amount, icon, delay),
        static (screen, arguments) => screen.ShowSpentAmount(arguments.mapPosition, arguments.amount, arguments.icon, arguments.delay));

    public void ShowSparkles(Vector3 mapPosition, bool isCure) =>
        CallSafely((mapPosition, isCure), static (screen, arguments) => screen.ShowSparkles(arguments.mapPosition, arguments.isCure));

    public void CelebrateLevel(LevelUpInfo levelUp)
    {
        if (!CallSafely(levelUp, static (screen, levelUp) => screen.CelebrateLevel(levelUp))) NoDisplay.Instance.CelebrateLevel(levelUp);
    }

    public void ShowMessage(Toast toast) => CallSafely(toast, static (screen, toast) => screen.ShowMessage(toast));
    public void ShowMessage(string text) => CallSafely(text, static (screen, text) => screen.ShowMessage(text));
    public void QueueNews(string news, Func<bool>? isOutdated) =>
        CallSafely((news, isOutdated), static (screen, arguments) => screen.QueueNews(arguments.news, arguments.isOutdated));
    public void SetPlacementMessage(Toast? reason) => CallSafely(reason, static (screen, reason) => screen.SetPlacementMessage(reason));

    public void OfferMissingResources(MissingResources missing, Action onBought, Action onResigned)
    {
        if (!CallSafely((missing, onBought, onResigned),
            static (screen, arguments) => screen.OfferMissingResources(arguments.missing, arguments.onBought, arguments.onResigned))) onResigned();
    }

    public void OfferStorageUpgrade(bool isTank, bool keepsPanel) =>
        CallSafely((isTank, keepsPanel), static (screen, arguments) => screen.OfferStorageUpgrade(arguments.isTank, arguments.keepsPanel));
    public void OfferLand(IMapArea land) => CallSafely(land, static (screen, land) => screen.OfferLand(land));
    public void Show(Action<BaseUIController> show) => CallSafely(show, static (screen, show) => screen.Show(show));
    public void OpenShop(Action? beforeOpening) => CallSafely(beforeOpening, static (screen, beforeOpening) => screen.OpenShop(beforeOpening));
    public void ShowAlert(AlertType type, string? message) =>
        CallSafely((type, message), static (screen, arguments) => screen.ShowAlert(arguments.type, arguments.message));
    public void ShowConnectionAlert(Exception exception) => CallSafely(exception, static (screen, exception) => screen.ShowConnectionAlert(exception));

    bool CallSafely<T>(T arguments, Action<IPlayerDisplay, T> call, [CallerMemberName] string method = "")
    {
        try { call(screen, arguments); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Error($"The screen failed in {method}", exception);
            return false;
        }
        return true;
    }
}
