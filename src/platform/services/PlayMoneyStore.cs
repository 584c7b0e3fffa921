using System.Text.Json;
using Microsoft.Data.Sqlite;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform.Services;

/// <summary>
/// The store on this machine, which sells for play money. The money is topped up every week. Products and prices come from "services/store.json".
/// Nobody is ever charged. The money and the unconfirmed payments are saved together, so that players can't lose money without getting the goods.
/// </summary>
public sealed class PlayMoneyStore : IStore
{
    const string Key = "PlayMoneyTill";

    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    // Requests run on worker threads, which can't access the engine, so the clock is fetched in advance.
    readonly Clock clock = Engine.Current.Clock;
    readonly Lazy<PreferenceStore> store;

    readonly Lazy<Catalogue> catalogue = new(static () => Content.Read<Catalogue>("services/store.json"));
    readonly Lock storeLock = new();

    sealed record Catalogue(string Currency, PurseRules Purse, Article[] Products);

    /// <param name="WeeksTogether">The maximum number of weeks for which a player who has been away gets money.</param>
    sealed record PurseRules(decimal First, decimal Weekly, int WeeksTogether);

    sealed record Article(string Id, string Title, decimal Price);

    /// <param name="Since">The time up to which the weekly money has been paid.</param>
    /// <param name="Count">The number of all payments ever made.</param>
    /// <param name="Weeks">The number of weeks for which money was added at the last top-up.</param>
    /// <param name="Latest">The highest earlier value of <paramref name="Since"/>, in case the clock has been set back.</param>
    sealed record PurseRecord(decimal Purse, DateTimeOffset Since, int Count, OpenPayment[] Payments, int Weeks = 0, DateTimeOffset Latest = default);
    sealed record OpenPayment(string Id, string Product, string Buyer);

    public PlayMoneyStore()
    {
        var data = PlayerData.OpeningTask;
        store = new(() => new PreferenceStore(data.GetAwaiter().GetResult()));
    }

    public Task<IReadOnlyList<StoreProduct>> GetProducts(IReadOnlyCollection<string> ids) =>
        Task.FromResult<IReadOnlyList<StoreProduct>>([.. catalogue.Value.Products.Where(article => ids.Contains(article.Id)).Select(ToStoreProduct)]);

    public Task<PurchasePrompt?> GetPurchasePrompt(string id)
    {
        lock (storeLock)
        {
            var purse = TopUpAndReadPurse();
            return Task.FromResult<PurchasePrompt?>(new(ToStoreProduct(FindArticle(id)), purse.Purse, catalogue.Value.Purse.Weekly, purse.Since + Week));
        }
    }

    public Task<StorePayment> Buy(string id, string buyer)
    {
        lock (storeLock)
        {
            var article = FindArticle(id);
            var purse = TopUpAndReadPurse();
            if (purse.Purse < article.Price) throw new ServiceException($"\"{id}\" costs {article.Price}, but there is only {purse.Purse} in the purse.");
            var payment = new OpenPayment(FormattableString.Invariant($"{clock.Now.UtcTicks:x}-{purse.Count + 1}"), id, buyer);
            WritePurse(purse with { Purse = purse.Purse - article.Price, Count = purse.Count + 1, Payments = [.. purse.Payments, payment] });
            return Task.FromResult(new StorePayment(payment.Id, id));
        }
    }

    public Task<IReadOnlyList<StorePayment>> GetUnconfirmedPayments(string buyer)
    {
        lock (storeLock)
            return Task.FromResult<IReadOnlyList<StorePayment>>(
                [.. TopUpAndReadPurse().Payments.Where(open => open.Buyer == buyer).Select(static open => new StorePayment(open.Id, open.Product))]);
    }

    public Task ConfirmPayment(string payment)
    {
        lock (storeLock)
        {
            var purse = TopUpAndReadPurse();
            if (Array.Exists(purse.Payments, open => open.Id == payment))
                WritePurse(purse with { Payments = Array.FindAll(purse.Payments, open => open.Id != payment) });
        }
        return Task.CompletedTask;
    }

    /// <summary>Lets automated plays and developers add money.</summary>
    public void AddMoney(decimal amount)
    {
        lock (storeLock)
        {
            var purse = TopUpAndReadPurse();
            WritePurse(purse with { Purse = purse.Purse + amount });
        }
    }

    public decimal GetPrice(string id) => FindArticle(id).Price;

    Article FindArticle(string id) => Array.Find(catalogue.Value.Products, article => article.Id == id) ?? throw new ServiceException($"\"{id}\" isn't for sale.");

    StoreProduct ToStoreProduct(Article article) => new(article.Id, article.Title, "", article.Price, catalogue.Value.Currency);

    PurseRecord TopUpAndReadPurse()
    {
        var saved = ReadSavedPurse();
        var purse = AddWeeklyMoney(saved ?? new PurseRecord(catalogue.Value.Purse.First, clock.Now, Count: 0, Payments: []));
        if (purse == saved) return purse;
        try { WritePurse(purse); }
        catch (SqliteException exception) { Log.Warning($"The purse was topped up but couldn't be saved, so this will be repeated: {exception.Message}"); }
        return purse;
    }

    /// <summary>
    /// Returns the saved purse; null if there is none or if it is damaged. The player then gets a new one, because the store would otherwise stay
    /// closed.
    /// </summary>
    PurseRecord? ReadSavedPurse()
    {
        if (store.Value.GetString(Key) is not { } text) return null;
        try
        {
            if (JsonSerializer.Deserialize<PurseRecord>(text) is { Payments: not null } purse) return purse;
        }
        catch (JsonException) { }
        Log.Warning($"The purse can't be read, so a new one is used: {text}");
        return null;
    }

    PurseRecord AddWeeklyMoney(PurseRecord purse)
    {
        var rules = catalogue.Value.Purse;
        var now = clock.Now;
        var latest = purse.Since > purse.Latest ? purse.Since : purse.Latest;
        // These corrections prevent two problems. If the clock was ahead for a while, the weekly money could stop for years. If the clock was set
        // far back and corrected later, weeks could be paid twice.
        var since = DateTimeOffset.FromUnixTimeSeconds(new StoredTime(purse.Since.ToUnixTimeSeconds())
            .GetValidEnd(now.ToUnixTimeSeconds(), (long)(purse.Weeks * Week).TotalSeconds));
        if (latest <= now && latest - since > StoredTime.ClockCorrectionThreshold) since = latest;
        var weeks = Math.Max(0, (int)((now - since) / Week));
        purse = purse with { Since = since + weeks * Week, Latest = latest };
        if (weeks == 0) return purse;
        var paidWeeks = Math.Min(weeks, rules.WeeksTogether);
        return purse with { Purse = purse.Purse + paidWeeks * rules.Weekly, Weeks = paidWeeks };
    }

    void WritePurse(PurseRecord purse)
    {
        var oldText = store.Value.GetString(Key);
        store.Value.Set(Key, JsonSerializer.Serialize(purse));
        try { store.Value.Flush(); }
        catch
        {
            // The change couldn't be saved, so it is undone. Otherwise, a later flush would write it to disk after all.
            store.Value.Set(Key, oldText);
            throw;
        }
    }
}
