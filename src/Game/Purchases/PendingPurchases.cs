using Data.DataBaseNS;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Purchases;

/// <summary>
/// Remembers what a feature needs to know when the store delivers a product, from the tap on the price until the goods are safe, even after a
/// restart. Once the product is paid for, the record is stored under the store's transaction id, for that purchase alone. It is saved together with
/// everything else in the same <see cref="BaseData.SaveTogether"/>.
/// </summary>
/// <param name="key">The feature's key in the preferences.</param>
/// <param name="logger">Gets errors about unreadable records.</param>
/// <param name="name">The feature's name in the log.</param>
public sealed class PendingPurchases<T>(string key, ILogger logger, string? name = null) where T : class
{
    private const string Tag = "IAP";

    /// <summary>A record that this version can't read isn't lost: a later one may.</summary>
    private readonly Dictionary<string, JToken> _unreadable = [];
    private Dictionary<string, T>? _known;

    public IReadOnlyDictionary<string, T> All => Known;

    /// <summary>What is paid for and not given yet: it stands under the store's number, no longer under the product's.</summary>
    public IEnumerable<T> OnTheirWay(Func<T, string?> product) =>
        Known.Where(known => known.Key != product(known.Value) && !DeliveredPurchases.IsGiven(known.Key)).Select(static known => known.Value);

    private Dictionary<string, T> Known => _known ??= Read();

    public T? Find(string sku) => Known.GetValueOrDefault(NameOf(sku));

    /// <summary>
    /// Returns when the product was wanted here, or 0. If the present purchase is known to be for it, that counts more than every wish.
    /// </summary>
    public long TimeOf(string sku, Func<T, long> time) => NameOf(sku) != sku ? long.MaxValue : Find(sku) is { } wish ? time(wish) : 0;

    /// <summary>The product was bought here, but its record is unreadable. It must not be confirmed without its goods.</summary>
    public bool IsUnreadable(string sku) => Find(sku) == null && _unreadable.ContainsKey(NameOf(sku));

    /// <summary>Takes the place of an earlier wish for the same product.</summary>
    public void Keep(string sku, T purchase)
    {
        Known[sku] = purchase;
        _unreadable.Remove(sku);
        Write();
    }

    public void Remove(string sku)
    {
        if (DeliveredPurchases.BeingDelivered is { } number)
            KeepFor(number, sku);
        else if (Known.Remove(sku))
            Write();
    }

    /// <param name="number">The store's transaction id. If it already has a record, the one under the
    /// product's id belongs to a later purchase.</param>
    public void KeepFor(string number, string sku)
    {
        if (Known.ContainsKey(number) || !Known.Remove(sku, out var purchase))
            return;
        Known[number] = purchase;
        Write();
    }

    private string NameOf(string sku) =>
        DeliveredPurchases.BeingDelivered is { } number && (Known.ContainsKey(number) || _unreadable.ContainsKey(number)) ? number : sku;

    private Dictionary<string, T> Read()
    {
        var text = LegacyKeyValueStore.GetString(key, "");
        var known = new Dictionary<string, T>();
        foreach (var (sku, record) in Parse(text))
        {
            if (DeliveredPurchases.IsSafe(sku))
                continue;
            if (ReadOne(record) is { } purchase)
                known[sku] = purchase;
            else
                _unreadable[sku] = record ?? JValue.CreateNull();
        }
        if (_unreadable.Count > 0)
            logger.Error($"{key} holds purchases that can't be read; they are kept: {string.Join(", ", _unreadable.Keys)}", Tag);
        return known;
    }

    private JObject Parse(string text)
    {
        try
        {
            return JsonConvert.DeserializeObject<JObject>(text) ?? [];
        }
        catch (JsonException error)
        {
            logger.Error($"Exception deserializing {name ?? key}: {error}. User might not get rewards for restore purchases, {text}", Tag);
            LegacyKeyValueStore.SetString($"{key}.broken", text);
            return [];
        }
    }

    private static T? ReadOne(JToken? record)
    {
        try
        {
            return record?.ToObject<T>();
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private void Write() => BaseData.SaveTogether(() =>
    {
        PlayerPrefs.Current.IfUndone(() => _known = null);
        var all = JObject.FromObject(Known);
        foreach (var (sku, record) in _unreadable)
            all[sku] = record;
        LegacyKeyValueStore.SetString(key, all.ToString(Formatting.None));
    });
}
