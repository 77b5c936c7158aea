/*
 * Hands out offer views by display type from an object pool that belongs to one promotion.
 * Initialize has to succeed first: it indexes the configured templates and registers the pool.
 * GetView then takes a view and places it in the scene, ReleaseView returns it, and OnDestroy
 * removes the pool under the id it was registered with.
 */
using Core.ObjectPool;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The view for offers of a display type.</summary>
public sealed record PromotionOffersPoolData : DisplayTypeViewProviderData<BasePromotionOfferView>;

/// <summary>Makes the views of a popup's offers, and takes them back.</summary>
public sealed class OfferViewProvider : Component
{
    private const string OffersPoolIdFormat = "OffersPool_{0}", Tag = "promotions";

    private Dictionary<int, PromotionOffersPoolData> _offersPoolDataMap = [];
    private IObjectPool _objectPool = null!;
    private ILogger _logger = null!;
    /// <summary>
    /// Stays null until Initialize gets past its checks; GetView and ReleaseView rely on it being
    /// set.
    /// </summary>
    private ObjectPoolContext<BasePromotionOfferView>? _pool;
    private string _eventId = "";

    public List<PromotionOffersPoolData> offersPoolData = [];

    [Inject]
    public void Inject(IObjectPool objectPool, ILogger logger) => (_objectPool, _logger) = (objectPool, logger);

    /// <param name="eventId">The promotion's.</param>
    /// <param name="displayTypeCounts">How many views of each type are made at once.</param>
    public void Initialize(string eventId, Dictionary<int, int>? displayTypeCounts)
    {
        // Missing input is logged and leaves the provider without a pool, whereas a missing
        // template further down throws.
        if (displayTypeCounts == null)
        {
            _logger.Error($"DisplayTypeCounts cannot be null. ID: {eventId}", Tag);
            return;
        }
        if (offersPoolData.Count == 0)
        {
            _logger.Error($"OffersPoolData cannot be null or empty. ID: {eventId}", Tag);
            return;
        }
        // The id and the map must be set before the pool elements are built, because TemplateOf
        // reads both.
        _eventId = eventId;
        // Throws if two entries share a display type.
        _offersPoolDataMap = offersPoolData.ToDictionary(static data => data.displayType);
        // Only types in displayTypeCounts get an element, with the number as its id, such as "3"
        // for type 3. The counts must therefore name each type that GetView will be asked for,
        // even with an amount of 0.
        _pool = _objectPool.Register(new ObjectPoolConfiguration<BasePromotionOfferView>
        {
            Id = string.Format(OffersPoolIdFormat, eventId),
            PoolIsWarmOnStart = true,
            UseInjection = true,
            ActivateOnGet = true,
            WorldPositionStays = false,
            PoolElements = [.. displayTypeCounts.Select(entry => new ObjectPoolElement<BasePromotionOfferView>
            {
                id = $"{entry.Key}",
                Template = TemplateOf(entry.Key),
                InitialAmount = entry.Value,
            })],
        });
    }

    public BasePromotionOfferView GetView(int displayType, SceneObject? parent)
    {
        // The parent is the caller's if given, then the one configured for the type, then this
        // object.
        var view = _pool!.Take($"{displayType}");
        (parent ?? _offersPoolDataMap[displayType].parent ?? SceneObject).Add(view.SceneObject);
        view.Transform.LocalScale = System.Numerics.Vector3.One;
        // Moves the view behind its siblings, so views under one parent stand in the order in
        // which they were requested, even when the pool reuses them.
        view.SceneObject.SiblingIndex = int.MaxValue;
        return view;
    }

    public void ReleaseView(BasePromotionOfferView view) => _pool!.Return(view);

    protected override void OnDestroy()
    {
        if (_pool != null)
            _objectPool.Remove(string.Format(OffersPoolIdFormat, _eventId));
    }

    /// <summary>
    /// Tells two setup mistakes apart: a type with no entry, and an entry with no template.
    /// </summary>
    private BasePromotionOfferView TemplateOf(int displayType) => _offersPoolDataMap.TryGetValue(displayType, out var data)
        ? data.viewTemplate ?? throw new InvalidOperationException($"View Prefab is null for display type: {displayType}, ID: {_eventId}")
        : throw new InvalidOperationException($"No pool data found for display type: {displayType}, ID: {_eventId}");
}

internal static class PooledViews
{
    /// <summary>
    /// Turns a null from the pool into an exception that names the id, so callers can use the
    /// result without a check.
    /// </summary>
    public static T Take<T>(this ObjectPoolContext<T> pool, string id) where T : class, IPart =>
        pool.Get(id) ?? throw new InvalidOperationException($"There is no view {id}.");
}
