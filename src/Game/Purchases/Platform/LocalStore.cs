using System.Globalization;
using Modules.InApp.Scripts;
using Nelvora.Core.Texts;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Purchases.Platform;

/// <summary>The player's answer when this store asks whether to pay.</summary>
public enum PurchaseChoice
{
    Buy,
    Cancel,
    Decline,
    DeliverLater,
}

/// <summary>
/// A store on this machine, in which no real money moves. It keeps its own record of purchases, apart from the player's data, and delivers
/// each one until the game has confirmed it.
/// </summary>
public sealed class LocalStore(DeviceTokenStore device) : IPlatformStore, IStoreController
{
    private const string Unconfirmed = "unconfirmed", ForEver = "forEver", Currency = "USD";

    private readonly Preferences _book = new(BookFile());
    private IStoreListener? _listener;

    public IReadOnlyList<StoreProduct> Products { get; private set; } = [];

    /// <summary>Asks the player whether to pay.</summary>
    public Func<StoreProduct, Task<PurchaseChoice>> Ask { get; set; } = StoreWindow.Ask;

    /// <summary>The player who gets the goods. It can only change with a restart.</summary>
    private static string? Player => StatesVersionData.Instance.model.Owner;

    /// <summary>Identifies the device. It changes after the backend has lost its data. A hash is used because the token itself is secret.</summary>
    private string Device => StringUtils.Hash256(device.Token ?? "");

    private IEnumerable<Paid> PaidByPlayer => ReadBook().Where(static paid => paid.Buyer == null || paid.Buyer == Player);

    public void Initialize(IEnumerable<ProductDefinition> products, IStoreListener listener)
    {
        _listener = listener;
        Products = [.. products.Select(Price)];
        Open(listener).Forget();
    }

    public void InitiatePurchase(StoreProduct product) => Sell(product).Forget();
    public bool IsUnderWay(StoreProduct product) => PaidByPlayer.Any(paid => paid.Product == product.Id);

    public void ConfirmPurchase(PurchaseEventArgs purchase)
    {
        var (product, number) = (purchase.PurchasedProduct, purchase.TransactionId);
        if (product.Type == ProductType.NonConsumable)
            WriteBook([.. ReadBook(ForEver).Where(other => other.Product != product.Id), new(number, product.Id)], ForEver);
        WriteBook([.. ReadBook().Where(other => other.TransactionId != number)]);
    }

    /// <summary>
    /// Waits for a frame, because the code that opens the store isn't ready for answers yet. A backend that has lost its data takes the buyer for a
    /// new player, so the first player after that gets what was paid for before.
    /// </summary>
    private async Task Open(IStoreListener listener)
    {
        await Wait.NextFrame();
        listener.OnInitialized(this);
        var open = ReadBook();
        if (open.Exists(paid => paid.Device != Device))
            WriteBook([.. open.Select(paid => paid.Device == Device ? paid : paid with { Buyer = Player, Device = Device })]);
        foreach (var paid in (List<Paid>)[.. PaidByPlayer, .. ReadBook(ForEver)])
            Deliver(paid);
    }

    private async Task Sell(StoreProduct product)
    {
        switch (await Ask(product))
        {
            case PurchaseChoice.Cancel:
                _listener!.OnPurchaseFailed(product, nameof(PurchaseFailReason.UserCancelled));
                break;
            case PurchaseChoice.Decline:
                _listener!.OnPurchaseFailed(product, nameof(PurchaseFailReason.PaymentDeclined));
                break;
            case var choice when TakeMoney(product) is { } paid:
                if (choice == PurchaseChoice.Buy)
                    Deliver(paid);
                else
                    _listener!.OnPurchaseDeferred(product, paid.TransactionId);
                break;
            default:
                _listener!.OnPurchaseFailed(product, nameof(PurchaseFailReason.PurchasingUnavailable));
                break;
        }
    }

    /// <summary>Returns null if the payment couldn't be written to the disk: it would be forgotten, and the product never delivered.</summary>
    private Paid? TakeMoney(StoreProduct product)
    {
        var (before, paid) = (ReadBook(), new Paid($"{Guid.NewGuid()}", product.Id, Player, Device));
        WriteBook([.. before, paid]);
        if (!_book.HasFailedWrites)
            return paid;
        WriteBook(before);
        return null;
    }

    private void Deliver(Paid paid)
    {
        // A product that is no longer sold was still paid for.
        var product = Products.FirstOrDefault(product => product.Id == paid.Product)
            ?? new(paid.Product, ProductType.Consumable, Name: "", LocalizedPriceString: "", Currency, LocalizedPrice: 0, AvailableToPurchase: false);
        var receipt = JsonConvert.SerializeObject(new
        {
            Store = "local",
            paid.TransactionId,
            Payload = JsonConvert.SerializeObject(new { json = JsonConvert.SerializeObject(paid), signature = "local" }),
        });
        var purchase = new PurchaseEventArgs(product, paid.TransactionId, receipt);
        if (_listener!.ProcessPurchase(purchase) == PurchaseProcessingResult.Complete)
            ConfirmPurchase(purchase);
    }

    private List<Paid> ReadBook(string page = Unconfirmed) => JsonConvert.DeserializeObject<List<Paid>>(_book.Get(page, "[]")) ?? [];

    private void WriteBook(List<Paid> paid, string page = Unconfirmed)
    {
        _book.Set(page, JsonConvert.SerializeObject(paid));
        _book.Flush();
    }

    private static StoreProduct Price(ProductDefinition product)
    {
        var price = decimal.TryParse(product.Price.Trim('$'), NumberStyles.Number, CultureInfo.InvariantCulture, out var known) ? known : 0;
        return new(product.Id, product.Type, product.Name, string.Create(CultureInfo.InvariantCulture, $"${price:0.00}"), Currency, price, price > 0);
    }

    private static string? BookFile() =>
        GameHost.Current.Part<GameFolders>().Persistent is { Length: > 0 } folder
            ? Path.Combine(GameFolders.Make(Path.Combine(folder, "store")), "book.json")
            : null;

    /// <param name="Buyer">Null in older records.</param>
    /// <param name="Device">The device's id at the time of the payment, as the backend knew it.</param>
    private sealed record Paid(string TransactionId, string Product, string? Buyer = null, string? Device = null);
}
