/*
 * Shows offers inside group views, which come from a pool of their own. InitializeOffers makes a
 * view for each OffersGroup and notes which offer indexes belong to it, and only then lets the
 * base class start on the offers. CreateViews uses that map to find an offer's group and asks the
 * group for the container of its display type. OnDestroy destroys the group views and removes
 * their pool.
 */
using Core.ObjectPool;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Where in a group offers of one kind stand.</summary>
public sealed record PromotionContainerData(int displayType, SceneObject parent);

/// <summary>Offers that belong together, such as those with one partner. Derived classes add the other parts of a group.</summary>
public abstract class GroupViewBase : Component
{
    private Dictionary<int, SceneObject> _containersDic = [];
    protected List<PromotionContainerData> containers = [];
    protected SceneObject? separator;

    public OffersGroup? GroupData { get; private set; }

    public virtual void Initialize(OffersGroup groupData, bool isLastGroup)
    {
        GroupData = groupData;
        // Each display type may have one container in a group; a second one with the same type
        // makes ToDictionary throw.
        _containersDic = containers.ToDictionary(static container => container.displayType, static container => container.parent);
        if (separator != null)
            separator.Active = !isLastGroup;
    }

    /// <summary>
    /// Null when the group has no container for the type or isn't initialized. The provider then
    /// falls back on its own parent for that type.
    /// </summary>
    public SceneObject? GetParent(int displayType) => _containersDic.GetValueOrDefault(displayType);
}

/// <summary>Offers in groups; the last group stands first.</summary>
public class GroupPromotionPopupView<T> : DynamicPromotionPopupView where T : GroupViewBase
{
    private const string GroupPoolIdFormat = "GroupPool_{0}";

    protected readonly List<T> _groups = [];
    /// <summary>
    /// Keyed by OfferIndex, not by the offer's id or its position in a group.
    /// </summary>
    private readonly Dictionary<int, T> _offerIndexToGroup = [];
    protected T? groupPrefab;
    protected SceneObject? groupContainer;

    protected IObjectPool PoolService { get; private set; } = null!;

    private string PoolId => string.Format(GroupPoolIdFormat, Data.Id);

    [Inject]
    public void Inject(IObjectPool poolService) => PoolService = poolService;

    protected override bool InitializeOffers()
    {
        if (groupPrefab == null)
            throw new InvalidOperationException("GroupPrefab cannot be null");
        var pool = PoolService.Register(new ObjectPoolConfiguration<T>
        {
            Id = PoolId,
            PoolIsWarmOnStart = true,
            UseInjection = true,
            ActivateOnGet = true,
            WorldPositionStays = false,
            PoolElements = [new() { Template = groupPrefab }],
        });
        foreach (var (i, group) in (Data.OffersGroups ?? []).Index())
        {
            var view = pool.Take(groupPrefab.SceneObject.Name);
            (groupContainer ?? SceneObject).Add(view.SceneObject);
            view.Transform.LocalScale = System.Numerics.Vector3.One;
            // Each new view goes in front of the earlier ones, so groups A, B, C stand as C, B, A.
            // That makes group 0 the last on screen, which is why it gets isLastGroup and hides
            // its separator.
            view.SceneObject.SiblingIndex = 0;
            view.Initialize(group, isLastGroup: i == 0);
            // An index may belong to one group only: groups with [0, 1] and [1, 2] throw at 1. A
            // group without indexes is still shown.
            foreach (var offer in group.OffersIndex ?? [])
                if (!_offerIndexToGroup.TryAdd(offer, view))
                    throw new InvalidOperationException($"Group with index {offer} already exists");
            _groups.Add(view);
        }
        // Must come last, because with a provider the base begins to create offer views before it
        // returns, and CreateViews needs the finished map.
        return base.InitializeOffers();
    }

    protected override void CreateViews(List<PromotionOfferViewData> offers)
    {
        foreach (var offer in offers)
        {
            // An offer that no group lists stops the display with an exception.
            var group = _offerIndexToGroup.GetValueOrDefault(offer.OfferIndex)
                ?? throw new InvalidOperationException($"Group not found for offer ID: {offer.OfferId}");
            AddView(offer, group.GetParent(offer.DisplayType));
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        foreach (var group in _groups)
            if (group.Alive())
                group.SceneObject.Destroy();
        // PoolId is built from Data.Id, so it can't be formed if the popup goes before it has
        // data.
        if (Data != null)
            PoolService.Remove(PoolId);
    }
}
