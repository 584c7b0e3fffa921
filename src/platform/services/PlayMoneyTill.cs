using System.Text.Json;
using Microsoft.Data.Sqlite;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform.Services;

/// <summary>
/// The store on this machine, which sells for play money. The money is topped up every week. Products and prices come from "services/store.json".
/// Nobody is ever charged. The money and the unconfirmed payments are saved together, so that players can't lose money without getting the goods.
/// </summary>
public sealed class PlayMoneyTill : IStore
{
    const string Key = "PlayMoneyTill";

    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    // Requests run on worker threads, which can't access the engine, so the clock is fetched in advance.
    readonly Clock clock = Engine.Current.Clock;
    readonly Lazy<PreferenceStore> store;

    readonly Lazy<Catalogue> catalogue = new(static () => Content.Read<Catalogue>("services/store.json"));
    readonly Lock turn = new();

    sealed record Catalogue(string Currency, Money Purse, Article[] Products);

    /// <param name="WeeksTogether">The maximum number of weeks for which a player who has been away gets money.</param>
    sealed record Money(decimal First, decimal Weekly, int WeeksTogether);

    sealed record Article(string Id, string Title, decimal Price);

    /// <param name="Since">The time up to which the weekly money has been paid.</param>
    /// <param name="Count">The number of all payments ever made.</param>
    /// <param name="Weeks">The number of weeks for which money was added the last time.</param>
    /// <param name="Latest">The highest earlier value of <paramref name="Since"/>, in case the clock has been set back.</param>
    sealed record Book(decimal Purse, DateTimeOffset Since, int Count, Open[] Payments, int Weeks = 0, DateTimeOffset Latest = default);
    sealed record Open(string Id, string Product, string Buyer);

    public PlayMoneyTill()
    {
        var data = PlayerData.Opening;
        store = new(() => new PreferenceStore(data.GetAwaiter().GetResult()));
    }

    public Task<IReadOnlyList<StoreProduct>> GetProducts(IReadOnlyCollection<string> ids) =>
        Task.FromResult<IReadOnlyList<StoreProduct>>([.. catalogue.Value.Products.Where(article => ids.Contains(article.Id)).Select(Shown)]);

    public Task<StoreQuestion?> Ask(string id)
    {
        lock (turn)
        {
            var book = Read();
            return Task.FromResult<StoreQuestion?>(new(Shown(Find(id)), book.Purse, catalogue.Value.Purse.Weekly, book.Since + Week));
        }
    }

    public Task<StorePayment> Buy(string id, string buyer)
    {
        lock (turn)
        {
            var (article, book) = (Find(id), Read());
            if (book.Purse < article.Price) throw new ServiceException($"\"{id}\" costs {article.Price}, but there is only {book.Purse} in the purse.");
            var payment = new Open(FormattableString.Invariant($"{clock.Now.UtcTicks:x}-{book.Count + 1}"), id, buyer);
            Write(book with { Purse = book.Purse - article.Price, Count = book.Count + 1, Payments = [.. book.Payments, payment] });
            return Task.FromResult(new StorePayment(payment.Id, id));
        }
    }

    public Task<IReadOnlyList<StorePayment>> GetPayments(string buyer)
    {
        lock (turn)
            return Task.FromResult<IReadOnlyList<StorePayment>>(
                [.. Read().Payments.Where(open => open.Buyer == buyer).Select(static open => new StorePayment(open.Id, open.Product))]);
    }

    public Task Confirm(string payment)
    {
        lock (turn)
        {
            var book = Read();
            if (Array.Exists(book.Payments, open => open.Id == payment))
                Write(book with { Payments = Array.FindAll(book.Payments, open => open.Id != payment) });
        }
        return Task.CompletedTask;
    }

    /// <summary>Adds money from another source, such as an automated play.</summary>
    public void PutIn(decimal amount)
    {
        lock (turn)
        {
            var book = Read();
            Write(book with { Purse = book.Purse + amount });
        }
    }

    public decimal PriceOf(string id) => Find(id).Price;

    Article Find(string id) => Array.Find(catalogue.Value.Products, article => article.Id == id) ?? throw new ServiceException($"\"{id}\" isn't for sale.");

    StoreProduct Shown(Article article) => new(article.Id, article.Title, "", article.Price, catalogue.Value.Currency);

    Book Read()
    {
        var known = Known();
        var book = Filled(known ?? new Book(catalogue.Value.Purse.First, clock.Now, 0, []));
        if (book == known) return book;
        try { Write(book); }
        catch (SqliteException refusal) { Log.Warning($"The purse was topped up but couldn't be saved, so this will be repeated: {refusal.Message}"); }
        return book;
    }

    /// <summary>
    /// Returns the saved purse; null if there is none or if it is damaged. The player then gets a new one, because the store would otherwise stay
    /// closed.
    /// </summary>
    Book? Known()
    {
        if (store.Value.GetString(Key) is not { } text) return null;
        try
        {
            if (JsonSerializer.Deserialize<Book>(text) is { Payments: not null } book) return book;
        }
        catch (JsonException) { }
        Log.Warning($"The purse can't be read, so a new one is used: {text}");
        return null;
    }

    Book Filled(Book book)
    {
        var (money, now, latest) = (catalogue.Value.Purse, clock.Now, book.Since > book.Latest ? book.Since : book.Latest);
        // No week is paid twice, even if the clock was fast for a while, or was set back and corrected later.
        var since = DateTimeOffset.FromUnixTimeSeconds(new StoredTime(book.Since.ToUnixTimeSeconds())
            .Until(now.ToUnixTimeSeconds(), (long)(book.Weeks * Week).TotalSeconds));
        if (latest <= now && latest - since > StoredTime.Leap) since = latest;
        var weeks = Math.Max(0, (int)((now - since) / Week));
        book = book with { Since = since + weeks * Week, Latest = latest };
        if (weeks == 0) return book;
        var paid = Math.Min(weeks, money.WeeksTogether);
        return book with { Purse = book.Purse + paid * money.Weekly, Weeks = paid };
    }

    void Write(Book book)
    {
        var before = store.Value.GetString(Key);
        store.Value.Set(Key, JsonSerializer.Serialize(book));
        try { store.Value.Flush(); }
        catch
        {
            // The change couldn't be saved, so it is undone. Otherwise, a later flush would write it to disk after all.
            store.Value.Set(Key, before);
            throw;
        }
    }
}
